#include "screens/inventory/PlayerInventoryEntryInfoPopupViewModel.h"

#include "api/records/inventory/Inventory.h"
#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDialogService.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "protocol/enumerations/Items.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "stores/base/RadiusBooster.h"
#include "stores/map/IOutpostService.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

namespace Palvo {

PlayerInventoryEntryInfoPopupViewModel::PlayerInventoryEntryInfoPopupViewModel(const Needs& needs)
    : _needs(needs), _alertIcon(needs.AlertIcons.Create({})) {
    _alertIcon->SetShowArrow(true);
    SetApplyButtonAlertIcon(_alertIcon.get());
}

void PlayerInventoryEntryInfoPopupViewModel::Show(ItemTypeEnum item, int count, bool canBeApplied) {
    SetItemType(int(item));
    SetCount(count);
    SetIsApplyButtonActive(canBeApplied);
    SetIsActive(true);
    _needs.Navigator.LeaveHere();
}

void PlayerInventoryEntryInfoPopupViewModel::OnCloseButtonPressed() {
    SetIsActive(false);
    _needs.Navigator.LeaveHere();
}

void PlayerInventoryEntryInfoPopupViewModel::SetItemType(int const& value) {
    if (value == GetItemType()) return;
    _valueItemType = value;
    OnPropertyChanged("ItemType");
    _caption.Renew();
    const bool isUsed = ItemTypeEnum(value) == ItemTypeEnum::AvatarToken;
    GetTextOr(_needs.Texts, &_caption, std::string(isUsed ? "Use" : "Apply"), isUsed ? "USE" : "APPLY")
        .Then(&_caption, [this](const std::string& text) {
            SetApplyButtonText(QString::fromStdString(text).toUpper());
        });
}

void PlayerInventoryEntryInfoPopupViewModel::OnApplyButtonPressed() {
    switch (const auto item = ItemTypeEnum(GetItemType())) {
    case ItemTypeEnum::AvatarToken:
        return _needs.Navigator.Open("UserAvatarSelection");
    case ItemTypeEnum::CardDealerCaller:
        return _needs.Travel.ToMap(MapEntryIntentEnum::GoToCardDealerLandClaim);
    case ItemTypeEnum::OutlawCaller:
        return _needs.Travel.ToMap(MapEntryIntentEnum::GoToOutlawTraderLandClaim);
    case ItemTypeEnum::OutpostCommonCaller:
    case ItemTypeEnum::OutpostUncommonCaller:
    case ItemTypeEnum::OutpostRareCaller:
    case ItemTypeEnum::OutpostEpicCaller:
    case ItemTypeEnum::OutpostLegendaryCaller:
        return PlaceOutpost(item);
    case ItemTypeEnum::PlayerRadiusBooster:
        return BoostRadius();
    default:
        _needs.Dialogs.DisplayAlert("Coming Soon!", "Feature not yet implemented", false, false);
    }
}

void PlayerInventoryEntryInfoPopupViewModel::PlaceOutpost(ItemTypeEnum caller) {
    const int tier = int(caller) - int(ItemTypeEnum::OutpostCommonCaller) + 1;
    _needs.Outposts.SelectedOutpostTierLevel = OutpostTierLevelEnum(10 * tier);
    _needs.Outposts.GetIsOutpostsUnlocked().Then(this, [this, here = _needs.Travel.Here()](bool isUnlocked) {
        if (here.IsLeft()) return;
        if (!isUnlocked)
            return _needs.Notices.Show("ErrorTypeEnum.5481",
                                       "Upgrade your Great Hall to donate tokens and get loot!");
        _needs.Outposts.GetFreeSlot().Then(this, [this, here](uint32_t slot) {
            if (here.IsLeft()) return;
            _needs.Outposts.SelectedSlotId = slot;
            if (slot) return _needs.Travel.ToMap(MapEntryIntentEnum::GoToLandClaim);
            _needs.Notices.Show("ErrorTypeEnum.5462",
                                "You already have 4 outposts. Try again when you have space available.");
        });
    });
}

void PlayerInventoryEntryInfoPopupViewModel::BoostRadius() {
    _needs.Booster.Use()
        .Then(this,
              [this, here = _needs.Travel.Here()] {
                  if (!here.IsLeft()) _needs.Travel.ToMap();
                  Log::Trace("Applied player radius booster", "PlayerInventoryEntryInfoPopupViewModel");
              })
        .Catch(this, [this](const std::exception& error) {
            Log::Trace(error.what(), "PlayerInventoryEntryInfoPopupViewModel");
            const auto* refusal = dynamic_cast<const ApiResponseException*>(&error);
            if (dynamic_cast<const BoostedAlreadyException*>(&error) ||
                (refusal &&
                 refusal->ApiErrorType == ErrorTypeEnum::ApplyingRadiusBoosterWhileAlreadyActiveException))
                return _needs.Notices.Show("BoostAlreadyActiveError",
                                           "Cannot apply another boost while one is active!", 2);
            _needs.Notices.ShowFailure(std::current_exception(), "FailedToApplyInventoryItem",
                                       "Failed to apply inventory item.", 2);
        });
}

} // namespace Palvo

#include "moc_PlayerInventoryEntryInfoPopupViewModel.cpp"
