#pragma once

#include "core/Lifecycle.h"
#include "engine/contracts/IAudio.h"

#include <AL/alc.h>

#include <cstdint>
#include <limits>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Palvo {

class ITime;
class SampleStream;
struct DecodedClip;

// Plays through the device. Where there is none, sounds still advance and end, by the game's clock, unheard;
// so do they in tests, which can look at what would be heard.
class OpenAlAudio final : public IAudio, public ITickable {
public:
    enum class Output { Device, Silent };

    explicit OpenAlAudio(ITime& time) : OpenAlAudio(time, Output::Device) {}
    OpenAlAudio(ITime& time, Output output);
    ~OpenAlAudio() override;

    std::unique_ptr<IAudioSource> CreateSource(const IAudioSource::Settings& settings) override;
    void SetListener(Vector3 position, Vector3 forward, Vector3 up) override;
    void Tick() override;
    // Neither plays what it has been given ahead nor keeps the device awake.
    void SetPaused(bool isPaused);

    // How many sounds have begun since this was last asked, and how many of those that have a place were near
    // enough to be heard.
    struct Tally {
        int Everywhere = 0, Placed = 0, Audible = 0;
    };
    Tally TakeTally() { return std::exchange(_tally, {}); }

    // The latest frame's share of sound, left and right in turn; only without a device.
    const std::vector<int16_t>& Rendered() const { return _rendered; }
    static constexpr int RenderedRate = 44100;

private:
    class Source;
    struct Listener {
        Vector3 Position, Forward{0, 0, 1}, Up{0, 1, 0};
    };

    // Short clips are decoded once: in a battle the same few sound many times a second.
    std::unique_ptr<SampleStream> OpenClip(const AudioClip& clip);

    void Open(Output output);
    void Close();
    void ReplaceLostDevice();
    void Render();

    ITime& _time;
    ALCdevice* _device = nullptr;
    ALCcontext* _context = nullptr;
    bool _isSilent = false;
    double _clock = 0; // seconds of unscaled time
    double _nextTry = std::numeric_limits<double>::infinity(); // for a device in place of a lost one
    double _framesToRender = 0;
    std::vector<int16_t> _rendered;
    Listener _listener;
    Tally _tally;
    std::vector<Source*> _sources;
    std::unordered_map<Ref<const std::string>, Ref<const DecodedClip>> _shortClips;
};

} // namespace Palvo
