/*
 * Shows one selected charm and starts its research. Show copies the record into properties at
 * once, then fills in inventory, texts and the running research as each answer arrives; ShowActive
 * comes last in that chain and decides on the requirement text. The same path runs again when a
 * research completes or the list changes. Starting checks the building, the running research and
 * the scrolls in turn, and both outcomes lead back to the charm tree.
 */
#include "modules/base/screens/charmory/CharmInfoViewModel.h"

#include "api/records/army/Army.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IPushNotificationService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/charmory/Charmory.h"
#include "modules/base/screens/charmory/CharmoryViewModel.h"
#include "stores/Lists.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/ILabResearchService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

namespace Palvo {

CharmInfoViewModel::CharmInfoViewModel(const Needs& needs) : _needs(needs) {
    needs.Selected.Subscribe(this, &CharmInfoViewModel::Show);
    // Fetches the record afresh, since the one held may still lack its new completion time. Before
    // the first selection there is nothing to renew.
    const auto showAnew = [this] {
        if (!_research) return;
        _needs.Researches.GetResearchStat(_research->ResearchType)
            .Then(this, [this](const Ref<ResearchStat>& now) { Show(now); });
    };
    needs.Completed.Subscribe(this, showAnew);
    needs.Researches.OnResearchesChanged.Subscribe(this, showAnew);
    // The flag follows the service and not this view, so it holds whichever charm is being
    // started.
    needs.Researches.Starts.Show(this, [this](bool isUnderWay) { SetIsStarting(isUnderWay); });
}

void CharmInfoViewModel::Show(const Ref<ResearchStat>& research) {
    // Answers still awaited for the charm shown before belong to the old scope and must not
    // overwrite the new one's properties.
    _shown.Renew();
    _research = research;
    SetResearchType(int(research->ResearchType));
    SetCost(research->ItemCost.empty() ? 0 : int(research->ItemCost.front().Count));
    SetResearchTime(research->BuildTime.TotalSeconds());
    // This and the two flags below must be set before ShowActive, whose getters combine them.
    SetIsLockedByLabLevel(IsLockedByCharmory(_needs.BaseProvider, research->LabLevelRequired));
    SetIsResearched(research->AvailableAt && *research->AvailableAt <= PalvoTime::UtcNow());
    SetIsPrevResearchComplete(research->IsPreviousTierUnlocked);
    _needs.Inventory.GetInventoryItems().Then(&_shown, [this](const std::vector<InventoryItem>& items) {
        const InventoryItem* scrolls =
            FindBy(items, &InventoryItem::ItemType, InventoryItemTypeEnum::TrainingScroll);
        // No entry in the inventory means no scrolls. With 30 scrolls and a cost of 40, CanAfford
        // becomes false; with 40 it is true.
        SetTrainingScrollInventory(scrolls ? int(scrolls->Count) : 0);
        SetCanAfford(GetTrainingScrollInventory() >= GetCost());
        OnPropertyChanged("CanStartResearch");
    });
    ShowTexts();
    // If the question fails, the charm is shown as if nothing were being researched.
    _needs.Researches.GetActiveResearch()
        .Catch(&_shown, [](const std::exception&) { return Ref<ResearchStat>(); })
        .Then(&_shown, [this](const Ref<ResearchStat>& active) { ShowActive(active); });
}

// Falls back to the enumerator's name when no text is found. It serves both the shown charm and
// the parents named in a requirement.
Promise<std::string> CharmInfoViewModel::NameOf(int32_t research) {
    return GetTextOr(_needs.Texts, this, "Research." + std::to_string(research),
                     ToString(ResearchTypeEnum(research)));
}

void CharmInfoViewModel::ShowTexts() {
    NameOf(GetResearchType()).Then(&_shown, [this](const std::string& name) {
        SetResearchName(QString::fromStdString(name));
    });
    GetTextOr(_needs.Texts, &_shown, "Research." + std::to_string(GetResearchType()) + ".Description", "")
        .Then(&_shown,
              [this](const std::string& text) { SetResearchDescription(QString::fromStdString(text)); });
}

// A null record means that nothing runs. The first flag must be set before the second, because it
// guards the access to active there.
void CharmInfoViewModel::ShowActive(const Ref<ResearchStat>& active) {
    SetIsAnyResearchRunning(active && active->AvailableAt && *active->AvailableAt >= PalvoTime::UtcNow());
    SetIsSelectedResearchRunning(GetIsAnyResearchRunning() &&
                                 active->ResearchType == _research->ResearchType);
    for (const char* name : {"CanStartResearch", "ShouldShowResearchButton", "HasRequirement", "SecondsLeft"})
        OnPropertyChanged(name);
    // Must follow the flags above, as they decide both whether there is a requirement and which
    // one is named.
    if (GetHasRequirement()) ShowRequirement();
}

double CharmInfoViewModel::GetSecondsLeft() const {
    return GetIsSelectedResearchRunning() && _research->AvailableAt
               ? (*_research->AvailableAt - PalvoTime::UtcNow()).TotalSeconds()
               : 0;
}
// Says nothing of the Charmory's level or of another running research; those two hide the button
// through ShouldShowResearchButton.
bool CharmInfoViewModel::GetCanStartResearch() const {
    return GetCanAfford() && GetIsPrevResearchComplete() && !GetIsResearched();
}
bool CharmInfoViewModel::GetShouldShowResearchButton() const {
    return GetIsPrevResearchComplete() && !GetIsResearched() && !GetIsLockedByLabLevel() &&
           !GetIsAnyResearchRunning();
}
// A charm already learned or being learned needs no explanation. Otherwise one obstacle is enough:
// a locked earlier tier, too low a Charmory or another research under way.
bool CharmInfoViewModel::GetHasRequirement() const {
    return !GetIsResearched() && !GetIsSelectedResearchRunning() &&
           (!GetIsPrevResearchComplete() || GetIsLockedByLabLevel() || GetIsAnyResearchRunning());
}

// Several obstacles may hold at once, but one is named: first the running research, then the
// Charmory's level, then the prior charm.
void CharmInfoViewModel::ShowRequirement() {
    const auto show = [this](const TextWithArgs& key, const std::string& builtIn) {
        GetTextOr(_needs.Texts, &_shown, key, builtIn).Then(&_shown, [this](const std::string& text) {
            SetRequirementText(QString::fromStdString(text));
        });
    };
    if (GetIsAnyResearchRunning())
        return show({"Charmory.WaitForResearch"}, "Requires Active Research to Complete");
    if (GetIsLockedByLabLevel()) {
        const std::string level = std::to_string(_research->LabLevelRequired);
        return show({"Charmory.LvlRequirement", {level}},
                    "Requires Building Upgrade: \nCharmory Lvl " + level);
    }
    // Reached when neither of the other obstacles holds, so the prior charm is what is missing.
    std::vector<Promise<std::string>> names;
    for (const ResearchTypeEnum parent : _research->ParentResearches)
        names.push_back(NameOf(int32_t(parent)));
    // The names arrive after this method may have returned, so show is captured by copy. Two
    // parents are joined by OR, as in "A OR B"; with another number the first is named, or an
    // empty name if there is none.
    All(names).Then(&_shown, [show](const std::vector<std::string>& parents) {
        if (parents.size() == 2)
            return show({"Charmory.ResearchRequirementMulti", parents},
                        "Requires Prior Charm:\n" + parents[0] + " OR " + parents[1]);
        const std::string parent = parents.empty() ? "" : parents.front();
        show({"Charmory.ResearchRequirement", {parent}}, "Requires Prior Charm:\n" + parent);
    });
}

void CharmInfoViewModel::OnExitButtonPressed() { _needs.StateSignal.Fire(BaseViewState::Charmory); }

void CharmInfoViewModel::OnStartResearchButtonPressed() {
    // A second press while the request is under way is dropped, so it does not send another.
    if (GetIsStarting()) return;
    const Ref<ParcelBuilding> charmory = FindCharmory(_needs.BaseProvider);
    if (charmory && charmory->IsUpgrading())
        return _needs.Notices.Show("Charmory.Error.BuildingUpgrading",
                                   "Upgrade in progress! You must wait for the Charmory to finish upgrading "
                                   "before researching this charm.");
    // Asked again at the press, since the flags from ShowActive may have aged while the screen
    // stood open. A failed answer counts as nothing running and leaves the decision to the server.
    _needs.Researches.GetActiveResearch()
        .Catch(&_shown, [](const std::exception&) { return Ref<ResearchStat>(); })
        .Then(&_shown, [this](const Ref<ResearchStat>& active) {
            if (active && active->AvailableAt && *active->AvailableAt > PalvoTime::UtcNow())
                return _needs.Notices.Show("Charmory.Error.ResearchInProgress",
                                           "The Charmorist is occupied! You must wait for the current charm "
                                           "to finish before researching this charm.");
            if (GetCanAfford()) return StartResearch();
            // A record without a cost still needs an item for the notice, so training scrolls
            // stand in.
            const auto item = _research->ItemCost.empty() ? InventoryItemTypeEnum::TrainingScroll
                                                          : _research->ItemCost.front().ItemType;
            _needs.Notices.ShowItem("NeedMore", "Need more {0}!", ItemTypeEnum(item));
        });
}

void CharmInfoViewModel::StartResearch() {
    // Copied now, because _research may point to another charm when the server answers.
    const TimeSpan time = _research->BuildTime;
    const PlayerPlace here =
        _needs.StateSignal.Here(); // this charm: the player may look at another one by then
    // Bound to this object and not to _shown, so that looking at another charm does not lose the
    // notification or the error.
    _needs.Researches.StartResearch(_research->ResearchType)
        .Then(
            this,
            [this, time, here] {
                _needs.StateSignal.FireFrom(here, BaseViewState::Charmory);
                // Scheduled after the server has agreed, so a refused start leaves no notification
                // behind. The delay is the full build time: 3600 seconds give a notice one hour
                // from the answer.
                _needs.Push.CreateLocalPushNotification(
                    LocalPushNotificationType::CharmoryResearchCompletePushNotification, time);
            },
            [this, here](const std::exception_ptr& error) {
                Log::Exception(error, "CharmInfoViewModel.OnStartResearchButtonPressed()");
                _needs.StateSignal.FireFrom(here, BaseViewState::Charmory);
                _needs.Notices.ShowReason(error);
            });
}

} // namespace Palvo

#include "moc_CharmInfoViewModel.cpp"
