#include "game/tools/SimulatedPlayer.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "framework/adsystem/window/AdWindow.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/room/tasks/TaskManager.h"
#include "game/tools/CloudSteps.h"
#include "game/tools/SimulatedCook.h"
#include "game/tools/TutorialFollower.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;

void SimulatedPlayer::Begin() {
    Ref<Object> owner = Object::Create("SimulatedPlayer");
    owner->SurviveSceneLoads();
    owner->Add<SimulatedPlayer>();
    TutorialFollower::Start().TriesAll = true;
}

void SimulatedPlayer::Rest() {
    for (const Ref<SimulatedPlayer>& player : Engine::Scenes::Current().All<SimulatedPlayer>())
        player->_isTired = true;
}

void SimulatedPlayer::Step() {
    if (std::exchange(_isPressing, false)) return Engine::Input::Current().Release();
    const float time = Engine::Clock::Current().UnscaledDelta();
    _untilLook -= time;
    _idle += time;
    if (_untilLook > 0) return;
    _untilLook = Pause;
    if (Look()) _idle = 0;
    if (_idle < Patience) return;
    _idle = 0;
    throw Engine::Error("The player finds nothing to do in " + Engine::Scenes::Current().Active()->Name() +
                        (_window ? ", where " + _window->Owner().Name() + " is open" : ""));
}

// False if the player could do nothing.
bool SimulatedPlayer::Look() {
    // An advert covers everything else, and its CloseAdButton may appear late.
    if (Engine::Scenes::Current().Get<Tarvik::AdWindow>()) {
        const Ref<Object> close = Engine::Scenes::Current().FindObject("AdWindow/CloseAdButton");
        return close && Tap(*close);
    }
    if (TutorialFollower::PresentLesson()) return true;  // TutorialFollower plays the tutorials
    const Ref<WindowController> window = WindowManager::Current().CurrentWindow();
    _window = window;
    if (window) return Answer(window);
    _taps.clear();
    const Ref<Engine::Scene> scene = Engine::Scenes::Current().Active();
    if (TaskManager::Instance()) return ChooseInRoom();
    if (!KitchenLevelManager::Instance()) return false;
    _wentShopping = _readBlog = false;
    if (std::exchange(_kitchen, scene) != scene)
        PlayingCook::Begin({.Name = "good", .Reaction = 0.35f, .Mistakes = 0});
    return !Engine::Scenes::Current().All<PlayingCook>().empty();
}

// Taps the first of `Offers` that the window has and that can be tapped, otherwise a gift box or the window
// itself.
bool SimulatedPlayer::Answer(const Ref<WindowController>& window) {
    static constexpr std::string_view Offers =
        "CollectRewardButton GetRewardButton GetButton Next ContinueButton Accept "
        "PerformTaskButton PlayButton UpgradeButton GiveUpButton ConfirmBtn ButtonStart "
        "ButtonContinue OkButton CompleteButton GetEnergyButton CloseButton SkipButton Cancel";
    // The most taps on one button before the next offer is tried. Some windows need several taps.
    constexpr int Enough = 8;
    // Lets an hour pass, so that the player gets new energy.
    if (window->Owner().Name() == "EnergyWindow") PassTime(3600);
    const auto buttons = window->Owner().AllBelow<Engine::Button>();
    for (const std::string_view offer : Engine::Split(Offers, ' '))
        for (const Ref<Engine::Button>& button : buttons)
            if (int& taps = _taps[window->Owner().Name() + std::string(offer)];
                button->Owner().Name() == offer && taps < Enough && Tap(button->Owner())) {
                // "Next" and "CloseButton" may be tapped any number of times.
                taps += offer != "Next" && offer != "CloseButton";
                return true;
            }
    for (const char* present : {"BoxArea", "Box"})
        if (const Ref<Object> box = window->Owner().FindBelow(present); box && Tap(*box)) return true;
    return Tap(window->Owner());
}

bool SimulatedPlayer::ChooseInRoom() {
    const auto tap = [this](const char* button) {
        const Ref<Object> found = Engine::Scenes::Current().FindObject(button);
        return found && Tap(*found);
    };
    const Ref<TaskManager> tasks = TaskManager::Instance();
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!tasks || !upgrades) return false;
    if (_isTired) {
        Leave(*upgrades);
        return true;
    }
    const auto isCalling = [](const char* mark) {
        const Ref<Object> found = Engine::Scenes::Current().FindObject(mark);
        return found && found->IsActive();
    };
    if (isCalling("BlogButton/Attention") && !_readBlog && tap("BlogButton")) return _readBlog = true;
    for (const TaskManager::Info& task : tasks->GetActiveTasks(false))
        // If the tap fails, the player tries again later, before doing anything below.
        if (tasks->IsEnoughStars(*task)) return tap("TasksButton");
    if (isCalling("EpisodesButton/Attention") && tap("EpisodesButton")) return true;
    if (!_wentShopping && upgrades->HasAnyPurchasableRecommendedUpgrades() && tap("UpgradesButton"))
        return _wentShopping = true;
    return tap("PlayButton");
}

// Ends the play once no upgrade is on its way, as the window for a delivery would disturb the scenario's next
// steps.
void SimulatedPlayer::Leave(const UpgradeManager& upgrades) {
    if (!upgrades.GetDeliverableUpgrades().empty()) {
        GameState& state = GameState::Instance();
        const float left = state.Get<UpgradesController>().GetNearestDeliveryTime().Sec();
        if (left > 0) PassTime(std::floor(left) + 1);
        return;
    }
    for (const Ref<TutorialFollower>& follower : Engine::Scenes::Current().All<TutorialFollower>())
        follower->Owner().Destroy();
    Owner().Destroy();
}

bool SimulatedPlayer::Tap(const Object& what) {
    const Engine::TapPlace place = Engine::Input::FindTapPlace(what);
    if (!place.Arrives) return false;
    Engine::Input::Current().Press(place.Point);
    return _isPressing = true;
}

}  // namespace Zadodir
