#include "modules/map/pets/PetFetchScreens.h"

#include "api/records/base/Pets.h"
#include "api/records/inventory/LootCrates.h"
#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "stores/base/IPetService.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"

namespace Palvo {
namespace {

constexpr int MostRewards = 3;

QVariantList Shown(const GeneratedLootCrateItem& brought) {
    QVariantList rewards;
    const auto add = [&rewards](int type, int count) {
        if (rewards.size() < MostRewards) rewards.push_back(QVariant(QVariantList{type, count}));
    };
    for (const Resource& resource : brought.Resources)
        add(int(resource.ResourceType), resource.ResourceValue);
    for (const InventoryItem& item : brought.Items) add(int(item.ItemType), int(item.Count));
    return rewards;
}

} // namespace

void PetGoFetchViewModel::OnOpened() {
    _opening.Renew();
    SetIsLoading(true);
    _pets.GetEquippedPet()
        .Then(&_opening, [this](PetTypeEnum pet) { return _pets.GetPetStatus(pet); })
        .Then(&_opening, [this](const Ref<PetStatus>& pet) { SetPetLevel(int(pet->CurrentLevel)); })
        .Catch(&_opening,
               [](const std::exception& error) { Log::Exception(error, "PetGoFetchViewModel.Setup"); })
        .Then(&_opening, [this] { SetIsLoading(false); });
}

void PetGoFetchViewModel::OnGoFetchPressed() {
    if (GetIsLoading()) return;
    SetIsLoading(true);
    _pets.GetEquippedPet()
        .Then(&_opening, [this](PetTypeEnum pet) { return _pets.StartFetch(pet).WithoutValue(); })
        .Then(&_opening,
              [this, here = _signal.Here()] {
                  if (!here.IsLeft()) OnCloseButtonPressed();
              })
        .Catch(
            &_opening,
            [this](const ApiResponseException& refusal) {
                if (refusal.ApiErrorType == ErrorTypeEnum::StartingFetchWhilePetRechargingException)
                    _notices.Show("Pet.Error.FetchWhileResting", "Cannot Fetch while your pet is resting!");
                if (refusal.ApiErrorType == ErrorTypeEnum::StartingFetchWhileLairCurrentlyUpgradingException)
                    _notices.Show("Pet.Error.FetchWhileLairUpgrading",
                                  "Cannot Fetch while Pet Lair is upgrading!");
            })
        .Catch(&_opening, [](const std::exception&) {}) // the button is there for another try
        .Then(&_opening, [this] { SetIsLoading(false); });
}

void PetGoFetchViewModel::OnCloseButtonPressed() { _signal.Fire(MappingState::Default); }

void PetFetchRewardViewModel::Setup() {
    _opening.Renew();
    SetRewards({});
    SetShowLoadingCircle(true);
    _pets.GetEquippedPet()
        .Then(&_opening,
              [this](PetTypeEnum pet) {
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
    if (GetShowLoadingCircle()) return;
    SetShowLoadingCircle(true);
    _pets.GetEquippedPet()
        .Then(&_opening, [this](PetTypeEnum pet) { return _pets.ClaimFetchRewards(pet).WithoutValue(); })
        .Then(&_opening, [this, here = _signal.Here()] { _signal.FireFrom(here, MappingState::PetRecharge); })
        .Catch(&_opening,
               [this](const std::exception&) {
                   _notices.Show("Pet.FetchReward.Error",
                                 "Could not collect fetch rewards. Try again later!");
               })
        .Then(&_opening, [this] { SetShowLoadingCircle(false); });
}

void PetFetchRewardViewModel::OnExitButtonPressed() { _signal.Fire(MappingState::Default); }

void PetFetchRewardScreen::Enter(MappingState) {
    _reward.Setup();
    _main.SetActiveViews({&_reward});
}

} // namespace Palvo

#include "moc_PetFetchScreens.cpp"
