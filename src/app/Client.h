#pragma once

#include "core/Container.h"
#include "engine/scene/Scene.h"
#include "screens/session/IGameResetManager.h"

#include <functional>
#include <memory>
#include <vector>

namespace Palvo {

// The running client: a scene with the services that its container holds. A reset builds both anew.
class Client final : public ISceneLoader {
public:
    // Adds bindings, and the objects of the start scene that carry bound components.
    using Installer = std::function<void(Container&, Scene&)>;

    // The last step wakes the scene, once all services are there.
    Client(Frames& frames, std::vector<Installer> installers, Installer wake = nullptr);
    ~Client() override;

    void ReloadActiveScene() override; // at the end of the frame

    Container& Services() { return *_services; }

private:
    void Load();

    Frames& _frames;
    std::vector<Installer> _installers;
    Installer _wake;
    std::unique_ptr<Container> _services;
    Scene _scene;
};

} // namespace Palvo
