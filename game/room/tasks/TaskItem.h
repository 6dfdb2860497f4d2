// A card of the tasks window, with a task and its price in stars.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Component.h"
#include "engine/tween/Tween.h"
#include "game/core/sound/SoundId.h"
#include "game/room/tasks/TaskManager.h"

namespace Engine {
class CanvasGroup;
}

namespace Zadodir {

class ButtonWrapper;
class ImageWrapper;
class LocaleText;
class TextWrapper;
class UiRewardCollectEffect;
class WindowController;

class TasksIconsHolder final : public Engine::DataAsset {
public:
    std::vector<std::shared_ptr<const Engine::Sprite>> Icons;

    std::shared_ptr<const Engine::Sprite> GetIcon(const TaskInfo& task) const;
    static void Describe(Engine::Fields<TasksIconsHolder>& f);
};

class TaskItem final : public Engine::Component {
public:
    using Info = TaskManager::Info;
    using PerformTask = std::function<void(const Engine::Ref<TaskItem>&)>;

    // `PerformTaskMaxButton` covers the whole card.
    Engine::Ref<ButtonWrapper> PerformTaskButton, PerformTaskMaxButton;
    Engine::Ref<ButtonWrapper> NotEnoughStarsButton;
    Engine::Ref<TextWrapper> PerformTaskText, NotEnoughStarsText;
    Engine::Ref<TextWrapper> StarsText;  // how many the player has, before `NotEnoughStarsText`
    Engine::Ref<UiRewardCollectEffect> CollectEffect;
    SoundId StarsCollectSound{"Star"};
    Engine::Ref<ImageWrapper> TaskImage;
    Engine::Ref<LocaleText> TaskNameLocale;
    Engine::Ref<Engine::Object> Checkmark;
    Engine::Ref<Engine::CanvasGroup> FadeGroup;
    float DelayBeforeAnimation = 0.8f, HideAnimDuration = 0.6f, MoveItemsDuration = 0.8f;

    void Setup(const Info& task, float layoutSpacing, Engine::Ref<WindowController> controller,
               const TasksIconsHolder& icons);
    void SetupCallbacks(const PerformTask& performTaskAction, const std::function<void()>& onLastTaskHidden);
    void SetInteractable(bool interactable);
    void ShowUICollectEffect();  // then closes the window and starts the task
    void DeInit();

    static void Describe(Engine::Fields<TaskItem>& f);

    void Disabled() override;

private:
    void SetupOpen();
    // Removes the card of a completed task, and closes the gap.
    void StartHidingAnimation(float layoutSpacing);
    void EndHiding();
    void OnPerform();
    void OnNotEnoughStars();
    static void SetUpImprovement(const Info& task);

    float _defaultWidth = 0;
    Engine::Ref<WindowController> _controller;
    Info _task;
    PerformTask _performTaskAction;
    std::function<void()> _onLastTaskHidden;
    Engine::OwnedSequence _hideSequence, _collectSequence;
};

}  // namespace Zadodir
