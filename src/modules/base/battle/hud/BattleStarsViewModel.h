#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"

#include <vector>

namespace Palvo {

class ISoundProvider;
class ISoundService;
struct AudioClip;
struct SoundsEffects;

// The stars of a battle. Each one that is earned gets a banner, and then flies to its place: the view calls
// back as it goes, so that banners wait for each other and the end of the battle for the last star.
class BattleStarsViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(QString, StarBannerText)
    TRIGGER(NextBannerTrigger)
    TRIGGER(ResetStarsTrigger)
    QUIET_PROPERTY(bool, FirstStarIsLit, false)
    QUIET_PROPERTY(bool, SecondStarIsLit, false)
    QUIET_PROPERTY(bool, ThirdStarIsLit, false)
    QUIET_PROPERTY(QString, Attacker) // whose stars they are, if not the player's
public:
    BattleStarsViewModel(ISoundProvider& soundProvider, ISoundService& soundService)
        : _soundProvider(soundProvider), _soundService(soundService) {}

    // 0 for the great hall, 1 for half of the base, 2 for all of it.
    void AddStar(int star);
    int StarsToFinishMoving() const { return _starsToFinishMoving; }
    void Light(int starCount);
    void ResetView(); // forgets banners that wait

    Q_INVOKABLE void PlayStarMovingSound();
    Q_INVOKABLE void LightNextStar();
    Q_INVOKABLE void SetStarFinishedMoving();
    Q_INVOKABLE void SetCanShowNextBanner();

private:
    void ShowNextBanner();
    void Play(Ref<AudioClip> SoundsEffects::*clip);

    ISoundProvider& _soundProvider;
    ISoundService& _soundService;
    std::vector<QString> _starBannerList;
    bool _canShowNextBanner = true;
    int _starsToFinishMoving = 0;
};

} // namespace Palvo
