/*
 * Encodes pictures with Theora into Ogg pages held in memory, and finally interleaves them with
 * the pages of a finished sound by time. The constructor produces the header pages. Pictures then
 * run one behind: Add packs the previous one and converts the new one, and Finish packs the last
 * with the mark that ends the stream. So Finish needs at least one Add before it, and no Add may
 * follow.
 */
#include "tools/video/VideoWriter.h"

#include <theora/theoraenc.h>

#include <algorithm>
#include <array>
#include <vector>

#include "engine/core/Error.h"

namespace Tools {

using Engine::Picture;

namespace {

struct Page {
    double Time;  // the page's end, in seconds
    std::string Bytes;
};

void Keep(std::vector<Page>& pages, const ogg_page& page, double time) {
    // A page in which no packet ends has no time of its own, and gets that of the page before.
    if (!pages.empty()) time = std::max(time, pages.back().Time);
    pages.push_back({time, {}});
    // The bytes are copied, because an ogg_page only points into buffers of libogg that later
    // calls reuse.
    std::string& bytes = pages.back().Bytes;
    bytes.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
    bytes.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
}

// Reads the sample rate of a sound from its first page.
int RateOf(const ogg_page& first) {
    // Bytes 12 to 15 of a Vorbis identification header hold the rate, lowest byte first. 0x44 0xAC
    // 0 0 is read from the back: 0, 0, 172, then 172 * 256 + 68 = 44100. A page that is too short
    // gives 0.
    int rate = 0;
    for (int i = 3; i >= 0 && first.body_len > 16; --i) rate = rate << 8 | first.body[12 + i];
    return rate;
}

std::vector<Page> PagesOf(std::string_view sound) {
    ogg_sync_state sync;
    ogg_sync_init(&sync);
    std::memcpy(ogg_sync_buffer(&sync, static_cast<long>(sound.size())), sound.data(), sound.size());
    ogg_sync_wrote(&sync, static_cast<long>(sound.size()));
    std::vector<Page> pages;
    int rate = 0;
    for (ogg_page page; ogg_sync_pageout(&sync, &page) == 1;) {
        if (ogg_page_bos(&page)) rate = RateOf(page);
        // The position in a Vorbis stream counts samples, so 88200 at a rate of 44100 is 2
        // seconds. Without a rate the time is 0, which avoids a division by zero.
        Keep(pages, page, rate ? static_cast<double>(ogg_page_granulepos(&page)) / rate : 0);
    }
    ogg_sync_clear(&sync);
    return pages;
}

}  // namespace

struct VideoWriter::Packer {
    th_info Info;
    th_enc_ctx* Encoder = nullptr;
    ogg_stream_state Stream;
    std::array<std::vector<uint8_t>, 3> Planes;
    bool HasPicture = false;
    std::vector<Page> Pages;

    // Also runs when the constructor of VideoWriter throws, as `_packer` exists by then. Encoder
    // may still be null, which th_encode_free accepts.
    ~Packer() {
        ogg_stream_clear(&Stream);
        th_encode_free(Encoder);
        th_info_clear(&Info);
    }

    // Normally takes only the pages that libogg considers full enough. With `all` it also forces
    // out what is left, which is needed after headers and at the end.
    void TakePages(bool all) {
        ogg_page page;
        while (all ? ogg_stream_flush(&Stream, &page) : ogg_stream_pageout(&Stream, &page))
            Keep(Pages, page, th_granule_time(Encoder, ogg_page_granulepos(&page)));
    }

    // Packs the picture in `Planes`. It has waited there, as the encoder must be told whether it is the last.
    void Pack(bool isLast) {
        th_ycbcr_buffer buffer;
        for (int i = 0; i < 3; ++i) {
            // The two planes of colour have half the width and height. Rows lie without gaps, so
            // the stride equals the width.
            const int half = i ? 2 : 1;
            const int width = static_cast<int>(Info.frame_width) / half,
                      height = static_cast<int>(Info.frame_height) / half;
            buffer[i] = {width, height, width, Planes[static_cast<size_t>(i)].data()};
        }
        if (th_encode_ycbcr_in(Encoder, buffer) != 0) throw Engine::Error("A picture can't be packed");
        ogg_packet packet;
        while (th_encode_packetout(Encoder, isLast, &packet) > 0) ogg_stream_packetin(&Stream, &packet);
        TakePages(isLast);
    }

    // Converts the picture into `Planes`: its brightness, and two planes of colour with half the width and
    // height.
    void Convert(const Picture& picture) {
        const int width = static_cast<int>(Info.frame_width), height = static_cast<int>(Info.frame_height);
        const int right = picture.Width - 1, top = picture.Height - 1;
        // Row 0 of the frame is the last row in Pixels. Beyond the picture's edge the nearest
        // pixel is repeated, which fills the frame's padding: with a height of 100, y = 0 reads
        // row 99, while y = 99 and y = 111 both read row 0.
        auto pixel = [&](int x, int y) {
            return &picture.Pixels[4 * (static_cast<size_t>(std::max(top - y, 0)) * picture.Width +
                                        std::min(x, right))];
        };
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                // 4224 is 16 * 256 + 128, which lifts black to 16 and rounds. White gives (255 *
                // 220 + 4224) >> 8 = 235, so the result always fits a byte.
                const uint8_t* p = pixel(x, y);
                Planes[0][static_cast<size_t>(y) * width + x] =
                    static_cast<uint8_t>((66 * p[0] + 129 * p[1] + 25 * p[2] + 4224) >> 8);
            }
        for (int y = 0; y < height; y += 2)
            for (int x = 0; x < width; x += 2) {
                // Adds up four pixels instead of averaging them, so the shift is 10 rather than 8.
                // 131584 is 128 * 1024 + 512: the middle value 128, and half a step for rounding.
                // The factors add up to 0, so grey gives 128; the extremes are 16 and 240, and
                // nothing needs clamping.
                int sum[3] = {};
                for (const uint8_t* p : {pixel(x, y), pixel(x + 1, y), pixel(x, y + 1), pixel(x + 1, y + 1)})
                    for (int c = 0; c < 3; ++c) sum[c] += p[c];
                const size_t at = static_cast<size_t>(y / 2) * (width / 2) + x / 2;
                Planes[1][at] =
                    static_cast<uint8_t>((-38 * sum[0] - 74 * sum[1] + 112 * sum[2] + 131584) >> 10);
                Planes[2][at] =
                    static_cast<uint8_t>((112 * sum[0] - 94 * sum[1] - 18 * sum[2] + 131584) >> 10);
            }
    }
};

VideoWriter::VideoWriter(int width, int height, int picturesPerSecond, int quality)
    : _packer(std::make_unique<Packer>()) {
    Packer& p = *_packer;
    // Ogg tells the streams of one file apart by this serial number, so the sound's stream must
    // have a different one.
    ogg_stream_init(&p.Stream, 2);
    th_info_init(&p.Info);
    p.Info.pic_width = static_cast<uint32_t>(width), p.Info.pic_height = static_cast<uint32_t>(height);
    // Theora needs frame sizes that are multiples of 16, so 100 becomes 115 & ~15 = 112. The
    // picture size above stays exact, and players show only that part.
    p.Info.frame_width = (p.Info.pic_width + 15) & ~15u,
    p.Info.frame_height = (p.Info.pic_height + 15) & ~15u;
    p.Info.fps_numerator = static_cast<uint32_t>(picturesPerSecond), p.Info.fps_denominator = 1;
    p.Info.pixel_fmt = TH_PF_420;
    p.Info.quality = quality;
    p.Encoder = th_encode_alloc(&p.Info);
    if (!p.Encoder) throw Engine::Error("There can't be a clip of this size");
    // The highest speed level costs the least time for encoding, and the encoder itself says which
    // that is.
    int fastest = 0;
    th_encode_ctl(p.Encoder, TH_ENCCTL_GET_SPLEVEL_MAX, &fastest, sizeof fastest);
    th_encode_ctl(p.Encoder, TH_ENCCTL_SET_SPLEVEL, &fastest, sizeof fastest);
    const size_t pixels = size_t{p.Info.frame_width} * p.Info.frame_height;
    p.Planes = {std::vector<uint8_t>(pixels), std::vector<uint8_t>(pixels / 4),
                std::vector<uint8_t>(pixels / 4)};

    th_comment comment;
    th_comment_init(&comment);
    ogg_packet packet;
    while (th_encode_flushheader(p.Encoder, &comment, &packet) > 0) {
        ogg_stream_packetin(&p.Stream, &packet);
        if (packet.b_o_s) p.TakePages(true);  // the first page holds only this packet
    }
    // Flushes the remaining headers, so that the first picture begins on a page of its own.
    p.TakePages(true);
    th_comment_clear(&comment);
}

// Defined here because the unique_ptr can delete a Packer only where the type is complete.
VideoWriter::~VideoWriter() = default;

void VideoWriter::Add(const Picture& picture) {
    // False for the first picture, when `Planes` holds nothing to pack yet.
    if (std::exchange(_packer->HasPicture, true)) _packer->Pack(false);
    _packer->Convert(picture);
}

std::string VideoWriter::Finish(std::string_view sound) {
    if (!_packer->HasPicture) throw Engine::Error("A clip needs a picture");
    _packer->Pack(true);
    std::vector<Page> pages = std::move(_packer->Pages);
    if (!sound.empty()) {
        // The first pages of pictures and sound come before all others.
        const std::vector<Page> more = PagesOf(sound);
        // Puts the sound's first page at index 1, right behind that of the pictures. Sorting
        // begins at index 2 and leaves both in place.
        pages.insert(pages.begin() + 1, more.begin(), more.end());
        // Has to be stable: pages with equal times must keep their order within a stream. Keep
        // lets no time fall below the one before, so sorting never swaps two pages of the same
        // stream.
        std::stable_sort(pages.begin() + 2, pages.end(),
                         [](const Page& a, const Page& b) { return a.Time < b.Time; });
    }
    std::string file;
    for (const Page& page : pages) file += page.Bytes;
    return file;
}

}  // namespace Tools
