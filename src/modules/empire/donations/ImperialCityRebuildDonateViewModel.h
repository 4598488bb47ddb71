#pragma once

#include "core/Lifecycle.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "screens/shop/AdOfferViewModel.h"

#include <functional>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct ImperialBuildingDonation;
}
namespace Palvo::inline Communication::inline Protobuf {
enum class BuffOperatorEnum : int32_t;
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

class Armory;
class IAdProvider;
class IImperialBuildingService;
class IPlayerInventory;

// How much of one thing the player gives to a building of the city. An ad adds to it.
class ImperialCityRebuildDonateViewModel final : public AdOfferViewModel, public ITickable {
    Q_OBJECT
    OWN_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(int, ImperialBuildingType, 0)
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(int, PlayerItemCountInInventory, 0)
    QUIET_PROPERTY(int, PlayerDonationAmount, 0)
    QUIET_PROPERTY(int, CurrentBuildingDonationAmount, 0)
    QUIET_PROPERTY(int, MaxDonationAmount, 0)
    QUIET_PROPERTY(bool, IsSending, false)
    COMPUTED(int, PlayerDonationAmountWithAdWatch)
    COMPUTED(QString, DonationAdBuff)  // what the ad adds, such as +50%
    COMPUTED(int, ArrivingWithAdWatch) // ... as far as the building can take it
    COMPUTED(bool, GrayAdButton)
public:
    struct Needs {
        IAdProvider& Ads;
        IAdLoadVerificationService& AdVerification;
        IImperialBuildingService& Buildings;
        IPlayerInventory& Inventory;
        Palvo::Armory& Armory;
        ErrorNotices& Notices;
    };
    explicit ImperialCityRebuildDonateViewModel(const Needs& needs);

    // Shows the gift before the server knows of it, and gives what takes that back.
    std::function<std::function<void()>(ItemTypeEnum item, int amount)> ShowGift;
    Event<> OnBoosted; // by an ad that was watched, or not

    void SetupAdWatchBonus();
    void SetupPlayerItemInventoryCount();
    Promise<Ref<ImperialBuildingDonation>> DonateToImperialBuilding(bool watchAd);
    void OnPropertyChanged(const std::string& propertyName) override;
    void Tick() override;

    Q_INVOKABLE void OnAddDonationButtonPressed() { ++_amountToAddToDonation; }
    Q_INVOKABLE void OnMinusDonationButtonPressed() { --_amountToAddToDonation; }
    Q_INVOKABLE void OnDonateButtonPressed();
    Q_INVOKABLE void OnWatchAdButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed() { SetIsActive(false); }

private:
    void ShowWhetherItIsSent();
    int Missing() const;
    bool DoesAdAdd() const;
    void TellThatMost();

    const Needs _needs;
    int _amountToAddToDonation = 0; // by the presses of this frame
    float _bonus = 0;
    BuffOperatorEnum _operator{};
};

} // namespace Palvo
