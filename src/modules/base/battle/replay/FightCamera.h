#pragma once

namespace Palvo::Battle {
class IBattle;
}

namespace Palvo {

class BaseViewCamera;
class IBaseViewer;
class ITime;

// Takes the eye of who only watches to where most of the fight is, until a finger moves the view.
class FightCamera final {
public:
    FightCamera(BaseViewCamera& camera, IBaseViewer& baseViewer, ITime& time)
        : _camera(camera), _baseViewer(baseViewer), _time(time) {}

    void Start() { _isFollowing = true; }
    void Follow(const Battle::IBattle& battle); // between two steps

private:
    BaseViewCamera& _camera;
    IBaseViewer& _baseViewer;
    ITime& _time;
    bool _isFollowing = false;
};

} // namespace Palvo
