#include "modules/base/battle/hud/BattleStarsViewModel.h"

#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

#include <algorithm>

namespace Palvo {

void BattleStarsViewModel::SetStarBannerText(const QString& value) {
    _valueStarBannerText = value;
    OnPropertyChanged("StarBannerText");
    SetNextBannerTrigger(true);
    Play(&SoundsEffects::StarBannerWhooshSound);
}

void BattleStarsViewModel::AddStar(int star) {
    constexpr const char* banners[] = {"Great Hall Destroyed", "Majority Cleared", "Total Victory"};
    if (star < 0 || star >= int(std::size(banners))) return;
    ++_starsToFinishMoving;
    _starBannerList.push_back(banners[star]);
    ShowNextBanner();
}

void BattleStarsViewModel::ShowNextBanner() {
    if (!_canShowNextBanner || _starBannerList.empty()) return;
    _canShowNextBanner = false;
    const QString text = _starBannerList.front();
    _starBannerList.erase(_starBannerList.begin());
    SetStarBannerText(text);
}

void BattleStarsViewModel::Light(int starCount) {
    SetFirstStarIsLit(starCount > 0);
    SetSecondStarIsLit(starCount > 1);
    SetThirdStarIsLit(starCount > 2);
}

void BattleStarsViewModel::ResetView() {
    Light(0);
    SetAttacker({});
    _starBannerList.clear();
    _starsToFinishMoving = 0;
    _canShowNextBanner = true;
    SetResetStarsTrigger(true); // ends the banner on show: it will not call back
}

void BattleStarsViewModel::PlayStarMovingSound() { Play(&SoundsEffects::StarFlyingSound); }

void BattleStarsViewModel::LightNextStar() {
    Light(GetFirstStarIsLit() + GetSecondStarIsLit() + GetThirdStarIsLit() + 1);
    Play(&SoundsEffects::StarSettleSound);
}

void BattleStarsViewModel::SetStarFinishedMoving() {
    _starsToFinishMoving = std::max(_starsToFinishMoving - 1, 0);
}

void BattleStarsViewModel::SetCanShowNextBanner() {
    _canShowNextBanner = true;
    ShowNextBanner();
}

void BattleStarsViewModel::Play(Ref<AudioClip> SoundsEffects::*clip) {
    _soundProvider.SoundsEffects().Then(
        this, [this, clip](const Ref<SoundsEffects>& sounds) { _soundService.PlayEffect((*sounds).*clip); });
}

} // namespace Palvo

#include "moc_BattleStarsViewModel.cpp"
