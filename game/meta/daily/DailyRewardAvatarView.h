// The player's avatar in the window for daily rewards, with the crown of the month.
#pragma once

#include "engine/core/Math.h"
#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/sound/SoundId.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class PlayerAppearance;
class UiSkeletonWrapper;

class DailyRewardAvatarView final : public GameComponent {
public:
    static constexpr float BackColorChangeDuration = 0.5f;

    Engine::Ref<Engine::Image> AvatarBack;
    Engine::Ref<PlayerAppearance> Player;
    Engine::Ref<UiSkeletonWrapper> CrownAnimation;
    std::vector<Engine::Color> BackColors;  // the first one for no crown, then one for each crown
    SoundId ShowCrownOnPlayerSound{"Crown_Appear"};

    void SetupCrown(int32_t level);
    // Gives the player the next crown, and animates that.
    void AdvanceCrownLevel(float timeScaleMultiplier, Engine::Callback<> onComplete);
    void SetTimeScale(float multiplier);
    void SetPaused(bool paused);
    void DeInit();

    static void Describe(Engine::Fields<DailyRewardAvatarView>& f);

private:
    void PlayCrown(int32_t level);
    void OnCrownShown();
    Engine::Color BackColor(int32_t level) const;

    Engine::Callback<> _onComplete;
    Engine::OwnedSequence _sequence;
    float _timeScaleMultiplier = 1;
    int32_t _level = -1;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
