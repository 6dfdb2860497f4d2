// Reads the system's events and passes them on: a touch or a key to `Input`, a lost focus to `Runtime`.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Math.h"

union SDL_Event;
struct SDL_TouchFingerEvent;

namespace Engine {

class SystemEvents {
public:
    void Read();  // before each frame, also while the application is paused
    static void Await(int milliseconds);

private:
    void Handle(const SDL_Event& event);
    void HandleFinger(const SDL_TouchFingerEvent& event);
    void FollowWriter();
    int FingerIndex(int64_t systemId, bool isNew);

    std::vector<int64_t> _fingers;  // the system's id + 1 for each finger; 0 where none is down
    bool _listensToTilt = false;
    bool _keyboardIsOpen = false;
};

}  // namespace Engine
