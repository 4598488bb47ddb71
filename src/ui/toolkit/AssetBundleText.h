#pragma once

#include "core/Owner.h"
#include "engine/views/GuardedObject.h"

#include <QHash>
#include <QString>
#include <QVariantList>

#include <optional>

namespace Palvo {

class ViewServices;

// The texts that views name by their keys, through `Texts.of(key, args, fallback)`. What reads a text reads
// it again when it has been loaded, and when there is a new catalogue.
class AssetBundleText : public GuardedObject {
    Q_OBJECT
    Q_PROPERTY(int revision MEMBER _revision NOTIFY revisionChanged)
public:
    AssetBundleText();

    // Without arguments the places {0}, {1} stay as they are. The fallback serves until the text is there,
    // and if there is none.
    Q_INVOKABLE QString find(const QString& key, const QVariantList& args, const QString& fallback);
    Q_SIGNAL void revisionChanged();

private:
    struct Entry {
        std::optional<QString> Text;
        bool IsAsked = false;
    };
    void Follow(ViewServices* services);
    void Ask(const QString& key);
    void Answer(const QString& key, const std::optional<QString>& text);
    void Announce();

    QHash<QString, Entry> _texts;
    ViewServices* _services = nullptr;
    int _revision = 0;
    bool _isAsking = false;
    bool _isAnnounced = false;
    Scope _waits; // for the services that it follows
    Scope _life;
};

} // namespace Palvo
