#include "engine/scene/SceneObject.h"

#include "core/PromiseTimer.h"
#include "engine/scene/Scene.h"

#include <QMatrix4x4>

#include <algorithm>
#include <stdexcept>

namespace Palvo {

SceneObject::SceneObject(Scene& scene, std::string name, SceneObject* parent, bool isActive)
    : _scene(scene), _name(std::move(name)), _parent(parent), _isActive(isActive) {
    _isActiveInHierarchy = isActive && (!parent || parent->_isActiveInHierarchy);
    if (parent) _layer = parent->_layer;
}

SceneObject::~SceneObject() = default;

void SceneObject::SetLayerOfAll(int layer) {
    VisitObjects([layer](SceneObject& object) { object._layer = layer; });
}

template <class F> void SceneObject::VisitObjects(const F& visit) {
    visit(*this);
    // The visited may add objects.
    for (size_t i = 0; i < _children.size(); ++i) _children[i]->VisitObjects(visit);
}

bool SceneObject::Visit(Including which, const std::function<bool(Component&)>& visit) const {
    if (which == Including::ActiveOnly && !_isActiveInHierarchy) return true;
    for (size_t i = 0; i < _components.size(); ++i)
        if (!visit(*_components[i])) return false;
    for (size_t i = 0; i < _children.size(); ++i)
        if (!_children[i]->Visit(which, visit)) return false;
    return true;
}

// Activity

Promise<> SceneObject::WaitToBeActive(Owner* owner, PromiseTimerRunner& timers) {
    return timers.Until(
        owner, [object = SceneRef<SceneObject>(this)] { return object && object->IsActiveInHierarchy(); });
}

void SceneObject::SetActive(bool isActive) {
    if (_isActive == isActive || _isDying) return;
    _isActive = isActive;
    UpdateActivity();
}

void SceneObject::UpdateActivity() {
    const bool isActive = _isActive && (!_parent || _parent->_isActiveInHierarchy);
    if (isActive == _isActiveInHierarchy) return;
    _isActiveInHierarchy = isActive;
    // A component may switch the object again: then that call has done the rest.
    for (size_t i = 0; i < _components.size() && _isActiveInHierarchy == isActive; ++i) {
        Component& component = *_components[i];
        if (isActive) {
            Wake(component);
        } else {
            if (component._isRunning) _scene.Leave(component);
            component._whileActive.Renew();
        }
    }
    for (size_t i = 0; i < _children.size() && _isActiveInHierarchy == isActive; ++i)
        _children[i]->UpdateActivity();
}

void SceneObject::Wake(Component& component) {
    if (!component._isAwake) {
        component._isAwake = true;
        component.Call("Awake", &Component::Awake);
    }
    if (component._isEnabled && !component._isRunning && _isActiveInHierarchy && !component.IsDestroyed())
        _scene.Enter(component);
}

void SceneObject::Welcome(Owned<Component> component) {
    if (component->_object != this) throw std::logic_error("A component belongs to the object that made it");
    Component& admitted = *component;
    _components.push_back(std::move(component));
    if (_isActiveInHierarchy && !_isDying) Wake(admitted);
}

// Destruction

void SceneObject::Destroy(float delay) {
    _scene._doomedObjects.push_back({*this, _scene._frames.Time() + double(delay)});
}

void SceneObject::TellEnd(Component& component) {
    if (component._isRunning) _scene.Leave(component);
    if (component._isAwake) component.Call("OnDestroy", &Component::OnDestroy);
}

void SceneObject::End(const Owned<Component>& component) {
    component->_whileActive.EndOwned();
    component.get_deleter().EndOwned();
    component->EndLife();
}

void SceneObject::Dismiss(Component& component) {
    TellEnd(component);
    const auto found = std::find_if(_components.begin(), _components.end(),
                                    [&](const auto& owned) { return owned.get() == &component; });
    End(*found);
    _scene._deadComponents.push_back(std::move(*found));
    _components.erase(found);
}

void SceneObject::DestroyNow() {
    if (_isDying) return;
    VisitObjects([](SceneObject& object) { object._isDying = true; });
    // First all learn that they are disabled, while everything is still there; then all end.
    VisitObjects([](SceneObject& object) {
        object._isActiveInHierarchy = false;
        for (size_t i = 0; i < object._components.size(); ++i)
            if (object._components[i]->_isRunning) object._scene.Leave(*object._components[i]);
    });
    VisitObjects([](SceneObject& object) {
        for (size_t i = 0; i < object._components.size(); ++i) object.TellEnd(*object._components[i]);
    });
    VisitObjects([](SceneObject& object) {
        for (const Owned<Component>& component : object._components) End(component);
        object.EndLife();
    });
    std::vector<std::unique_ptr<SceneObject>>& siblings = Siblings();
    const auto self = siblings.begin() + ptrdiff_t(SiblingIndex());
    _scene._deadObjects.push_back(std::move(*self));
    siblings.erase(self);
}

// Hierarchy

SceneObject& SceneObject::AddChild(std::string name, bool isActive) {
    _children.emplace_back(new SceneObject(_scene, std::move(name), this, isActive));
    _children.back()->_isDying = _isDying;
    return *_children.back();
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const {
    return _parent ? _parent->_children : _scene._roots;
}

SceneObject* SceneObject::Child(std::string_view name) const {
    for (const auto& child : _children)
        if (child->_name == name) return child.get();
    return nullptr;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* object = this; object; object = object->_parent)
        if (object == &other) return true;
    return false;
}

size_t SceneObject::SiblingIndex() const {
    const auto& siblings = Siblings();
    return size_t(std::find_if(siblings.begin(), siblings.end(),
                               [this](const auto& sibling) { return sibling.get() == this; }) -
                  siblings.begin());
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace) {
    if (parent == _parent || _isDying) return;
    if (parent && parent->IsBelow(*this)) throw std::logic_error("An object cannot stand below itself");
    const QVector3D position = Position();
    const QQuaternion rotation = Rotation();
    const QVector3D scale = Scale();

    auto& siblings = Siblings();
    const auto place = siblings.begin() + ptrdiff_t(SiblingIndex());
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);
    _parent = parent;
    Siblings().push_back(std::move(self));

    if (keepWorldPlace) {
        SetPosition(position);
        SetRotation(rotation);
        const QVector3D above = parent ? parent->Scale() : QVector3D(1, 1, 1);
        const auto share = [](float whole, float part) { return part == 0 ? 0 : whole / part; };
        _scale = {share(scale.x(), above.x()), share(scale.y(), above.y()), share(scale.z(), above.z())};
    }
    UpdateActivity();
}

// Place

QMatrix4x4 SceneObject::LocalToWorld() const {
    QMatrix4x4 matrix;
    if (_parent) matrix = _parent->LocalToWorld();
    matrix.translate(_position);
    matrix.rotate(_rotation);
    matrix.scale(_scale);
    return matrix;
}

QVector3D SceneObject::Position() const {
    QVector3D position = _position;
    for (const SceneObject* above = _parent; above; above = above->_parent)
        position = above->_position + above->_rotation.rotatedVector(above->_scale * position);
    return position;
}

QQuaternion SceneObject::Rotation() const {
    return _parent ? (_parent->Rotation() * _rotation).normalized() : _rotation;
}

QVector3D SceneObject::Scale() const { return _parent ? _parent->Scale() * _scale : _scale; }

void SceneObject::SetPosition(const QVector3D& position) {
    _position = _parent ? _parent->LocalToWorld().inverted().map(position) : position;
}

void SceneObject::SetRotation(const QQuaternion& rotation) {
    _rotation = _parent ? (_parent->Rotation().inverted() * rotation).normalized() : rotation;
}

} // namespace Palvo
