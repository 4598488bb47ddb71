#include "modules/base/screens/eagle_temple/EagleTempleViewModel.h"

#include "api/records/army/TroopUnit.h"
#include "api/records/inventory/Inventory.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/CharacterText.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/Lists.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/IEagleTempleService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

#include <QRandomGenerator>

#include <algorithm>

namespace Palvo {

EagleTempleViewModel::EagleTempleViewModel(const Needs& needs) : _needs(needs) {
    needs.Inventory.OnInventoryItemsChanged.Subscribe(this, &EagleTempleViewModel::UpdateItems);
    needs.Inventory.OnResourceItemsChanged.Subscribe(this, &EagleTempleViewModel::UpdateTokens);
}

void EagleTempleViewModel::OnOpened() {
    AttributionEvents::Log("EagleTempleOpened");
    SetupEntries();
}
void EagleTempleViewModel::OnClosed() { _needs.RewardPopup.SetIsActive(false); }
void EagleTempleViewModel::OnExitButtonClicked() { _needs.StateSignal.Fire(BaseViewState::PlayerBaseView); }

// The items

template <class F> void EagleTempleViewModel::ForEachEntry(const F& visit) {
    for (Entries* entries : {&CallingCardEntries(), &MaterialEntries(), &SpellEntries(), &UnitCardEntries()})
        for (const auto& entry : *entries) visit(*entry);
}

void EagleTempleViewModel::SetupEntries() {
    SetIsLoading(true);
    _needs.Inventory.GetAllInventoryItemStats()
        .Then(this,
              [this](const std::vector<Ref<InventoryItemStats>>& stats) {
                  ShowCatalogue(stats);
                  return ReadInventory();
              })
        .Finally(this, [this] { SetIsLoading(false); });
    _needs.Army.GetTroopStats().Then(this, [this](const Ref<const TroopStatsTable>& troops) {
        std::vector<ItemTypeEnum> mercenaries;
        for (const auto& [type, levels] : *troops) {
            const auto* first = levels.Find(1);
            if (first && first->IsMercenary) mercenaries.push_back(ItemTypeEnum(type));
        }
        Fill(UnitCardEntries(), mercenaries);
        ReadInventory();
    });
}

void EagleTempleViewModel::ShowCatalogue(const std::vector<Ref<InventoryItemStats>>& stats) {
    std::vector<ItemTypeEnum> cards, materials, spells;
    for (const Ref<InventoryItemStats>& item : stats) {
        if (item->InventoryCategory == InventoryCategoryTypeEnum::CallingCards)
            cards.push_back(ItemTypeEnum(item->ItemType));
        if (item->InventoryCategory == InventoryCategoryTypeEnum::Materials)
            materials.push_back(ItemTypeEnum(item->ItemType));
        for (const auto& [spell, levels] : item->SpellStats) spells.push_back(ItemTypeEnum(spell));
    }
    Fill(CallingCardEntries(), cards);
    Fill(MaterialEntries(), materials);
    Fill(SpellEntries(), spells);
}

// What the player has chosen stays chosen.
void EagleTempleViewModel::Fill(Entries& entries, const std::vector<ItemTypeEnum>& types) {
    if (size_t(entries.Count()) == types.size()) return;
    Entries::List made;
    for (const ItemTypeEnum type : types) {
        made.push_back(MakeOwned<EagleTempleItemEntryViewModel>(type));
        made.back()->PropertyChanged.Subscribe(this, [this](ViewModel&, const std::string& name) {
            if (name == "SelectedCount") CalculateExchangeTokenCount();
        });
    }
    entries.Set(std::move(made));
}

Promise<> EagleTempleViewModel::ReadInventory() {
    _needs.Inventory.GetResourceItems().Then(
        this, [this](const std::vector<Resource>& resources) { UpdateTokens(resources); });
    return _needs.Inventory.GetInventoryItems().Then(
        this, [this](const std::vector<InventoryItem>& items) { UpdateItems(items); });
}

void EagleTempleViewModel::UpdateItems(std::vector<InventoryItem> items) {
    for (const ItemCounts& gift : _underWay)
        for (InventoryItem& item : items)
            if (const uint32_t* given = gift.Find(ItemTypeEnum(item.ItemType)))
                item.Count -= std::min(item.Count, *given);
    ForEachEntry([&](EagleTempleItemEntryViewModel& entry) { entry.Update(items); });
}

void EagleTempleViewModel::UpdateTokens(const std::vector<Resource>& resources) {
    const Resource* tokens = FindBy(resources, &Resource::ResourceType, ResourceItemTypeEnum::Token);
    SetOwnedTokenCount(tokens ? tokens->ResourceValue : 0);
}

EagleTempleViewModel::ItemCounts EagleTempleViewModel::GetItemCounts() {
    ItemCounts counts;
    ForEachEntry([&](const EagleTempleItemEntryViewModel& entry) {
        const auto type = ItemTypeEnum(entry.GetItemType());
        if (entry.GetSelectedCount() > 0 && !counts.Find(type))
            counts.Add(type, uint32_t(entry.GetSelectedCount()));
    });
    return counts;
}

void EagleTempleViewModel::CalculateExchangeTokenCount() {
    if (_isGiving) return;
    _needs.Temple.GetExchangeRate(GetItemCounts()).Then(this, [this](const Resource& tokens) {
        SetExchangeTokenCount(tokens.ResourceValue);
    });
}

// The gift

void EagleTempleViewModel::OnGiveButtonClicked() {
    const ItemCounts gift = GetItemCounts();
    if (gift.IsEmpty()) return;
    _isGiving = true;
    ForEachEntry([](EagleTempleItemEntryViewModel& entry) { entry.GiveSelected(); });
    _isGiving = false;
    const int tokens = GetExchangeTokenCount();
    SetOwnedTokenCount(GetOwnedTokenCount() + tokens);
    SetExchangeTokenCount(0);
    const auto sent = _underWay.insert(_underWay.end(), gift);
    _lastGift = _lastGift.Then(this, [this, gift] { return _needs.Temple.Exchange(gift); })
                    .Finally(this,
                             [this, sent] {
                                 _underWay.erase(sent);
                                 ReadInventory();
                             })
                    .Then(
                        this,
                        [this, tokens, here = _needs.StateSignal.Here()](
                            const Ref<EagleTempleExchangeTransaction>& transaction) {
                            _lastThanks =
                                _lastThanks.Then(this, [=, this] { return Thank(here, tokens, transaction); })
                                    .Catch(this, [](const std::exception&) {});
                        },
                        [this](const std::exception_ptr& error) { _needs.Notices.ShowReason(error); });
}

Promise<> EagleTempleViewModel::Thank(const PlayerPlace& here, int tokens,
                                      const Ref<EagleTempleExchangeTransaction>& transaction) {
    if (here.IsLeft()) return Promise<>::Resolved();
    AttributionEvents::Log("EagleTempleGift");
    const int line = QRandomGenerator::global()->bounded(3);
    return GetTextOr(_needs.Texts, this, "EagleTemple.Positive." + std::to_string(line),
                     "The path before us is glorious indeed!")
        .Then(this,
              [this](const std::string& text) {
                  CharacterTextPage page = PageSpokenBy(CharacterPortraitEnum::Eagle, text);
                  page.Position = 1.f;
                  return _needs.Dialogs.ShowCharacterText({page});
              })
        .Then(this, [=, this] {
            if (here.IsLeft()) return Promise<>::Resolved();
            _needs.RewardPopup.SetTokenRewardCount(tokens);
            _needs.RewardPopup.SetupAd(transaction);
            _needs.RewardPopup.SetIsActive(true);
            return _needs.Timers.While(this, [this] { return _needs.RewardPopup.GetIsActive(); });
        });
}

} // namespace Palvo

#include "moc_EagleTempleViewModel.cpp"
