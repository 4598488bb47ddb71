#include "stores/player/TutorialInfoServiceBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/player/Player.h"
#include "core/Guid.h"

namespace Palvo {

void TutorialInfoServiceBridge::Setup(const TutorialInfo& tutorialInfo) {
    _tutorialCheckpoint = tutorialInfo.TutorialCheckpoint;
    TryParseGuid(tutorialInfo.TutorialId, _tutorialId); // the server may say "Unassigned"
    FinishSetup();
}

Promise<> TutorialInfoServiceBridge::Setup() {
    return Reload([this] { return _api.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(*player->TutorialInfo); });
}

Promise<std::string> TutorialInfoServiceBridge::GetAssignedTutorialId() {
    return WhenSetup([this] { return _tutorialId; });
}

Promise<uint32_t> TutorialInfoServiceBridge::GetTutorialCheckpoint() {
    return WhenSetup([this] { return _lastWrite.Then(this, [this] { return _tutorialCheckpoint; }); });
}

Promise<> TutorialInfoServiceBridge::UpdateCheckpoint(uint32_t newCheckpoint) {
    const Promise<> written = _api.Tutorial.Put(newCheckpoint).Then(this, [this, newCheckpoint] {
        _tutorialCheckpoint = newCheckpoint;
    });
    _lastWrite = written.Catch(this, [](const std::exception&) {});
    return written;
}

} // namespace Palvo
