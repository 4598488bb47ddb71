#pragma once

#include "stores/Store.h"
#include "stores/player/ITutorialInfoService.h"

namespace Palvo {

struct IApiClientPlayer;

class TutorialInfoServiceBridge final : public ITutorialInfoService, private Store {
public:
    TutorialInfoServiceBridge(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<uint32_t> GetTutorialCheckpoint() override;
    Promise<std::string> GetAssignedTutorialId() override;
    Promise<> UpdateCheckpoint(uint32_t newCheckpoint) override;
    Promise<> Setup() override;
    void Setup(const TutorialInfo& tutorialInfo) override;

private:
    IApiClientPlayer& _api;
    std::string _tutorialId = "00000000-0000-0000-0000-000000000000"; // none was assigned
    uint32_t _tutorialCheckpoint = 0;
    Promise<> _lastWrite = Promise<>::Resolved(); // resolves when the server has answered, whatever it said
};

} // namespace Palvo
