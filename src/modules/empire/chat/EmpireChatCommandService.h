#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"

#include <string>

namespace Palvo {

class EmpireDetailsChatViewModel;
class IChannelEventService;
class IEmpireChatService;
class IEmpireService;

// Keeps listening to the chat of the player's empire, and passes on what is said there.
class EmpireChatCommandService final : public IInitializable, private Owner {
public:
    EmpireChatCommandService(IChannelEventService& channels, IEmpireService& empires,
                             IEmpireChatService& store, EmpireDetailsChatViewModel& chat)
        : _channels(channels), _empires(empires), _store(store), _chat(chat) {}

    void Initialize() override;

private:
    void Follow(const std::string& empireId);
    void Rebuild();

    IChannelEventService& _channels;
    IEmpireService& _empires;
    IEmpireChatService& _store;
    EmpireDetailsChatViewModel& _chat;
    std::string _latestEmpireId;
};

} // namespace Palvo
