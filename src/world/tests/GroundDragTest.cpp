#include "world/GroundDrag.h"

#include "foundation/contracts/IInput.h"

#include <gtest/gtest.h>

#include <vector>

namespace Palvo {
namespace {

struct Eye : GroundDrag {
    struct Frame {
        float Seconds;
        float Way; // of the finger, as far as the frame has heard of it
    };

    // How far the eye goes on when it is let go after these frames.
    float Flick(const std::vector<Frame>& frames) {
        QVector3D place;
        float now = 0, finger = 0;
        FrameTouch thumb;
        Follow(thumb, place, now);
        thumb.Rests = false;
        for (const Frame& frame : frames) {
            now += frame.Seconds;
            finger += frame.Way;
            place += Follow(thumb, place + QVector3D(finger, 0, 0), now);
        }
        const QVector3D start = place;
        for (DriftFrom(place); IsDrifting() && now < 60; now += 1 / 60.f) place = Drift(place, 1 / 60.f);
        EXPECT_LT(now, 5) << "it comes to rest";
        return place.distanceToPoint(start);
    }
};

TEST(GroundDrag, AFlickCarriesAsFarHoweverIrregularTheFramesAre) {
    const std::vector<Eye::Frame> steady(15, {1 / 60.f, 100 / 60.f});
    const float usual = Eye().Flick(steady);
    EXPECT_NEAR(usual, 17.5f, 1);
    // One that comes right after a long one shows where the finger has gone meanwhile.
    const std::vector<Eye::Frame> busy[] = {{{0.1f, 10}, {0.002f, 0}, {0.1f, 10}, {0.002f, 0.2f}},
                                            {{0.016f, 1.6f}, {0.2f, 1.6f}, {0.001f, 18.5f}},
                                            {{0.3f, 0}, {0.001f, 30}, {0.016f, 1.6f}, {0.016f, 1.6f}},
                                            {{2, 200}}};
    for (const std::vector<Eye::Frame>& frames : busy) EXPECT_NEAR(Eye().Flick(frames), usual, 0.2f * usual);
    EXPECT_EQ(Eye().Flick({{0.016f, 10}, {0.1f, 0}}), 0) << "the finger had come to rest";
}

} // namespace
} // namespace Palvo
