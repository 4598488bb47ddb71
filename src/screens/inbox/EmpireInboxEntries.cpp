/*
 * Fills the inbox entries about empires and carries out their buttons. The plain entry copies flag
 * and names from the item, and the invitation builds on it. An answer to an invitation goes
 * through texts, a dialog and the removal from the list, which is given the request to the server
 * to run. Removing an invitation takes the same path as refusing it. The welcome entry stands
 * apart and needs only the level from the item.
 */
#include "screens/inbox/EmpireInboxEntries.h"

#include "api/records/inbox/Inbox.h"
#include "core/Log.h"
#include "engine/contracts/IApplication.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/IDialogService.h"
#include "screens/inbox/InboxViewModel.h"
#include "screens/social/IEmpireDetails.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inbox/IInboxProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

EmpireInboxEntryViewModel::EmpireInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    // An entry of this kind must come with its empire data, as it is followed without a check here
    // and at a tap on the flag.
    const EmpireInboxItem& empire = *item->EmpireInboxItemData;
    SetFlagSprite(int(empire.EmpireFlagId));
    SetEmpireName(QString::fromStdString(empire.EmpireName));
    SetUserName(QString::fromStdString(empire.InviterUsername));
}

void EmpireInboxEntryViewModel::OnFlagClick() {
    _needs.EmpireDetails->SetUpLookedUpEmpire(InboxEntryItem()->EmpireInboxItemData->EmpireId);
}

EmpireInboxInvitedViewModel::EmpireInboxInvitedViewModel(const Ref<InboxItem>& item, const Needs& needs)
    : EmpireInboxEntryViewModel(item, needs) {
    // The base constructor has already set the user name from the item, so it can be copied here.
    SetInviterUserName(GetUserName());
}

void EmpireInboxInvitedViewModel::Answer(bool isAccepted) {
    // The title comes first and the text second, in both lists. The dialog below picks them by
    // position, so the order has to stay the same.
    const std::vector<std::string> keys = {
        isAccepted ? "Empire.AcceptConfirmationTitle" : "Empire.RejectInviteTitle",
        isAccepted ? "Empire.AcceptConfirmationText" : "Empire.RejectInviteConfirmationTitle"};
    const std::vector<std::string> builtIn = {isAccepted ? "Accepting Invite" : "Rejecting Invite",
                                              isAccepted ? "Accept the invite to join this Empire?"
                                                         : "Reject the invite to join this Empire?"};
    GetTextsOr(_needs.Texts, this, keys, builtIn)
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert(texts[0], texts[1], true, false);
              })
        .Then(this, [this, isAccepted](bool isConfirmed) {
            // Without a confirmation the entry stays and the server hears nothing.
            if (!isConfirmed) return;
            // The action copies the id and names no owner for its steps, so they are not tied to
            // this entry, which is being removed. It holds the needs by reference, so those must
            // outlast the answer.
            _needs.List->Remove(*this, [&needs = _needs, id = InboxEntryItem()->ItemId, isAccepted] {
                return needs.Empires.AnswerInvite(id, isAccepted)
                    .Then(nullptr,
                          [&needs, id] {
                              // Runs only once the answer has gone through. Its promise is not
                              // returned, so the removal of the entry neither waits for it nor
                              // fails with it.
                              needs.Inbox.RemoveInboxItem(id).Catch(
                                  nullptr, [](const std::exception&) {}); // it may have gone with the answer
                          })
                    .Catch(nullptr, [](const std::exception_ptr& error) {
                        Log::Exception(error, "Failed to accept empire invite!");
                        // Rejected again after logging, since otherwise the list would take the
                        // failed answer for a success.
                        return Promise<>::Rejected(error);
                    });
            });
        });
}

WelcomeToEmpiresInboxEntryViewModel::WelcomeToEmpiresInboxEntryViewModel(const Ref<InboxItem>& item,
                                                                         const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    // Used both in the key and as the argument. Level 5 asks for
    // "Empires.Inbox.WelcomeEmpireInbox.5", and the built-in text then ends in "Great Hall 5."
    const std::string level = std::to_string(item->EmpireInboxItemData->GhLevelRequired);
    GetTextOr(
        _needs.Texts, this, TextWithArgs("Empires.Inbox.WelcomeEmpireInbox." + level, {level}),
        "Play with friends or others in your area! You can create an Empire when you reach Great Hall " +
            level + ".")
        .Then(this, [this](const std::string& text) { SetDisplayText(QString::fromStdString(text)); });
}

void WelcomeToEmpiresInboxEntryViewModel::OnMoreInfoButtonPressed() {
    _needs.Application.OpenURL(Configuration::CurContentHostUrl() + "/what-is-an-empire");
}

} // namespace Palvo

#include "moc_EmpireInboxEntries.cpp"
