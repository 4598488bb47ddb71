/*
 * Turns the level tables of a building into the rows of the upgrade screen. Show clears the old
 * rows, lists the figures that go with bars and then adds detail rows for the kinds of building
 * that have them. Rows carries the two compared levels and the growing list through the Add
 * methods, and the finished list is handed to the screen in one go. Texts and the boost arrive
 * later and write into rows already on show, so they are tied to _latest, which Clear renews.
 */
#include "modules/base/screens/upgrade/UpgradeStatistics.h"

#include "api/EnumExtensions.h"
#include "api/records/base/ParcelBuilding.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/base/BuildingKinds.h"
#include "modules/base/screens/upgrade/UpgradeViewModel.h"
#include "stores/Lists.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {
namespace {

using Type = ParcelBuildingTypeEnum;

// A level without an entry gives an empty value: 0 for a number, no items for a list. This lets
// callers pass a level that the table doesn't have.
template <class T> T At(const ByLevel<T>& table, uint32_t level) {
    const T* value = table.Find(level);
    return value ? *value : T();
}
// Looks for the greatest level, not the greatest value, and doesn't rely on the order of the
// table. With entries for 1, 2 and 10 it returns the one of 10.
template <class T> T AtTop(const ByLevel<T>& table) {
    const auto top = std::max_element(table.begin(), table.end(),
                                      [](const auto& a, const auto& b) { return a.first < b.first; });
    return top == table.end() ? T() : top->second;
}

} // namespace

// Lives for one call of SetUpgradeStats, as it only refers to the caller's building. The list is
// moved out at the end.
struct UpgradeStatistics::Rows {
    ITextProvider& Texts;
    const Ref<ParcelBuilding>& Building;
    uint32_t Current; // the level that the building has
    uint32_t Next;    // and the one that it would get; 0 outside the upgrade mode
    OwnedRows<UpgradeStatsViewModel>::List List;

    // The returned reference is to the row itself, which the list holds by pointer. It stays good
    // when the list grows or is moved to the screen, and AddProductionStats relies on that.
    UpgradeStatsViewModel& Add(StatTypeEnum type, float current, float next, float max) {
        List.push_back(MakeOwned<UpgradeStatsViewModel>(Texts, type,
                                                        UpgradeStatsViewModel::Figures{current, next, max}));
        return *List.back();
    }
    void Add(StatTypeEnum type, const ByLevel<uint32_t>& table) {
        Add(type, float(At(table, Current)), float(At(table, Next)), float(AtTop(table)));
    }
};

// The order matters: pending answers hold references to the rows, so they are dropped before the
// rows are destroyed.
void UpgradeStatistics::Clear() {
    _latest.Renew();
    _screen.ResetStats();
}

void UpgradeStatistics::Show(const Ref<ParcelBuilding>& building, uint32_t level) {
    Clear();
    SetUpgradeStats(building, level);
    if (KindOf(building->ParcelBuildingType).Shoots) SetDefenseDetails(*building, level);
    if (building->ParcelBuildingType == Type::SentryPost) SetSentryDetails(*building, level);
    if (building->ParcelBuildingType == Type::Bonfire) SetSpellDefenseDetails(*building, level);
}

// In the upgrade mode level 5 gives Current 4 and Next 5; otherwise it gives Current 5 and Next 0.
// The level is unsigned, so in the upgrade mode it must be at least 1, or Current would wrap
// round.
void UpgradeStatistics::SetUpgradeStats(const Ref<ParcelBuilding>& building, uint32_t level) {
    const bool isUpgrading = _screen.GetIsUpgrading();
    Rows rows{_textProvider, building, level - isUpgrading, isUpgrading ? level : 0, {}};
    rows.Add(StatTypeEnum::HitPoints, building->BuildingHp);
    AddStorageStats(rows);
    if (KindOf(building->ParcelBuildingType).Shoots)
        rows.Add(StatTypeEnum::DamagePerShot, building->DefenseDamageValue);
    if (building->ParcelBuildingType == Type::TrainingGround)
        rows.Add(StatTypeEnum::TroopLevelMax, building->TroopLevelsCap);
    if (building->ParcelBuildingType == Type::Bonfire) AddSpecialDefenseStats(rows);
    if (!building->ResourceProduction.IsEmpty()) AddProductionStats(rows);
    _screen.UpgradeStatsList().Set(std::move(rows.List));
}

// The rows follow what the current level stores. A resource missing from the next level counts as
// 0 there, which shows no gain; one missing from the top level takes its present capacity as the
// maximum, which fills the bar. With 1000 now, 1500 next and 6000 at the top, the gain is 500 and
// the bars stand at a sixth and a quarter.
void UpgradeStatistics::AddStorageStats(Rows& rows) {
    const auto& table = rows.Building->StorageItems;
    const std::vector<Resource> next = At(table, rows.Next), top = AtTop(table);
    for (const Resource& stored : At(table, rows.Current)) {
        const auto capacityIn = [&](const std::vector<Resource>& level, int32_t otherwise) {
            const Resource* found = FindBy(level, &Resource::ResourceType, stored.ResourceType);
            return float(found ? found->ResourceMaxCapacity : otherwise);
        };
        if (stored.ResourceType == ResourceItemTypeEnum::Citizen)
            _screen.GetCitizenTimerSubViewModel()->SetCitizenCapacity(stored.ResourceMaxCapacity);
        rows.Add(ItemTypeEnumExtensions::ToStatType(ItemTypeEnum(stored.ResourceType)),
                 float(stored.ResourceMaxCapacity), capacityIn(next, 0),
                 capacityIn(top, stored.ResourceMaxCapacity));
    }
}

// If the current level has no entry, the items of the top level are listed with a count of 0, so
// that the rows still appear. Next is 0 in both cases, so no gain is shown.
void UpgradeStatistics::AddSpecialDefenseStats(Rows& rows) {
    const auto& table = rows.Building->SpecialDefenseItemCost;
    const std::vector<InventoryItem> top = AtTop(table);
    const std::vector<InventoryItem>* current = table.Find(rows.Current);
    for (const InventoryItem& item : current ? *current : top) {
        const InventoryItem* most = FindBy(top, &InventoryItem::ItemType, item.ItemType);
        rows.Add(ItemTypeEnumExtensions::ToStatType(ItemTypeEnum(item.ItemType)),
                 current ? float(item.Count) : 0, 0, most ? float(most->Count) : 0);
    }
}

void UpgradeStatistics::AddProductionStats(Rows& rows) {
    const ParcelBuilding& building = *rows.Building;
    const Resource current = At(building.ResourceProduction, rows.Current);
    const Resource next = At(building.ResourceProduction, rows.Next);
    const ResourceItemTypeEnum resource = building.GetProductionResourceItemType();
    using namespace ResourceItemTypeEnumExtensions;
    // The tax meter takes the place of the capacity row for this building; the rate row below is
    // added for both cases.
    if (building.ParcelBuildingType == Type::CenterTower)
        _screen.GetTaxMeterSubViewModel()->SetUpTaxValuesFromParcelBuilding(rows.Building);
    else
        rows.Add(MapToCapacityStatTypeEnum(resource), float(current.ResourceMaxCapacity),
                 float(next.ResourceMaxCapacity), float(building.ResourceMaxPocketCapacity));

    UpgradeStatsViewModel& rate =
        rows.Add(MapToProductionStatTypeEnum(resource), float(current.ResourceValue),
                 float(next.ResourceValue), float(building.ResourceMaxProductionRate));
    if (_screen.GetIsUpgrading()) return;
    // Asked for outside the upgrade mode alone, where the boosted rate replaces the figure. A
    // multiplier of 2 on a rate of 300 shows 600.
    _playerProduction.GetProductionInfo(resource)
        .Then(&_latest,
              [&rate, current](const Ref<ResourceProductionInfo>& info) {
                  if (info->IsAdBoosted) rate.SetBoostedRate(info->Multiplier * current.ResourceValue);
              })
        .Catch(&_latest, [](const std::exception&) {}); // it is shown without a boost
}

// A splash radius above 0 means several targets; a level without one counts as a single target.
// The range is divided as a whole number, so 13 gives 3.
void UpgradeStatistics::SetDefenseDetails(const ParcelBuilding& building, uint32_t level) {
    auto details = MakeOwned<DefenseDetailsViewModel>();
    details->SetDamageType(At(building.DefenseSplashRadius, level) > 0 ? "Multiple Target" : "Single Target");
    details->SetRange(int(At(building.DefenseTargetRange, level)) / 4);
    OwnedRows<DefenseDetailsViewModel>::List rows;
    rows.push_back(std::move(details));
    _screen.DefenseDetailsList().Set(std::move(rows));
}

// In the upgrade mode a step from 2 to 3 sentries reads "2 +1". Without a change, or outside that
// mode, the count stands alone.
void UpgradeStatistics::SetSentryDetails(const ParcelBuilding& building, uint32_t level) {
    const auto count = int(At(building.SentryUnitCounts, level));
    const int before = _screen.GetIsUpgrading() ? int(At(building.SentryUnitCounts, level - 1)) : count;
    auto details = MakeOwned<SentryDetailsViewModel>();
    details->SetSentryCount(count);
    details->SetSentryCountString(before == count ? QString::number(count)
                                                  : QString("%1 +%2").arg(before).arg(count - before));
    details->SetRange(int(At(building.DefenseTargetRange, level)) / 4); // a tile is four cells wide
    OwnedRows<SentryDetailsViewModel>::List rows;
    rows.push_back(std::move(details));
    _screen.SentryDetailsList().Set(std::move(rows));
}

// Without an entry for the level the list stays empty, as Show has cleared it. With one, both
// spells get a row, and DoesDefend tells whether the spell is among those blocked.
void UpgradeStatistics::SetSpellDefenseDetails(const ParcelBuilding& building, uint32_t level) {
    const std::vector<SpellTypeEnum>* blocked = building.SpellsBlocked.Find(level);
    if (!blocked) return;
    OwnedRows<SpellDefenseDetailsViewModel>::List rows;
    for (const SpellTypeEnum spell : {SpellTypeEnum::FreezeSpell, SpellTypeEnum::MegaFreezeSpell}) {
        rows.push_back(MakeOwned<SpellDefenseDetailsViewModel>());
        SpellDefenseDetailsViewModel& row = *rows.back();
        row.SetSpellType(int(spell));
        row.SetDoesDefend(std::ranges::find(*blocked, spell) != blocked->end());
        // Takes two steps because the second text needs the name from the first as its argument.
        // If only the second is missing, a name such as "Freeze" gives "Freeze Protection?".
        GetTextOr(_textProvider, &_latest, "ItemTypeEnum." + std::to_string(int(spell)), ToString(spell))
            .Then(&_latest,
                  [this](const std::string& name) {
                      return GetTextOr(_textProvider, &_latest, TextWithArgs("Details.Protection", {name}),
                                       name + " Protection?");
                  })
            .Then(&_latest,
                  [&row](const std::string& text) { row.SetSpellTypeText(QString::fromStdString(text)); });
    }
    _screen.SpellDefenseDetailsList().Set(std::move(rows));
}

} // namespace Palvo
