#pragma once

#include "core/Ref.h"
#include "engine/scene/Component.h"
#include "modules/map/MappingState.h"
#include "modules/map/claim/ILandClaimer.h"
#include "stores/PaidCommand.h"

#include <functional>
#include <optional>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
}
namespace Palvo::inline Api::inline Poco {
struct AppliedInventoryItem;
struct MapEntity;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class BuildRefusals;
class IMapper;
class IMoveBaseService;
class IPlayerBaseInfoProvider;
class IPlayerInventory;
class ITileEntityProvider;
class NearbyLand;
class PromiseTimerRunner;
class SummonBuildingBannerViewModel;
struct LandClaimParcel;
struct Vector2;

// Claims land near the player, and leads on to the scene of what comes there.
class PositionedLandClaimer final : public Component, public ILandClaimer {
public:
    struct Needs {
        NearbyLand& Land;
        IMapper& Map;
        ITileEntityProvider& Entities;
        BuildRefusals& Refusals;
        IPlayerInventory& Inventory;
        IMoveBaseService& MoveBase;
        IPlayerBaseInfoProvider& Bases;
        MappingStateSignal& State;
        SummonBuildingBannerViewModel& Banner;
        PromiseTimerRunner& Timers;
    };
    explicit PositionedLandClaimer(const Needs& needs);

    Promise<> OpenParcelMap(bool showsHotspots) override;
    void CloseParcelMap() override;
    bool HasClaimableLand() const override;
    bool MayBuild() override;

    void CreateBuilding() override;
    void SummonCardDealer() override;
    void SummonOutlawTrader() override;
    Promise<> MoveBase() override;

private:
    using Summoned = Ref<AppliedInventoryItem>;
    using Request = std::function<Promise<MappingState>(const LandClaimParcel& parcel)>; // its scene
    Promise<> Claim(const Request& request);
    Promise<> LookAround();
    void ClaimOrLeave(const Request& request);
    bool IsAwaited() const;
    Promise<> WaitForScene(MappingState scene);
    void Summon(ItemTypeEnum callingCard, MappingState scene);
    Promise<std::optional<Summoned>> FindSummoned(const LandClaimParcel& parcel);
    void ShowTrader(const Ref<MapEntity>& trader, const Vector2& tile);

    const Needs _needs;
    bool _isClaiming = false;
    Promise<> _behindScene; // the map is hidden: what was claimed for may appear
    PaidCommand<Summoned> _summons;
};

} // namespace Palvo
