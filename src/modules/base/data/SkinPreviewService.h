#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/base/contracts/ISkinPreviewService.h"

namespace Palvo {

class BaseViewStateSignal;
class GameStateSignal;
class IBaseProvider;
class IBaseViewer;
class ILoadingScreenService;
class IPlayerBaseInfoProvider;
class ISkinProvider;
class PromiseTimerRunner;
struct BaseInfoSignal;
struct CardDealerEntryIntentSignal;

// Dresses the base on show: in a skin to try, or in the one that the player has just put on.
class SkinPreviewService final : public ISkinPreviewService, private Owner {
public:
    SkinPreviewService(Lazy<IBaseViewer> baseViewer, Lazy<IBaseViewPlatform> platform,
                       Lazy<IBaseViewBackground> background, ILoadingScreenService& loadingScreenService,
                       BaseViewStateSignal& baseViewStateSignal, IBaseProvider& baseProvider,
                       SetSkinPreviewSignal& setSkinPreviewSignal, ISkinProvider& skinProvider,
                       GameStateSignal& gameStateSignal, BaseInfoSignal& baseInfoSignal,
                       CardDealerEntryIntentSignal& cardDealerEntryIntentSignal,
                       IPlayerBaseInfoProvider& playerBaseInfoProvider, PromiseTimerRunner& timers);

    bool IsPreviewing() override { return _isPreviewing; }
    BuildingSkinEnum SkinToPreview() override { return _skinToPreview; }
    void SetSkinToPreview(BuildingSkinEnum skin) override;
    SetSkinPreviewStopPreviewIntent StopPreviewIntent() override { return _stopPreviewIntent; }
    void SetStopPreviewIntent(SetSkinPreviewStopPreviewIntent intent) override {
        _stopPreviewIntent = intent;
    }
    Promise<> PreviewSkin() override;
    Promise<> StopPreviewing() override;

    Promise<> SetSkin(BuildingSkinEnum skin);

private:
    void OnSetSkinPreviewSignal(BuildingSkinEnum buildingSkin, SetSkinPreviewStopPreviewIntent intent);
    void ReloadBase();
    void EnterBaseView();
    Promise<> AnnounceBase(bool isPlayers);
    Promise<> NextFrame();
    void DeclareBase(bool isPlayers);

    Lazy<IBaseViewer> _baseViewer;
    Lazy<IBaseViewPlatform> _platform;
    Lazy<IBaseViewBackground> _background;
    ILoadingScreenService& _loadingScreenService;
    BaseViewStateSignal& _baseViewStateSignal;
    IBaseProvider& _baseProvider;
    ISkinProvider& _skinProvider;
    GameStateSignal& _gameStateSignal;
    BaseInfoSignal& _baseInfoSignal;
    CardDealerEntryIntentSignal& _cardDealerEntryIntentSignal;
    IPlayerBaseInfoProvider& _playerBaseInfoProvider;
    PromiseTimerRunner& _timers;

    bool _isPreviewing = false;
    bool _isSettingSkin = false;
    BuildingSkinEnum _skinToPreview{};
    SetSkinPreviewStopPreviewIntent _stopPreviewIntent{};
};

} // namespace Palvo
