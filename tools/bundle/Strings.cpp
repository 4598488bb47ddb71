#include "Strings.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <regex>

namespace Palvo {
namespace {

struct Text {
    std::string Key;
    std::string Value;
    std::string Place; // its file and line
};

std::string Trim(const std::string& text) {
    const size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") + 1 - first);
}

// Keys are told apart without regard to case.
std::string Lower(std::string key) {
    std::transform(key.begin(), key.end(), key.begin(), [](unsigned char c) { return std::tolower(c); });
    return key;
}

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

class Texts {
public:
    explicit Texts(std::vector<std::string>& faults) : _faults(faults) {}

    void Read(const std::filesystem::path& path) {
        std::ifstream file(path);
        int number = 0;
        for (std::string line; std::getline(file, line);) {
            ++number;
            line = Trim(line);
            if (line.empty() || line[0] == '#') continue;
            const std::string place = path.string() + ":" + std::to_string(number);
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
        for (const Text& text : _texts)
            document +=
                "<string key=\"" + EscapeXml(text.Key) + "\">" + EscapeXml(Resolve(text, 0)) + "</string>\n";
        return document + "</resources>\n";
    }

private:
    void Add(Text text) {
        // What stays after all escapes that the game understands are taken away is a mistake.
        static const std::regex escapes(
            R"(\\([nrtabefv]|x[0-9A-Fa-f]{2}|u[0-9A-Fa-f]{4}|[0-7]{1,3}|c[A-Za-z]|[^A-Za-z0-9_]))");
        if (std::regex_replace(text.Value, escapes, "").find('\\') != std::string::npos)
            _faults.push_back(text.Place + ": has a backslash before a letter that gives it no meaning");
        const auto [known, isNew] = _places.emplace(Lower(text.Key), _texts.size());
        if (isNew)
            _texts.push_back(std::move(text));
        else
            _faults.push_back(text.Place + ": \"" + text.Key + "\" stands in " + _texts[known->second].Place +
                              " too");
    }

    std::string Resolve(const Text& text, int depth) {
        static const std::regex reference(R"(\{\{([^}]+)\}\})");
        std::string resolved;
        auto rest = text.Value.cbegin();
        for (std::sregex_iterator match(text.Value.begin(), text.Value.end(), reference), end; match != end;
             ++match) {
            resolved.append(rest, (*match)[0].first);
            rest = (*match)[0].second;
            const auto named = _places.find(Lower((*match)[1]));
            if (named == _places.end())
                _faults.push_back(text.Place + ": there is no text " + match->str());
            else if (depth > 8)
                _faults.push_back(text.Place + ": refers to itself");
            else
                resolved += Resolve(_texts[named->second], depth + 1);
        }
        return resolved.append(rest, text.Value.cend());
    }

    std::vector<std::string>& _faults;
    std::vector<Text> _texts;
    std::map<std::string, size_t> _places;
};

} // namespace

std::string JoinStrings(const std::vector<std::filesystem::path>& files, std::vector<std::string>& faults) {
    Texts texts(faults);
    for (const std::filesystem::path& file : files) texts.Read(file);
    return texts.Document();
}

} // namespace Palvo
