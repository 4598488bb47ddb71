#pragma once

#include "core/Container.h"
#include "core/Owned.h"
#include "engine/views/ViewModel.h"
#include "ui/AlertIconViewModel.h"

#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

class ErrorNotices;
class IDialogService;
class IOutpostService;
class ITextProvider;
class Navigator;
class RadiusBooster;
class Travel;

// What an item is, and the button that uses it. It explains prizes as well, which have no such button.
class PlayerInventoryEntryInfoPopupViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(int, ItemType, 0) // ItemTypeEnum
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, IsApplyButtonActive, false)
    QUIET_PROPERTY(QString, ApplyButtonText, "APPLY")
    QUIET_PROPERTY(int, Count, 0)
    PROPERTY(Palvo::AlertIconViewModel*, ApplyButtonAlertIcon)
public:
    struct Needs {
        IDialogService& Dialogs;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        IOutpostService& Outposts;
        RadiusBooster& Booster;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit PlayerInventoryEntryInfoPopupViewModel(const Needs& needs);

    void Show(ItemTypeEnum item, int count, bool canBeApplied);
    Q_INVOKABLE void OnApplyButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void PlaceOutpost(ItemTypeEnum caller);
    void BoostRadius();

    const Needs _needs;
    Owned<AlertIconViewModel> _alertIcon;
    Scope _caption; // of the item on show
};

} // namespace Palvo
