/*
 * Declares the service behind skin previews. It keeps one skin to try and one intent for how the
 * preview is to stop, next to flags for a preview and for a skin change in progress. Callers reach
 * previews through ISkinPreviewService, while SetSkin is offered by the concrete class alone. The
 * services it works with come in through Needs and are kept for its whole life.
 */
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
    // Kept by copy in _needs, but its reference members still point at the caller's objects, so
    // those must outlive this service.
    struct Needs {
        Lazy<IBaseViewer> BaseViewer;
        Lazy<IBaseViewPlatform> Platform;
        Lazy<IBaseViewBackground> Background;
        ILoadingScreenService& LoadingScreenService;
        // Palvo:: is required here, because the member has the same name as its type and would
        // otherwise change what that name means inside the struct.
        Palvo::BaseViewStateSignal& BaseViewStateSignal;
        IBaseProvider& BaseProvider;
        Palvo::SetSkinPreviewSignal& SetSkinPreviewSignal;
        ISkinProvider& SkinProvider;
        Palvo::GameStateSignal& GameStateSignal;
        Palvo::BaseInfoSignal& BaseInfoSignal;
        Palvo::CardDealerEntryIntentSignal& CardDealerEntryIntentSignal;
        IPlayerBaseInfoProvider& PlayerBaseInfoProvider;
        PromiseTimerRunner& Timers;
    };
    explicit SkinPreviewService(const Needs& needs);

    bool IsPreviewing() override { return _isPreviewing; }
    BuildingSkinEnum SkinToPreview() override { return _skinToPreview; }
    void SetSkinToPreview(BuildingSkinEnum skin) override;
    SetSkinPreviewStopPreviewIntent StopPreviewIntent() override { return _stopPreviewIntent; }
    // Stores the intent and nothing more; a preview that is already running is not touched by this
    // call.
    void SetStopPreviewIntent(SetSkinPreviewStopPreviewIntent intent) override {
        _stopPreviewIntent = intent;
    }
    Promise<> PreviewSkin() override;
    Promise<> StopPreviewing() override;

    // Not part of ISkinPreviewService, so code that holds only the interface cannot call it.
    Promise<> SetSkin(BuildingSkinEnum skin);

private:
    bool IsWornAtHome(BuildingSkinEnum skin) const; // or nobody sees whether it is
    void Wear(BuildingSkinEnum skin);
    void OnSetSkinPreviewSignal(BuildingSkinEnum buildingSkin, SetSkinPreviewStopPreviewIntent intent);
    void ReloadBase();
    void EnterBaseView();
    Promise<> AnnounceBase(bool isPlayers);
    Promise<> NextFrame();
    void DeclareBase(bool isPlayers);

    Needs _needs;

    bool _isPreviewing = false;
    bool _isSettingSkin = false;
    BuildingSkinEnum _skinToPreview{};
    SetSkinPreviewStopPreviewIntent _stopPreviewIntent{};
};

} // namespace Palvo
