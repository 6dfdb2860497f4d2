/*
 * Checks where rows, columns and grids put their children and how sizes travel between contents
 * and containers. Most tests build a panel, run frames so that the pending layout is done, and
 * compare the children's places, which PlaceOf gives as whole numbers counted from the parent's
 * top left corner. Words stands in for content whose height depends on its width, so widths have
 * to be settled before heights are asked for. Other tests check when a layout runs: after a change
 * below it, at once on request, or not at all while it is switched off.
 */
#include "engine/ui/Grid.h"

#include "engine/platform/Console.h"
#include "tests/support/UiScreen.h"

using namespace Engine;

namespace {

// Behaves like a text: the narrower it is, the higher it gets.
struct Words : Component, LayoutElement {
    // A plain field: changing it tells no layout, so a test must also call WishChanged or alter
    // the layout itself.
    float Length = 200;
    float PreferredWidth() override { return Length; }
    // Counts full lines of 20, with a started line taking the whole height: a length of 200 at a
    // width of 80 is 2.5 lines, hence 3 and a height of 60.
    float PreferredHeight(float width) override { return 20 * std::ceil(Length / width); }
};

class OfLayout : public UiScreen {
protected:
    // The object's distances from its parent's left and top edges, its width and its height.
    static std::array<int, 4> PlaceOf(const Ref<Object>& object) {
        Rect own = object->LocalRect(), parent = object->Parent()->LocalRect();
        // LocalPosition is where the pivot lies, and the object's own rectangle is measured from
        // that pivot. Adding its left and top edges gives the corner whatever the pivot is. Y
        // grows upwards, so the distance from the top is the parent's top minus the corner's Y.
        Vec2 corner = object->LocalPosition().XY() + Vec2{own.Left(), own.Top()};
        return {RoundToInt(corner.X - parent.Left()), RoundToInt(parent.Top() - corner.Y),
                RoundToInt(own.Width), RoundToInt(own.Height)};
    }
    using Edges = std::array<int, 4>;
};

}  // namespace

TEST_F(OfLayout, AWidgetThatFailsSpoilsOnlyItsOwnRow) {
    struct Broken : Component, LayoutElement {
        float PreferredWidth() override { throw Error("no idea"); }
        float PreferredHeight(float) override { return 0; }
    };
    ConsoleCapture console;
    Ref<Object> rows[2], words[2];
    for (int i = 0; i < 2; ++i) {
        rows[i] = Place("row", {}, {0, 0}, {300, 200});
        words[i] = Place("words", rows[i], {0, 0}, {50, 40});
        words[i]->Add<Words>();
        // The first row is the one to fail and is placed before the sound one, so an error that
        // broke off the whole layout pass would leave the second row's words at 50 instead of 200.
        if (i == 0) words[i]->Add<Broken>();
        rows[i]->Add<Row>().SetControls(Axis::Width, true);
    }
    Game.Frame(0.1f);
    EXPECT_TRUE(console.Has("no idea"));
    EXPECT_EQ(words[1]->Size().X, 200);
    words[1]->Get<Words>()->Length = 100;
    // With a single child the spacing moves nothing; it is changed to make the row lay itself out
    // again and read the new Length. This also shows that the earlier error did not stop later
    // passes.
    rows[1]->Get<Row>()->SetSpacing(1);
    Game.Frame(0.1f);
    EXPECT_EQ(words[1]->Size().X, 100) << "later changes count as well";
}

TEST_F(OfLayout, RowsAndColumnsPlaceTheirChildren) {
    struct Case {
        const char* What;
        std::function<void(LayoutGroup&)> Set;
        bool IsRow;
        Edges First, Second;
    };
    auto both = [](LayoutGroup& group, void (LayoutGroup::*set)(Axis, bool)) {
        (group.*set)(Axis::Width, true);
        (group.*set)(Axis::Height, true);
    };
    for (const Case& c : {
             // Without settings the children keep their sizes and stand in the middle: 50 + 10 +
             // 50 = 110 leaves 190 of 300, so the row begins at 95 and the second child at 95 + 50
             // + 10 = 155. When the width expands, the same 190 is split into 95 for each child,
             // which is then centred in its share at 47.5 and 202.5; the expected 48 and 202 are
             // the even neighbours of those halves.
             Case{"own sizes in the middle", {}, true, {95, 80, 50, 40}, {155, 75, 50, 50}},
             Case{"from a corner",
                  [](LayoutGroup& g) {
                      // The first number of the padding is the left and the last the top, so the
                      // children start at 5 and 8, and the second follows at 5 + 50 + 10 = 65.
                      g.SetAlignment(Alignment::TopLeft), g.SetPadding({5, 6, 7, 8});
                  },
                  true,
                  {5, 8, 50, 40},
                  {65, 8, 50, 50}},
             Case{"to the other corner",
                  [](LayoutGroup& g) { g.SetAlignment(Alignment::BottomRight); },
                  false,
                  {250, 100, 50, 40},
                  {250, 150, 50, 50}},
             Case{"moved apart",
                  [](LayoutGroup& g) { g.SetExpands(Axis::Width, true); },
                  true,
                  {48, 80, 50, 40},
                  {202, 75, 50, 50}},
             Case{"filling everything",
                  [&](LayoutGroup& g) {
                      // Of the height of 200, the spacing takes 10 and the own heights 40 and 50,
                      // which leaves 100. Each child gets half of that on top of its own height:
                      // 90 and 100.
                      both(g, &LayoutGroup::SetControls), both(g, &LayoutGroup::SetExpands);
                  },
                  false,
                  {0, 0, 300, 90},
                  {0, 100, 300, 100}},
             Case{"squeezed into too little room",
                  [](LayoutGroup& g) { g.SetControls(Axis::Width, true), g.SetPadding({.Left = 240}); },
                  true,
                  {240, 80, 25, 40},
                  {275, 75, 25, 50}},
         }) {
        Ref<Object> panel = Place("panel", nullptr, {}, {300, 200});
        // The odd starting place and the second child's pivot in its corner must make no
        // difference to the result.
        Ref<Object> first = Place("first", panel, {77, 7}, {50, 40}),
                    second = Place("second", panel, {}, {50, 50});
        // An inactive child must take neither room nor spacing; at 500 x 500 it would upset the
        // expected places of its neighbours.
        Place("hidden", panel, {}, {500, 500})->SetActive(false);
        second->SetPivot({0, 1});
        // Row and Column are different types, so one branch is cast to their base to give the
        // conditional a common type.
        LayoutGroup& group = c.IsRow ? static_cast<LayoutGroup&>(panel->Add<Row>()) : panel->Add<Column>();
        group.SetSpacing(10);
        // The first case has no settings, and calling an empty std::function would throw.
        if (c.Set) c.Set(group);
        Frames();
        EXPECT_EQ(PlaceOf(first), c.First) << c.What;
        EXPECT_EQ(PlaceOf(second), c.Second) << c.What;
    }
}

TEST_F(OfLayout, SizesFollowTheContent) {
    Ref<Object> list = Place("list", nullptr, {}, {100, 5}), note = Place("note", list, {}, {10, 10});
    Column& column = list->Add<Column>();
    column.SetPadding({10, 10, 10, 10});
    column.SetControls(Axis::Width, true);
    column.SetControls(Axis::Height, true);
    list->Add<ContentSizeFitter>().SetFits(Axis::Height, true);
    Words& words = note->Add<Words>();
    Frames();
    // The padding leaves 80 of the width of 100. That makes three lines, 60 high, and the padding
    // above and below adds 20.
    EXPECT_EQ(list->Size(), Vec2(100, 80)) << "200 in lines of 80";
    EXPECT_EQ(PlaceOf(note), (Edges{10, 10, 80, 60}));

    words.Length = 100;
    // Now 100 in lines of 80 makes two lines: 40 + 20 = 60. The child 25 high then brings it to
    // 85, and without the note 25 + 20 = 45 remain.
    LayoutElement::WishChanged(*note);
    Frames();
    EXPECT_EQ(list->Size(), Vec2(100, 60));
    Place("more", list, {}, {30, 25});
    Frames();
    EXPECT_EQ(list->Size(), Vec2(100, 85));
    note->SetActive(false);
    // Lays out within the call, with no frame in between, for code that needs the new size
    // straight away.
    Layouts::Current().Rebuild(*list);
    EXPECT_EQ(list->Size(), Vec2(100, 45)) << "at once";
}

TEST_F(OfLayout, AChangeReachesTheLayoutsAbove) {
    Ref<Object> outer = Place("outer", nullptr, {}, {500, 500}),
                inner = Place("inner", outer, {}, {100, 100});
    Ref<Object> last = Place("last", outer, {}, {100, 100}), item = Place("item", inner, {}, {100, 50});
    outer->Add<Column>().SetAlignment(Alignment::TopLeft);
    inner->Add<Column>();
    inner->Add<ContentSizeFitter>().SetFits(Axis::Height, true);
    Frames();
    EXPECT_EQ(PlaceOf(last)[1], 50);
    // The change has to climb two levels: the fitter makes inner 80 high, and only then can outer
    // move last down from 50 to 80.
    item->SetSize({100, 80});
    Frames();
    EXPECT_EQ(PlaceOf(last)[1], 80);
}

TEST_F(OfLayout, SwitchedOffItLeavesItsChildrenAlone) {
    Ref<Object> panel = Place("panel", nullptr, {}, {300, 200}), child = Place("child", panel, {}, {50, 50});
    Row& row = panel->Add<Row>();
    row.SetAlignment(Alignment::TopLeft);
    Frames();
    row.SetEnabled(false);
    EXPECT_EQ(PlaceOf(child), (Edges{0, 0, 50, 50}));
    // Neither the move by hand nor the new sibling may bring the child back while the row is off.
    // Switching the row on again must lay out without a further change.
    child->SetAnchoredPosition(child->AnchoredPosition() + Vec2{30, 0});
    Place("other", panel, {}, {50, 50});
    Frames();
    EXPECT_EQ(PlaceOf(child), (Edges{30, 0, 50, 50}));
    row.SetEnabled(true);
    Frames();
    EXPECT_EQ(PlaceOf(child), (Edges{0, 0, 50, 50}));
}

TEST_F(OfLayout, TouchesNothingThatDidNotChange) {
    Ref<Object> panel = Place("panel", nullptr, {}, {300, 200});
    panel->Add<Row>();
    Ref<Object> first = Place("first", panel, {}, {50, 50}), last = Place("last", panel, {}, {50, 50});
    // Aligned left, the first child stays put when the last one grows. In the middle it would have
    // to move from 100 to 85, and its version would rightly change.
    panel->Get<Row>()->SetAlignment(Alignment::Left);
    Frames();
    uint32_t before = first->PlaceVersion();
    last->SetSize({80, 50});
    Frames();
    EXPECT_EQ(first->PlaceVersion(), before);
}

TEST_F(OfLayout, AGridHasCellsOfOneSize) {
    struct Case {
        const char* What;
        std::function<void(Grid&)> Set;
        Edges Second, Last;  // of five children
    };
    // Four cells of 50 with gaps of 10 take 230 of 240, and a fifth would not fit. The 10 left
    // over are halved, so the columns begin at 5 and 65, and the fifth child starts the second
    // line.
    for (const Case& c : {
             Case{"as many side by side as fit", {}, {65, 0, 50, 40}, {5, 50, 50, 40}},
             Case{"two columns, within padding",
                  [](Grid& g) {
                      g.SetColumns(2), g.SetAlignment(Alignment::TopLeft), g.SetPadding({5, 6, 7, 8});
                  },
                  {65, 8, 50, 40},
                  {5, 108, 50, 40}},
             Case{"part of a longer list",
                  [](Grid& g) { g.ShowPart(3, 9), g.SetAlignment(Alignment::TopLeft); },
                  {0, 50, 50, 40},
                  {180, 50, 50, 40}},
         }) {
        Ref<Object> panel = Place("panel", nullptr, {}, {240, 200});
        Grid& grid = panel->Add<Grid>();
        grid.SetCell({50, 40});
        grid.SetSpacing({10, 10});
        for (int i = 0; i < 5; ++i) Place("item", panel, {}, {7, 7});
        if (c.Set) c.Set(grid);
        Frames();
        EXPECT_EQ(PlaceOf(panel->Child(1)), c.Second) << c.What;
        EXPECT_EQ(PlaceOf(panel->Child(4)), c.Last) << c.What;
    }
}
