#include "modules/base/overlays/BuildingNewsViewModel.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/view/BaseViewCamera.h"

namespace Palvo {

BuildingNewsViewModel::BuildingNewsViewModel(const QString& text, WorldOverlays& overlays,
                                             BaseViewStateSignal& stateSignal, Lazy<BaseViewCamera> camera,
                                             IDialogService& dialogs)
    : WorldOverlayViewModel(overlays), _stateSignal(stateSignal), _camera(std::move(camera)),
      _dialogs(dialogs) {
    SetText(text);
}

void BuildingNewsViewModel::Start() {
    if (IsSeen()) return;
    _dialogs.ShowText(GetText().toStdString(), 1.5f, false, NoticeHeight);
    SetText(""); // once is enough, where both would be in sight
}

bool BuildingNewsViewModel::IsSeen() const {
    const BaseViewState state = _stateSignal.CurrentState();
    return (state == BaseViewState::PlayerBaseView || state == BaseViewState::EditingBase) &&
           _camera->MainCamera().Sees(*Object().Parent());
}

} // namespace Palvo

#include "moc_BuildingNewsViewModel.cpp"
