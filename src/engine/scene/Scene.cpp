#include "engine/scene/Scene.h"

#include <algorithm>
#include <utility>

namespace Palvo {

namespace {
constexpr int UpdateOrder = Frames::Late - 1;
constexpr int EndOfFrameOrder = Frames::Late + 1;
} // namespace

Scene::Scene(Frames& frames) : _frames(frames) {
    frames.Tick(
        &_ticking, [this] { Update(); }, UpdateOrder);
    frames.Tick(
        &_ticking, [this] { LateUpdate(); }, Frames::Late);
    frames.Tick(
        &_ticking, [this] { EndFrame(); }, EndOfFrameOrder);
}

Scene::~Scene() { Clear(); }

SceneObject& Scene::Add(std::string name, bool isActive) {
    _roots.emplace_back(new SceneObject(*this, std::move(name), nullptr, isActive));
    return *_roots.back();
}

void Scene::Load(std::function<void(Scene&)> loader) { _loader = std::move(loader); }

void Scene::Clear() {
    // Components may make new objects while they are destroyed.
    const auto isAlive = [](const auto& root) { return !root->_isDying; };
    for (;;) {
        const auto last = std::find_if(_roots.rbegin(), _roots.rend(), isAlive);
        if (last == _roots.rend()) break;
        (*last)->DestroyNow();
    }
    FreeDead();
}

SceneObject* Scene::Find(std::string_view name, Including which) const {
    const std::function<SceneObject*(SceneObject&)> find = [&](SceneObject& object) -> SceneObject* {
        if (which == Including::ActiveOnly && !object.IsActive()) return nullptr;
        if (object.Name() == name) return &object;
        for (const auto& child : object._children)
            if (SceneObject* found = find(*child)) return found;
        return nullptr;
    };
    for (const auto& root : _roots)
        if (SceneObject* found = find(*root)) return found;
    return nullptr;
}

void Scene::Enter(Component& component) {
    component._isRunning = true;
    component._place = _running.size();
    _running.push_back(&component);
    component.Call("OnEnable", &Component::OnEnable);
}

void Scene::Leave(Component& component) {
    component._isRunning = false;
    _running[component._place] = nullptr;
    component.Call("OnDisable", &Component::OnDisable);
}

void Scene::Update() {
    // What is enabled meanwhile updates from the next frame on.
    const size_t count = _running.size();
    for (size_t i = 0; i < count; ++i) {
        Component* component = _running[i];
        if (!component) continue;
        if (!component->_hasStarted) {
            component->_hasStarted = true;
            component->Call("Start", &Component::Start);
        }
        if (component == _running[i]) component->Call("Update", &Component::Update);
    }
}

void Scene::LateUpdate() {
    const size_t count = _running.size();
    for (size_t i = 0; i < count; ++i)
        if (Component* component = _running[i]; component && component->_hasStarted)
            component->Call("LateUpdate", &Component::LateUpdate);
}

void Scene::EndFrame() {
    const double now = _frames.Time();
    const auto destroyDue = [now](auto& doomed, const auto& destroy) {
        // Destroying may doom others, which go in the same frame.
        for (size_t i = 0; i < doomed.size(); ++i)
            if (doomed[i].When <= now)
                if (auto* target = doomed[i].What.Get()) destroy(*target);
        std::erase_if(doomed, [](const auto& entry) { return !entry.What; });
    };
    destroyDue(_doomedComponents, [](Component& component) { component.Object().Dismiss(component); });
    destroyDue(_doomedObjects, [](SceneObject& object) { object.DestroyNow(); });
    FreeDead();
    std::erase(_running, nullptr);
    for (size_t i = 0; i < _running.size(); ++i) _running[i]->_place = i;

    if (!_loader) return;
    const auto loader = std::exchange(_loader, nullptr);
    Clear();
    loader(*this);
}

void Scene::FreeDead() {
    // Taken out first, since a destructor may destroy others.
    while (!_deadComponents.empty()) std::exchange(_deadComponents, {});
    while (!_deadObjects.empty()) std::exchange(_deadObjects, {});
}

} // namespace Palvo
