// Shows the models of a document of recipes, for those who write them:
//     model_viewer content/models/Document/buildings.json --level 5 --skin Jungle --screenshot models.png
#include "core/Frames.h"
#include "engine/GameWindow.h"
#include "engine/models/ModelLibrary.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SceneMirror.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"

#include <QCommandLineParser>
#include <QGuiApplication>

#include <cmath>
#include <cstdio>
#include <fstream>
#include <iterator>

using namespace Palvo;

int main(int argc, char** argv) {
    ChooseDisplay(argc, argv);
    QGuiApplication application(argc, argv);
    QCommandLineParser options;
    options.addHelpOption();
    options.addPositionalArgument("file", "A document of recipes, behind those whose colours it uses.",
                                  "file...");
    options.addOptions({{"level", "Level of the models.", "level", "1"},
                        {"skin", "Their skin.", "skin", "Default"},
                        {"screenshot", "Writes a picture and quits.", "file"}});
    options.process(application);
    if (options.positionalArguments().isEmpty()) options.showHelp(1);

    ModelLibrary library;
    try {
        for (const QString& name : options.positionalArguments()) {
            std::ifstream file(name.toStdString());
            library.Read(std::string(std::istreambuf_iterator<char>(file), {}));
        }
    } catch (const ModelError& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }

    Frames frames;
    InputEvents input;
    GameWindow window(frames, input);
    VisualSet visuals;
    Container services;
    services.Bind<VisualSet>().ToInstance(visuals);
    Scene scene(frames);

    constexpr float gap = 3.2f;
    const int columns = int(std::ceil(std::sqrt(double(library.Recipes().Count()))));
    int place = 0;
    for (const auto& [name, recipe] : library.Recipes()) {
        SceneObject& object = scene.Add(name);
        object.SetLocalPosition({float(place % columns) * gap, 0, float(place / columns) * gap});
        const Mesh mesh = recipe.Build(options.value("level").toInt(),
                                       library.ColorsOf(options.value("skin").toStdString()));
        object.Add<MeshRenderer>(services, std::make_shared<const Mesh>(mesh));
        ++place;
    }
    SceneObject& camera = scene.Add("Camera");
    camera.SetLocalRotation(QQuaternion::fromEulerAngles(40, 45, 0));
    const float middle = float(columns - 1) * gap / 2;
    camera.SetLocalPosition(QVector3D(middle, 0, middle) - camera.Forward() * 60);
    camera.Add<Camera>(services).SetOrthographicSize(float(columns) * gap * 0.62f);

    const SceneMirror mirror(frames, visuals, window);
    return window.Run({{900, 900}, options.value("screenshot").toStdString(), 60});
}
