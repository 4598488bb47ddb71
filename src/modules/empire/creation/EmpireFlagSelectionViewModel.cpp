#include "modules/empire/creation/EmpireFlagSelectionViewModel.h"

#include "core/Log.h"
#include "modules/empire/creation/EmpireEditDetailsViewModel.h"
#include "screens/Navigator.h"
#include "stores/empire/IEmpireService.h"

#include <algorithm>

namespace Palvo {

void EmpireFlagEntryViewModel::OnSelection() { _selection.Select(GetBannerID()); }

void EmpireFlagSelectionViewModel::OnOpened() {
    _flagBefore = _form.GetFlagID();
    SetSelectedBanner(_form.GetFlagID());
    if (EmpireFlags().Count()) return;
    _empires.GetAvailableEmpireBanners().Then(
        this,
        [this](const std::vector<uint32_t>& banners) {
            OwnedRows<EmpireFlagEntryViewModel>::List flags;
            for (const uint32_t banner : banners)
                flags.push_back(MakeOwned<EmpireFlagEntryViewModel>(int(banner), *this));
            EmpireFlags().Set(std::move(flags));
            SetSelectedBanner(_form.GetFlagID());
        },
        [](const std::exception_ptr& error) {
            Log::Exception(error, "EmpireFlagSelectionViewModel.SetUp Failed!");
        });
}

void EmpireFlagSelectionViewModel::Select(int bannerId) {
    SetSelectedBanner(bannerId);
    _form.SetEmpireFlag(uint32_t(bannerId));
}

void EmpireFlagSelectionViewModel::SetSelectedBanner(int bannerId) {
    if (!EmpireFlags().Count()) return;
    const auto wanted =
        std::ranges::find(EmpireFlags(), bannerId, [](const auto& flag) { return flag->GetBannerID(); });
    const auto selected = wanted == EmpireFlags().end() ? EmpireFlags().begin() : wanted;
    for (const auto& flag : EmpireFlags()) flag->SetBannerSelected(flag == *selected);
}

void EmpireFlagSelectionViewModel::OnExitClick() { _navigator.Back(); }

void EmpireFlagSelectionViewModel::OnCancelClick() {
    _form.SetEmpireFlag(uint32_t(_flagBefore));
    OnExitClick();
}

} // namespace Palvo

#include "moc_EmpireFlagSelectionViewModel.cpp"
