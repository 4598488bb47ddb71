#pragma once

#include "core/Owner.h"
#include "core/Promise.h"

namespace Palvo {

class ErrorNotices;
class IAdProvider;
class IGreatHallProvider;
class IPlayerProduction;

// An ad after which the citizens pay more taxes for a while.
class TaxBoostAd final : private Owner {
public:
    TaxBoostAd(IAdProvider& ads, IGreatHallProvider& greatHall, IPlayerProduction& production,
               ErrorNotices& notices)
        : _ads(ads), _greatHall(greatHall), _production(production), _notices(notices) {}

    // Resolved when it was watched to the end. Rejected with a UserCanceledException if there is none to
    // show, which the player has been told, and with a StillUnderWayException while one is asked for already;
    // else the boost has been taken back.
    Promise<> Watch();

private:
    Promise<> Boost();

    IAdProvider& _ads;
    IGreatHallProvider& _greatHall;
    IPlayerProduction& _production;
    ErrorNotices& _notices;
};

} // namespace Palvo
