#pragma once

#include "core/Ref.h"
#include "engine/contracts/IAudio.h"

#include <vorbis/vorbisfile.h>

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo {

// Reads an Ogg Vorbis file piece by piece. A frame is one sample of each channel.
class VorbisStream {
public:
    // Throws an Error for anything else.
    explicit VorbisStream(Ref<const std::string> file);
    ~VorbisStream();
    VorbisStream(const VorbisStream&) = delete;

    int Channels() const { return _channels; }
    int Rate() const { return _rate; } // frames a second
    int64_t Length() const { return _length; }

    // As many frames as there are, up to the count. One that loops goes on from the start.
    std::vector<int16_t> Read(size_t frames, bool loops);
    void Seek(int64_t frame);

private:
    static size_t ReadBytes(void* target, size_t size, size_t count, void* stream);
    static int SeekBytes(void* stream, ogg_int64_t offset, int from);
    static long TellBytes(void* stream);

    const Ref<const std::string> _file;
    size_t _position = 0;
    OggVorbis_File _decoder{};
    int _channels = 0;
    int _rate = 0;
    int64_t _length = 0;
};

// The sound that a file holds. Throws an Error if it holds none.
Ref<AudioClip> ReadClip(std::string name, Ref<const std::string> file);

} // namespace Palvo
