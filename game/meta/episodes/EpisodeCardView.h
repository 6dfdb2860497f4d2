// The details of the restaurant that is selected in the list: its picture, description and staff.
#pragma once

#include "engine/core/Math.h"
#include "framework/events/Subscriptions.h"
#include "game/meta/episodes/EpisodeItemView.h"
#include "game/meta/vanity/VanityItemId.h"

namespace Engine {
class ScrollView;
class Text;
}  // namespace Engine

namespace Zadodir {

class PlayerAppearance;
class ScrollAreaMask;
class TextWrapper;
struct EpisodeItem_Select;

// The restaurant's description, which can be scrolled if it is too long.
class EpisodeMessageView final : public Engine::Component {
public:
    // `UpdateMessage` picks between these two text nodes: a completed restaurant has a description
    // of its own.
    static constexpr const char* DescriptionNodeName = "EpisodeDescription";
    static constexpr const char* CompletedNodeName = "CompletedDescription";

    Engine::Ref<Engine::ScrollView> ScrollRect;
    Engine::Ref<ScrollAreaMask> ScrollRectMask;
    Engine::Ref<Engine::Object> Viewport;
    Engine::Ref<Engine::Text> DescriptionText;

    void UpdateMessage(const std::string& episodeName, bool isCompleted);

    static void Describe(Engine::Fields<EpisodeMessageView>& f);

private:
    Engine::Task FitMessage();

    // The height that each fit starts from. It is empty until the first `UpdateMessage` and
    // doesn't change after that.
    std::optional<float> _initHeight;
    // The pending fit, kept so that a newer text can stop it.
    Engine::TaskHandle _waitForNextFrame;
};

// Shows one person of the restaurant's staff. `EpisodePairProfileView` shows two.
class EpisodeProfileView : public Engine::Component {
public:
    Engine::Ref<PlayerAppearance> AvatarView;
    Engine::Ref<TextWrapper> Name;

    void Setup(const VanityItemId& avatarId, const std::string& profileName, const std::string& episodeName);
    // Virtual, because the card treats one person and a pair alike through a reference to this
    // class.
    virtual void GreyOut(float amount);

    static void Describe(Engine::Fields<EpisodeProfileView>& f);
};

// The first person goes through the inherited `Setup` and the second through `SetupSecondProfile`,
// so a pair needs both calls.
class EpisodePairProfileView final : public EpisodeProfileView {
public:
    Engine::Ref<PlayerAppearance> SecondAvatar;
    Engine::Ref<TextWrapper> SecondName;

    void SetupSecondProfile(const VanityItemId& avatarId, const std::string& profileName,
                            const std::string& episodeName);
    void GreyOut(float amount) override;

    static void Describe(Engine::Fields<EpisodePairProfileView>& f);
};

// One card is refilled for each selection. Whatever the last restaurant left behind, such as a
// running fade or a visible staff view, has to be stopped or hidden before the new content comes.
class EpisodeCardView final : public Engine::Component {
public:
    // The placeholder takes a number: the profile format turns 0 into `Profile_0`, and the count
    // format puts a colour around the number.
    static constexpr const char *EpisodeNodeName = "EpisodeName", *ProfileNodeNameFormat = "Profile_{0}",
                                *EpisodesCountFormat = "<color=#277b9f>{0}</color>";
    static constexpr float LockEffectValue = 0.45f;  // the greyness of a locked restaurant's card

    Engine::Ref<Engine::Image> BackImage;
    std::shared_ptr<const Engine::Sprite> DefaultSprite;
    Engine::Ref<TextWrapper> EpisodeName, LockedDescriptionText;
    Engine::Color DefaultNameColor, LockedNameColor;
    Engine::Ref<Engine::Object> CompleteSign, LockedDescription;
    Engine::Ref<EpisodeProfileView> ProfileView;
    Engine::Ref<EpisodePairProfileView> PairProfileView;
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    Engine::Ref<EpisodeMessageView> MessageView;

    void Init();
    void DeInit();
    // Does nothing for a null item, or if the same item still stands for the restaurant on the
    // card. Call `Init` first to force a refill.
    void UpdateCard(Engine::Ref<EpisodeItemView> itemView);
    void RepeatWhyLocked();  // called when the player taps the button of a locked restaurant
    // Static, as it needs no card: the answer comes from the game state and the given name.
    static std::string LockedText(const std::string& episodeName);

    static void Describe(Engine::Fields<EpisodeCardView>& f);

private:
    void OnSelect(const EpisodeItem_Select& e);
    void UpdateCardImage();
    void UpdateCardText();
    void UpdateProfileView();
    void ShowProfiles(const std::vector<VanityItemId>& avatars);
    // Reads the selected item without a check, so it must not be called before `UpdateCard` has
    // stored one.
    float Greyness() const { return _episodeItemView->IsLockedView() ? LockEffectValue : 0; }
    void KillFadeAnimation();

    Engine::Ref<EpisodeItemView> _episodeItemView;  // the selected restaurant in the list
    // A copy of the name, because the item can be set up for another restaurant while the card
    // still points to it.
    std::string _shownEpisode;
    Engine::OwnedSequence _fadeTween;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
