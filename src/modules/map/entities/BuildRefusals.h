#pragma once

#include "core/Owner.h"

#include <exception>
#include <string>

namespace Palvo {

struct ApiResponseException;
class ErrorNotices;
class IDialogService;
class IPlayerInventory;
class ITextProvider;

// Tells the player why something was not built on the map.
class BuildRefusals final : private Owner {
public:
    BuildRefusals(ITextProvider& texts, IDialogService& dialogs, ErrorNotices& notices,
                  IPlayerInventory& inventory)
        : _texts(texts), _dialogs(dialogs), _notices(notices), _inventory(inventory) {}

    void Explain(const std::exception_ptr& error);
    void ExplainWait(); // for the answer to something else

    static bool IsRefusal(const std::exception_ptr& error); // else nobody knows what the server did
    static bool IsParcelTaken(const std::exception_ptr& error);

private:
    void ShowRefusal(const ApiResponseException& refusal);

    ITextProvider& _texts;
    IDialogService& _dialogs;
    ErrorNotices& _notices;
    IPlayerInventory& _inventory;
};

} // namespace Palvo
