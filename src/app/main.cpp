/*
 * Runs the client as a Qt application: it reads the command line, opens a window with the start
 * view on layer 0 and returns what the window's run returns.
 */
#include "app/views/StartViewModel.h"
#include "core/Frames.h"
#include "core/Owned.h"
#include "engine/GameWindow.h"
#include "engine/views/Views.h"

#include <QCommandLineParser>
#include <QGuiApplication>

#include <cstdio>
#include <cstring>

using namespace Palvo;

int main(int argc, char** argv) {
    // Qt chooses its platform plugin while QGuiApplication is constructed, so this flag is looked
    // for by hand before the parser can run. A QT_QPA_PLATFORM that is already set wins.
    for (int i = 1; i < argc; ++i)
        if (!std::strcmp(argv[i], "--headless") && !qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
            qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(argc, argv);
    QCommandLineParser parser;
    parser.addHelpOption();
    parser.addOptions({{"headless", "Run without a display."},
                       {"screenshot", "Write a picture of the window and quit.", "file"},
                       {"frames", "How many frames pass before the picture.", "count", "60"},
                       {"size", "The size of the window.", "width>x<height", "540x960"}});
    parser.process(application);
    // A missing part gives an empty string, and toInt gives 0 for what is no number, so "540"
    // becomes 540 by 0, which counts as empty and ends with exit code 1.
    const QStringList size = parser.value("size").split('x');
    const GameWindowOptions options{{size.value(0).toInt(), size.value(1).toInt()},
                                    parser.value("screenshot").toStdString(),
                                    parser.value("frames").toInt()};
    if (options.Size.isEmpty()) {
        std::fprintf(stderr, "A size is written like 540x960\n");
        return 1;
    }

    Frames frames;
    InputEvents input;
    GameWindow window(frames, input);
    const Owned<StartViewModel> start = MakeOwned<StartViewModel>();
    window.Layer(0).Show({start.get()});
    return window.Run(options);
}
