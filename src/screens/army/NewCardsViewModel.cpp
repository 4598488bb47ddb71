#include "screens/army/NewCardsViewModel.h"

#include "core/Log.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "screens/army/Armory.h"
#include "stores/army/IArmyProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/toolkit/EventSoundHandler.h"

#include <algorithm>

namespace Palvo {
namespace {

const char* SoundOfCard(ItemTypeEnum card) {
    switch (card) {
    case ItemTypeEnum::Archer:
        return "ArcherUnit.PlacedSounds";
    case ItemTypeEnum::Raider:
        return "RaiderUnit.PlacedSounds";
    case ItemTypeEnum::Golem:
        return "WarElephantUnit.PlacedSounds";
    case ItemTypeEnum::Ram:
        return "BatteringRamUnit.PlacedSounds";
    case ItemTypeEnum::Catakiller:
        return "CatapultUnit.PlacedSounds";
    case ItemTypeEnum::Tempest:
        return "SorceressUnit.PlacedSounds";
    case ItemTypeEnum::Dragon:
        return "DragonUnit.PlacedSounds";
    case ItemTypeEnum::Eaglet:
        return "EagletUnit.PlacedSounds";
    case ItemTypeEnum::Wartlock:
        return "WartlockUnit.PlacedSounds";
    case ItemTypeEnum::Glube:
        return "GlubeUnit.PlacedSounds";
    case ItemTypeEnum::Rouge:
        return "RougeUnit.PlacedSounds";
    case ItemTypeEnum::Canoon:
        return "CannoonUnit.PlacedSounds";
    case ItemTypeEnum::HealSpell:
    case ItemTypeEnum::MegaHealSpell:
        return "SoundsEffects.HealSpellSound";
    case ItemTypeEnum::FreezeSpell:
    case ItemTypeEnum::MegaFreezeSpell:
        return "SoundsEffects.FreezeSpellSound";
    case ItemTypeEnum::FireballSpell:
        return "SoundsEffects.FireballSpellSound";
    case ItemTypeEnum::RageSpell:
        return "SoundsEffects.RageSpellSound";
    default:
        return "AxemanUnit.PlacedSounds";
    }
}

} // namespace

void NewCardsViewModel::GatherNewCards() {
    _newCards.clear();
    const Armory& armory = _cardNeeds.Armory;
    const auto addUnlessPresented = [this](ItemTypeEnum card) {
        _cardNeeds.ArmyProvider.IsTroopInBarracks(card).Then(this, [this, card](bool isPresented) {
            if (!isPresented && !IsNew(card)) _newCards.push_back(card);
        });
    };
    for (const TroopTypeEnum troop : armory.RecruitableTroops())
        if (armory.LevelOf(troop) > 0) addUnlessPresented(ItemTypeEnum(troop));
    for (const auto& [spell, levels] : armory.SpellStats()) {
        const InventoryItem* owned = armory.ItemOf(InventoryItemTypeEnum(spell));
        if (owned && owned->Count > 0 && !owned->IsEquipped) addUnlessPresented(ItemTypeEnum(spell));
    }
    std::ranges::sort(_newCards);
}

bool NewCardsViewModel::IsNew(ItemTypeEnum card) const { return std::ranges::count(_newCards, card) > 0; }

bool NewCardsViewModel::MayShowCards() const {
    return CanShowNewCardAnimation && (!_cardNeeds.TutorialService.IsInTutorial() ||
                                       _cardNeeds.Navigator.IsOn("TutorialBarracksAvailableAxeman"));
}

void NewCardsViewModel::CheckNewCards() {
    if (!GetBlockUI()) ShowNextCard();
}

void NewCardsViewModel::ShowNextCard() {
    if (_newCards.empty() || !MayShowCards()) {
        SetBlockUI(false);
        _cardNeeds.AlertIconService.DismissAlertIcons({AlertTypeEnum::NewTroopDiscovered});
        return;
    }
    const ItemTypeEnum card = _newCards.front();
    SetNewTroop(int(card));
    const auto troops = _cardNeeds.Armory.RecruitableTroops();
    SetIsSpell(!std::ranges::count(troops, TroopTypeEnum(card)));
    ShowTexts(card);
    SetBlockUI(true);
    // A card that the server does not hear of is presented once more another time.
    _cardNeeds.ArmyProvider.SetTroopInBarracks(card, true).Catch(this, [](const std::exception& error) {
        Log::Exception(
            error,
            "BarracksViewModel.PlayAnimationForNewCards() - ArmyProvider.SetTroopInBarracks() Failed!");
    });
}

void NewCardsViewModel::PlayNewTroopSound() {
    _cardNeeds.Sounds.PlayEffect(SoundOfCard(ItemTypeEnum(GetNewTroop())), 0, 0)
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "BarracksViewModel.PlayNewTroopSound");
        });
}

void NewCardsViewModel::ShowTexts(ItemTypeEnum card) {
    const auto show = [this](const std::string& key, auto set) {
        _cardNeeds.TextProvider.GetText(key)
            .Then(this, [this, set](const std::string& text) { (this->*set)(QString::fromStdString(text)); })
            .Catch(this, [](const std::exception& error) {
                Log::Exception(error, "BarracksViewModel.NewTroop.Set");
            });
    };
    show(ToString(card), &NewCardsViewModel::SetNewTroopName);
    show(GetIsSpell() ? "New_Spell_Unlocked" : "New_Unit_Unlocked", &NewCardsViewModel::SetNewTroopTitleText);
    show("NewTroopDescription." + std::to_string(int(card)), &NewCardsViewModel::SetNewTroopDescriptionText);
}

void NewCardsViewModel::MakeRecruitAvailable() {
    if (GetBlockUI() && !_newCards.empty()) MakeAvailable(_newCards.front());
}

void NewCardsViewModel::OnCardAnimationFinished() {
    if (!GetBlockUI() || _newCards.empty()) return;
    MakeAvailable(_newCards.front());
    _newCards.erase(_newCards.begin());
    NewCardAnimationFinishedHandler.Raise();
    const bool wasLast = _newCards.empty();
    ShowNextCard();
    if (wasLast) NewCardAnimationFinishedHandler.Raise();
}

void NewCardsViewModel::StopShowingCards() { SetBlockUI(false); }

} // namespace Palvo

#include "moc_NewCardsViewModel.cpp"
