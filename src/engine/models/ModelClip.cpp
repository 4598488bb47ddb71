/*
 * Samples the three tracks of a movement at one time, easing between the keys around it; an empty
 * track leaves the pose's default.
 */
#include "engine/models/ModelClip.h"

#include <algorithm>

namespace Palvo {
namespace {

void Read(const ModelClip::Track& track, float time, float (&values)[3]) {
    if (track.empty()) return;
    size_t next = 0;
    while (next + 1 < track.size() && track[next].At < time) ++next;
    const ModelClip::Key &before = track[next ? next - 1 : 0], &after = track[next];
    const float span = after.At - before.At;
    // Before the first key both keys are the same and share is 1; after the last it is clamped to
    // 1.
    const float share = span > 0 ? std::clamp((time - before.At) / span, 0.f, 1.f) : 1;
    const float gentle = share * share * (3 - 2 * share);
    for (int i = 0; i < 3; ++i) values[i] = before.Values[i] + (after.Values[i] - before.Values[i]) * gentle;
}

} // namespace

ModelClip::Pose ModelClip::Movement::At(float time) const {
    Pose pose;
    Read(Turn, time, pose.Turn);
    Read(Move, time, pose.Move);
    Read(Size, time, pose.Size);
    return pose;
}

} // namespace Palvo
