#pragma once

#include "core/Frames.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Palvo {

// All scene objects, driven by the frame loop: components start and update after the services' ticks, update
// late after the routines, and what was destroyed goes at the end of the frame.
class Scene final {
public:
    explicit Scene(Frames& frames);
    ~Scene();
    Scene(const Scene&) = delete;

    // Objects made inactive wake when they are first activated.
    SceneObject& Add(std::string name, bool isActive = true);

    // Replaces everything at the end of the frame: all objects are destroyed, then the loader makes new ones.
    // Whoever asks can finish what it is doing. Of several loaders the last one runs.
    void Load(std::function<void(Scene&)> loader);
    void Clear(); // destroys everything within the call

    // The first object of a name, depth first.
    SceneObject* Find(std::string_view name, Including which = Including::ActiveOnly) const;
    template <class T> T* Find(Including which = Including::ActiveOnly) const {
        for (const auto& root : _roots)
            if (T* found = root->FindBelow<T>(which)) return found;
        return nullptr;
    }
    template <class T> std::vector<T*> FindAll(Including which = Including::ActiveOnly) const {
        std::vector<T*> all;
        for (const auto& root : _roots)
            for (T* found : root->FindAllBelow<T>(which)) all.push_back(found);
        return all;
    }

    Frames& Loop() const { return _frames; }

private:
    friend class SceneObject;
    friend class Component;

    template <class Target> struct Doomed {
        SceneRef<Target> What;
        double When;
    };

    void Enter(Component& component);
    void Leave(Component& component);
    void Update();
    void LateUpdate();
    void EndFrame();
    void FreeDead();

    Frames& _frames;
    Scope _ticking;
    std::function<void(Scene&)> _loader;
    std::vector<std::unique_ptr<SceneObject>> _roots;
    std::vector<Component*> _running; // in the order in which they were enabled; none where one has left
    std::vector<Doomed<SceneObject>> _doomedObjects;
    std::vector<Doomed<Component>> _doomedComponents;
    // Destroyed, but perhaps still running.
    std::vector<std::unique_ptr<SceneObject>> _deadObjects;
    std::vector<Owned<Component>> _deadComponents;
};

// For a component that is a service: the container makes it on the object when it is first asked for.
//
//     container.Bind<IMapper>().ToMethod<Mapper>(AddedTo<Mapper>(scene.Add("Map", false)));
template <class T, class... Args>
std::function<Owned<T>(const Container&)> AddedTo(SceneObject& object, Args... args) {
    return [&object, args...](const Container& container) {
        // The object keeps it.
        return Owned<T>(&object.Add<T>(container, args...), Ending());
    };
}

} // namespace Palvo
