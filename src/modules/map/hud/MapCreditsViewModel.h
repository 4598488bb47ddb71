#pragma once

#include "ui/ComponentViewModel.h"

namespace Palvo {

class IMapTileSource;
class MapCamera;
class VisualSet;

// Says in a corner of the map whose data it shows, as long as the map is to be seen.
class MapCreditsViewModel final : public ComponentViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsShown, false)
    PROPERTY(QString, Text)
public:
    MapCreditsViewModel(IMapTileSource& source, const VisualSet& visuals, const MapCamera& camera)
        : _source(source), _visuals(visuals), _camera(camera) {}

protected:
    void OnEnable() override;
    void Update() override;
    void OnDisable() override { SetIsShown(false); } // the canvas belongs to the other modules as well

private:
    IMapTileSource& _source;
    const VisualSet& _visuals;
    const MapCamera& _camera;
};

} // namespace Palvo
