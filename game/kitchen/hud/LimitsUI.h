// A row with an icon for each kind of limit, such as "no burnt food". Those of the present level are lit up.
#pragma once

#include <map>

#include "engine/object/Component.h"
#include "game/core/basics/KitchenTypes.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class LevelLimitView;

class LimitView final : public Engine::Component {
public:
    LevelLimitType Type = LevelLimitType::Unknown;
    Engine::Ref<Engine::Image> LimitBack;

    void SetActive(bool active);

    static void Describe(Engine::Fields<LimitView>& f);

private:
    Engine::Ref<LevelLimitView> _limitImage;
};

class LimitsUI final : public Engine::Component {
public:
    void Setup();
    Engine::Ref<LimitView> GetLimitView(LevelLimitType type) const;

private:
    std::map<LevelLimitType, Engine::Ref<LimitView>> _limits;
};

}  // namespace Zadodir
