#include "modules/empire/vault/VaultViewModel.h"

#include "api/records/map/MapBuildings.h"
#include "core/Log.h"
#include "foundation/TimeExtensions.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/empire/EmpireCityState.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/map/IVillageService.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

namespace Palvo {

VaultViewModel::VaultViewModel(const Needs& needs)
    : _needs(needs), _recap(MakeOwned<Palvo::VaultRecapViewModel>()) {
    SetVaultRecapViewModel(_recap.get());
    _recap->OnDone.Subscribe(this, &VaultViewModel::Setup);
    needs.Villages.GiftClaims.Show(this, [this](bool isAny) { SetIsSending(isAny); });
    GetTextsOr(needs.Texts, this,
               {"Vault.NextGiftsIn", "Vault.Villages", "Vault.YourEmpireControls", "Vault.Village"},
               {"Next gifts in:", "VILLAGES", "YOUR EMPIRE CONTROLS", "VILLAGE"})
        .Then(this, [this](const std::vector<std::string>& texts) {
            _nextGiftsIn = texts[0];
            _villages = texts[1];
            SetYourEmpireControls(QString::fromStdString(texts[2]));
            _village = texts[3];
            OnPropertyChanged("ControlledVillageCount");
            OnPropertyChanged("GiftsResetTime");
        });
}

void VaultViewModel::OnPropertyChanged(const std::string& propertyName) {
    ViewModel::OnPropertyChanged(propertyName);
    if (propertyName == "ControlledVillageCount") ViewModel::OnPropertyChanged("ControlledVillageCountStr");
    if (propertyName == "GiftsResetTime") ViewModel::OnPropertyChanged("NextGiftsIn");
    if (propertyName == "GiftsSelectedCount") ViewModel::OnPropertyChanged("HasSelectedGifts");
}

QString VaultViewModel::GetControlledVillageCountStr() const {
    const int count = GetControlledVillageCount();
    return QString::number(count) + " " + QString::fromStdString(count == 1 ? _village : _villages);
}

QString VaultViewModel::GetNextGiftsIn() const {
    return QString::fromStdString(_nextGiftsIn + " " +
                                  DateTimeExtensions::ToCountdownText(GetGiftsResetTime()));
}

bool VaultViewModel::GetHasSelectedGifts() const { return GetGiftsSelectedCount() > 0; }

void VaultViewModel::SetGiftsSelectedCount(const int& count) {
    _valueGiftsSelectedCount = count;
    OnPropertyChanged("GiftsSelectedCount");
    (count == 1
         ? GetTextOr(_needs.Texts, this, "Vault.ClaimOneGift", "CLAIM 1 GIFT")
         : GetTextOr(_needs.Texts, this, TextWithArgs("Vault.ClaimButtonText", {std::to_string(count)}),
                     "CLAIM " + std::to_string(count) + " GIFTS"))
        .Then(this, [this](const std::string& text) { SetClaimButtonText(QString::fromStdString(text)); });
}

// The gifts

void VaultViewModel::OnOpened() {
    CommandNews::Instance().DoneAfterAll.Subscribe(&_visit, [this] {
        if (!_recap->GetIsActive()) Setup(); // they may have been taken
    });
    Setup();
}

void VaultViewModel::OnClosed() {
    _visit.Renew();
    _nextGifts.Cancel();
}

void VaultViewModel::Setup() {
    if (GetIsSending()) return; // the answer brings the recap
    _recap->SetIsActive(false);
    SetGiftsRemaining(GetGiftsRemaining() + GetGiftsSelectedCount());
    SetGiftsSelectedCount(0);
    for (const auto& row : AvailableVaultItems()) row->SetCount(0);
    _loading->Run([this](Owner* latest) {
        return _needs.City.GetEmpire()
            .Then(latest,
                  [this](const Ref<IEmpireServiceEntry>& empire) {
                      _empireId = empire->EmpireId();
                      return _needs.Villages.GetGifts(_empireId);
                  })
            .Then(
                latest, [this](const Ref<ImperialVillageGiftsRetrieve>& gifts) { Show(*gifts); },
                [this](const std::exception_ptr& error) {
                    if (RefusalIn(error)) _needs.Notices.ShowReason(error);
                    std::rethrow_exception(error);
                });
    });
}

void VaultViewModel::Show(const ImperialVillageGiftsRetrieve& gifts) {
    if (!gifts.ImperialVillageData || GetIsSending()) return;
    const ImperialVillageData& data = *gifts.ImperialVillageData;
    SetControlledVillageCount(data.VillageCount);
    SetGiftsRemaining(data.GiftsRemaining);
    SetGiftsSelectedCount(0);
    SetGiftsResetTime(data.GiftsResetAt);
    _nextGifts.AskAt(data.GiftsResetAt, [this] { Setup(); });
    OwnedRows<VaultItemViewModel>::List rows;
    for (const ItemTypeEnum type : data.SelectableGiftItemTypes) {
        rows.push_back(MakeOwned<VaultItemViewModel>());
        rows.back()->SetItemType(int(type));
        rows.back()->OnChosen.Subscribe(this, &VaultViewModel::Choose);
    }
    _recap->CollectedGifts().Set({});
    AvailableVaultItems().Set(std::move(rows));
}

void VaultViewModel::Choose(VaultItemViewModel& row, int change) {
    if (GetIsSending()) return;
    if (change > 0 && (GetGiftsRemaining() < 1 || row.GetIsRecap())) {
        GetTextOr(_needs.Texts, &_visit, "Vault.NoGiftError",
                  "No gifts available. Claim a village on the map and wait for the next gift timer!")
            .Then(&_visit,
                  [this](const std::string& text) { _needs.Dialogs.ShowText(text, 1.3f, false, 0.5f); });
        return;
    }
    if (change < 0 && (row.GetCount() < 1 || row.GetIsRecap())) return;
    SetGiftsRemaining(GetGiftsRemaining() - change);
    SetGiftsSelectedCount(GetGiftsSelectedCount() + change);
    row.SetCount(row.GetCount() + change);
}

void VaultViewModel::OnClaimGiftsButtonPressed() {
    if (GetIsSending()) return;
    ClaimImperialVillageGiftsData claim;
    for (const auto& row : AvailableVaultItems())
        if (row->GetCount() > 0) claim.GiftsSelected.Set(ItemTypeEnum(row->GetItemType()), row->GetCount());
    _needs.Villages.ClaimGifts(_empireId, claim)
        .Then(
            this, [this] { ShowRecap(); },
            [this](const std::exception_ptr& error) {
                const ApiResponseException* refusal = RefusalIn(error);
                if (!refusal) Log::Exception(error, "VaultViewModel.OnClaimGiftsButtonPressed failed!");
                if (refusal &&
                    refusal->ApiErrorType == ErrorTypeEnum::ClaimingIncorrectAmountOfVillageGiftsException) {
                    _needs.Notices.Show("Vault.NotEnoughGiftsClaimed",
                                        "Please claim all daily gifts to continue!");
                    if (GetGiftsRemaining() > 0) return; // the player has left some
                } else {
                    _needs.Notices.ShowReason(error);
                }
                if (refusal) Setup(); // the server has other gifts than these
            });
}

void VaultViewModel::ShowRecap() {
    QList<ViewModel*> collected;
    int sum = 0;
    for (const auto& row : AvailableVaultItems()) {
        if (row->GetCount() < 1) continue;
        sum += row->GetCount();
        row->SetIsRecap(true);
        collected.append(row.get());
    }
    _recap->CollectedGifts().Set(collected);
    (sum == 1 ? GetTextOr(_needs.Texts, this, "Vault.CollectedOneGift", "YOU COLLECTED 1 GIFT")
              : GetTextOr(_needs.Texts, this, TextWithArgs("Vault.CollectedRecap", {std::to_string(sum)}),
                          "YOU COLLECTED " + std::to_string(sum) + " GIFTS"))
        .Then(this, [this](const std::string& text) {
            _recap->SetCollectedRecapText(QString::fromStdString(text));
        });
    _recap->SetIsActive(true);
    SetGiftsSelectedCount(0); // they are the player's
}

void VaultViewModel::OnExitButtonPressed() { _needs.State.Fire(EmpireCityState::Default); }

} // namespace Palvo

#include "moc_VaultViewModel.cpp"
