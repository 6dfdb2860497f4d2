/*
 * Collects the keys an object was given as optional values and then writes them to the object
 * together. Read takes one key at a time and answers with what it expected if the text doesn't
 * fit; MoveOn then adds the shift of a repeated object, and Apply comes last. Nothing touches the
 * object before Apply, because anchors, pivot, margins, size and place depend on each other; so
 * the order of different keys in a line doesn't matter.
 */
#include "engine/assets/Placement.h"

#include "engine/core/Text.h"
#include "engine/data/Value.h"
#include "engine/graphics/Layers.h"

namespace Engine {

// Min and Max are fractions of the parent, with y growing upwards. An axis whose two fractions
// differ is stretched: "stretch-top" spans x from 0 to 1 and stays at y = 1.
static constexpr struct {
    const char* Name;
    Vec2 Min, Max;
} NamedAnchors[] = {
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"left", {0, 0.5f}, {0, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}},
    {"top", {0.5f, 1}, {0.5f, 1}},
    {"bottom", {0.5f, 0}, {0.5f, 0}},
    {"top-left", {0, 1}, {0, 1}},
    {"top-right", {1, 1}, {1, 1}},
    {"bottom-left", {0, 0}, {0, 0}},
    {"bottom-right", {1, 0}, {1, 0}},
    {"stretch", {0, 0}, {1, 1}},
    {"stretch-top", {0, 1}, {1, 1}},
    {"stretch-middle", {0, 0.5f}, {1, 0.5f}},
    {"stretch-bottom", {0, 0}, {1, 0}},
    {"stretch-left", {0, 0}, {0, 1}},
    {"stretch-center", {0.5f, 0}, {0.5f, 1}},
    {"stretch-right", {1, 0}, {1, 1}},
};

// A key missing from this list is taken for a field of a component and never reaches Read, so a
// new key has to be added in both places.
const std::vector<std::string>& Placement::Keys() {
    static const std::vector<std::string> keys{"at",    "size", "anchor", "margin", "pivot",
                                               "scale", "turn", "active", "layer"};
    return keys;
}

// Names come first, and "top_left" counts as "top-left".
std::optional<Placement::Corners> Placement::ReadAnchor(std::string_view text) {
    for (const auto& named : NamedAnchors)
        if (Replace(text, "_", "-") == named.Name) return Corners{named.Min, named.Max};
    // The Rect just carries four numbers: its Width and Height hold the Max corner here, not an
    // extent.
    Rect four;
    if (!TextForm<Rect>::Read(text, {}, four)) return {};
    return Corners{{four.X, four.Y}, {four.Width, four.Height}};
}

// `out` changes only on success, so a text that can't be read leaves an earlier value in place.
template <class T>
static bool Read(std::string_view text, std::optional<T>& out) {
    T value{};
    if (!TextForm<T>::Read(text, {}, value)) return false;
    out = value;
    return true;
}

std::optional<Placement::Row> Placement::ReadRow(std::string_view text) {
    Row row;
    // Without a blank the whole text is the count: "5" has no step, while "8 512,0" gives 8 and
    // (512, 0).
    const size_t blank = std::min(text.find(' '), text.size());
    if (!TryParse(text.substr(0, blank), row.Count) || row.Count < 1) return {};
    if (blank < text.size() && !TextForm<Vec2>::Read(text.substr(blank + 1), {}, row.Step)) return {};
    return row;
}

std::string Placement::Row::NameOf(int index, const std::string& first) const {
    // Position of the first digit of the trailing number, 4 in "Star1", so index 2 gives "Star3".
    // If the name is all digits, npos + 1 wraps to 0.
    const size_t number = first.find_last_not_of("0123456789") + 1;
    int start = 0;
    if (Count == 1 || !TryParse(first.substr(number), start)) return first;
    return first.substr(0, number) + std::to_string(start + index);
}

// A zero way leaves `_at` unset when the file gave no place, and Apply then keeps the position the
// object has.
void Placement::MoveOn(Vec2 way) {
    if (way != Vec2()) _at = _at.value_or(Vec3()) + Vec3(way.X, way.Y);
}

std::string Placement::Read(std::string_view key, std::string_view text) {
    if (key == "at") return Engine::Read(text, _at) ? "" : "x,y or x,y,z";
    if (key == "size") return Engine::Read(text, _size) ? "" : "width,height";
    if (key == "scale") return Engine::Read(text, _scale) ? "" : "one number or x,y";
    if (key == "turn") return Engine::Read(text, _turn) ? "" : "degrees";
    if (key == "active") return Engine::Read(text, _active) ? "" : "true or false";
    if (key == "layer") {
        int layer = Layers::Find(text);
        if (layer >= 0) return _layer = layer, "";
        std::string names = "one of the layers";
        for (int i = 0; i < Layers::Count; ++i)
            if (!Layers::Name(i).empty()) names += (i ? ", " : " ") + std::string(Layers::Name(i));
        return names;
    }
    if (key == "anchor") {
        _anchor = ReadAnchor(text);
        if (_anchor) return {};
        std::string names;
        for (const auto& named : NamedAnchors) names += std::string(named.Name) + ", ";
        return names + "or four fractions";
    }
    if (key == "pivot") {
        if (Engine::Read(text, _pivot)) return {};
        std::optional<Corners> named = ReadAnchor(text);
        // A stretched anchor is no single point, so "stretch-top" can't be a pivot.
        if (!named || named->Min != named->Max) return "a corner, an edge, center, or two fractions";
        _pivot = named->Min;
        return {};
    }
    if (key == "margin") {
        Vec2 both;
        // "10,20" becomes left 10, bottom 20, right 10, top 20.
        if (TextForm<Vec2>::Read(text, {}, both)) return _margin = Rect{both.X, both.Y, both.X, both.Y}, "";
        return Engine::Read(text, _margin) ? "" : "one number, x,y or left,bottom,right,top";
    }
    return "no key of an object";
}

namespace {

// One axis of a rectangle, as files describe it: a place and a size, or two margins when the axis is
// stretched.
struct Side {
    float Min, Max, Pivot;
    float At = 0, Size = 0, Low = 0, High = 0;

    bool IsStretched() const { return Min != Max; }
    // The point of the rectangle whose distance from the anchor is `At`: the pivot, or the anchored edge when
    // the pivot is in the middle.
    float Measured() const { return Pivot == 0.5f && (Min == 0 || Min == 1) ? Min : Pivot; }

    // Translates the stored position and size into the file's terms; Position and Delta are the
    // way back. With anchor 0, pivot 0.5, position 70 and size 100, At is 70 - 0.5 * 100 = 20, the
    // gap to the edge. Stretched, with position 0 and delta -40, both margins are 20.
    void From(float position, float delta) {
        if (IsStretched()) {
            Low = position - Pivot * delta;
            High = -position - (1 - Pivot) * delta;
        } else {
            At = position - (Pivot - Measured()) * delta;
            Size = delta;
        }
    }
    float Delta() const { return IsStretched() ? -Low - High : Size; }
    float Position() const {
        return IsStretched() ? Low + Pivot * Delta() : At + (Pivot - Measured()) * Size;
    }
};

}  // namespace

void Placement::Apply(Object& object) const {
    if (_size || _pivot || _anchor || _margin) object.MakeRect();
    if (object.IsRect()) {
        Anchors now = object.GetAnchors(), next = now;
        if (_anchor) next.Min = _anchor->Min, next.Max = _anchor->Max;
        if (_pivot) next.Pivot = *_pivot;
        for (float Vec2::*axis : {&Vec2::X, &Vec2::Y}) {
            bool isX = axis == &Vec2::X;
            Side old{now.Min.*axis, now.Max.*axis, now.Pivot.*axis};
            // This needs the old anchors, since the same stored numbers mean something else on a
            // stretched axis.
            old.From(now.Position.*axis, now.SizeDelta.*axis);
            // Values carried over keep their written meaning under the new anchors and pivot. An
            // axis that changes between fixed and stretched starts from zeros, because From fills
            // only one of the two pairs.
            Side side{next.Min.*axis, next.Max.*axis, next.Pivot.*axis, old.At, old.Size, old.Low, old.High};
            if (_at) side.At = isX ? _at->X : _at->Y;
            if (_margin) {
                side.Low = isX ? _margin->X : _margin->Y;
                side.High = isX ? _margin->Width : _margin->Height;
            } else if (side.IsStretched() && _size) {
                // A size of 40 makes both margins -20, so the side is 40 longer than the parent's.
                // A margin takes precedence over it.
                side.Low = side.High = (*_size).*axis / -2;
            }
            if (_size) side.Size = (*_size).*axis;
            next.Position.*axis = side.Position();
            next.SizeDelta.*axis = side.Delta();
            // Position() leaves At out on a stretched axis; here it shifts the whole rectangle.
            if (side.IsStretched() && _at) next.Position.*axis += side.At;
        }
        object.SetAnchors(next);
        // Anchors hold x and y alone, so a depth is set afterwards, on top of the place they led
        // to.
        if (_at && _at->Z != 0) {
            Vec3 place = object.LocalPosition();
            object.SetLocalPosition({place.X, place.Y, _at->Z});
        }
    } else if (_at) {
        object.SetLocalPosition(*_at);
    }
    if (_scale) object.SetLocalScale(*_scale);
    if (_turn) object.SetLocalRotation({0, 0, *_turn});
    if (_layer) object.SetLayerBelow(*_layer);
    if (_active) object.SetActive(*_active);
}

}  // namespace Engine
