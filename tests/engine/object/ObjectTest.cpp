/*
 * Checks how objects and their components live: when hooks run, and how objects die, are copied,
 * change parents and lay themselves out as rectangles. The hook tests put Recorders on objects,
 * switch things on and off or run frames, and compare the lines gathered in a shared log. Reading
 * that log through the fixture also empties it, so a check sees just what came since the last one.
 * Time moves on through `Game.Frame`, so a new component is created and enabled at once but starts
 * in a frame. The tests of places, rectangles and map keys leave the log alone.
 */
#include "engine/object/Object.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"

using namespace Engine;

namespace {

// Global because a component has no way to reach the fixture. The order of the lines is the order
// of the calls.
std::vector<std::string> Heard;

// Notes in `Heard` which of its hooks run.
class Recorder : public Component {
public:
    int Number = 0;
    Ref<Object> Friend;
    std::vector<Ref<Recorder>> Others;
    // Lets a test destroy or move the owner from inside a hook. It is empty unless a test sets it.
    std::function<void(Recorder&, std::string_view)> Then;

    // CopiesPointToTheirOwnParts looks for these fields in a copy. `Then` is not among them.
    static void Describe(Fields<Recorder>& f) {
        f.Value("number", &Recorder::Number);
        f.Value("friend", &Recorder::Friend);
        f.List("others", &Recorder::Others);
    }
    void Created() override { Note("created"); }
    void Enabled() override { Note("enabled"); }
    void Started() override { Note("started"); }
    void Step() override { Note("step"); }
    void Disabled() override { Note("disabled"); }
    void Destroyed() override { Note("destroyed"); }

private:
    void Note(std::string_view hook) {
        Heard.push_back(Owner().Name() + " " + std::string(hook));
        // Comes last, after the line is noted, because `Then` may destroy the owner and nothing of
        // this component may be touched afterwards.
        if (Then) Then(*this, hook);
    }
};

class OfObject : public testing::Test {
protected:
    Runtime Game{{.Headless = true}};
    // The log outlives a test, so lines left by the one before must go.
    void SetUp() override { Heard.clear(); }

    using Lines = std::vector<std::string>;
    static Lines TakeHeard() { return std::exchange(Heard, {}); }
};

}  // namespace

TEST_F(OfObject, HooksRunInTheirOrder) {
    Ref<Object> parent = Object::Create("parent");
    Ref<Object> child = Object::Create("child", parent);
    parent->SetActive(false);
    // The child gets its component first, yet the parent is heard first below: the order follows
    // the tree, not the order of adding.
    child->Add<Recorder>();
    parent->Add<Recorder>();
    EXPECT_EQ(TakeHeard(), Lines{}) << "nothing runs on an object that is not active in the tree";

    parent->SetActive(true);
    EXPECT_EQ(TakeHeard(), (Lines{"parent created", "parent enabled", "child created", "child enabled"}));
    Game.Frame(0.02f);
    // The frame starts both components before it steps either.
    EXPECT_EQ(TakeHeard(), (Lines{"parent started", "child started", "parent step", "child step"}));
    // Going off and on again between two frames repeats neither `created` nor `started`.
    child->SetActive(false);
    child->SetActive(true);
    Game.Frame(0.02f);
    EXPECT_EQ(TakeHeard(), (Lines{"child disabled", "child enabled", "parent step", "child step"}));
    parent->Destroy();
    EXPECT_EQ(TakeHeard(),
              (Lines{"parent disabled", "parent destroyed", "child disabled", "child destroyed"}));
    EXPECT_FALSE(parent || child);
    // A dead reference tests as false, and going through it throws.
    EXPECT_THROW(child->Name(), AbsentReference);
}

TEST_F(OfObject, SwitchedOffComponentsAreCreatedWithTheirObject) {
    Ref<Object> object = Object::Create("one");
    object->SetActive(false);
    Recorder& recorder = object->Add<Recorder>();
    // The component's own switch holds back `enabled` but not `created`, which waits for the
    // object alone and does not come a second time.
    recorder.SetEnabled(false);
    object->SetActive(true);
    EXPECT_EQ(TakeHeard(), Lines{"one created"});
    recorder.SetEnabled(true);
    EXPECT_EQ(TakeHeard(), Lines{"one enabled"});
}

TEST_F(OfObject, NoStepComesBeforeTheStart) {
    struct Late : Recorder {
        void LateStep() override { Heard.push_back("late step"); }
    };
    Ref<Object> object = Object::Create("one");
    auto add = [object] { object->Add<Late>(); };
    // The component arrives when this frame's steps are over. Its late step must wait all the
    // same, since it has not started yet; the next frame then runs all three in order.
    Tasks::Current().CallAfter(object.Get(), 0, Callback<>(add));  // between the steps and the late steps
    Game.Frame(0.02f);
    EXPECT_EQ(TakeHeard(), (Lines{"one created", "one enabled"}));
    Game.Frame(0.02f);
    EXPECT_EQ(TakeHeard(), (Lines{"one started", "one step", "late step"}));
}

TEST_F(OfObject, MayDestroyItselfInAnyHook) {
    for (std::string_view fatal : {"created", "enabled", "started", "step", "disabled"}) {
        Ref<Object> object = Object::Create("one");
        // Off at first, so that `Then` is in place before `created` runs.
        object->SetActive(false);
        Recorder& doomed = object->Add<Recorder>();
        // A bystander on the same object, which must cope with the object dying before its own
        // hooks get their turn.
        object->Add<Recorder>();
        doomed.Then = [fatal](Recorder& self, std::string_view hook) {
            if (hook == fatal) self.Owner().Destroy();
        };
        object->SetActive(true);
        Game.Frame(0.02f);
        // Needed for the `disabled` round, where the object is still alive and this call sets off
        // the fatal hook.
        if (object) object->SetActive(false);
        Game.Frame(0.02f);
        EXPECT_FALSE(object) << fatal;
        TakeHeard();
        Game.Frame(0.02f);
        EXPECT_EQ(TakeHeard(), Lines{}) << fatal;
    }
}

// Waking the parent walks over its children while their hooks change that very list: the first
// moves to the root and the second dies. The third must not be skipped. The first is still active
// at the root, so it is enabled as well. The second was never enabled, so it hears `destroyed`
// without `disabled`.
TEST_F(OfObject, WhoLeavesInAHookKeepsNobodyElseAsleep) {
    Ref<Object> parent = Object::Create("parent");
    parent->SetActive(false);
    for (const char* name : {"first", "second", "third"})
        Object::Create(name, parent)->Add<Recorder>().Then = [](Recorder& self, std::string_view hook) {
            if (hook == "created" && self.Owner().Name() == "first") self.Owner().SetParent(nullptr);
            if (hook == "created" && self.Owner().Name() == "second") self.Owner().Destroy();
        };
    parent->SetActive(true);
    EXPECT_EQ(TakeHeard(), (Lines{"first created", "first enabled", "second created", "second destroyed",
                                  "third created", "third enabled"}));
}

TEST_F(OfObject, CopiesPointToTheirOwnParts) {
    Owned<Object> original = Object::CreateTemplate("Menu");
    Recorder& menu = original->Add<Recorder>();
    menu.Number = 7;
    menu.Friend = original.get();
    // The copy must turn references into the template into references to its own parts. The empty
    // entry keeps its slot, so the copy has two.
    menu.Others = {&menu, nullptr};
    EXPECT_EQ(TakeHeard(), Lines{}) << "a template runs no hooks";

    Ref<Object> outside = Object::Create("outside");
    Ref<Object> copy = original->Copy(outside);
    Ref<Recorder> twin = copy->Get<Recorder>();
    EXPECT_EQ(copy->Name(), "Menu");
    EXPECT_EQ(twin->Number, 7);
    EXPECT_EQ(twin->Friend, copy);
    ASSERT_EQ(twin->Others.size(), 2u);
    EXPECT_EQ(twin->Others[0], twin);
    EXPECT_EQ(TakeHeard(), (Lines{"Menu created", "Menu enabled"}));
}

TEST_F(OfObject, APartOfATemplateStaysThere) {
    const Owned<Object> menu = Object::CreateTemplate("Menu");
    const Ref<Object> part = Object::Create("part", menu.get());
    // The request has no effect and raises no error.
    part->SetParent(nullptr);
    ASSERT_TRUE(part);
    EXPECT_EQ(part->Parent().Get(), menu.get());
}

TEST_F(OfObject, KeepsItsPlaceInTheWorldWhenItMovesHouse) {
    Ref<Object> a = Object::Create("a"), b = Object::Create("b"), child = Object::Create("child", a);
    a->SetLocalPosition({10, 20});
    b->SetLocalPosition({-5, 3});
    // The child must make up for this scale and quarter turn in its local values to stay at (10,
    // 20) + (1, 1) = (11, 21), unturned and at scale 1.
    b->SetLocalScale({2, 2, 1});
    b->SetLocalRotation({0, 0, 90});
    child->SetLocalPosition({1, 1});
    child->SetParent(b);
    EXPECT_EQ(child->Position(), Vec3(11, 21));
    EXPECT_NEAR(child->Rotation(), 0, 1e-3);
    EXPECT_NEAR(child->Scale().X, 1, 1e-5);
    b->SetParent(child);
    EXPECT_FALSE(b->Parent()) << "nothing can hang below itself";
    // The local position was worked out for the scaled and turned `b`, so it is no longer (1, 1),
    // and under `a` it leads to another place.
    child->SetParent(a, Keep::Local);
    EXPECT_NE(child->Position(), Vec3(11, 21));
}

TEST_F(OfObject, RectanglesFollowTheirParent) {
    Ref<Object> panel = Object::Create("panel"), bar = Object::Create("bar", panel),
                end = Object::Create("end", bar);
    panel->SetAnchors({.SizeDelta = {400, 200}});
    // Stretched along the panel's top edge: the width is 400 - 20 = 380, while the anchors meet in
    // height, so 50 is the whole height. The pivot hangs 10 below the top at 100, hence 90.
    bar->SetAnchors(
        {.Min = {0, 1}, .Max = {1, 1}, .Pivot = {0.5f, 1}, .Position = {0, -10}, .SizeDelta = {-20, 50}});
    end->SetAnchors({.Min = {1, 0.5f}, .Max = {1, 0.5f}, .SizeDelta = {10, 10}});
    EXPECT_EQ(bar->Size(), Vec2(380, 50));
    EXPECT_EQ(bar->Position(), Vec3(0, 90)) << "the pivot is the top edge's middle";
    // The bar spans -190 to 190 across and 40 to 90 in height, so the middle of its right edge is
    // (190, 65).
    EXPECT_EQ(end->Position(), Vec3(190, 65));
    panel->SetSize({600, 300});
    // The bar is now 580 wide with its top at 150 - 10 = 140, so its right edge is at 290 and its
    // middle at 140 - 25 = 115.
    EXPECT_EQ(end->Position(), Vec3(290, 115));
    end->SetAnchoredPosition({-5, 0});
    panel->SetSize({400, 200});
    EXPECT_EQ(end->Position(), Vec3(185, 65));
}

TEST_F(OfObject, KeepsItsPlaceWhenItBecomesARectangle) {
    // The plus turns the lambdas into plain function pointers, as the list needs one type for
    // both.
    for (const auto& becomes : {+[](Object& object) {
                                    object.SetSize({40, 20});
                                },
                                +[](Object& object) {
                                    object.SetPivot({0, 1});
                                }}) {
        Ref<Object> object = Object::Create("object");
        object->SetLocalPosition({10, 20});
        becomes(*object);
        EXPECT_EQ(object->Position(), Vec3(10, 20));
    }
}

TEST_F(OfObject, ADeadKeyIsNeverReused) {
    std::unordered_map<Ref<Object>, int> ages;
    for (int i = 0; i < 100; ++i) {
        Ref<Object> object = Object::Create("x");
        EXPECT_EQ(ages.count(object), 0u);
        ages[object] = i;
        object->Destroy();
        // The frame lets the engine finish with the dead object, so that the next one might get
        // the same memory. The dead keys stay in the map and must not equal a new reference.
        Game.Frame(0.01f);
    }
    EXPECT_EQ(ages.size(), 100u);
}
