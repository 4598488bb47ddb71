#include "screens/army/SoldierInfoViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "foundation/TimeExtensions.h"
#include "foundation/contracts/SpriteProviders.h"
#include "screens/Navigator.h"
#include "screens/army/Armory.h"
#include "screens/army/TroopUpgradingViewModel.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float NearestRanged = 1.5f;

// What the bars of a troop show.
struct TroopFigures {
    int HP = 0, DPS = 0, RecruitCost = 0;

    TroopFigures() = default;
    explicit TroopFigures(const TroopUnit& troop)
        : HP(troop.Hp), DPS(troop.HitSpeed > 0 ? int(std::ceil(troop.Damage / troop.HitSpeed)) : 0) {
        const Resource* gold =
            FindBy(troop.BarracksCost, &Resource::ResourceType, ResourceItemTypeEnum::Gold);
        RecruitCost = gold ? gold->ResourceValue : 0;
    }
};

float Filled(int value, int most) { return value < most ? std::max(0.f, float(value) / float(most)) : 1; }

struct Word {
    float From;
    const char* Key;
    const char* BuiltIn;
};

const Word& WordFor(float value, const std::vector<Word>& words) {
    const auto word = std::ranges::find_if(words, [value](const Word& each) { return value >= each.From; });
    return word == words.end() ? words.back() : *word;
}

const std::vector<Word> movementWords = {{8.1f, "supahfast", "Super Fast"},
                                         {5.1f, "fast", "Fast"},
                                         {3.1f, "medium", "Medium"},
                                         {0, "slow", "Slow"}};
// Seconds between two hits.
const std::vector<Word> attackWords = {
    {4, "supahslow", "Super Slow"}, {2.5f, "slow", "Slow"}, {1.6f, "medium", "Medium"}, {0, "fast", "Fast"}};

} // namespace

SoldierInfoViewModel::SoldierInfoViewModel(const Needs& needs) : _needs(needs) {
    needs.Armory.OnChanged.Subscribe(this, &SoldierInfoViewModel::NoteLevel);
}

// An upgrade that went through after all: the next one has another price.
void SoldierInfoViewModel::NoteLevel() {
    const TroopUnit* now = _needs.Armory.StatsOf(_troop.TroopType);
    if (_isUpgrading || !now || int(_needs.Armory.LevelOf(_troop.TroopType)) == GetCurrentLevel()) return;
    _troop = *now;
    Refresh(GetShowUpgrade());
}

void SoldierInfoViewModel::OpenPageOf(const TroopUnit& troop, bool withUpgrade) {
    _troop = troop;
    _needs.Navigator.Open(withUpgrade ? "TroopUpgrade" : "SoldierInfo");
}

void SoldierInfoViewModel::Refresh(bool withUpgrade) {
    SetShowUpgrade(withUpgrade);
    const TroopUnit& troop = _troop;
    SetTroopType(int(troop.TroopType));
    const Armory& armory = _needs.Armory;
    TroopFigures most;
    if (const auto* levels = armory.TroopStats().Find(troop.TroopType); levels && !levels->IsEmpty())
        most = TroopFigures(
            std::ranges::max_element(*levels, {}, [](const auto& entry) { return entry.first; })->second);
    const TroopFigures now(troop);
    SetCurrentHP(now.HP);
    SetPercentFullHP(Filled(now.HP, most.HP));
    SetCurrentDPS(now.DPS);
    SetPercentFullDPS(Filled(now.DPS, most.DPS));
    SetCurrentRecruitCost(now.RecruitCost);
    SetPercentFullRecruitCost(Filled(now.RecruitCost, most.RecruitCost));
    SetHousingSpace(troop.ArmySpace);
    SetFavoriteTargetText(QString::fromStdString(ToString(troop.PreferredTarget)));
    SetDamageClassType(troop.DamageClassTypes.empty() ? 0 : int(troop.DamageClassTypes.front()));
    SetRangeType(
        int(troop.Range > NearestRanged ? SoldierRangeTypeEnum::Ranged : SoldierRangeTypeEnum::Melee));
    SetCurrentLevel(int(armory.LevelOf(troop.TroopType)));

    const uint32_t level = armory.LevelOf(troop.TroopType) + 1;
    const TroopUnit* next = armory.StatsOf(troop.TroopType, level);
    const TroopFigures then = next ? TroopFigures(*next) : now;
    SetHasNextLevel(next != nullptr);
    SetIncreaseHP(then.HP - now.HP);
    SetPercentFullNextHP(Filled(then.HP, most.HP));
    SetIncreaseDPS(then.DPS - now.DPS);
    SetPercentFullNextDPS(Filled(then.DPS, most.DPS));
    SetIncreaseRecruitCost(then.RecruitCost - now.RecruitCost);
    SetPercentFullNextRecruitCost(Filled(then.RecruitCost, most.RecruitCost));
    UpdateTexts();
    UpdateUpgrade();
}

void SoldierInfoViewModel::Ask(const std::string& key, const std::string& builtIn,
                               void (SoldierInfoViewModel::*set)(const QString&)) {
    GetTextOr(_needs.TextProvider, &_texts, key, builtIn).Then(&_texts, [this, set](const std::string& text) {
        (this->*set)(QString::fromStdString(text));
    });
}

void SoldierInfoViewModel::UpdateTexts() {
    _texts.Renew(); // those of the troop before may still be on their way
    const std::string type = std::to_string(GetTroopType());
    GetTextOr(_needs.TextProvider, &_texts, "TroopType." + type, ToString(_troop.TroopType))
        .Then(&_texts,
              [this](const std::string& name) { SetSoldierName(QString::fromStdString(name).toUpper()); });
    Ask("TroopType." + type + ".Description", "Could not find description!",
        &SoldierInfoViewModel::SetDescriptionText);
    Ask("DamageClassType." + std::to_string(GetDamageClassType()),
        ToString(DamageClassTypeEnum(GetDamageClassType())), &SoldierInfoViewModel::SetTargetTypeText);
    const Word& movement = WordFor(_troop.Speed, movementWords);
    Ask(movement.Key, movement.BuiltIn, &SoldierInfoViewModel::SetTroopSpeedText);
    const Word& attack = WordFor(_troop.HitSpeed, attackWords);
    Ask(attack.Key, attack.BuiltIn, &SoldierInfoViewModel::SetAttackSpeedText);
    const std::string range = ToString(SoldierRangeTypeEnum(GetRangeType()));
    Ask(range, range, &SoldierInfoViewModel::SetRangeTypeText);
    GetTextOr(_needs.TextProvider, &_texts, "level", "Level").Then(&_texts, [this](const std::string& word) {
        const QString text = QString::fromStdString(word) + " %1";
        SetCurrentLevelText(text.arg(GetCurrentLevel()));
        SetNextLevelText(text.arg(GetCurrentLevel() + 1));
    });
    _needs.ArmyProvider.GetActiveBarrackCount().Then(&_texts, [this](uint32_t count) {
        SetRecruitmentTimeText(
            QString::fromStdString(TimeSpanExtensions::ToFriendlyString(_troop.GetBarracksWaitTime(count))));
    });
}

// Cards, scrolls and the training ground decide.
void SoldierInfoViewModel::UpdateUpgrade() {
    const Armory& armory = _needs.Armory;
    const uint32_t level = armory.LevelOf(_troop.TroopType);
    const TroopUnit* next = armory.StatsOf(_troop.TroopType, level + 1);
    const InventoryItem* price = next ? FindBy(next->UpgradeRequiredItems, &InventoryItem::ItemType,
                                               InventoryItemTypeEnum::TrainingScroll)
                                      : nullptr;
    SetCards(armory.CountOf(InventoryItemTypeEnum(_troop.TroopType)));
    SetCardsNeeded(next ? next->CardsRequiredForUpgrade : 0);
    SetCardCountRatio(Filled(GetCards(), GetCardsNeeded()));
    SetCardBarText(QString("%1/%2").arg(GetCards()).arg(GetCardsNeeded()));
    SetUpgradeCost(price ? int(price->Count) : 0);
    SetTrainingBookCount(armory.CountOf(InventoryItemTypeEnum::TrainingScroll));
    SetCanTrain(GetTrainingBookCount() >= GetUpgradeCost());
    if (const Ref<IBase> base = _needs.BaseProvider.LoadedBase())
        for (const auto& [cell, building] : base->ParcelBuildings) {
            if (building->ParcelBuildingType != ParcelBuildingTypeEnum::TrainingGround) continue;
            const uint32_t* cap = building->TroopLevelsCap.Find(building->BuildingLevel);
            SetNeedsLevel(level >= (cap ? *cap : 0));
            SetTrainingGroundLevelCap(int(building->BuildingLevel) + 1);
            break;
        }
    SetCanUpgrade(next && !GetNeedsLevel() && GetCards() >= GetCardsNeeded() && GetCanTrain() &&
                  !_isUpgrading);
}

void SoldierInfoViewModel::OnExitButtonPressed() { _needs.Navigator.Back(); }

void SoldierInfoViewModel::OnUpgradeNotAvailablePressed() {
    if (_isUpgrading) return;
    const auto [key, builtIn] =
        !GetHasNextLevel() ? std::pair("CannotUpgradeUnit", "Cannot upgrade unit!")
        : GetNeedsLevel()  ? std::pair("CannotUpgradeUnit.UpgradeTrainingGrounds",
                                       "Level up your Training Ground to upgrade this unit!")
        : GetCards() < GetCardsNeeded()
            ? std::pair("CannotUpgradeUnit.NeedMoreCards", "Find more cards of this unit!")
        : !GetCanTrain() ? std::pair("CannotUpgradeUnit.NeedMoreBookOfTraining",
                                     "Find more Book of Training to upgrade this unit!")
                         : std::pair("CannotUpgradeUnit", "Cannot upgrade unit!");
    _needs.Notices.Show(key, builtIn);
}

void SoldierInfoViewModel::OnUpgradeButtonPressed() {
    if (!GetCanUpgrade()) return;
    _isUpgrading = true;
    SetCanUpgrade(false);
    _needs.PlayerInventory.UpgradeInventoryItem(InventoryItemTypeEnum(_troop.TroopType))
        .Finally(this, [this] { _isUpgrading = false; })
        .Then(this,
              [this, troop = _troop.TroopType](const InventoryItem& card) {
                  if (troop == _troop.TroopType && _needs.Navigator.IsOn("TroopUpgrade"))
                      ShowCutscene(card);
                  else
                      UpdateUpgrade(); // of another one, to whom the player has gone on
              })
        .Catch(this, [this](const std::exception_ptr& error) {
            Log::Exception(error, "SoldierInfoViewModel.OnUpgradeButtonPressed: Failed to upgrade Troop!");
            UpdateUpgrade();
            _needs.Notices.ShowReason(error);
        });
}

void SoldierInfoViewModel::ShowCutscene(const InventoryItem& card) {
    const TroopUnit* following = _needs.Armory.StatsOf(_troop.TroopType, card.CurrentLevel + 1);
    TroopUpgradingViewModel::Upgrade upgrade;
    upgrade.Troop = _troop.TroopType;
    upgrade.Name = GetSoldierName();
    upgrade.NewLevel = int(card.CurrentLevel);
    upgrade.CardsTaken = GetCardsNeeded();
    upgrade.CardsLeft = int(card.Count);
    upgrade.NextCards = following ? following->CardsRequiredForUpgrade : 0;
    upgrade.HP = GetCurrentHP();
    upgrade.IncreaseHP = GetIncreaseHP();
    upgrade.DPS = GetCurrentDPS();
    upgrade.IncreaseDPS = GetIncreaseDPS();
    _needs.TroopUpgrading.Setup(upgrade);
    _needs.Navigator.Open("TroopUpgrading");
}

} // namespace Palvo

#include "moc_SoldierInfoViewModel.cpp"
