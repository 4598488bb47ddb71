#include "modules/dealer/CardDealerStateMachine.h"

#include "api/records/map/MapBuildings.h"
#include "modules/dealer/BuyCardViewModel.h"
#include "modules/dealer/CardDealerExpirationTimer.h"
#include "modules/dealer/DealerGreeting.h"
#include "modules/dealer/DealerStage.h"
#include "modules/dealer/PurchasedCardViewModel.h"
#include "screens/Travel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "stores/base/BaseSignals.h"
#include "ui/contracts/ILoadingScreenService.h"

namespace Palvo {
namespace {

using State = CardDealerState;

const std::string loadingTask = "CardDealerInit";

} // namespace

CardDealerStateMachine::CardDealerStateMachine(const Needs& needs)
    : ModuleMachine(GameState::CardDealerView, State::BuyCard, needs.Signal, needs.Module), _needs(needs) {
    On(State::PurchasedCard, {});
    // In place of her table, where the card lies until its page is there.
    On(State::CardDealerPostAnimation,
       {.Enter =
            [this] {
                _needs.Services.Main.SetActiveViews({&_needs.ResourceBars, &_needs.PurchasedCard});
            },
        .Exit =
            [this] {
                _needs.PurchasedCard.Hide();
                _needs.BuyCard.ShowMenu();
            }});
    On(State::CardDealerPostAnimationClear, {.Enter = [this] {
           _needs.Services.Main.SetActiveViews({&_needs.BuyCard, &_needs.ResourceBars});
       }});
    needs.EntryIntent.Subscribe(this, [this](CardDealerEntryIntentEnum intent) { _entryIntent = intent; });
    needs.Refresh.Subscribe(this, [this] {
        if (!IsOn() || _needs.Services.Tutorial.IsInTutorial()) return;
        ReadDealer().Catch(Visit(), [](const std::exception& error) {
            Log::Exception(error, "CardDealerStateMachine - Her prices cannot be read again");
        });
    });
}

void CardDealerStateMachine::OnEntered() {
    _needs.Loading.Create(loadingTask);
    _needs.ResourceBars.SetWoodBarIsActive(false);
    _needs.ResourceBars.SetStoneBarIsActive(false);
    _needs.Greeting.BeginVisit();
    WelcomeWithMusic();
    const Promise<> ready =
        All({_needs.Stage.Initialize(),
             _needs.Services.Tutorial.IsInTutorial() ? Promise<>::Resolved() : ReadDealer()});
    ready.Progress(Visit(),
                   [this](float progress) { _needs.Loading.ReportProgress(loadingTask, progress * 0.98f); });
    ready
        .Then(Visit(),
              [this] {
                  _needs.Loading.ReportProgress(loadingTask, 1);
                  OpenFirstScreen();
              })
        .Catch(Visit(), [this](const std::exception& error) {
            Log::Exception(error, "CardDealerStateMachine.Init_Enter()");
            _needs.Travel.ToMap();
        });
}

void CardDealerStateMachine::OpenWantedScreen() {
    const auto intent = std::exchange(_entryIntent, CardDealerEntryIntentEnum::Default);
    _needs.Signal.Fire(intent == CardDealerEntryIntentEnum::GoToBaseSkinShop ? State::InAppPurchaseShop
                                                                             : State::BuyCard);
}

void CardDealerStateMachine::OnLeft() {
    _needs.Loading.ReportProgress(loadingTask, 1);
    _needs.ResourceBars.SetWoodBarIsActive(true);
    _needs.ResourceBars.SetStoneBarIsActive(true);
    _needs.Greeting.BeginVisit();
    _needs.Expiration.Stop();
    _needs.BuyCard.Leave();
}

Promise<> CardDealerStateMachine::ReadDealer() {
    return _needs.Dealer.GetCardDealer().Then(Visit(), [this](const Ref<CardDealerRetrieve>& dealer) {
        _needs.BuyCard.Setup(*dealer);
        if (dealer->BuildingExpiresAt) _needs.Expiration.SetupExpireTimer(*dealer->BuildingExpiresAt);
    });
}

// Her bell first, then her tune.
void CardDealerStateMachine::WelcomeWithMusic() {
    ModuleServices& all = _needs.Services;
    all.Timers.While(Visit(), [this] { return _needs.Loading.IsActive(); })
        .Then(Visit(), [&all] { return all.Sounds.SoundsEffects(); })
        .Then(Visit(),
              [&all](const Ref<SoundsEffects>& effects) {
                  all.SoundService.StopMusic();
                  return all.SoundService.PlayEffect(effects->EnterCardDealerShopSound);
              })
        .Then(Visit(), [this, &all](const Sound& bell) { return all.Timers.Wait(Visit(), bell.ClipLength); })
        .Then(Visit(), [&all] { return all.Sounds.SoundsMusic(); })
        .Then(Visit(),
              [&all](const Ref<SoundsMusic>& music) {
                  return all.SoundService.SetConsecutiveMusic(music->CardDealerIntroMusic,
                                                              music->CardDealerMusicLoop);
              })
        .Catch(Visit(), [](const std::exception& error) {
            Log::Trace(FullText(error), "CardDealerStateMachine.Init_Enter");
        });
}

} // namespace Palvo
