// Plays the whole game as a person would who takes what is offered: cooks, follows what is shown, spends stars and coins,
// closes what has nothing more to say, and goes on to the next level.
#pragma once

#include <map>
#include <string>

#include "engine/object/Component.h"

namespace Engine {
class Scene;
}

namespace Zadodir {

class UpgradeManager;
class WindowController;

class SimulatedPlayer final : public Engine::Component {
public:
    static constexpr float Pause = 0.6f;   // seconds between two looks at the screen
    static constexpr float Patience = 60;  // with nothing that could be tapped; then it is an error

    static void Begin();
    static void Rest();  // when it is in a room and nothing is open

    void Step() override;

private:
    bool Look();
    bool Answer(const Engine::Ref<WindowController>& window);
    bool ChooseInRoom();
    void Leave(const UpgradeManager& upgrades);
    bool Tap(const Engine::Object& what);

    float _untilLook = Pause, _idle = 0;
    bool _isPressing = false;
    bool _isTired = false;
    bool _readBlog = false;
    bool _wentShopping = false;             // since the last level
    Engine::Ref<Engine::Scene> _kitchen;    // in which it cooks
    Engine::Ref<WindowController> _window;  // that was there at the last look
    std::map<std::string, int> _taps;       // on what it offers
};

}  // namespace Zadodir
