#include "modules/empire/search/EmpireViewModel.h"

#include "api/records/empire/Empire.h"
#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/empire/creation/EmpireEditDetailsViewModel.h"
#include "screens/Navigator.h"
#include "screens/social/IEmpireDetails.h"
#include "stores/empire/IEmpireService.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

JoinableEmpireEntryListViewModel::JoinableEmpireEntryListViewModel(const EmpireSearchItem& empire,
                                                                   IEmpireDetails& details)
    : _empireId(empire.EmpireId), _details(details) {
    SetEmpireName(QString::fromStdString(empire.EmpireName));
    SetJoinType(int(empire.InviteType));
    SetCrownCounts(empire.TotalCrowns);
    SetFlagID(int(empire.FlagId));
    SetMemberCountText(QString("%1/%2").arg(empire.MemberCount).arg(empire.MemberCapacity));
}

void JoinableEmpireEntryListViewModel::OnClickEmpireFlag() { _details.SetUpLookedUpEmpire(_empireId); }

void EmpireViewModel::ShowTab(bool isJoin) {
    SetShowJoinListRegion(isJoin);
    _needs.Form.SetIsActive(!isJoin);
}

void EmpireViewModel::GetEmpireRecommendations() {
    _visit.Renew();
    SetInputSearchString("");
    _needs.Form.SetInputEmpireName("");
    _needs.Form.SetEmpireFlag(1);
    SetUpJoinableList(); // what was found by a name goes with it
    SetShowNoEmpireFoundInYourRegionMessage(false);
    _loading->Run([this](Owner* latest) {
        return _needs.Empires.GetNotInEmpireInfo()
            .Then(&_visit, // also while the player looks for an empire by its name
                  [this](const Ref<EmpireRecommendationsRetrieve>& recommendations) {
                      _recommendations = recommendations;
                      const QString name = _needs.Form.GetInputEmpireName(); // they have begun already
                      const int flag = _needs.Form.GetFlagID();
                      _needs.Form.Setup(nullptr, recommendations);
                      _needs.Form.SetInputEmpireName(name);
                      _needs.Form.SetEmpireFlag(uint32_t(flag));
                  })
            .Then(
                latest, [this] { SetUpJoinableList(); },
                [this](const std::exception_ptr& error) {
                    _needs.Notices.Show("Empire.CouldNotLoadList",
                                        "The Empires could not be loaded. Please try again.");
                    std::rethrow_exception(error);
                });
    });
}

void EmpireViewModel::SetUpJoinableList() {
    SetShowNoEmpiresFoundMessage(false);
    if (!_recommendations) return Show({});
    Show(_recommendations->RecommendedEmpires);
    SetShowNoEmpireFoundInYourRegionMessage(_recommendations->RecommendedEmpires.empty());
    if (!GetShowNoEmpireFoundInYourRegionMessage()) return;
    const auto& settings = _recommendations->EmpireSettings;
    const bool isState = settings && settings->RegionType == EmpireRegionTypeEnum::State;
    GetTextOr(_needs.Texts, this,
              std::string(isState ? "Empire.NoRegionFoundState" : "Empire.NoRegionFoundCountry"),
              std::string("No Empires have been established yet in your ") + (isState ? "state" : "country") +
                  ".\n\nCreate one and be the first!")
        .Then(this,
              [this](const std::string& text) { SetNoEmpireInRegionText(QString::fromStdString(text)); });
}

// Those that stay as they are keep their rows.
void EmpireViewModel::Show(const std::vector<Ref<EmpireSearchItem>>& empires) {
    const auto isSame = [](const auto& row, const Ref<EmpireSearchItem>& empire) {
        return row->EmpireID() == empire->EmpireId &&
               row->GetEmpireName() == QString::fromStdString(empire->EmpireName) &&
               row->GetFlagID() == int(empire->FlagId) && row->GetJoinType() == int(empire->InviteType) &&
               row->GetCrownCounts() == empire->TotalCrowns &&
               row->GetMemberCountText() ==
                   QString("%1/%2").arg(empire->MemberCount).arg(empire->MemberCapacity);
    };
    if (std::ranges::equal(JoinableEmpireEntryList(), empires, isSame)) return;
    OwnedRows<JoinableEmpireEntryListViewModel>::List rows;
    for (const Ref<EmpireSearchItem>& empire : empires)
        rows.push_back(MakeOwned<JoinableEmpireEntryListViewModel>(*empire, _needs.Details));
    JoinableEmpireEntryList().Set(std::move(rows));
}

void EmpireViewModel::SearchForEmpire(const std::string& inputQuery) {
    if (inputQuery.empty() && !_recommendations) return GetEmpireRecommendations();
    SetShowNoEmpiresFoundMessage(false);
    SetShowNoEmpireFoundInYourRegionMessage(false);
    Show({});
    _loading->Run([this, inputQuery](Owner* latest) {
        if (inputQuery.empty()) {
            SetUpJoinableList();
            return Promise<>::Resolved();
        }
        return _needs.Empires.SearchEmpire(inputQuery)
            // The server looks for no name that is too short, or too long.
            .Catch(latest, [](const ApiResponseException&) { return std::vector<Ref<EmpireSearchItem>>(); })
            .Then(latest, [this](const std::vector<Ref<EmpireSearchItem>>& found) {
                SetShowNoEmpiresFoundMessage(found.empty());
                Show(found);
            });
    });
}

void EmpireViewModel::OnExitButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_EmpireViewModel.cpp"
