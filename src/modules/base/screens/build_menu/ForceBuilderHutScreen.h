#pragma once

#include "core/Owner.h"
#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class BaseViewStateSignal;
class BuildListEntryViewModel;
class BuildMenuViewModel;
class ErrorNotices;
class IDialogService;
class ITextProvider;
class MainUIViewModel;

// A base without a builder's hut: nothing else can be done before the player has placed one, if they can.
class ForceBuilderHutScreen final : public IBaseScreen, private Owner {
public:
    ForceBuilderHutScreen(MainUIViewModel& main, BuildMenuViewModel& buildMenu,
                          BaseViewStateSignal& stateSignal, IDialogService& dialogs, ITextProvider& texts,
                          ErrorNotices& notices)
        : _main(main), _buildMenu(buildMenu), _stateSignal(stateSignal), _dialogs(dialogs), _texts(texts),
          _notices(notices) {}

    BaseViewState State() const override { return BaseViewState::ForceBuildBuilderHut; }
    void Enter(BaseViewState previous) override;
    void Exit(BaseViewState next) override;
    bool LetsGo(BaseViewState next) override;
    bool MayLeave() const override { return false; }

private:
    void ShowMenu();
    void PointAtHut(bool isPointedAt);
    BuildListEntryViewModel* Hut() const; // of the menu, or none

    MainUIViewModel& _main;
    BuildMenuViewModel& _buildMenu;
    BaseViewStateSignal& _stateSignal;
    IDialogService& _dialogs;
    ITextProvider& _texts;
    ErrorNotices& _notices;
    Scope _visit;
    bool _isFree = false; // to go elsewhere
};

} // namespace Palvo
