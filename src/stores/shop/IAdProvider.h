#pragma once

#include "core/Errors.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/StateSignal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class AdTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct AdBonusTypeStats;
struct AdInstance;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The ad was not watched to its end.
struct AdNotWatchedException : Error {
    AdNotWatchedException() : Error("Watching Ad Failed") {}
};
// The player has left it, and needs nobody to tell them.
struct AdClosedException : AdNotWatchedException {};

// Shows ads that the player watches for a reward. The server grants it; a screen first has an ad registered
// there.
class IAdProvider {
public:
    virtual ~IAdProvider() = default;
    Event<> OnAdClosedHandler;
    // Ads for more production. Several pages offer them, and the next one would take back what the last one
    // promises.
    UnderWay Boosts;

    virtual Promise<bool> HasAdReady() = 0;
    // Where the player is who asks for an ad: it is registered first, and not shown to one who has gone on.
    virtual PlayerPlace Here() const { return {}; }
    // Resolves when it was watched to the end.
    virtual Promise<> ShowAd(const std::string& adInstanceId, const PlayerPlace& asked) = 0;
    virtual Promise<AdBonusTypeStats> GetAdBonusTypeStats(AdTypeEnum adType) = 0;
    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const OrderedMap<AdTypeEnum, AdBonusTypeStats>& adBonusStats) = 0;
    virtual Promise<Ref<AdInstance>> GetAdBoost(AdTypeEnum adType) = 0; // registers an ad
};

} // namespace Palvo
