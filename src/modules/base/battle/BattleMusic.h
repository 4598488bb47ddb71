#pragma once

#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

namespace Palvo {

inline void PlayBattleMusic(Owner* owner, ISoundProvider& provider, ISoundService& service) {
    provider.SoundsMusic().Then(owner, [owner, &service](const Ref<SoundsMusic>& music) {
        service.SetConsecutiveMusic(music->BattleMusicIntro, music->BattleMusicLoop)
            .Catch(owner, [](const std::exception&) {}); // the battle is over already
    });
}

} // namespace Palvo
