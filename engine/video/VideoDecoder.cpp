/*
 * Unpacks an OGG clip with Theora pictures in a background thread and hands the pictures over by
 * time. Work goes through the file twice: Film::LookThrough checks that it is whole and counts the
 * packets, then Decode reads the headers, publishes what Result returns and fills `_ready`, which
 * Take empties. `_gate` guards `_opened`, `_ready` and `_isOver`. `_changed` wakes both sides: the
 * thread when there is room again, a waiting caller when there is news.
 */
#include "engine/video/VideoDecoder.h"

#include <ogg/ogg.h>
#include <theora/theoradec.h>

#include "engine/audio/AudioClip.h"
#include "engine/core/Error.h"
#include "engine/platform/Files.h"

namespace Engine {

static constexpr size_t FramesAhead = 6;
// Clips with wider or higher pictures are refused.
static constexpr uint32_t LargestSide = 2048;

namespace {

// Reads an OGG file page by page. Throws at damaged pages.
class Pages {
public:
    explicit Pages(std::string_view file) : _file(file) { ogg_sync_init(&_sync); }
    ~Pages() { ogg_sync_clear(&_sync); }
    Pages(const Pages&) = delete;

    // Feeds the file to libogg in pieces of at most 65536 bytes whenever it needs more to complete
    // a page. The page points into the buffer of `_sync`, so it is valid only until the next call.
    bool Next(ogg_page& page) {
        while (true) {
            const long found = ogg_sync_pageseek(&_sync, &page);
            if (found > 0) return true;
            if (found < 0) throw Error("it is damaged");
            const size_t count = std::min<size_t>(_file.size(), 1 << 16);
            if (count == 0) {
                // Bytes left over at the end of the file are the beginning of a page whose rest is
                // lacking.
                if (_sync.fill != _sync.returned) throw Error("it is cut short");
                return false;
            }
            char* buffer = ogg_sync_buffer(&_sync, static_cast<long>(count));
            if (!buffer) throw Error("it is damaged");
            std::memcpy(buffer, _file.data(), count);
            ogg_sync_wrote(&_sync, static_cast<long>(count));
            _file.remove_prefix(count);
        }
    }

private:
    std::string_view _file;
    ogg_sync_state _sync;
};

bool BeginsWith(const ogg_page& page, std::string_view mark) {
    return page.body_len >= static_cast<long>(mark.size()) &&
           std::memcmp(page.body, mark.data(), mark.size()) == 0;
}

// Copies the visible part of a plane, the lowest row first.
VideoFrame::Plane Cut(const th_img_plane& from, const th_info& info, bool isHalfWide, bool isHalfHigh) {
    auto half = [](uint32_t length, bool isHalf) {
        return static_cast<int>(isHalf ? (length + 1) / 2 : length);
    };
    // The visible part is given in pixels of the brightness plane, so a halved plane halves the
    // offset too. Lengths round up: a picture 853 pixels wide has 427 colour columns. Taking the
    // smaller of that and what the plane still holds keeps the copy inside the plane.
    const int left = static_cast<int>(info.pic_x >> isHalfWide),
              top = static_cast<int>(info.pic_y >> isHalfHigh);
    VideoFrame::Plane plane{std::min(half(info.pic_width, isHalfWide), from.width - left),
                            std::min(half(info.pic_height, isHalfHigh), from.height - top),
                            {}};
    plane.Pixels.reserve(static_cast<size_t>(plane.Width) * plane.Height);
    for (int y = top + plane.Height - 1; y >= top; --y) {
        const uint8_t* row = from.data + static_cast<ptrdiff_t>(y) * from.stride + left;
        plane.Pixels.insert(plane.Pixels.end(), row, row + plane.Width);
    }
    return plane;
}

}  // namespace

// Checks a clip's file and unpacks its pictures.
struct VideoDecoder::Film {
    th_info Info;
    th_comment Comment;
    th_setup_info* Setup = nullptr;
    th_dec_ctx* Decoder = nullptr;
    ogg_stream_state Stream;
    bool HasPictures = false, HasSound = false;
    int Packets = 0;

    static constexpr int Headers = 3;

    Film() {
        th_info_init(&Info);
        th_comment_init(&Comment);
    }
    ~Film() {
        if (HasPictures) ogg_stream_clear(&Stream);
        th_decode_free(Decoder);
        th_setup_free(Setup);
        th_comment_clear(&Comment);
        th_info_clear(&Info);
    }
    Film(const Film&) = delete;

    // The first pass, which unpacks nothing. Each stream must have both its first and its last
    // page, or the file counts as cut short. Only the first Theora stream is played; its packets
    // are counted here because the clip's length is published before the pictures are unpacked.
    void LookThrough(std::string_view file, const std::stop_token& stop) {
        Pages pages(file);
        ogg_page page{};
        int begun = 0, ended = 0;
        while (!stop.stop_requested() && pages.Next(page)) {
            const int number = ogg_page_serialno(&page);
            if (ogg_page_bos(&page)) {
                ++begun;
                HasSound |= BeginsWith(page, "\x01vorbis");
                if (!HasPictures && BeginsWith(page, "\x80theora"))
                    HasPictures = ogg_stream_init(&Stream, number) == 0;
            }
            ended += ogg_page_eos(&page) != 0;
            if (HasPictures && number == Stream.serialno) Packets += ogg_page_packets(&page);
        }
        if (stop.stop_requested()) return;
        if (begun == 0) throw Error("it is no OGG file");
        if (begun != ended) throw Error("it is cut short");
        if (Packets <= Headers) throw Error("it holds no Theora pictures");
    }

    double SecondsOf(int frames) const {
        return static_cast<double>(frames) * Info.fps_denominator / Info.fps_numerator;
    }

    void ReadHeader(ogg_packet& packet) {
        // A header gives a positive result; 0 means that picture data comes where a header is due.
        if (th_decode_headerin(&Info, &Comment, &Setup, &packet) <= 0) throw Error("it is damaged");
        if (Info.pic_width == 0 || Info.pic_height == 0 || Info.frame_width > LargestSide ||
            Info.frame_height > LargestSide)
            throw Error("it is too large");
        if (!Setup) return;
        Decoder = th_decode_alloc(&Info, Setup);
        if (!Decoder) throw Error("it is damaged");
    }

    VideoFrame Unpack(int number, ogg_packet& packet) {
        VideoFrame frame{number, SecondsOf(number), {}};
        // A repeated picture gives a result other than 0, and so does a damaged one. Both leave
        // the planes empty, which tells the receiver to keep the earlier picture.
        if (th_decode_packetin(Decoder, &packet, nullptr) != 0) return frame;
        th_ycbcr_buffer planes;
        th_decode_ycbcr_out(Decoder, planes);
        const bool isHalfWide = Info.pixel_fmt != TH_PF_444, isHalfHigh = Info.pixel_fmt == TH_PF_420;
        for (size_t i = 0; i < 3; ++i)
            frame.Planes[i] = Cut(planes[i], Info, i && isHalfWide, i && isHalfHigh);
        return frame;
    }
};

// `_thread` is the last member, so it starts when the others are ready. It is also destroyed
// first, and a jthread then asks for a stop and waits for its thread, so Work can't touch
// destroyed members.
VideoDecoder::VideoDecoder(std::string path, bool waits)
    : _path(std::move(path)), _waits(waits), _thread([this](const std::stop_token& stop) { Work(stop); }) {}

VideoDecoder::~VideoDecoder() = default;

std::optional<VideoDecoder::Opened> VideoDecoder::Result() {
    std::unique_lock lock(_gate);
    if (_waits) _changed.wait(lock, [this] { return _opened.has_value(); });
    return _opened;
}

std::optional<VideoFrame> VideoDecoder::Take(double time) {
    std::unique_lock lock(_gate);
    std::optional<VideoFrame> newest;
    while (true) {
        if (_waits) _changed.wait(lock, [this] { return !_ready.empty() || _isOver; });
        if (_ready.empty() || _ready.front().Start > time) return newest;
        VideoFrame next = std::move(_ready.front());
        _ready.pop_front();
        // A picture that is passed over may hold the pixels that a later one relies on. If 4 has
        // changed, 5 hasn't and both are due, the caller gets number 5 with the planes of 4.
        if (newest && !next.HasChanged()) next.Planes = std::move(newest->Planes);
        newest = std::move(next);
        _changed.notify_all();
    }
}

void VideoDecoder::Work(const std::stop_token& stop) {
    std::string failure;
    try {
        const FileView file = FileSystem::Current().View(_path);
        Film film;
        film.LookThrough(file.Bytes, stop);
        Decode(film, file, stop);
    } catch (const std::exception& fault) {
        failure = "The clip \"" + _path + "\" can't be played: " + fault.what();
    }
    std::scoped_lock lock(_gate);
    // A failure reaches Result only if the clip wasn't opened yet; a later one just ends the
    // supply of pictures.
    if (!_opened) _opened = Opened{failure, 0, nullptr};
    _isOver = true;
    _changed.notify_all();
}

void VideoDecoder::Decode(Film& film, const FileView& file, const std::stop_token& stop) {
    Pages pages(file.Bytes);
    ogg_page page{};
    ogg_packet packet{};
    // The three headers count as -3, -2 and -1, so the first picture is number 0. With 303 packets
    // at 30 pictures per second, the clip has 300 pictures and lasts 10 seconds.
    int number = -Film::Headers;
    while (!stop.stop_requested() && pages.Next(page)) {
        if (ogg_stream_pagein(&film.Stream, &page) != 0) continue;  // a page of another stream
        for (; ogg_stream_packetout(&film.Stream, &packet) > 0; ++number) {
            if (number < 0) {
                film.ReadHeader(packet);
                continue;
            }
            if (!film.Decoder) throw Error("it is damaged");
            if (number == 0) {
                Opened opened;
                opened.Length = static_cast<float>(film.SecondsOf(film.Packets - Film::Headers));
                if (film.HasSound)
                    opened.Sound =
                        AudioClip::FromFile(_path, std::as_bytes(std::span(file.Bytes)), file.Owner);
                std::scoped_lock lock(_gate);
                _opened = std::move(opened);
                _changed.notify_all();
            }
            VideoFrame frame = film.Unpack(number, packet);
            std::unique_lock lock(_gate);
            // Gives false when a stop is asked for while the queue is full. Without the stop
            // token, the destructor would wait for a thread that nobody makes room for.
            if (!_changed.wait(lock, stop, [this] { return _ready.size() < FramesAhead; })) return;
            _ready.push_back(std::move(frame));
            _changed.notify_all();
        }
    }
}

}  // namespace Engine
