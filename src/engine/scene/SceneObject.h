#pragma once

#include "core/Container.h"
#include "engine/scene/Component.h"

#include <QQuaternion>
#include <QVector3D>

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class QMatrix4x4;

namespace Palvo {

class PromiseTimerRunner;
class Scene;

// The layers that the game tells apart: rays, cameras and lights choose by them.
namespace SceneLayer {
constexpr int Default = 0;
constexpr int UI = 5;
constexpr int AboveGround = 20;
} // namespace SceneLayer

enum class Including { ActiveOnly, Inactive };

// A thing in a scene: a place below its parent, and components that give it behaviour. It lives until it, a
// parent or the scene is destroyed; whoever keeps it longer than a call holds a SceneRef.
//
// The scene is left-handed: x points east, y up, z north, and positive yaw turns north to east.
class SceneObject final : public Mortal {
public:
    ~SceneObject() override;

    Scene& OwnScene() const { return _scene; }
    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }
    void SetLayerOfAll(int layer); // of this object and everything below it

    // An object is active while its own flag and those of all its parents are set.
    bool IsActive() const { return _isActive; }
    bool IsActiveInHierarchy() const { return _isActiveInHierarchy; }
    void SetActive(bool isActive);
    // Resolves in the next frame in which it is active in the hierarchy.
    Promise<> WaitToBeActive(Owner* owner, PromiseTimerRunner& timers);

    // Destroys the object and all below it after so many seconds, or at the end of the frame.
    void Destroy(float delay = 0);
    // Destroys it within the call. Its memory stays until the end of the frame, for those who run in it.
    void DestroyNow();

    SceneObject& AddChild(std::string name, bool isActive = true);
    SceneObject* Parent() const { return _parent; }
    // Without a parent the object stands at the top of the scene.
    void SetParent(SceneObject* parent, bool keepWorldPlace = true);
    size_t ChildCount() const { return _children.size(); }
    SceneObject& Child(size_t index) const { return *_children.at(index); }
    SceneObject* Child(std::string_view name) const;
    size_t SiblingIndex() const;
    bool IsBelow(const SceneObject& other) const; // or the same

    // The component's constructor takes the arguments, then what the container adds.
    template <class T, class... Args> T& Add(const Container& container, Args&&... args) {
        const Equipping equipping(*this);
        return Admit(container.Create<T>(std::forward<Args>(args)...));
    }
    // A component that is given all it needs.
    template <class T, class... Args>
    requires std::is_constructible_v<T, Args...> T& Add(Args&&... args) {
        const Equipping equipping(*this);
        return Admit(MakeOwned<T>(std::forward<Args>(args)...));
    }

    // The first component of a class or contract; none if there is none.
    template <class T> T* Find() const {
        for (const Owned<Component>& component : _components)
            if (T* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    // The same on this object and, depth first, on all below it.
    template <class T> T* FindBelow(Including which = Including::ActiveOnly) const {
        T* found = nullptr;
        Visit(which, [&](Component& component) { return !(found = dynamic_cast<T*>(&component)); });
        return found;
    }
    template <class T> std::vector<T*> FindAllBelow(Including which = Including::ActiveOnly) const {
        std::vector<T*> all;
        Visit(which, [&](Component& component) {
            if (T* found = dynamic_cast<T*>(&component)) all.push_back(found);
            return true;
        });
        return all;
    }

    const QVector3D& LocalPosition() const { return _position; }
    const QQuaternion& LocalRotation() const { return _rotation; }
    const QVector3D& LocalScale() const { return _scale; }
    void SetLocalPosition(const QVector3D& position) { _position = position; }
    void SetLocalRotation(const QQuaternion& rotation) { _rotation = rotation; }
    void SetLocalScale(const QVector3D& scale) { _scale = scale; }

    QVector3D Position() const;
    QQuaternion Rotation() const;
    QVector3D Scale() const; // exact unless turned objects stand below unevenly scaled ones
    void SetPosition(const QVector3D& position);
    void SetRotation(const QQuaternion& rotation);
    QMatrix4x4 LocalToWorld() const;
    QVector3D Forward() const { return Rotation().rotatedVector({0, 0, 1}); }

private:
    friend class Scene;
    friend class Component;

    // Tells the constructor of a component which object it belongs to.
    class Equipping {
    public:
        explicit Equipping(SceneObject& object) : _previous(std::exchange(_current, &object)) {}
        ~Equipping() { _current = _previous; }
        Equipping(const Equipping&) = delete;
        static SceneObject* TakeCurrent() { return std::exchange(_current, nullptr); }

    private:
        static inline SceneObject* _current = nullptr;
        SceneObject* _previous;
    };

    SceneObject(Scene& scene, std::string name, SceneObject* parent, bool isActive);

    template <class T> T& Admit(Owned<T> component) {
        T& admitted = *component;
        Welcome(std::move(component));
        return admitted;
    }
    void Welcome(Owned<Component> component);
    std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
    void UpdateActivity();
    void Wake(Component& component);
    void TellEnd(Component& component);
    static void End(const Owned<Component>& component);
    void Dismiss(Component& component);
    template <class F> void VisitObjects(const F& visit);
    // Stops when the visitor returns false.
    bool Visit(Including which, const std::function<bool(Component&)>& visit) const;

    Scene& _scene;
    std::string _name;
    int _layer = SceneLayer::Default;
    SceneObject* _parent;
    std::vector<std::unique_ptr<SceneObject>> _children;
    std::vector<Owned<Component>> _components;
    bool _isActive;
    bool _isActiveInHierarchy = false;
    bool _isDying = false;

    QVector3D _position;
    QQuaternion _rotation;
    QVector3D _scale{1, 1, 1};
};

} // namespace Palvo
