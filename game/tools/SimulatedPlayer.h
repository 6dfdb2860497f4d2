// Plays the whole game as a person would: cooks, follows tutorials, spends stars and coins, closes windows, and goes on
// to the next level.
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
    static constexpr float Pause = 0.6f;   // seconds between two decisions
    static constexpr float Patience = 60;  // seconds without anything to tap, after which an error is thrown

    static void Begin();
    static void Rest();  // stops playing in a room, once all windows are closed and all upgrades delivered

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
    bool _wentShopping = false;             // the upgrades were opened since the last level
    Engine::Ref<Engine::Scene> _kitchen;    // the scene in which a cook was started
    Engine::Ref<WindowController> _window;  // the last top window, which the error message names
    // Taps that Answer has counted, by window and button name. Cleared when no window is open.
    std::map<std::string, int> _taps;
};

}  // namespace Zadodir
