#pragma once

#include "api/records/base/ParcelBase.h"
#include "stores/Store.h"
#include "stores/base/ISkinProvider.h"

namespace Palvo {

struct IApiClientPlayer;

class SkinProviderBridge final : public ISkinProvider, private Store {
public:
    SkinProviderBridge(IApiClientPlayer& api, LogoutSignal& logoutSignal, PromiseTimerRunner& timers);

    Promise<> ApplySkin(BuildingSkinEnum buildingSkin) override;
    Promise<std::vector<BaseSkinSettings>> GetBaseSkinSettings() override;
    Promise<BaseSkinSettings> GetBaseSkinSetting(BuildingSkinEnum buildingSkin) override;
    Promise<std::vector<BuildingSkinEnum>> GetOwnedSkins() override;
    Promise<BuildingSkinEnum> GetCurrentAppliedSkin() override;
    Promise<bool> OwnsSkin(BuildingSkinEnum buildingSkin) override;
    Promise<> Setup() override;
    void Setup(const PlayerSkins& playerSkins) override;

private:
    bool Owns(BuildingSkinEnum buildingSkin) const;
    // Tells the server, and asks it what the base wears if no answer comes.
    Promise<> PutOn(BuildingSkinEnum buildingSkin);

    IApiClientPlayer& _api;
    std::vector<BaseSkinSettings> _baseSkinSettings;
    Watched<std::vector<BuildingSkinEnum>> _ownedSkins{
        OnOwnedSkinsChanged, "SkinProviderBridge.OnOwnedSkinsChanged Invoke Failed"};
    Watched<BuildingSkinEnum> _currentAppliedSkin{
        OnCurrentAppliedSkinChanged, "SkinProviderBridge.OnCurrentAppliedSkinChanged Invoke Failed"};
    bool _isApplyingSkin = false;
};

} // namespace Palvo
