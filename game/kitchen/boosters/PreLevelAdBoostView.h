// Offers a booster for a level in return for an advert, a few times a day.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/core/basics/LevelId.h"
#include "game/publisher/AdAllowance.h"

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;

class PreLevelAdBoostView final : public GameComponent {
public:
    static constexpr const char* GetBoostLocId = "Windows.StartLevelWindow.AdBoostGet";
    static constexpr const char* ReceivedBoostLocId = "Windows.StartLevelWindow.AdBoostGot";

    Engine::Ref<TextWrapper> BoostButtonText;
    Engine::Ref<ButtonWrapper> GetBoostButton;
    int32_t RandomAdBoostAdCount = 3;  // adverts per day

    void Setup(const LevelId& level, const Engine::Callback<>& onBoosterEarned);

    static void Describe(Engine::Fields<PreLevelAdBoostView>& f);

private:
    AdAllowance Adverts() const {
        return {AdKind::RandomAdBoost, RandomAdBoostAdCount, AdPlacementType::PreLevelBoost};
    }
    void RefreshView();
    void OnClick();
    void OnBoosterEarned(const LevelId& level);

    LevelId _level;
    bool _available = false, _received = false;
    Engine::Callback<> _onBoosterEarned;
};

}  // namespace Zadodir
