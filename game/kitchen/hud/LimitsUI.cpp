#include "game/kitchen/hud/LimitsUI.h"

#include "engine/object/Object.h"
#include "engine/ui/Image.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/hud/LevelLimitView.h"
#include "game/kitchen/level/KitchenLevelManager.h"

namespace Zadodir {

using Engine::Inactive;

void LimitView::Describe(Engine::Fields<LimitView>& f) {
    f.Value("type", &LimitView::Type).Required();
    f.Value("LimitBack", &LimitView::LimitBack);
}

void LimitView::SetActive(bool active) {
    if (!_limitImage) _limitImage = Owner().GetBelow<LevelLimitView>(Inactive::Include);
    if (_limitImage) _limitImage->SetupLimitSprite(Type, active);
    if (LimitBack) LimitBack->Owner().SetActive(active);
}

void LimitsUI::Setup() {
    auto level = KitchenLevelManager::Instance();
    size_t lit = 0;
    for (const Engine::Ref<LimitView>& limit : Owner().AllBelow<LimitView>(Inactive::Include)) {
        _limits[limit->Type] = limit;
        const bool counts = level && level->IsLevelLimitActive(limit->Type);
        limit->SetActive(counts);
        if (counts) limit->Owner().SetSiblingIndex(lit++);  // the level's own limits come first
    }
}

Engine::Ref<LimitView> LimitsUI::GetLimitView(LevelLimitType type) const {
    auto found = _limits.find(type);
    return found == _limits.end() ? Engine::Ref<LimitView>() : found->second;
}

}  // namespace Zadodir
