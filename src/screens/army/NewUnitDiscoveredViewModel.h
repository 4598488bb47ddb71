#pragma once

#include "core/Signal.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
}

namespace Palvo {

class IPlayerInventory;
class ITextProvider;
class MainUIViewModel;
class PromiseTimerRunner;

// Presents a unit of which the player has found the first card, over whatever they see: the card comes,
// builds up and turns. Then a tap lets it go.
class NewUnitDiscoveredViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, CardType, 11) // an ItemTypeEnum
    PROPERTY(QString, CardTypeText)
    QUIET_PROPERTY(int, Rarity, 0) // an ItemRarityTypeEnum
public:
    struct Needs {
        MainUIViewModel& Main;
        IPlayerInventory& Inventory;
        ITextProvider& Texts;
        PromiseTimerRunner& Timers;
    };
    explicit NewUnitDiscoveredViewModel(const Needs& needs) : _needs(needs) {}

    Event<> OnClosed; // by the player

    void Activate(ItemTypeEnum card);
    Q_INVOKABLE void SetCanClick() { _canClick = true; } // the card has turned
    Q_INVOKABLE void OnClicked();

private:
    const Needs _needs;
    bool _canClick = false;
    Scope _shown;
};

} // namespace Palvo
