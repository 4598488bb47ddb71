#include "screens/player/UserNameViewModel.h"

#include "api/records/inventory/Resource.h"
#include "core/Frames.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "screens/player/NameRefusals.h"
#include "screens/shop/RuneOffer.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {

UserNameViewModel::UserNameViewModel(const Needs& needs) : _needs(needs) {
    const auto show = [this](const std::string& name) {
        // A new name counts once the server has agreed.
        if (!GetIsChanging()) SetUserName(QString::fromStdString(name));
    };
    needs.Profile.GetDisplayName().Then(this, show);
    needs.Profile.OnDisplayNameChanged.Subscribe(this, show);
}

int UserNameViewModel::GetLongestName() const { return LongestUserName; }

void UserNameViewModel::OnUserNameEditPressed() {
    if (GetIsChanging()) return;
    SetNewUserName(GetUserName());
    SetUserNameConfirmCancelActive(true);
}

void UserNameViewModel::OnUserNameCancelButtonPressed() { SetUserNameConfirmCancelActive(false); }

void UserNameViewModel::OnUserNameConfirmButtonPressed() {
    SetUserNameConfirmCancelActive(false);
    const QString requested = GetNewUserName();
    if (requested.isEmpty() || requested == GetUserName() || GetIsChanging()) return;
    SetIsChanging(true);
    _needs.Frames.Run(this, Change(requested.toStdString()))
        .Finally(this, [this] { SetIsChanging(false); })
        .Catch(this, [this, name = requested.toStdString()](const std::exception_ptr& error) {
            Explain(error, name);
        });
}

Routine UserNameViewModel::Change(std::string requested) {
    const auto costs = co_await _needs.Profile.GetNicknameChangeCost();
    const auto rune = std::ranges::find(costs, ResourceItemTypeEnum::Rune, &Resource::ResourceType);
    const int runes = rune == costs.end() ? 0 : rune->ResourceValue;
    if (runes > 0) {
        const std::string number = std::to_string(runes);
        const std::vector<std::string> builtIn{
            "Are you sure?", "This will cost  [image=UI_Buttons_03.rune_single]  <color=yellow>" + number +
                                 "</color> runes. Runes will be deducted after successfully changing to "
                                 "another available username."};
        const std::vector<TextWithArgs> keys{{"AreYouSureQuestion"}, {"CostRunes", {number}}};
        const auto asked =
            _needs.Texts.GetText(keys).Catch(this, [builtIn](const std::exception&) { return builtIn; });
        const auto texts = co_await asked;
        const auto agreed = _needs.Dialogs.DisplayAlert(texts[0], texts[1], true, false);
        const auto isAgreed = co_await agreed;
        if (!isAgreed) co_return;
        const std::vector<Resource> price{{ResourceItemTypeEnum::Rune, runes}};
        const auto canAfford = co_await _needs.Inventory.CanAfford(price);
        if (!canAfford) {
            _needs.Runes.Show();
            co_return;
        }
    }
    const auto now = co_await _needs.Profile.GetDisplayName();
    if (now != requested) { // else an earlier try went through after all
        AttributionEvents::Log(runes > 0 ? "UserName.PaidChange" : "UserName.FreeChange");
        co_await _needs.Profile.SetNickname(requested);
    }
    SetUserName(QString::fromStdString(requested));
}

void UserNameViewModel::Explain(const std::exception_ptr& error, const std::string& requested) {
    const ApiResponseException* refusal = RefusalIn(error);
    if (!refusal) {
        Log::Exception(error, "UserProfileViewModel.UserName setter failed");
        return _needs.Notices.ShowReason(error);
    }
    if (refusal->ApiErrorType == ErrorTypeEnum::InsufficientResourcesForNameChangeException)
        return void(_needs.Runes.Show());
    _needs.Refusals.Explain(error, requested);
}

} // namespace Palvo

#include "moc_UserNameViewModel.cpp"
