#include "screens/loot_crate/LootCrateSequence.h"

#include "core/Frames.h"
#include "core/Log.h"
#include "foundation/contracts/ITutorialService.h"
#include "screens/Navigator.h"
#include "screens/army/NewUnitDiscoveredViewModel.h"
#include "screens/loot_crate/LootCrateCutscene.h"
#include "screens/loot_crate/LootCrateViewModel.h"
#include "stores/army/IArmyProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/Texts.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"

#include <algorithm>

namespace Palvo {
namespace {

int UsualCapacity(ItemTypeEnum type) {
    return type == ItemTypeEnum::Stone ? 1000 : type == ItemTypeEnum::Rune ? 50 : 2000;
}

bool NeedsStore(ItemTypeEnum type) {
    return type == ItemTypeEnum::Gold || type == ItemTypeEnum::Wood || type == ItemTypeEnum::Stone;
}

} // namespace

Promise<> LootCrateSequence::Play(TileEntityTypeEnum crate, const Promise<LootCrateContents>& contents) {
    Stop();
    _needs.Navigator.KeepForPrize(contents);
    return _needs.Frames.Run(&_run, Run(crate, contents)).Finally(&_run, [this] {
        _needs.Cutscene.HandleDestruction();
    });
}

void LootCrateSequence::Stop() {
    _run.Renew();
    _waiting.Renew();
    _card.Renew();
    _needs.Screen.SetIsOnStage(false);
    _needs.Cutscene.HandleDestruction();
}

Promise<> LootCrateSequence::Next(Event<>& event) {
    _waiting.Renew();
    const Promise<> next;
    event.Subscribe(&_waiting, [next] {
        if (next.IsPending()) next.Resolve();
    });
    return next;
}

Routine LootCrateSequence::Run(TileEntityTypeEnum crate, Promise<LootCrateContents> asked) {
    LootCrateViewModel& screen = _needs.Screen;
    screen.SetShowBubble(false);
    screen.SetShowFullResourceOverlay(false);
    screen.SetShowCardUpgradableOverlay(false);
    screen.SetIsClosed(true);
    screen.SetIsOnStage(false);
    screen.SetCrateName("");
    asked
        .Then(&_run,
              [this, crate](const LootCrateContents& contents) {
                  const int kind = int(contents.Kind);
                  return GetTextOr(_needs.Texts, &_run,
                                   kind ? "ItemTypeEnum." + std::to_string(kind) : ToString(crate), "");
              })
        .Then(&_run,
              [&screen](const std::string& name) { screen.SetCrateName(QString::fromStdString(name)); })
        .Catch(&_run, [](const std::exception&) {}); // whoever waits for the contents hears of it
    while (!screen.GetHidesWorld()) {
        co_await NextFrame{};
    }
    co_await _needs.Cutscene.SetActiveChest(crate);
    screen.SetIsOnStage(true);
    auto firstTap = Next(screen.OnNextTapEvent); // it counts, even if the server is slower
    const auto contents = co_await asked;
    co_await firstTap;
    screen.SetIsClosed(false);

    std::vector<Loot> all;
    for (const Resource& one : contents.Resources)
        all.push_back({ItemTypeEnum(one.ResourceType), one.ResourceValue, false});
    for (const InventoryItem& one : contents.Items)
        all.push_back({ItemTypeEnum(one.ItemType), int(one.Count), true});
    std::vector<ItemTypeEnum> types;
    for (const Loot& loot : all) types.push_back(loot.Type);
    _needs.Cutscene.PutIn(types);
    for (size_t i = 0; i < all.size(); ++i) {
        co_await _needs.Cutscene.PlayChestOpenAnimation();
        const Loot& loot = all[i];
        if (loot.IsItem)
            co_await ShowItem(loot);
        else
            co_await ShowResource(loot, contents);
        screen.SetLootCount(int(all.size() - i - 1));
        screen.SetShowBubble(i + 1 < all.size());
        _needs.Cutscene.TakeOut(i);
        screen.SetResourceEnterTrigger(true);
        auto tap = Next(screen.OnNextTapEvent);
        co_await tap;
        auto left = Next(screen.ResourceRemovedEvent);
        screen.SetResourceExitTrigger(true);
        co_await left;
        PlayCollectionSound(all[i].Type);
        auto counted = _needs.CountLerp.CountTo(
            &_run, [&screen](int32_t value) { screen.SetTotalLootInventory(value); },
            screen.GetTotalLootInventory(), screen.GetFilledInventory(), 0.3f);
        co_await counted;
        co_await Seconds{0.1f};
        auto hidden = Next(screen.BarHiddenEvent);
        screen.SetRemoveBarTrigger(true);
        co_await hidden;
    }
}

void LootCrateSequence::Fill(const Loot& loot, int after, int capacity, int before) {
    LootCrateViewModel& screen = _needs.Screen;
    _card.Renew();
    screen.SetShowFullResourceOverlay(false);
    screen.SetShowCardUpgradableOverlay(false);
    screen.SetShowArrow(false);
    screen.SetIsCard(false);
    screen.SetIsNewCard(false);
    screen.SetIsVeiled(false);
    screen.SetLootType(int(loot.Type));
    screen.SetLootCapacity(capacity > 0 ? capacity : UsualCapacity(loot.Type));
    screen.SetTotalLootInventory(before);
    screen.SetFilledInventory(after);
    screen.SetLootValue(loot.Found);
    screen.SetFoundCount(loot.Found);
    screen.SetCardNameString("");
    GetTextOr(_needs.Texts, &_run, "ItemTypeEnum." + std::to_string(int(loot.Type)), "")
        .Then(&_run,
              [&screen](const std::string& name) { screen.SetCardNameString(QString::fromStdString(name)); });
}

Routine LootCrateSequence::ShowResource(Loot loot, LootCrateContents contents) {
    const auto own = co_await _needs.Inventory.GetResourceItem(ResourceItemTypeEnum(loot.Type));
    const auto old = std::ranges::find(contents.Before, own.ResourceType, &Resource::ResourceType);
    // A newcomer's crate holds all that they have but the spoils of their first battle.
    const int after = _needs.Tutorial.IsInTutorial() ? loot.Found : own.ResourceValue;
    const int before = old == contents.Before.end() ? std::max(0, after - loot.Found) : old->ResourceValue;
    Fill(loot, after, own.ResourceMaxCapacity, before);
    if (contents.IsBought || _needs.Tutorial.IsInTutorial() || !NeedsStore(loot.Type) ||
        before + loot.Found <= own.ResourceValue)
        co_return;
    _needs.Screen.FullResourceOverlay()->SetLootType(loot.Type);
    _needs.Screen.SetShowFullResourceOverlay(true);
    _needs.Screen.SetFoundCount(std::max(0, own.ResourceValue - before)); // for which there was room
    _needs.Screen.SetTotalLootInventory(own.ResourceValue);
}

Routine LootCrateSequence::ShowItem(Loot loot) {
    const auto type = InventoryItemTypeEnum(loot.Type);
    const auto own = co_await _needs.Inventory.GetInventoryItem(type);
    auto figures = _needs.Army.GetTroopStat(TroopTypeEnum(loot.Type), own.CurrentLevel + 1)
                       .Then(&_run, [](const TroopUnit& next) { return int(next.CardsRequiredForUpgrade); })
                       .Catch(&_run, [](const std::exception&) { return 0; });
    const auto needed = co_await figures;
    const auto isUnit = co_await _needs.Army.IsUnit(loot.Type);
    auto novelty =
        _needs.Inventory.IsNewInventoryItem(type).Catch(&_run, [](const std::exception&) { return false; });
    const auto isNew = co_await novelty;
    const int after = int(own.Count), before = std::max(0, after - loot.Found);
    Fill(loot, after, needed, before);
    if (!isUnit) co_return;
    LootCrateViewModel& screen = _needs.Screen;
    screen.SetIsCard(true);
    screen.SetLootValue(before);
    screen.SetShowArrow(needed > 0);
    screen.SetShowCardUpgradableOverlay(needed > 0 && after >= needed);
    screen.CardDisplayedEvent.Subscribe(&_card, [this, &screen, before, after] {
        _needs.CountLerp.CountTo(
            &_card, [&screen](int32_t value) { screen.SetLootValue(value); }, before, after, 0.7f);
    });
    screen.SetIsNewCard(isNew);
    if (!isNew) co_return;
    screen.SetIsVeiled(true);
    _needs.NewUnit.OnClosed.Subscribe(&_card, [&screen] { screen.SetIsVeiled(false); });
    _needs.Inventory.SetInventoryItemNew(type, false);
    _needs.NewUnit.Activate(loot.Type);
}

void LootCrateSequence::PlayCollectionSound(ItemTypeEnum type) {
    Ref<AudioClip> SoundsEffects::*clip =
        type == ItemTypeEnum::Gold    ? &SoundsEffects::GoldCollectSound
        : type == ItemTypeEnum::Wood  ? &SoundsEffects::WoodCollectSound
        : type == ItemTypeEnum::Stone ? &SoundsEffects::StoneCollectSound
        : type == ItemTypeEnum::HealSpell || type == ItemTypeEnum::MegaHealSpell
            ? &SoundsEffects::HealSpellSound
        : type == ItemTypeEnum::FreezeSpell || type == ItemTypeEnum::MegaFreezeSpell
            ? &SoundsEffects::FreezeSpellSound
            : nullptr;
    if (!clip) return;
    _needs.Sounds.SoundsEffects()
        .Then(this,
              [this, clip](const Ref<SoundsEffects>& sounds) {
                  return _needs.SoundService.PlayEffect((*sounds).*clip);
              })
        .Catch(this, [](const std::exception& error) {
            Log::Trace(FullText(error), "LootCrate.PlayCollectionSound");
        });
}

} // namespace Palvo
