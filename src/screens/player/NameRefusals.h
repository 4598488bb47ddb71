#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

#include <exception>
#include <string>

namespace Palvo {

class IDialogService;
class ITextProvider;

constexpr int LongestUserName = 18; // letters

// Tells the player why they cannot have a name.
class NameRefusals final : private Owner {
public:
    NameRefusals(IDialogService& dialogs, ITextProvider& texts) : _dialogs(dialogs), _texts(texts) {}

    Promise<> Explain(const std::exception_ptr& error, const std::string& name); // until they have read it

private:
    IDialogService& _dialogs;
    ITextProvider& _texts;
};

} // namespace Palvo
