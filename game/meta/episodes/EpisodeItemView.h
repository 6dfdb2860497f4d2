// A restaurant in the list of all: its picture, and a badge that says what may be done with it.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/EventBus.h"
#include "game/meta/episodes/EpisodeTypes.h"

namespace Engine {
class CanvasGroup;
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;

// The badge.
class EpisodeStatuses final : public Engine::Component {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    Engine::Ref<Engine::Object> ItemHolder;
    Engine::Ref<Engine::Image> BackImage, IconImage;
    Sprite SelectedBackSprite, ActiveBackSprite, LockedBackSprite;
    Sprite SelectedSprite, SelectedLockedSprite, LockedSprite, CompleteSprite;

    void UpdateStatusIcons(EpisodeStatus status, bool select);

    static void Describe(Engine::Fields<EpisodeStatuses>& f);
};

class EpisodeItemView final : public Engine::Component {
public:
    static constexpr float FadeItemsDuration = 0.5f;

    Tarvik::EventBus<Engine::Ref<EpisodeItemView>> OnShown;  // it has faded in

    Engine::Ref<Engine::Image> BackImage, CharacterImage;
    std::shared_ptr<const Engine::Sprite> LockedSprite, BaseSprite, SelectedSprite;  // behind everything
    std::shared_ptr<const Engine::Sprite> DefaultSprite;  // for a picture that is missing
    Engine::Ref<Zadodir::EpisodeStatuses> EpisodeStatuses;
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    Engine::Ref<Engine::Object> AttentionIndicator;
    Engine::Ref<Engine::Object> Sun;  // behind the one that is open

    std::string EpisodeName;
    Zadodir::EpisodeStatus EpisodeStatus = Zadodir::EpisodeStatus::Unknown;

    // It comes with its picture.
    void Setup(const std::string& episodeName, Zadodir::EpisodeStatus status);
    void DeInit();
    void Select(bool force);  // tells with EpisodeItem_Select
    void Unselect();
    void UpdateAttention();

    bool IsShown() const;
    bool IsLockedView() const;
    bool IsAttention() const;

    static void Describe(Engine::Fields<EpisodeItemView>& f);

private:
    void OnClick() { Select(false); }
    void ShowPicture(const std::shared_ptr<const Engine::Sprite>& picture);
    void PlayFadeAnimation();
    void KillFadeAnimation();
    void FireShown() { OnShown.Fire(this); }

    Engine::Sequence _fadeTween;
};

}  // namespace Zadodir
