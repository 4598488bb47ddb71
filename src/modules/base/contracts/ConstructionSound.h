#pragma once

#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

namespace Palvo {

// What is heard when builders begin: they soon go on in silence.
inline void PlayConstructionSound(Owner* owner, ISoundProvider& sounds, ISoundService& service) {
    sounds.SoundsEffects()
        .Then(owner,
              [&service](const Ref<SoundsEffects>& effects) {
                  return service.PlayEffect(effects->ConstructionSounds);
              })
        .Then(owner, [&service](const Sound& sound) { return service.FadeOut(sound, 1, 2.5f); })
        .Catch(owner, [](const std::exception&) {});
}

} // namespace Palvo
