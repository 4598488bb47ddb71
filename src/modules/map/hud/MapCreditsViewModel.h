#pragma once

#include "ui/ComponentViewModel.h"

namespace Palvo {

class IMapTileSource;

// Says in a corner of the map whose data it shows.
class MapCreditsViewModel final : public ComponentViewModel {
    Q_OBJECT
    PROPERTY(bool, IsShown, false)
    PROPERTY(QString, Text)
public:
    explicit MapCreditsViewModel(IMapTileSource& source) : _source(source) {}

protected:
    void OnEnable() override;
    void OnDisable() override { SetIsShown(false); } // the canvas belongs to the other modules as well

private:
    IMapTileSource& _source;
};

} // namespace Palvo
