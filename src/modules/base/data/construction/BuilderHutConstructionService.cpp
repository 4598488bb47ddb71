/*
 * Sets the number of builders to the number of finished builder's huts and lets the player buy
 * time with runes when all are busy. Events of the base lead to Recount, which updates the maximum
 * before the shared count runs. The great hall's level limits how many huts can still be offered.
 * Finishing a construction runs as a chain of question, check of the runes, and payment or shop,
 * and a refusal breaks the chain.
 */
#include "modules/base/data/construction/BuilderHutConstructionService.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IBuildMenu.h"
#include "stores/Lists.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/RuneConversion.h"
#include "ui/RuneQuestion.h"

#include <algorithm>

namespace Palvo {

BuilderHutConstructionService::BuilderHutConstructionService(const Needs& needs)
    : ConstructionService(needs.BaseProvider, needs.BaseViewer, needs.DialogService, needs.TextProvider,
                          needs.Notices, needs.Timers),
      _needs(needs) {
    needs.BaseProvider.OnBaseLoaded.Subscribe(this, [this] {
        // The limit is worked out for the player's own base alone; loading another base leaves the
        // last one in place.
        if (_baseProvider.LoadedBaseInfo()->IsPlayers) CalculateMaxBuilderCount();
    });
}

void BuilderHutConstructionService::Recount() {
    // Without a loaded base the old maximum stays, and the shared Recount below returns early as
    // well.
    if (const Ref<IBase> base = _baseProvider.LoadedBase()) {
        const auto huts = uint32_t(std::ranges::count_if(base->ParcelBuildings, [](const auto& entry) {
            return entry.second->ParcelBuildingType == ParcelBuildingTypeEnum::BuilderHut &&
                   entry.second->IsDoneBuilding();
        }));
        // The shared Recount sets the animations only when the number of running constructions
        // changes. A hut that is finished or gone can leave that number as it was, so the
        // animations are set here too.
        if (huts != MaxConstructionCount()) {
            SetMaxConstructionCount(huts);
            SetBuilderHutSleepAnimations();
        }
    }
    ConstructionService::Recount();
}

void BuilderHutConstructionService::CalculateMaxBuilderCount() {
    // The types may arrive after the base does, and the lookup below needs them, so the chain
    // waits for the list to fill before it asks for the hall's level.
    _timers.Until(this, [this] { return !_needs.BuildingTypeProvider.BuildingTypes().empty(); })
        .Then(this, [this] { return _needs.GreatHallProvider.GetGreatHallLevel(); })
        .Then(this, [this](uint32_t greatHallLevel) {
            const Ref<ParcelBuildingTypeEntry>* hut =
                FindBy(_needs.BuildingTypeProvider.BuildingTypes(),
                       &ParcelBuildingTypeEntry::ParcelBuildingType, ParcelBuildingTypeEnum::BuilderHut);
            // The limit then keeps its value. At its initial 0, CanGetBuilder is false for any
            // number of huts.
            if (!hut) return;
            const uint32_t* most = (*hut)->MaxBuildingCount.Find(greatHallLevel);
            // A hall level without a row of its own allows one hut.
            _maxBuilderCount = most ? *most : 1;
        });
}

bool BuilderHutConstructionService::CanConstruct(ParcelBuildingTypeEnum parcelBuildingType) {
    // Called even when its answer is not used, because it recounts and may change the maximum that
    // the next statement reads.
    const bool isBuilderFree = ConstructionService::CanConstruct(parcelBuildingType);
    // The first hut needs no builder.
    return MaxConstructionCount() == 0 ? parcelBuildingType == ParcelBuildingTypeEnum::BuilderHut
                                       : isBuilderFree;
}

bool BuilderHutConstructionService::CanGetBuilder(ParcelBuildingTypeEnum parcelBuildingType, bool isNew) {
    const bool isForHut = isNew && parcelBuildingType == ParcelBuildingTypeEnum::BuilderHut;
    // With 2 finished huts and a limit of 3 a further hut can be offered; with 3 it cannot. A new
    // hut is itself what the offer would lead to, so it is left out, while the upgrade of a hut is
    // not.
    return MaxConstructionCount() < _maxBuilderCount && !isForHut;
}

void BuilderHutConstructionService::GetBuilder() {
    _needs.BuildMenu.BaseTabPressed();
    _needs.BaseViewStateSignal.Fire(BaseViewState::BuildMenu);
}

Promise<NotEnoughBuildersPopupResult> BuilderHutConstructionService::FinishConstruction() {
    const Ref<ParcelBuilding> building = FirstToFinish();
    // Worked out once and passed along, so the player is asked about the same number of runes that
    // is checked afterwards. With nothing to finish it is 0.
    const int32_t runes = building ? RuneConversion::ConvertToRunes(building->BuildingAvailableAt) : 0;
    return AskForRunes(runes)
        .Then(this,
              [this, runes](bool isAccepted) {
                  // The exception rejects the promise and skips the steps after it;
                  // NotEnoughBuildersPopup turns the rejection into Canceled.
                  if (!isAccepted) throw UserCanceledException("User doesnt want to use runes");
                  return _needs.PlayerInventory.CanAfford(
                      std::vector<Resource>{{ResourceItemTypeEnum::Rune, runes, 0}});
              })
        .Then(this,
              [this, building](bool canAfford) { return canAfford ? ApplyRunes(building) : OfferShop(); });
}

Promise<bool> BuilderHutConstructionService::AskForRunes(int32_t runes) {
    const std::string cost = std::to_string(runes), builders = std::to_string(MaxConstructionCount());
    const bool isOne = MaxConstructionCount() == 1;
    const std::string key =
        isOne ? "OnlyOneBuildingConstructionError." : "OnlyMultipleBuildingConstructionError.";
    // The arguments must fit the chosen text: for one builder and 30 runes they are {"30"}, for
    // two builders {"2", "30"}.
    const std::vector<std::string> args = isOne ? std::vector{cost} : std::vector{builders, cost};
    const std::string builtIn =
        "Only <color=yellow>" + builders + "</color> building" + (isOne ? "" : "s") +
        " may be built or upgraded at a time! Spend  [image=UI_Buttons_03.rune_single]  "
        "<color=yellow>" +
        cost + "</color> runes to finish current construction?";
    // The Catch stands before the dialog step, so missing texts still lead to a question, with an
    // empty title and the built-in words. A failure of the dialog itself goes on to the caller.
    return _textProvider.GetText(std::vector<TextWithArgs>{{key + "Title", args}, {key + "Message", args}})
        .Catch(this,
               [builtIn](const std::exception&) {
                   return std::vector<std::string>{"", builtIn};
               })
        .Then(this, [this](const std::vector<std::string>& texts) {
            return _dialogService.DisplayAlert(texts[0], texts[1], true, false);
        });
}

Promise<NotEnoughBuildersPopupResult>
BuilderHutConstructionService::ApplyRunes(const Ref<ParcelBuilding>& building) {
    // The construction may have ended while the dialog was open. That counts as completed, and no
    // runes are applied.
    if (!building || building->IsDoneBuilding())
        return Promise<Result>::Resolved(Result::CompletedBuildingWithRunes);
    return _baseProvider.ApplyRunes(building).Then(this, [] { return Result::CompletedBuildingWithRunes; });
}

Promise<NotEnoughBuildersPopupResult> BuilderHutConstructionService::OfferShop() {
    return AskToBuyRunes(this, _textProvider, _dialogService).Then(this, [this](bool isAccepted) {
        if (isAccepted) {
            // Fired before the game state changes, so the wish to see the shop is already known
            // when the map view is called for.
            _needs.MapEntryIntentSignal.Fire(MapEntryIntentEnum::GoToShop);
            _needs.GameStateSignal.Fire(GameState::MappingView);
        }
        // Canceled even if the player goes to the shop, since no construction has been finished
        // yet.
        return Result::Canceled;
    });
}

} // namespace Palvo
