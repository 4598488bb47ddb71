#include "stores/base/SkinProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/player/Player.h"
#include "foundation/AttributionEvents.h"
#include "stores/AskIfLost.h"
#include "stores/Lists.h"

namespace Palvo {

SkinProviderBridge::SkinProviderBridge(IApiClientPlayer& api, LogoutSignal& logoutSignal,
                                       PromiseTimerRunner& timers)
    : Store(timers), _api(api) {
    ForgetSetupAfter(logoutSignal);
}

void SkinProviderBridge::Setup(const PlayerSkins& playerSkins) {
    _baseSkinSettings = playerSkins.BaseSkinSettings;
    std::vector<BuildingSkinEnum> owned = playerSkins.OwnedBuildingSkins;
    if (!std::ranges::count(owned, BuildingSkinEnum::Default)) owned.push_back(BuildingSkinEnum::Default);
    _ownedSkins.Set(std::move(owned));
    // The server may not have heard yet of the one that is being put on.
    _currentAppliedSkin.Set(_isApplyingSkin ? _currentAppliedSkin.Get() : playerSkins.CurrentAppliedSkin);
    FinishSetup();
}

Promise<> SkinProviderBridge::Setup() {
    return Refresh([this] { return _api.Get(); },
                   [this](const Ref<PlayerRetrieve>& player) { Setup(*player->PlayerSkins); });
}

bool SkinProviderBridge::Owns(BuildingSkinEnum buildingSkin) const {
    return std::ranges::count(_ownedSkins.Get(), buildingSkin) > 0;
}

Promise<> SkinProviderBridge::ApplySkin(BuildingSkinEnum buildingSkin) {
    return WhenSetup([this, buildingSkin] {
               if (_isApplyingSkin) throw Error("Cannot apply more than 1 skin at a time!");
               if (buildingSkin == _currentAppliedSkin.Get()) return Promise<>::Resolved();
               if (!Owns(buildingSkin)) throw Error("Cannot apply skin that is not owned!");
               _isApplyingSkin = true;
               return SetUnlessRefused(_currentAppliedSkin, buildingSkin, [this, buildingSkin] {
                   return PutOn(buildingSkin).Finally(this, [this] { _isApplyingSkin = false; });
               });
           })
        .Then(this, [buildingSkin] { AttributionEvents::Log("SkinApplied." + ToString(buildingSkin)); })
        .Catch(this, [this](const std::exception_ptr& error) {
            if (MayBeDone(error)) Setup(); // nobody could tell: it is asked until it answers
            return Promise<>::Rejected(error);
        });
}

Promise<> SkinProviderBridge::PutOn(BuildingSkinEnum buildingSkin) {
    return AskIfLost(this, _api.Base.Skins.Put(buildingSkin), [=, this] {
        return _api.Get().Then(this, [=](const Ref<PlayerRetrieve>& player) {
            return player->PlayerSkins->CurrentAppliedSkin == buildingSkin;
        });
    });
}

Promise<std::vector<BaseSkinSettings>> SkinProviderBridge::GetBaseSkinSettings() {
    return WhenSetup([this] { return _baseSkinSettings; });
}

Promise<BaseSkinSettings> SkinProviderBridge::GetBaseSkinSetting(BuildingSkinEnum buildingSkin) {
    return WhenSetup([this, buildingSkin] {
        const auto* settings = FindBy(_baseSkinSettings, &BaseSkinSettings::Skin, buildingSkin);
        if (!settings) throw Error("Settings for skin " + ToString(buildingSkin) + " do not exsist");
        return *settings;
    });
}

Promise<std::vector<BuildingSkinEnum>> SkinProviderBridge::GetOwnedSkins() {
    return WhenSetup([this] { return _ownedSkins.Get(); });
}

Promise<BuildingSkinEnum> SkinProviderBridge::GetCurrentAppliedSkin() {
    return WhenSetup([this] { return _currentAppliedSkin.Get(); });
}

Promise<bool> SkinProviderBridge::OwnsSkin(BuildingSkinEnum buildingSkin) {
    return WhenSetup([this, buildingSkin] { return Owns(buildingSkin); });
}

} // namespace Palvo
