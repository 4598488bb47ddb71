#include "modules/base/buildings/BuildingServices.h"

#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

namespace Palvo {

void BuildingServices::PlaySound(Owner* owner, Ref<AudioClip> SoundsEffects::*sound) {
    Sounds.SoundsEffects().Then(owner, [this, sound](const Ref<SoundsEffects>& sounds) {
        if (const Ref<AudioClip>& clip = sounds.get()->*sound) SoundService.PlayEffect(clip);
    });
}

} // namespace Palvo
