#include "modules/map/hud/MapCreditsViewModel.h"

#include "modules/map/tiles/MapTileSource.h"

namespace Palvo {

void MapCreditsViewModel::OnEnable() {
    SetIsShown(true);
    _source.Notice().Then(this, [this](const std::string& notice) { SetText(QString::fromStdString(notice)); });
}

} // namespace Palvo

#include "moc_MapCreditsViewModel.cpp"
