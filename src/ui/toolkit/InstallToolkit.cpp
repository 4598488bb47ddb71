#include "ui/toolkit/InstallToolkit.h"

#include "ui/adapters/ToolkitAdapters.h"
#include "ui/adapters/ViewServices.h"
#include "ui/toolkit/ButtonLock.h"
#include "ui/toolkit/EventSoundHandler.h"

namespace Palvo {

void InstallToolkit(Container& container) {
    container.Bind<AdapterSet>().To<SpriteAdapters>();
    container.Bind<AdapterSet>().To<TextAdapters>();
    container.Bind<AdapterSet>().To<WebPictureAdapters>();
    container.BindSelf<EventSoundHandler>();
    container.BindSelf<ViewServices>().Eager();
    container.Bind<ButtonLock, ITickable>().To<ButtonLock>();
}

} // namespace Palvo
