#include "engine/app/Misfits.h"

#include <optional>
#include <span>

#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/text/DistanceField.h"
#include "engine/text/LineBreak.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"

namespace Engine {

namespace {

struct Box {
    Vec2 Low{INFINITY, INFINITY}, High{-INFINITY, -INFINITY};

    Box() = default;
    Box(const Rect& rect) : Low{rect.Left(), rect.Bottom()}, High{rect.Right(), rect.Top()} {}

    bool IsEmpty() const { return Low.X >= High.X || Low.Y >= High.Y; }
    Vec2 Size() const { return High - Low; }
    Vec2 Middle() const { return (Low + High) / 2; }
    void Add(Vec2 point) {
        Low = {std::min(Low.X, point.X), std::min(Low.Y, point.Y)};
        High = {std::max(High.X, point.X), std::max(High.Y, point.Y)};
    }
    Box And(const Box& other) const {
        Box both;
        both.Low = {std::max(Low.X, other.Low.X), std::max(Low.Y, other.Low.Y)};
        both.High = {std::min(High.X, other.High.X), std::min(High.Y, other.High.Y)};
        return both;
    }
    bool IsWithin(const Box& other, Vec2 tolerance) const {
        return Low.X >= other.Low.X - tolerance.X && High.X <= other.High.X + tolerance.X &&
               Low.Y >= other.Low.Y - tolerance.Y && High.Y <= other.High.Y + tolerance.Y;
    }
};

// `Area` is the graphic's rectangle in pixels of the screen.
struct Shown {
    Graphic* What;
    const Camera* Through;
    std::tuple<int, Sorting, size_t> Place;  // the greater, the nearer to the player
    Box Area;

    Box Of(const Box& local) const { return Of(What->Owner(), local); }
    Box Of(const Object& object, const Box& local) const {
        Box pixels;
        for (const Vec2 corner :
             {local.Low, Vec2{local.High.X, local.Low.Y}, local.High, Vec2{local.Low.X, local.High.Y}})
            pixels.Add(Through->WorldToScreen(object.PointToWorld(Vec3(corner))));
        return pixels;
    }
};

// Faint graphics don't count: they may be fading in or out.
bool IsSeen(Graphic& graphic) {
    constexpr uint8_t Faint = 80;
    for (const Vertex& vertex : graphic.GetGeometry().Vertices)
        if (vertex.Color >> 24 > Faint) return true;
    return false;
}

std::string BeginningOf(const std::string& text) {
    constexpr size_t Most = 80;
    if (text.size() <= Most) return text;
    size_t end = Most;
    while (end > 0 && (text[end] & 0xC0) == 0x80) --end;  // doesn't cut a character in two
    return text.substr(0, end) + "…";
}

class Look {
public:
    explicit Look(const Object* below) : _below(below) {
        const Screen& screen = Screen::Current();
        _screen = Rect{0, 0, static_cast<float>(screen.Width()), static_cast<float>(screen.Height())};
        _safe = screen.SafeArea();
        for (const Ref<Scene>& scene : Scenes::Current().Open())
            for (const auto& root : scene->Roots()) Collect(*root);
        for (const auto& root : Scenes::Current().Survivors().Roots()) Collect(*root);
        std::ranges::sort(_shown, {}, &Shown::Place);
    }

    std::vector<std::string> Find() {
        // Index of the first graphic in front of all sheets. A sheet covers the screen's safe area and takes
        // touches, as the one behind a window does.
        size_t first = 0;
        for (size_t i = 0; i < _shown.size(); ++i)
            if (IsSheet(_shown[i])) first = i + 1;
        for (size_t i = first; i < _shown.size(); ++i) {
            const Shown& shown = _shown[i];
            if (_below && !shown.What->Owner().IsBelow(*_below)) continue;
            if (auto* text = shown.What->As<Text>())
                CheckText(shown, *text);
            else if (const Ref<Control> control = shown.What->Get<Control>(); control && control->CanBeUsed())
                CheckEdges(shown, ClipByLists(shown, shown.Area, ""), "");
        }
        for (const Taker& taker : _takers)
            if (first == 0 || taker.Place > _shown[first - 1].Place) CheckTap(*taker.What);
        return std::move(_faults);
    }

private:
    struct Words {
        const Object* Where;
        std::string Name;
        Box Ink;
    };

    // An object that takes taps. It may show nothing itself.
    struct Taker {
        const Object* What;
        std::tuple<int, Sorting, size_t> Place;
    };

    void CollectTaker(const Object& object) {
        const auto takesTaps = [](const auto& component) {
            return component->IsActive() &&
                   (component->template As<TakesClicks>() || component->template As<TakesPresses>());
        };
        const Ref<Control> control = object.Get<Control>();
        const Ref<Canvas> canvas = Canvas::Above(object);
        const Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
        if (camera && std::ranges::any_of(object.Components(), takesTaps) &&
            (!control || control->CanBeUsed()) && CanvasGroup::BlocksTouches(object))
            _takers.push_back({&object, {camera->Depth, canvas->GetSorting(), _shown.size()}});
    }

    void Collect(Object& object) {
        if (!object.IsActive() || object.Scale().Y == 0) return;  // a scale of 0 hides an object, too
        CollectTaker(object);
        for (const auto& component : object.Components()) {
            auto* graphic = component->As<Graphic>();
            if (!graphic || !graphic->IsActive()) continue;
            const Ref<Canvas> canvas = graphic->GetCanvas();
            const Ref<Camera> camera = canvas ? canvas->GetCamera() : Camera::Main();
            if (!camera || !camera->IsActive() || !camera->Mask.Has(object.Layer()) || !IsSeen(*graphic))
                continue;
            Shown shown{graphic, camera.Get(), {camera->Depth, graphic->GetSorting(), _shown.size()}, {}};
            shown.Area = shown.Of(object.LocalRect());
            _shown.push_back(shown);
        }
        for (const auto& child : object.Children()) Collect(*child);
    }

    bool IsSheet(const Shown& shown) const {
        return shown.What->TakesTouches() && !shown.What->As<Text>() && _safe.IsWithin(shown.Area, {1, 1});
    }

    void Tell(const std::string& name, std::string_view fault) {
        _faults.push_back(name + " " + std::string(fault));
    }

    void CheckText(const Shown& shown, Text& text) {
        const Object& object = text.Owner();
        const std::string name = object.Path() + " \"" + BeginningOf(text.GetText()) + "\"";
        const Letters letters = LettersOf(text, UnitOf(object));
        if (letters.Ink.IsEmpty()) return;
        // A text of several lines may be shortened with "…" on purpose.
        const bool isBeginning = text.GetOverflow() == Overflow::Ellipsis && text.Lines().size() > 1;
        if (letters.AreCut && !isBeginning) Tell(name, "is cut off");
        if (letters.Smallest < SmallestLetters - 0.5f)
            Tell(name,
                 Format("has letters of {0:0}, and {1:0} is the least", letters.Smallest, SmallestLetters));
        if (HasTornWord(text)) Tell(name, "tears a word");
        CheckBoxes(shown, letters.Ink, name, text.Size());
        const Box pixels = ClipByLists(shown, shown.Of(letters.Ink), name);
        if (pixels.And(_screen).IsEmpty()) return;  // it may still slide or be scrolled into view
        CheckEdges(shown, pixels, name);
        CheckOverlaps(shown, text, pixels, name);
        CheckCovers(shown, text, pixels, name);
        _words.push_back({&object, name, pixels});
    }

    struct Letters {
        Box Ink;  // bounds of the visible glyphs, in the text's own space
        float Smallest = INFINITY;
        bool AreCut = false;
    };
    static Letters LettersOf(Text& text, float unit) {
        Letters letters;
        for (const TextCharacter& letter : text.Characters()) {
            if (IsBlank(letter.Code)) continue;
            const bool isDots = letter.Letter && letter.Letter->Character == U'…' && letter.Code != U'…';
            letters.AreCut |= isDots || (!letter.Letter && !letter.IsVisible);
            if (!letter.IsVisible) continue;
            letters.Smallest = std::min(letters.Smallest, letter.Size * unit);
            // A glyph's picture has a margin for outlines.
            const float margin =
                letter.Letter ? DistanceField::Outside / Font::PixelSize * letter.Letter->Scale * letter.Size
                              : 0;
            Box box;
            for (const Vec2 corner : letter.Corners) box.Add(corner);
            letters.Ink.Add(box.Low + Vec2{margin, margin});
            letters.Ink.Add(box.High - Vec2{margin, margin});
        }
        return letters;
    }

    // Whether a line ends in the middle of a word.
    static bool HasTornWord(Text& text) {
        return std::ranges::adjacent_find(text.Characters(), [](const auto& left, const auto& right) {
                   return left.Line != right.Line && left.IsVisible && right.IsVisible &&
                          !CanBreakBetween(left.Code, right.Code);
               }) != text.Characters().end();
    }

    void CheckOverlaps(const Shown& shown, Text& text, const Box& pixels, const std::string& name) {
        const Object& object = text.Owner();
        const Ref<Object> ground = GroundOf(object);
        const Box bubble = ground ? shown.Of(*ground, ground->LocalRect()) : Box();
        const float tolerance =
            text.ShownSize() * 0.1f * (shown.Area.Size().Y / std::max(object.Size().Y, 1.f));
        for (const Words& other : _words) {
            // A panel may hide other words as a whole, as an open speech bubble does.
            if (ground && !other.Where->IsBelow(*ground) && other.Ink.IsWithin(bubble, {})) continue;
            // The same words under the same parent are this text's shadow.
            if (other.Where->Parent() == object.Parent() &&
                other.Where->Get<Text>()->GetText() == text.GetText())
                continue;
            const Vec2 common = pixels.And(other.Ink).Size();
            if (common.X > tolerance && common.Y > tolerance) Tell(name, "lies on " + other.Name);
        }
    }

    // Reports panels and buttons that hide a part of the words. One that hides all of them is allowed, such
    // as an open speech bubble.
    void CheckCovers(const Shown& shown, Text& text, const Box& pixels, const std::string& name) {
        const float tolerance =
            text.ShownSize() * 0.25f * (shown.Area.Size().Y / std::max(text.Owner().Size().Y, 1.f));
        const auto inFront = std::ranges::upper_bound(_shown, shown.Place, {}, &Shown::Place);
        for (const Shown& other : std::span(inFront, _shown.end())) {
            const auto* image = other.What->As<Image>();
            if (!image || !image->GetSprite() || image->GetSprite()->Slices.IsEmpty()) continue;
            const Box area = ClipByLists(other, other.Area, "");
            const Vec2 common = pixels.And(area).Size();
            if (common.X > tolerance && common.Y > tolerance && !pixels.IsWithin(area, {1, 1}))
                Tell(name, "lies under " + other.What->Owner().Path());
        }
    }

    void CheckTap(const Object& object) {
        if (_below && !object.IsBelow(*_below)) return;
        const TapPlace place = Input::FindTapPlace(object);
        if (place.WhyNot.starts_with("is covered")) Tell(object.Path(), place.WhyNot);
    }

    // How long a unit of the object is in units of its canvas.
    static float UnitOf(const Object& object) {
        const Ref<Canvas> canvas = Canvas::Above(object);
        const float sheet = canvas ? canvas->Owner().Scale().Y : 1;
        return sheet != 0 ? std::abs(object.Scale().Y / sheet) : 1;
    }

    // Reports words that leave the text's own rectangle, or the picture on which the text stands.
    void CheckBoxes(const Shown& shown, const Box& ink, const std::string& name, float size) {
        const Object& object = shown.What->Owner();
        const Vec2 tolerance{size * 0.08f, size * 0.22f};
        Box own = object.LocalRect();
        if (own.Size().X <= 0) own.Low.X = -INFINITY, own.High.X = INFINITY;
        if (own.Size().Y <= 0) own.Low.Y = -INFINITY, own.High.Y = INFINITY;
        if (!ink.IsWithin(own, tolerance)) return Tell(name, "leaves its rectangle");
        const Box pixels = ClipByLists(shown, shown.Of(ink), "");
        const Ref<Object> ground = GroundOf(object);
        if (!ground || pixels.IsEmpty()) return;
        const Box area = shown.Of(*ground, ground->LocalRect());
        const bool standsThere = pixels.Middle().X > area.Low.X && pixels.Middle().X < area.High.X &&
                                 pixels.Middle().Y > area.Low.Y && pixels.Middle().Y < area.High.Y;
        if (standsThere && !pixels.IsWithin(area, {1, 1})) Tell(name, "leaves " + ground->Name());
    }

    // The nearest object above `object` in the tree that shows a graphic.
    static Ref<Object> GroundOf(const Object& object) {
        for (Ref<Object> above = object.Parent(); above; above = above->Parent())
            if (const Ref<Graphic> graphic = above->Get<Graphic>(); graphic && IsSeen(*graphic)) return above;
        return {};
    }

    // Returns the part of `pixels` that the masks around the object leave visible. With a `name`, a text that
    // is partly hidden and can't be scrolled into view is reported.
    Box ClipByLists(const Shown& shown, Box pixels, const std::string& name) {
        for (Ref<Object> above = shown.What->Owner().Parent(); above; above = above->Parent()) {
            const Ref<RectMask> mask = above->Get<RectMask>();
            if (!mask || !mask->IsActive()) continue;
            const Box window = shown.Of(*above, mask->VisibleRect());
            const Ref<ScrollView> list = above->GetAbove<ScrollView>();
            const Box rest = pixels.And(window);
            const bool isCutX = rest.Size().X < pixels.Size().X - 1,
                       isCutY = rest.Size().Y < pixels.Size().Y - 1;
            if (!name.empty() && !rest.IsEmpty() &&
                ((isCutX && !(list && list->Moves(&Vec2::X))) ||
                 (isCutY && !(list && list->Moves(&Vec2::Y)))))
                Tell(name, "is cut off by " + above->Name());
            pixels = rest;
        }
        return pixels;
    }

    void CheckEdges(const Shown& shown, const Box& pixels, std::string name) {
        if (pixels.And(_screen).IsEmpty()) return;  // it may still slide or be scrolled into view
        if (name.empty()) name = shown.What->Owner().Path();
        if (!pixels.IsWithin(_screen, {1, 1})) return Tell(name, "leaves the screen");
        if (!pixels.IsWithin(_safe, {1, 1})) Tell(name, "lies under the camera hole");
    }

    const Object* _below;
    Box _screen, _safe;
    std::vector<Shown> _shown;  // sorted by Place: the nearest to the player last
    std::vector<Taker> _takers;
    std::vector<Words> _words;
    std::vector<std::string> _faults;
};

}  // namespace

std::vector<std::string> FindMisfits(const Object* below) {
    return Look(below).Find();
}

}  // namespace Engine
