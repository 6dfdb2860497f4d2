// How much of the room is done, with the gifts that wait on the way. It comes for a moment when something is done.
#pragma once

#include "engine/time/Promise.h"
#include "game/core/sound/SoundId.h"
#include "game/room/tasks/TaskManager.h"
#include "game/ui/hud/BaseUI.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class ImageWrapper;
class RewardHintsHolder;
class TextWrapper;

// Puts something on the bar, as far along as it stands for.
void PlaceOnBar(Engine::Object& icon, float share);

struct GiftBoxPositionInfo {
    GiftBoxType Type{};
    std::shared_ptr<const Engine::Sprite> BoxSprite;
    Engine::Vec2 Offset;

    static void Describe(Engine::Fields<GiftBoxPositionInfo>& f);
};

class TaskRewardView final : public Engine::Component {
public:
    Engine::Ref<ImageWrapper> BoxImage;
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::Object> AnimationStartPoint;  // where the box begins its way into the window
    std::vector<GiftBoxPositionInfo> BoxInfos;

    void Show(int32_t rewardIndex, const std::function<void()>& clickAction);
    void Hide();

    static void Describe(Engine::Fields<TaskRewardView>& f);
};

class TaskRewardsView final : public Engine::Component {
public:
    Engine::Ref<RewardHintsHolder> HintsHolder;
    Engine::Ref<TaskRewardView> RewardViewTemplate;

    // By the names of the rewards, in the order of the config.
    const std::vector<std::pair<std::string, Engine::Ref<TaskRewardView>>>& RewardViews() const {
        return _views;
    }
    void UpdateView(bool showNextReward);  // and the last one in any case
    void HideHints(bool force);

    static void Describe(Engine::Fields<TaskRewardsView>& f);

private:
    Engine::Ref<TaskRewardView> ViewOf(const std::string& rewardName);

    std::vector<std::pair<std::string, Engine::Ref<TaskRewardView>>> _views;
};

// Marks on the bar where somebody has something to say.
class DialogIconsView final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> Icon;

    void UpdateView();

    static void Describe(Engine::Fields<DialogIconsView>& f);
};

class ProgressUI final : public BaseUI {
public:
    Engine::Ref<Engine::Image> ProgressFill;
    Engine::Ref<Zadodir::TaskRewardsView> TaskRewardsView;
    Engine::Ref<Zadodir::DialogIconsView> DialogIconsView;
    Engine::Ref<TextWrapper> ProgressText, Restaurant;
    Engine::Ref<Engine::Image> House;  // may be absent, as may its name
    SoundId ProgressSound{"Progress_Up"};

    void Init() override;
    void Show(bool force) override;
    void Hide(bool force) override;
    Engine::Promise<> ShowTemporarily();  // resolved when it has filled up and left
    void ShowFromRewardWindow();

    static void Describe(Engine::Fields<ProgressUI>& f);

    void Destroyed() override;

private:
    float CompletedShare() const;
    void ShowWhose() const;
    bool HasRoomForHint() const;
    void ShowShare(float share);
    void UpdateOtherUiState(bool isBarShown);

    Engine::Sequence _showSequence;
    std::optional<Engine::Promise<>> _left;  // while it is there for a moment
};

}  // namespace Zadodir
