/*
 * Checks a list that shows many entries with few objects by filling the same items again as it
 * scrolls. PlaceList builds window, content and an original item around the layout a test asks
 * for, and Show hands the list a callback that names an item after its entry and notes the call in
 * Filled. Seen then reads the names inside the window, while Filled tells which entries were
 * really filled. With a Grid only the items near the window exist; with a Column there is one for
 * each entry.
 */
#include "engine/ui/ListView.h"

#include "engine/platform/Console.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "tests/support/UiScreen.h"

using namespace Engine;

namespace {

// A list in a window of 300 x 400, with lines 100 high. Each item gets the number of its entry as its name.
class OfListView : public UiScreen {
protected:
    Ref<ScrollView> View;
    Ref<ListView> List;
    std::vector<int> Filled;

    template <class Layout>
    void PlaceList() {
        Ref<Object> window = Place("window", nullptr, {}, {300, 400});
        Ref<Object> content = Place("content", window, {}, {300, 400});
        Ref<Object> original = Place("original", content, {}, {300, 100});
        original->Add<Image>();
        original->Add<Button>();
        View = &window->Add<ScrollView>();
        View->SetContent(content);
        content->Add<Layout>();
        content->Add<ContentSizeFitter>().SetFits(Axis::Height, true);
        List = &content->Add<ListView>();
        List->SetItem(original);
    }
    void Show(int count) {
        // The list keeps this callback and calls it again on scrolling and Refresh, long after
        // Show has returned, so it must not hold references to locals of this method.
        List->Show(count, [this](Object& item, int entry) {
            item.SetName(std::to_string(entry));
            Filled.push_back(entry);
        });
        Frames(2);
    }
    std::string Seen() const {
        std::string seen;
        for (const auto& item : List->Owner().Children()) {
            // The window's middle is 0 and its top 200. Items are 100 high and measured at their
            // middle, so one shows some part of itself while that middle is between 50 above the
            // top and 50 below the bottom.
            float fromTop = 200 - View->Owner().PointFromWorld(item->Position()).Y;
            if (item->IsActive() && fromTop > -50 && fromTop < 450) seen += item->Name() + " ";
        }
        return seen;
    }
    // The original stays among the children and is not counted.
    size_t Made() const { return List->Owner().ChildCount() - 1; }
};

}  // namespace

TEST_F(OfListView, AThousandEntriesNeedAHandfulOfItems) {
    PlaceList<Grid>();
    List->Get<Grid>()->SetCell({300, 100});
    Show(1000);
    EXPECT_EQ(View->Content()->Size().Y, 100000);
    EXPECT_EQ(Seen(), "0 1 2 3 ");
    // Putting entry 500 exactly in the middle would start the view at 50050 - 200 = 49850, halfway
    // through entry 498, and five names would be seen. Four names mean that it starts on a whole
    // line.
    List->ScrollTo(500);
    Frames();
    EXPECT_EQ(Seen(), "498 499 500 501 ") << "in the middle, and none is cut above";
    List->ScrollTo(2);
    Frames();
    EXPECT_EQ(Seen(), "0 1 2 3 ");
    Filled.clear();
    // The jump over hundreds of entries may fill just the four where it ends, each once, and none
    // on the way.
    View->SetVerticalPosition(0);
    Frames();
    EXPECT_EQ(Seen(), "996 997 998 999 ");
    EXPECT_EQ(Filled, (std::vector{996, 997, 998, 999}));
    EXPECT_LE(Made(), 6u);

    Filled.clear();
    Frames(3);
    EXPECT_TRUE(Filled.empty()) << "at rest";
    // An entry in view is filled again within the call. Entry 3 has no item at the moment, so
    // refreshing it must do nothing.
    List->Refresh(997);
    List->Refresh(3);
    EXPECT_EQ(Filled, std::vector{997});
    EXPECT_FALSE(List->ItemOf(3));
    // The view still stands near the end of 1000 entries, far below the two that remain, and gets
    // frames to travel back.
    Show(2);
    Frames(120);
    EXPECT_EQ(Seen(), "0 1 ") << "and the view comes back to them";
}

TEST_F(OfListView, AnItemThatTurnsUpAgainElsewhereIsNotTapped) {
    PlaceList<Grid>();
    List->Get<Grid>()->SetCell({300, 100});
    Show(100);
    int taps = 0;
    for (const Ref<Button>& button : List->Owner().AllBelow<Button>()) button->Clicked.Add([&] { ++taps; });
    Finger.Press(Pixel({0, -150}));
    Frames();
    // The drag goes far enough for the pressed item to leave the window and be used for another
    // entry. The finger then returns to where it began, and letting go there must not count as a
    // tap.
    for (int y = -150; y <= 650; y += 50) {
        Finger.MoveTo(Pixel({0, static_cast<float>(y)}));
        Frames();
        int first = static_cast<int>(View->Content()->AnchoredPosition().Y / 100);
        // Compares one digit and its space, which works because a drag of 800 cannot get past
        // entry 8.
        ASSERT_EQ(Seen().substr(0, 2), std::to_string(first) + " ");
    }
    Finger.MoveTo(Pixel({0, -150}));
    Finger.Release();
    Frames();
    EXPECT_EQ(taps, 0);
}

TEST_F(OfListView, ItemsComeOneAfterTheOther) {
    PlaceList<Grid>();
    List->Get<Grid>()->SetCell({300, 100});
    List->SetAppears(0.1f);
    const auto looks = [&] {
        std::vector<float> alphas;
        // PlaceList puts no CanvasGroup on the original, so the test relies on the list's side to
        // provide one for each row.
        for (const Ref<CanvasGroup>& row : List->Rows<CanvasGroup>()) alphas.push_back(row->Alpha());
        return alphas;
    };
    Show(100);
    EXPECT_GT(looks()[0], 0);
    EXPECT_EQ(looks()[3], 0);
    // Showing the list again or scrolling while its items appear leaves none of them half-way.
    Show(50);
    List->ScrollTo(20);
    Frames(60);
    for (const Ref<CanvasGroup>& row : List->Rows<CanvasGroup>()) {
        EXPECT_EQ(row->Alpha(), 1);
        EXPECT_EQ(row->Owner().LocalScale(), Vec3(1, 1, 1));
    }
}

TEST_F(OfListView, OtherLayoutsGetAllItemsAndUseThemAgain) {
    PlaceList<Column>();
    ConsoleCapture console;
    Show(6);
    EXPECT_EQ(Made(), 6u);
    List->ScrollTo(5);
    Frames();
    EXPECT_EQ(Seen(), "2 3 4 5 ");
    // Someone else may destroy an item. The list has to notice and give entry 1 another one
    // instead of handing out the dead object.
    List->ItemOf(1)->Destroy();
    Show(3);
    EXPECT_EQ(List->ItemOf(1)->Name(), "1");
    EXPECT_FALSE(List->ItemOf(3));

    // The list is shown again from its own callback, and filling one entry fails.
    List->Show(3, [&](Object&, int entry) {
        // Entry 0 fails first, and the list must report it and go on to entry 1, whose callback
        // shows the list anew. The inner call has the last word: four entries are seen.
        if (entry == 1) Show(4);
        if (entry == 0) throw Error("no such letter");
    });
    EXPECT_TRUE(console.Has("no such letter"));
    Frames(60);
    EXPECT_EQ(Seen(), "0 1 2 3 ");
    // Six items were made and one was destroyed; the later, shorter lists manage with the five
    // that are left.
    EXPECT_EQ(Made(), 5u);
}
