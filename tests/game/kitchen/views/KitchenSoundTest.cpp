/*
 * Checks which sound the kitchen asks for when food cooks, taps fail, events fire or time runs
 * short. No sound is really played: the names are read back from the log of missing sounds. SetUp
 * opens a kitchen and wires the sound objects; after that each test clears the log with Heard,
 * does something, and compares what Heard returns.
 */
#include "engine/audio/AudioSource.h"
#include "engine/platform/Console.h"
#include "game/core/sound/SoundManager.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/level/LevelTypeHandler.h"
#include "game/kitchen/places/PlaceBase.h"
#include "game/kitchen/views/KitchenSound.h"
#include "game/messages/KitchenEvents.h"
#include "tests/support/MachineKitchen.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

// The sound config is empty, so each sound that should be played is logged as missing.
struct OfKitchenSounds : MachineKitchen {
    Engine::ConsoleCapture Console;

    void SetUp() override {
        MachineKitchen::SetUp();
        Engine::AudioMixer::Current().SetGroups({{"Master/Sounds/Stove"}});
        Configs.push_back({"Configs/Main/SoundConfig.xml", "<root/>"});
        Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
             {Box("Box"),
              Cookers(
                  "Pans", 1,
                  "DefaultCookingPlace sounds={stages=[{sound=Hiss type=Regular} {sound=Puff type=Burned}]}"),
              Places("Plates", 1),
              {"Toy", "Toy + TapListener + ItemPunchEffect TargetPivot=Toy + Knickknack sound=Squeak\n"}});
        Engine::Ref<Engine::Object> home = Engine::Object::Create("sounds");
        // Kept inactive while the sources are assigned, so that the manager doesn't start without
        // them. It is switched on once everything is wired.
        home->SetActive(false);
        auto source = [&](const char* name) -> Engine::Object& {
            return Engine::Object::Create(name, home)->Add<Engine::AudioSource>().Owner();
        };
        SoundManager& manager = home->Add<SoundManager>();
        manager.DefaultSoundAudioSource = source("default").Get<Engine::AudioSource>();
        manager.MusicAudioSource = &source("music").Add<AudioSourceWrapper>();
        manager.AtmosphereAudioSource = &source("street").Add<AtmosphereAudioSourceWrapper>();
        KitchenSound& sounds = Engine::Object::Create("kitchen")->Add<KitchenSound>();
        sounds.BurnSound = SoundId("Burn");
        sounds.TrashSound = SoundId("Trash");
        sounds.UpgradeSound = SoundId("Upgrade");
        sounds.TapInVainSound = SoundId("No");
        Engine::Object::Create("combo")->Add<ComboSounds>();
        home->SetActive(true);
        Game.Frame(0.02f);
    }
    // `PlaySound` logs a missing sound twice.
    std::string Heard() {
        constexpr std::string_view Words = "No sound infos found for id ";
        std::string heard;
        // Counts matching lines, so that one of each pair is kept and a sound appears once in the
        // result.
        int times = 0;
        for (const auto& line : Console.Lines()) {
            const size_t at = line.Text.find(Words);
            if (at != std::string::npos && ++times % 2 == 0)
                heard += (heard.empty() ? "" : " ") + line.Text.substr(at + Words.size());
        }
        // The next call reports just what came after this one.
        Console.Clear();
        return heard;
    }
};

}  // namespace

TEST_F(OfKitchenSounds, TellTheStagesOfCooking) {
    // Drops whatever was logged during the setup.
    Heard();
    Act("tap Box");
    EXPECT_EQ(Heard(), "Hiss");
    Act("tap Pans1");
    EXPECT_EQ(Heard(), "No") << "not yet";
    // The pan's own list names sounds for cooking and burning but none for ready food, which still
    // rings a Bell.
    Act("wait 2.1");
    EXPECT_EQ(Heard(), "Bell");
    Act("wait 3.1");
    EXPECT_EQ(Heard(), "Puff") << "and not the kitchen's own sound";
    // A plate has no sounds of its own, so here the kitchen's BurnSound is heard.
    EventManager::Fire(Kitchen_BurnFood{Find("Plates1")->Get<PlaceBase>()});
    EXPECT_EQ(Heard(), "Burn");
}

TEST_F(OfKitchenSounds, TellThatNobodyTakesWhatWasTapped) {
    // Fills the kitchen from the far end: the first egg goes to the plate, the second stays ready
    // in the pan. Each place then blocks the one before it.
    for (const char* step : {"tap Box", "wait 2.1", "tap Pans1", "tap Box", "wait 2.1"}) Act(step);
    const struct {
        const char *Tap, *Why;
    } taps[] = {{"tap Plates1", "nobody has ordered it"},
                {"tap Pans1", "the plate is full"},
                {"tap Box", "so is the pan"}};
    Heard();
    for (const auto& [tap, why] : taps) {
        Act(tap);
        EXPECT_EQ(Heard(), "No") << why;
    }
}

TEST_F(OfKitchenSounds, AnswerWhoeverTapsWhatOnlyLiesAbout) {
    Heard();
    Act("tap Toy");
    EXPECT_EQ(Heard(), "Squeak");
    Run(0.1f);
    EXPECT_GT(Find("Toy")->LocalPosition().Y, 0);
    Run(1);
    EXPECT_EQ(Find("Toy")->LocalPosition().Y, 0);
}

TEST_F(OfKitchenSounds, TellWhatHappensInTheKitchen) {
    Heard();
    EventManager::Fire(Kitchen_TipsReceived{});  // has no sound in this kitchen
    EventManager::Fire(Kitchen_UpgradeEffect{});
    // Two effects in the same frame make one sound.
    EventManager::Fire(Kitchen_UpgradeEffect{});
    EventManager::Fire(Kitchen_TrashFood{});
    // Step 0 plays Combo_1 and step 2 plays Combo_3. Step 7 is held at Combo_5, and -1 is silent.
    for (int step : {-1, 0, 2, 7}) EventManager::Fire(Combo_StepView{step});
    EXPECT_EQ(Heard(), "Upgrade Trash Combo_1 Combo_3 Combo_5");
}

TEST_F(OfKitchenSounds, AClockTicksWhileTheLastSecondsRunAndThenRings) {
    TimeLevelTypeHandler level(12, 0);
    const auto heardWith = [&](float secondsLeft) {
        // The time is set before the log is cleared, so that what is heard comes from Update
        // alone.
        level.DebugSetupLevelTime(secondsLeft);
        Heard();
        level.Update();
        const auto ticks = [](const auto& line) { return line.Text.ends_with("id Clock!"); };
        // Looks for the clock before calling Heard, which would clear the lines.
        return std::ranges::any_of(Console.Lines(), ticks) ? "Clock" : Heard();
    };
    EXPECT_EQ(heardWith(12), "");
    EXPECT_EQ(heardWith(9), "Clock");
    // The clock is started once and then runs on, so a second Update below the limit asks for
    // nothing new.
    EXPECT_EQ(heardWith(8), "") << "it goes on";
    PauseController::Instance()->PauseBy(*this);
    EXPECT_EQ(heardWith(7), "");
    PauseController::Instance()->UnpauseBy(*this);
    // The pause stopped the clock, so it has to be started again, although the time left hasn't
    // changed.
    EXPECT_EQ(heardWith(7), "Clock") << "it had stood still under the window";
    EXPECT_EQ(heardWith(0), "Alarm");
    // The alarm rings once, even if Update goes on at zero.
    EXPECT_EQ(heardWith(0), "");
    level.DeInit();
}
