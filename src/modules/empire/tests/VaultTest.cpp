#include "modules/empire/tests/CityFixture.h"

#include "api/records/map/MapBuildings.h"
#include "engine/tools/ViewCheck.h"
#include "modules/empire/vault/VaultViewModel.h"
#include "stores/map/IVillageService.h"

namespace Palvo {
namespace {

using Item = ItemTypeEnum;

struct FakeVillages : IVillageService {
    ImperialVillageData Gifts{4, {}, 3, {Item::Kibble, Item::FireWood}};
    Promise<> Claimed;
    std::string Asked;
    int Reads = 0;
    std::optional<Promise<Ref<ImperialVillageGiftsRetrieve>>> Read; // else at once

    Promise<Ref<Poco::MapVillageRetrieve>> GetMapVillage(int32_t, int32_t, int32_t,
                                                         const std::string&) override {
        return {};
    }
    Promise<Ref<CaptureMapVillageRetrieve>> CaptureVillage(int32_t, int32_t, int32_t,
                                                           const std::string&) override {
        return {};
    }
    Promise<Ref<ImperialVillageGiftsRetrieve>> GetGifts(const std::string&) override {
        ++Reads;
        return Read.value_or(Promise<Ref<ImperialVillageGiftsRetrieve>>::Resolved(Answer()));
    }
    Ref<ImperialVillageGiftsRetrieve> Answer() const {
        return std::make_shared<ImperialVillageGiftsRetrieve>(std::make_shared<ImperialVillageData>(Gifts));
    }
    Promise<> ClaimGifts(const std::string& empire, const ClaimImperialVillageGiftsData& data) override {
        Asked = empire;
        for (const auto& [item, count] : data.GiftsSelected)
            Asked += " " + std::to_string(count) + " " + ToString(item);
        GiftClaims.Begin("");
        return Claimed.Finally(nullptr, [this] { GiftClaims.End(""); });
    }
};

struct VaultTest : CityFixture {
    FakeVillages Villages;
    Owned<VaultViewModel> Vault = MakeOwned<VaultViewModel>(
        VaultViewModel::Needs{Villages, Get<IEmpireCityService>(), Get<EmpireCityStateSignal>(), Texts,
                              Dialogs, Get<ErrorNotices>(), Timers});
    VaultTest() {
        Villages.Gifts.GiftsResetAt = In(60);
        Get<IEmpireService>().Setup(Record);
        Vault->OnOpened();
    }
    void Choose(size_t row, int times = 1) {
        for (int i = 0; i < times; ++i) Vault->AvailableVaultItems()[row].OnVaultItemPressed();
    }
};

TEST_F(VaultTest, ThePlayerTakesAllGiftsAtOnce) {
    EXPECT_EQ(ViewFaults(*Vault), "");
    EXPECT_EQ(Vault->GetControlledVillageCountStr(), "4 VILLAGES");
    Vault->AvailableVaultItems()[0].OnMinusButtonPressed();
    Choose(0);
    EXPECT_EQ(Vault->GetClaimButtonText(), "CLAIM 1 GIFT");
    Choose(0);
    Choose(1);
    EXPECT_EQ(Vault->GetGiftsRemaining(), 0);
    EXPECT_EQ(Vault->GetClaimButtonText(), "CLAIM 3 GIFTS");
    Choose(1); // no more
    EXPECT_EQ(Vault->GetGiftsSelectedCount(), 3);
    EXPECT_TRUE(Dialogs.LastMessage.starts_with("No gifts available"));

    // A refusal leaves the choice.
    Vault->OnClaimGiftsButtonPressed();
    Vault->OnClaimGiftsButtonPressed();
    EXPECT_EQ(Villages.Asked, "home 2 Kibble 1 FireWood");
    std::exchange(Villages.Claimed, {}).Reject(Error("No line"));
    EXPECT_EQ(Vault->GetGiftsSelectedCount(), 3);
    EXPECT_FALSE(Vault->GetVaultRecapViewModel()->GetIsActive());

    Vault->OnClaimGiftsButtonPressed();
    Villages.Claimed.Resolve();
    VaultRecapViewModel& recap = *Vault->GetVaultRecapViewModel();
    EXPECT_TRUE(recap.GetIsActive());
    EXPECT_EQ(recap.GetCollectedRecapText(), "YOU COLLECTED 3 GIFTS");
    EXPECT_EQ(recap.CollectedGifts().Count(), 2);
    Vault->AvailableVaultItems()[0].OnMinusButtonPressed(); // they are taken
    EXPECT_EQ(Vault->AvailableVaultItems()[0].GetCount(), 2);
    Villages.Gifts.GiftsRemaining = 0;
    recap.OnDoneButtonPressed();
    EXPECT_FALSE(recap.GetIsActive());
    EXPECT_EQ(Vault->GetGiftsSelectedCount(), 0);
}

// Gifts are taken by their claim alone, whatever becomes of other answers.
TEST_F(VaultTest, WhatWasChosenAndLeftIsThereAgain) {
    Choose(0, 3);
    Villages.Read = Promise<Ref<ImperialVillageGiftsRetrieve>>::Rejected(Error("No line"));
    Vault->OnClosed();
    Vault->OnOpened();
    EXPECT_EQ(Vault->GetGiftsRemaining(), 3);
    Choose(0, 3);
    Villages.Read.emplace();
    Vault->OnOpened();
    Choose(1, 3);
    Vault->OnClaimGiftsButtonPressed();
    Vault->OnOpened();
    Villages.Read->Resolve(Villages.Answer());
    EXPECT_EQ(Vault->GetGiftsSelectedCount(), 3);
    Villages.Claimed.Resolve();
    EXPECT_EQ(Vault->GetVaultRecapViewModel()->CollectedGifts().Count(), 1);
    Villages.Read.emplace();
    Vault->GetVaultRecapViewModel()->OnDoneButtonPressed();
    EXPECT_EQ(Vault->GetGiftsRemaining(), 0);
}

TEST_F(VaultTest, WhoChoosesWhileAVillageIsCapturedSeesItsGift) {
    Choose(0, 3);
    Villages.Gifts.GiftsRemaining = 4;
    Vault->OnClaimGiftsButtonPressed();
    const ApiResponseException refusal(ErrorTypeEnum::ClaimingIncorrectAmountOfVillageGiftsException);
    std::exchange(Villages.Claimed, {}).Reject(refusal);
    EXPECT_EQ(Vault->GetGiftsRemaining(), 4);
    Choose(0, 3);
    Vault->OnClaimGiftsButtonPressed(); // without the last one
    Villages.Claimed.Reject(refusal);
    EXPECT_EQ(Vault->GetGiftsSelectedCount(), 3);
}

TEST_F(VaultTest, TheNextGiftsAreAskedForWhenTheyAreDue) {
    EXPECT_EQ(Villages.Reads, 1);
    for (int i = 0; i < 70; ++i) Pass(1);
    EXPECT_EQ(Villages.Reads, 3); // once more, as nothing had changed
    Vault->OnOpened();
    Pass(70);
    EXPECT_EQ(Villages.Reads, 4);
}

} // namespace
} // namespace Palvo
