// A point of the month with a reward and a crown. Until the reward is claimed, a tap shows its content.
#pragma once

#include "engine/data/Enum.h"
#include "engine/object/Component.h"
#include "framework/events/Subscriptions.h"
#include "game/core/sound/SoundId.h"
#include "game/meta/rewards/RewardsController.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class RewardHint;
class TextWrapper;
struct Window_Show;

NAMED_ENUM(CheckpointState, Box = 0, Crown = 1, Checkmark = 2)

struct CheckpointViewInfo {
    CheckpointState State = CheckpointState::Box;
    Engine::Ref<Engine::Object> View;

    static void Describe(Engine::Fields<CheckpointViewInfo>& f);
};

class CheckpointBoxView final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> Image;
    std::vector<std::shared_ptr<const Engine::Sprite>> Sprites;

    void Setup(int32_t index);

    static void Describe(Engine::Fields<CheckpointBoxView>& f);
};

class MonthRewardCheckpoint final : public Engine::Component {
public:
    static constexpr float SkeletalAnimationsTimeScale = 1.3f;

    Engine::Ref<ButtonWrapper> ShowButton;
    Engine::Ref<RewardHint> PopupView;
    Engine::Ref<TextWrapper> Day;
    std::vector<CheckpointViewInfo> ViewsInfo;
    SoundId HideCrownSound{"Crown_Disappear"};

    void Setup(CheckpointState state, int32_t index, bool afterReward, int32_t openedRewardIndex);
    void ShowDay(int32_t day);
    void SetupRewards(const RewardsController::Items& rewards);
    void HideRewards();  // without an animation
    void DeInit();

    void HideCrown(float timeScaleMultiplier, Engine::Callback<> onHidden);
    void SetTimeScale(float multiplier);

    template <class T>
    Engine::Ref<T> GetView(CheckpointState state) const {
        for (const CheckpointViewInfo& info : ViewsInfo)
            if (info.State == state && info.View) return info.View->Get<T>();
        return nullptr;
    }

    static void Describe(Engine::Fields<MonthRewardCheckpoint>& f);

    void Step() override;
    void Destroyed() override { DeInit(); }

private:
    void ToggleRewards();
    void OnWindow(const Window_Show& e);

    std::string _crownHideAnimation;
    bool _canShowCheckmarkAnimation = false;
    bool _wasHintShown = false;  // the hint was visible when the touch began
    Engine::Callback<> _onCrownHidden;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
