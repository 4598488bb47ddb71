#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

namespace Palvo::inline Api::inline Poco {
struct EventDetails;
}

namespace Palvo {

class ErrorNotices;
class IEmpireEventBattleService;
class Travel;
struct VisitBaseSetupSignal;

// Leads from a war to one of its strongholds. Who cannot see it stays where they are, and hears so.
class WayToStronghold final : private Owner {
public:
    struct Needs {
        IEmpireEventBattleService& Battles;
        VisitBaseSetupSignal& Visit;
        Palvo::Travel& Travel;
        ErrorNotices& Notices;
    };
    explicit WayToStronghold(const Needs& needs) : _needs(needs) {}

    // To look at it, or to attack it. The promise is resolved when the scouts are back, whatever they say.
    Promise<> Go(const EventDetails& war, int tier, bool isEnemyBase, bool canAttack);
    void Stop() { _scouting.Renew(); } // the player does something else

private:
    const Needs _needs;
    Scope _scouting;
};

} // namespace Palvo
