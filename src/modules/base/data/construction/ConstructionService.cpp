/*
 * Keeps count of the constructions that occupy a builder and compares it with a maximum that the
 * derived classes set. Events of the base and a wait for the next finish both lead to Recount,
 * which also wakes or puts to sleep the builder's huts on show. When no builder is free,
 * NotEnoughBuildersPopup offers to get another or to finish what is running, and leaves both to
 * virtual steps of the derived class.
 */
#include "modules/base/data/construction/ConstructionService.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "stores/base/IBaseProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"
#include "ui/dialogs/ActionSheetButtons.h"

#include <algorithm>
#include <limits>

namespace Palvo {
namespace {

// A wall is up at once.
bool KeepsBuilder(const ParcelBuilding& building) {
    // Looked up for the building's current level. A time of zero keeps no builder; a level without
    // an entry does, until the building is done.
    const TimeSpan* time = building.BuildWaitTime.Find(building.BuildingLevel);
    return !building.IsDoneBuilding() && !(time && *time <= TimeSpan());
}

} // namespace

ConstructionService::ConstructionService(IBaseProvider& baseProvider, Lazy<IBaseViewer> baseViewer,
                                         IDialogService& dialogService, ITextProvider& textProvider,
                                         ErrorNotices& notices, PromiseTimerRunner& timers)
    : _baseProvider(baseProvider), _dialogService(dialogService), _textProvider(textProvider),
      _notices(notices), _timers(timers), _baseViewer(std::move(baseViewer)) {
    baseProvider.OnBaseLoaded.Subscribe(this, [this] {
        _currentConstructionCount = std::numeric_limits<uint32_t>::max(); // so that its huts are set
        Recount();
    });
    // Each of these can change the count or the next finish. The call is virtual, so a derived
    // class can bring its maximum up to date first.
    for (auto* changed : {&baseProvider.OnBuildingAdded, &baseProvider.OnBuildingUpgraded,
                          &baseProvider.OnBuildingUpdated, &baseProvider.OnBuildingAppliedRunes})
        changed->Subscribe(this, [this] { Recount(); });
}

// Counting

Ref<ParcelBuilding> ConstructionService::FirstToFinish() const {
    // Buildings whose time is still DateTime::MaxValue() have no known finish and are passed over.
    // Of two that end at 12:05 and 12:03 the second is returned; with none left the result is
    // null.
    Ref<ParcelBuilding> first;
    if (const Ref<IBase> base = _baseProvider.LoadedBase())
        for (const auto& [cell, building] : base->ParcelBuildings)
            if (!building->IsDoneBuilding() && building->BuildingAvailableAt != DateTime::MaxValue() &&
                (!first || building->BuildingAvailableAt < first->BuildingAvailableAt))
                first = building;
    return first;
}

void ConstructionService::Recount() {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    if (!base) return; // it is being loaded, and announced then
    const auto count = uint32_t(std::ranges::count_if(
        base->ParcelBuildings, [](const auto& entry) { return KeepsBuilder(*entry.second); }));
    // Renewed with every count, so that the wait below belongs to this count and earlier ones do
    // not pile up.
    _untilFinished.Renew();
    // Stands before the early return, because the next building to finish can change while the
    // count stays equal. When it is done, Recount runs again and waits for the one after it.
    if (const Ref<ParcelBuilding> first = FirstToFinish())
        _timers.Until(&_untilFinished, [first] { return first->IsDoneBuilding(); })
            .Then(&_untilFinished, [this] { Recount(); });
    if (count == _currentConstructionCount) return;
    _currentConstructionCount = count;
    SetBuilderHutSleepAnimations();
}

void ConstructionService::SetBuilderHutSleepAnimations() {
    std::vector<IBaseBuildingController*> huts = _baseViewer->BaseBuildingControllers();
    _untilShown.Renew();
    // The list holds the controllers of all buildings at this point. Empty means that the view is
    // not there yet, so the method waits and then calls itself again. A view without huts does not
    // wait.
    if (huts.empty()) {
        _timers.Until(&_untilShown, [this] { return !_baseViewer->BaseBuildingControllers().empty(); })
            .Then(&_untilShown, [this] { SetBuilderHutSleepAnimations(); });
        return;
    }
    std::erase_if(huts, [](IBaseBuildingController* controller) {
        return controller->ParcelBuilding()->ParcelBuildingType != ParcelBuildingTypeEnum::BuilderHut;
    });
    // Sorting by grid position gives each hut the same index every time, whatever order the viewer
    // returns, so the same huts stay awake.
    std::ranges::sort(huts, {}, [](IBaseBuildingController* controller) {
        return GridPosition(controller->ParcelBuilding()->GridPos());
    });
    // The animations are for show only: an exception is logged and does not stop the counting that
    // led here.
    try {
        for (size_t i = 0; i < huts.size(); ++i) {
            auto* hut = dynamic_cast<IBuilderHutBuildingController*>(huts[i]);
            if (!hut) continue;
            // With three huts and one construction, hut 0 is awake and huts 1 and 2 sleep.
            if (i < _currentConstructionCount)
                hut->StopSleepAnimation();
            else
                hut->StartSleepAnimation();
        }
    } catch (...) {
        Log::Exception(std::current_exception(),
                       "BuilderHutConstructionService.SetBuilderHutSleepAnimations() "
                       "Failed in allBuilderHuts iteration");
    }
}

// Asking

bool ConstructionService::CanConstruct(ParcelBuildingTypeEnum) {
    Recount(); // a building may have been finished, or a finish refused, without anybody's word
    return _currentConstructionCount < _maxConstructionCount;
}

Promise<NotEnoughBuildersPopupResult>
ConstructionService::NotEnoughBuildersPopup(ParcelBuildingTypeEnum parcelBuildingType, bool isNew) {
    // Time may have passed since the caller was refused, so the count is taken afresh. If a
    // builder is free by now, the result is Canceled and nothing is asked.
    Recount();
    if (_maxConstructionCount == 0)
        _notices.Show("NotEnoughBuilders.MustBuildBuilderHut", "You must first build a builder hut!");
    if (_maxConstructionCount == 0 || _currentConstructionCount < _maxConstructionCount)
        return Promise<Result>::Resolved(Result::Canceled);

    // May run straight away or much later from a button, so it counts again instead of relying on
    // the check above.
    const auto finish = [this] {
        Recount();
        // Something is being built, but no finish time is known yet, so there is nothing to work
        // out a price or a speed-up from.
        if (_currentConstructionCount > 0 && !FirstToFinish()) {
            _notices.Show("NotEnoughBuilders.JustBegun",
                          "The builder is just beginning. Ask again in a moment!");
            return Promise<Result>::Resolved(Result::Canceled);
        }
        // A refusal and a failure both end as Canceled, so callers need not handle a rejection
        // from here.
        return FinishConstruction().Catch(this, [](const std::exception&) { return Result::Canceled; });
    };
    if (!CanGetBuilder(parcelBuildingType, isNew)) return finish();
    // Settled by whichever comes first: a button's action, the closing of the sheet or an error.
    const Promise<Result> result;
    // The keys and the built-in texts stand in the same order, and the code below picks them by
    // index: 0 is the title, 1 to 3 the buttons, 4 and 5 the lines that explain the first two.
    GetTextsOr(_textProvider, this,
               {"NotEnoughBuilders.Title", "Builder", "Runes", "Cancel", "NotEnoughBuilders.BuilderLine",
                "NotEnoughBuilders.RunesLine"},
               {"Not Enough Builders! Hire Additional Builder or use Runes to complete construction",
                "Builder", "Runes", "Cancel", "Hire one more, who can work at once.",
                "Finish what is being built right now."})
        .Then(this,
              [this, finish, result](const std::vector<std::string>& texts) {
                  const auto getBuilder = [this, result] {
                      GetBuilder();
                      result.Resolve(Result::BuilderHutBuildMenu);
                  };
                  return _dialogService.DisplayActionSheet(
                      texts[0], "",
                      {std::make_shared<ExplainedButton>(getBuilder, texts[1], "gear-hammer", texts[4]),
                       std::make_shared<ExplainedButton>([finish, result] { result.Follow(finish()); },
                                                         texts[2], "rune-stone", texts[5]),
                       std::make_shared<CancelButton>(texts[3])});
              })
        .Then(
            this,
            [result](DialogActionType end) {
                // Custom means that one of the buttons with an action was chosen, and that action
                // settles the result itself. Canceling here would get in before a finish that is
                // still under way.
                if (end != DialogActionType::Custom) result.Resolve(Result::Canceled);
            },
            [result](const std::exception&) { result.Resolve(Result::Canceled); });
    return result;
}

} // namespace Palvo
