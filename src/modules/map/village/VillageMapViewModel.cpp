#include "modules/map/village/VillageMapViewModel.h"

#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "core/Frames.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/map/MappingState.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Empires.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/IVillageService.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {

VillageMapViewModel::VillageMapViewModel(const Needs& needs) : _needs(needs) {
    needs.Villages.Captures.OnChanged.Subscribe(this, [this] { ShowCapturing(); });
    needs.Villages.OnMapVillageCaptured.Subscribe(
        this, [this](const Ref<CaptureMapVillageRetrieve>& captured) { Follow(captured->MapVillage); });
}

Ref<MapEntity> VillageMapViewModel::Village() const {
    const Ref<MapVillageRetrieve>& visited = _needs.Villages.MapVillageRetrieve;
    return visited ? visited->MapVillage : nullptr;
}

void VillageMapViewModel::ShowCapturing() {
    const Ref<MapEntity> village = Village();
    SetIsCapturing(village && _needs.Villages.Captures.Has(village->EntityId));
    OnPropertyChanged("IsLoadingVillage");
}

bool VillageMapViewModel::GetIsLoadingVillage() const { return !_isChosen || GetIsCapturing(); }

double VillageMapViewModel::GetSecondsLeft() const {
    const Ref<MapEntity> village = Village();
    return village ? std::max(0., (village->ResetAt - PalvoTime::UtcNow()).TotalSeconds()) : 0;
}

void VillageMapViewModel::Open(const Ref<MapEntity>& village) {
    _loading.Renew();
    _needs.Villages.MapVillageRetrieve = nullptr;
    SetIsInfoPopupVisible(false);
    Setup();
    _needs.Signal.Fire(MappingState::MapVillage);
    _needs.Villages
        .GetMapVillage(int32_t(village->Location.X), int32_t(village->Location.Y), int32_t(village->ParcelId),
                       village->EntityId)
        .Then(&_loading,
              [this](const Ref<MapVillageRetrieve>& visited) {
                  _needs.Villages.MapVillageRetrieve = visited;
                  Setup();
              })
        .Catch(&_loading, [this](const std::exception_ptr& error) {
            Log::Exception(error, "VillageMapBuilding.OnClicked failed to GetMapVillage!");
            GiveUp(error);
        });
}

void VillageMapViewModel::Follow(const Ref<MapEntity>& village) {
    const Ref<MapEntity> shown = Village();
    if (!shown || shown->EntityId != village->EntityId || shown->ResetAt >= village->ResetAt) return;
    _needs.Villages.MapVillageRetrieve->MapVillage = village;
    _needs.Villages.MapVillageRetrieve->IsCapturedByDeletedEmpire = false;
    Setup();
}

void VillageMapViewModel::GiveUp(const std::exception_ptr& error) {
    _needs.Signal.Fire(MappingState::Default);
    Refuse(error);
}

void VillageMapViewModel::OnClosed() {
    _loading.Renew();
    _choosing.Renew();
    _needs.Villages.MapVillageRetrieve = nullptr;
}

void VillageMapViewModel::Setup() {
    _choosing.Renew();
    for (VillageVariantViewModel* variant :
         {(VillageVariantViewModel*)Unclaimed(), (VillageVariantViewModel*)Neutral(),
          (VillageVariantViewModel*)Enemy(), (VillageVariantViewModel*)Owned()})
        variant->SetIsActive(false);
    _isChosen = false;
    ShowCapturing();
    const Ref<MapEntity> village = Village();
    if (!village) return;
    _needs.Frames
        .Run(&_choosing,
             ChooseVariant(village, _needs.Villages.MapVillageRetrieve->IsCapturedByDeletedEmpire))
        .Catch(&_choosing, [this](const std::exception_ptr& error) {
            Log::Exception(error, "VillageMapViewModel.Setup failed to check if player is in empire.");
            GiveUp(error);
        });
}

Routine VillageMapViewModel::ChooseVariant(Ref<MapEntity> village, bool isFallen) {
    const auto required = co_await _needs.Empires.GetEmpireGhLevelRequired();
    const auto level = co_await _needs.GreatHall.GetGreatHallLevel();
    const auto isInEmpire = co_await _needs.Empires.IsPlayerInEmpire();
    const auto ownId = co_await _needs.Empires.GetPlayerEmpireId();
    auto own = _needs.EmpireCity.GetEmpire().Catch(
        &_choosing, [](const std::exception&) -> Ref<IEmpireServiceEntry> { return nullptr; });
    const auto empire = co_await own;
    const bool isPending = empire && (empire->PlayerRank() == EmpireRankTypeEnum::PendingRequest ||
                                      empire->PlayerRank() == EmpireRankTypeEnum::PendingInvite);

    const DateTime now = PalvoTime::UtcNow();
    const bool isFree =
        now > village->ResetAt || StringExtensions::IsBlank(village->EmpireOwnerId) || isFallen;
    SetOwningEmpireName(QString::fromStdString(village->EmpireOwnerName));
    SetOwningEmpireFlagId(int(village->EmpireOwnerFlagId));
    OnPropertyChanged("SecondsLeft");
    SetCaptureCost(int(village->VillageCaptureSingleItemCost()));
    if (!village->VillageCaptureCosts.empty()) {
        const VillageCaptureCostItem& cost = village->VillageCaptureCosts[0];
        SetCaptureItem(!cost.ItemCost.empty()       ? int(cost.ItemCost[0].ItemType)
                       : !cost.ResourceCost.empty() ? int(cost.ResourceCost[0].ResourceType)
                                                    : 0);
        const auto hasItems = co_await _needs.Inventory.CanAfford(cost.ItemCost);
        const auto hasResources = co_await _needs.Inventory.CanAfford(cost.ResourceCost);
        SetCanAfford(hasItems && hasResources);
    }
    if (empire && isInEmpire && !isPending)
        SetIsImperialVillageUnlocked(std::ranges::count(empire->ImperialBuildingsUnlocked(),
                                                        ImperialBuildingTypeEnum::ImperialVillage) > 0);

    if (isFallen) ShowFallenEmpire();
    if (isFree && isInEmpire) {
        _needs.Neutral.IsPendingEmpireJoinRequest = isPending;
        _needs.Neutral.SetIsGreatHallLevel4(level > 3);
        _needs.Neutral.SetIsActive(true);
    } else if (isFree) {
        _needs.Unclaimed.SetIsRequiredGreatHallLevel(level >= required);
        _needs.Unclaimed.SetIsActive(true);
    } else if (isInEmpire && !isPending && ownId == village->EmpireOwnerId) {
        _needs.Owned.SetIsActive(true);
    } else {
        _needs.Enemy.Setup(level >= required, isInEmpire, isPending);
        _needs.Enemy.SetIsActive(true);
    }
    _isChosen = true;
    OnPropertyChanged("IsLoadingVillage");
    if (!isFree) // it is held for a time only
        _needs.Timers.Until(&_choosing, village->ResetAt).Then(&_choosing, [this] { Setup(); });
}

void VillageMapViewModel::ShowFallenEmpire() {
    GetTextsOr(_needs.Texts, &_choosing,
               {"VillageMapBuilding.DeletedEmpire.Title", "VillageMapBuilding.DeletedEmpire.Body"},
               {"Village of a Fallen Empire", "This village is loyal to an Empire that no longer exists, "
                                              "forgotten by the history books. It is now neutral."})
        .Then(&_choosing, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

void VillageMapViewModel::OnDonateButtonPressed() {
    const Ref<MapEntity> village = Village();
    if (!village || GetIsCapturing()) return;
    if ((_needs.Enemy.GetIsActive() && _needs.Enemy.IsPendingEmpireJoinRequest) ||
        (_needs.Neutral.GetIsActive() && _needs.Neutral.IsPendingEmpireJoinRequest))
        return Tell("VillageMapBuilding.IsPendingEmpireJoinRequest",
                    "Cannot capture this village until your Empire request is accepted!");
    _needs.Villages
        .CaptureVillage(int32_t(village->Location.X), int32_t(village->Location.Y),
                        int32_t(village->ParcelId), village->EntityId)
        .Catch(this, [this](const std::exception_ptr& error) {
            Log::Exception(error,
                           "NeutralVillageMapViewModel.OnDonateButtonPressed failed to capture village");
            Refuse(error);
        });
}

void VillageMapViewModel::Refuse(const std::exception_ptr& error) {
    const ApiResponseException* refusal = RefusalIn(error);
    if (refusal && refusal->ApiErrorType == ErrorTypeEnum::CapturingVillageWithInsufficientFunds)
        return Tell("ErrorTypeEnum.5634", "You cannot afford to capture this village!");
    if (refusal && refusal->ApiErrorType == ErrorTypeEnum::CapturingVillageWhileNotInEmpireException)
        return Tell("ErrorTypeEnum.5635", "You must join an empire to capture this village!");
    _needs.Notices.ShowFailure(error, "MapVillage.CannotClaim", "You cannot claim this village at this time.",
                               2.5f);
}

void VillageMapViewModel::Tell(const std::string& key, const std::string& otherwise) {
    _needs.Notices.Show(key, otherwise, 2.5f);
}

void VillageMapViewModel::OnExitButtonPressed() { _needs.Signal.Fire(MappingState::Default); }

} // namespace Palvo

#include "moc_VillageMapViewModel.cpp"
