/*
 * Checks how a food picks its look for each way it can be shown: alone, in a dish, in an order or
 * in flight. Each test writes its views as template text, and the fixture makes a FoodController
 * from that. ShowFood, ShowDish and ShowOrder then choose among the views, and HideAll must undo
 * what they did before the food is shown in another way. Results are read from the sprites,
 * transforms and skeletons below the food, or from the captured console.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/Template.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/pictures/Picture.h"
#include "engine/platform/Console.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/app/GraphicsOrderer.h"
#include "game/app/GameTypes.h"
#include "game/kitchen/food/FoodController.h"

using namespace Zadodir;
using Engine::Object;
using Engine::Ref;

namespace {

// Game is the first member, so it exists before the console capture and the assets that SetUp
// fills, and it is destroyed last.
struct OfFood : testing::Test {
    Engine::Runtime Game{{.Headless = true}};
    Engine::ConsoleCapture Console;
    int Level = 0;

    void SetUp() override {
        RegisterGameTypes();
        Engine::Assets& assets = Engine::Assets::Current();
        // The sprite list below names this picture as its page, and all three sprites cover the
        // whole of it; the tests tell them apart by name.
        Engine::AssetFiles::AddText(assets, "art/f-0.png", Engine::Picture(8, 8).ToPng());
        std::string sprites = "page f-0.png 8 8\n";
        for (const char* name : {"plain", "better", "best"})
            sprites += std::string(name) + " 0  0 0 8 8  0 0  330 140  0.5 0.5  1  0 0 0 0\n";
        Engine::AssetFiles::AddText(assets, "art/f.sprites", sprites);
        // Both animations last 2 seconds, so a time of 2 in the tests means that the end has been
        // reached.
        Engine::AssetFiles::AddText(assets, "egg.skeleton",
                                    "bones\n  egg\nslots\n  egg show=none\nanimations\n"
                                    "  fry length=2\n    egg turn=[0:0 2:90]\n"
                                    "  boil length=2\n    egg turn=[0:0 2:90]\n");
    }
    // The views must be indented, as they become children of the food's root. The static counter
    // goes on across tests, so no two templates share a name. The food reads Level through the
    // fixture at the time it asks, so a test can set it beforehand and mustn't keep the food
    // longer than the fixture.
    Ref<FoodController> Food(const std::string& views) {
        static int number = 0;
        const std::string name = "Food" + std::to_string(++number);
        Engine::AssetFiles::AddText(Engine::Assets::Current(), name + ".template",
                                    name + " + FoodController food=Egg\n" + views);
        auto food = Engine::Assets::Current().Find<Engine::Template>(name)->Copy()->Get<FoodController>();
        food->GetUpgradeLevel = [this](const std::string&) { return Level; };
        return food;
    }
    static std::string Seen(FoodController& food) {
        std::string text;
        for (const auto& picture : food.Owner().AllBelow<Engine::SpriteRenderer>())
            if (picture->GetSprite())
                text += (text.empty() ? "" : " ") + Engine::Format("{0}@{1}x{2}", picture->GetSprite()->Name,
                                                                   picture->GetSorting().Order,
                                                                   picture->Owner().LocalScale().X);
        return text;
    }
};

}  // namespace

TEST_F(OfFood, LooksAsItsUpgradeAndItsCompanySay) {
    const std::string onPlace = "  Look + SpriteFoodView sprites=[plain better] order=3\n";
    const std::string asDish =
        "  Dish + SpriteDishDependView order=5 looks=[{foods=[Egg Ham Salt] sprites=[best]} "
        "{foods=[Egg Ham] sprites=[plain better]}]\n";
    const std::string asWish = "  Wish + SpriteOrderView sprites=[best] order=7 scale=0.25\n";
    // Levels outside the list are held to its ends: -1 gives plain, 7 gives better. A dish view
    // takes over from the plain one in dishes, and an order without a view of its own borrows the
    // dish's look at half size. In the last row the order view has a single sprite, so it shows
    // best even at level 0.
    struct {
        std::string Views;
        int Level;
        const char* Place;
        const char* Dish;
        const char* Order;
    } const rows[] = {
        {onPlace, -1, "plain@3x1", "plain@3x1", "plain@3x0.5"},
        {onPlace, 7, "better@3x1", "better@3x1", "better@3x0.5"},
        {onPlace + asDish, 1, "better@3x1", "better@5x1", "better@5x0.5"},
        {onPlace + asDish + asWish, 0, "plain@3x1", "plain@5x1", "best@7x0.25"},
    };
    // Ham stands before Egg here, unlike in the looks, and still matches. The look that also asks
    // for Salt comes first but is passed over, as this dish has none.
    const std::vector<FoodModel> dish{FoodModel("Ham"), FoodModel("Egg")};
    for (const auto& row : rows) {
        Level = row.Level;
        Ref<FoodController> food = Food(row.Views);
        // The second round reuses the FoodController, as its pool does.
        for (int round = 0; round < 2; ++round) {
            food->ShowFood({});
            EXPECT_EQ(Seen(*food), row.Place);
            food->HideAll();
            food->ShowDish(dish, {});
            EXPECT_EQ(Seen(*food), row.Dish);
            food->HideAll();
            food->ShowOrder(dish);
            EXPECT_EQ(Seen(*food), row.Order);
            // If the half size of the order stayed, the second round would start with x0.5 instead
            // of x1.
            food->HideAll();
            EXPECT_EQ(Seen(*food), "");
        }
    }
    Ref<FoodController> food = Food(onPlace);
    auto& orderer = Object::Create("place")->Add<Tarvik::GraphicsOrderer>();
    // The orderer's start is added to the view's own order: 50 + 3 = 53.
    orderer.StartIndex = 50;
    food->ShowFood(&orderer);
    EXPECT_EQ(Seen(*food), "plain@53x1");
}

TEST_F(OfFood, ThatNobodyDrawsIsReported) {
    Ref<FoodController> food = Food("");
    food->ShowDish({}, {});
    // This check stands before ShowOrder because the message for orders begins with the same
    // words.
    EXPECT_TRUE(Console.Has("Can't display food"));
    food->ShowOrder({});
    EXPECT_TRUE(Console.Has("Can't display food in order"));
}

TEST_F(OfFood, MovedForADishReturnsToItsPlaceHoweverOftenItIsShown) {
    Ref<FoodController> food =
        Food("  Look at=5,0 + TransformDishView levels=[{at=10,20 turn=30 scale=2}]\n");
    Ref<Object> look = food->Owner().Find("Look");
    // The shift counts from the place in the template: 5,0 plus 10,20 gives 15,20. Were it added
    // at each showing, three of them would end at 35,60 with a scale of 8.
    for (int i = 0; i < 3; ++i) food->ShowDish({}, {});
    EXPECT_EQ(look->LocalPosition(), Engine::Vec3(15, 20));
    EXPECT_EQ(look->LocalScale().X, 2);
    food->HideAll();
    EXPECT_EQ(look->LocalPosition(), Engine::Vec3(5, 0));
    EXPECT_EQ(look->LocalRotation().Z, 0);
}

TEST_F(OfFood, AnimatedPlaysOnceAndFliesAsItIsInTheEnd) {
    Ref<FoodController> food = Food("  Look + AnimationFoodView data=egg animations=[fry] speed=2\n");
    // Each call runs one frame of half a second before it reads the time, which at speed 2 is one
    // second of animation. It takes food by reference, so it also works for the food assigned
    // later.
    auto time = [&] {
        Game.Frame(0.5f);
        return food->Owner().GetBelow<Engine::Skeleton>()->State()->Current()->Time();
    };
    food->ShowFood({});
    EXPECT_FLOAT_EQ(time(), 1);
    food->ShowFood({});  // shown again, as when another food joins its dish
    EXPECT_FLOAT_EQ(time(), 2);
    food->HideAll();
    // After HideAll the animation starts anew, unlike after a mere second ShowFood.
    food->ShowFood({});
    EXPECT_FLOAT_EQ(time(), 1);
    food->HideAll();
    // A flying food is put at the end of its animation at once: 2 is the full length, and the
    // frame adds nothing.
    food->IsFlyingFood = true;
    food->ShowFood({});
    EXPECT_FLOAT_EQ(time(), 2);

    // This view works the other way round: nothing is seen while the food is shown, and HideAll
    // starts the animation, here at normal speed.
    food = Food("  Look + AnimationHideFoodView data=egg animations=[fry]\n");
    food->ShowFood({});
    EXPECT_FALSE(food->Owner().GetBelow<Engine::Skeleton>());
    food->HideAll();
    EXPECT_FLOAT_EQ(time(), 0.5f);
    food->HideAll();  // the animation of the first HideAll goes on
    EXPECT_FLOAT_EQ(time(), 1);
    // Three more frames take the time from 1 past the length of 2, and the skeleton goes by
    // itself.
    for (int i = 0; i < 3; ++i) Game.Frame(0.5f);
    EXPECT_FALSE(food->Owner().GetBelow<Engine::Skeleton>());
}

TEST_F(OfFood, ADishInFlightKeepsTheAnimationThatItHas) {
    // The second look names no foods, so it takes the dishes that the first one, which needs Ham,
    // leaves over.
    Ref<FoodController> food = Food(
        "  Look + AnimationDishDependView data=egg looks=[{foods=[Ham] animations=[fry]} "
        "{animations=[boil]}]\n");
    // Hides the dish and shows it again in flight, then tells the animation's name and time. The
    // flag is set anew in each call, after HideAll.
    const auto fly = [&](const std::vector<FoodModel>& dish) {
        food->HideAll();
        food->IsFlyingFood = true;
        food->ShowDish(dish, {});
        const auto look = food->Owner().GetBelow<Engine::Skeleton>();
        return look ? Engine::Format("{0} {1}", look->State()->Current()->Name(),
                                     look->State()->Current()->Time())
                    : "unseen";
    };
    EXPECT_EQ(fly({FoodModel("Egg"), FoodModel("Ham")}), "fry 2");
    food->HideAll();
    food->ShowDish({FoodModel("Egg"), FoodModel("Salt")}, {});
    // The flag from the flight is no longer in force: boil plays from its start, and this frame
    // brings it to 0.5 rather than to its end.
    Game.Frame(0.5f);
    EXPECT_FALSE(Console.Has("Animation is not ended yet!"));
    // The same dish as before keeps its unfinished animation at 0.5, with a message, instead of
    // jumping to the end.
    EXPECT_EQ(fly({FoodModel("Egg"), FoodModel("Salt")}), "boil 0.5");
    EXPECT_TRUE(Console.Has("Animation is not ended yet!"));
    EXPECT_EQ(fly({FoodModel("Egg"), FoodModel("Ham")}), "fry 2") << "this is another dish";
}
