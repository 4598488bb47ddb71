#include "engine/sound/VorbisStream.h"

#include "core/Errors.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

namespace Palvo {

VorbisStream::VorbisStream(Ref<const std::string> file) : _file(std::move(file)) {
    const ov_callbacks callbacks{&ReadBytes, &SeekBytes, nullptr, &TellBytes};
    if (!_file || ov_open_callbacks(this, &_decoder, nullptr, 0, callbacks) != 0)
        throw Error("The sound is no Ogg Vorbis file");
    const vorbis_info* info = ov_info(&_decoder, -1);
    _channels = info->channels;
    _rate = int(info->rate);
    _length = ov_pcm_total(&_decoder, -1);
    if (_length > 0 && _channels <= 2) return;
    ov_clear(&_decoder);
    throw Error("The sound has no length, or more than two channels");
}

VorbisStream::~VorbisStream() { ov_clear(&_decoder); }

std::vector<int16_t> VorbisStream::Read(size_t frames, bool loops) {
    std::vector<int16_t> samples(frames * size_t(_channels));
    size_t count = 0;
    bool hasStartedAnew = false;
    while (count < samples.size()) {
        int section = 0;
        const long bytes = ov_read(&_decoder, reinterpret_cast<char*>(&samples[count]),
                                   int((samples.size() - count) * 2), 0, 2, 1, &section);
        if (bytes > 0) {
            count += size_t(bytes) / 2;
            hasStartedAnew = false;
        } else if (bytes == OV_HOLE) {
            continue; // a damaged piece was skipped
        } else {
            if (!loops || hasStartedAnew) break;
            Seek(0);
            hasStartedAnew = true;
        }
    }
    samples.resize(count);
    return samples;
}

DecodedClip::DecodedClip(SampleStream& stream)
    : Channels(stream.Channels()), Rate(stream.Rate()), Samples(stream.Read(size_t(stream.Length()), false)) {
}

MemoryStream::MemoryStream(Ref<const DecodedClip> clip) : _clip(std::move(clip)) {
    _channels = _clip->Channels;
    _rate = _clip->Rate;
    _length = int64_t(_clip->Samples.size()) / _channels;
}

std::vector<int16_t> MemoryStream::Read(size_t frames, bool loops) {
    const std::vector<int16_t>& all = _clip->Samples;
    std::vector<int16_t> samples;
    size_t missing = frames * size_t(_channels);
    while (missing > 0) {
        if (_next >= all.size()) {
            if (!loops || all.empty()) break;
            _next = 0;
        }
        const size_t count = std::min(missing, all.size() - _next);
        const auto first = all.begin() + ptrdiff_t(_next);
        samples.insert(samples.end(), first, first + ptrdiff_t(count));
        _next += count;
        missing -= count;
    }
    return samples;
}

void VorbisStream::Seek(int64_t frame) { ov_pcm_seek(&_decoder, std::clamp<int64_t>(frame, 0, _length)); }

size_t VorbisStream::ReadBytes(void* target, size_t size, size_t count, void* stream) {
    auto& self = *static_cast<VorbisStream*>(stream);
    const size_t bytes = std::min(size * count, self._file->size() - self._position);
    std::memcpy(target, self._file->data() + self._position, bytes);
    self._position += bytes;
    return bytes / size;
}

int VorbisStream::SeekBytes(void* stream, ogg_int64_t offset, int from) {
    auto& self = *static_cast<VorbisStream*>(stream);
    const auto size = ogg_int64_t(self._file->size());
    const ogg_int64_t target = offset + (from == SEEK_CUR   ? ogg_int64_t(self._position)
                                         : from == SEEK_END ? size
                                                            : 0);
    if (target < 0 || target > size) return -1;
    self._position = size_t(target);
    return 0;
}

long VorbisStream::TellBytes(void* stream) { return long(static_cast<VorbisStream*>(stream)->_position); }

Ref<AudioClip> ReadClip(std::string name, Ref<const std::string> file) {
    const VorbisStream stream(file);
    return std::make_shared<AudioClip>(
        AudioClip{std::move(name), float(double(stream.Length()) / stream.Rate()), std::move(file)});
}

} // namespace Palvo
