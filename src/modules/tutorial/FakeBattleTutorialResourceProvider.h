#pragma once

#include "core/Owner.h"
#include "core/Ref.h"
#include "foundation/contracts/ITutorialResourceProvider.h"

namespace Palvo {

class AssetBundleTutorialProvider;
class IPlayerInventory;
class ITutorialInfoService;
class ITutorialService;
class TutorialFlow;
struct GoldValueSignal;
struct StoneValueSignal;
struct WoodValueSignal;

// The spoils of the first battle lie in the stores from the start. They are not shown until it is won.
class FakeBattleTutorialResourceProvider final : public ITutorialResourceProvider, private Owner {
public:
    struct Needs {
        AssetBundleTutorialProvider& Flows;
        ITutorialService& Tutorial;
        ITutorialInfoService& Info;
        IPlayerInventory& Inventory;
        GoldValueSignal& Gold;
        WoodValueSignal& Wood;
        StoneValueSignal& Stone;
    };
    explicit FakeBattleTutorialResourceProvider(const Needs& needs);

    int32_t Gold() override { return Without(_gold, 1000); }
    int32_t Wood() override { return Without(_wood, 500); }
    int32_t Stone() override { return _stone; }

private:
    int32_t Without(int32_t amount, int32_t spoils);
    void OnStageChanged();

    const Needs _needs;
    int32_t _gold = 0, _wood = 0, _stone = 0;
    Ref<TutorialFlow> _flow;
    bool _isBeforeWonBattle = false;
};

} // namespace Palvo
