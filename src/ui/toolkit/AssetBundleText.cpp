#include "ui/toolkit/AssetBundleText.h"

#include "foundation/contracts/ITextProvider.h"
#include "ui/adapters/ViewServices.h"

#include <QRegularExpression>
#include <QTimer>

namespace Palvo {
namespace {

// In one go: what an argument brings along is no place.
QString Filled(const QString& text, const QVariantList& args) {
    static const QRegularExpression place("\\{(\\d+)\\}");
    QString filled;
    qsizetype end = 0;
    for (const QRegularExpressionMatch& match : place.globalMatch(text)) {
        const int index = match.captured(1).toInt();
        filled += text.mid(end, match.capturedStart() - end);
        filled += index < args.size() ? args[index].toString() : match.captured();
        end = match.capturedEnd();
    }
    return filled + text.mid(end);
}

} // namespace

AssetBundleText::AssetBundleText() {
    ViewServices::Began().Subscribe(&_life, [this] { Follow(ViewServices::Current()); });
}

QString AssetBundleText::find(const QString& key, const QVariantList& args, const QString& fallback) {
    Follow(ViewServices::Current());
    if (_services && !_texts[key].IsAsked) Ask(key);
    return Filled(_texts.value(key).Text.value_or(fallback), args);
}

void AssetBundleText::Follow(ViewServices* services) {
    if (services == _services) return;
    _waits.Renew();
    for (Entry& entry : _texts) entry.IsAsked = false;
    _services = services;
    if (!services) return;
    Announce(); // views that were there before it have got nothing yet
    services->Ended.Subscribe(&_waits, [this] { Follow(nullptr); });
    services->TextsReset.Subscribe(&_waits, [this] {
        for (Entry& entry : _texts) entry.IsAsked = false;
        Announce();
    });
}

void AssetBundleText::Ask(const QString& key) {
    _texts[key].IsAsked = true;
    _isAsking = true;
    _services->Texts.GetText(key.toStdString())
        .Then(&_waits, [this, key](const std::string& text) { Answer(key, QString::fromStdString(text)); })
        .Catch(&_waits, [this, key](const std::exception&) { Answer(key, std::nullopt); });
    _isAsking = false;
}

void AssetBundleText::Answer(const QString& key, const std::optional<QString>& text) {
    Entry& entry = _texts[key];
    if (entry.Text == text) return;
    entry.Text = text;
    if (!_isAsking) Announce(); // else the view that asks gets it at once
}

void AssetBundleText::Announce() {
    if (std::exchange(_isAnnounced, true)) return;
    // Texts come all at once.
    QTimer::singleShot(0, this, [this] {
        _isAnnounced = false;
        ++_revision;
        Q_EMIT revisionChanged();
    });
}

} // namespace Palvo

#include "moc_AssetBundleText.cpp"
