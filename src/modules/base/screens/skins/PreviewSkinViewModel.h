#pragma once

#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

using namespace Communication::Protobuf;

class BaseViewStateSignal;
class IDialogService;
class ISkinPreviewService;
class ISkinProvider;
class ITextProvider;

// The player's base wears a skin for a look. Skins come with the shop's offers.
class PreviewSkinViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, SkinTitle)
    QUIET_PROPERTY(int, RuneCost, 0)
public:
    struct Needs {
        ISkinPreviewService& Preview;
        ISkinProvider& Skins;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        BaseViewStateSignal& StateSignal;
    };
    explicit PreviewSkinViewModel(const Needs& needs);

    Q_INVOKABLE void OnPurchaseButtonPressed();
    Q_INVOKABLE void OnBackButtonPressed();

private:
    void SetBuildingSkin(BuildingSkinEnum skin);
    void Leave(bool toShop);

    const Needs _needs;
    Scope _asking; // for what is known of the skin
};

} // namespace Palvo
