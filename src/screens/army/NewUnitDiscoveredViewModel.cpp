#include "screens/army/NewUnitDiscoveredViewModel.h"

#include "api/records/inventory/ItemTypes.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ITextProvider.h"
#include "protocol/enumerations/Items.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/MainCanvases.h"

namespace Palvo {
namespace {
constexpr float longestPresentation = 5; // in seconds; nobody is kept by a card that never turns
}

void NewUnitDiscoveredViewModel::Activate(ItemTypeEnum card) {
    _shown.Renew();
    _canClick = false;
    SetCardType(int(card));
    SetRarity(0);
    _needs.Texts.GetText("ItemTypeEnum." + std::to_string(int(card)))
        .Then(&_shown, [this](const std::string& name) { SetCardTypeText(QString::fromStdString(name)); })
        .Catch(&_shown, [card](const std::exception& error) {
            Log::Exception(error, "Cannot find text for card type: " + ToString(card));
        });
    _needs.Inventory.GetItemRarity(InventoryItemTypeEnum(card))
        .Then(
            &_shown, [this](ItemRarityTypeEnum rarity) { SetRarity(int(rarity)); },
            [](const std::exception&) {});
    _needs.Timers.Wait(&_shown, longestPresentation).Then(&_shown, [this] { SetCanClick(); });
    _needs.Main.AddView(*this);
}

void NewUnitDiscoveredViewModel::OnClicked() {
    if (!std::exchange(_canClick, false)) return;
    _shown.Renew();
    _needs.Main.RemoveView(*this);
    OnClosed.Raise();
}

} // namespace Palvo

#include "moc_NewUnitDiscoveredViewModel.cpp"
