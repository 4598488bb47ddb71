#include "modules/empire/chat/EmpireChatPopupViewModel.h"

#include "core/Log.h"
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
    _city.GetEmpire().Then(
        this,
        [this](const Ref<IEmpireServiceEntry>& empire) {
            _chat.SetIsAllowedToChat(empire->MayPlayer(EmpireRoleTypeEnum::AddChatMessages));
            if (empire->RankRolesGranted().Find(empire->PlayerRank())) _chat.SetupChat();
        },
        [this](const std::exception_ptr& error) {
            Log::Exception(error, "EmpireChatPopupViewModel.Setup failed to get empire");
            _notices.Show("Empire.CouldNotLoad", "This Empire could not be loaded. Please try again.");
        });
}

void EmpireChatPopupViewModel::OnClosed() {
    _keyboard.CloseOpenKeyboard();
    _chat.NoteRead();
}

void EmpireChatPopupViewModel::OnExitButtonPressed() { _navigator.Home(); }

} // namespace Palvo

#include "moc_EmpireChatPopupViewModel.cpp"
