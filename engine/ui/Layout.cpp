/*
 * Runs the layout rules that were marked since the last time, in rounds, before the frame is
 * drawn. A changed field, rectangle or wish marks a rule. Settle climbs from it to the topmost
 * object linked by rules and rebuilds from there, with the widths of the whole tree before the
 * heights. A group asks its members for their wishes, fits these into its room and places the
 * members, whose own rules run after that.
 */
#include "engine/ui/Layout.h"

namespace Engine {

// ---- Wishes ------------------------------------------------------------------------------------------

template <class Ask>
static float LargestWish(const Object& object, Ask ask) {
    // NoWish is below zero, so even a wish of 0 beats it, and an object without a wish can be told
    // from one that wants no room.
    float largest = LayoutElement::NoWish;
    for (const auto& component : object.Components())
        if (component->IsEnabled())
            if (auto* element = component->As<LayoutElement>()) largest = std::max(largest, ask(*element));
    return largest;
}

float LayoutElement::PreferredWidth(const Object& object) {
    return LargestWish(object, [](LayoutElement& element) { return element.PreferredWidth(); });
}

float LayoutElement::PreferredHeight(const Object& object, float width) {
    return LargestWish(object, [=](LayoutElement& element) { return element.PreferredHeight(width); });
}

// The object's own rules matter because a fitter there takes the wish as its size, and the
// parent's because a group there places the object by it.
void LayoutElement::WishChanged(const Object& object) {
    // Marks only the rules of the object and its parent: Layouts::Settle finds those further up.
    for (const Object* at : {&object, static_cast<const Object*>(object.Parent().Get())})
        if (at)
            for (const auto& component : at->Components())
                if (auto* rule = component->As<LayoutRule>()) rule->RectsChanged();
}

// ---- Rules -------------------------------------------------------------------------------------------

void LayoutRule::Enabled() {
    Owner().WatchRects(true);
    // Needed for the first layout, as nothing may change afterwards that would mark the rule.
    MarkForLayout();
}

void LayoutRule::RectsChanged() {
    MarkForLayout();
}

void LayoutRule::MarkForLayout() {
    // A change to an inactive rule isn't remembered.
    if (IsActive()) Layouts::Current().Mark(*this);
}

// The members come in the order of the children, which is the order in which the groups place
// them.
std::vector<Object*> LayoutRule::Members() const {
    std::vector<Object*> members;
    for (const auto& child : Owner().Children())
        if (child->IsActiveSelf() && child->IsRect()) members.push_back(child.get());
    return members;
}

// Ties the member to one edge of the parent and leaves the other axis alone. Position is that of
// the pivot: with a start of 10, a size of 100 and a pivot of 0.5 it is 60 from the left. Heights
// count down from the top edge while Y points up, so the same numbers give -60.
void LayoutRule::Place(Object& member, Axis axis, float start, float size) {
    Anchors anchors = member.GetAnchors();
    if (axis == Axis::Width) {
        anchors.Min.X = anchors.Max.X = 0;
        anchors.Position.X = start + size * anchors.Pivot.X;
        anchors.SizeDelta.X = size;
    } else {
        anchors.Min.Y = anchors.Max.Y = 1;
        anchors.Position.Y = -start - size * (1 - anchors.Pivot.Y);
        anchors.SizeDelta.Y = size;
    }
    // SetAnchors gets the old position. A new one would make everything below `member` work out its size
    // anew, even when `member` only moves.
    Vec2 position = std::exchange(anchors.Position, member.AnchoredPosition());
    member.SetAnchors(anchors);
    member.SetAnchoredPosition(position);
}

void ContentSizeFitter::Describe(Fields<ContentSizeFitter>& f) {
    f.Value("width", &ContentSizeFitter::_width);
    f.Value("height", &ContentSizeFitter::_height);
}

void ContentSizeFitter::Arrange(Axis axis) {
    if (!Fits(axis)) return;
    // In the height pass this is the new width already, and the height of a text must be asked for
    // that one.
    Vec2 size = Owner().Size();
    float wish = axis == Axis::Width ? LayoutElement::PreferredWidth(Owner())
                                     : LayoutElement::PreferredHeight(Owner(), size.X);
    // Nothing on the object has a wish, so it keeps its size.
    if (wish < 0) return;
    (axis == Axis::Width ? size.X : size.Y) = wish;
    Owner().SetSize(size);
}

void LayoutGroup::Describe(Fields<LayoutGroup>& f) {
    f.Value("spacing", &LayoutGroup::_spacing);
    f.Value("padding", &LayoutGroup::_padding);
    f.Value("align", &LayoutGroup::_alignment);
    f.Value("controls_width", &LayoutGroup::_controlsWidth);
    f.Value("controls_height", &LayoutGroup::_controlsHeight);
    f.Value("expands_width", &LayoutGroup::_expandsWidth);
    f.Value("expands_height", &LayoutGroup::_expandsHeight);
}

static float& Along(Axis axis, Vec2& v) {
    return axis == Axis::Width ? v.X : v.Y;
}

float LayoutGroup::PaddingOf(Axis axis) const {
    return axis == Axis::Width ? _padding.Left + _padding.Right : _padding.Bottom + _padding.Top;
}

// For heights, `widths` must hold one entry per member in the same order; for widths it isn't read
// and may be empty.
LayoutGroup::Sizes LayoutGroup::Wishes(Axis axis, const std::vector<Object*>& members,
                                       const Sizes& widths) const {
    Sizes wishes;
    for (size_t i = 0; i < members.size(); ++i) {
        const Object& member = *members[i];
        // Parents are arranged before their children, so the member's fitter hasn't run yet in
        // this pass. Its present size may be out of date, and the group asks for the size that the
        // fitter is about to set.
        Ref<ContentSizeFitter> fitter = member.Get<ContentSizeFitter>();
        bool asks = Controls(axis) || (fitter && fitter->IsEnabled() && fitter->Fits(axis));
        float wish = !asks                 ? LayoutElement::NoWish
                     : axis == Axis::Width ? LayoutElement::PreferredWidth(member)
                                           : LayoutElement::PreferredHeight(member, widths[i]);
        Vec2 present = member.Size();
        wishes.push_back(wish < 0 ? Along(axis, present) : wish);
    }
    return wishes;
}

// Adds up along the group's direction and takes the largest across it. Sizes of 100 and 50 with
// spacing 10 give 160 along and 100 across. Padding isn't included.
float LayoutGroup::Total(Axis axis, const Sizes& sizes) const {
    float total = 0;
    for (float size : sizes) total = axis == _along ? total + size : std::max(total, size);
    if (axis == _along && !sizes.empty()) total += _spacing * static_cast<float>(sizes.size() - 1);
    return total;
}

void LayoutGroup::FitInto(Axis axis, float room, Sizes& sizes) const {
    if (!Controls(axis) || sizes.empty()) return;
    if (axis != _along) {
        for (float& size : sizes) size = Expands(axis) ? room : std::min(size, room);
        return;
    }
    // `free` is what remains after sizes and spacing, `wished` the sum of the sizes alone. Only
    // sizes shrink, not the spacing: 150 and 100 with spacing 10 in a room of 200 give free = -60
    // and wished = 250, so the factor is 190 / 250 = 0.76 and the sizes become 114 and 76. If the
    // spacing alone exceeds the room, the sizes become 0.
    float free = room - Total(axis, sizes);
    float wished = room - free - _spacing * static_cast<float>(sizes.size() - 1);
    if (free > 0 && Expands(axis))
        for (float& size : sizes) size += free / static_cast<float>(sizes.size());
    else if (free < 0 && wished > 0)
        for (float& size : sizes) size *= std::max(0.f, wished + free) / wished;
}

float LayoutGroup::PreferredWidth() {
    return Total(Axis::Width, Wishes(Axis::Width, Members(), {})) + PaddingOf(Axis::Width);
}

float LayoutGroup::PreferredHeight(float width) {
    std::vector<Object*> members = Members();
    // Goes through the width pass in numbers without moving anything, because the members' heights
    // depend on the widths they would get.
    Sizes widths = Wishes(Axis::Width, members, {});
    FitInto(Axis::Width, width - PaddingOf(Axis::Width), widths);
    return Total(Axis::Height, Wishes(Axis::Height, members, widths)) + PaddingOf(Axis::Height);
}

void LayoutGroup::Arrange(Axis axis) {
    std::vector<Object*> members = Members();
    if (members.empty()) return;
    Sizes widths;
    // The width pass is over by now, so the present widths are the final ones.
    if (axis == Axis::Height)
        for (const Object* member : members) widths.push_back(member->Size().X);
    Sizes sizes = Wishes(axis, members, widths);
    Vec2 all = Owner().Size(), share = AlignmentFractions(_alignment);
    share.Y = 1 - share.Y;  // alignments count from the bottom, layouts from the top
    float room = Along(axis, all) - PaddingOf(axis);
    FitInto(axis, room, sizes);

    float start = axis == Axis::Width ? _padding.Left : _padding.Top;
    float fraction = Along(axis, share);
    // Across the direction each member is aligned on its own.
    if (axis != _along) {
        for (size_t i = 0; i < members.size(); ++i)
            Place(*members[i], axis, start + (room - sizes[i]) * fraction, sizes[i]);
        return;
    }
    // Negative if members that aren't controlled need more than the room; with a fraction of 0.5
    // they then stick out equally at both ends. When they move apart, each gets an equal share of
    // the free space around it: three members of 50 in a room of 300 without spacing have apart =
    // 50 and, with a fraction of 0.5, start at 25, 125 and 225.
    float free = room - Total(axis, sizes), apart = 0;
    if (Expands(axis) && free > 0)
        apart = free / static_cast<float>(members.size());
    else
        start += free * fraction;
    for (size_t i = 0; i < members.size(); ++i) {
        Place(*members[i], axis, start + apart * fraction, sizes[i]);
        start += sizes[i] + apart + _spacing;
    }
}

// ---- Work --------------------------------------------------------------------------------------------

void Layouts::Mark(LayoutRule& rule) {
    // A running Rebuild arranges everything below its object.
    if (rule._isMarked || (_rebuilding && rule.Owner().IsBelow(*_rebuilding))) return;
    // The flag, not the list, tells whether a rule still has to run. Arrange clears it while the
    // entry stays in the list, and Settle passes over such an entry.
    rule._isMarked = true;
    _marked.push_back(&rule);
}

static bool HasRule(const Object& object) {
    return std::any_of(object.Components().begin(), object.Components().end(),
                       [](const Owned<Component>& component) {
                           return component->IsActive() && component->As<LayoutRule>();
                       });
}

void Layouts::Settle() {
    // Rules that run may mark others, but not for ever: two rules that never agree must not hold up the
    // frame.
    for (int round = 0; round < 8 && !_marked.empty(); ++round) {
        std::vector<Ref<LayoutRule>> marked;
        // Rules marked during this round go into the emptied list and wait for the next round, so
        // the loop below doesn't run over a list that grows. What is left after the last round
        // stays for the next Settle.
        marked.swap(_marked);
        for (const Ref<LayoutRule>& rule : marked) {
            // Rules that an earlier Rebuild in this round has run are no longer marked.
            if (!rule || !std::exchange(rule->_isMarked, false) || !rule->IsActive()) continue;
            // The size of this object may count for its parent's rules, and so on upwards.
            Object* top = &rule->Owner();
            while (top->Parent() && HasRule(*top->Parent())) top = top->Parent().Get();
            // The climb ends below the first parent without an active rule, so related rules that
            // were marked separately are run by one Rebuild.
            Rebuild(*top);
        }
    }
}

void Layouts::Rebuild(Object& object) {
    // A rule may call Rebuild while another one is running, so the outer object is put back at the
    // end.
    const Object* outer = std::exchange(_rebuilding, &object);
    Arrange(object, Axis::Width);
    Arrange(object, Axis::Height);
    _rebuilding = outer;
}

void Layouts::Arrange(Object& object, Axis axis) {
    if (!object.IsActive()) return;
    // The object's own size first, then its children's places.
    for (bool fitters : {true, false})
        for (const auto& component : object.Components()) {
            if (!component->IsActive()) continue;
            auto* rule = component->As<LayoutRule>();
            if (!rule || (component->As<ContentSizeFitter>() != nullptr) != fitters) continue;
            // Cleared before the call, so a rule that throws counts as run and isn't tried again
            // for this mark.
            rule->_isMarked = false;
            try {
                rule->Arrange(axis);
            } catch (const std::exception& failure) {
                // One failing rule doesn't stop the others. If the exception got out, Rebuild
                // wouldn't reset _rebuilding, and Mark would go on ignoring the rules below that
                // object.
                LogListenerFailure(failure);
            }
        }
    // The children come last because the rules above set the sizes that the children's own rules
    // start from.
    for (const auto& child : object.Children()) Arrange(*child, axis);
}

}  // namespace Engine
