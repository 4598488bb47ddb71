#pragma once

#include "engine/scene/Component.h"

#include <array>

namespace Palvo {

class AvatarSelectionViewModel;
class Camera;
class IModels;
class IPlayerProfile;
class ITime;
class IVfxProvider;
class VisualSet;
class WorldObjects;

// Two platforms on a stage of their own: one carries the chosen avatar, and slides out when the other brings
// the next one in. Higher pictures come from the right.
class AvatarPlatformController final : public Component {
public:
    struct Needs {
        AvatarSelectionViewModel& Selection;
        IPlayerProfile& Profile;
        ITime& Time;
        VisualSet& Visuals;
        WorldObjects& Objects;
        IModels& Models;
        IVfxProvider& Vfx;
    };
    AvatarPlatformController(Camera& camera, const Needs& needs);

    void Enable();
    void Disable(); // what still moves has arrived

protected:
    void Update() override;

private:
    struct Platform {
        SceneRef<SceneObject> Root, Avatar;
    };
    void SetupPlatforms();
    void SetupAvatar(int avatar);
    void ShiftPlatformIn(float seconds);
    void TurnPlatform(float seconds);
    Platform& Centre() { return _platforms[_isSecondAtCentre]; }
    Platform& Other() { return _platforms[!_isSecondAtCentre]; }

    Camera& _camera;
    const Needs _needs;
    std::array<Platform, 2> _platforms;
    bool _isSecondAtCentre = true;
    int _newAvatar = -1, _currentAvatar = -1;
    bool _isShifting = false;
    float _shiftTime = 0; // since the platforms began to move
    float _restTime = 0;  // since they stand still
};

} // namespace Palvo
