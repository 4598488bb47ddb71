#pragma once

#include "core/Owner.h"
#include "foundation/contracts/ITextProvider.h"

namespace Palvo {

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
