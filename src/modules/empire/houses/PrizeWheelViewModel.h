#pragma once

#include "api/records/empire/ImperialCity.h"
#include "core/Routine.h"
#include "screens/shop/AdOfferViewModel.h"

#include <QVariantList>

#include <random>

namespace Palvo {

class Frames;
class IAdProvider;
class IBattleStarShipmentProvider;
class IPlayerInventory;
class ISoundProvider;
class ISoundService;
class Navigator;
struct AudioClip;
struct SoundsEffects;

// The wheel that turns for the members who have filled a shipment of battle stars: once, and again for each
// ad that the server allows. It stops where the server says.
class PrizeWheelViewModel final : public AdOfferViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, CanSpin, true)     // nothing turns, and nothing is asked for
    QUIET_PROPERTY(int, SpinsLeft, 1)       // of this shipment
    QUIET_PROPERTY(bool, RequiresAd, false) // for the next one
    QUIET_PROPERTY(QVariantList, Prizes)    // of each slot its kind and how many
    QUIET_PROPERTY(double, Angle, 0)        // in degrees: at 45 times n the slot n is under the pointer
    QUIET_PROPERTY(bool, IsPrizeShown, false)
    QUIET_PROPERTY(int, PrizeType, 0)
    QUIET_PROPERTY(int, PrizeCount, 0)
public:
    struct Needs {
        IBattleStarShipmentProvider& Shipments;
        IAdProvider& Ads;
        IAdLoadVerificationService& AdVerification;
        IPlayerInventory& Inventory;
        ISoundProvider& Sounds;
        ISoundService& SoundService;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
        Palvo::Frames& Frames;
    };
    explicit PrizeWheelViewModel(const Needs& needs);

    Event<const Ref<BattleStarShipment>&> OnShipmentChanged; // a spin has told of the next one

    // While the wheel is open it keeps its prizes, and takes the latest others when it closes.
    void Setup(const Ref<BattleStarShipment>& shipment);
    bool IsUntouched() const { return !_isBusy && _spins == 0; } // on this visit

    Q_INVOKABLE void OnSpinButtonPressed();
    Q_INVOKABLE void OnClaimButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    Promise<Ref<PrizeWheelTransaction>> Ask();
    Promise<Ref<PrizeWheelTransaction>> AskForBonus();
    void EndSpin();
    void SetIsBusy(bool isBusy);
    void Begin(const PrizeWheelTransaction& transaction, bool isBonus);
    Routine Turn(int rounds, int slot);
    void Click(double before, double now);
    void Play(Ref<AudioClip> SoundsEffects::*clip);
    int Draw(int least, int most) { return std::uniform_int_distribution(least, most)(_random); }

    const Needs _needs;
    Ref<BattleStarShipment> _shipment, _next;
    std::string _transactionId;
    int _spins = 0, _mostSpins = 1;
    bool _isBusy = false; // it turns, or is about to
    Ref<SoundsEffects> _sounds;
    std::mt19937 _random{std::random_device()()};
    Scope _spin; // until the wheel stands, or the player has left it
};

} // namespace Palvo
