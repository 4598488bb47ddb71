/*
 * Runs the page of one ruin while the city is in the state BuildingRebuild. Enter notes the
 * building, subscribes to what may change it and asks for its donations; a refresh, an ended gift,
 * a boosted donation and a retry all lead back to Fetch. The scope _visit lasts from Enter to
 * Exit, while _question lasts only until the next Fetch.
 */
#include "modules/empire/donations/RebuildScreen.h"

#include "api/records/empire/ImperialCity.h"
#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/empire/buildings/ImperialBuildings.h"
#include "modules/empire/city/EmpireCityService.h"
#include "modules/empire/donations/ImperialCityRebuildViewModel.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/empire/IImperialBuildingService.h"
#include "ui/MainCanvases.h"

#include <algorithm>

namespace Palvo {

RebuildScreen::RebuildScreen(const Needs& needs) : _needs(needs) {
    // These two last as long as the screen and not just one visit, which is why Fetch checks the
    // state first.
    needs.Page.GetDonateViewModel()->OnBoosted.Subscribe(this, [this] { Fetch(); });
    needs.Page.OnRetried.Subscribe(this, [this] { Fetch(); });
}

void RebuildScreen::Enter(EmpireCityState) {
    _building = _needs.Interactions.LastPressed();
    _needs.Refreshed.Subscribe(&_visit, [this](ImperialBuildingTypeEnum building) {
        if (building == _building) Fetch();
    });
    _needs.Buildings.Gifts.WhenEnded(&_visit, [this] { Fetch(); });
    _needs.Updated.Subscribe(&_visit, [this](const std::string& empireId) { CloseIfBuilt(empireId); });
    // Has to come before Fetch: rows of the former building would otherwise stay, and a failed
    // fetch would take them for this building's last answer.
    _needs.Page.Clear();
    _needs.Page.SetImperialBuildingType(int(_building));
    _needs.Main.SetActiveViews({&_needs.Page});
    Fetch();
}

void RebuildScreen::Exit(EmpireCityState) {
    _visit.Renew();
    _question.Renew();
    _needs.Page.GetDonateViewModel()->SetIsActive(false);
}

void RebuildScreen::Fetch() {
    if (_needs.State.CurrentState() != State()) return;
    // Drops the handlers of the question before, so a late answer cannot overwrite a newer one.
    _question.Renew();
    _needs.Page.SetHasFailed(false);
    _needs.Page.SetIsLoading(true);
    _needs.Buildings.GetImperialBuildingDonations(_building)
        .Then(&_question,
              [this](const Ref<ImperialBuildingDonationsRetrieve>& donations) {
                  _needs.Page.Setup(*donations);
              })
        .Catch(&_question, [this](const std::exception_ptr& error) {
            const bool isRefused = RefusalIn(error);
            if (!isRefused) Log::Exception(error, "RebuildScreen.Fetch GetImperialBuildingDonations failed!");
            _needs.Page.SetIsLoading(false);
            // With rows on the page, a failure changes nothing the player sees. On an empty page,
            // a refusal leads back to the city, and another error offers the retry.
            if (_needs.Page.ItemDonationEntries().Count() > 0) return; // what was told last stays
            if (!isRefused) return _needs.Page.SetHasFailed(true);
            _needs.State.Fire(EmpireCityState::Default);
            _needs.Interactions.TellOfFuture();
        });
}

void RebuildScreen::CloseIfBuilt(const std::string& empireId) {
    _needs.City.GetEmpire()
        .Then(&_visit,
              [this, empireId](const Ref<IEmpireServiceEntry>& empire) {
                  // The signal may name another empire than the player's, so the id has to match
                  // as well as the building.
                  const bool isBuilt = std::ranges::count(empire->ImperialBuildingsUnlocked(), _building);
                  if (isBuilt && empire->EmpireId() == empireId) _needs.State.Fire(EmpireCityState::Default);
              })
        .Catch(&_visit, [](const std::exception&) {});
}

} // namespace Palvo
