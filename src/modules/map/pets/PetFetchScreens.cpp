/*
 * Sends the equipped pet out to fetch, then shows and collects what it brought. Both view models
 * ask for the equipped pet anew at each step instead of keeping it. A request that succeeds
 * changes no screen by itself: the pet's updated status does, leaving PetGoFetch once a reward is
 * pending and moving from PetFetchReward to PetRecharge once none is. The command names given to
 * Commands.Show drive the flags that block a second press.
 */
#include "modules/map/pets/PetFetchScreens.h"

#include "api/records/base/Pets.h"
#include "api/records/inventory/LootCrates.h"
#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPetService.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"

namespace Palvo {
namespace {

constexpr int MostRewards = 3;

// Resources come before items and whatever exceeds MostRewards is dropped: two resources and two
// items give both resources and the first item.
QVariantList Shown(const GeneratedLootCrateItem& brought) {
    QVariantList rewards;
    const auto add = [&rewards](int type, int count) {
        // The outer QVariant keeps type and count together as one entry of the list.
        if (rewards.size() < MostRewards) rewards.push_back(QVariant(QVariantList{type, count}));
    };
    for (const Resource& resource : brought.Resources)
        add(int(resource.ResourceType), resource.ResourceValue);
    for (const InventoryItem& item : brought.Items) add(int(item.ItemType), int(item.Count));
    return rewards;
}

} // namespace

PetGoFetchViewModel::PetGoFetchViewModel(IPetService& pets, PetStatusUpdatedSignal& petStatusUpdatedSignal,
                                         MappingStateSignal& signal, ErrorNotices& notices)
    : _pets(pets), _signal(signal), _notices(notices) {
    pets.Commands.Show(this, "StartFetch", [this](bool isUnderWay) { SetIsSending(isUnderWay); });
    // The signal carries a promise, so the status is looked at once it has arrived. FireIfOn names
    // the state to leave, as updates also come while another screen is open.
    petStatusUpdatedSignal.Subscribe(this, [this](const Promise<Ref<PetStatus>>& updated) {
        updated.Then(this, [this](const Ref<PetStatus>& pet) {
            if (pet->IsFetchRewardPending) _signal.FireIfOn(MappingState::PetGoFetch, MappingState::Default);
        });
    });
}

void PetGoFetchViewModel::OnOpened() {
    // Ends what an earlier opening still waits for, so that a late answer cannot set the level or
    // stop the loading of this one.
    _opening.Renew();
    SetIsLoading(true);
    // The final step stands after Catch, so loading ends after a failure too.
    _pets.GetEquippedPet()
        .Then(&_opening, [this](PetTypeEnum pet) { return _pets.GetPetStatus(pet); })
        .Then(&_opening, [this](const Ref<PetStatus>& pet) { SetPetLevel(int(pet->CurrentLevel)); })
        .Catch(&_opening,
               [](const std::exception& error) { Log::Exception(error, "PetGoFetchViewModel.Setup"); })
        .Then(&_opening, [this] { SetIsLoading(false); });
}

void PetGoFetchViewModel::OnGoFetchPressed() {
    // A press counts neither before the setup has ended nor while a fetch is being sent.
    if (GetIsLoading() || GetIsSending()) return;
    _pets.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _pets.StartFetch(pet).WithoutValue(); })
        .Catch(this, [this](const std::exception_ptr& error) {
            const ApiResponseException* refusal = RefusalIn(error);
            // Failures that are no refusal get the default value, match neither case and end in
            // ShowReason.
            const auto reason = refusal ? refusal->ApiErrorType : ErrorTypeEnum();
            if (reason == ErrorTypeEnum::StartingFetchWhilePetRechargingException)
                _notices.Show("Pet.Error.FetchWhileResting", "Cannot Fetch while your pet is resting!");
            else if (reason == ErrorTypeEnum::StartingFetchWhileLairCurrentlyUpgradingException)
                _notices.Show("Pet.Error.FetchWhileLairUpgrading",
                              "Cannot Fetch while Pet Lair is upgrading!");
            else
                _notices.ShowReason(error);
        });
}

void PetGoFetchViewModel::OnCloseButtonPressed() { _signal.Fire(MappingState::Default); }

PetFetchRewardViewModel::PetFetchRewardViewModel(IPetService& pets,
                                                 PetStatusUpdatedSignal& petStatusUpdatedSignal,
                                                 MappingStateSignal& signal, ErrorNotices& notices)
    : _pets(pets), _signal(signal), _notices(notices) {
    pets.Commands.Show(this, "ClaimFetchRewards", [this](bool isUnderWay) { SetIsCollecting(isUnderWay); });
    petStatusUpdatedSignal.Subscribe(this, [this](const Promise<Ref<PetStatus>>& updated) {
        updated.Then(this, [this](const Ref<PetStatus>& pet) {
            // No pending reward means that it has been collected, so the pet goes on to its rest.
            if (!pet->IsFetchRewardPending)
                _signal.FireIfOn(MappingState::PetFetchReward, MappingState::PetRecharge);
        });
    });
}

void PetFetchRewardViewModel::Setup() {
    _opening.Renew();
    // Takes away the rewards of the last visit, which would otherwise show until the new ones
    // arrive.
    SetRewards({});
    SetShowLoadingCircle(true);
    _pets.GetEquippedPet()
        .Then(&_opening,
              [this](PetTypeEnum pet) {
                  // Runs beside the request for the rewards and is not returned, so the loading
                  // circle waits for the rewards alone.
                  _pets.GetPetStatus(pet).Then(&_opening, [this](const Ref<PetStatus>& status) {
                      SetPetLevel(int(status->CurrentLevel));
                  });
                  return _pets.RetrieveFetchRewards(pet);
              })
        .Then(&_opening, [this](const Ref<GeneratedLootCrateItem>& brought) { SetRewards(Shown(*brought)); })
        .Catch(&_opening,
               [](const std::exception& error) { Log::Exception(error, "PetFetchRewardViewModel.Setup"); })
        .Then(&_opening, [this] { SetShowLoadingCircle(false); });
}

void PetFetchRewardViewModel::OnCollectButtonPressed() {
    // Nothing can be collected until the loading has ended, nor while a claim is under way.
    if (GetShowLoadingCircle() || GetIsCollecting()) return;
    _pets.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _pets.ClaimFetchRewards(pet).WithoutValue(); })
        .Catch(this, [this](const std::exception_ptr& error) {
            _notices.ShowFailure(error, "Pet.FetchReward.Error",
                                 "Could not collect fetch rewards. Try again later!");
        });
}

void PetFetchRewardViewModel::OnExitButtonPressed() { _signal.Fire(MappingState::Default); }

void PetFetchRewardScreen::Enter(MappingState) {
    // Setup comes first, so the view appears with the old rewards gone and the loading circle on.
    _reward.Setup();
    _main.SetActiveViews({&_reward});
}

} // namespace Palvo

#include "moc_PetFetchScreens.cpp"
