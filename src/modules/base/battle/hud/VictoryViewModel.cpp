#include "modules/base/battle/hud/VictoryViewModel.h"

#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/battle/IBattleKind.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/Travel.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

namespace Palvo {

void VictoryViewModel::Show(const BattleResult& result) {
    SetIsVictory(result.Status != BattleOutcome::Defeat);
    LightStars(result.IsReplay ? 0 : result.StarCount());
    SetIsReplayShown(result.IsReplay);
    SetIsUnconfirmed(result.IsUnconfirmed);
    SetIsRefused(result.IsRefused);
    SetIsOfWar(result.Destruction.has_value());
    SetDestruction(result.Destruction.value_or(0));
    _wayBack = result.WayBack;
    const auto gained = [&result](ItemTypeEnum type) {
        const int32_t* amount = result.ResourcesGained.Find(type);
        return amount ? *amount : 0;
    };
    SetGoldRewards(gained(ItemTypeEnum::Gold));
    SetWoodRewards(gained(ItemTypeEnum::Wood));
    SetStoneRewards(gained(ItemTypeEnum::Stone));
    SetGainedCrowns(result.Crowns);
    OwnedRows<VictoryScreenTroopViewModel>::List lost;
    for (const auto& [type, count] : result.TroopsLost)
        lost.push_back(MakeOwned<VictoryScreenTroopViewModel>(int(type), count));
    LostTroops().Set(std::move(lost));
    PlayMusic();
}

void VictoryViewModel::PlayMusic() {
    _soundProvider.SoundsMusic().Then(
        this, [this, isVictory = GetIsVictory()](const Ref<SoundsMusic>& music) {
            const Promise<> playing = isVictory
                                          ? _soundService.SetConsecutiveMusic(music->VictoryBattleMusicIntro,
                                                                              music->VictoryBattleMusicLoop)
                                          : _soundService.SetMusic(music->DefeatBattleMusic, 0, 1.25f, false);
            playing.Catch(this, [](const std::exception&) {}); // another one was asked for
        });
}

void VictoryViewModel::ResetView() {
    LightStars(0);
    SetIsReplayShown(false);
}

void VictoryViewModel::LightStars(int starCount) {
    SetFirstStarIsLit(starCount > 0);
    SetSecondStarIsLit(starCount > 1);
    SetThirdStarIsLit(starCount > 2);
}

void VictoryViewModel::PlayStarSound(int star) {
    const bool isLit[] = {GetFirstStarIsLit(), GetSecondStarIsLit(), GetThirdStarIsLit()};
    constexpr Ref<AudioClip> SoundsEffects::*clips[] = {&SoundsEffects::VictoryScreenOneStar,
                                                        &SoundsEffects::VictoryScreenTwoStar,
                                                        &SoundsEffects::VictoryScreenThreeStar};
    if (star < 0 || star > 2 || !isLit[star]) return;
    _soundProvider.SoundsEffects().Then(this, [this, clip = clips[star]](const Ref<SoundsEffects>& sounds) {
        _soundService.PlayEffect((*sounds).*clip);
    });
}

void VictoryViewModel::ReturnToMapView() { _wayBack ? _wayBack() : _travel.ToMap(); }

void VictoryViewModel::OnReplayButtonPressed() { _baseViewStateSignal.Fire(BaseViewState::Init); }

void VictoryTutorialViewModel::Show(const BattleResult& result) {
    if (result.Status == BattleOutcome::Defeat) AttributionEvents::Log("TutorialBattleLost");
    BattleResult prize = result;
    prize.Status = BattleOutcome::ThreeStarVictory;
    prize.ResourcesGained = {{ItemTypeEnum::Gold, 1000}, {ItemTypeEnum::Wood, 500}};
    VictoryViewModel::Show(prize);
}

} // namespace Palvo

#include "moc_VictoryViewModel.cpp"
