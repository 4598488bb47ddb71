/*
 * Turns files of keys and texts into one XML document, and gathers the faults on the way instead
 * of stopping at the first. Texts.Read takes the files line by line and Add keeps each new key in
 * the order of its arrival. Document then resolves the references and escapes the result. It has
 * to come after the last Read, because a text may refer to one from a later file. Faults go into
 * the list of the caller, both while reading and while resolving, so that list is complete once
 * JoinStrings returns.
 */
#include "Strings.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <map>

namespace Palvo {
namespace {

struct Text {
    std::string Key;
    std::string Value;
    std::string Place; // its file and line
};

std::string Trim(const std::string& text) {
    // The \r goes too, so files with Windows line ends give the same texts.
    const size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") + 1 - first);
}

// Keys are told apart without regard to case.
std::string Lower(std::string key) {
    // The character passes as unsigned char because tolower is undefined for negative values,
    // which the bytes of UTF-8 would give.
    std::transform(key.begin(), key.end(), key.begin(), [](unsigned char c) { return std::tolower(c); });
    return key;
}

// Quotes are escaped because Document puts keys between double quotes. Going character by
// character keeps the & of a new entity from being escaped again.
std::string EscapeXml(const std::string& text) {
    std::string escaped;
    for (const char c : text) {
        if (c == '&')
            escaped += "&amp;";
        else if (c == '<')
            escaped += "&lt;";
        else if (c == '>')
            escaped += "&gt;";
        else if (c == '"')
            escaped += "&quot;";
        else
            escaped += c;
    }
    return escaped;
}

// The game knows \n and its like, \x41, \u0041, \101, \cA, and a backslash before any sign.
bool HasFaultyEscape(const std::string& text) {
    const auto hasHex = [&text](size_t at, size_t count) {
        return at + count <= text.size() &&
               std::all_of(text.begin() + long(at), text.begin() + long(at + count),
                           [](unsigned char c) { return std::isxdigit(c); });
    };
    // The step of 2 skips the sign after the backslash as well. So in \\q the second backslash
    // counts as escaped and q as plain text, while \q alone is a fault.
    for (size_t i = 0; (i = text.find('\\', i)) != text.npos; i += 2) {
        // A backslash at the very end has no sign after it. The z stands in as a letter without
        // meaning, so the text is reported.
        const unsigned char next = i + 1 < text.size() ? (unsigned char)text[i + 1] : 'z';
        const bool known = std::string_view("nrtabefv01234567").find(char(next)) != std::string_view::npos ||
                           (next == 'x' && hasHex(i + 2, 2)) || (next == 'u' && hasHex(i + 2, 4)) ||
                           (next == 'c' && i + 2 < text.size() && std::isalpha((unsigned char)text[i + 2]));
        // Signs other than letters, digits and _ may follow a backslash freely. \8 is a fault,
        // since just the digits 0 to 7 are known, and so is \x4, which lacks its second hex digit.
        if (!known && (std::isalnum(next) || next == '_')) return true;
    }
    return false;
}

class Texts {
public:
    explicit Texts(std::vector<std::string>& faults) : _faults(faults) {}

    void Read(const std::filesystem::path& path) {
        std::ifstream file(path);
        int number = 0;
        for (std::string line; std::getline(file, line);) {
            // Empty lines and comments count too, so that the number matches what an editor shows.
            ++number;
            line = Trim(line);
            if (line.empty() || line[0] == '#') continue;
            const std::string place = path.string() + ":" + std::to_string(number);
            // The first sign divides the line: "A = B = C" gives the key A and the text "B = C".
            const size_t sign = line.find('=');
            if (sign == line.npos) {
                _faults.push_back(place + ": has no form like KEY = TEXT");
                continue;
            }
            Add({Trim(line.substr(0, sign)), Trim(line.substr(sign + 1)), place});
        }
    }

    std::string Document() {
        std::string document = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<resources>\n";
        // References are resolved before escaping, so a text that is drawn in is escaped once,
        // together with the text around it.
        for (const Text& text : _texts)
            document +=
                "<string key=\"" + EscapeXml(text.Key) + "\">" + EscapeXml(Resolve(text, 0)) + "</string>\n";
        return document + "</resources>\n";
    }

private:
    void Add(Text text) {
        // The text is kept in spite of this fault, so references to it are not reported as missing
        // on top.
        if (HasFaultyEscape(text.Value))
            _faults.push_back(text.Place + ": has a backslash before a letter that gives it no meaning");
        // The map holds the index that the text is about to get in _texts. For a known key emplace
        // changes nothing: the first text stays, and the fault names both places.
        const auto [known, isNew] = _places.emplace(Lower(text.Key), _texts.size());
        if (isNew)
            _texts.push_back(std::move(text));
        else
            _faults.push_back(text.Place + ": \"" + text.Key + "\" stands in " + _texts[known->second].Place +
                              " too");
    }

    // Replaces references depth first. A missing or too deep one is reported and leaves nothing in
    // its place, and the rest of the text is still resolved.
    std::string Resolve(const Text& text, int depth) {
        std::string resolved;
        size_t rest = 0;
        for (size_t start; (start = text.Value.find("{{", rest)) != text.Value.npos;) {
            // Without a closing }} the key runs to the end of the text. The two uses of min keep
            // end and rest within it.
            const size_t end = std::min(text.Value.find("}}", start), text.Value.size());
            const std::string key = text.Value.substr(start + 2, end - start - 2);
            resolved += text.Value.substr(rest, start - rest);
            rest = std::min(end + 2, text.Value.size());
            const auto named = _places.find(Lower(key));
            if (named == _places.end())
                _faults.push_back(text.Place + ": there is no text {{" + key + "}}");
            else if (depth > 8)
                _faults.push_back(text.Place + ": refers to itself");
            else
                resolved += Resolve(_texts[named->second], depth + 1);
        }
        return resolved + text.Value.substr(rest);
    }

    std::vector<std::string>& _faults;
    std::vector<Text> _texts;
    // From the key in lower case to the index in _texts. Indexes stay valid while _texts grows, as
    // pointers would not.
    std::map<std::string, size_t> _places;
};

} // namespace

std::string JoinStrings(const std::vector<std::filesystem::path>& files, std::vector<std::string>& faults) {
    Texts texts(faults);
    for (const std::filesystem::path& file : files) texts.Read(file);
    return texts.Document();
}

} // namespace Palvo
