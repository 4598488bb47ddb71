#pragma once

#include "engine/views/GuardedObject.h"

#include <QString>

namespace Palvo {

// Lets views make a sound: `Sounds.play("SoundsEffects.GoldCollectSound")`. What is tapped sounds by itself.
class ViewSounds : public GuardedObject {
    Q_OBJECT
public:
    Q_INVOKABLE void play(const QString& name, float randomPitchRange = 0, int index = 0) const;
};

} // namespace Palvo
