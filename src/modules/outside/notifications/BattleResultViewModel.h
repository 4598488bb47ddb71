#pragma once

#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo {

class NotificationPopupMainViewModel;

// An attack on the player's base.
class BattleEntryViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, WasDefeated)
    PROPERTY(QString, UserName)
    PROPERTY(double, TimeAgo) // seconds
    PROPERTY(int, StoneAmount)
    PROPERTY(int, WoodAmount)
    PROPERTY(int, GoldAmount)
    PROPERTY(int, CrownAmount)
};

// What happened to the base since the player last looked.
class BattleResultViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(BattleEntryViewModel, BattleRaidEntrys)
public:
    explicit BattleResultViewModel(NotificationPopupMainViewModel& layer) : _layer(layer) {}

    void Show(OwnedRows<BattleEntryViewModel>::List entries);
    bool IsShown() const;
    Q_INVOKABLE void OnReturnButtonClicked();

private:
    NotificationPopupMainViewModel& _layer;
};

} // namespace Palvo
