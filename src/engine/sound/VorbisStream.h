#pragma once

#include "core/Ref.h"
#include "engine/contracts/IAudio.h"

#include <vorbis/vorbisfile.h>

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo {

// A sound that is read piece by piece. A frame is one sample of each channel.
class SampleStream {
public:
    SampleStream() = default;
    SampleStream(const SampleStream&) = delete;
    virtual ~SampleStream() = default;

    int Channels() const { return _channels; }
    int Rate() const { return _rate; } // frames a second
    int64_t Length() const { return _length; }

    // As many frames as there are, up to the count. One that loops goes on from the start.
    virtual std::vector<int16_t> Read(size_t frames, bool loops) = 0;
    virtual void Seek(int64_t frame) = 0;

protected:
    int _channels = 0;
    int _rate = 0;
    int64_t _length = 0;
};

// Decodes an Ogg Vorbis file as it is read.
class VorbisStream final : public SampleStream {
public:
    // Throws an Error for anything else.
    explicit VorbisStream(Ref<const std::string> file);
    ~VorbisStream() override;

    std::vector<int16_t> Read(size_t frames, bool loops) override;
    void Seek(int64_t frame) override;

private:
    static size_t ReadBytes(void* target, size_t size, size_t count, void* stream);
    static int SeekBytes(void* stream, ogg_int64_t offset, int from);
    static long TellBytes(void* stream);

    const Ref<const std::string> _file;
    size_t _position = 0;
    OggVorbis_File _decoder{};
};

struct DecodedClip {
    explicit DecodedClip(SampleStream& stream);

    int Channels, Rate;
    std::vector<int16_t> Samples;
};

// Reads what has been decoded before.
class MemoryStream final : public SampleStream {
public:
    explicit MemoryStream(Ref<const DecodedClip> clip);

    std::vector<int16_t> Read(size_t frames, bool loops) override;
    void Seek(int64_t frame) override { _next = size_t(frame * _channels); }

private:
    const Ref<const DecodedClip> _clip;
    size_t _next = 0;
};

// The sound that a file holds. Throws an Error if it holds none.
Ref<AudioClip> ReadClip(std::string name, Ref<const std::string> file);

} // namespace Palvo
