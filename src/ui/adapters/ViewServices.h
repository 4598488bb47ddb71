#pragma once

#include "core/Container.h"
#include "core/Signal.h"
#include "ui/adapters/AdapterSet.h"

namespace Palvo {

class EventSoundHandler;
class ITextProvider;
struct ResetTextAssetBundleSignal;

// What views ask for by name, without their view models: texts, pictures, sounds. A view finds the instance
// of the running game; where there is none, as in many tests, it shows and plays nothing.
class ViewServices final : private Owner {
public:
    ViewServices(ITextProvider& texts, Lazy<EventSoundHandler> sounds, const Every<AdapterSet>& adapters,
                 ResetTextAssetBundleSignal& resetTextAssetBundleSignal);
    ~ViewServices();
    static ViewServices* Current();
    static Event<>& Began(); // views may be there before them

    // Rejects for a name that nobody has listed.
    Promise<QVariant> Convert(const QString& adapter, const QVariant& value) const;

    ITextProvider& Texts;
    Lazy<EventSoundHandler> Sounds;
    Event<> TextsReset; // they are being read again
    Event<> Ended;

private:
    QHash<QString, AdapterSet::Adapter> _adapters;
};

} // namespace Palvo
