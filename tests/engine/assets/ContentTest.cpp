/*
 * Checks how written content becomes live objects: scenes, templates and data files are given to
 * the asset store as strings, loaded, and compared with the fields, positions and console messages
 * they should give. The small types at the top cover different kinds of fields, and their Describe
 * functions tie the keys of the text to members. The fixture holds a headless Runtime, registers
 * the types by name and adds a shared Bubble template, so a test mostly writes text and calls Load
 * or Find. Tests of mistakes start a ConsoleCapture before the faulty text is read.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/DataAsset.h"
#include "engine/assets/Template.h"
#include "engine/platform/Console.h"
#include "tests/support/Expect.h"
#include "tests/support/Prize.h"

using namespace Engine;

namespace {

// The names double as words in content. Case is not decisive: a scene writes mind=angry, while
// messages print Angry as declared here.
NAMED_ENUM(Mood, Calm, Angry)

struct Dish {
    std::string Name;
    std::vector<int> Prices;
    // Dish is a plain record inside lists, and no text names its type, so it needs a Describe but
    // no Types::Add.
    static void Describe(Fields<Dish>& f) {
        f.Value("name", &Dish::Name);
        f.List("prices", &Dish::Prices);
    }
};

class Label : public Component {
public:
    std::string Text;
    Vec2 Offset;
    static void Describe(Fields<Label>& f) {
        f.Value("text", &Label::Text);
        f.Value("offset", &Label::Offset);
    }
};

class Menu : public Component {
public:
    Ref<Label> Title;
    Ref<Label> SmallPrint;
    Ref<Object> Row;
    Ref<Label> Bubble;
    Mood Mind = Mood::Calm;
    std::vector<Dish> Dishes;
    OrderedMap<std::string, int> Stock;
    // Owned by the Menu through its base class. The text names the class to create, as in
    // reward={GemPrize count=5}, so GemPrize has to be registered in SetUp.
    std::unique_ptr<Prize> Reward;

    static void Describe(Fields<Menu>& f) {
        // PARTS makes the field compulsory: a Menu that finds no Label for Title reports an error,
        // whereas SmallPrint may stay empty.
        PARTS(f, Title);
        f.Value("small_print", &Menu::SmallPrint);
        f.Value("row", &Menu::Row);
        f.Value("bubble", &Menu::Bubble);
        f.Value("mind", &Menu::Mind);
        f.List("dishes", &Menu::Dishes);
        f.Value("stock", &Menu::Stock);
        f.Value("reward", &Menu::Reward);
    }
};

class Kitchen : public DataAsset {
public:
    float Speed = 1;
    std::vector<Dish> Dishes;
    Ref<Label> Bubble;
    // Written as the name of another data file. Several assets can share one Kitchen, but can't
    // change it through this pointer.
    std::shared_ptr<const Kitchen> Next;
    static void Describe(Fields<Kitchen>& f) {
        f.Value("speed", &Kitchen::Speed);
        f.List("dishes", &Kitchen::Dishes);
        f.Value("bubble", &Kitchen::Bubble);
        f.Value("next", &Kitchen::Next);
    }
};

class OfContent : public testing::Test {
protected:
    // As a member it is built before SetUp runs, which already needs the current Assets.
    // googletest makes a new fixture for each test, so the types and the template are added again
    // each time.
    Runtime Game{{.Headless = true}};

    void SetUp() override {
        Types::Add<Label>("Label");
        Types::Add<Menu>("Menu");
        Types::Add<GemPrize>("GemPrize");
        Types::Add<Kitchen>("Kitchen");
        // By default the box is 100 by 40, and Words, with a margin of 5 on each side, is 90 by
        // 30. Tests below count on the 40, the 5 and the default text.
        Add("Bubble.template",
            "$text=hm $width=100\n"
            "Bubble size=$width,40\n"
            "  Words anchor=stretch margin=5 + Label text=\"<$text>\"\n");
    }
    // Tests that call Load in a loop add Test.scene repeatedly and depend on the newest text
    // replacing the one before.
    static void Add(std::string file, std::string text) {
        AssetFiles::AddText(Assets::Current(), std::move(file), std::move(text));
    }
    Ref<Object> Load(std::string text) {
        Add("Test.scene", std::move(text));
        Scenes::Current().Load("Test");
        Game.Frame(0.02f);
        // Only the first root comes back, or null if the scene is empty. Further roots are fetched
        // with FindObject, as the template test does for Small.
        return Scenes::Current().Active()->Roots().empty() ? nullptr
                                                           : Scenes::Current().Active()->Roots()[0].get();
    }
};

}  // namespace

TEST_F(OfContent, ASceneIsBuiltWithFieldsOfEveryKind) {
    // The raw string leaves the backslashes in SmallPrint's text for the content parser to decode.
    // The second Title, below Row, is a decoy: the Menu must take its own child.
    Ref<Object> menu = Load(R"(
# The menu on the wall.
Menu  size=400,300 at=10,20
  + Menu  mind=angry stock={bread=3 "olive oil"=4} reward={GemPrize count=5 shine=#ff0000}
      bubble=Bubble
      dishes
        - name="Fish & chips" prices=[3 4]
        - {name=Soup}
  Title  + Label text=Menu
  Row  anchor=top at=0,-10 size=100,20
    Title  + Label text=Other
  SmallPrint  active=false  + Label text="a \"b\"\nc" offset=1,2
)");
    ASSERT_TRUE(menu);
    Ref<Menu> read = menu->Get<Menu>();
    EXPECT_EQ(read->Title->Text, "Menu");
    EXPECT_EQ(read->SmallPrint->Text, "a \"b\"\nc");
    EXPECT_EQ(read->SmallPrint->Offset, Vec2(1, 2));
    EXPECT_FALSE(read->SmallPrint->IsActive());
    EXPECT_EQ(read->Row, menu->Child(1));
    EXPECT_EQ(read->Mind, Mood::Angry);
    ASSERT_EQ(read->Dishes.size(), 2u);
    EXPECT_EQ(read->Dishes[0].Name, "Fish & chips");
    EXPECT_EQ(read->Dishes[0].Prices, (std::vector{3, 4}));
    ASSERT_TRUE(read->Stock.Find("olive oil"));
    EXPECT_EQ(*read->Stock.Find("olive oil"), 4);
    ASSERT_TRUE(dynamic_cast<GemPrize*>(read->Reward.get()));
    EXPECT_EQ(read->Reward->Count, 5);

    ASSERT_TRUE(read->Bubble) << "a reference can point into a template";
    EXPECT_EQ(read->Bubble->Text, "<hm>");
    // Having no scene shows that the field holds the Label of the template itself, not of a copy
    // placed in the scene.
    EXPECT_FALSE(read->Bubble->Owner().GetScene());
}

TEST_F(OfContent, AFieldFindsItsObjectInItsOwnSurroundings) {
    // No keys are given, so the fields search by their own names. Second finds its Title deeper
    // down, in Panel. SmallPrint exists only below the other Menu, so Second goes without, while
    // Bubble lies beside both and serves both.
    Ref<Object> wall = Load(R"(
Wall
  First + Menu
    Title + Label text=first
    SmallPrint + Label text=first
  Second + Menu
    Panel
      Title + Label text=second
  Bubble + Label text=shared
)");
    Ref<Menu> first = wall->Find("First")->Get<Menu>(), second = wall->Find("Second")->Get<Menu>();
    EXPECT_EQ(first->Title->Text, "first");
    EXPECT_EQ(second->Title->Text, "second");
    EXPECT_EQ(first->SmallPrint->Text, "first");
    EXPECT_FALSE(second->SmallPrint) << "that is the other's";
    EXPECT_EQ(first->Bubble->Text, "shared");
    EXPECT_EQ(second->Bubble, first->Bubble);
}

TEST_F(OfContent, TemplatesTakeParametersAndChanges) {
    // The doubled dollar sign gives a plain one, so Second's text is $5 and not a parameter. The
    // path in Title must lead to First/Words of the copy being built.
    Add("Pair.template",
        "$left=none\n"
        "Pair\n"
        "  + Menu Title=First/Words\n"
        "  First : Bubble text=$left\n"
        "  Second : Bubble text=$$5 width=60\n");
    // A leading dot reaches an object that the template already has; a name without one, such as
    // Extra, adds an object. The quotes inside left must survive being put into the template's own
    // quoted text.
    Ref<Object> pair = Load(
        "Big : Pair left=\"to \\\"you\\\"\" scale=2\n"
        "  .Second/Words text=changed margin=0\n"
        "  .First at=3,4\n"
        "    Extra + Label text=new\n"
        "Small : Pair\n");
    EXPECT_EQ(pair->Name(), "Big");
    EXPECT_EQ(pair->LocalScale().X, 2);
    EXPECT_EQ(pair->Get<Menu>()->Title->Text, "<to \"you\">");
    EXPECT_EQ(pair->Get<Menu>()->Title, pair->Find("First/Words")->Get<Label>()) << "not the template's own";
    EXPECT_EQ(pair->Find("First")->AnchoredPosition(), Vec2(3, 4));
    EXPECT_EQ(pair->Find("First/Extra")->Get<Label>()->Text, "new");
    EXPECT_EQ(pair->Find("Second/Words")->Get<Label>()->Text, "changed");
    // The margin of 0 lets Words fill its 60 by 40 box, and the scale of 2 doesn't count in Size.
    // Small keeps the margin of 5 and so gets 50 by 30.
    EXPECT_EQ(pair->Find("Second/Words")->Size(), Vec2(60, 40));

    Ref<Object> small = Scenes::Current().FindObject("Small");
    EXPECT_EQ(small->Find("First/Words")->Get<Label>()->Text, "<none>");
    EXPECT_EQ(small->Find("Second/Words")->Get<Label>()->Text, "<$5>");
    EXPECT_EQ(small->Find("Second/Words")->Size(), Vec2(50, 30));
}

TEST_F(OfContent, ARowIsWrittenOnce) {
    // The repeat value holds a count and a step: with posts=3 the posts stand at 10,5 then 110,4
    // then 210,3, and the names count up from Post3. Post4 is never written in the template, yet
    // the scene can change it.
    Add("Fence.template", "$posts=2\nFence\n  Post3 : Bubble text=$posts at=10,5 repeat=\"$posts 100,-1\"\n");
    Ref<Object> fence = Load("Top\n  Fence : Fence posts=3\n    .Post4 active=false\n")->Child(0);
    ASSERT_EQ(fence->ChildCount(), 3u);
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(fence->Child(i)->Name(), "Post" + std::to_string(3 + i));
        EXPECT_EQ(fence->Child(i)->LocalPosition(), Vec3(10 + 100 * i, 5 - 1.0f * i));
        EXPECT_EQ(fence->Child(i)->IsActiveSelf(), i != 1);
    }
}

// After each mistake, the rest of the scene is still built.
TEST_F(OfContent, EveryMisspellingIsAnError) {
    struct {
        const char* Line;
        const char* Message;
    } cases[] = {
        {"  + Labl text=a", "Test.scene:2: there is no component \"Labl\"; did you mean \"Label\"?"},
        {"  + Label txet=a", "did you mean \"text\"?"},
        {"  + Label offset=left", "Test.scene:2: offset can't be left"},
        {"  A colour=#fff + Label", "there is no key of \"A\" called \"colour\""},
        {"  A anchor=middle", "Test.scene:2: anchor can't be \"middle\""},
        {"  A repeat=many", "Test.scene:2: repeat can't be \"many\""},
        {"  A : Buble", "there is no template \"Buble\"; did you mean \"Bubble\"?"},
        {"  A : Bubble txt=a", "did you mean \"text\"?"},
        {"  A : Bubble width=wide", "Test.scene:2: Bubble.template:2: size can't be \"wide,40\""},
        {"  A : Bubble\n    .Wrds text=a",
         "Test.scene:3: there is no object below \"A\" called \"Wrds\"; did you mean"},
        {"  + Menu Title=Titel\n  Title + Label",
         "there is no object or template \"Titel\"; did you mean \"Title\"?"},
        {"  + Menu Title=A\n  A", "\"A\" has no Label"},
        {"  + Menu", "Test.scene:2: Menu needs a Label for its field Title"},
        {"  + Menu Title=Bubble mind=Angri", "there is no mind \"Angri\"; did you mean \"Angry\"?"},
        {"  + Menu Title=Bubble reward={GemPrice count=1}", "did you mean \"GemPrize\"?"},
        {"  + Menu Title=Bubble\n      dishes\n        - {nme=Soup}", "Test.scene:4: there is no field of"},
        {"  A + Label text=$what", "there is no parameter \"what\""},
    };
    for (const auto& each : cases) {
        // A new capture for each case, so that an earlier message can't satisfy a later check.
        ConsoleCapture console;
        Load("Top\n" + std::string(each.Line) + "\n  Last + Label text=fine\n");
        EXPECT_TRUE(console.Has(each.Message)) << each.Line << "\n"
                                               << (console.Lines().empty() ? "" : console.Lines()[0].Text);
        Ref<Object> last = Scenes::Current().FindObject("Last");
        ASSERT_TRUE(last) << each.Line;
        EXPECT_EQ(last->Get<Label>()->Text, "fine");
    }
}

TEST_F(OfContent, MalformedFilesNameTheLine) {
    std::string brackets = "A list=" + std::string(50'000, '['), records = "A b=", steps;
    for (int i = 0; i < 50'000; ++i) records += "{b=";
    for (int i = 0; i < 500; ++i) steps += std::string(i, ' ') + "A\n";
    for (auto [text, message] : std::initializer_list<std::pair<std::string, const char*>>{
             {brackets, "x:1: too many brackets"},
             {records, "x:1: too many brackets"},
             {steps, "x:101: too many lines"},
             {"A\n   B\n  C", "x:3: this line is indented by 2 blanks, its neighbours by 3"},
             {"A text=\"b", "x:1: the closing quote is missing"},
             {"A list=[a b", "x:1: the \"]\" is missing"},
             {"A b", "x:1: \"b\" should be \"key=value\""},
             {"A b=1 b=2", "x:1: \"b\" is given twice"},
             {"A\n  : Button b=1", "x:2: a name is missing"},
             {"A\n\tB", "x:2: use blanks"},
             {"A\n  - b\n  c", "x:3: either all lines"}})
        ExpectError([text = text] { Outline::Parse("x", text); }, message);
}

TEST_F(OfContent, ATemplateInsideItselfIsAnError) {
    ConsoleCapture console;
    Add("A.template", "A\n  B : B\n");
    Add("B.template", "B\n  A : A\n");
    // A needs B and B needs A, so following them blindly would never end. The loop is reported,
    // and A is still delivered.
    EXPECT_TRUE(Assets::Current().Find<Template>("A"));
    EXPECT_TRUE(console.Has("contains itself"));
}

TEST_F(OfContent, DataHoldsRecordsAndPointsAtOtherData) {
    Add("Late.data", "Kitchen speed=0.5\n");
    // List items may be parted by commas, as here, or by blanks alone, as in the scenes above.
    Add("Early.data",
        "Kitchen  speed=2 bubble=Bubble next=Late\n"
        "  dishes\n"
        "    - name=Soup prices=[1, 2]\n");
    auto early = Assets::Current().Find<Kitchen>("Early");
    ASSERT_TRUE(early);
    EXPECT_EQ(early->Speed, 2);
    EXPECT_EQ(early->Dishes.at(0).Prices, (std::vector{1, 2}));
    EXPECT_EQ(early->Bubble->Text, "<hm>");
    EXPECT_EQ(early->Next->Speed, 0.5f);
    // No key sets Name; it comes from the file's name.
    EXPECT_EQ(early->Next->Name, "Late");

    ConsoleCapture console;
    Add("Wrong.data", "Kichen speed=1\n");
    EXPECT_FALSE(Assets::Current().Find<Kitchen>("Wrong"));
    EXPECT_TRUE(console.Has("Wrong.data:1: there is no class of data \"Kichen\"; did you mean \"Kitchen\"?"));
    Add("User.data", "Kitchen next=Wrong\n");
    // Only the message matters here: a reference to data that failed to load is reported at the
    // line that refers to it.
    Assets::Current().Find<Kitchen>("User");
    EXPECT_TRUE(console.Has("User.data:1: \"Wrong\" is damaged, or no Kitchen"));
}

TEST_F(OfContent, ObjectsStandWhereTheirKeysSay) {
    // A named anchor such as top-left also sets the pivot: at=20,-10 puts the box's corner at
    // -180,90 and its centre at -130,65. Margins run left, bottom, right, top, so 10,20,30,40
    // leaves 360 by 140 round -10,-10. On a stretched axis size is added to the parent's: -20
    // gives 380. Four numbers are fractions of the parent, and 0.5,0,1,1 is its right half.
    struct {
        const char* Keys;
        Vec2 Center, Size;
    } cases[] = {
        // The parent is 400 by 200 round the origin.
        {"size=100,50", {0, 0}, {100, 50}},
        {"size=100,50 at=10,20", {10, 20}, {100, 50}},
        {"anchor=top-left at=20,-10 size=100,50", {-130, 65}, {100, 50}},
        {"anchor=bottom at=0,10 size=100,50", {0, -65}, {100, 50}},
        {"anchor=right pivot=right at=-5,0 size=100,50", {145, 0}, {100, 50}},
        {"pivot=left at=-200,0 size=100,50", {-150, 0}, {100, 50}},
        {"anchor=stretch", {0, 0}, {400, 200}},
        {"anchor=stretch margin=10,20,30,40", {-10, -10}, {360, 140}},
        {"anchor=stretch-top size=-20,50 at=0,-10", {0, 65}, {380, 50}},
        {"anchor=0.5,0,1,1", {100, 0}, {200, 200}},
    };
    for (const auto& each : cases) {
        Ref<Object> top = Load("Top size=400,200\n  A " + std::string(each.Keys) + "\n");
        Ref<Object> a = top->Child(0);
        EXPECT_EQ(a->Size(), each.Size) << each.Keys;
        EXPECT_EQ(a->PointToWorld(Vec3(a->LocalRect().Center())).XY(), each.Center) << each.Keys;
    }
    // A line that uses a template can change one key, and the template's other keys stay.
    Add("Corner.template", "Corner anchor=top-right at=-10,-10 size=50,50\n");
    Ref<Object> top = Load("Top size=400,200\n  A : Corner size=100,100\n");
    // The kept anchor and offset put the top right corner at 190,90, and half the new size brings
    // the centre to 140,40. With the template's own size it would be 165,65.
    EXPECT_EQ(top->Child(0)->Position(), Vec3(140, 40));
}

TEST_F(OfContent, FieldsSayWhatTheyMustHold) {
    // Required means not empty for a text and true for a bool. Count gives the least and the most
    // items, both allowed. Mind starts as Calm, the one value it may not hold, so leaving out its
    // key is a mistake too.
    struct Strict : Component {
        std::string Name;
        std::vector<int> Prices;
        Mood Mind = Mood::Calm;
        bool IsChecked = false;
        static void Describe(Fields<Strict>& f) {
            f.Value("name", &Strict::Name).Required();
            f.Value("prices", &Strict::Prices).Count(2, 3);
            f.Value("mind", &Strict::Mind).Never(Mood::Calm);
            f.Value("checked", &Strict::IsChecked).Required();
        }
    };
    Types::Add<Strict>("Strict");
    ConsoleCapture console;
    Load("Good  + Strict name=x prices=[1 2] mind=angry checked=true\n");
    EXPECT_EQ(console.Lines().size(), 0u);
    // This one line breaks four rules, and a message is expected for each, so checking must not
    // stop at the first.
    Load("Bad  + Strict prices=[1 2 3 4]\n");
    for (const char* missing : {"a text for its field name", "at most 3 of these for its field prices",
                                "another value than Calm for its field mind", "true for its field checked"})
        EXPECT_TRUE(console.Has(missing)) << missing;
}
