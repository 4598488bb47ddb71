#pragma once

#include "core/Routine.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class ErrorNotices;
class Frames;
class IDialogService;
class IPlayerInventory;
class IPlayerProfile;
class ITextProvider;
class NameRefusals;
class RuneOffer;

// The player's name, which they can change. The server decides which names there may be.
class UserNameViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, UserName)
    PROPERTY(QString, NewUserName) // what they write
    COMPUTED(int, LongestName)
    QUIET_PROPERTY(bool, UserNameConfirmCancelActive, false) // they are writing it
    QUIET_PROPERTY(bool, IsChanging, false)                  // the server has not answered yet
public:
    struct Needs {
        IPlayerProfile& Profile;
        IPlayerInventory& Inventory;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        RuneOffer& Runes;
        NameRefusals& Refusals;
        ErrorNotices& Notices;
        Palvo::Frames& Frames;
    };
    explicit UserNameViewModel(const Needs& needs);

    Q_INVOKABLE void OnUserNameEditPressed();
    Q_INVOKABLE void OnUserNameConfirmButtonPressed();
    Q_INVOKABLE void OnUserNameCancelButtonPressed();

private:
    Routine Change(std::string requested);
    void Explain(const std::exception_ptr& error, const std::string& requested);

    const Needs _needs;
};

} // namespace Palvo
