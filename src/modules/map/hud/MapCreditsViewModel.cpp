#include "modules/map/hud/MapCreditsViewModel.h"

#include "engine/render/VisualSet.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/tiles/MapTileSource.h"

namespace Palvo {

void MapCreditsViewModel::OnEnable() {
    _source.Notice().Then(this, [this](const std::string& notice) { SetText(QString::fromStdString(notice)); });
}

// A chest that is opened has a stage and a camera of its own.
void MapCreditsViewModel::Update() { SetIsShown(_visuals.MainCamera() == &_camera.MainCamera()); }

} // namespace Palvo

#include "moc_MapCreditsViewModel.cpp"
