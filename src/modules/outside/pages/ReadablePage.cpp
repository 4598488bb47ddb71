#include "modules/outside/pages/ReadablePage.h"

#include "core/Uri.h"

#include <QHash>
#include <QStringList>
#include <QUrl>

#include <algorithm>

namespace Palvo {
namespace {

// Each table in another one doubles the time that the layout takes.
constexpr int MostTables = 4;
constexpr qsizetype DeepestMarkup = 50;

const QStringList Unread = {"iframe", "object", "script", "style", "svg", "template", "title"};
// What ends by itself, or with the next of its kind.
const QStringList Single = {"br", "dd", "dt", "hr", "li", "p", "td", "th", "tr"};
const QStringList Spanning = {"a",     "b",    "big", "blockquote", "center", "code", "div",
                              "dl",    "em",   "h1",  "h2",         "h3",     "h4",   "h5",
                              "h6",    "i",    "ol",  "pre",        "s",      "sub",  "sup",
                              "small", "span", "tt",  "table",      "u",      "ul",   "strong"};

class PageReader {
public:
    PageReader(const QString& html, const QUrl& address) : _html(html), _address(address) {}

    QString Read() {
        while (_at < _html.size()) {
            const qsizetype mark = IndexOf("<");
            _written += QStringView(_html).mid(_at, mark - _at);
            _at = mark + 1;
            ReadMark();
        }
        return _written;
    }

private:
    qsizetype IndexOf(const char* text) const {
        const qsizetype place = _html.indexOf(QLatin1String(text), _at, Qt::CaseInsensitive);
        return place < 0 ? _html.size() : place;
    }
    QChar Next() const { return _at < _html.size() ? _html[_at] : QChar(); }
    void SkipPast(const char* text) { _at = IndexOf(text) + qsizetype(qstrlen(text)); }
    // Reads on until one of the letters, or a space.
    QString ReadUntil(const char* letters) {
        const qsizetype start = _at;
        while (_at < _html.size() && !_html[_at].isSpace() && !QLatin1String(letters).contains(_html[_at]))
            ++_at;
        return _html.mid(start, _at - start);
    }

    // Stands behind a "<".
    void ReadMark() {
        if (_html.mid(_at, 3) == "!--") return SkipPast("-->");
        if (Next() == '!' || Next() == '?') return SkipPast(">");
        const bool isEnd = Next() == '/';
        if (isEnd) ++_at;
        if (!Next().isLetter()) {
            if (_at <= _html.size()) _written += isEnd ? "&lt;/" : "&lt;";
            return;
        }
        const QString name = ReadUntil("/>").toLower();
        const QHash<QString, QString> attributes = ReadAttributes();
        if (_at > _html.size()) return; // it never ends
        if (isEnd)
            End(name);
        else if (name == "svg" && _html[_at - 2] == '/')
            return; // an empty drawing
        else if (Unread.contains(name))
            SkipPast(("</" + name).toLatin1()), SkipPast(">");
        else
            Begin(name, attributes);
    }

    // To behind the mark's ">". Of two with one name, the first one counts.
    QHash<QString, QString> ReadAttributes() {
        QHash<QString, QString> attributes;
        while (true) {
            while (Next().isSpace() || Next() == '/') ++_at;
            if (_at >= _html.size() || Next() == '>') break;
            const QString name = ReadUntil("/>=").toLower();
            while (Next().isSpace()) ++_at;
            QString value;
            if (Next() == '=') {
                ++_at;
                while (Next().isSpace()) ++_at;
                if (Next() == '"' || Next() == '\'') {
                    const char quote[] = {Next().toLatin1(), 0};
                    ++_at;
                    const qsizetype start = _at;
                    SkipPast(quote);
                    value = _html.mid(start, _at - 1 - start);
                } else {
                    value = ReadUntil(">");
                }
            }
            if (!attributes.contains(name)) attributes[name] = value.replace("&amp;", "&");
        }
        ++_at;
        return attributes;
    }

    void Begin(const QString& name, const QHash<QString, QString>& attributes) {
        if (name == "img") return ShowPicture(attributes);
        const bool isCell = name == "td" || name == "th";
        if (_flattened > 0 && (isCell || name == "tr")) {
            _written += isCell ? " " : "<br>";
        } else if (name == "table" && _open.count(name) == MostTables) {
            ++_flattened;
        } else if (Single.contains(name)) {
            _written += "<" + name + ">";
        } else if (Spanning.contains(name) && _open.size() < DeepestMarkup) {
            _open += name;
            const QString link = attributes.value("href").toHtmlEscaped();
            _written += "<" + name + (link.isEmpty() ? ">" : " href=\"" + link + "\">");
        }
    }

    void End(const QString& name) {
        if (name == "table" && _flattened > 0) {
            --_flattened;
        } else if (_open.contains(name)) {
            QString last;
            do {
                last = _open.takeLast();
                _written += "</" + last + ">";
            } while (last != name);
        } else if (Single.contains(name) && _flattened == 0) {
            _written += "</" + name + ">";
        }
    }

    void ShowPicture(const QHash<QString, QString>& attributes) {
        const QString place = attributes.value("src");
        const QString absolute = _address.resolved(QUrl(place)).toString(QUrl::FullyEncoded);
        if (place.isEmpty() || !IsPrivateUri(absolute.toStdString())) return;
        _written += "<img src=\"" + absolute.toHtmlEscaped() + "\"";
        for (const char* side : {"width", "height"})
            if (const int length = attributes.value(side).toInt(); length > 0 && length < 1000)
                _written += QString(" %1=\"%2\"").arg(side).arg(length);
        _written += ">";
    }

    const QString& _html;
    const QUrl& _address;
    qsizetype _at = 0;
    QString _written;
    QStringList _open;
    int _flattened = 0; // tables that are open, and written as lines of text
};

} // namespace

std::string ReadablePage(const std::string& body, const QUrl& address) {
    return PageReader(QString::fromUtf8(QByteArray::fromStdString(body)), address).Read().toStdString();
}

} // namespace Palvo
