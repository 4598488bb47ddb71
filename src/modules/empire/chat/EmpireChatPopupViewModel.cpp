#include "modules/empire/chat/EmpireChatPopupViewModel.h"

#include "engine/contracts/ITouchScreenKeyboard.h"
#include "modules/empire/chat/EmpireDetailsChatViewModel.h"
#include "protocol/enumerations/Empires.h"
#include "screens/Navigator.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

void EmpireChatPopupViewModel::Setup() {
    _loading->Run([this](Owner* latest) {
        return _city.GetEmpire()
            .Catch(latest,
                   [this](const std::exception_ptr& error) {
                       _notices.Show("Empire.CouldNotLoad",
                                     "This Empire could not be loaded. Please try again.");
                       return Promise<Ref<IEmpireServiceEntry>>::Rejected(error);
                   })
            .Then(latest, [this](const Ref<IEmpireServiceEntry>& empire) {
                _chat.SetIsAllowedToChat(empire->MayPlayer(EmpireRoleTypeEnum::AddChatMessages));
                const bool mayRead = empire->RankRolesGranted().Find(empire->PlayerRank());
                return mayRead ? _chat.SetupChat() : Promise<>::Resolved();
            });
    });
}

void EmpireChatPopupViewModel::OnClosed() {
    _keyboard.CloseOpenKeyboard();
    _chat.NoteRead();
}

void EmpireChatPopupViewModel::OnExitButtonPressed() { _navigator.Home(); }

} // namespace Palvo

#include "moc_EmpireChatPopupViewModel.cpp"
