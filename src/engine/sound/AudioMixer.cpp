#include "engine/contracts/IAudio.h"

namespace Palvo {

Ref<AudioMixer::Group> AudioMixer::FindGroup(const std::string& text) const {
    for (const Ref<Group>& group : Groups)
        if (group->Name.find(text) != text.npos) return group;
    return nullptr;
}

void AudioMixer::SetFloat(const std::string& parameter, float decibels) {
    for (const Ref<Group>& group : Groups)
        if (group->VolumeParameter == parameter) group->Decibels = decibels;
}

} // namespace Palvo
