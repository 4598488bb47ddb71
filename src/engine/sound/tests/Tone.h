#pragma once

#include "engine/sound/VorbisStream.h"

#include <vorbis/vorbisenc.h>

#include <cmath>

namespace Palvo {

// A clip with an even tone.
inline Ref<AudioClip> MakeTone(const std::string& name, float seconds, int channels = 1, int rate = 22050) {
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, channels, rate, 0.4f);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    const auto file = std::make_shared<std::string>();
    const auto write = [&](auto nextPage) {
        ogg_page page;
        while (nextPage(&stream, &page) != 0) {
            file->append(reinterpret_cast<char*>(page.header), size_t(page.header_len));
            file->append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
        }
    };
    ogg_packet packets[3];
    vorbis_analysis_headerout(&encoder, &comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
    write(ogg_stream_flush);

    const int frames = int(std::lround(seconds * float(rate)));
    float** samples = vorbis_analysis_buffer(&encoder, frames);
    for (int i = 0; i < frames; ++i)
        for (int channel = 0; channel < channels; ++channel)
            samples[channel][i] = 0.5f * std::sin(float(i) * 440 * 6.2831853f / float(rate));
    vorbis_analysis_wrote(&encoder, frames);
    vorbis_analysis_wrote(&encoder, 0);
    while (vorbis_analysis_blockout(&encoder, &block) == 1) {
        vorbis_analysis(&block, nullptr);
        vorbis_bitrate_addblock(&block);
        for (ogg_packet packet; vorbis_bitrate_flushpacket(&encoder, &packet);)
            ogg_stream_packetin(&stream, &packet);
    }
    write(ogg_stream_flush);

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return ReadClip(name, file);
}

} // namespace Palvo
