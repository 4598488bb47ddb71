#include "modules/empire/chat/EmpireChatCommandService.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/empire/chat/EmpireDetailsChatViewModel.h"
#include "stores/empire/IEmpireChatService.h"
#include "stores/empire/IEmpireService.h"

#include <algorithm>
#include <utility>

namespace Palvo {
void EmpireChatCommandService::Initialize() {
    _channels.OnEmpireChatRefreshCommand.Subscribe(this, [this] { Rebuild(); });
    _channels.OnEmpireChatUpdatedCommand.Subscribe(this, [this](int32_t newestId) {
        _newestId = std::max(_newestId, newestId);
        FetchNews();
    });
    _channels.OnEmpireChatScoutUpdatedCommand.Subscribe(this, [this](int32_t newestId) {
        _newestScoutId = std::max(_newestScoutId, newestId);
        FetchNews();
    });
    _empires.OnPlayerEmpireIdChanged.Subscribe(this, &EmpireChatCommandService::Follow);
    _empires.GetPlayerEmpireId().Then(this, [this](const std::string& id) { Follow(id); });
}

void EmpireChatCommandService::Follow(const std::string& empireId) {
    if (empireId == _latestEmpireId) return;
    _latestEmpireId = empireId;
    _newestId = _newestScoutId = 0;
    _tries.Stop();
    if (StringExtensions::IsBlank(empireId))
        _channels.StopEmpireChatChannel();
    else
        _channels.SubscribeEmpireChatChannel(empireId + "-chat");
}

// In a war many speak at once, and a phone that wakes hears of all who have spoken since: what comes within a
// second is fetched together.
void EmpireChatCommandService::FetchNews() {
    if (_hasJustAsked || (!_newestId && !_newestScoutId)) return;
    _hasJustAsked = true;
    const auto fetch = [this, empire = _latestEmpireId, newest = std::exchange(_newestId, 0)] {
        return _chat.SetupChat(empire, newest, false);
    };
    fetch().Catch(this, [this, fetch](const std::exception& error) {
        Log::Exception(error,
                       "EmpireChatCommandService.ChannelEventService_OnEmpireChatUpdatedCommand Failed!");
        _tries.Begin(fetch); // perhaps nobody speaks for long
    });
    _chat.SetupScoutChat(_latestEmpireId, std::exchange(_newestScoutId, 0), false);
    _timers.Wait(this, 1).Then(this, [this] {
        _hasJustAsked = false;
        FetchNews();
    });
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
