#pragma once

#include "core/Ref.h"
#include "core/Routine.h"
#include "modules/map/village/VillageVariants.h"

namespace Palvo::inline Api::inline Poco {
struct MapEntity;
}

namespace Palvo {

class ErrorNotices;
class Frames;
class IDialogService;
class IEmpireCityService;
class IPlayerInventory;
class ITextProvider;
class IVillageService;
class PromiseTimerRunner;

// A village that the player visits: who holds it, until when, and what capturing it costs.
class VillageMapViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, OwningEmpireName)
    QUIET_PROPERTY(int, OwningEmpireFlagId, 0)
    COMPUTED(double, SecondsLeft) // of the capture
    QUIET_PROPERTY(int, CaptureCost, 0)
    QUIET_PROPERTY(int, CaptureItem, 0) // ItemTypeEnum
    QUIET_PROPERTY(bool, CanAfford, true)
    QUIET_PROPERTY(bool, IsImperialVillageUnlocked, false)
    QUIET_PROPERTY(bool, IsInfoPopupVisible, false)
    QUIET_PROPERTY(bool, IsCapturing, false) // the server has yet to answer
    COMPUTED(bool, IsLoadingVillage)
    Q_PROPERTY(Palvo::UnclaimedVillageMapViewModel* Unclaimed READ Unclaimed CONSTANT)
    Q_PROPERTY(Palvo::NeutralVillageMapViewModel* Neutral READ Neutral CONSTANT)
    Q_PROPERTY(Palvo::EnemyVillageMapViewModel* Enemy READ Enemy CONSTANT)
    Q_PROPERTY(Palvo::OwnedVillageMapViewModel* Owned READ Owned CONSTANT)
public:
    struct Needs {
        IVillageService& Villages;
        IEmpireService& Empires;
        IEmpireCityService& EmpireCity;
        IGreatHallProvider& GreatHall;
        IPlayerInventory& Inventory;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
        MappingStateSignal& Signal;
        UnclaimedVillageMapViewModel& Unclaimed;
        NeutralVillageMapViewModel& Neutral;
        EnemyVillageMapViewModel& Enemy;
        OwnedVillageMapViewModel& Owned;
        Palvo::Frames& Frames;
        PromiseTimerRunner& Timers;
    };
    explicit VillageMapViewModel(const Needs& needs);

    // Opens the popup, which loads the village.
    void Open(const Ref<MapEntity>& village);
    // Somebody may capture it while the player looks. Of two records, the one that is held longer is newer.
    void Follow(const Ref<MapEntity>& village);
    void Setup(); // from what the village service holds
    void OnClosed();

    Q_INVOKABLE void OnDonateButtonPressed(); // captures it
    Q_INVOKABLE void OnExitButtonPressed();
    Q_INVOKABLE void OnInfoButtonPressed() { SetIsInfoPopupVisible(true); }
    Q_INVOKABLE void OnExitInfoPopupButtonPressed() { SetIsInfoPopupVisible(false); }

private:
    UnclaimedVillageMapViewModel* Unclaimed() const { return &_needs.Unclaimed; }
    NeutralVillageMapViewModel* Neutral() const { return &_needs.Neutral; }
    EnemyVillageMapViewModel* Enemy() const { return &_needs.Enemy; }
    OwnedVillageMapViewModel* Owned() const { return &_needs.Owned; }
    Ref<MapEntity> Village() const; // or none
    Routine ChooseVariant(Ref<MapEntity> village, bool isFallen);
    void ShowCapturing();
    void ShowFallenEmpire();
    void GiveUp(const std::exception_ptr& error);
    void Refuse(const std::exception_ptr& error);
    void Tell(const std::string& key, const std::string& otherwise);

    const Needs _needs;
    Scope _loading, _choosing; // of the village on show: answers for an earlier one end with it
    bool _isChosen = false;    // what the popup offers
};

} // namespace Palvo
