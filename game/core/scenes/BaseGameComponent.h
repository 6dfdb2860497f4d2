// Base of components that their scene's starter sets up.
#pragma once

#include "game/core/basics/GameComponent.h"

namespace Zadodir {

// T is the scene's starter, which calls Init of the enabled components, and then PostInit.
template <class T>
class BaseGameComponent : public GameComponent {
public:
    // Components with lower values are set up first, equal ones in the order in which they were enabled.
    virtual int RunOrder() const { return 0; }
    virtual void Init(T& starter) = 0;
    virtual void PostInit(T& starter) = 0;

    static const std::vector<Engine::Ref<BaseGameComponent>>& Instances() { return _instances; }

    void Enabled() override { _instances.push_back(this); }
    void Disabled() override { std::erase(_instances, Engine::Ref<BaseGameComponent>(this)); }

private:
    static inline std::vector<Engine::Ref<BaseGameComponent>> _instances;
};

}  // namespace Zadodir
