#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class BuildingSkinEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct BaseSkinSettings;
struct PlayerSkins;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The looks that the player owns for the base, the one it wears, and the server's offers.
class ISkinProvider {
public:
    virtual ~ISkinProvider() = default;
    Event<const std::vector<BuildingSkinEnum>&> OnOwnedSkinsChanged;
    Event<BuildingSkinEnum> OnCurrentAppliedSkinChanged;

    virtual Promise<> ApplySkin(BuildingSkinEnum buildingSkin) = 0;
    virtual Promise<std::vector<BaseSkinSettings>> GetBaseSkinSettings() = 0;
    virtual Promise<BaseSkinSettings> GetBaseSkinSetting(BuildingSkinEnum buildingSkin) = 0;
    virtual Promise<std::vector<BuildingSkinEnum>> GetOwnedSkins() = 0;
    virtual Promise<BuildingSkinEnum> GetCurrentAppliedSkin() = 0;
    virtual Promise<bool> OwnsSkin(BuildingSkinEnum buildingSkin) = 0;
    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const PlayerSkins& playerSkins) = 0;
};

} // namespace Palvo
