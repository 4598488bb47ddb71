#pragma once

#include "protocol/enumerations/Army.h"
#include "ui/Texts.h"

#include <QString>

namespace Palvo {

// Sets a property to the name of a troop: in the player's language or, if there is none, the game's own.
//
//     ShowNameOf(troopType, textProvider, this, *this, &ArmyListEntryViewModel::SetSoldierName);
template <class T>
void ShowNameOf(TroopTypeEnum troop, ITextProvider& texts, Owner* owner, T& viewModel,
                void (T::*set)(const QString&)) {
    GetTextOr(texts, owner, ToString(troop), ToString(troop))
        .Then(owner,
              [&viewModel, set](const std::string& name) { (viewModel.*set)(QString::fromStdString(name)); });
}

} // namespace Palvo
