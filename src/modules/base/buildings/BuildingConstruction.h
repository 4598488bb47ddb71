#pragma once

#include "core/Owner.h"
#include "world/HeldEffect.h"

#include <cstdint>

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
    // It was refused, so that nothing has been completed: the building is lower than what was to be built.
    void EndIfRefused(const Poco::ParcelBuilding& building);

    // Remembers that it was shown, and plays its effect and its sound.
    void PlayCompletion();
    void TellOfCompletion(const Poco::ParcelBuilding& building, float height);

private:
    SceneObject& _building;
    BuildingServices& _services;
    const float _effectScale;
    bool _isUnderWay = false;
    uint32_t _level = 0; // that is being built
    HeldEffect _effect;
    SceneRef<SceneObject> _scaffolding;
    SceneRef<BuildingLoadingBarViewModel> _loadingBar;
};

} // namespace Palvo
