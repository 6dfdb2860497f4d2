// Holds the handlers of all tutorials.
#pragma once

#include "game/tutorial/BaseTutorialHandler.h"

namespace Zadodir {

class TutorialHandlersBox final : public Engine::Referable {
public:
    TutorialHandlersBox();

    Engine::Ref<BaseTutorialHandler> ActiveHandler() const;
    Engine::Ref<BaseTutorialHandler> FindHandler(const std::string& tutorialName,
                                                 const std::string& restaurant) const;
    void AddTutorialHandler(Engine::Owned<BaseTutorialHandler> handler);
    void DeInitTutorials();
    void DeInit();

private:
    std::vector<Engine::Owned<BaseTutorialHandler>> _handlers;
};

}  // namespace Zadodir
