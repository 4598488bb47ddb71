#include "screens/GuidedViewModel.h"

#include "foundation/contracts/ITutorialService.h"

namespace Palvo {

GuidedViewModel::GuidedViewModel(ITutorialService& guide) : _guide(guide) {
    for (Event<>* change : {&guide.OnTutorialCurrentStageChanged, &guide.OnTutorialFinished})
        change->Subscribe(this, [this] { OnPropertyChanged("IsGuided"); });
}

bool GuidedViewModel::GetIsGuided() const { return _guide.IsInTutorial(); }

} // namespace Palvo

#include "moc_GuidedViewModel.cpp"
