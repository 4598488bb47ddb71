#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct CreateEmpireArgs;
struct EmpireRecommendationsRetrieve;
struct EmpireSearchItem;
struct EventDetails;
struct PlayerEmpireInfo;
struct RevoltDetails;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IEmpireServiceEntry;

// The player's standing among the empires, and the way to each empire.
class IEmpireService {
public:
    virtual ~IEmpireService() = default;
    Event<const std::string&> OnPlayerEmpireIdChanged;
    Event<const Ref<EventDetails>&>
        OnActiveEventUpdated; // of the player's own empire, as the next; may be empty
    Event<const Ref<RevoltDetails>&> OnActiveRevoltUpdated;

    // What the player has sent, to whichever empire.
    UnderWay Changes; // of empires by their ids (a new one has none yet), and of people there by their names
    UnderWay Votes;
    UnderWay TokenGifts; // to the empire's event
    UnderWay Prizes;     // that it gives

    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const PlayerEmpireInfo& playerEmpireInfo) = 0;
    virtual Promise<std::vector<uint32_t>> GetAvailableEmpireBanners() = 0;
    virtual Promise<uint32_t> GetEmpireGhLevelRequired() = 0;
    virtual Promise<bool> IsPlayerInEmpire() = 0;
    virtual Promise<std::string> GetPlayerEmpireId() = 0; // empty without an empire
    virtual Promise<Ref<EmpireRecommendationsRetrieve>> GetNotInEmpireInfo() = 0;
    virtual Promise<std::vector<Ref<EmpireSearchItem>>> SearchEmpire(const std::string& searchKey) = 0;
    virtual Promise<Ref<IEmpireServiceEntry>> GetEmpire(const std::string& empireId) = 0;
    virtual Promise<Ref<IEmpireServiceEntry>> CreateEmpire(const CreateEmpireArgs& args) = 0;
    virtual Promise<> AnswerInvite(const std::string& inboxItemId, bool isAccepted) = 0;
    // Raise the events if the empire is the player's.
    virtual void NotifyActiveEventUpdated(const Ref<EventDetails>& activeEvent,
                                          const std::string& empireId) = 0;
    virtual void NotifyActiveRevoltUpdated(const Ref<RevoltDetails>& activeRevolt,
                                           const std::string& empireId) = 0;
};

} // namespace Palvo
