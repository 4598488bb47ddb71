#include "modules/tutorial/TutorialService.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/tutorial/TutorialMedia.h"
#include "modules/tutorial/TutorialViewModel.h"
#include "modules/tutorial/flows/AssetBundleTutorialProvider.h"
#include "modules/tutorial/flows/TutorialFlow.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/permissions/IPermissionService.h"
#include "screens/player/NameRefusals.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/player/ITutorialInfoService.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr size_t smallestArmy = 10;

QColor Shown(const std::optional<Color>& color) {
    const auto [r, g, b, a] = color.value_or(Color::Black());
    const auto share = [](float value) { return std::clamp(value, 0.f, 1.f); };
    return QColor::fromRgbF(share(r), share(g), share(b), share(a));
}

} // namespace

Promise<> TutorialService::StartTutorial(const std::string& tutorialFlowId, uint32_t curTutorialStage) {
    return _needs.Flows.FindFlow(tutorialFlowId)
        .Then(this, [this, curTutorialStage](const Ref<TutorialFlow>& flow) {
            _isInTutorial = false;
            if (curTutorialStage == 0) AttributionEvents::Log("TutorialStart");
            if (curTutorialStage == flow->FinalStage())
                throw Error("Tutorial flow with id " + flow->Identifier() + " has been completed");
            if (!flow->SetStage(curTutorialStage))
                throw Error("Tutorial flow with id " + flow->Identifier() + " does not contain stage " +
                            std::to_string(curTutorialStage));
            _isInTutorial = true;
            _flow = flow;
            StartStage();
        });
}

// A quick player may have gone to another module before they were asked to: what leads there is done.
void TutorialService::FollowPlayer(GameState before) {
    const GameState now = _needs.GameState.CurrentState();
    if (_flow->Current()->MainGameState() != before || now == before) return;
    Ref<TutorialStage> next = _flow->Current();
    while (next && next->MainGameState() == before) {
        const std::vector<StageTrigger> ways = next->EndingTriggers();
        next = ways.size() == 1 ? _flow->Find(NextStagesOf(ways[0])[0]) : nullptr;
    }
    if (next && next->MainGameState() == now) _flow->SetStage(next->Number());
}

// The great hall may have grown since an old checkpoint led the player back to what they had done.
bool TutorialService::IsOutgrown() const {
    const Promise<uint32_t> greatHall = _needs.GreatHall->GetGreatHallLevel();
    return greatHall.IsResolved() && greatHall.Value() >= GreatHallPastTutorials &&
           _flow->IsCurrentBeforeStageId(_flow->WonBattleStage());
}

void TutorialService::StartStage() {
    _stage = _flow->Current();
    RaiseLogged("TutorialService.CurrentStage.Set() OnTutorialCurrentStageChanged failed to invoke!",
                OnTutorialCurrentStageChanged);
    const Ref<TutorialStage> stage = _stage;
    Log::Trace("Handling stage: " + std::to_string(stage->Number()) +
                   ", State: " + ToString(stage->MainGameState()),
               "Tutorial Handling for tutorial " + _flow->Identifier());
    if (_needs.GameState.CurrentState() != stage->MainGameState()) _needs.Travel.Lead(stage->MainGameState());
    if (stage->IsCheckpoint()) SaveCheckpoint(stage->Number());
    if (!stage->StageEventId().empty()) AttributionEvents::Log(stage->StageEventId());
    Arm(stage->EndingTriggers());
    if (_stage != stage) return; // it is over already
    std::visit([this](const auto& content) { Present(content); }, stage->Content());
}

void TutorialService::Arm(const std::vector<StageTrigger>& triggers) {
    const WaitForTimeStageTrigger* first = nullptr;
    for (const StageTrigger& trigger : triggers)
        if (const auto* timed = std::get_if<WaitForTimeStageTrigger>(&trigger))
            if (!first || timed->AmountOfSeconds < first->AmountOfSeconds) first = timed;
    if (first)
        _needs.Timers.Wait(&_visit, first->AmountOfSeconds).Then(&_visit, [this, next = first->NextStage] {
            EndStage(next);
        });
    for (const StageTrigger& trigger : triggers)
        if (const auto* counted = std::get_if<HasTenTroopsStageTrigger>(&trigger))
            return void(_needs.Army->GetAvailableBarrackUnits()
                            .Then(&_visit, [](const auto& units) { return units.size() >= smallestArmy; })
                            .Catch(&_visit,
                                   [](const std::exception& error) {
                                       Log::Exception(error, "TutorialService - the army cannot be counted");
                                       return false;
                                   })
                            .Then(&_visit, [this, ways = *counted](bool isEnough) {
                                EndStage(isEnough ? ways._isTrueNextStage : ways._isFalseNextStage);
                            }));
}

void TutorialService::EndStage(Stage next) {
    _visit.Renew();
    const auto* story = std::get_if<StoryTutorialStage>(&_stage->Content());
    const bool isHint = story && !story->_extraEndingTriggers.empty(); // which stays over the next stage
    if (story && !isHint) TurnAllPages();
    if (_flow->SetStage(next)) {
        FollowPlayer(_stage->MainGameState());
        if (_flow->Current()->IsCheckpoint() && IsOutgrown()) _flow->SetStage(_flow->LastShownStage());
        return StartStage();
    }
    if (next != _flow->FinalStage())
        Log::Exception("There is no stage " + std::to_string(next), "TutorialService.MoveToNextStage");
    EndTutorial();
}

void TutorialService::EndTutorial() {
    SaveCheckpoint(_flow->FinalStage());
    _needs.Media.Hide();
    _isInTutorial = false;
    RaiseLogged("TutorialService.EndTutorial() - OnTutorialFinished failed to invoke!", OnTutorialFinished);
    AttributionEvents::Log("TutorialEnd");
}

void TutorialService::SaveCheckpoint(Stage stage) {
    _needs.Info.UpdateCheckpoint(stage).Catch(this, [](const std::exception& error) {
        Log::Exception(error.what(), "Failed to update tutorial checkpoint");
    });
}

// Story

void TutorialService::Present(const StoryTutorialStage& story) {
    const StoryBackgroundPage background = story.Background.value_or(StoryBackgroundPage());
    if (!_needs.Media.ShowBackground(background.BackgroundImage)) {
        _needs.Media.Hide();
        _needs.Overlay.SetBackgroundImage("");
    }
    _needs.Media.PlayMusic(background.MusicToPlay);
    _needs.Media.PlayEffect(background.SoundEffectToPlay);

    // A hint that nobody has turned belongs to the past.
    _pages.Renew();
    TurnAllPages();
    std::vector<CharacterTextPage> pages;
    for (const StoryTextPage& page : story.PagesToShow)
        pages.push_back({page.Position, page.LeftCharacterActive, page.LeftCharacterPortrait,
                         page.RightCharacterActive, page.RightCharacterPortrait, page.RightCharacterSpeaking,
                         page.Text, page.FullScreenPress, [this, page] {
                             _needs.Media.PlayEffect(page.SoundToPlayOnEnter);
                             _needs.Media.PlayMusic(page.MusicToPlayOnEnter);
                             if (!page.StoryTextPageEventId.empty())
                                 AttributionEvents::Log(page.StoryTextPageEventId);
                         }});
    const Promise<> read;
    read.Then(&_visit, [this, next = story._defaultNextStage] { EndStage(next); });
    _needs.Timers.Wait(&_pages, story.DelayTextTime).Then(&_pages, [this, pages, read] {
        _needs.Dialogs.ShowCharacterText(pages)
            .Catch(&_pages, [](const std::exception&) {})
            .Then(&_pages, [read] { read.Resolve(); });
    });
}

void TutorialService::TurnAllPages() {
    for (bool hasMore = true; hasMore;) {
        const Promise<> turned = _needs.Dialogs.ShowNextCharacterText();
        turned.Catch(this, [](const std::exception&) {}); // there was none
        hasMore = turned.IsResolved();
    }
}

// Steps of the modules

void TutorialService::Present(const ChangeStateTutorialStage& change) {
    _wantedSubState = change.NextLocalGameState;
    const auto watcher = std::make_shared<TutorialWantSubStateWatcher>();
    OnTutorialWantsSubState.Raise(watcher);
    _needs.Media.Hide();
    _needs.Timers.Until(&_visit, [watcher] { return watcher->IsDoneChangingToWantedState(); })
        .Then(&_visit, [this, next = change._defaultNextStage] { EndStage(next); });
}

// Questions

void TutorialService::Present(const AskForPermissionTutorialStage& question) {
    const PermissionType permission = question.PermissionToAskFor;
    const auto answer = [this, question](bool isGranted) {
        EndStage(isGranted ? question._stageOnAccept : question._stageOnDecline);
    };
    if (_needs.Permissions.HasPermission(permission)) return answer(true);
    if (!_needs.Permissions.CanRequestPermission(permission)) return answer(false);
    _needs.Permissions.RequestPermission(permission)
        .Catch(&_visit, [](const std::exception&) { return false; })
        .Then(&_visit, answer);
}

Promise<std::vector<std::string>> TutorialService::TextsOf(const std::vector<std::string>& keys) {
    return _needs.Texts.GetText(keys).Catch(&_visit, [keys](const std::exception& error) {
        std::string all;
        for (const std::string& key : keys) all += (all.empty() ? "" : ", ") + key;
        Log::Exception(error.what(), "Couldnt get keys in text provider: " + all);
        return keys;
    });
}

void TutorialService::Decline(const std::optional<uint32_t>& stage) {
    if (stage) return EndStage(*stage);
    _needs.Timers.Wait(&_visit, 0).Then(&_visit, [this] { EndStage(_stage->Number()); });
}

void TutorialService::Present(const PopupDialogTutorialStage& question) {
    if (!_needs.Media.ShowBackground(question.Background)) _needs.Media.Hide();
    _needs.Overlay.SetCenterText("");
    const bool isDecision = question._stageOnDecline.has_value();
    const std::string &accept = question.PopupDialogAcceptButtonKey,
                      &decline = question.PopupDialogDeclineButtonKey;
    const bool hasButtons = !accept.empty() && !(isDecision && decline.empty());
    const bool hasTitle = !question.PopupDialogTitleKey.empty();
    std::vector<std::string> keys;
    if (hasTitle) keys.push_back(question.PopupDialogTitleKey);
    keys.push_back(question.PopupDialogMessageKey);
    if (hasButtons) keys.push_back(accept);
    if (hasButtons && isDecision) keys.push_back(decline);

    TextsOf(keys)
        .Then(&_visit,
              [=, this](const std::vector<std::string>& texts) {
                  const std::string title = hasTitle ? texts[0] : "", &message = texts[hasTitle ? 1 : 0];
                  if (!hasButtons) return _needs.Dialogs.DisplayAlert(title, message, isDecision, false);
                  const std::string* buttons = &message + 1;
                  if (isDecision)
                      return _needs.Dialogs.DisplayAlert(title, message, buttons[0], buttons[1], false);
                  return _needs.Dialogs.DisplayAlert(title, message, buttons[0], false).Then(&_visit, [] {
                      return true;
                  });
              })
        .Then(
            &_visit,
            [this, question](bool isAccepted) {
                isAccepted ? EndStage(question._stageOnAccept) : Decline(question._stageOnDecline);
            },
            [this, question](const std::exception&) { Decline(question._stageOnDecline); });
}

void TutorialService::Present(const InputTextDialogTutorialStage& question) {
    if (!_needs.Media.ShowBackground(question.Background)) _needs.Media.Hide();
    _needs.Overlay.SetCenterText("");
    const bool hasTitle = !question.InputTextDialogTitleKey.empty();
    const bool hasPlaceholder = !question.InputTextDialogPlaceholderKey.empty();
    std::vector<std::string> keys;
    if (hasTitle) keys.push_back(question.InputTextDialogTitleKey);
    keys.push_back(question.InputTextDialogMessageKey);
    if (hasPlaceholder) keys.push_back(question.InputTextDialogPlaceholderKey);

    const auto answer = [this, question](bool isNamed) {
        isNamed ? EndStage(question._stageOnAccept) : Decline(question._stageOnDecline);
    };
    TextsOf(keys)
        .Then(&_visit,
              [=, this](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.ShowInputFieldAlert(hasTitle ? texts.front() : "",
                                                            texts[hasTitle ? 1 : 0],
                                                            hasPlaceholder ? texts.back() : "", false, false,
                                                            TextInputType::Alphanumeric, LongestUserName, "");
              })
        .Then(
            &_visit,
            [this, answer](const std::string& name) { name.empty() ? answer(false) : Rename(name, answer); },
            [answer](const std::exception&) { answer(false); });
}

void TutorialService::Rename(const std::string& name, const std::function<void(bool)>& answer) {
    _needs.Overlay.SetShowLoadingIcon(true);
    const Promise<> renamed = _needs.Profile.SetNickname(name);
    _needs.Navigator.KeepUntil(renamed);
    renamed.Finally(this, [this] { _needs.Overlay.SetShowLoadingIcon(false); })
        .Then(
            &_visit, [answer] { answer(true); },
            [this, name, answer](const std::exception_ptr& error) {
                // Whoever has chosen a name before would have to pay for another.
                const ApiResponseException* refusal = RefusalIn(error);
                if (refusal &&
                    refusal->ApiErrorType == ErrorTypeEnum::InsufficientResourcesForNameChangeException)
                    return answer(true);
                _needs.Refusals.Explain(error, name).Then(&_visit, [answer] { answer(false); });
            });
}

// Texts

void TutorialService::Present(const TextWithBackgroundTutorialStage& text) {
    if (!_needs.Media.ShowBackground(text.BackgroundImage)) _needs.Media.HideAll();
    if (!text.CenterText.empty()) {
        _needs.Overlay.SetCenterText(QString::fromStdString(text.CenterText));
        _needs.Overlay.SetTextColor(Shown(text.TextColor));
        _needs.Overlay.SetOutlineColor(Shown(text.OutlineColor));
        _needs.Overlay.SetIsActive(true);
    }
    const auto isOwn = [](const StageTrigger& trigger) {
        return std::holds_alternative<WaitForStageFinishedStageTrigger>(trigger);
    };
    if (!std::ranges::all_of(text.EndingTriggers, isOwn)) return;
    Log::Exception("Nothing ends stage " + std::to_string(_stage->Number()), "TutorialService");
    _needs.Timers.Wait(&_visit, 0).Then(&_visit, [this, next = NextStagesOf(text.EndingTriggers[0])[0]] {
        EndStage(next);
    });
}

} // namespace Palvo
