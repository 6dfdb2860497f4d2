/*
 * Turns WAV and OGG bytes into 16-bit samples in memory. A WAV is converted at once; an OGG first
 * has its pages checked and its length read, then gets a full-size buffer that a background thread
 * fills from the front. `_ready` counts the finished frames and is what the two sides share: the
 * thread raises it after writing samples, and readers stay below it. Unpacking is asked for in
 * growing goals. The Unpacker, with its hold on the packed bytes, is dropped when HasBeginning
 * finds the clip complete.
 */
#include "engine/audio/AudioClip.h"

#include <SDL.h>
#include <ogg/ogg.h>
#include <vorbis/vorbisfile.h>

#include <thread>

#include "engine/core/Error.h"

namespace Engine {

// Seconds of an OGG clip that must be unpacked before it is heard.
static constexpr size_t SecondsAtOnce = 2;

// Unpacks an OGG file in a thread of its own.
struct AudioClip::Unpacker {
    std::span<const std::byte> File;
    std::shared_ptr<const void> Owner;
    size_t Position = 0;
    OggVorbis_File Ogg{};
    // The largest number of frames asked for so far. The calling side uses it, not the thread.
    size_t Goal = 0;
    std::jthread Work;

    Unpacker(std::span<const std::byte> file, std::shared_ptr<const void> owner)
        : File(file), Owner(std::move(owner)) {}
    ~Unpacker() {
        // Assigning an empty thread asks the old one to stop and joins it, so that the decoder
        // isn't cleared while Read uses it.
        Work = {};
        if (Ogg.datasource) ov_clear(&Ogg);
    }

    void Open() {
        ov_callbacks callbacks{};
        callbacks.read_func = [](void* to, size_t size, size_t count, void* self) {
            auto& u = *static_cast<Unpacker*>(self);
            size_t bytes = std::min(size * count, u.File.size() - u.Position);
            if (bytes) std::memcpy(to, u.File.data() + u.Position, bytes);
            u.Position += bytes;
            return bytes;
        };
        callbacks.seek_func = [](void* self, ogg_int64_t offset, int from) {
            auto& u = *static_cast<Unpacker*>(self);
            ogg_int64_t end = static_cast<ogg_int64_t>(u.File.size());
            ogg_int64_t to = offset + (from == SEEK_SET   ? 0
                                       : from == SEEK_CUR ? static_cast<ogg_int64_t>(u.Position)
                                                          : end);
            if (to < 0 || to > end) return -1;
            u.Position = static_cast<size_t>(to);
            return 0;
        };
        callbacks.tell_func = [](void* self) {
            return static_cast<long>(static_cast<Unpacker*>(self)->Position);
        };
        // When this fails, Read finds no samples and fills the clip with silence.
        ov_open_callbacks(this, &Ogg, nullptr, 0, callbacks);
    }

    void ReadUpTo(const AudioClip& clip, size_t goal) {
        // A goal that was reached or is being worked on starts nothing new: after 88200, another
        // request for 88200 returns here, while one for 500000 goes on.
        if (Goal >= goal) return;
        Goal = goal;
        Work = {};  // ends the last thread first: two must not read at once
        Work = std::jthread([this, &clip, goal](std::stop_token stop) { Read(clip, goal, stop); });
    }

    // Goes on where the last thread stopped: the decoder's place and `_ready` move together, block
    // by block, and a stop is noticed only between blocks.
    void Read(const AudioClip& clip, size_t upTo, std::stop_token stop) {
        if (!Ogg.datasource) Open();
        size_t ready = clip.FramesReady();
        upTo = std::min(upTo, clip._frames);
        while (ready < upTo && !stop.stop_requested()) {
            size_t frameSize = sizeof(int16_t) * clip._channels;
            auto* to = reinterpret_cast<char*>(clip._samples.get() + ready * clip._channels);
            // At most 64 KB per block, so that progress is published often. The other limit is the
            // end of the buffer, not `upTo`, so a block may pass the goal.
            size_t room = std::min<size_t>((clip._frames - ready) * frameSize, 1 << 16);
            long bytes = ov_read(&Ogg, to, static_cast<int>(room), std::endian::native == std::endian::big, 2,
                                 1, nullptr);
            if (bytes <= 0) {  // the file is damaged or too short: the rest is silent
                std::memset(to, 0, (clip._frames - ready) * frameSize);
                ready = clip._frames;
            }
            if (bytes > 0) ready += static_cast<size_t>(bytes) / frameSize;
            // The release order pairs with the acquire in FramesReady: whoever sees the new count
            // also sees the samples below it.
            clip._ready.store(ready, std::memory_order_release);
            clip._ready.notify_all();
        }
    }
};

namespace {

// Facts about an OGG file, collected from its pages.
struct Heading {
    bool IsWhole = false, IsVorbis = false;
    int Channels = 0, Rate = 0;
    int64_t Frames = 0;
};

}  // namespace

// Little-endian, whatever the machine: the bytes 44 AC 00 00 give 0xAC44, or 44100. The caller
// makes sure that four bytes are there.
static uint32_t ReadNumber(std::span<const std::byte> bytes, size_t at) {
    uint32_t number = 0;
    for (size_t i = 0; i < 4; ++i) number |= std::to_integer<uint32_t>(bytes[at + i]) << (8 * i);
    return number;
}

// Reads all pages, as their checksums show whether the file is damaged.
static Heading ReadHeading(std::span<const std::byte> left) {
    Heading heading;
    ogg_sync_state sync;
    ogg_sync_init(&sync);
    ogg_page page{};
    bool ended = false;
    long bytes;
    // A positive result is the size of a page, and 0 asks for more bytes. A negative one means
    // that bytes had to be skipped, which ends the loop and leaves IsWhole false.
    while ((bytes = ogg_sync_pageseek(&sync, &page)) > 0 || (bytes == 0 && !left.empty())) {
        if (bytes == 0) {
            const std::span piece = left.first(std::min<size_t>(left.size(), 1 << 16));
            left = left.subspan(piece.size());
            char* buffer = ogg_sync_buffer(&sync, static_cast<long>(piece.size()));
            if (!buffer) break;
            std::memcpy(buffer, piece.data(), piece.size());
            ogg_sync_wrote(&sync, static_cast<long>(piece.size()));
            continue;
        }
        ended = ogg_page_eos(&page);
        // A page's position counts the frames up to its end, so the largest is the length. Pages
        // on which no packet ends give -1, which max ignores.
        heading.Frames = std::max<int64_t>(heading.Frames, ogg_page_granulepos(&page));
        const std::span body(reinterpret_cast<const std::byte*>(page.body),
                             static_cast<size_t>(page.body_len));
        if (!ogg_page_bos(&page) || body.size() < 16 || std::memcmp(body.data(), "\1vorbis", 7) != 0)
            continue;
        heading.IsVorbis = true;
        heading.Channels = std::to_integer<int>(body[11]);
        heading.Rate = static_cast<int>(ReadNumber(body, 12));
    }
    ogg_sync_clear(&sync);
    heading.IsWhole = bytes == 0 && ended && left.empty();
    return heading;
}

// Whether each chunk of a WAV file ends within the file. The decoder would take as much memory as a wrong
// length says.
static bool HoldsItsPieces(std::span<const std::byte> wav) {
    // Chunks begin after the 12 bytes of the RIFF heading. Each has 8 bytes of name and length,
    // and odd lengths are padded: a length of 5 at 12 leads to 26. The loop's condition keeps the
    // subtraction below from wrapping.
    for (size_t at = 12; at + 8 <= wav.size();) {
        const uint32_t length = ReadNumber(wav, at + 4);
        if (length > wav.size() - at - 8) return false;
        at += 8 + size_t{length} + length % 2;
    }
    return true;
}

static bool StartsWith(std::span<const std::byte> file, std::string_view mark) {
    return file.size() >= mark.size() && std::memcmp(file.data(), mark.data(), mark.size()) == 0;
}

// The samples are left uninitialised, so nothing may be read beyond `_ready`.
AudioClip::AudioClip(const std::string& name, int rate, int channels, size_t frames)
    : Asset(name),
      _rate(rate),
      _channels(channels),
      _frames(frames),
      _samples(std::make_unique_for_overwrite<int16_t[]>(frames * channels)) {}

// `_unpacker` is declared last and thus destroyed first, which ends its thread before the samples
// it writes to are freed.
AudioClip::~AudioClip() = default;

static Error Damaged(const std::string& name, const char* why) {
    return Error("Sound \"" + name + "\" can't be read: " + why);
}

std::shared_ptr<const AudioClip> AudioClip::FromFile(std::string name, std::span<const std::byte> file,
                                                     std::shared_ptr<const void> owner) {
    if (StartsWith(file, "RIFF")) {
        if (!HoldsItsPieces(file)) throw Damaged(name, "the file is damaged or cut short");
        SDL_AudioSpec spec{};
        Uint8* bytes = nullptr;
        Uint32 size = 0;
        if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1, &spec, &bytes,
                            &size))
            throw Damaged(name, SDL_GetError());
        std::unique_ptr<Uint8, void (*)(Uint8*)> held(bytes, SDL_FreeWAV);
        Uint8 channels = std::min<Uint8>(spec.channels, 2);
        SDL_AudioCVT convert;
        if (SDL_BuildAudioCVT(&convert, spec.format, spec.channels, spec.freq, AUDIO_S16SYS, channels,
                              spec.freq) < 0)
            throw Damaged(name, SDL_GetError());
        // The conversion works in place and may grow the data by `len_mult` on the way. The buffer
        // has room for that, rounded up to whole samples: 1001 bytes with a factor of 1 need 501.
        std::vector<int16_t> samples((size_t{size} * convert.len_mult + 1) / 2);
        std::memcpy(samples.data(), bytes, size);
        convert.len = static_cast<int>(size);
        convert.len_cvt = convert.len;
        convert.buf = reinterpret_cast<Uint8*>(samples.data());
        if (convert.needed) SDL_ConvertAudio(&convert);
        samples.resize(static_cast<size_t>(convert.len_cvt) / 2);
        return FromSamples(std::move(name), spec.freq, channels, std::move(samples));
    }
    if (!StartsWith(file, "OggS")) throw Damaged(name, "it is neither a WAV nor an OGG file");
    const Heading heading = ReadHeading(file);
    if (!heading.IsWhole) throw Damaged(name, "the file is damaged or cut short");
    if (!heading.IsVorbis || heading.Rate <= 0) throw Damaged(name, "it holds no Vorbis sound");
    if (heading.Channels < 1 || heading.Channels > 2) throw Damaged(name, "it has more than two channels");
    if (heading.Frames <= 0) throw Damaged(name, "it is empty");
    // A Vorbis packet has at least one byte and unpacks to at most 4096 frames.
    if (static_cast<uint64_t>(heading.Frames) / 4096 > file.size())
        throw Damaged(name, "its length can't be true");

    // The sample buffer is allocated only now that the heading has passed the checks. The clip is
    // returned with no frame ready.
    std::shared_ptr<AudioClip> clip(
        new AudioClip(name, heading.Rate, heading.Channels, static_cast<size_t>(heading.Frames)));
    clip->_unpacker = std::make_unique<Unpacker>(file, std::move(owner));
    return clip;
}

std::shared_ptr<const AudioClip> AudioClip::FromSamples(std::string name, int rate, int channels,
                                                        std::vector<int16_t> samples) {
    if (rate <= 0 || channels < 1 || channels > 2 || samples.size() < static_cast<size_t>(channels))
        throw Damaged(name, "it is empty");
    // An incomplete last frame is dropped: 7 samples of two channels make 3 frames.
    std::shared_ptr<AudioClip> clip(new AudioClip(name, rate, channels, samples.size() / channels));
    std::memcpy(clip->_samples.get(), samples.data(), clip->_frames * channels * sizeof(int16_t));
    clip->_ready = clip->_frames;
    return clip;
}

size_t AudioClip::Beginning() const {
    // At 44100 Hz this is 88200 frames, or the whole clip if it is shorter.
    return std::min(_frames, SecondsAtOnce * static_cast<size_t>(_rate));
}

void AudioClip::UnpackBeginning() const {
    if (_unpacker) _unpacker->ReadUpTo(*this, Beginning());
}

bool AudioClip::HasBeginning() const {
    const size_t ready = FramesReady();
    if (ready >= _frames) _unpacker = nullptr;  // lets go of the packed file, too
    return ready >= Beginning();
}

void AudioClip::WaitForBeginning() const {
    UnpackBeginning();
    // The count is read before the test: if it changes in between, wait sees another value and
    // returns at once instead of sleeping through the notice.
    for (size_t ready = FramesReady(); !HasBeginning(); ready = FramesReady()) _ready.wait(ready);
}

void AudioClip::Unpack() const {
    if (_unpacker) _unpacker->ReadUpTo(*this, _frames);
}

std::span<const int16_t> AudioClip::Samples() const {
    Unpack();
    for (size_t ready = FramesReady(); ready < _frames; ready = FramesReady()) _ready.wait(ready);
    return {_samples.get(), _frames * _channels};
}

}  // namespace Engine
