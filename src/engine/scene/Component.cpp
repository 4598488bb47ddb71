#include "engine/scene/Component.h"

#include "core/Log.h"
#include "engine/scene/Scene.h"

#include <exception>
#include <stdexcept>
#include <string>

namespace Palvo {

Component::Component() : _object(SceneObject::Equipping::TakeCurrent()) {}

Component::~Component() = default;

SceneObject& Component::Object() const {
    if (!_object) throw std::logic_error("This component was not made by SceneObject::Add");
    return *_object;
}

void Component::Call(const char* name, void (Component::*hook)()) {
    try {
        (this->*hook)();
    } catch (...) {
        Log::Exception(std::current_exception(), "Component." + std::string(name) + "() Failed!");
    }
}

void Component::SetEnabled(bool isEnabled) {
    if (_isEnabled == isEnabled) return;
    _isEnabled = isEnabled;
    // Before it wakes there is nothing to tell: it may still be under construction.
    if (_isAwake && !IsDestroyed() && _object->_isActiveInHierarchy && isEnabled != _isRunning) {
        if (isEnabled)
            _object->_scene.Enter(*this);
        else
            _object->_scene.Leave(*this);
    }
}

void Component::Destroy(float delay) {
    Scene& scene = Object()._scene;
    scene._doomedComponents.push_back({*this, scene._frames.Time() + double(delay)});
}

Owner* Component::WhileActive() {
    static Scope ended;
    if (Object()._isActiveInHierarchy) return &_whileActive;
    ended.EndOwned();
    return &ended;
}

Promise<> Component::Run(Routine routine) {
    return Object()._scene._frames.Run(WhileActive(), std::move(routine));
}

} // namespace Palvo
