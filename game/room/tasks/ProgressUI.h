// A bar that shows how many of the room's tasks are done, and the gifts on the way. It is shown with some
// windows, such as the tasks window, and for a moment after each task.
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
    // Where the box starts its flight into the reward window.
    Engine::Ref<Engine::Object> AnimationStartPoint;
    std::vector<GiftBoxPositionInfo> BoxInfos;

    void Show(int32_t rewardIndex, const std::function<void()>& clickAction);
    void Hide();

    static void Describe(Engine::Fields<TaskRewardView>& f);
};

class TaskRewardsView final : public Engine::Component {
public:
    Engine::Ref<RewardHintsHolder> HintsHolder;
    Engine::Ref<TaskRewardView> RewardViewTemplate;

    // The views with the names of their rewards, in the order of the config.
    const std::vector<std::pair<std::string, Engine::Ref<TaskRewardView>>>& RewardViews() const {
        return _views;
    }
    // Shows the last reward and its hint, and the next reward if `showNextReward` is set. Granted rewards are
    // not shown.
    void UpdateView(bool showNextReward);
    void HideHints(bool force);

    static void Describe(Engine::Fields<TaskRewardsView>& f);

private:
    Engine::Ref<TaskRewardView> ViewOf(const std::string& rewardName);

    std::vector<std::pair<std::string, Engine::Ref<TaskRewardView>>> _views;
};

// Marks the place on the bar at which the next dialog comes.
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
    Engine::Ref<Engine::Image> House;
    SoundId ProgressSound{"Progress_Up"};

    void Init() override;
    void Show(bool force) override;
    void Hide(bool force) override;
    // Resolves when the bar has reached the new share and begins to disappear.
    Engine::Promise<> ShowTemporarily();
    void ShowFromRewardWindow();

    static void Describe(Engine::Fields<ProgressUI>& f);

    void Destroyed() override;

private:
    float CompletedShare() const;
    void ShowWhose() const;
    bool HasRoomForHint() const;
    void ShowShare(float share);
    void UpdateOtherUiState(bool isBarShown);

    Engine::OwnedSequence _showSequence;
    std::optional<Engine::Promise<>> _left;  // the pending promise of `ShowTemporarily`
};

}  // namespace Zadodir
