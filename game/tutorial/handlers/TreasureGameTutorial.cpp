#include "game/tutorial/handlers/TreasureGameTutorial.h"

#include "game/messages/RoomEvents.h"
#include "game/room/effects/TreasureGameViewController.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;

void TreasureGameTutorialHandler::Init() {
    When<Tutorial_TryStartTreasureGame>([this](const Tutorial_TryStartTreasureGame& e) {
        if (e.SkipTutorial) return TryCompleteTutorial(true);
        _viewController = e.ViewController;
        _tapsAmount = 0;
        _curTarget = Target();
        if (!TryStartStep(0, {_curTarget})) return false;
        OnTap();
        WhenTapped([this] { _tapsAmount < MaxTapsAmount ? OnTap() : void(TryCompleteTutorial(false)); });
        return true;
    });
}

Ref<Object> TreasureGameTutorialHandler::Target() const {
    const auto& targets = _viewController->Targets;
    return _tapsAmount < std::ssize(targets) ? targets[_tapsAmount] : _curTarget;
}

void TreasureGameTutorialHandler::OnTap() {
    _viewController->SetupStepAnimation(_tapsAmount);
    const Ref<Object> before = std::exchange(_curTarget, Target());
    if (std::ranges::find(TutorialSteps, _tapsAmount) != std::end(TutorialSteps))
        TryStartStep(CurrentStepIndex + 1, {_curTarget});
    else if (_curTarget != before)
        UpdateCurrentTargets({_curTarget});
    ++_tapsAmount;
}

}  // namespace Zadodir
