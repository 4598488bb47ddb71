#pragma once

#include "core/Owner.h"
#include "world/HeldEffect.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class BuildingLoadingBarViewModel;
struct BuildingServices;

// What shows that builders are at work on a building, and the moment in which they are done.
class BuildingConstruction final : private Owner {
public:
    BuildingConstruction(SceneObject& building, BuildingServices& services, float effectScale);

    bool IsUnderWay() const { return _isUnderWay; }
    void Begin(const Poco::ParcelBuilding& building, float height); // or goes on
    void ShowTimeLeft(const Poco::ParcelBuilding& building, float height);
    void SetHeight(float height);
    void Grow(SceneObject& model) const; // out of the ground, as a first level does
    void End();

    // Remembers that it was shown, and plays its effect and its sound.
    void PlayCompletion();
    void TellOfCompletion(const Poco::ParcelBuilding& building, float height);

private:
    SceneObject& _building;
    BuildingServices& _services;
    const float _effectScale;
    bool _isUnderWay = false;
    HeldEffect _effect;
    SceneRef<SceneObject> _scaffolding;
    SceneRef<BuildingLoadingBarViewModel> _loadingBar;
};

} // namespace Palvo
