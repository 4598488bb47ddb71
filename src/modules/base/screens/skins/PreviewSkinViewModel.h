#pragma once

#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

class BaseViewStateSignal;
class IDialogService;
class ISkinPreviewService;
class ITextProvider;
class Navigator;
struct ToggleResourceBubbleSignal;

// The player's base wears a skin for a look. Skins come with the shop's offers.
class PreviewSkinViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, SkinTitle)
public:
    struct Needs {
        ISkinPreviewService& Preview;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        BaseViewStateSignal& StateSignal;
        Palvo::Navigator& Navigator;
        ToggleResourceBubbleSignal& ToggleBubbles;
    };
    explicit PreviewSkinViewModel(const Needs& needs);

    void OnOpened();
    void OnClosed();
    Q_INVOKABLE void OnPurchaseButtonPressed();
    Q_INVOKABLE void OnBackButtonPressed();

private:
    void SetBuildingSkin(BuildingSkinEnum skin);
    void Leave(bool toShop);
    bool IsFromShop() const;

    const Needs _needs;
    Scope _asking; // for the name of the skin
};

} // namespace Palvo
