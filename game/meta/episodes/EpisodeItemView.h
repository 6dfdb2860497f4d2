// A restaurant in the list of restaurants, with its picture and a badge for its status.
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

// The badge for a restaurant's status.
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

    Tarvik::EventBus<Engine::Ref<EpisodeItemView>> OnShown;  // fired when the item has faded in

    Engine::Ref<Engine::Image> BackImage, CharacterImage;
    // The backgrounds behind the restaurant's picture.
    std::shared_ptr<const Engine::Sprite> LockedSprite, BaseSprite, SelectedSprite;
    std::shared_ptr<const Engine::Sprite> DefaultSprite;  // used if a restaurant's picture is missing
    Engine::Ref<Zadodir::EpisodeStatuses> EpisodeStatuses;
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    Engine::Ref<Engine::Object> AttentionIndicator;
    Engine::Ref<Engine::Object> Sun;  // shown behind the active restaurant

    std::string EpisodeName;
    Zadodir::EpisodeStatus EpisodeStatus = Zadodir::EpisodeStatus::Unknown;

    // The item stays hidden while its picture is being loaded.
    void Setup(const std::string& episodeName, Zadodir::EpisodeStatus status);
    void DeInit();
    void Select(bool force);  // fires `EpisodeItem_Select`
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

    Engine::OwnedSequence _fadeTween;
};

}  // namespace Zadodir
