#include "modules/empire/houses/SpellLabViewModel.h"

#include "api/records/inventory/Inventory.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "screens/Navigator.h"
#include "screens/army/ArmySignals.h"
#include "stores/inventory/ICraftingService.h"
#include "ui/ErrorNotices.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

namespace Palvo {

SpellLabViewModel::SpellLabViewModel(const Needs& needs)
    : TradeShopViewModel(needs.Shop, needs.Crafting.Orders,
                         {"SpellCrafting.NotEnoughIngredients", "Not enough ingredients to craft this spell!",
                          "SpellCrafting.CannotCraftMore",
                          "Not enough ingredients to craft more of this spell!"}),
      _needs(needs) {}

void SpellLabViewModel::OnOpened() {
    Open([this] {
        return _needs.Crafting.GetRecipes().Then(Visit(), [this](const std::vector<ItemRecipe>& recipes) {
            std::vector<Ware> potions;
            for (const ItemRecipe& recipe : recipes) {
                const ItemTypeEnum spell = recipe.ItemType;
                potions.push_back({.Item = spell,
                                   .Cost = IngredientsOf(recipe.CraftingCost, {}),
                                   .Buy = [this, spell](int amount) { return Brew(spell, amount); },
                                   .Explain =
                                       [this, spell] {
                                           _needs.ShowSpell.Fire(SpellTypeEnum(spell));
                                           _needs.Navigator.Open("SpellInfo");
                                       }});
            }
            return potions;
        });
    });
}

Promise<TradeBonusViewModel::RegisterAd> SpellLabViewModel::Brew(ItemTypeEnum spell, int amount) {
    return _needs.Crafting.Craft({spell, amount}).Then(this, [this](const Ref<CraftingTransaction>& brewed) {
        PlayBrewing();
        return TradeBonusViewModel::AdOf(_needs.Crafting, brewed->TransactionId);
    });
}

// It is heard alone. The music comes back whatever becomes of the sound.
void SpellLabViewModel::PlayBrewing() {
    SetIsBrewing(true);
    _needs.SoundService.SetMusicVolume(0);
    _needs.Sounds.SoundsEffects()
        .Then(this,
              [this](const Ref<SoundsEffects>& sounds) {
                  return _needs.SoundService.PlayEffect(sounds->SpellCraftingCutsceneSound);
              })
        .Then(this, [this](const Sound& sound) { return _needs.Timers.Wait(this, sound.ClipLength); })
        .Catch(this,
               [](const std::exception& error) { Log::Exception(error, "SpellLabViewModel.PlayBrewing()"); })
        .Then(this, [this] {
            SetIsBrewing(false);
            _needs.SoundService.SetMusicVolume(1);
        });
}

void SpellLabViewModel::OnRefused(const std::exception_ptr& error) {
    _needs.Shop.Notices.ShowReason(error, "Failed to craft item.", 2.5f);
}

void SpellLabViewModel::OnExitButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_SpellLabViewModel.cpp"
