#include <gtest/gtest.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/FileQueue.h"
#include "engine/platform/Json.h"
#include "framework/app/ProjectContext.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/state/GameStateSerializer.h"
#include "game/core/state/JsonUtils.h"
#include "game/core/state/StateMigration.h"
#include "game/core/version/VersionController.h"
#include "game/room/tasks/TasksController.h"
#include "tests/support/MemoryFiles.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

namespace {

// The progress that Reach has set: the name of the only restaurant in the tasks' record.
std::string Progress() {
    auto record =
        std::dynamic_pointer_cast<TasksControllerState>(GameState::Instance().Get<TasksController>().Save());
    return record->RestaurantStatesByName.empty() ? "" : record->RestaurantStatesByName.begin()->first;
}
void Reach(const std::string& progress) {
    auto record =
        std::dynamic_pointer_cast<TasksControllerState>(GameState::Instance().Get<TasksController>().Save());
    record->RestaurantStatesByName.clear();
    record->GetOrCreateState(progress);
}

struct StateDocuments : testing::Test {
    TempFolder Folder;
    Engine::Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    Engine::ConsoleCapture Console;
    MemoryFiles Disk;
    const std::string Global = "/data/save.json", Local = "/data/localSave.json";

    static void Start() { GameState::TryCreateWithDocumentPath({}); }
    static void ReachAndSave(const std::string& progress) {
        Reach(progress);
        EXPECT_TRUE(GameState::Instance().Save(true));
    }
    // Changes a file and removes its checksum, which files of older games don't have.
    void Replace(const std::string& path, std::string_view from, std::string_view to) {
        std::string text = Disk.Read(path), changed = Engine::Replace(text, from, to);
        ASSERT_NE(text, changed) << from;
        size_t checksum = changed.rfind(",\n  \"checksum\"");
        Disk.Write(path, checksum == changed.npos ? changed : changed.substr(0, checksum) + "\n}");
    }
    void PlayTwice() {
        Start();
        ReachAndSave("first");
        Start();
        ReachAndSave("second");
        ReachAndSave("third");
    }
};

}  // namespace

TEST_F(StateDocuments, AreWrittenInOneForm) {
    Start();
    EXPECT_TRUE(GameState::Instance().IsFirstSession);
    ReachAndSave("Rosa's");
    std::string text = Disk.Read(Global);
    EXPECT_TRUE(text.starts_with(R"({
  "client_ver": 102006005,
  "ext_changed": false,
  "states": {
    "time": {
      "$type": "Zadodir.Core.Controller.State.TimeControllerState, Zadodir",
      "cfg_ver": 0,
      "TimeCheatOffset": 0,
      "LastTime": "2023-11-29T08:00:00Z",
)")) << text;
    EXPECT_NE(text.find(R"(    "tasks": {
      "$type": "Zadodir.Core.Controller.State.TasksControllerState, Zadodir",
      "cfg_ver": 0,
      "RestaurantStatesByName": {
        "Rosa\u0027s": {
          "CompletedTasks": [],
          "TaskWatched": [],
          "RewardedMilestones": [],
          "TaskPoints": 0,
          "SeenLastTaskHideAnim": true,
          "IsEndingDue": false
        }
      }
    })"),
              std::string::npos)
        << text;
    EXPECT_NE(text.find("\"$type\": \"Zadodir.Kitchen.Difficulty.DifficultyIntegralInfo, Zadodir\""),
              text.npos);
    EXPECT_EQ(text.find("\"sound\""), text.npos) << "stays on the device";
    EXPECT_NE(Disk.Read(Local).find("\"sound\""), text.npos);
    EXPECT_NE(Disk.Read(Local).find("\"$type\": \"LocalProgressControllerState, Zadodir\""), text.npos);
    Start();
    EXPECT_EQ(Progress(), "Rosa's");
    EXPECT_FALSE(GameState::Instance().IsFirstSession);
}

TEST_F(StateDocuments, SurviveDamage) {
    const std::string backup = Global + ".bac", latest = Global + ".latest";
    auto truncate = [&](const std::string& path) { Disk.Write(path, Disk.Read(path).substr(0, 300)); };
    auto damage = [&](std::string_view from, std::string_view to) {
        Disk.Write(Global, Engine::Replace(Disk.Read(Global), from, to));
    };
    auto rename = [&](const std::string& from, const std::string& to) {
        return [this, from, to] { Replace(Global, from, to); };
    };
    const std::string type = "Zadodir.Core.Controller.State.TasksControllerState, Zadodir";
    struct {
        const char* What;
        std::function<void()> Happen;
        const char* Found;
    } cases[] = {
        {"nothing", [] {}, "third"},
        {"the document is gone", [&] { Disk.Delete(Global); }, "second"},
        {"it is empty", [&] { Disk.Write(Global, ""); }, "second"},
        {"it ends early", [&] { truncate(Global); }, "second"},
        {"it can't be read", [&] { Disk.Broken.insert(Global); }, "second"},
        {"one bit is wrong in a name", [&] { damage("tasks", "tasis"); }, "second"},
        {"it has no states", rename("\"states\"", "\"other\""), "second"},
        {"a record is of an unknown class", rename(type, "Zadodir.Nothing, Zadodir"), "second"},
        {"a record is of a class that is no record", rename(type, "Text"), "second"},
        {"a record has lost its class", rename("\"$type\": \"" + type + "\",", ""), "second"},
        {"the backup is broken too", [&] { truncate(Global), truncate(backup); }, "first"},
        {"all is lost",
         [&] { truncate(Global), truncate(backup), truncate(latest), Disk.Delete(latest + ".bac"); }, ""},
        {"the device's own document ends early", [&] { truncate(Local); }, "third"},
        {"an entry that nobody wants",
         rename("\"states\": {", "\"states\": {\"sound\": {\"$type\": 5}, \"x\": 1,"), "third"},
        {"an older game wrote it", rename("102006005", "100000000"), "third"},
        {"it names what an update has dropped",
         rename("\"LastLoseReason\": \"Unknown\"", "\"LastLoseReason\": \"Rain\""), "third"},
        {"a newer revision wrote it", rename("102006005", "102007000"), "third"},
    };
    for (auto& [what, happen, found] : cases) {
        SCOPED_TRACE(what);
        for (const std::string& name : Disk.Files("/data")) Disk.Delete("/data/" + name);
        PlayTwice();
        happen();
        Start();
        Disk.Broken.clear();
        EXPECT_EQ(Progress(), found);
        EXPECT_EQ(GameState::Instance().IsFirstSession, std::string(found).empty());
        ReachAndSave("next");
        Start();
        EXPECT_EQ(Progress(), "next");
    }
}

TEST_F(StateDocuments, AreMovedAsideWhenTheyCanNotBeReadForOnce) {
    PlayTwice();
    const std::string closed = Disk.Read(Global);
    Disk.Closed = {Global, Global + ".bac"};
    Start();
    EXPECT_EQ(Progress(), "first") << "the last good copy";
    for (int i = 0; i < 3; ++i) ReachAndSave("new");
    Disk.Closed = {Global};
    Start();
    EXPECT_EQ(Progress(), "new");
    EXPECT_EQ(Disk.Read(Global + ".unreadable1"), closed);
    EXPECT_TRUE(Disk.Exists(Global + ".unreadable2"));
    Disk.Closed = {Global + ".unreadable1"};
    Start();
    EXPECT_EQ(Disk.Read(Global + ".unreadable1"), closed) << "it waits there until it can be read";
    GameState::Instance().ResetProfile();
    EXPECT_TRUE(Disk.Files("/data").empty());
}

TEST_F(StateDocuments, AreTakenUpAgainWhenTheGameBegunSinceHasNotComeAsFar) {
    const auto levels = [] {
        return std::dynamic_pointer_cast<ProgressControllerState>(
            GameState::Instance().Get<ProgressController>().Save());
    };
    const auto win = [&](const std::string& progress, int count) {
        levels()->Episodes["Daybreak"].LevelIndex = count;
        ReachAndSave(progress);
    };
    Start();
    win("old", 7);
    Disk.Closed = {Global};
    Disk.Delete(Global + ".latest");
    Start();
    EXPECT_EQ(Progress(), "");
    for (int level = 1; level <= 7; ++level) win("new", level);
    Start();
    EXPECT_EQ(Progress(), "new") << "as far";
    win("new", 6);
    for (int i = 0; i < 2; ++i) {
        Start();
        EXPECT_EQ(Progress(), "old");
        EXPECT_EQ(levels()->FinishedLevelsCount(), 7);
        ReachAndSave("old");
    }
    EXPECT_NE(Disk.Read(Global + ".unreadable2").find("\"new\""), std::string::npos);

    // `ReplaceSave` deletes the documents that were kept aside, so the further progress in them doesn't come
    // back.
    win("theirs", 2);
    const auto remote = StateData::CreateFromJson(GameState::Instance().GetStateString(), false, false);
    EXPECT_TRUE(GameState::Instance().ReplaceSave(*remote));
    Start();
    EXPECT_EQ(Progress(), "theirs");
}

TEST_F(StateDocuments, KeepEachItsOwnLastGoodCopy) {
    PlayTwice();
    std::string good = Disk.Read(Local + ".latest");
    Disk.Write(Local, "{\"states\"");
    Disk.Delete(Local + ".bac");
    Start();
    EXPECT_EQ(Progress(), "third");
    EXPECT_EQ(Disk.Read(Local + ".latest"), good);
    EXPECT_EQ(Disk.Read(Local + ".corrupted"), "{\"states\"");
    EXPECT_NE(Disk.Read(Global + ".latest").find("third"), std::string::npos);
}

TEST_F(StateDocuments, OfANewerGameAreLeftAlone) {
    using Change = std::pair<const char*, const char*>;
    const Change newRecord("TasksControllerState", "NewTasksState"), newCurrency("\"Soft\"", "\"Moon\"");
    const Change newVersion("102006005", "103000000"), newRevision("102006005", "102006006");
    const Change newController("\"states\": {", "\"states\": {\n    \"garden\": {},");
    for (const std::vector<Change>& changes : {std::vector{newVersion},
                                               {newVersion, newRecord},
                                               {newRevision, newRecord},
                                               {newRevision, newCurrency},
                                               {newRevision, newController},
                                               {{"\"cfg_ver\": 0", "\"cfg_ver\": 1"}, newRecord}}) {
        PlayTwice();
        GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 1, "test");
        GameState::Instance().Save(true);
        for (const auto& [from, to] : changes) Replace(Global, from, to);
        std::string newer = Disk.Read(Global);
        Start();
        EXPECT_EQ(Progress(), "") << changes.back().second;
        EXPECT_TRUE(GameState::Instance().Get<VersionController>().NeedShowForceUpdateWindow());
        EXPECT_FALSE(GameState::Instance().Save(true));
        Game.Quitting.Fire();
        EXPECT_EQ(Disk.Read(Global), newer);
        Disk.Delete(Global);
    }
    PlayTwice();
    for (const std::string& document : {Global, Local})
        Replace(document, newRevision.first, newRevision.second);
    Start();
    EXPECT_EQ(Progress(), "third") << "there is nothing new in it";
}

TEST_F(StateDocuments, WaitForRoomOnAFullDisk) {
    Start();
    ReachAndSave("before");
    std::string before = Disk.Read(Global);
    Disk.Space = 0;
    Reach("after");
    EXPECT_FALSE(GameState::Instance().Save(true));
    EXPECT_EQ(Disk.Read(Global), before);
    EXPECT_EQ(GameStateLogger::GetPreviousSaveResult("save.json"), "NotEnoughDiskSpaceException");
    Disk.Space = UINT64_MAX;
    Game.Frame(29);
    EXPECT_EQ(Disk.Read(Global), before);
    Game.Frame(2);
    EXPECT_NE(Disk.Read(Global).find("after"), std::string::npos) << "by itself";
    EXPECT_EQ(GameStateLogger::GetPreviousSaveResult("save.json"), "success");
}

TEST_F(StateDocuments, FromElsewhereReplaceTheProgressOnlyWhenTheyCanBeUsed) {
    Start();
    ReachAndSave("theirs");
    auto remote = StateData::CreateFromJson(
        Engine::Replace(GameState::Instance().GetStateString(), "\"$type\"", "\"__type\""), true, false);
    ReachAndSave("mine");
    Reach("mine, not saved");
    remote->ClientVersion = 103000000;
    EXPECT_FALSE(GameState::Instance().ReplaceSave(*remote));
    EXPECT_EQ(Progress(), "mine, not saved");
    EXPECT_NE(Disk.Read(Global).find("mine, not saved"), std::string::npos);
    Disk.Space = 0;
    remote->ClientVersion = 102006005;
    EXPECT_FALSE(GameState::Instance().ReplaceSave(*remote));
    EXPECT_EQ(Progress(), "mine, not saved");
    Disk.Space = UINT64_MAX;
    remote->ClientVersion = 103000000;
    {
        UnsaveGroup step;
        Reach("mine, in one step");
        EXPECT_FALSE(GameState::Instance().ReplaceSave(*remote));
        EXPECT_EQ(Progress(), "mine, in one step");
        remote->ClientVersion = 102006005;
        Disk.Closed = {Global};  // a failure that shows only when the new state is loaded
        EXPECT_FALSE(GameState::Instance().ReplaceSave(*remote));
        EXPECT_EQ(Progress(), "mine, in one step");
    }
    EXPECT_NE(Disk.Read(Global).find("mine, in one step"), std::string::npos);
    EXPECT_TRUE(GameState::Instance().ReplaceSave(*remote));
    EXPECT_EQ(Progress(), "theirs");
}

TEST_F(StateDocuments, StartAnewAfterAReset) {
    Tarvik::IDeviceStorage& storage = Tarvik::ProjectContextResolver::DeviceStorage();
    for (bool complete : {false, true}) {
        PlayTwice();
        storage.SetBool("music", true);
        Disk.Write("/data/credentials/Token", "secret");
        GameState::Instance().ResetGame(complete);
        EXPECT_EQ(Progress(), "");
        EXPECT_TRUE(GameState::Instance().IsFirstSession);
        EXPECT_EQ(storage.HasKey("music"), !complete);
        EXPECT_EQ(Disk.Exists("/data/credentials/Token"), !complete) << "of a sign-in";
        EXPECT_EQ(Disk.Files("/data"), (std::vector<std::string>{"localSave.json", "save.json"}));
    }
}

TEST_F(StateDocuments, CanBeWrapped) {
    Start();
    Console.Clear();
    Reach("wrapped");
    auto load = [] { return JsonUtils::LoadJsonDocumentFromDirectory("save.json", true, "/data", false); };
    std::string text = GameState::Instance().GetStateString();
    EXPECT_TRUE(JsonUtils::SaveTextToDirectory(text, "save.json", true, "/data").Success());
    EXPECT_EQ(Disk.Read(Global).find("wrapped"), std::string::npos);
    EXPECT_TRUE(load().Success());
    EXPECT_TRUE(Console.Lines().empty());
    Disk.Write(Global, text);
    EXPECT_TRUE(load().Success()) << "one from before";
    EXPECT_TRUE(Console.Has("Invalid base64 string at 0 "));
}

TEST_F(StateDocuments, MoveFromFormatToFormat) {
    struct Adds final : BaseStateMigrator {
        int From;
        explicit Adds(int from) : From(from) {}
        std::string TargetControllerName() const override { return "tasks"; }
        int InputStateVersion() const override { return From; }
        void Migrate(Engine::Json& token) const override {
            token["way"] = (token.Find("way") ? token["way"].AsText() : "") + std::to_string(From);
            UpdateStateVersion(token);
        }
    };
    StateDataMigrator migrator({std::make_shared<Adds>(2), std::make_shared<Adds>(1)});
    Engine::Json record = Engine::Json::Parse(R"({"cfg_ver":1})");
    migrator.Migrate({{"tasks", 1, 3, &record}});
    EXPECT_EQ(record.ToText(), R"({"cfg_ver":3,"way":"12"})");
    EXPECT_THROW(migrator.Migrate({{"tasks", 1, 4, &record}}), StateMigrationException);
    EXPECT_TRUE(Console.Has("Cannot find controller migrator from version 3 to version 4"));
    EXPECT_EQ(record["way"].AsText(), "12") << "no step without the whole way";
}

// ---- A game that is killed while it saves ------------------------------------------------------------

namespace {

struct Seen {
    std::atomic<int> Loaded;  // progress that the newest start has loaded; -1: not yet
    std::atomic<int> Saved;   // last progress that was loaded or handed to the disk
};

[[noreturn]] void PlayUntilKilled(const std::string& folder, Seen& seen) {
    Engine::ConsoleCapture quiet;
    Engine::Runtime game({.Headless = true, .DataFolder = folder});
    Engine::FileQueue disk(Engine::FileQueue::Mode::InBackground);
    GameState::TryCreate();
    std::string progress = Progress();
    int at = progress.empty() ? 0 : std::stoi(progress);
    seen.Saved = at;
    seen.Loaded = at;
    while (true) {
        ++at;
        Reach(std::to_string(at) + std::string(30000, '.'));
        while (!GameState::Instance().Save(true)) usleep(100);
        seen.Saved = at;
    }
}

}  // namespace

TEST(KilledGame, FindsItsLastOrLastButOneState) {
    TempFolder folder;
    void* shared = mmap(nullptr, sizeof(Seen), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    Seen& seen = *new (shared) Seen{};
    std::minstd_rand chance(7);
    int saved = 0;
    for (int kill = 0; kill < 300; ++kill) {
        seen.Loaded = -1;
        pid_t child = fork();
        if (child == 0) PlayUntilKilled(folder.Path, seen);
        for (int i = 0; kill % 10 && seen.Loaded < 0 && i < 50000; ++i)
            usleep(100);  // every tenth game may be killed while it loads
        for (int i = 0; kill % 2 && seen.Saved == seen.Loaded && i < 50000; ++i)
            usleep(100);  // every other game has handed something to the disk before it is killed
        usleep(chance() % 6000);
        ::kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        int loaded = seen.Loaded;
        if (loaded >= 0) {
            ASSERT_GE(loaded, saved - 1) << "after " << kill << " kills";
            ASSERT_LE(loaded, saved + 1);
        }
        saved = seen.Saved;
    }
    EXPECT_GT(saved, 100) << "too little was saved between the kills";
    munmap(shared, sizeof(Seen));
}
