#pragma once

#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "screens/GuidedViewModel.h"
#include "ui/OwnedRows.h"

#include <set>

namespace Palvo::inline Api::inline Poco {
struct InventoryItem;
struct InventoryItemStats;
enum class InventoryItemTypeEnum : int32_t;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IDialogService;
class IPlayerInventory;
class IPlayerProfile;
class IProfilePicSpriteProvider;
class ISettings;
class ITextProvider;
class ITutorialService;
class Navigator;

// An avatar that can be chosen, and what it takes.
class PortraitEntryViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, PortraitID, 0)
    QUIET_PROPERTY(bool, IsSelected, false)
    QUIET_PROPERTY(bool, IsLocked, false) // only while newcomers learn the game
    QUIET_PROPERTY(bool, IsNew, false)    // since the player was last here
    QUIET_PROPERTY(bool, ShowPriceOverLay, false)
    QUIET_PROPERTY(int, Price, 0) // in avatar tokens
    QUIET_PROPERTY(bool, IsOwned, false)
    QUIET_PROPERTY(bool, IsFree, false)
public:
    explicit PortraitEntryViewModel(int id) : _valuePortraitID(id) {}

    Event<PortraitEntryViewModel&> OnPressed;
    Q_INVOKABLE void OnPortraitPressed() { OnPressed.Raise(*this); }
};

// Where players choose the avatar that all others see. While the platforms move, the choice stays.
class AvatarSelectionViewModel final : public GuidedViewModel {
    Q_OBJECT
    OWNED_ROWS(PortraitEntryViewModel, PortraitList)
    QUIET_PROPERTY(int, AvatarTokensCount, 0)
    QUIET_PROPERTY(bool, ShouldShowAvatarTokens, true)
    QUIET_PROPERTY(double, ScrollPosition, 0) // of the portraits, from 0 to 1
    QUIET_PROPERTY(QString, ButtonText, "CONTINUE")
    QUIET_PROPERTY(bool, IsOwned, true) // nothing is to be paid for the chosen one
    QUIET_PROPERTY(int, Index, 0)       // of the chosen one
public:
    struct Needs {
        IPlayerProfile& Profile;
        IProfilePicSpriteProvider& Pictures;
        IPlayerInventory& Inventory;
        IDialogService& Dialogs;
        ISettings& Settings;
        ITutorialService& Tutorial;
        ITextProvider& Texts;
        Palvo::Navigator& Navigator;
    };
    explicit AvatarSelectionViewModel(const Needs& needs);

    Event<int> AvatarChangedEvent; // another one is chosen, by its picture
    Event<> ContinueEvent;         // the player has decided, or leaves
    bool CanSelect = false;        // whoever shows the avatar gives it back

    void Open(); // with the player's present avatar
    Q_INVOKABLE void OnLeftArrowPressed() { Move(-1); }
    Q_INVOKABLE void OnRightArrowPressed() { Move(1); }
    Q_INVOKABLE void Continue();
    Q_INVOKABLE void OnExitButtonPressed() { ContinueEvent.Raise(); }

private:
    using Stats = Ref<InventoryItemStats>;
    void List(const std::vector<Stats>& catalogue, const std::vector<int32_t>& pictures);
    void Evaluate(const std::vector<InventoryItem>& items);
    void Evaluate(PortraitEntryViewModel& entry, bool isOwned, int cost);
    void Order();
    void Select(int portrait);
    void Move(int step);
    void ChangeAvatar(int portrait);
    void SetScrollPositionByIndex();
    void SetButtonTextAndPrice();
    void Notice(const std::string& key, const std::string& title, const std::string& text, int missing = 0);
    int CostOf(int portrait) const;

    const Needs _needs;
    OrderedMap<int32_t, Stats> _catalogue; // by the picture
    std::set<InventoryItemTypeEnum> _worn; // since the client started
    DateTime _lastVisit;
    int _portrait = 1; // the chosen one
    int _present = 0;  // that the player wears
    Scope _opening;
};

} // namespace Palvo
