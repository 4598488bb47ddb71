#pragma once

#include "core/Owner.h"
#include "foundation/contracts/ITextProvider.h"

namespace Palvo {

// What stands in for a text that is missing: the name "AHelpingHand" becomes "A Helping Hand".
inline std::string ToWords(const std::string& name) {
    std::string words;
    for (const char c : name) {
        if (!words.empty() && c >= 'A' && c <= 'Z') words += ' ';
        words += c;
    }
    return words;
}

// What a player wrote, for a text whose marks are read, such as that of an alert.
inline std::string PlainAmongMarks(const std::string& written) {
    std::string plain;
    for (const char c : written) {
        plain += c;
        if (c == '<' || c == '[' || c == '{') plain += "\u2060"; // joins two letters, and has no width
    }
    return plain;
}

// Texts by their keys or, if one of them is missing, the built-in ones in their place.
inline Promise<std::vector<std::string>> GetTextsOr(ITextProvider& provider, Owner* owner,
                                                    const std::vector<std::string>& keys,
                                                    const std::vector<std::string>& builtIn) {
    return provider.GetText(keys).Catch(owner, [builtIn](const std::exception&) { return builtIn; });
}

// A text by its key or, if it is missing, the built-in one in its place.
template <class Key>
Promise<std::string> GetTextOr(ITextProvider& provider, Owner* owner, const Key& key, std::string builtIn) {
    return provider.GetText(key).Catch(
        owner, [builtIn = std::move(builtIn)](const std::exception&) { return builtIn; });
}

} // namespace Palvo
