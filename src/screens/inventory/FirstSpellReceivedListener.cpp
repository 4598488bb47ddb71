#include "screens/inventory/FirstSpellReceivedListener.h"

#include "api/records/inventory/Inventory.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/IDialogService.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/Texts.h"

#include <algorithm>
#include <utility>

namespace Palvo {

FirstSpellReceivedListener::FirstSpellReceivedListener(IPlayerInventory& inventory, ITextProvider& texts,
                                                       IAlertIconService& alerts, IDialogService& dialogs,
                                                       Navigator& navigator, PromiseTimerRunner& timers)
    : _inventory(inventory), _texts(texts), _alerts(alerts), _dialogs(dialogs), _navigator(navigator),
      _timers(timers) {
    inventory.OnInventoryItemsChanged.Subscribe(&_listening, [this] { Check(); });
}

void FirstSpellReceivedListener::Check() {
    if (_isTelling) return;
    _alerts.CheckActiveAlertIcons({AlertTypeEnum::FirstSpellMiniTutorial}).Then(this, [this](int32_t due) {
        if (due > 0) CheckForSpell(); // else perhaps the badges are still on their way
    });
}

void FirstSpellReceivedListener::CheckForSpell() {
    _inventory.GetInventoryItemStats(InventoryItemTypeEnum::SpellStats)
        .Then(this, [this](const Ref<InventoryItemStats>& spells) {
            _inventory.GetInventoryItems().Then(
                this, [this, spells](const std::vector<InventoryItem>& items) {
                    const auto isSpell = [&](const InventoryItem& item) {
                        return item.Count > 0 && spells->SpellStats.Contains(SpellTypeEnum(item.ItemType));
                    };
                    if (std::ranges::any_of(items, isSpell)) Tell();
                });
        });
}

void FirstSpellReceivedListener::Tell() {
    if (std::exchange(_isTelling, true)) return;
    _timers.Until(this, [this] { return _navigator.MayBeInterrupted(); })
        .Then(this,
              [this] {
                  return GetTextOr(_texts, this, "MiniTutorial.FirstSpellReceived.1",
                                   "You can choose <color=orange>spell potions</color> to bring into "
                                   "<color=orange>battle</color> at the <color=orange>barracks</color>.");
              })
        .Then(this,
              [this](const std::string& text) {
                  CharacterTextPage page = PageSpokenBy(CharacterPortraitEnum::ElderTreeDefault, text);
                  page.Position = 0;
                  return _dialogs.ShowCharacterText({page});
              })
        .Then(this,
              [this] {
                  _alerts.DismissAlertIcons({AlertTypeEnum::FirstSpellMiniTutorial});
                  AttributionEvents::Log("FirstSpellMiniTutorialAcknowledged");
                  _listening.Renew();
              })
        .Finally(this, [this] { _isTelling = false; });
}

} // namespace Palvo
