#pragma once

#include "core/LaterTries.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"

#include <string>

namespace Palvo {

class EmpireDetailsChatViewModel;
class IChannelEventService;
class IEmpireChatService;
class IEmpireService;
class PromiseTimerRunner;

// Keeps listening to the chat of the player's empire, and passes on what is said there.
class EmpireChatCommandService final : public IInitializable, private Owner {
public:
    EmpireChatCommandService(IChannelEventService& channels, IEmpireService& empires,
                             IEmpireChatService& store, EmpireDetailsChatViewModel& chat,
                             PromiseTimerRunner& timers)
        : _channels(channels), _empires(empires), _store(store), _chat(chat), _timers(timers) {}

    void Initialize() override;

private:
    void Follow(const std::string& empireId);
    void Rebuild();
    void FetchNews();

    IChannelEventService& _channels;
    IEmpireService& _empires;
    IEmpireChatService& _store;
    EmpireDetailsChatViewModel& _chat;
    PromiseTimerRunner& _timers;
    std::string _latestEmpireId;
    int32_t _newestId = 0, _newestScoutId = 0; // of what is still to be fetched
    bool _hasJustAsked = false;
    LaterTries _tries; // since a fetch failed
};

} // namespace Palvo
