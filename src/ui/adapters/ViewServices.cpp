#include "ui/adapters/ViewServices.h"

#include "foundation/content/ResetTextAssetBundleSignal.h"

namespace Palvo {
namespace {

ViewServices* currentServices = nullptr;

} // namespace

ViewServices::ViewServices(ITextProvider& texts, Lazy<EventSoundHandler> sounds,
                           const Every<AdapterSet>& adapters,
                           ResetTextAssetBundleSignal& resetTextAssetBundleSignal)
    : Texts(texts), Sounds(std::move(sounds)) {
    for (const AdapterSet* set : adapters) _adapters.insert(set->Adapters());
    resetTextAssetBundleSignal.Subscribe(this, [this] { TextsReset.Raise(); });
    currentServices = this;
    Began().Raise();
}

ViewServices::~ViewServices() {
    if (currentServices == this) currentServices = nullptr;
    Ended.Raise();
}

ViewServices* ViewServices::Current() { return currentServices; }

Event<>& ViewServices::Began() {
    static Event<> began;
    return began;
}

Promise<QVariant> ViewServices::Convert(const QString& adapter, const QVariant& value) const {
    const auto found = _adapters.find(adapter);
    if (found == _adapters.end())
        return Promise<QVariant>::Rejected(Error("There is no adapter " + adapter.toStdString()));
    return (*found)(value);
}

} // namespace Palvo
