#include "engine/animation/AnimatorData.h"

#include <algorithm>

#include "engine/assets/AssetFiles.h"
#include "engine/assets/OutlineReader.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

const AnimatorData::State* AnimatorData::Find(std::string_view name) const {
    for (const State& state : States)
        if (state.Name == name) return &state;
    return nullptr;
}

namespace {

using Data = AnimatorData;

struct PropertyRow {
    const char* Key;
    Data::Property Changes;
    KeyForm Form;
};
constexpr PropertyRow Properties[] = {
    {"move", Data::Property::Move, KeyForm::Pair},
    {"turn", Data::Property::Turn, KeyForm::Number},
    {"scale", Data::Property::Scale, KeyForm::Pair},
    {"color", Data::Property::Color, KeyForm::Color},
    {"alpha", Data::Property::Alpha, KeyForm::Number},
    {"sprite", Data::Property::Sprite, {}},
    {"active", Data::Property::Active, {}},
};

class AnimatorReader final : public OutlineReader {
public:
    using OutlineReader::OutlineReader;

    Data::State ReadState(const OutlineLine& line) {
        struct Keys {
            float Length = 0;
            bool Loop = false;
            static void Describe(Fields<Keys>& f) {
                f.Value("length", &Keys::Length);
                f.Value("loop", &Keys::Loop);
            }
        } keys;
        ReadFields(TypeOf<Keys>(), &keys, line.Entries);
        Data::State state{line.Name, 0, keys.Loop, {}};
        for (const OutlineLine& part : line.Below)
            for (const OutlineEntry& entry : part.Entries)
                state.Length =
                    std::max(state.Length, ReadTrack(part.Name == "self" ? "" : part.Name, entry, state));
        if (keys.Length > 0) state.Length = keys.Length;
        return state;
    }

private:
    // Returns the time of the track's last key.
    float ReadTrack(const std::string& path, const OutlineEntry& entry, Data::State& state) {
        auto row = std::find_if(std::begin(Properties), std::end(Properties),
                                [&](const PropertyRow& each) { return each.Key == entry.Key; });
        if (row == std::end(Properties)) {
            std::vector<std::string> names;
            for (const PropertyRow& each : Properties) names.push_back(each.Key);
            UnknownName(entry.Value.Line, "track called", entry.Key, names);
            return 0;
        }
        Data::Track& track = state.Tracks.emplace_back();
        track.Changes = row->Changes;
        track.Path = path;
        if (row->Changes != Data::Property::Sprite && row->Changes != Data::Property::Active) {
            track.Numbers = ReadKeys(*this, entry.Key, entry.Value, row->Form);
            return track.Numbers.Length();
        }
        float last = 0;
        for (const WordKey& key : ReadWordKeys(*this, entry.Key, entry.Value)) {
            last = key.Time;
            if (row->Changes == Data::Property::Active) {
                if (key.Word != "true" && key.Word != "false") Fault(key.Line, "active is true or false");
                track.Flags.emplace_back(key.Time, key.Word == "true");
            } else if (key.Word == "none") {
                track.Sprites.emplace_back(key.Time, nullptr);
            } else if (auto sprite = Assets::Current().Find<Sprite>(key.Word)) {
                track.Sprites.emplace_back(key.Time, sprite);
            } else {
                UnknownName(key.Line, "sprite", key.Word, Assets::Current().Names(FamilyOf<Sprite>()));
            }
        }
        return last;
    }
};

}  // namespace

std::shared_ptr<const Asset> AnimatorData::Read(const AssetFile& file) {
    const Outline outline = Outline::Parse(file.Path, file.Bytes);
    auto data = std::make_shared<AnimatorData>();
    data->Name = file.Name;
    Faults faults;
    AnimatorReader reader(outline, faults);
    for (const OutlineLine& line : outline.Root.Below) {
        if (data->Find(line.Name))
            reader.Fault(line.Number, "there is already a state \"" + line.Name + "\"");
        data->States.push_back(reader.ReadState(line));
    }
    Report(faults);
    return data;
}

}  // namespace Engine
