/*
 * Turns the outline of a `.skeleton` file into a SkeletonData, and looks things up in it by name
 * or time. Read parses the outline, lets a SkeletonReader fill the data and reports the faults it
 * collected; reading goes on after a fault, but a file without bones throws. The sections are read
 * in the order bones, slots, skins, animations, whatever their order in the file, because later
 * ones refer to earlier ones by index. Picture names become indices in Words, so that skins, slots
 * and Show tracks can be matched by number.
 */
#include "engine/skeleton/SkeletonData.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/AssetFiles.h"
#include "engine/assets/OutlineReader.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

// Name and Parent are no fields here: ReadBone takes them from the line's name and its
// indentation.
void SkeletonData::Bone::Describe(Fields<Bone>& f) {
    f.Value("at", &Bone::At);
    f.Value("turn", &Bone::Turn);
    f.Value("scale", &Bone::Scale);
    f.Value("ball", &Bone::Ball);
}

void SkeletonData::Attachment::Describe(Fields<Attachment>& f) {
    f.Value("sprite", &Attachment::Picture);
    f.Value("at", &Attachment::At);
    f.Value("turn", &Attachment::Turn);
    f.Value("scale", &Attachment::Scale);
    f.Value("color", &Attachment::Tint);
}

// The index of the first element with exactly this name, or -1.
template <class List>
static int IndexOf(const List& list, std::string_view name) {
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].Name == name) return static_cast<int>(i);
    return -1;
}

// Looks in this skin only; turning to "common" for a missing picture is left to the caller. `slot`
// must be a valid index in SkeletonData::Slots.
const SkeletonData::Attachment* SkeletonData::Skin::Find(int slot, int word) const {
    for (const auto& [name, attachment] : Slots[slot])
        if (name == word) return &attachment;
    return nullptr;
}

// The last step that has begun wins, so Steps must be in order of time. With steps 4 at 0.2 and 7
// at 1, time 0 already gives 4, time 0.5 gives 4 and time 1 gives 7. Without steps the value is 0.
int SkeletonData::Track::StepAt(float time) const {
    int value = Steps.empty() ? 0 : Steps.front().second;
    for (const auto& [start, step] : Steps)
        if (start <= time) value = step;
    return value;
}

const SkeletonData::Animation* SkeletonData::FindAnimation(std::string_view name) const {
    const int index = IndexOf(Animations, name);
    return index < 0 ? nullptr : &Animations[index];
}

const SkeletonData::Skin* SkeletonData::FindSkin(std::string_view name) const {
    const int index = IndexOf(Skins, name);
    return index < 0 ? nullptr : &Skins[index];
}

// ---- Reading -----------------------------------------------------------------------------------------

namespace {

using Data = SkeletonData;

template <class List>
std::vector<std::string> NamesOfAll(const List& list) {
    std::vector<std::string> names;
    for (const auto& each : list) names.push_back(each.Name);
    return names;
}

class SkeletonReader final : public OutlineReader {
public:
    SkeletonReader(const Outline& file, Faults& faults, Data& data)
        : OutlineReader(file, faults), _data(data) {}

    void Read() {
        if (const OutlineLine* bones = Section("bones"))
            for (const OutlineLine& line : bones->Below) ReadBone(line, -1);
        // Stops here because a slot whose bone is unknown falls back to bone 0, which has to
        // exist.
        if (_data.Bones.empty()) throw Error(_file.Where(1) + "a skeleton needs bones");
        if (const OutlineLine* slots = Section("slots"))
            for (const OutlineLine& line : slots->Below) ReadSlot(line);
        // Comes after the slots, because a new skin gets one list for each slot, and before the
        // skins, so that "common" has index 0 even if the file names it late or not at all.
        AddSkin("common");
        if (const OutlineLine* skins = Section("skins"))
            for (const OutlineLine& line : skins->Below) ReadSkin(line);
        if (const OutlineLine* animations = Section("animations")) {
            // Comes first, because each animation starts out with this blend.
            ReadBlend(*animations);
            for (const OutlineLine& line : animations->Below) ReadAnimation(line);
        }
        CheckRest();
        // Section has noted the four names by now, whether the file has them or not, so another
        // name at the top level is a mistake.
        for (const OutlineLine& line : _file.Root.Below)
            if (!Contains(_sections, line.Name)) UnknownName(line.Number, "section", line.Name, _sections);
    }

private:
    static bool Contains(const std::vector<std::string>& words, const std::string& word) {
        return std::find(words.begin(), words.end(), word) != words.end();
    }

    const OutlineLine* Section(const std::string& name) {
        _sections.push_back(name);
        for (const OutlineLine& line : _file.Root.Below)
            if (line.Name == name) return &line;
        return nullptr;
    }

    // Gives a word its index and adds it at the end when it is new, so indices handed out before
    // stay valid. An empty word and "none" both mean that nothing is shown.
    int Word(const std::string& word) {
        if (word.empty() || word == "none") return Data::Nothing;
        auto at = std::find(_data.Words.begin(), _data.Words.end(), word);
        if (at == _data.Words.end()) at = _data.Words.insert(at, word);
        return static_cast<int>(at - _data.Words.begin());
    }

    template <class List>
    int Find(const List& list, const OutlineLine& line, std::string_view what) {
        const int index = IndexOf(list, line.Name);
        if (index < 0) UnknownName(line.Number, what, line.Name, NamesOfAll(list));
        return index;
    }

    // Adds the bone before those indented under it, which keeps parents ahead of their children in
    // Bones. A second bone of the same name is left out together with what is below it.
    void ReadBone(const OutlineLine& line, int parent) {
        if (IndexOf(_data.Bones, line.Name) >= 0)
            return Fault(line.Number, "there is already a bone \"" + line.Name + "\"");
        const int index = static_cast<int>(_data.Bones.size());
        Data::Bone& bone = _data.Bones.emplace_back();
        bone.Name = line.Name;
        bone.Parent = parent;
        // `bone` may be used only up to here: the recursion below adds to Bones, which can move
        // its elements.
        ReadFields(TypeOf<Data::Bone>(), &bone, line.Entries);
        for (const OutlineLine& below : line.Below) ReadBone(below, index);
    }

    // The slot's own name stands in for `bone` and `show` when they are missing: a plain "head"
    // hangs on the bone head and shows the picture head. A slot with faults is still added, so
    // that skins and animations can refer to it.
    void ReadSlot(const OutlineLine& line) {
        struct Keys {
            std::string Bone, Show, With;
            Color Tint;
            static void Describe(Fields<Keys>& f) {
                f.Value("bone", &Keys::Bone);
                f.Value("show", &Keys::Show);
                f.Value("color", &Keys::Tint);
                f.Value("with", &Keys::With);
            }
        } keys{line.Name, line.Name, {}, {}};
        ReadFields(TypeOf<Keys>(), &keys, line.Entries);
        const int bone = IndexOf(_data.Bones, keys.Bone);
        if (bone < 0) UnknownName(line.Number, "bone", keys.Bone, NamesOfAll(_data.Bones));
        // The slot itself isn't in the list yet, so `with` can only name one that stands before
        // it.
        const int with = IndexOf(_data.Slots, keys.With);
        if (with < 0 && !keys.With.empty())
            UnknownName(line.Number, "slot behind it", keys.With, NamesOfAll(_data.Slots));
        _data.Slots.push_back({line.Name, std::max(bone, 0), Word(keys.Show), keys.Tint, with});
        _slotLines.push_back(line.Number);
    }

    // Returns the skin of that name, or adds one with an empty list for each slot. A name that
    // comes up again therefore extends the same skin. Callers get an index, because adding a skin
    // can move the others.
    size_t AddSkin(const std::string& name) {
        const int known = IndexOf(_data.Skins, name);
        if (known >= 0) return known;
        _data.Skins.push_back({name, {}});
        _data.Skins.back().Slots.resize(_data.Slots.size());
        return _data.Skins.size() - 1;
    }

    // Reads the lines below once for each name. With names=[farmer singer] they make the skins
    // farmer and singer, and the line's own name is dropped. `like` is handled among the entries,
    // before the parts, so that the parts can change what was copied.
    void ReadSkin(const OutlineLine& line) {
        std::vector<std::string> names{line.Name};
        for (const OutlineEntry& entry : line.Entries) {
            if (entry.Key == "like") {
                ReadModel(line.Name, entry.Value);
                continue;
            }
            if (entry.Key != "names") {
                UnknownName(entry.Value.Line, "key of a skin called", entry.Key, {"like", "names"});
                continue;
            }
            names.clear();
            for (const OutlineEntry& name : entry.Value.Entries) names.push_back(name.Value.Text);
        }
        for (const std::string& name : names) {
            const size_t skin = AddSkin(name);
            for (const OutlineLine& part : line.Below) {
                if (part.Name == "bones") {
                    ReadBuild(_data.Skins[skin], part);
                    continue;
                }
                const int slot = Find(_data.Slots, part, "slot");
                if (slot < 0) continue;
                // Entries on the slot's line describe a picture named like the slot; lines
                // indented under it are further pictures with names of their own. A line "mouth"
                // with only smile and grin below it gives just these two.
                if (!part.Entries.empty()) ReadAttachment(skin, slot, part, name);
                for (const OutlineLine& variant : part.Below) ReadAttachment(skin, slot, variant, name);
            }
        }
    }

    // Copies the whole model, so it overwrites what the skin held before. The model must stand
    // earlier in the file. Its sprites have had their $ replaced already: a farmer-in-red like
    // farmer keeps the sprite head-farmer.
    void ReadModel(const std::string& name, const OutlineValue& model) {
        const int known = IndexOf(_data.Skins, model.Text);
        if (known < 0) return UnknownName(model.Line, "skin", model.Text, NamesOfAll(_data.Skins));
        const size_t skin = AddSkin(name);
        _data.Skins[skin] = _data.Skins[known];
        _data.Skins[skin].Name = name;
    }

    void ReadBuild(Data::Skin& skin, const OutlineLine& line) {
        // Empty means the shared bones, so the first change needs a full copy, in which the bones
        // not listed stay as they are. Bones copied by `like` or changed before are kept. Since
        // the order is the same, an index in `_data.Bones` fits here too.
        if (skin.Bones.empty()) skin.Bones = _data.Bones;
        for (const OutlineLine& part : line.Below) {
            const int bone = Find(_data.Bones, part, "bone");
            if (bone >= 0) ReadFields(TypeOf<Data::Bone>(), &skin.Bones[bone], part.Entries);
        }
    }

    void ReadAttachment(size_t skin, int slot, const OutlineLine& line, const std::string& skinName) {
        // Works on a copy, because the same line is read again for the next name and must still
        // have its $. For the skin farmer, body-$ becomes body-farmer.
        std::vector<OutlineEntry> entries = line.Entries;
        for (OutlineEntry& entry : entries)
            if (entry.Key == "sprite") entry.Value.Text = Replace(entry.Value.Text, "$", skinName);
        Data::Attachment attachment;
        ReadFields(TypeOf<Data::Attachment>(), &attachment, entries);
        auto& present = _data.Skins[skin].Slots[slot];
        const int word = Word(line.Name);
        // The new picture takes the place of one with the same name, which may come from a `like`
        // or an earlier line.
        std::erase_if(present, [word](const auto& each) { return each.first == word; });
        present.emplace_back(word, std::move(attachment));
    }

    void ReadBlend(const OutlineLine& line) {
        for (const OutlineEntry& entry : line.Entries)
            if (entry.Key != "blend")
                UnknownName(entry.Value.Line, "key of all animations called", entry.Key, {"blend"});
            else
                ReadBlend(entry.Value, _data.Blend);
    }
    void ReadBlend(const OutlineValue& value, float& blend) {
        if (!TryParse(value.Text, blend) || blend < 0) Fault(value.Line, "blend is a number of seconds");
    }

    // Builds the animation apart from the list and adds it at the end. `like` thus finds only
    // earlier animations, and the pointer to a model stays valid while its tracks are copied.
    // Entries come before the lines below, whose tracks replace copied ones.
    void ReadAnimation(const OutlineLine& line) {
        Data::Animation animation{.Blend = _data.Blend};
        bool hasLength = false;
        for (const OutlineEntry& entry : line.Entries) {
            if (entry.Key == "length") {
                hasLength = TryParse(entry.Value.Text, animation.Length) && animation.Length >= 0;
                if (!hasLength) Fault(entry.Value.Line, "length is a number of seconds");
            } else if (entry.Key == "blend") {
                ReadBlend(entry.Value, animation.Blend);
            } else if (entry.Key == "like") {
                std::vector<OutlineEntry> models = entry.Value.Entries;
                // like=[sit nod] has entries of its own, one for each model; like=nod has none, so
                // the entry itself is the model.
                if (models.empty()) models.push_back(entry);
                for (const OutlineEntry& model : models) AddTracksOf(model.Value, animation);
            } else {
                UnknownName(entry.Value.Line, "key of an animation called", entry.Key,
                            {"blend", "length", "like"});
            }
        }
        if (_data.FindAnimation(line.Name))
            return Fault(line.Number, "there is already an animation \"" + line.Name + "\"");
        animation.Name = line.Name;
        for (const OutlineLine& part : line.Below) ReadTracks(part, animation, hasLength);
        _data.Animations.push_back(std::move(animation));
    }

    // Takes over the tracks and, if longer, the length, but not the model's blend. Because Set
    // replaces, the later of two models counts where both change the same thing.
    void AddTracksOf(const OutlineValue& name, Data::Animation& animation) {
        const Data::Animation* model = _data.FindAnimation(name.Text);
        if (!model) return UnknownName(name.Line, "animation", name.Text, NamesOfAll(_data.Animations));
        for (const Data::Track& track : model->Tracks) Set(animation, track);
        animation.Length = std::max(animation.Length, model->Length);
    }

    // Keeps at most one track for each property of a bone or slot.
    static void Set(Data::Animation& animation, Data::Track track) {
        std::erase_if(animation.Tracks, [&](const Data::Track& old) {
            return old.Moves == track.Moves && old.Target == track.Target;
        });
        animation.Tracks.push_back(std::move(track));
    }

    void ReadTracks(const OutlineLine& line, Data::Animation& animation, bool hasLength) {
        // A name can be both a bone and a slot; ReadTrack picks the one that fits the property.
        const int bone = IndexOf(_data.Bones, line.Name), slot = IndexOf(_data.Slots, line.Name);
        if (bone < 0 && slot < 0) {
            std::vector<std::string> names = NamesOfAll(_data.Bones);
            for (const Data::Slot& each : _data.Slots) names.push_back(each.Name);
            return UnknownName(line.Number, "bone or slot", line.Name, names);
        }
        const OutlineValue* repeat = line.Find("repeat");
        for (const OutlineEntry& entry : line.Entries) {
            if (entry.Key == "repeat") continue;
            Data::Track track;
            if (!ReadTrack(line, entry, bone, slot, track)) continue;
            const float end =
                std::max(track.Numbers.Length(), track.Steps.empty() ? 0 : track.Steps.back().first);
            // A repeating track doesn't lengthen the animation. Without a `length`, a turn that
            // ends at 1 and a repeating scale that ends at 0.8 give a length of 1 and a period of
            // 0.8, so the scale starts its second round at 0.8. A `length` in the file isn't
            // stretched by the tracks read here.
            if (repeat && repeat->Text == "true")
                track.Period = end;
            else if (!hasLength)
                animation.Length = std::max(animation.Length, end);
            Set(animation, std::move(track));
        }
    }

    // Fills `track` from one entry and returns false when there is nothing to add. `bone` or
    // `slot` may be -1, but not both.
    bool ReadTrack(const OutlineLine& line, const OutlineEntry& entry, int bone, int slot,
                   Data::Track& track) {
        struct Row {
            const char* Key;
            Data::Property Moves;
            bool OfBone;
        };
        static constexpr Row rows[] = {
            {"turn", Data::Property::Turn, true},    {"move", Data::Property::Move, true},
            {"scale", Data::Property::Scale, true},  {"look", Data::Property::Look, true},
            {"color", Data::Property::Color, false}, {"show", Data::Property::Show, false},
            {"order", Data::Property::Order, false},
        };
        const Row* row =
            std::find_if(std::begin(rows), std::end(rows), [&](const Row& r) { return r.Key == entry.Key; });
        if (row == std::end(rows)) {
            UnknownName(entry.Value.Line, "track called", entry.Key,
                        {"turn", "move", "scale", "look", "color", "show", "order", "repeat"});
            return false;
        }
        track.Moves = row->Moves;
        track.Target = row->OfBone ? bone : slot;
        if (track.Target < 0) {
            Fault(entry.Value.Line, entry.Key + (row->OfBone ? " moves bones, and this is a slot only"
                                                             : " changes slots, and this is a bone only"));
            return false;
        }
        // Radii of zero, the default, stand for no ball.
        if (row->Moves == Data::Property::Look && _data.Bones[bone].Ball == Vec2{}) {
            Fault(entry.Value.Line, "look turns a ball, and " + line.Name + " has none");
            return false;
        }
        switch (row->Moves) {
            case Data::Property::Turn:
                track.Numbers = ReadKeys(*this, entry.Key, entry.Value, KeyForm::Number);
                break;
            case Data::Property::Move:
            case Data::Property::Scale:
            case Data::Property::Look:
                track.Numbers = ReadKeys(*this, entry.Key, entry.Value, KeyForm::Pair);
                break;
            case Data::Property::Color:
                track.Numbers = ReadKeys(*this, entry.Key, entry.Value, KeyForm::Color);
                break;
            default:
                for (const WordKey& key : ReadWordKeys(*this, entry.Key, entry.Value)) {
                    int step = 0;
                    if (row->Moves == Data::Property::Show)
                        step = Word(key.Word), CheckShown(slot, step, key.Line);
                    else if (!TryParse(key.Word, step))
                        Fault(key.Line,
                              "order is a whole number: so many places to the front, or to the back");
                    track.Steps.emplace_back(key.Time, step);
                }
        }
        // A track without keys is dropped; otherwise Set would let it push out the one copied from
        // a model.
        return !track.Numbers.IsEmpty() || !track.Steps.empty();
    }

    // One skin with the picture is enough, because animations and slots are shared by the skins.
    // Words can't answer this, since Word has just added even a misspelt name to it.
    void CheckShown(int slot, int word, int line) {
        std::vector<std::string> known;
        for (const Data::Skin& skin : _data.Skins)
            for (const auto& [name, attachment] : skin.Slots[slot]) {
                if (name == word) return;
                known.push_back(_data.Words[name]);
            }
        // Nothing is a valid choice: it empties the slot.
        if (word != Data::Nothing)
            UnknownName(line, "picture in any skin for " + _data.Slots[slot].Name + " called",
                        _data.Words[word], known);
    }

    // Checks the pictures at rest only after the skins are read, because a slot's line comes
    // before any skin that could hold its picture.
    void CheckRest() {
        for (size_t i = 0; i < _data.Slots.size(); ++i)
            // A slot without `show` needs no picture of its own name: an animation can fill it.
            if (_data.Words.size() > 0 && _data.Slots[i].Shown != Data::Nothing &&
                _data.Words[_data.Slots[i].Shown] != _data.Slots[i].Name)
                CheckShown(static_cast<int>(i), _data.Slots[i].Shown, _slotLines[i]);
    }

    Data& _data;
    // The names that Read has asked Section for, which are the ones a file may use.
    std::vector<std::string> _sections;
    // The line of each slot, at the same index as in Slots, for faults that CheckRest finds later.
    std::vector<int> _slotLines;
};

}  // namespace

std::shared_ptr<const Asset> SkeletonData::Read(const AssetFile& file) {
    const Outline outline = Outline::Parse(file.Path, file.Bytes);
    auto data = std::make_shared<SkeletonData>();
    data->Name = file.Name;
    Faults faults;
    SkeletonReader(outline, faults, *data).Read();
    Report(faults);
    return data;
}

}  // namespace Engine
