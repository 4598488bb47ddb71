#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Routine.h"
#include "engine/scene/SceneRef.h"

namespace Palvo {

class SceneObject;

// What gives a scene object its behaviour. Its constructor names the services that it needs, as that of a
// service does; it may use its object there already. The life of a component:
//
//     constructor   inside SceneObject::Add
//     Awake         once, inside the call that first makes the object active
//     OnEnable      inside the call that makes it active and enabled, each time
//     Start         once, before its first Update
//     Update        once a frame while active and enabled, after the ticks of the services
//     LateUpdate    once a frame after all updates and routines
//     OnDisable     inside the call that makes it inactive or disabled
//     OnDestroy     once, if it was ever awake
//
// Promises, subscriptions and waits that name `this` go on while the object is inactive and end when it is
// destroyed. What names WhileActive() ends when the object becomes inactive.
class Component : public Mortal, protected virtual Owner {
public:
    ~Component() override;

    SceneObject& Object() const;

    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    bool IsActiveAndEnabled() const { return _isRunning; }

    // Takes the component off its object after so many seconds, or at the end of the frame.
    void Destroy(float delay = 0);

protected:
    Component();

    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Start() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    // Ends what it owns when the object becomes inactive, and at once while it is.
    Owner* WhileActive();
    // Runs a routine while the object is active.
    Promise<> Run(Routine routine);

private:
    friend class SceneObject;
    friend class Scene;

    // A hook that fails is logged: the others still get their turn.
    void Call(const char* name, void (Component::*hook)());

    SceneObject* _object;
    Scope _whileActive;
    size_t _place = 0; // among the running components of the scene
    bool _isEnabled = true;
    bool _isAwake = false;
    bool _isRunning = false; // between OnEnable and OnDisable
    bool _hasStarted = false;
};

} // namespace Palvo
