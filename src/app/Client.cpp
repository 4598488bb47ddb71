#include "app/Client.h"

#include "core/Frames.h"

namespace Palvo {

Client::Client(Frames& frames, std::vector<Installer> installers, Installer wake)
    : _frames(frames), _installers(std::move(installers)), _wake(std::move(wake)), _scene(frames) {}

Client::~Client() { _scene.Clear(); }

void Client::ReloadActiveScene() {
    _scene.Load([this](Scene&) { Load(); });
}

void Client::Load() {
    _services.reset();
    _services = std::make_unique<Container>();
    _services->Bind<Frames>().ToInstance(_frames);
    _services->Bind<Scene>().ToInstance(_scene);
    _services->Bind<ISceneLoader>().ToInstance<Client>(*this);
    for (const Installer& install : _installers) install(*_services, _scene);
    _services->Start(_frames);
    if (_wake) _wake(*_services, _scene);
}

} // namespace Palvo
