#include "modules/tutorial/FakeBattleTutorialResourceProvider.h"

#include "api/records/inventory/ItemTypes.h"
#include "api/records/inventory/Resource.h"
#include "core/Log.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/tutorial/flows/AssetBundleTutorialProvider.h"
#include "modules/tutorial/flows/TutorialFlow.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/player/ITutorialInfoService.h"

#include <algorithm>

namespace Palvo {

FakeBattleTutorialResourceProvider::FakeBattleTutorialResourceProvider(const Needs& needs) : _needs(needs) {
    needs.Tutorial.OnTutorialCurrentStageChanged.Subscribe(this, [this] { OnStageChanged(); });
    const auto follow = [&](auto& signal, ResourceItemTypeEnum type, int32_t& amount) {
        const auto keep = [&amount](const Resource& resource) { amount = resource.ResourceValue; };
        signal.Subscribe(this, keep);
        needs.Inventory.GetResourceItem(type).Then(this, keep).Catch(this, [](const std::exception&) {});
    };
    follow(needs.Gold, ResourceItemTypeEnum::Gold, _gold);
    follow(needs.Stone, ResourceItemTypeEnum::Stone, _stone);
    follow(needs.Wood, ResourceItemTypeEnum::Wood, _wood);
}

int32_t FakeBattleTutorialResourceProvider::Without(int32_t amount, int32_t spoils) {
    if (!_isBeforeWonBattle || !_needs.Tutorial.IsInTutorial()) return amount;
    return std::max(0, amount - spoils); // the player may spend them
}

void FakeBattleTutorialResourceProvider::OnStageChanged() {
    const auto look = [this] { _isBeforeWonBattle = _flow->IsCurrentBeforeStageId(_flow->WonBattleStage()); };
    if (_flow) return look();
    _needs.Info.GetAssignedTutorialId()
        .Then(this, [this](const std::string& identifier) { return _needs.Flows.FindFlow(identifier); })
        .Then(this,
              [this, look](const Ref<TutorialFlow>& flow) {
                  _flow = flow;
                  look();
              })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "FakeBattleTutorialResourceProvider."
                                  "TutorialService_OnTutorialCurrentStageChanged Failed!");
        });
}

} // namespace Palvo
