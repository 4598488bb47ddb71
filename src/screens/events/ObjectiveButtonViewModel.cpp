#include "screens/events/ObjectiveButtonViewModel.h"

#include "api/records/inventory/Resource.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {

ObjectiveButtonViewModel::ObjectiveButtonViewModel(
    IPlayerInventory& inventory, ITextProvider& texts, Navigator& navigator,
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons)
    : _navigator(navigator),
      _alertIcon(
          alertIcons.Create({AlertTypeEnum::AchievementUnlocked, AlertTypeEnum::ObjectivePrizeUnlocked})) {
    inventory.OnResourceItemsChanged.Subscribe(this, [this](const std::vector<Resource>& changed) {
        const auto points =
            std::ranges::find(changed, ResourceItemTypeEnum::ObjectivePoint, &Resource::ResourceType);
        if (points != changed.end()) Setup(*points);
    });
    GetTextOr(texts, this, "Claim", "CLAIM").Then(this, [this](const std::string& text) {
        _claimText = QString::fromStdString(text).toUpper();
        OnPropertyChanged("ObjectivesText");
    });
}

void ObjectiveButtonViewModel::SetTotalObjectives(int const& value) {
    if (_valueTotalObjectives == value) return;
    _valueTotalObjectives = value;
    for (const char* changed : {"TotalObjectives", "PercentageComplete", "ObjectivesText", "Completed"})
        OnPropertyChanged(changed);
}

void ObjectiveButtonViewModel::SetObjectivesCompleted(int const& value) {
    if (_valueObjectivesCompleted == value) return;
    _valueObjectivesCompleted = value;
    for (const char* changed : {"ObjectivesCompleted", "PercentageComplete", "ObjectivesText", "Completed"})
        OnPropertyChanged(changed);
}

bool ObjectiveButtonViewModel::GetCompleted() const {
    return GetTotalObjectives() > 0 && GetObjectivesCompleted() >= GetTotalObjectives();
}

double ObjectiveButtonViewModel::GetPercentageComplete() const {
    return GetTotalObjectives() ? double(GetObjectivesCompleted()) / GetTotalObjectives() : 0;
}

QString ObjectiveButtonViewModel::GetObjectivesText() const {
    if (!GetTotalObjectives()) return ""; // nobody knows yet
    return GetCompleted() ? _claimText
                          : QString("%1/%2").arg(GetObjectivesCompleted()).arg(GetTotalObjectives());
}

void ObjectiveButtonViewModel::Setup(const Resource& objectivePoints) {
    SetTotalObjectives(objectivePoints.ResourceMaxCapacity);
    SetObjectivesCompleted(objectivePoints.ResourceValue);
}

void ObjectiveButtonViewModel::OnClicked() { _navigator.Open("Objectives"); }

} // namespace Palvo

#include "moc_ObjectiveButtonViewModel.cpp"
