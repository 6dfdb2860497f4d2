/*
 * Encodes a recording as Vorbis audio and stores it in an OGG file. Samples pass through the
 * encoder's blocks and packets into pages, which gather in memory until the stream is complete.
 * The three header packets must come first, and the library's objects are cleared in the reverse
 * order of their making, as the later ones refer to the earlier.
 */
#include "tools/sound/OggFile.h"

#include <vorbis/vorbisenc.h>

#include <fstream>

#include "engine/core/Error.h"

namespace Tools {

void WriteOgg(const std::filesystem::path& file, const Recording& recording, float quality) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, recording.Channels, SoundRate, quality) != 0)
        throw Engine::Error(file.string() + ": can't be packed");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    std::string bytes;
    // Copies the page at once, since its memory belongs to `stream` and is used again for later
    // pages.
    auto take = [&](const ogg_page& page) {
        bytes.append(reinterpret_cast<char*>(page.header), static_cast<size_t>(page.header_len));
        bytes.append(reinterpret_cast<char*>(page.body), static_cast<size_t>(page.body_len));
    };
    ogg_packet packets[3];
    vorbis_analysis_headerout(&encoder, &comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
    ogg_page page;
    while (ogg_stream_flush(&stream, &page)) take(page);

    auto channels = static_cast<size_t>(recording.Channels);
    // The condition lets `at` reach `end`, so that a last round with a count of 0 ends the stream,
    // even for an empty recording.
    for (size_t at = 0, end = recording.Frames(); at <= end;) {
        size_t count = std::min<size_t>(end - at, 4096);
        float** to = vorbis_analysis_buffer(&encoder, static_cast<int>(count));
        for (size_t i = 0; i < count; ++i)
            for (size_t c = 0; c < channels; ++c) to[c][i] = recording.Samples[(at + i) * channels + c];
        vorbis_analysis_wrote(&encoder, static_cast<int>(count));  // a count of 0 ends the stream
        while (vorbis_analysis_blockout(&encoder, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&encoder, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) take(page);
            }
        }
        if (count == 0) break;
        at += count;
    }
    while (ogg_stream_flush(&stream, &page)) take(page);
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);

    // The file is opened only now, so an encoder that can't be set up leaves an existing file as
    // it was.
    std::ofstream out(file, std::ios::binary);
    if (!out.write(bytes.data(), static_cast<std::streamsize>(bytes.size())))
        throw Engine::Error(file.string() + ": can't be written");
}

}  // namespace Tools
