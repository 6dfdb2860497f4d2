// Runs the tutorials of a scene.
#pragma once

#include <string>

#include "game/core/state/BaseManager.h"

namespace Zadodir {

class TutorialsManager : public BaseManager {
public:
    virtual bool IsActiveTutorial() const { return false; }  // one runs just now
    virtual bool IsShownTutorial(const std::string& /*tutorialName*/,
                                 const std::string& /*restaurantName*/) const {
        return false;
    }
};

}  // namespace Zadodir
