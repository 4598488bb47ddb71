#include "modules/base/screens/pet_lair/PetInfoViewModel.h"

#include "api/records/base/Pets.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/base/IPetService.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

float ShareOf(float now, float most) { return most == 0 || now >= most ? 1 : now / most; }

uint32_t RechargeCostOf(const PetStatus& pet) {
    return pet.RechargeItemCost.empty() ? 0 : pet.RechargeItemCost.front().Count;
}

} // namespace

void PetInfoViewModel::OnOpened() {
    _loading.Renew();
    SetIsLoading(true);
    _pets.GetEquippedPet()
        .Then(&_loading,
              [this](PetTypeEnum pet) {
                  return All<Ref<PetStatus>>({_pets.GetPetStatus(pet), _pets.GetMaxLevelPetStatus(pet)});
              })
        .Then(&_loading, [this](const std::vector<Ref<PetStatus>>& pets) { Compare(*pets[0], *pets[1]); })
        .Catch(&_loading, [](const std::exception&) {}) // it shows what it has
        .Then(&_loading, [this] { SetIsLoading(false); });
}

void PetInfoViewModel::Compare(const PetStatus& now, const PetStatus& most) {
    SetPetLevel(int(now.CurrentLevel));
    SetHitPointPercentage(ShareOf(float(now.Hp), float(most.Hp)));
    SetDamagePercentage(ShareOf(now.Damage, most.Damage));
    SetFetchRewardPercentage(ShareOf(float(now.CurrentLevel), float(most.CurrentLevel)));
    SetRechargeCostPercentage(ShareOf(float(RechargeCostOf(now)), float(RechargeCostOf(most))));
}

void PetInfoViewModel::OnExitButtonPressed() { _stateSignal.Fire(BaseViewState::EditingBase); }

PetLairLockedViewModel::PetLairLockedViewModel(BaseViewStateSignal& stateSignal, IPetService& pets,
                                               ErrorNotices& notices)
    : _stateSignal(stateSignal), _pets(pets), _notices(notices) {
    pets.Commands.Show(this, "UnlockPet", [this](bool isUnderWay) { SetShowLoadingCircle(isUnderWay); });
    // They may be friends after all.
    CommandNews::Instance().DoneAfterAll.Subscribe(this, [this] {
        _pets.GetEquippedPet()
            .Then(this, [this](PetTypeEnum pet) { return _pets.GetPetStatus(pet); })
            .Then(
                this,
                [this] { _stateSignal.FireIfOn(BaseViewState::PetLairLocked, BaseViewState::PetAvailable); },
                [](const std::exception&) {});
    });
}

void PetLairLockedViewModel::OnUnlockButtonPressed() {
    if (GetShowLoadingCircle()) return;
    _pets.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _pets.UnlockPet(pet).WithoutValue(); })
        .Then(this,
              [this] { _stateSignal.FireIfOn(BaseViewState::PetLairLocked, BaseViewState::PetAvailable); })
        .Catch(this, [this](const std::exception_ptr& error) { _notices.ShowReason(error); });
}

void PetLairLockedViewModel::OnExitButtonPressed() { _stateSignal.Fire(BaseViewState::EditingBase); }

} // namespace Palvo

#include "moc_PetInfoViewModel.cpp"
