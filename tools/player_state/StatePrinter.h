#pragma once

#include "api/pipeline/WebRequestInfoSignal.h"
#include "api/records/army/Army.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "core/Container.h"
#include "core/Errors.h"
#include "core/OrderedMap.h"
#include "core/PromiseTimer.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/ILabResearchService.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ISkinProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "stores/player/ITutorialInfoService.h"

#include <iostream>
#include <map>
#include <sstream>

namespace Palvo {

// Asks the stores for each line of the player's state as often as a screen would, and prints those that have
// changed.
class StatePrinter : private Owner {
public:
    explicit StatePrinter(Container& services) : _services(services) {
        Get<WebRequestInfoSignal>().Subscribe(this, [](const WebRequestInfo& info) {
            std::cout << "  " << ToString(info.Method) << ' ' << info.Url << "  " << info.Code << std::endl;
        });
        AskAll();
    }

private:
    template <class T> T& Get() { return _services.Resolve<T>(); }

    void AskAll() {
        auto& profile = Get<IPlayerProfile>();
        auto& hall = Get<IGreatHallProvider>();
        auto& production = Get<IPlayerProduction>();
        auto& army = Get<IArmyProvider>();
        Ask("name", profile.GetDisplayName());
        Ask("crowns", profile.GetTotalCrowns());
        Ask("resources", Get<IPlayerInventory>().GetResourceItems());
        Ask("items", Get<IPlayerInventory>().GetInventoryItems());
        Ask("great hall level", hall.GetGreatHallLevel());
        Ask("next citizen", hall.GetNextCitizenAvailableAt());
        Ask("taxes an hour", hall.GetCitizenTaxRate());
        Ask("gold an hour", production.GetGoldProductionPerHour());
        Ask("wood an hour", production.GetWoodProductionPerHour());
        Ask("stone an hour", production.GetStoneProductionPerHour());
        Ask("troops ready", army.GetAvailableBarrackUnits());
        Ask("troops in training", army.GetRecruitingBarrackUnits());
        Ask("barracks", army.GetActiveBarrackCount());
        Ask("researches", Get<ILabResearchService>().GetAllResearchStats());
        Ask("base", Get<IPlayerBaseInfoProvider>().GetBaseSummary());
        Ask("skin", Get<ISkinProvider>().GetCurrentAppliedSkin());
        Ask("playable radius", Get<IPlayableRadius>().GetPlayableRadius());
        Ask("tutorial checkpoint", Get<ITutorialInfoService>().GetTutorialCheckpoint());
        Get<PromiseTimerRunner>().Wait(this, 1).Then(this, [this] { AskAll(); });
    }

    template <class T> void Ask(const std::string& what, const Promise<T>& answer) {
        if (answer.IsPending() && _isWaiting[what]) return; // for the same thing as before
        _isWaiting[what] = true;
        answer.Then(
            this, [this, what](const T& value) { Print(what, Text(value)); },
            [this, what](const std::exception& error) {
                Print(what, std::string("unknown: ") + error.what());
            });
    }
    void Print(const std::string& what, const std::string& text) {
        _isWaiting[what] = false;
        if (std::exchange(_printed[what], text) == text) return;
        std::cout << DateTime::SystemUtcNow().ToIsoString().substr(11, 8) << "  " << what << ": " << text
                  << std::endl;
    }

    static std::string Text(const std::string& text) { return text; }
    static std::string Text(DateTime date) { return date.ToIsoString(); }
    static std::string Text(BuildingSkinEnum skin) { return ToString(skin); }
    static std::string Text(const Resource& r) {
        return ToString(r.ResourceType) + " " + std::to_string(r.ResourceValue) + "/" +
               std::to_string(r.ResourceMaxCapacity);
    }
    static std::string Text(const InventoryItem& item) {
        return ToString(item.ItemType) + " x" + std::to_string(item.Count);
    }
    static std::string Text(const Ref<ResearchStat>& research) { return ToString(research->ResearchType); }
    static std::string Text(const Ref<MapEntitySummary>& base) {
        return base->EntityId + " at " + Text(base->Location.X) + "," + Text(base->Location.Y) + ", parcel " +
               Text(base->ParcelId);
    }
    static std::string Text(const IArmyProvider::BarrackUnits& units) {
        OrderedMap<TroopTypeEnum, int> counts;
        for (const Ref<BarrackUnit>& unit : units) ++counts[unit->UnitType];
        std::string text = std::to_string(units.size());
        for (const auto& [type, count] : counts) text += ", " + std::to_string(count) + " " + ToString(type);
        return text;
    }
    template <class T> static std::string Text(const std::vector<T>& list) {
        std::string text;
        for (const T& entry : list) text += (text.empty() ? "" : ", ") + Text(entry);
        return text.empty() ? "none" : text;
    }
    template <class T>
    requires std::is_arithmetic_v<T>
    static std::string Text(T number) {
        std::ostringstream text;
        text << number;
        return text.str();
    }

    Container& _services;
    std::map<std::string, std::string> _printed;
    std::map<std::string, bool> _isWaiting;
};

} // namespace Palvo
