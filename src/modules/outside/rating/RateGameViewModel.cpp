#include "modules/outside/rating/RateGameViewModel.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inventory/LootCrates.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ISettings.h"
#include "modules/outside/rating/IRateService.h"
#include "protocol/enumerations/Items.h"
#include "screens/Navigator.h"
#include "stores/inventory/Gains.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

const TimeSpan UntilNextQuestion = TimeSpan::FromDays(7);
const char* const HighRating =
    "We are glad you are enjoying your experience. Leave us some feedback for a reward "
    "of 30 runes and let us know what you think!";
const char* const LowRating = "We are sorry to hear that! What could we do better?";

} // namespace

void RateGameViewModel::OnOpened() {
    _needs.Settings.SetRateGameAtTime(PalvoTime::UtcNow() + UntilNextQuestion);
    AttributionEvents::Log("RateGameShown");
}

void RateGameViewModel::OnStarPressed(int amount) {
    if (GetCanInteract()) SetAmountOfStars(amount);
}

void RateGameViewModel::OnLaterButtonPressed() {
    if (!GetCanInteract()) return;
    Finish();
    AttributionEvents::Log("RateGameLater");
}

void RateGameViewModel::OnSubmitButtonPressed() {
    if (!GetCanInteract() || GetAmountOfStars() <= 0) return;
    if (GetAmountOfStars() > 2) {
        GetTextOr(_needs.Texts, this, "RateGameView.HighRating", HighRating)
            .Then(this, [this](const std::string& message) { AskForFeedback(message); });
        AttributionEvents::Log("RateGameHigh");
    } else {
        GetTextOr(_needs.Texts, this, "RateGameView.LowRating", LowRating)
            .Then(this,
                  [this](const std::string& message) {
                      return _needs.Dialogs.DisplayAlert("", message, false, false);
                  })
            .Then(this, [this] { Finish(); });
        AttributionEvents::Log("RateGameLow");
    }
}

void RateGameViewModel::AskForFeedback(const std::string& message) {
    GetTextsOr(_needs.Texts, this, {"later", "feedback"}, {"Later", "Feedback"})
        .Then(this,
              [this, message](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert("", message, texts[1], texts[0], false);
              })
        .Then(this, [this](bool isWilling) { isWilling ? Reward() : Finish(); });
}

// The store opens whether or not the gift has arrived, but not before the player could read of it.
void RateGameViewModel::Reward() {
    SetCanInteract(false);
    const Promise<> gift =
        RunForGains(
            this, _needs.Inventory, _gifts, "feedback",
            [this] { return _needs.Api.Gifts.Put(GiftTypeEnum::FeedbackReward); },
            [](const GeneratedLootCrateItem& gains) { return CountOf(gains, ItemTypeEnum::Rune) > 0; })
            .Catch(this, [this](const std::exception_ptr& error) {
                _needs.Notices.ShowFailure(error, "GiftNotGiven",
                                           "You could not be given the runes this time.", 2.5f);
                return _needs.Timers.Wait(this, 2.5f);
            });
    All({gift, _needs.Timers.Wait(this, 1)}).Then(this, [this, here = _needs.Navigator.Here()] {
        SetCanInteract(true);
        if (here.IsLeft()) return;
        AttributionEvents::Log("RateGameFeedback");
        _needs.Rating.RateApp();
        Finish();
    });
}

void RateGameViewModel::Finish() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_RateGameViewModel.cpp"
