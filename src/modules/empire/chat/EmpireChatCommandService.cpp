#include "modules/empire/chat/EmpireChatCommandService.h"

#include "core/Log.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/empire/chat/EmpireDetailsChatViewModel.h"
#include "stores/empire/IEmpireChatService.h"
#include "stores/empire/IEmpireService.h"

#include <algorithm>

namespace Palvo {
void EmpireChatCommandService::Initialize() {
    _channels.OnEmpireChatRefreshCommand.Subscribe(this, [this] { Rebuild(); });
    _channels.OnEmpireChatUpdatedCommand.Subscribe(this, [this](int32_t newestId) {
        _chat.SetupChat(_latestEmpireId, newestId, false).Catch(this, [](const std::exception& error) {
            Log::Exception(error,
                           "EmpireChatCommandService.ChannelEventService_OnEmpireChatUpdatedCommand Failed!");
        });
    });
    _channels.OnEmpireChatScoutUpdatedCommand.Subscribe(
        this, [this](int32_t newestId) { _chat.SetupScoutChat(_latestEmpireId, newestId, false); });
    _empires.OnPlayerEmpireIdChanged.Subscribe(this, &EmpireChatCommandService::Follow);
    _empires.GetPlayerEmpireId().Then(this, [this](const std::string& id) { Follow(id); });
}

void EmpireChatCommandService::Follow(const std::string& empireId) {
    if (empireId == _latestEmpireId) return;
    _latestEmpireId = empireId;
    if (StringExtensions::IsBlank(empireId))
        _channels.StopEmpireChatChannel();
    else
        _channels.SubscribeEmpireChatChannel(empireId + "-chat");
}

void EmpireChatCommandService::Rebuild() {
    const auto newest = [](const std::vector<int32_t>& ids) { return std::ranges::max(ids); };
    _store.Setup()
        .Then(this,
              [this] {
                  _chat.Reset();
                  return _store.GetMessageIds();
              })
        .Then(this,
              [this, newest](const std::vector<int32_t>& ids) {
                  return _chat.SetupChat(_latestEmpireId, newest(ids), true);
              })
        .Then(this, [this] { return _store.GetScoutMessageIds(); })
        .Then(this,
              [this, newest](const std::vector<int32_t>& ids) {
                  return _chat.SetupScoutChat(_latestEmpireId, newest(ids), true);
              })
        .Catch(this, [](const std::exception&) {}); // without an empire there is nothing to show
}

} // namespace Palvo
