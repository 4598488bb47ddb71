#include "engine/sound/OpenAlAudio.h"

#include "core/Errors.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "engine/sound/VorbisStream.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <optional>

namespace Palvo {
namespace {

template <class Function> Function Extension(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

float Dot(Vector3 a, Vector3 b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }

// To the right of somebody who looks forward.
Vector3 Right(Vector3 up, Vector3 forward) {
    return {up.Y * forward.Z - up.Z * forward.Y, up.Z * forward.X - up.X * forward.Z,
            up.X * forward.Y - up.Y * forward.X};
}

float GainOf(float decibels) { return decibels <= -80 ? 0 : std::pow(10.f, decibels / 20); }

} // namespace

// Decodes a clip while it plays, up to two seconds ahead, so that a long track starts at once and a slow
// frame is not heard.
class OpenAlAudio::Source final : public IAudioSource {
public:
    Source(OpenAlAudio& audio, const Settings& settings) : _audio(audio), _settings(settings) {
        _audio._sources.push_back(this);
        Attach();
    }
    ~Source() override {
        Detach();
        std::erase(_audio._sources, this);
    }

    void SetClip(const Ref<AudioClip>& clip) override {
        Stop();
        _stream = clip ? _audio.OpenClip(*clip) : nullptr;
    }
    void Play() override {
        _isPlaying = _stream != nullptr;
        if (_isPlaying) ++(_settings.SpatialBlend > 0 ? _audio._tally.Placed : _audio._tally.Everywhere);
        _wasHeard = _settings.SpatialBlend == 0;
        SetTime(0);
    }
    bool IsPlaying() override { return _isPlaying; }

    float Volume() override { return _volume; }
    void SetVolume(float volume) override {
        _volume = std::clamp(volume, 0.f, 1.f);
        UpdateGain();
    }

    float Time() override {
        if (!_stream) return 0;
        ALint offset = 0;
        if (_source && _isPlaying) alGetSourcei(_source, AL_SAMPLE_OFFSET, &offset);
        return float(double((_queueStart + offset) % _stream->Length()) / _stream->Rate());
    }
    void SetTime(float seconds) override {
        if (!_stream) return;
        Empty();
        _queueStart =
            std::clamp<int64_t>(int64_t(double(seconds) * _stream->Rate()), 0, _stream->Length() - 1);
        _stream->Seek(_queueStart);
        Update();
    }
    void StopAfter(float seconds) override { _stopAt = _audio._clock + double(seconds); }

    void Update() {
        if (_stopAt && _audio._clock >= *_stopAt) Stop();
        if (!_source || !_isPlaying) return;
        UpdateGain();
        Refill();
        ALint state = 0;
        alGetSourcei(_source, AL_SOURCE_STATE, &state);
        if (state == AL_PLAYING) return;
        if (_queued.empty())
            Stop();
        else
            alSourcePlay(_source);
    }

    // The device has gone, or there is a new one.
    void Detach() {
        _queueStart = _stream ? int64_t(double(Time()) * _stream->Rate()) : 0;
        Empty();
        if (_source) alDeleteSources(1, &_source);
        if (_source) alDeleteBuffers(ALsizei(_buffers.size()), _buffers.data());
        _source = 0;
    }
    void Attach() {
        alGetError();
        alGenSources(1, &_source);
        if (alGetError() != AL_NO_ERROR) _source = 0; // more sounds than the device can play
        if (!_source) return;
        alGenBuffers(ALsizei(_buffers.size()), _buffers.data());
        alSourcei(_source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(_source, AL_ROLLOFF_FACTOR, 0);
        alSourcef(_source, AL_PITCH, _settings.Pitch);
        if (_isPlaying) SetTime(float(double(_queueStart) / _stream->Rate()));
    }

private:
    static constexpr int MostBuffersAFrame = 2; // of a quarter of a second each

    void Stop() {
        _isPlaying = false;
        _stopAt.reset();
        Empty();
        _queueStart = 0;
    }

    void Empty() {
        if (_source) {
            alSourceStop(_source);
            alSourcei(_source, AL_BUFFER, 0);
        }
        _queued.clear();
        _free.assign(_buffers.begin(), _buffers.end());
    }

    void Refill() {
        ALint played = 0;
        alGetSourcei(_source, AL_BUFFERS_PROCESSED, &played);
        for (; played > 0; --played) {
            ALuint buffer = 0;
            alSourceUnqueueBuffers(_source, 1, &buffer);
            _free.push_back(buffer);
            _queueStart = (_queueStart + _queued.front()) % _stream->Length();
            _queued.pop_front();
        }
        for (int decoded = 0; decoded < MostBuffersAFrame && !_free.empty(); ++decoded) {
            const std::vector<int16_t> samples = _stream->Read(size_t(_stream->Rate()) / 4, _settings.Loop);
            if (samples.empty()) break;
            const ALuint buffer = _free.back();
            _free.pop_back();
            alBufferData(buffer, _stream->Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                         samples.data(), ALsizei(samples.size() * 2), _stream->Rate());
            alSourceQueueBuffers(_source, 1, &buffer);
            _queued.push_back(int64_t(samples.size()) / _stream->Channels());
        }
    }

    void UpdateGain() {
        if (!_source) return;
        const Listener& listener = _audio._listener;
        const Vector3 way = _settings.Position - listener.Position;
        const float distance = std::sqrt(Dot(way, way));
        const float range = std::max(_settings.MaxDistance - _settings.MinDistance, 1e-3f);
        const float nearness = std::clamp((_settings.MaxDistance - distance) / range, 0.f, 1.f);
        const float blend = _settings.SpatialBlend;
        const float group = _settings.Output ? GainOf(_settings.Output->Decibels) : 1;
        const float gain = _volume * group * (1 - blend + blend * nearness);
        alSourcef(_source, AL_GAIN, gain);
        constexpr float quietest = 0.02f;
        if (_isPlaying && gain >= quietest && !std::exchange(_wasHeard, true)) ++_audio._tally.Audible;
        // Flat sounds come from straight ahead. The device's z points backwards.
        const float share = blend / _settings.MaxDistance; // what is near is heard in both ears
        alSource3f(_source, AL_POSITION, share * Dot(way, Right(listener.Up, listener.Forward)),
                   share * Dot(way, listener.Up), -share * Dot(way, listener.Forward) - 1);
    }

    OpenAlAudio& _audio;
    const Settings _settings;
    ALuint _source = 0;
    std::array<ALuint, 8> _buffers{};
    std::vector<ALuint> _free;
    std::deque<int64_t> _queued; // frames in each buffer that plays
    int64_t _queueStart = 0;     // the frame of the clip where the first of them starts
    std::unique_ptr<SampleStream> _stream;
    std::optional<double> _stopAt;
    float _volume = 1;
    bool _isPlaying = false;
    bool _wasHeard = false; // and counted
};

OpenAlAudio::OpenAlAudio(ITime& time, Output output) : _time(time) { Open(output); }

OpenAlAudio::~OpenAlAudio() { Close(); }

void OpenAlAudio::Open(Output output) {
    if (output == Output::Device) _device = alcOpenDevice(nullptr);
    const ALCint silent[] = {ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_SHORT_SOFT,
                             ALC_FREQUENCY,
                             RenderedRate,
                             0};
    const ALCint heard[] = {ALC_MONO_SOURCES, 512, 0};
    _context = _device ? alcCreateContext(_device, heard) : nullptr;
    _isSilent = !_context;
    if (_isSilent) {
        if (_device) alcCloseDevice(_device); // it cannot be played on
        _device = Extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
        _context = _device ? alcCreateContext(_device, silent) : nullptr;
    }
    if (!_context || !alcMakeContextCurrent(_context)) throw Error("No sound can be made");
}

void OpenAlAudio::Close() {
    alcMakeContextCurrent(nullptr);
    if (_context) alcDestroyContext(std::exchange(_context, nullptr));
    if (_device) alcCloseDevice(std::exchange(_device, nullptr));
}

std::unique_ptr<IAudioSource> OpenAlAudio::CreateSource(const IAudioSource::Settings& settings) {
    return std::make_unique<Source>(*this, settings);
}

std::unique_ptr<SampleStream> OpenAlAudio::OpenClip(const AudioClip& clip) {
    constexpr float longest = 4; // seconds
    if (clip.Length > longest) return std::make_unique<VorbisStream>(clip.Data);
    Ref<const DecodedClip>& decoded = _shortClips[clip.Data];
    if (!decoded) {
        VorbisStream stream(clip.Data);
        decoded = std::make_shared<const DecodedClip>(stream);
    }
    return std::make_unique<MemoryStream>(decoded);
}

void OpenAlAudio::SetListener(Vector3 position, Vector3 forward, Vector3 up) {
    _listener = {position, forward, up};
}

void OpenAlAudio::Tick() {
    _clock += double(_time.UnscaledDeltaTime());
    ReplaceLostDevice();
    for (Source* source : _sources) source->Update();
    if (_isSilent) Render();
}

void OpenAlAudio::SetPaused(bool isPaused) {
    static const auto pause = Extension<LPALCDEVICEPAUSESOFT>("alcDevicePauseSOFT");
    static const auto resume = Extension<LPALCDEVICERESUMESOFT>("alcDeviceResumeSOFT");
    if (!_isSilent) (isPaused ? pause : resume)(_device);
}

void OpenAlAudio::ReplaceLostDevice() {
    constexpr double BetweenTries = 5; // seconds
    ALCint isConnected = _clock < _nextTry;
    if (!_isSilent) alcGetIntegerv(_device, ALC_CONNECTED, 1, &isConnected);
    if (isConnected) return;
    _nextTry = _clock + BetweenTries; // there may be none yet
    for (Source* source : _sources) source->Detach();
    Close();
    Open(Output::Device);
    for (Source* source : _sources) source->Attach();
    OnConfigurationChanged.Raise(true);
}

void OpenAlAudio::Render() {
    static const auto render = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    _framesToRender += double(_time.UnscaledDeltaTime()) * RenderedRate;
    const auto frames = size_t(_framesToRender);
    _framesToRender -= double(frames);
    _rendered.resize(frames * 2);
    render(_device, _rendered.data(), ALCsizei(frames));
}

} // namespace Palvo
