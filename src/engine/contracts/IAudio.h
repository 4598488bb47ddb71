#pragma once

#include "core/Ref.h"
#include "core/Signal.h"
#include "core/Vector3.h"

#include <memory>
#include <string>
#include <vector>

namespace Palvo {

// A sound of the content.
struct AudioClip {
    std::string Name;
    float Length = 0;            // seconds
    Ref<const std::string> Data; // the file itself, Ogg Vorbis
};

// The groups that sounds belong to, each with the parameter that sets its volume. An asset of the content.
struct AudioMixer {
    struct Group {
        std::string Name;
        std::string VolumeParameter;
        float Decibels = 0;
    };
    std::vector<Ref<Group>> Groups;

    // The first group whose name contains the text, or none.
    Ref<Group> FindGroup(const std::string& text) const;
    void SetFloat(const std::string& parameter, float decibels);
};

// One voice: it plays a clip at a time, and falls silent when it is deleted.
class IAudioSource {
public:
    struct Settings {
        Ref<AudioMixer::Group> Output; // none: nothing but the source's own volume counts
        float Pitch = 1;
        bool Loop = false;
        // From 0, heard the same everywhere, to 1, heard from its position: at full volume up to the smallest
        // distance, then evenly less, and not at all from the greatest one on.
        float SpatialBlend = 0;
        Vector3 Position;
        float MinDistance = 1;
        float MaxDistance = 500;
    };

    virtual ~IAudioSource() = default;
    virtual void SetClip(const Ref<AudioClip>& clip) = 0; // stops what plays; none is silence
    virtual void Play() = 0;                              // from the start
    virtual bool IsPlaying() = 0;
    virtual float Volume() = 0;
    virtual void SetVolume(float volume) = 0; // from 0 to 1, others are brought there
    virtual float Time() = 0;                 // where in the clip it plays, in seconds
    virtual void SetTime(float seconds) = 0;
    virtual void StopAfter(float seconds) = 0; // on the audio clock
};

// What the device can let the player hear.
class IAudio {
public:
    virtual ~IAudio() = default;
    Event<bool> OnConfigurationChanged; // such as another output device, which is true then

    virtual std::unique_ptr<IAudioSource> CreateSource(const IAudioSource::Settings& settings) = 0;
    // From where the player hears positioned sounds.
    virtual void SetListener(Vector3 position, Vector3 forward, Vector3 up) = 0;
};

} // namespace Palvo
