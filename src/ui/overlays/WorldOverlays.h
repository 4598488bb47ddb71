#pragma once

#include "engine/scene/SceneRef.h"
#include "ui/ComponentViewModel.h"

#include <vector>

namespace Palvo {

class SceneObject;

// View models whose views lie on the screen where something is in the world.
class WorldOverlays {
public:
    struct Overlay {
        Palvo::ViewModel* ViewModel;
        SceneRef<SceneObject> Anchor;
    };

    void Show(ViewModel& viewModel, SceneObject& anchor);
    void Hide(ViewModel& viewModel);
    const std::vector<Overlay>& Shown() const { return _shown; }
    unsigned Revision() const { return _revision; } // grows with each change

private:
    std::vector<Overlay> _shown;
    unsigned _revision = 0;
};

// A view model that hangs in the world where its object is. Its view is an item without a size, at that
// point.
class WorldOverlayViewModel : public ComponentViewModel {
    Q_OBJECT
public:
    explicit WorldOverlayViewModel(WorldOverlays& overlays) : _overlays(overlays) {}

protected:
    void OnEnable() override { _overlays.Show(*this, Object()); }
    void OnDisable() override { _overlays.Hide(*this); }

private:
    WorldOverlays& _overlays;
};

} // namespace Palvo
