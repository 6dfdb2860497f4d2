#include "game/tutorial/TutorialHandlersBox.h"

#include "game/tutorial/handlers/KitchenFeatureTutorials.h"

namespace Zadodir {

using Engine::Ref;

TutorialHandlersBox::TutorialHandlersBox() {
    const auto add = [this]<class... Handlers>(std::type_identity<Handlers>...) {
        (AddTutorialHandler(Engine::MakeOwned<Handlers>()), ...);
    };
    // The first that has a step is the one that runs.
    add(std::type_identity<TimerLevelTutorialHandler>());
}

void TutorialHandlersBox::AddTutorialHandler(Engine::Owned<BaseTutorialHandler> handler) {
    _handlers.push_back(std::move(handler));
}

Ref<BaseTutorialHandler> TutorialHandlersBox::ActiveHandler() const {
    const auto found = std::ranges::find_if(_handlers, [](auto& each) { return each->IsTutorialActive(); });
    return found == _handlers.end() ? nullptr : found->get();
}

Ref<BaseTutorialHandler> TutorialHandlersBox::FindHandler(const std::string& tutorialName,
                                                          const std::string& restaurant) const {
    const auto found = std::ranges::find_if(_handlers, [&](auto& each) {
        return each->TutorialName() == tutorialName && each->Restaurant() == restaurant;
    });
    return found == _handlers.end() ? nullptr : found->get();
}

void TutorialHandlersBox::StartWaiting() {
    for (const auto& handler : _handlers) handler->StartIfWaiting();
}
void TutorialHandlersBox::DeInitTutorials() {
    for (const auto& handler : _handlers) handler->DeInitHandler();
}
void TutorialHandlersBox::DeInit() {
    DeInitTutorials();
    _handlers.clear();
}

}  // namespace Zadodir
