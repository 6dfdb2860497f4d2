/*
 * Turns the outline text of an effect into a ParticleData asset, with one emitter for each
 * top-level line. ParticleReader takes the keys with a notation of their own out of a line and
 * hands the rest to the field table that Emitter::Describe fills. Faults gather in one list while
 * reading goes on and are reported at the end, but an effect without emitters throws.
 */
#include "engine/particles/ParticleData.h"

#include <algorithm>

#include "engine/assets/AssetFiles.h"
#include "engine/assets/OutlineReader.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

// Without dots, find gives npos and substr takes the whole text, so "30" becomes 30 to 30, while
// "0.7..1.1" is split at index 3. `out` changes only when both numbers could be read.
bool TextForm<Range>::Read(std::string_view text, std::string_view, Range& out) {
    Range read;
    const size_t dots = text.find("..");
    if (!TryParse(Trim(text.substr(0, dots)), read.Low)) return false;
    read.High = read.Low;
    if (dots != text.npos && !TryParse(Trim(text.substr(dots + 2)), read.High)) return false;
    out = read;
    return true;
}

std::string TextForm<Range>::Write(const Range& value, std::string_view) {
    return value.Low == value.High ? ToText(value.Low) : ToText(value.Low) + ".." + ToText(value.High);
}

// The keys grow, tint, bursts and from are absent because ParticleReader::Read handles them
// itself. A new plain setting needs just a line here.
void ParticleData::Emitter::Describe(Fields<Emitter>& f) {
    f.List("sprites", &Emitter::Sprites);
    f.Value("length", &Emitter::Length);
    f.Value("loop", &Emitter::Loops);
    f.Value("rate", &Emitter::Rate);
    f.Value("life", &Emitter::Life);
    f.Value("speed", &Emitter::Speed);
    f.Value("toward", &Emitter::Toward);
    f.Value("gravity", &Emitter::Gravity);
    f.Value("drag", &Emitter::Drag);
    f.Value("size", &Emitter::Size);
    f.Value("turn", &Emitter::Turn);
    f.Value("spin", &Emitter::Spin);
    f.Value("sway", &Emitter::Sway);
    f.Value("tumble", &Emitter::Tumble);
    f.Value("stays", &Emitter::Stays);
    f.Value("glow", &Emitter::Glow);
    f.List("colors", &Emitter::Colors);
}

namespace {

class ParticleReader final : public OutlineReader {
public:
    using OutlineReader::OutlineReader;

    ParticleData::Emitter Read(const OutlineLine& line) {
        ParticleData::Emitter emitter;
        emitter.Name = line.Name;
        std::vector<OutlineEntry> plain;
        for (const OutlineEntry& entry : line.Entries) {
            if (entry.Key == "grow")
                emitter.Grow = ReadKeys(*this, entry.Key, entry.Value, KeyForm::Number);
            else if (entry.Key == "tint")
                emitter.Tint = ReadKeys(*this, entry.Key, entry.Value, KeyForm::Color);
            else if (entry.Key == "bursts")
                ReadBursts(entry, emitter);
            else if (entry.Key == "from")
                ReadShape(entry, emitter);
            else
                plain.push_back(entry);
        }
        // Only the entries that no branch above has taken get here, so the field table never meets
        // a key it doesn't list.
        ReadFields(TypeOf<ParticleData::Emitter>(), &emitter, plain);
        std::erase(emitter.Sprites, nullptr);  // "none" is read as nullptr, which can't be drawn
        // With a length of 0 the loop in ParticleEffect::Send wouldn't run, and unless the effect
        // has its own duration, not even a burst at second 0 would come.
        if (emitter.Length <= 0) Fault(line.Number, "length must be above 0"), emitter.Length = 1;
        // The emitter is kept all the same, and ParticleEffect::Paint skips emitters without
        // sprites.
        if (emitter.Sprites.empty()) Fault(line.Number, "the particles \"" + line.Name + "\" need sprites");
        return emitter;
    }

private:
    void ReadBursts(const OutlineEntry& entry, ParticleData::Emitter& emitter) {
        for (const WordKey& key : ReadWordKeys(*this, entry.Key, entry.Value)) {
            int count = 0;
            if (!TryParse(key.Word, count)) Fault(key.Line, "a burst is time:number, such as 0:12");
            emitter.Bursts.emplace_back(key.Time, count);
        }
    }

    void ReadShape(const OutlineEntry& entry, ParticleData::Emitter& emitter) {
        // The comma alone decides the shape: "60,20" is a box, "30" a circle.
        emitter.IsBox = entry.Value.Text.find(',') != std::string::npos;
        if (!TextForm<Vec2>::Read(entry.Value.Text, {}, emitter.From))
            Fault(entry.Value.Line, "from is the radius of a circle, or the width and height of a box");
        // ParticleEffect::Add multiplies this by numbers from -1 to 1, so a box of 60,20 is stored
        // as 30,10. A radius already is half the width and stays as it is.
        if (emitter.IsBox) emitter.From = emitter.From / 2;
    }
};

}  // namespace

std::shared_ptr<const Asset> ParticleData::Read(const AssetFile& file) {
    const Outline outline = Outline::Parse(file.Path, file.Bytes);
    auto data = std::make_shared<ParticleData>();
    data->Name = file.Name;
    Faults faults;
    ParticleReader reader(outline, faults);
    // The order of the lines is kept, since Paint draws the emitters in this order and later ones
    // cover earlier ones.
    for (const OutlineLine& line : outline.Root.Below) data->Emitters.push_back(reader.Read(line));
    if (data->Emitters.empty())
        throw Error(outline.Where(1) + "an effect needs at least one line of particles");
    Report(faults);
    return data;
}

}  // namespace Engine
