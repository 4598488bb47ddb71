#pragma once

#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo {

class EmpireEditDetailsViewModel;
class EmpireFlagSelectionViewModel;
class IEmpireService;
class Navigator;

class EmpireFlagEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, BannerID, 0)
    QUIET_PROPERTY(bool, BannerSelected, false)
public:
    EmpireFlagEntryViewModel(int bannerId, EmpireFlagSelectionViewModel& selection) : _selection(selection) {
        SetBannerID(bannerId);
    }
    Q_INVOKABLE void OnSelection();

private:
    EmpireFlagSelectionViewModel& _selection;
};

// The flags that an empire may fly. A tap puts one into the form behind the page.
class EmpireFlagSelectionViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(EmpireFlagEntryViewModel, EmpireFlags)
public:
    EmpireFlagSelectionViewModel(EmpireEditDetailsViewModel& form, IEmpireService& empires,
                                 Navigator& navigator)
        : _form(form), _empires(empires), _navigator(navigator) {}

    void OnOpened();
    void Select(int bannerId);
    Q_INVOKABLE void OnExitClick();
    Q_INVOKABLE void OnCancelClick(); // the form keeps the flag that it had

private:
    void SetSelectedBanner(int bannerId); // or the first, if there is none of this kind

    EmpireEditDetailsViewModel& _form;
    IEmpireService& _empires;
    Navigator& _navigator;
    int _flagBefore = 0;
};

} // namespace Palvo
