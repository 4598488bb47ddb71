#pragma once

#include <vector>

namespace Palvo {

class Camera;
class InstanceRenderer;
class MeshRenderer;

// What is to be seen now. Visual components enter while they are active; the window's mirror reads it each
// frame.
class VisualSet {
public:
    void Enter(MeshRenderer& renderer) { _renderers.push_back(&renderer); }
    void Leave(MeshRenderer& renderer) { std::erase(_renderers, &renderer); }
    const std::vector<MeshRenderer*>& Renderers() const { return _renderers; }

    void Enter(InstanceRenderer& renderer) { _instances.push_back(&renderer), ++_instancesRevision; }
    void Leave(InstanceRenderer& renderer) { std::erase(_instances, &renderer), ++_instancesRevision; }
    const std::vector<InstanceRenderer*>& Instances() const { return _instances; }
    // What stands still is looked at again.
    void Change(InstanceRenderer&) { ++_instancesRevision; }
    // Grows with each that comes, goes or changes.
    unsigned InstancesRevision() const { return _instancesRevision; }

    void Enter(Camera& camera) { _cameras.push_back(&camera); }
    void Leave(Camera& camera) { std::erase(_cameras, &camera); }
    // The one that was enabled last.
    Camera* MainCamera() const { return _cameras.empty() ? nullptr : _cameras.back(); }

private:
    std::vector<MeshRenderer*> _renderers;
    std::vector<InstanceRenderer*> _instances;
    unsigned _instancesRevision = 0;
    std::vector<Camera*> _cameras;
};

} // namespace Palvo
