#include "engine/views/LastTap.h"
#include "ui/adapters/PromiseAdapter.h"
#include "ui/adapters/ValueAdapters.h"
#include "ui/toolkit/AssetBundleText.h"
#include "ui/toolkit/HoldButton.h"
#include "ui/toolkit/PageContent.h"
#include "ui/toolkit/ScreenMargins.h"
#include "ui/toolkit/StillPicture.h"
#include "ui/toolkit/ViewPictures.h"
#include "ui/toolkit/ViewSounds.h"

#include <QQmlEngine>

// What the toolkit's views are built on. Every program that links this area has it (see CMakeLists.txt).
extern "C" int ToolkitTypes;

namespace Palvo {
namespace {

template <class T> int RegisterToolkitType(const char* name) {
    return qmlRegisterType<T>("Game.Toolkit", 1, 0, name);
}

} // namespace
} // namespace Palvo

int ToolkitTypes = [] {
    using namespace Palvo;
    RegisterToolkitType<PromiseAdapter>("PromiseAdapter");
    RegisterToolkitType<ValueAdapters>("ValueAdapters");
    RegisterToolkitType<AssetBundleText>("AssetBundleText");
    RegisterToolkitType<HoldButton>("HoldButton");
    RegisterToolkitType<PageContent>("PageContent");
    qmlRegisterSingletonType<LastTap>("Game.Toolkit", 1, 0, "LastTap",
                                      [](QQmlEngine*, QJSEngine*) { return new LastTap; });
    RegisterToolkitType<ScreenMargins>("ScreenMargins");
    RegisterToolkitType<StillPicture>("StillPicture");
    RegisterToolkitType<ViewPictures>("ViewPictures");
    return RegisterToolkitType<ViewSounds>("ViewSounds");
}();
