#include "ui/toolkit/ViewSounds.h"

#include "core/Log.h"
#include "ui/adapters/ViewServices.h"
#include "ui/toolkit/EventSoundHandler.h"

namespace Palvo {

void ViewSounds::play(const QString& name, float randomPitchRange, int index) const {
    const ViewServices* services = ViewServices::Current();
    if (!services || name.isEmpty()) return;
    services->Sounds->PlayEffect(name.toStdString(), randomPitchRange, index)
        .Catch(nullptr,
               [](const std::exception& error) { Log::Exception(error, "EventSound.SetupSound()"); });
}

} // namespace Palvo

#include "moc_ViewSounds.cpp"
