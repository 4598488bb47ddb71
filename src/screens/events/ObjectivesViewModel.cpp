#include "screens/events/ObjectivesViewModel.h"

#include "api/records/events/Achievements.h"
#include "api/records/inbox/Inbox.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/loot_crate/AwaitCrate.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

ObjectivesViewModel::ObjectivesViewModel(const Needs& needs) : _needs(needs) {
    needs.Inventory.OnResourceItemsChanged.Subscribe(this, [this](const std::vector<Resource>& changed) {
        const auto points =
            std::ranges::find(changed, ResourceItemTypeEnum::ObjectivePoint, &Resource::ResourceType);
        if (points != changed.end()) SetPoints(*points);
    });
    needs.Achievements.OnAchievementsReset.Subscribe(this, [this] {
        TaskList().Clear();
        Setup();
    });
}

void ObjectivesViewModel::SetCurrentObjectivePoints(int const& value) {
    if (_valueCurrentObjectivePoints == value) return;
    _valueCurrentObjectivePoints = value;
    for (const char* changed :
         {"PercentageComplete", "ObjectivesText", "CanCollectReward", "CurrentObjectivePoints"})
        OnPropertyChanged(changed);
}

void ObjectivesViewModel::SetRequiredObjectivePoints(int const& value) {
    if (_valueRequiredObjectivePoints == value) return;
    _valueRequiredObjectivePoints = value;
    for (const char* changed :
         {"PercentageComplete", "ObjectivesText", "CanCollectReward", "RequiredObjectivePoints"})
        OnPropertyChanged(changed);
}

double ObjectivesViewModel::GetPercentageComplete() const {
    return GetRequiredObjectivePoints() < 1
               ? 0
               : double(GetCurrentObjectivePoints()) / GetRequiredObjectivePoints();
}

QString ObjectivesViewModel::GetObjectivesText() const {
    if (!GetRequiredObjectivePoints()) return ""; // nobody knows yet
    return QString("%1/%2").arg(GetCurrentObjectivePoints()).arg(GetRequiredObjectivePoints());
}

bool ObjectivesViewModel::GetCanCollectReward() const {
    return GetRequiredObjectivePoints() > 0 && GetCurrentObjectivePoints() >= GetRequiredObjectivePoints();
}

double ObjectivesViewModel::GetSecondsLeft() const {
    return std::max(0., (GetAchievementsResetAt() - PalvoTime::UtcNow()).TotalSeconds());
}

double ObjectivesViewModel::GetSecondsUntilActive() const {
    return std::max(0., (GetAchievementsActiveAt() - PalvoTime::UtcNow()).TotalSeconds());
}

void ObjectivesViewModel::OnOpened() {
    _needs.Button.GetObjectiveButtonAlertIcon()->SetParentOverride(false);
    _needs.Button.GetObjectiveButtonAlertIcon()->SetShowArrow(false);
    _needs.Inventory.GetResourceItem(ResourceItemTypeEnum::ObjectivePoint)
        .Then(this, [this](const Resource& points) { SetPoints(points); })
        .Catch(this, [](const std::exception&) {}); // the last known ones stay
    Setup();
}

void ObjectivesViewModel::ShowPeriod() {
    _needs.Achievements.GetActiveAt().Then(&_listing, [this](DateTime date) {
        SetAchievementsActiveAt(date);
        OnPropertyChanged("SecondsUntilActive");
    });
    _needs.Achievements.GetResetAt().Then(&_listing, [this](std::optional<DateTime> date) {
        SetAchievementsResetAt(date.value_or(DateTime::MinValue()));
        OnPropertyChanged("SecondsLeft");
    });
}

void ObjectivesViewModel::Setup() {
    _listing.Renew();
    ShowPeriod();
    _loading->Run([this](Owner*) {
        return _needs.Achievements.GetAllAchievments()
            .Then(&_listing, [this](const Achievements& all) { return ListAchievements(all); })
            .Then(&_listing, [this] { return FetchAgainIfMissing(); });
    });
}

Promise<> ObjectivesViewModel::ListAchievements(const Achievements& all) {
    TaskList().Clear();
    std::vector<Promise<>> checks;
    for (const auto& [type, achievement] : all) {
        if (!achievement->IsCompleted()) {
            Add(type, achievement);
            continue;
        }
        checks.push_back(_needs.Achievements.HasCheckedAchievement(type).Then(
            &_listing, [this, type = type, achievement = achievement](bool isSeen) {
                if (!isSeen) Add(type, achievement);
            }));
    }
    return All(checks);
}

void ObjectivesViewModel::Add(AchievementTypeEnum type, const Ref<Achievement>& achievement) {
    auto entry = MakeOwned<TaskListEntryViewModel>(type, achievement, _needs.Rows);
    entry->OnSeenCompleted.Subscribe(this, [this](TaskListEntryViewModel& seen) {
        TaskList().RemoveIf([&seen](const TaskListEntryViewModel& row) { return &row == &seen; });
    });
    const uint32_t priority = entry->Priority();
    TaskList().Insert(std::move(entry),
                      [priority](const TaskListEntryViewModel& row) { return row.Priority() < priority; });
}

// Players who have just finished their tutorial get their first ones without any period.
Promise<> ObjectivesViewModel::FetchAgainIfMissing() {
    if (TaskList().Count() || GetAchievementsResetAt() != DateTime::MinValue() ||
        GetCurrentObjectivePoints() >= GetRequiredObjectivePoints())
        return Promise<>::Resolved();
    return _needs.Achievements.Setup()
        .Then(&_listing,
              [this] { return _needs.Inventory.GetResourceItem(ResourceItemTypeEnum::ObjectivePoint); })
        .Then(&_listing,
              [this](const Resource& points) {
                  SetPoints(points);
                  ShowPeriod();
                  return _needs.Achievements.GetAllAchievments();
              })
        .Then(&_listing, [this](const Achievements& all) { return ListAchievements(all); });
}

void ObjectivesViewModel::SetPoints(const Resource& points) {
    SetRequiredObjectivePoints(points.ResourceMaxCapacity);
    SetCurrentObjectivePoints(points.ResourceValue);
}

void ObjectivesViewModel::OnObjectiveAwardPressed() {
    if (!GetCanCollectReward())
        return _needs.Notices.Show("NotEnoughPointsToClaimChest", "Complete more objectives to open chest!");
    const auto collect = [this] {
        return _needs.Achievements.CollectReward().Then(this, [this](const Ref<CollectedReward>& reward) {
            Setup();
            reward->GeneratedLootCrateItem->LootCrateType = ItemTypeEnum::EpicLootCrate; // as it looks
            return reward->GeneratedLootCrateItem;
        });
    };
    AwaitCrate(_needs.Crates, _needs.Navigator, this, TileEntityTypeEnum::EpicLootCrate, "ObjectiveLootCrate",
               collect)
        .Catch(this, [this](const std::exception_ptr& error) { _needs.Notices.ShowUnopenedChest(error); });
}

void ObjectivesViewModel::OnExitButtonPressed() {
    _needs.Navigator.Back();
    _needs.Alerts.DismissAlertIcons(
        {AlertTypeEnum::AchievementUnlocked, AlertTypeEnum::ObjectivePrizeUnlocked});
}

} // namespace Palvo

#include "moc_ObjectivesViewModel.cpp"
