/*
 * Rebuilds the services inside a scene load. ReloadActiveScene hands Load to the scene, and Load
 * makes a fresh container, binds the long-lived objects, runs the installers in order, starts the
 * container and calls the wake step last.
 */
#include "app/Client.h"

#include "core/Errors.h"
#include "core/Frames.h"

#include <QCoreApplication>

#include <cstdio>

namespace Palvo {

Client::Client(Frames& frames, std::vector<Installer> installers, Installer wake)
    : _frames(frames), _installers(std::move(installers)), _wake(std::move(wake)), _scene(frames) {}

// The scene is cleared while the container still exists, as members are destroyed only after this
// body.
Client::~Client() { _scene.Clear(); }

void Client::ReloadActiveScene() {
    _scene.Load([this](Scene&) {
        try {
            Load();
        } catch (...) {
            // Without its services nothing can be shown, and perhaps nothing logged.
            std::fprintf(stderr, "The client cannot start: %s\n", FullText(std::current_exception()).c_str());
            QCoreApplication::exit(1);
        }
    });
}

void Client::Load() {
    // The old container goes first; assigning the new one directly would keep two sets of services
    // alive at once.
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
