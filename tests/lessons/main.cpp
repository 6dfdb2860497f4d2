// Plays tutorials as three kinds of players do: they follow the steps, come back after the game was killed, or tap
// elsewhere. Fails, for example, when a player gets stuck or an error is logged.
//
//     lessons            plays all of them
//     lessons NAME       only those whose names begin with NAME; draws their steps in five languages into tests/out/
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <set>
#include <sstream>

#include "engine/app/Misfits.h"
#include "engine/app/Runtime.h"
#include "engine/app/Scenario.h"
#include "engine/core/Text.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/XmlDocument.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/configs/IConfigsLoader.h"
#include "game/app/GameTypes.h"
#include "game/core/camera/DefaultCamera.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/time/CallbackTimer.h"
#include "game/core/time/PauseController.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/kitchen/visitors/VisitorOrderController.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/inbox/InboxController.h"
#include "game/meta/shop/SpecialOffersController.h"
#include "game/meta/upgrades/windows/UpgradesDeliveryWindow.h"
#include "game/room/dialogs/DialogWindow.h"
#include "game/tools/ScenarioSteps.h"
#include "game/tools/ToolTypes.h"
#include "game/tools/TutorialFollower.h"
#include "game/tutorial/TutorialView.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowManager.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;

namespace {

struct Lesson {
    std::string Restaurant, Name;
    std::string Way{};   // scenario steps after which the tutorial begins by itself; by default, to its level
    int TapsAtOnce = 1;  // number of quick taps that the tutorial teaches
    float HoldsFor = 0;  // seconds of the long tap that the tutorial teaches
    int Without = -1;    // a step that doesn't appear on this way
    int OnceFrom = 99;   // after a kill at this step or a later one, it needn't begin again
    int CoversFrom = 99;  // from this step on, its window leaves the bubble no place beside the words
};

std::vector<Lesson> ReadLessons(const std::filesystem::path& path) {
    std::vector<Lesson> lessons;
    std::ifstream file(path);
    if (!file) throw Engine::Error("There is no " + path.string());
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with('[')) {
            if (!lessons.empty() && !line.empty()) lessons.back().Way += line + "\n";
            continue;
        }
        std::istringstream words(line.substr(1, line.rfind(']') - 1));
        Lesson& lesson = lessons.emplace_back();
        words >> lesson.Restaurant >> lesson.Name;
        for (std::string word; words >> word;) {
            const size_t sign = word.find('=') + 1;
            const std::string name = word.substr(0, sign), value = word.substr(sign);
            if (!(name == "taps=" && Engine::TryParse(value, lesson.TapsAtOnce)) &&
                !(name == "holds=" && Engine::TryParse(value, lesson.HoldsFor)) &&
                !(name == "without=" && Engine::TryParse(value, lesson.Without)) &&
                !(name == "once=" && Engine::TryParse(value, lesson.OnceFrom)) &&
                !(name == "covers=" && Engine::TryParse(value, lesson.CoversFrom)))
                throw Engine::Error("What is \"" + word + "\" in " + path.string() + "?");
        }
    }
    return lessons;
}

std::filesystem::path BuildFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
}

// Adds the kitchen's tutorials that `lessons` lacks. Returns how many others it lacks.
int AddKitchenLessons(std::vector<Lesson>& lessons) {
    const std::string path = BuildFolder().parent_path() / "content/configs/Tutorials/TutorialsConfig.xml";
    const Engine::XmlDocument config = Engine::XmlDocument::Parse(Engine::ReadFile(path), path);
    int missing = 0;
    for (const Engine::XmlMatch& row : config.Root().Select("//tutorial")) {
        const auto value = [&](const char* name) {
            return std::string(row.Node.Attribute(name).value_or(""));
        };
        const Lesson lesson{value("restaurant"), value("name")};
        if (std::ranges::any_of(lessons, [&](const Lesson& each) {
                return each.Restaurant == lesson.Restaurant && each.Name == lesson.Name;
            }))
            continue;
        if (value("scene_type") == "Kitchen" && lesson.Restaurant != TutorialsController::CommonRestaurant) {
            lessons.push_back(lesson);
            continue;
        }
        std::fprintf(stderr, "%s:%d: tests/lessons/lessons.txt lacks the way to %s\n", path.c_str(),
                     row.Node.Line(), lesson.Name.c_str());
        ++missing;
    }
    return missing;
}

constexpr float Frame = 1 / 30.f, LongestWay = 300, LongestLesson = 120;  // seconds
constexpr int Failed = 255;

void Tap(Engine::Vec2 place) {
    Engine::Input::Current().Press(place);
    Engine::Input::Current().Release();
}

// Taps away dialogs and the delivery of upgrades, which can open by themselves.
void SkipDialogs() {
    const auto window = WindowManager::Current().CurrentWindow();
    if (window && window->Get<UpgradesDeliveryWindow>()) return Tap({1, 1});
    const auto dialog = window ? window->Get<DialogWindow>() : nullptr;
    if (!dialog) return;
    const Engine::TapPlace skip = Engine::Input::FindTapPlace(dialog->Skip->Owner());
    if (skip.Arrives) Tap(skip.Point);
}

template <class Until>
bool Play(Engine::Runtime& game, float seconds, const Until& isOver) {
    for (float time = 0; time < seconds; time += Frame) {
        if (isOver()) return true;
        SkipDialogs();
        game.Frame(Frame);
    }
    return isOver();
}

bool IsRunning(const Lesson& lesson) {
    const auto tutorials = TutorialsManager::Instance();
    const auto active = tutorials ? tutorials->ActiveTutorialHandler() : nullptr;
    return active && active->TutorialName() == lesson.Name && active->Restaurant() == lesson.Restaurant;
}

bool IsSeen(const Lesson& lesson) {
    return GameState::Instance().Get<TutorialsController>().IsShownTutorial(lesson.Name, lesson.Restaurant);
}

// Whether players normally see `other` before `lesson`.
bool IsSeenBefore(const TutorialInfo& other, const TutorialInfo& lesson) {
    const auto isNeeded = [&](const RequirementTutorialInfo& needed) {
        return needed.Name == other.Name && needed.Restaurant == other.Restaurant;
    };
    const auto& tutorials = GameState::Instance().Get<TutorialsController>();
    const auto isLoss = [](const RequirementTutorialInfo& needed) { return needed.Restaurant == "Common"; };
    return std::ranges::any_of(lesson.RequirementTutorials, isNeeded) ||
           (tutorials.FirstLevel(other) < tutorials.FirstLevel(lesson) &&
            std::ranges::none_of(other.RequirementTutorials, isLoss));
}

// Marks the tutorials as seen that normally come earlier, or all others. Returns the first level of `lesson`.
int SeeOthers(const Lesson& lesson, bool all) {
    const auto config = Tarvik::IConfigsLoader::Current().GetLatest<TutorialsConfig>();
    const auto isThis = [&](const TutorialInfo& info) {
        return info.Name == lesson.Name && info.Restaurant == lesson.Restaurant;
    };
    const TutorialInfo& own = *std::ranges::find_if(config->Tutorials, isThis);
    for (const TutorialInfo& info : config->Tutorials)
        if (!isThis(info) && (all || IsSeenBefore(info, own)))
            GameState::Instance().Get<TutorialsController>().CompleteTutorial(info.Name, info.Restaurant);
    return GameState::Instance().Get<TutorialsController>().FirstLevel(own) + 1;
}

// Starts the game and plays the steps that lead to the tutorial. Returns whether the tutorial has begun.
bool Begin(Engine::Runtime& game, const Lesson& lesson, bool knowsAllOthers) {
    Engine::Device::Current().IsEditor = false;
    RegisterGameTypes();
    RegisterToolTypes();
    BrothwickContext::Instance().OpenShippedBundles("Launch");
    Engine::Scenes::Current().Load("Launch");
    if (!Play(game, 60, [] { return Engine::Scenes::Current().Active()->Name() == "Start"; }))
        throw Engine::Error("The game doesn't begin");
    const int level = SeeOthers(lesson, knowsAllOthers);
    const auto days = std::static_pointer_cast<DailyRewardControllerState>(
        GameState::Instance().Get<DailyRewardController>().Save());
    days->LastActivityTime = GameState::Instance().Get<TimeController>().TimeZoneTime();
    GameState::Instance().Get<InboxController>().SetMessageAsRead(InboxController::WelcomeMessage);
    SpecialOffersController& offers = GameState::Instance().Get<SpecialOffersController>();
    for (const SharedOffer& offer : offers.AllOffers()) offers.OnSpecialOfferShown(offer);

    const std::string toLevel = Engine::Format("level {0} {1}", lesson.Restaurant, level);
    Engine::Scenario way(lesson.Name, lesson.Way.empty() ? toLevel : lesson.Way, ScenarioSteps());
    Engine::Scenario::State state = Engine::Scenario::State::Running;
    const auto hasBegun = [&] { return IsRunning(lesson) || IsSeen(lesson); };
    Play(game, LongestWay, [&] {
        // Another tutorial may begin on the way, and `way` waits for its end.
        const bool isHeldUp = !knowsAllOthers && TutorialsManager::IsAnyActive();
        if (state == Engine::Scenario::State::Running && !isHeldUp) state = way.Step();
        return state != Engine::Scenario::State::Running || (!knowsAllOthers && hasBegun());
    });
    if (state == Engine::Scenario::State::Failed && knowsAllOthers)
        throw Engine::Error("no way there: " + way.Failure());
    return Play(game, knowsAllOthers ? LongestWay : 30, hasBegun);
}

std::string PathOfPicture(const std::string& lesson, const std::string& moment) {
    const std::filesystem::path folder = BuildFolder().parent_path() / "tests/out";
    std::filesystem::create_directories(folder);
    return folder / ("lesson-" + lesson + "-" + moment + ".png");
}

class PictureOfFailure {
public:
    explicit PictureOfFailure(const std::string& name) : _path(PathOfPicture(name, "failed")) {}
    ~PictureOfFailure() {
        if (std::uncaught_exceptions() == 0) return;
        try {
            Engine::Renderer::Current().Shot(_path);
            std::printf("%s shows that moment\n", _path.c_str());
        } catch (const std::exception& failure) {
            std::printf("No picture of that moment: %s\n", failure.what());
        }
    }

private:
    const std::string _path;
};

struct Device {
    int Width = 1366, Height = 768, CameraHole = 0;
    Engine::SystemLanguage Language = Engine::SystemLanguage::English;

    void Use() const {
        Engine::Screen::Current().SetSize(Width, Height);
        Engine::Screen::Current().SetSafeArea(
            {float(CameraHole), 0, float(Width - CameraHole), float(Height)});
        Engine::Device::Current().Language = Language;
    }
};
using enum Engine::SystemLanguage;
constexpr Device Devices[] = {{2400, 1080, 110, German},
                              {1024, 768, 0, Russian},
                              {2340, 1080, 0, French},
                              {1366, 768, 0, ChineseSimplified}};

// Checks what a player sees of a tutorial step: for example, that hands and bubble are whole on the screen,
// and that the bubble doesn't cover what the step points at.
class StepCheck {
public:
    StepCheck(const Lesson& lesson, bool draws)
        : _pictures(draws ? lesson.Name : ""), _coversFrom(lesson.CoversFrom) {}

    // To be called in every frame. Checks a step half a second after it has fully appeared, and again when
    // another window has opened meanwhile.
    void Look(int step) {
        const float now = Engine::Clock::Current().Now();
        TutorialView& view = *GameState::Instance().Get<TutorialsController>().TutorialView();
        const auto window = WindowManager::Current().CurrentWindow();
        const std::string moment = std::to_string(step) + (window ? "-" + window->Owner().Name() : "");
        if (std::exchange(_moment, moment) != moment) _isDone = false, _since = now;
        if (!view.Owner().IsActive()) return;
        _seen.insert(step);
        if (view.Get<Engine::CanvasGroup>()->Alpha() < 1) _since = now;
        if (_isDone || now - _since < 0.5f) return;
        _isDone = true;
        if (!_pictures.empty())
            Engine::Renderer::Current().Shot(PathOfPicture(
                _pictures, moment + "-" + std::string(Engine::EnumName(Engine::Device::Current().Language))));
        const auto fail = [&](const std::string& what) {
            throw Engine::Error("step " + std::to_string(step) + ": " + what);
        };
        const Engine::Object& screen = view.HoleScreen->Owner();
        const Engine::Ref<TutorialBubbleView> shown = view.Owner().GetBelow<TutorialBubbleView>();
        const Engine::Rect bubble = shown ? Within(screen, shown->Owner()) : Engine::Rect();
        for (const auto& each : view.Owner().AllBelow<TutorialCursorView>()) {
            const Engine::Rect hand = Within(screen, each->Owner());
            if (!IsWhole(screen, hand)) fail("a hand is cut off by the screen");
            if (shown && Overlap(bubble, hand)) fail("the bubble lies over a hand");
        }
        for (const auto& gap : view.Owner().AllBelow<TutorialClickRect>())
            if (!WindowManager::Current().CurrentWindow() && IsEmptyPlate(OnScreen(gap->Owner())))
                fail("a hand points at an empty plate");
        if (!shown) return;
        const Engine::Rect character = Within(screen, shown->CharacterImage->Owner());
        if (!IsWhole(screen, bubble) || !IsWhole(screen, character))
            fail("the bubble is cut off by the screen");
        for (const std::string& misfit : Engine::FindMisfits(&shown->Owner()))
            fail("the bubble doesn't fit: " + misfit);
        const Engine::Ref<PauseController> pause = PauseController::Instance();
        for (const auto& seat : Engine::Scenes::Current().All<VisitorOrderController>())
            if (!(pause && pause->IsPaused()) && seat->Timer() && seat->Timer()->IsActive() &&
                !seat->Timer()->IsPaused())
                fail("it costs a guest his patience");
        for (const HoleScreenState& hole : view.HoleScreen->HoleScreens) {
            // Size of the middle part of the hole, which the bubble must not cover.
            const Engine::Vec2 size = hole.Scale * 200;
            const Engine::Vec2 corner = hole.AnchoredPosition - size / 2;
            if (Overlap(bubble, {corner.X, corner.Y, size.X, size.Y}))
                fail("the bubble covers what it points at");
        }
        for (const Engine::Rect& line : LinesInWindow(screen))
            if (step < _coversFrom && (Overlap(bubble, line) || Overlap(character, line)))
                fail("the bubble covers words in the window");
        Engine::Text& words = *shown->Text->Text();
        if (words.GetText().empty() || words.GetText() == "---") fail("the bubble has nothing to say");
        if (words.Lines().size() > (shown == view.Bubble ? 2 : 5)) fail("the bubble has too many lines");
    }

    void ExpectAll(int steps, int without) const {
        for (int step = 0; step < steps; ++step)
            if (_seen.contains(step) == (step == without))
                throw Engine::Error("step " + std::to_string(step) +
                                    (step == without ? " has appeared" : " has never appeared"));
    }

private:
    static Engine::Rect Within(const Engine::Object& screen, const Engine::Object& part) {
        return Within(screen, part, part.LocalRect());
    }
    static Engine::Rect Within(const Engine::Object& screen, const Engine::Object& part,
                               const Engine::Rect& rect) {
        const auto corner = [&](float x, float y) {
            return screen.PointFromWorld(part.PointToWorld(Engine::Vec3(x, y, 0)));
        };
        const Engine::Vec3 a = corner(rect.Left(), rect.Bottom()), b = corner(rect.Right(), rect.Top());
        return {std::min(a.X, b.X), std::min(a.Y, b.Y), std::abs(b.X - a.X), std::abs(b.Y - a.Y)};
    }
    static std::vector<Engine::Rect> LinesInWindow(const Engine::Object& screen) {
        std::vector<Engine::Rect> lines;
        const auto window = WindowManager::Current().CurrentWindow();
        if (!window) return lines;
        for (const auto& text : window->Owner().AllBelow<Engine::Text>())
            for (const Engine::TextLine& line : text->Lines())
                lines.push_back(
                    Within(screen, text->Owner(),
                           {line.Left, line.Bottom, line.Right - line.Left, line.Top - line.Bottom}));
        return lines;
    }
    static Engine::Vec2 OnScreen(const Engine::Object& object) {
        const auto canvas = Engine::Canvas::Above(object);
        const auto camera = canvas ? canvas->GetCamera() : DefaultCamera::Instance()->Camera();
        return camera->WorldToScreen(object.Position());
    }
    static bool IsEmptyPlate(Engine::Vec2 point) {
        for (const Engine::Ref<FoodPlace>& plate : Engine::Scenes::Current().All<FoodPlace>())
            if ((OnScreen(plate->Owner()) - point).Length() < 5)
                return plate->FoodModels().size() < 2 && !plate->IsDish() && !plate->Get<BaseCookingPlace>();
        return false;
    }
    static bool IsWhole(const Engine::Object& screen, const Engine::Rect& part) {
        const Engine::Rect all = screen.LocalRect();
        return part.Left() >= all.Left() && part.Right() <= all.Right() && part.Bottom() >= all.Bottom() &&
               part.Top() <= all.Top();
    }
    static bool Overlap(const Engine::Rect& a, const Engine::Rect& b) {
        return a.Left() < b.Right() && b.Left() < a.Right() && a.Bottom() < b.Top() && b.Bottom() < a.Top();
    }

    const std::string _pictures;  // the tutorial's name if each step shall be drawn, otherwise empty
    const int _coversFrom;
    std::set<int> _seen;
    std::string _moment;
    float _since = 0;
    bool _isDone = false;
};

// Whether the tutorial takes taps at the left edge of the screen.
bool IsInTheWay() {
    const auto view = GameState::Instance().Get<TutorialsController>().TutorialView();
    const auto hit = Engine::Input::TopmostAt({3, Engine::Screen::Current().Height() / 2.f});
    return hit && hit->IsBelow(view->Owner());
}

enum class Player { Willing, Returning, Stubborn };

struct Attempt {
    Player Who = Player::Willing;
    Device On{};
    bool KnowsAllOthers = true;  // false: only the tutorials that normally come earlier have been seen
    std::string KeepsSteps{};    // folder for copies of the player's files at each step
    bool MayStayAway = false;
};

std::string FolderOf(const std::string& kept, int step) {
    return kept + "/" + std::to_string(step);
}
void KeepStep(const std::string& data, const std::string& kept, int step) {
    const std::string copy = FolderOf(kept, step);
    if (!std::filesystem::exists(copy))
        std::filesystem::copy(std::filesystem::path(data).parent_path(), copy,
                              std::filesystem::copy_options::recursive);
}

// Returns the number of steps. Returns 0 if the tutorial doesn't begin, as it may without `KnowsAllOthers`
// and with `MayStayAway`.
int PlayLesson(const Lesson& lesson, const std::string& folder, const Attempt& attempt, bool draws) {
    Engine::Runtime game({.Headless = true,
                          .DataFolder = folder,
                          .AssetsFolder = (BuildFolder() / "content/shipped").string()});
    Engine::ConsoleCapture console;
    const PictureOfFailure picture(lesson.Name);
    Engine::Renderer::Current().LooksEvery = Engine::Renderer::Seldom;
    attempt.On.Use();
    TutorialFollower& follower = TutorialFollower::Start();
    follower.SetEnabled(!attempt.KnowsAllOthers);
    if (!Begin(game, lesson, attempt.KnowsAllOthers)) {
        if (attempt.MayStayAway || !attempt.KnowsAllOthers) return 0;
        throw Engine::Error("it doesn't begin" + std::string(lesson.Way.empty() ? " with its level" : ""));
    }
    follower.SetEnabled(true);
    follower.IsStubborn = attempt.Who == Player::Stubborn;
    if (!follower.IsStubborn) {
        follower.TapsAtOnce = lesson.TapsAtOnce;
        follower.HoldsFor = lesson.HoldsFor;
    }
    int steps = 0;
    StepCheck check(lesson, draws);
    const auto isOver = [&] {
        if (IsRunning(lesson)) {
            const auto handler = TutorialsManager::Instance()->ActiveTutorialHandler();
            steps = handler->TutorialSettings->StepCount();
            if (!attempt.KeepsSteps.empty()) KeepStep(folder, attempt.KeepsSteps, handler->CurrentStepIndex);
            check.Look(handler->CurrentStepIndex);
        }
        return IsSeen(lesson);
    };
    if (!Play(game, LongestLesson, isOver)) {
        if (IsRunning(lesson) && IsInTheWay()) throw Engine::Error("the player is stuck in it");
        if (attempt.Who == Player::Willing) throw Engine::Error("it went before its end");
    }
    if (attempt.Who == Player::Willing) check.ExpectAll(steps, lesson.Without);
    for (const Engine::ConsoleLine& line : console.Lines())
        if (line.Level == Engine::ConsoleLevel::Error) throw Engine::Error(line.Text);
    return steps;
}

// Runs `play` in a child process. Returns its result, or Failed if it throws or crashes.
int Apart(const std::function<int()>& play) {
    std::fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        int code = Failed;
        try {
            code = play();
        } catch (const std::exception& failure) {
            std::printf("%s\n", failure.what());
        }
        std::fflush(stdout);
        _exit(code);
    }
    int status = 0;
    waitpid(child, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : Failed;
}

bool PassesAll(const Lesson& lesson, bool draws) {
    const auto goOn = [&](const std::string& folder, const Attempt& attempt) {
        return Apart(
            [&] { return PlayLesson(lesson, folder, attempt, draws && attempt.Who == Player::Willing); });
    };
    const auto play = [&](const Attempt& attempt) { return goOn(TempFolder().Path, attempt); };
    const auto tell = [&](const std::string& how) {
        std::printf("%-10s %-24s %s\n", lesson.Restaurant.c_str(), lesson.Name.c_str(), how.c_str());
        return !how.starts_with("FAILED");
    };
    const TempFolder kept;
    const int steps = play({.KeepsSteps = kept.Path});
    if (steps == Failed) return tell("FAILED");
    for (const Device& device : Devices)
        if (play({.On = device}) == Failed)
            return tell("FAILED in " + std::string(Engine::EnumName(device.Language)));
    if (play({.KnowsAllOthers = false}) == Failed)
        return tell("FAILED for who has seen only the earlier ones");
    for (int step = 0; step < steps; ++step) {
        const std::string left = FolderOf(kept.Path, step);
        const Attempt again{.Who = Player::Returning, .MayStayAway = step >= lesson.OnceFrom};
        if (std::filesystem::exists(left) && goOn(left + "/own", again) == Failed)
            return tell("FAILED after a kill at step " + std::to_string(step));
    }
    if (play({.Who = Player::Stubborn}) == Failed) return tell("FAILED with taps elsewhere");
    return tell(std::to_string(steps) + " steps");
}

}  // namespace

int main(int count, char** words) try {
    const std::string_view only = count > 1 ? words[1] : "";
    std::vector<Lesson> lessons = ReadLessons(BuildFolder() / "../tests/lessons/lessons.txt");
    const int missing = AddKitchenLessons(lessons);
    // A tutorial with a long `Way` could hold up the end if it started last.
    std::ranges::stable_sort(lessons, std::greater(), [](const Lesson& each) { return each.Way.size(); });
    const size_t most = std::max(1L, sysconf(_SC_NPROCESSORS_ONLN) / 2);
    int running = 0, faults = 0, played = 0;
    const auto waitForOne = [&] {
        int status = 0;
        if (wait(&status) > 0) faults += status != 0;
        --running;
    };
    for (const Lesson& lesson : lessons) {
        if (!lesson.Name.starts_with(only)) continue;
        if (running == static_cast<int>(most)) waitForOne();
        ++played, ++running;
        if (fork() == 0) {
            const bool passes = PassesAll(lesson, !only.empty());
            std::fflush(stdout);
            _exit(!passes);
        }
    }
    while (running > 0) waitForOne();
    if (played == 0) std::printf("There is no tutorial \"%s\"\n", words[1]);
    return faults + missing > 0 || played == 0;
} catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
}
