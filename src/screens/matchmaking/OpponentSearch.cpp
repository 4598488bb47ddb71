#include "screens/matchmaking/OpponentSearch.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/army/Army.h"
#include "api/records/base/BaseInfo.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IDialogService.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Palvo {
namespace {

constexpr float noticeSeconds = 3.5f;

// Who comes without a place on earth lives where their tile of the map lies.
void CompletePlace(BaseInfo& opponent) {
    const float latitude = opponent.MatchedBaseLat, longitude = opponent.MatchedBaseLong;
    const bool hasPlace = latitude != 0 || longitude != 0;
    if (hasPlace && std::abs(latitude) <= 90 && std::isfinite(longitude)) return;
    constexpr double tiles = 65536; // around the earth
    const double north = std::numbers::pi * (1 - 2 * (opponent.TileY + 0.5) / tiles);
    opponent.MatchedBaseLat = float(std::atan(std::sinh(north)) * 180 / std::numbers::pi);
    opponent.MatchedBaseLong = float((opponent.TileX + 0.5) / tiles * 360 - 180);
}

int32_t GoldIn(const std::vector<Resource>& resources) {
    const auto gold = std::ranges::find(resources, ResourceItemTypeEnum::Gold, &Resource::ResourceType);
    return gold == resources.end() ? 0 : gold->ResourceValue;
}

} // namespace

OpponentSearch::OpponentSearch(const Needs& needs) : _needs(needs) {
    needs.GreatHall.OnScoutCostChanged.Subscribe(this, &OpponentSearch::SetCost);
    needs.GreatHall.GetScoutCost().Then(this, [this](const std::vector<Resource>& cost) { SetCost(cost); });
    needs.Inventory.OnResourceItemsChanged.Subscribe(this, &OpponentSearch::SetGold);
    needs.Inventory.GetResourceItems()
        .Then(this, [this](const std::vector<Resource>& owned) { SetGold(owned); })
        .Catch(this, [](const std::exception&) {});
}

void OpponentSearch::SetCost(const std::vector<Resource>& cost) {
    _goldCost = GoldIn(cost);
    OnGoldCostChanged.Raise();
}

void OpponentSearch::SetGold(const std::vector<Resource>& owned) {
    _gold = GoldIn(owned);
    OnGoldCostChanged.Raise();
}

Promise<bool> OpponentSearch::CanSearch(Owner* visit) {
    return _needs.Army.GetAvailableBarrackUnits().Then(
        visit, [this, visit](const IArmyProvider::BarrackUnits& units) {
            if (units.empty()) {
                _needs.Notices.Show("NoArmyToScout",
                                    "Train an army at the Barracks. You must have units to scout!",
                                    noticeSeconds);
                return Promise<bool>::Resolved(false);
            }
            Resource cost;
            cost.ResourceType = ResourceItemTypeEnum::Gold;
            cost.ResourceValue = _goldCost;
            return _needs.Inventory.CanAfford(std::vector{cost}).Then(visit, [this, visit](bool canAfford) {
                if (!canAfford) TellOfMissingGold(visit);
                return canAfford;
            });
        });
}

void OpponentSearch::TellOfMissingGold(Owner* visit) {
    _needs.Inventory.GetResourceItem(ResourceItemTypeEnum::Gold)
        .Then(visit, [this](const Resource& gold) { return _goldCost - gold.ResourceValue; })
        .Catch(visit, [this](const std::exception&) { return _goldCost; })
        .Then(visit, [this, visit](int32_t missing) {
            const std::string number = std::to_string(missing);
            _needs.Notices.Show(TextWithArgs("NotEnoughGoldToScout", {number}),
                                "You need " + number + " more gold to scout!", noticeSeconds);
        });
}

Promise<Ref<BaseInfo>> OpponentSearch::FindOpponent(Owner* visit) {
    const Promise<Ref<BaseInfo>> search = _needs.Api.Battle.Search.Get();
    AttributionEvents::Log("Scout");
    return search
        .Then(visit,
              [](const Ref<BaseInfo>& opponent) {
                  if (opponent->BaseID.empty()) throw Error("The opponent has no base");
                  CompletePlace(*opponent);
                  return opponent;
              })
        .Catch(visit, [this, visit](const std::exception_ptr& error) {
            Log::Exception("Could not find matchmaking opponent! " + MessageOf(error),
                           "MatchmakingViewModel.OnScoutButtonClicked() Failed");
            TellOfNobody(visit);
            return Promise<Ref<BaseInfo>>::Rejected(error);
        });
}

void OpponentSearch::TellOfNobody(Owner* visit) {
    GetTextsOr(_needs.Texts, visit,
               {"NoMatchmakingOpponentFound", "NoMatchmakingOpponentFound.Details", "OK"},
               {"No Opponent Found", "Could not find matchmaking opponent! Sorry, try again later.", "Ok"})
        .Then(visit, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], texts[2], false);
        });
}

} // namespace Palvo
