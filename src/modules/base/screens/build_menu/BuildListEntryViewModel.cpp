/*
 * Keeps one row of the build menu up to date and starts the building of its kind. Count, limit,
 * great hall level and tutorial feed UpdateUnlocked, which also words the reason for a lock;
 * prices and the purchase button depend on answers from the inventory, which come later. A press
 * on the button runs from OnPurchaseButtonPressed through CheckPurchasable and Construct to Place,
 * which hands over to the editing of the base. Callbacks are tied to the entry or to one of its
 * scopes, and after a wait the code looks again at whatever may have changed meanwhile.
 */
#include "modules/base/screens/build_menu/BuildListEntryViewModel.h"

#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/TimeExtensions.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "modules/base/data/construction/BuildCost.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"
#include "ui/TutorialArrow.h"

#include <algorithm>

namespace Palvo {
namespace {

// A press in another state is ignored without a notice.
bool CanPurchaseIn(BaseViewState state) {
    return state == BaseViewState::BuildMenu || state == BaseViewState::ForceBuildBuilderHut ||
           state == BaseViewState::TutorialStandby || state == BaseViewState::TutorialBuildBarracksStandby ||
           state == BaseViewState::BuilderPassInfo;
}

} // namespace

BuildListEntryViewModel::BuildListEntryViewModel(Ref<ParcelBuildingTypeEntry> buildingType, int count,
                                                 int limit, const Needs& needs)
    : _buildingType(std::move(buildingType)), _needs(needs),
      _purchaseButtonAlertIcon(MakeTutorialArrow(needs.AlertIcons)) {
    SetPurchaseButtonAlertIcon(_purchaseButtonAlertIcon.get());
    // Written past the setters, which would announce a change and run UpdateUnlocked before the
    // rest is set up.
    _valueBuildingAmount = count;
    _valueBuildingLimit = limit;
    RequestTexts();
    UpdateBuildTime();
    needs.UpdateBuildMenuEntrySignal.Subscribe(this, &BuildListEntryViewModel::OnUpdateBuildMenuEntry);
    needs.GreatHallProvider.OnGreatHallLevelChanged.Subscribe(
        this, &BuildListEntryViewModel::GreatHallProviderOnGreatHallLevelChanged);
    needs.TutorialService.OnTutorialFinished.Subscribe(this, &BuildListEntryViewModel::UpdateUnlocked);
    // The hall's level still counts as 0 here, so a kind that requires level 1 or more shows as
    // locked until the answer below arrives.
    UpdateUnlocked();
    needs.GreatHallProvider.GetGreatHallLevel().Then(this, [this](uint32_t level) {
        _greatHallLevel = level;
        UpdateUnlocked();
    });
    UpdateCost();
}

ParcelBuildingListEntryEnum BuildListEntryViewModel::EntryType() const {
    return _buildingType->BuildingListEntry;
}
int BuildListEntryViewModel::GetBuildingKind() const { return int(_buildingType->ParcelBuildingType); }

// The name falls back to the kind's own identifier, so the row has a title even without a text. A
// missing blurb is just logged and stays unset.
void BuildListEntryViewModel::RequestTexts() {
    const std::string kind = ToString(_buildingType->ParcelBuildingType);
    GetTextOr(_needs.TextProvider, this, kind, kind).Then(this, [this](const std::string& name) {
        SetEntryName(QString::fromStdString(name));
    });
    const std::string blurb = kind + ".BlurbDescription";
    _needs.TextProvider.GetText(blurb)
        .Then(this, [this](const std::string& text) { SetBuildingBlurbText(QString::fromStdString(text)); })
        .Catch(this, [blurb](const std::exception&) {
            Log::Exception("Could not get text key: " + blurb, "BuildListEntryViewModel.BuildingType.Set()");
        });
}

void BuildListEntryViewModel::SetBuildingAmount(const int& value) {
    _valueBuildingAmount = value;
    // LimitText is computed from this value and has no setter, so its change must be announced
    // here as well.
    for (const char* name : {"BuildingAmount", "LimitText"}) OnPropertyChanged(name);
    UpdateUnlocked();
}

void BuildListEntryViewModel::SetBuildingLimit(const int& value) {
    _valueBuildingLimit = value;
    for (const char* name : {"BuildingLimit", "LimitText"}) OnPropertyChanged(name);
    UpdateUnlocked();
}

void BuildListEntryViewModel::SetLockedByTutorial(const bool& value) {
    _valueLockedByTutorial = value;
    OnPropertyChanged("LockedByTutorial");
    UpdateUnlocked();
}

QString BuildListEntryViewModel::GetLimitText() const {
    // With 2 built out of 5 this gives "2/5".
    return QString("%1/%2").arg(GetBuildingAmount()).arg(GetBuildingLimit());
}

bool BuildListEntryViewModel::IsLockedByTutorial() const {
    return GetLockedByTutorial() && _needs.TutorialService.IsInTutorial();
}

// Unlocked takes three things: room below the limit, a hall high enough for level 1 of the
// building, and no tutorial lock. A kind without a requirement for level 1 passes the second.
void BuildListEntryViewModel::UpdateUnlocked() {
    const uint32_t* required = _buildingType->SampleBuilding->UpgradeGHLevelRequired.Find(1);
    const bool isHallHighEnough = !required || _greatHallLevel >= *required;
    const bool isAllowed = GetBuildingAmount() < GetBuildingLimit();
    SetUnlocked(isAllowed && isHallHighEnough && !IsLockedByTutorial());
    // The rest words the reason for a lock, which an unlocked entry has no need of.
    if (GetUnlocked()) return;

    // The level that allows more of them, or that allows the kind at all.
    const std::pair<uint32_t, uint32_t>* next = nullptr;
    // Takes the smallest count above the present limit. With a limit of 2 and rows of level 3 for
    // 2, level 5 for 3 and level 7 for 4, that is the row of level 5. The count is widened so that
    // it compares as a signed number.
    for (const auto& row : _buildingType->MaxBuildingCount)
        if (int64_t(row.second) > GetBuildingLimit() && (!next || row.second < next->second)) next = &row;
    // With room left but the hall too low, the kind's own requirement counts: 0 of 1 built, hall
    // 2, required 4 gives 4. Otherwise it is the row found above, or 0 if no level allows more.
    const uint32_t level = isAllowed && !isHallHighEnough ? *required : next ? next->first : 0;
    SetLevelUpText(level ? QString("GREAT HALL LEVEL %1 REQUIRED").arg(level) : "MAX BUILDINGS BUILT");
    // No level of the hall ends a tutorial's lock, hence 0 even if a level was found.
    SetRequiredGreatHall(IsLockedByTutorial() ? 0 : int(level));
    if (!IsLockedByTutorial()) return;
    // The text set above stands until this one arrives. The failure is handled first, so that the
    // built-in sentence goes the same way as a text that was found.
    _needs.TextProvider.GetText(std::string("BuildingLockedByTutorial"))
        .Catch(this,
               [](const std::exception& error) {
                   Log::Trace(FullText(error), "BuildListEntryViewModel.LevelUpText");
                   return std::string("Complete the tutorial to unlock this building!");
               })
        .Then(this, [this](const std::string& text) {
            // The tutorial may have ended while the text was on its way, and then the other reason
            // must stay.
            if (IsLockedByTutorial()) SetLevelUpText(QString::fromStdString(text));
        });
}

std::vector<Resource> BuildListEntryViewModel::Cost() const {
    return BuildCostOf(*_buildingType->SampleBuilding, _needs.ConstructionService);
}

// A single number to sort the menu by: 100 gold and 50 wood make 150. Other kinds of resource are
// left out of the sum.
int BuildListEntryViewModel::ResourceCost() const {
    int sum = 0;
    for (const Resource& resource : Cost())
        if (resource.ResourceType == ResourceItemTypeEnum::Gold ||
            resource.ResourceType == ResourceItemTypeEnum::Wood ||
            resource.ResourceType == ResourceItemTypeEnum::Stone)
            sum += resource.ResourceValue;
    return sum;
}

// Rebuilds the list of prices without those of 0. Each is taken for affordable until the inventory
// answers, and the list must be set before the colours are asked for, since that step reads it
// back.
void BuildListEntryViewModel::UpdateCost() {
    QVariantList prices;
    for (const Resource& resource : Cost())
        if (resource.ResourceValue > 0)
            prices.append(QVariantMap{{"type", int(resource.ResourceType)},
                                      {"amount", resource.ResourceValue},
                                      {"affordable", true}});
    SetPrices(prices);
    SetResourceAffordableTextColors();
    CheckPurchasable().Catch(this, [](const std::exception& error) {
        Log::Exception(error, "BuildListEntryViewModel.UpdateCostBindings() Failed");
    });
}

void BuildListEntryViewModel::SetResourceAffordableTextColors() {
    // Drops the answers still due for an earlier list, as their index might point at another price
    // by now.
    _latestPrices.Renew();
    for (int i = 0; i < GetPrices().size(); ++i) {
        const QVariantMap price = GetPrices()[i].toMap();
        const Resource cost{ResourceItemTypeEnum(price["type"].toInt()), price["amount"].toInt()};
        // Asks for each price by itself, so that with enough gold but too little wood just the
        // wood is marked.
        _needs.PlayerInventory.CanAfford(std::vector{cost})
            .Then(&_latestPrices,
                  [this, i](bool canAfford) {
                      // Read anew, because answers for other prices may have come in since; a copy
                      // from before the question would undo them.
                      QVariantList prices = GetPrices();
                      QVariantMap price = prices[i].toMap();
                      if (price["affordable"] == canAfford) return;
                      price["affordable"] = canAfford;
                      prices[i] = price;
                      SetPrices(prices);
                  })
            .Catch(&_latestPrices, [](const std::exception&) {}); // it stays as it was
    }
}

// The count is compared when the inventory has answered, so a building added in the meantime is
// taken into account.
Promise<bool> BuildListEntryViewModel::CanHaveOneMore() {
    return _needs.PlayerInventory.CanAfford(Cost()).Then(
        this, [this](bool canAfford) { return canAfford && GetBuildingAmount() < GetBuildingLimit(); });
}

Promise<bool> BuildListEntryViewModel::CanBuildNow() {
    // Without a free builder the answer is no at once, and the inventory is not asked.
    return _needs.ConstructionService->CanConstruct(_buildingType->ParcelBuildingType)
               ? CanHaveOneMore()
               : Promise<bool>::Resolved(false);
}

// Adds the tutorial's lock to CanHaveOneMore and sets the button by the result. A missing builder
// does not count here: the button stays usable, and Construct deals with that.
Promise<bool> BuildListEntryViewModel::CheckPurchasable() {
    return CanHaveOneMore().Then(this, [this](bool canHaveOneMore) {
        const bool isPurchasable = canHaveOneMore && !IsLockedByTutorial();
        SetPurchaseText(isPurchasable ? "Purchase" : "Unavailable");
        SetPurchasable(isPurchasable);
        return isPurchasable;
    });
}

void BuildListEntryViewModel::UpdateBuildTime() {
    const TimeSpan* time = LowestIn(_buildingType->SampleBuilding->BuildWaitTime);
    // Without a time, or with one of zero, BuildTime is left as it was, which is empty at first.
    if (time && *time > TimeSpan::Zero())
        SetBuildTime(QString::fromStdString(TimeSpanExtensions::ToFriendlyString(*time)));
}

// The signal reaches the entries of other kinds too, hence the check. The count is read from the
// provider again; if the kind is not listed there, the old one stays.
void BuildListEntryViewModel::OnUpdateBuildMenuEntry(ParcelBuildingTypeEnum type) {
    if (type != _buildingType->ParcelBuildingType) return;
    const auto& types = _needs.BuildingTypeProvider.BuildingTypes();
    const auto entry = std::find_if(types.begin(), types.end(),
                                    [type](const auto& one) { return one->ParcelBuildingType == type; });
    if (entry != types.end()) SetBuildingAmount((*entry)->CurrentBuildingCount);
    UpdateCost();
    UpdateBuildTime();
}

void BuildListEntryViewModel::GreatHallProviderOnGreatHallLevelChanged(uint32_t level) {
    // Must come before the limit is set, because that runs UpdateUnlocked, which compares this
    // level.
    _greatHallLevel = level;
    const uint32_t* limit = _buildingType->MaxBuildingCount.Find(level);
    // Without a limit for this level, or with 0, the present one is set again; the call is still
    // needed to judge the lock by the new level.
    SetBuildingLimit(limit && *limit ? int(*limit) : GetBuildingLimit());
    OnUpdateBuildMenuEntry(_buildingType->ParcelBuildingType);
}

// Each way out before the flag is set leaves nothing to undo. While the player is made to build a
// builder hut, other kinds are refused with a notice.
void BuildListEntryViewModel::OnPurchaseButtonPressed() {
    const BaseViewState state = _needs.BaseViewStateSignal.CurrentState();
    if (_isPurchasing || !CanPurchaseIn(state)) return;
    if (state == BaseViewState::ForceBuildBuilderHut &&
        _buildingType->ParcelBuildingType != ParcelBuildingTypeEnum::BuilderHut) {
        Refuse("NotEnoughBuilders.MustBuildBuilderHut", "You must first build a builder hut!");
        return;
    }
    // Blocks further presses until the whole chain has ended, popup and placing included. It is
    // cleared in Finally, so a failure does not leave the button dead.
    _isPurchasing = true;
    CheckPurchasable()
        .Then(this,
              [this, here = _needs.BaseViewStateSignal.Here()](bool isPurchasable) {
                  // The player went elsewhere while the inventory was asked, so neither a building
                  // nor a notice should turn up there.
                  if (here.IsLeft()) return Promise<>::Resolved();
                  return isPurchasable
                             ? Construct()
                             : Refuse("UnableToPurchaseBuilding", "Not enough resources to purchase!");
              })
        .Catch(this,
               [](const std::exception& error) {
                   Log::Exception(error, "BuildListEntryViewModel.OnPurchaseButtonPressed() Failed to get "
                                         "Pruchasable.GetResult()");
               })
        .Finally(this, [this] { _isPurchasing = false; });
}

// A refusal is a normal outcome, so the promise is resolved. That also lets the caller choose
// between this and Construct in one expression.
Promise<> BuildListEntryViewModel::Refuse(const std::string& key, const std::string& builtIn) {
    _needs.Notices.Show(key, builtIn);
    return Promise<>::Resolved();
}

// Places the building at once if a builder is free, and otherwise lets the popup offer ways to get
// one.
Promise<> BuildListEntryViewModel::Construct() {
    const ParcelBuildingTypeEnum type = _buildingType->ParcelBuildingType;
    if (_needs.ConstructionService->CanConstruct(type)) return Place();
    // A popup that fails counts as cancelled, and then nothing happens. The place where the player
    // is gets noted before the answer, to be compared with it afterwards.
    return _needs.ConstructionService->NotEnoughBuildersPopup(type, true)
        .Catch(this, [](const std::exception&) { return NotEnoughBuildersPopupResult::Canceled; })
        .Then(this, [this, here = _needs.BaseViewStateSignal.Here()](NotEnoughBuildersPopupResult result) {
            // Finishing another building frees the builder, but placing starts only if the player
            // is still in the same place.
            if (result == NotEnoughBuildersPopupResult::CompletedBuildingWithRunes && !here.IsLeft())
                return Place();
            if (result == NotEnoughBuildersPopupResult::SentToSpeedUpMenu)
                _needs.EditingBase->SetToBeBuiltBuilding(_buildingType);
            return Promise<>::Resolved();
        });
}

// The base view changes to editing only once the new building is ready to be edited. A cancel is
// caught ahead of other errors, so it goes unlogged; neither reaches the caller as a failure.
Promise<> BuildListEntryViewModel::Place() {
    return _needs.EditingBase->EditNewBuilding(_buildingType)
        .Then(this, [this] { _needs.BaseViewStateSignal.Fire(BaseViewState::EditingBase); })
        .Catch(this, [](const UserCanceledException&) {})
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "BuildListEntryViewModel.OnPurchaseButtonPressed() Failed to edit new "
                                  "building");
        });
}

void BuildListEntryViewModel::OnBuildingIconPressed() {
    if (_needs.TutorialService.IsInTutorial()) return;
    const ParcelBuilding& sample = *_buildingType->SampleBuilding;
    // A building of its own, so that setting level 1 leaves the shared sample untouched. The
    // fields copied are those of the sample that describe the kind and its values at each level.
    const auto preview = std::make_shared<ParcelBuilding>();
    preview->BuildingLevel = 1;
    preview->ParcelBuildingType = sample.ParcelBuildingType;
    preview->BuildingSize = sample.BuildingSize;
    preview->BuildWaitTime = sample.BuildWaitTime;
    preview->StorageItems = sample.StorageItems;
    preview->TroopLevelsCap = sample.TroopLevelsCap;
    preview->BuildingHp = sample.BuildingHp;
    preview->DefenseUnitsGenerationTimeSpans = sample.DefenseUnitsGenerationTimeSpans;
    preview->DefenseDamageValue = sample.DefenseDamageValue;
    preview->DefenseTargetRange = sample.DefenseTargetRange;
    preview->DefenseDamageFrequency = sample.DefenseDamageFrequency;
    preview->DefenseDamageDelay = sample.DefenseDamageDelay;
    preview->DefenseSplashRadius = sample.DefenseSplashRadius;
    preview->DefenseInnerRadius = sample.DefenseInnerRadius;
    preview->SentryUnitCounts = sample.SentryUnitCounts;
    // Handed over before the state changes, so that the info screen finds it on entering.
    _needs.UpgradeProvider->SetBuildingToUpgrade(preview);
    _needs.BaseViewStateSignal.Fire(BaseViewState::BuildingInfo);
}

} // namespace Palvo

#include "moc_BuildListEntryViewModel.cpp"
