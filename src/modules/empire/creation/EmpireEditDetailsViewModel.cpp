#include "modules/empire/creation/EmpireEditDetailsViewModel.h"

#include "api/records/empire/Empire.h"
#include "core/Log.h"
#include "modules/empire/EmpireCitySignals.h"
#include "protocol/enumerations/Items.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "stores/CommandNews.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr int usualCrownStep = 50, usualMostCrowns = 500, usualGreatHallLevel = 4;

int StepOf(const EmpireSettings& settings) {
    return settings.CrownCountIncrementer < 1 ? usualCrownStep : settings.CrownCountIncrementer;
}

QStringList NumbersFrom(int first, int last, int step) {
    constexpr int most = 10000; // more than anybody steps through
    QStringList numbers;
    for (int64_t number = first; number <= last && numbers.size() < most; number += step)
        numbers << QString::number(number);
    return numbers;
}

int NumberIn(const EmpireCreationArrowFieldViewModel& field, int otherwise) {
    return field.EntryValues().isEmpty() ? otherwise : field.GetCurrentEntry().toInt();
}

} // namespace

void EmpireCreationArrowFieldViewModel::SetEntryValues(QStringList entries) {
    _entries = std::move(entries);
    SetSelectedIndex(_index);
}

void EmpireCreationArrowFieldViewModel::SetSelectedIndex(int index) {
    _index = std::clamp(index, 0, std::max(0, int(_entries.size()) - 1));
    OnPropertyChanged("CurrentEntry");
}

void EmpireCreationArrowFieldViewModel::Step(int by) {
    if (const int count = int(_entries.size())) SetSelectedIndex((_index + by + count) % count);
}

QString EmpireCreationArrowFieldViewModel::GetCurrentEntry() const { return _entries.value(_index, "-----"); }

EmpireEditDetailsViewModel::EmpireEditDetailsViewModel(const Needs& needs) : _needs(needs) {
    needs.Empires.Changes.OnChanged.Subscribe(this, &EmpireEditDetailsViewModel::ShowWhetherItSaves);
    CommandNews::Instance().DoneAfterAll.Subscribe(this, [this] {
        if (_hasFailed && _empire->IsAs(Wanted())) OnSaved.Raise(_empire);
    });
}

void EmpireEditDetailsViewModel::ShowWhetherItSaves() {
    SetIsSaving(_needs.Empires.Changes.Has(_empire ? _empire->EmpireId() : ""));
}

void EmpireEditDetailsViewModel::Setup(const Ref<IEmpireServiceEntry>& empire,
                                       const Ref<EmpireRecommendationsRetrieve>& recommendations) {
    _setup.Renew();
    SetIsFilled(false);
    _empire = empire;
    _hasFailed = false;
    SetIsInEmpire(empire != nullptr);
    ShowWhetherItSaves();
    SetInputEmpireName(empire ? QString::fromStdString(empire->Name()) : "");
    SetEmpireFlag(empire ? empire->FlagId() : 1);
    using Known = Promise<Ref<EmpireRecommendationsRetrieve>>;
    const Known known =
        recommendations ? Known::Resolved(recommendations) : _needs.Empires.GetNotInEmpireInfo();
    known.Then(
        &_setup,
        [this](const Ref<EmpireRecommendationsRetrieve>& info) {
            Fill(info->EmpireSettings ? *info->EmpireSettings : EmpireSettings());
        },
        [](const std::exception_ptr& error) { Log::Exception(error, "GetEmpireRecommendations Failed!"); });
}

void EmpireEditDetailsViewModel::Fill(const EmpireSettings& settings) {
    const int step = StepOf(settings);
    const int mostCrowns =
        settings.MaxCrownCountRequired < 1 ? usualMostCrowns : settings.MaxCrownCountRequired;
    GreatHall()->SetEntryValues(NumbersFrom(settings.MinGhLevelRequired, settings.MaxGhLevelRequired, 1));
    Crowns()->SetEntryValues(NumbersFrom(settings.MinCrownCountRequired, mostCrowns, step));
    if (_empire) {
        const auto cost = _empire->EmpireEditResourceCost();
        if (!cost.empty()) SetCreateButtonRuneCost(cost[0].ResourceValue);
        GreatHall()->SetSelectedIndex(int(_empire->GhLevelRequired()) - settings.MinGhLevelRequired);
        Crowns()->SetSelectedIndex((_empire->CrownCountRequired() - settings.MinCrownCountRequired) / step);
    } else {
        const auto runes =
            std::ranges::find(settings.CreationCost, ResourceItemTypeEnum::Rune, &Resource::ResourceType);
        SetCreateButtonRuneCost(runes == settings.CreationCost.end() ? 0 : runes->ResourceValue);
    }
    const std::string key = "Empire.CreateInviteTypeEntries.";
    GetTextsOr(_needs.Texts, &_setup, {key + "1", key + "2", key + "3"},
               {"Anyone", "Private", "Closed (Invite Only)"})
        .Then(&_setup, [this](const std::vector<std::string>& texts) {
            QStringList entries;
            for (const std::string& text : texts) entries << QString::fromStdString(text);
            InviteType()->SetEntryValues(entries);
            if (_empire && IsDefined(_empire->InviteType()))
                InviteType()->SetSelectedIndex(int(_empire->InviteType()) - 1);
            SetIsFilled(true);
        });
    const std::string region = PlainAmongMarks(settings.RegionState);
    GetTextOr(_needs.Texts, &_setup, TextWithArgs("Empire.EmpireCreationRegionText", {region}),
              "Your empire will be based in <color=#F4BD27>" + region +
                  "</color>. You can always invite players who live anywhere.")
        .Then(&_setup, [this](const std::string& text) { SetEmpireRegion(QString::fromStdString(text)); });
}

int EmpireEditDetailsViewModel::InputGreatHallLevelReq() const {
    return NumberIn(*_greatHall, usualGreatHallLevel);
}

int EmpireEditDetailsViewModel::InputCrownsRequired() const { return NumberIn(*_crowns, 0); }

EmpireInviteTypeEnum EmpireEditDetailsViewModel::InputEmpireInviteType() const {
    return EmpireInviteTypeEnum(_inviteType->SelectedIndex() + 1);
}

void EmpireEditDetailsViewModel::OnCreateButtonPressed() {
    if (!GetIsFilled() || GetIsSaving()) return;
    _empire ? Save() : Found();
}

void EmpireEditDetailsViewModel::Found() {
    _needs.Empires
        .CreateEmpire({.EmpireName = GetInputEmpireName().toStdString(),
                       .FlagId = uint32_t(GetFlagID()),
                       .InviteType = InputEmpireInviteType(),
                       .GhLevelRequired = InputGreatHallLevelReq()})
        .Then(
            this,
            [this](const Ref<IEmpireServiceEntry>& empire) {
                if (!_needs.Navigator.IsOn("EmpiresView")) return; // the player does something else by now
                _needs.SetCityEmpire.Fire(empire);
                _needs.Travel.ToCity();
            },
            [this](const std::exception_ptr& error) {
                Log::Trace(MessageOf(error), "EmpireEditDetailsViewModel.Found Failed!");
                _needs.Notices.ShowReason(error, "Failed to create Empire.");
            });
}

UpdateEmpireArgs EmpireEditDetailsViewModel::Wanted() const {
    return {.EmpireName = GetInputEmpireName().toStdString(),
            .FlagId = uint32_t(GetFlagID()),
            .InviteType = InputEmpireInviteType(),
            .GhLevelRequired = InputGreatHallLevelReq(),
            .CrownCountRequired = InputCrownsRequired()};
}

void EmpireEditDetailsViewModel::Save() {
    _empire->UpdateEmpire(Wanted()).Then(
        this, [this, empire = _empire] { OnSaved.Raise(empire); },
        [this, empire = _empire](const std::exception_ptr& error) {
            Log::Trace(MessageOf(error), "EmpireEditDetailsViewModel.Save Failed!");
            if (empire == _empire) _hasFailed = true; // else the form is for another one by now
            _needs.Notices.ShowReason(error, "Failed to create Empire.");
        });
}

void EmpireEditDetailsViewModel::OnEditPressed() { _needs.Navigator.Open("EmpireFlagSelection"); }

} // namespace Palvo

#include "moc_EmpireEditDetailsViewModel.cpp"
