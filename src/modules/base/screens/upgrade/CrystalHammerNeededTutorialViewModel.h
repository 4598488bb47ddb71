#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class BaseViewStateSignal;

// Explains, once, that higher levels take a crystal hammer.
class CrystalHammerNeededTutorialViewModel final : public ViewModel {
    Q_OBJECT
    TRIGGER(OnClickConfirm)
public:
    explicit CrystalHammerNeededTutorialViewModel(BaseViewStateSignal& baseViewStateSignal)
        : _baseViewStateSignal(baseViewStateSignal) {}
    Q_INVOKABLE void OnConfirmCrystalHammerClick() { SetOnClickConfirm(true); }
    Q_INVOKABLE void ExitAnimationFinished();

private:
    BaseViewStateSignal& _baseViewStateSignal;
};

} // namespace Palvo
