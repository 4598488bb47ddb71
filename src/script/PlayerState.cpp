#include "script/PlayerState.h"

#include "api/records/Convert.h"
#include "api/records/Records.h"
#include "core/Container.h"
#include "core/Fields.h"
#include "core/Promise.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "stores/army/IArmyProvider.h"
#include "stores/army/ISpellService.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/ILabResearchService.h"
#include "stores/base/IMoveBaseService.h"
#include "stores/base/IPetService.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ISkinProvider.h"
#include "stores/base/ResourceProductionInfo.h"
#include "stores/empire/IEmpireChatService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/events/IEventsProvider.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/events/ISeasonalContestProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/ITradingService.h"
#include "stores/map/IOutpostService.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/player/ITutorialInfoService.h"
#include "stores/shop/IAdProvider.h"
#include "stores/shop/ILumoraProvider.h"
#include "stores/shop/IShopProvider.h"
#include "stores/shop/ISpecialOffersProvider.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "stores/social/IFriendsProvider.h"

#include <algorithm>
#include <cmath>
#include <sstream>

namespace Palvo {
namespace {

// What was there when it was last calculated, and has grown since.
struct Growing {
    double Amount;
};

template <Enumeration E, class Use> void ForEachMember(const Use& use) {
    for (const auto& member : TableOf<E>().Members()) use(E(member.Value), member.Name);
}

template <class T> std::string Text(const T& value) {
    if constexpr (Enumeration<T>)
        return ToString(value);
    else if constexpr (std::is_same_v<T, TimeSpan>)
        return Text(value.TotalSeconds()) + " s";
    else if constexpr (requires { value.X; })
        return Text(value.X) + "," + Text(value.Y);
    else if constexpr (std::is_convertible_v<T, std::string>)
        return value;
    else
        return (std::ostringstream() << +value).str();
}

// By what it is told apart from others on its list: its kind and its identifier.
template <class T> std::string NameOf(const T& entry) {
    if constexpr (Detail::IsRef<T>) {
        return entry ? NameOf(*entry) : "none";
    } else if constexpr (std::is_aggregate_v<T>) {
        std::string kind, id;
        ForEachField(entry, [&]<class Field>(std::string_view name, const Field& field) {
            if constexpr (Enumeration<Field>)
                if (kind.empty()) kind = ToString(field);
            if constexpr (Detail::IsText<Field>)
                if (id.empty() && (name.ends_with("Id") || name.ends_with("ID"))) id = field;
        });
        return kind + (kind.empty() || id.empty() ? "" : " ") + id;
    } else {
        return Text(entry);
    }
}

// Badges for what has come since the player looked. No server keeps them.
bool IsLitHere(AlertTypeEnum badge) {
    return badge == AlertTypeEnum::EventsListUpdated || badge == AlertTypeEnum::EmpireChatUpdated ||
           badge == AlertTypeEnum::EmpireScoutUpdated;
}

} // namespace

template <class T> void PlayerState::Ask(const std::string& what, const Promise<T>& answer) {
    ++_waiting;
    answer.Then(this, [this, what](const T& value) { Write(what, value); })
        .Catch(this, [this, what](const std::exception& error) { _facts[what] = {error.what()}; })
        .Finally(this, [this] { --_waiting; });
}

template <class T> void PlayerState::Write(const std::string& path, const T& value) {
    if constexpr (std::is_same_v<T, Growing>) {
        _facts[path] = {Text(value.Amount), value.Amount, 100};
    } else if constexpr (std::is_same_v<T, DateTime>) {
        // Some are worked out from when the player pressed or an answer came, also of a late request.
        _facts[path] = {value.ToIsoString(), double(value.ToUnixMilliseconds()) / 1000, 12};
    } else if constexpr (Detail::IsRef<T> || Detail::IsOptional<T>) {
        if (value)
            Write(path, *value);
        else
            _facts[path] = {"none"};
    } else if constexpr (Detail::IsList<T>) {
        std::map<std::string, int> counts;
        for (const auto& entry : value) {
            const std::string name = NameOf(entry);
            const int count = ++counts[name];
            Write(path + "/" + name + (count > 1 ? " " + std::to_string(count) : ""), entry);
        }
    } else if constexpr (Detail::IsMap<T>) {
        for (const auto& [key, entry] : value) Write(path + "/" + Text(key), entry);
    } else if constexpr (std::is_aggregate_v<T> && !requires { value.X; }) {
        ForEachField(value, [&](std::string_view name, const auto& field) {
            Write(path + "/" + std::string(name), field);
        });
    } else {
        _facts[path] = {Text(value)};
    }
}

void PlayerState::AskStores(const Container& services) {
    auto& player = services.Resolve<IPlayerProfile>();
    Ask("name", player.GetDisplayName());
    Ask("crowns", player.GetTotalCrowns());
    Ask("price of a name", player.GetNicknameChangeCost());
    Ask("picture", player.GetProfilePic().Then(this, [](const auto& picture) { return picture.first; }));

    auto& inventory = services.Resolve<IPlayerInventory>();
    Ask("resources", inventory.GetResourceItems());
    Ask("items", inventory.GetInventoryItems());
    Ask("catalogue", inventory.GetAllInventoryItemStats());

    auto& hall = services.Resolve<IGreatHallProvider>();
    Ask("hall/level", hall.GetGreatHallLevel());
    Ask("hall/is there", hall.PlayerHasGreatHall());
    Ask("hall/citizens", hall.GetCitizenCount());
    Ask("hall/next citizen", hall.GetNextCitizenAvailableAt());
    Ask("hall/next citizen since", hall.GetNextCitizenStartAt());
    Ask("hall/taxes", hall.GetTaxReserve().Then(this, [](int32_t taxes) { return Growing{double(taxes)}; }));
    Ask("hall/taxes an hour", hall.GetCitizenTaxRate());
    Ask("hall/hours of taxes", hall.GetTaxMaxDuration());
    Ask("hall/boost", hall.GetTaxBoostMultiplier());
    Ask("hall/boost since", hall.GetTaxBoostStartedAt());
    Ask("hall/next boost", hall.GetNextTaxBoostAvailableAt());
    Ask("hall/price of scouting", hall.GetScoutCost());

    auto& production = services.Resolve<IPlayerProduction>();
    using Kind = ResourceItemTypeEnum;
    for (const Kind kind : {Kind::Gold, Kind::Wood, Kind::Stone}) {
        const std::string name = "production/" + ToString(kind);
        const auto info = production.GetProductionInfo(kind);
        Ask(name + "/an hour", info.Then(this, [](const auto& one) { return one->BoostedRate(); }));
        Ask(name + "/without boosts", info.Then(this, [](const auto& one) { return one->BaseRate; }));
        Ask(name + "/boosts", info.Then(this, [](const auto& one) { return one->ActiveBoosts(); }));
    }

    auto& army = services.Resolve<IArmyProvider>();
    using Units = IArmyProvider::BarrackUnits;
    // Some finish their training meanwhile.
    Ask("troops", All<Units>({army.GetAvailableBarrackUnits(), army.GetRecruitingBarrackUnits()})
                      .Then(this, [](std::vector<Units> lists) {
                          lists[0].insert(lists[0].end(), lists[1].begin(), lists[1].end());
                          return lists[0];
                      }));
    Ask("barracks", army.GetActiveBarrackCount());
    Ask("formations", army.GetFormations());
    ForEachMember<TroopTypeEnum>([&](TroopTypeEnum type, const std::string& name) {
        Ask("stays in barracks/" + name, army.IsTroopInBarracks(ItemTypeEnum(type)));
    });
    Ask("spells", services.Resolve<ISpellService>().GetEquippedSpells());
    Ask("researches", services.Resolve<ILabResearchService>().GetAllResearchStats());
    Ask("pet", services.Resolve<IPetService>().GetPetStatus(Mobile::Pets::PetTypeEnum::PetAlpha));

    Ask("place", services.Resolve<IPlayerBaseInfoProvider>().GetBaseSummary());
    Ask("price of a move", services.Resolve<IMoveBaseService>().GetCost());
    Ask("skin", services.Resolve<ISkinProvider>().GetCurrentAppliedSkin());
    Ask("skins", services.Resolve<ISkinProvider>().GetOwnedSkins());
    auto& reach = services.Resolve<IPlayableRadius>();
    Ask("reach", reach.GetPlayableRadius());
    Ask("reach/now", reach.GetPresentRadius());
    Ask("reach/before", reach.GetPreviousPlayableRadius());
    Ask("reach/from", reach.GetPlayableRadiusAvailable());
    Ask("reach/is boosted", reach.IsBoosted());

    Ask("tutorial", services.Resolve<ITutorialInfoService>().GetTutorialCheckpoint());
    ForEachMember<AlertTypeEnum>([&](AlertTypeEnum type, const std::string& name) {
        if (IsLitHere(type)) return;
        Ask("badge/" + name, services.Resolve<IAlertIconService>().CheckActiveAlertIcons({type}));
    });
    Ask("empire", services.Resolve<IEmpireService>().GetPlayerEmpireId());
    Ask("newest in chat",
        services.Resolve<IEmpireChatService>().GetMessageIds().Then(
            this, [](const std::vector<int32_t>& ids) { return *std::ranges::max_element(ids); }));
    Ask("friends", services.Resolve<IFriendsProvider>().GetFriends());

    Ask("quests", services.Resolve<IQuestsProvider>().GetQuests());
    auto& objectives = services.Resolve<IAchievementsProvider>();
    Ask("objectives", objectives.GetAllAchievments());
    Ask("objectives/since", objectives.GetActiveAt());
    Ask("objectives/until", objectives.GetResetAt());
    ForEachMember<RewardTypeEnum>([&](RewardTypeEnum type, const std::string& name) {
        Ask("daily/" + name, services.Resolve<IDailyRewardProvider>().GetDailyRewardData(type));
    });
    Ask("events",
        services.Resolve<IEventsProvider>().GetEvents().Then(this, [](std::vector<Ref<EventItem>> events) {
            for (Ref<EventItem>& event : events) {
                event = std::make_shared<EventItem>(*event);
                event->Distance = 0; // from where the player stands
            }
            return events;
        }));
    Ask("contest", services.Resolve<ISeasonalContestProvider>().GetCurrentCollectionCount());

    auto& shop = services.Resolve<IShopProvider>();
    Ask("shop/until", shop.GetShopResetTime());
    Ask("shop/deals", shop.GetDailyDeals());
    Ask("shop/chests", shop.GetLootCrates());
    Ask("shop/timers", shop.GetSpeedUpPacks());
    Ask("shop/gold", shop.GetGoldOffers());
    Ask("shop/wood", shop.GetWoodOffers());
    Ask("shop/stone", shop.GetStoneOffers());
    auto& offers = services.Resolve<ISpecialOffersProvider>();
    Ask("offers", offers.GetAllSpecialOffers());
    ForEachMember<CallToActionTypeEnum>([&](CallToActionTypeEnum area, const std::string& name) {
        Ask("new offer/" + name, offers.HasNewOfferInArea(area));
    });
    Ask("builder pass",
        services.Resolve<ISubscriptionProvider>().GetSubscriptionItem(SubscriptionTypeEnum::BuilderPass));
    ForEachMember<AdTypeEnum>([&](AdTypeEnum type, const std::string& name) {
        Ask("ad/" + name, services.Resolve<IAdProvider>().GetAdBonusTypeStats(type));
    });
    Ask("credit card", services.Resolve<ILumoraProvider>().HasConnectedCard());
    Ask("trades", services.Resolve<ITradingService>().GetAllTradeoffers());

    auto& outposts = services.Resolve<IOutpostService>();
    Ask("outposts", outposts.GetAllOutposts());
    Ask("outposts/are unlocked", outposts.GetIsOutpostsUnlocked());
    Ask("outposts/next ad", outposts.GetGenerateTokensAdRewardRespawnsAt());
}

void PlayerState::LookAtMap(const Container& services) {
    using Buildings = std::vector<MapBuilding*>;
    Ask("map", services.Resolve<ITileEntityProvider>().GetAllCreatedBuildings().Then(
                   this, [](const Buildings& buildings) {
                       std::vector<MapEntity> entities;
                       for (const MapBuilding* building : buildings) {
                           MapEntity& entity = entities.emplace_back(*building->Entity());
                           entity.TokenCount = 0; // only the page of an outpost shows who has given to it
                           entity.TopContributors.clear();
                       }
                       return entities;
                   }));
}

void PlayerState::LookAtBase(const Container& services) {
    const Ref<ParcelBase> base = services.Resolve<IBaseProvider>().LoadedBase();
    for (const auto& [cell, building] : base->ParcelBuildings) {
        ParcelBuilding one = *building;
        one.BaseBuildingId = one.RequestNumber = 0; // of this record
        one.ReservesLastCalculatedAt.reset();
        const double reserve = std::exchange(one.ResourceReserve.ResourceValue, 0);
        Write("base/" + Text(cell), one);
        Write("base/" + Text(cell) + "/reserve", Growing{reserve});
    }
    for (const auto& type : services.Resolve<IBuildingTypeProvider>().BuildingTypes())
        Write("base/count of " + ToString(type->ParcelBuildingType), type->CurrentBuildingCount);
    Write("base/charms", base->AppliedCharmCounts);
    Write("base/pets", base->DefenderPets);
}

bool PlayerState::Fact::IsSameAs(const Fact& other) const {
    return Text == other.Text || std::abs(Amount - other.Amount) < std::min(Leeway, other.Leeway);
}

std::string PlayerState::AllFacts() const {
    std::string text;
    for (const auto& [path, fact] : _facts) text += path + ": " + fact.Text + "\n";
    return text;
}

std::string PlayerState::DifferencesFrom(const PlayerState& other) const {
    std::map<std::string, std::pair<const Fact*, const Fact*>> facts;
    for (const auto& [path, fact] : _facts) facts[path].first = &fact;
    for (const auto& [path, fact] : other._facts) facts[path].second = &fact;

    std::string text;
    std::string missing; // what lacks as a whole stands on one line
    for (const auto& [path, fact] : facts) {
        const auto& [own, others] = fact;
        if (own && others && own->IsSameAs(*others)) continue;
        if (!own || !others) {
            const std::string thing = path.substr(0, path.rfind('/'));
            if (std::exchange(missing, thing) == thing) continue;
        }
        text += "\n    " + path + ": " + (own ? own->Text : "nothing") + " -> " +
                (others ? others->Text : "nothing");
    }
    return text;
}

} // namespace Palvo
