// The window in which upgrades are delivered. A bubble lists the running deliveries; due ones come in a box
// that opens with a tap.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/sound/SoundId.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/hud/HudInFront.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class CanvasGroup;
}

namespace Zadodir {

class FlyingRewardBehaviour;
class FlyingRewardTarget;
class HorizontalScrollSnap;
class ImageWrapper;
class PaginationCreator;
class TextWrapper;
class UiSkeletonWrapper;
class UpgradeDeliveryButtons;
class UpgradeDeliveryTimer;
struct Upgrade_DeliveryComplete;
struct Upgrade_DeliveryTimerComplete;

// The restaurant's deliveries that are running or due.
class DeliveryQueue {
public:
    using Info = UpgradeManager::Info;
    using Infos = UpgradeManager::Infos;
    static constexpr size_t MostInBox = 3;

    void Init(const UpgradeManager& upgrades);
    void FindDue(const UpgradeManager& upgrades);
    void AddDue(const Info& upgrade);  // does nothing if the upgrade is among the due ones already
    // Takes up to `MostInBox` due upgrades out of the queue.
    Infos TakeBox();
    void Clear();

    const Infos& Deliverable() const { return _deliverable; }
    bool IsExpected(const Info& upgrade) const;
    bool HasDue() const { return !_due.empty(); }

private:
    Infos _deliverable, _due;
};

// A page of the window's speech bubble, for one delivery.
class UpgradeDeliveryItem final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Title;
    Engine::Ref<ImageWrapper> UpgradeImage;  // may be absent
    Engine::Ref<UpgradeDeliveryTimer> Timer;
    Engine::Ref<Zadodir::UpgradeDeliveryButtons> UpgradeDeliveryButtons;

    void Setup(const UpgradeManager::Info& info);
    void DeInit();

    static void Describe(Engine::Fields<UpgradeDeliveryItem>& f);
};

// An upgrade from the opened box.
class UpgradeDeliveredItem final : public Engine::Component {
public:
    Engine::Ref<ImageWrapper> BackImage, UpgradeImage;
    Engine::Ref<UiSkeletonWrapper> GlowAnimation;
    Engine::Ref<TextWrapper> News;  // what the new level improves; may be absent
    Engine::Ref<Zadodir::FlyingRewardBehaviour> FlyingRewardBehaviour;

    void Setup(const UpgradeManager::Info& info);
    Engine::Sequence GetFlyingAnimation(Engine::Ref<FlyingRewardTarget> goal);

    static void Describe(Engine::Fields<UpgradeDeliveredItem>& f);

private:
    Engine::OwnedSequence _flyingSequence;
};

class UpgradesDeliveryWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::CanvasGroup> BubbleGroup;
    Engine::Ref<Zadodir::HorizontalScrollSnap> HorizontalScrollSnap;
    Engine::Ref<Zadodir::PaginationCreator> PaginationCreator;
    Engine::Ref<UpgradeDeliveryItem> UpgradeItemPrefab;
    Engine::Ref<Engine::Object> DeliveredItemsRoot;
    Engine::Ref<UpgradeDeliveredItem> DeliveredItemPrefab;
    // The character, and the drone with the box.
    Engine::Ref<UiSkeletonWrapper> CharacterAnimation, DeliveryAnimation;
    std::string StartAnimation = "start", IdleAnimation = "idle", ClickAnimation = "click";
    Engine::Ref<Engine::Object> HelpView;  // a hint where to tap, shown after a while
    Engine::Ref<Engine::Object> Says;      // a text about the box, shown until it is opened; may be absent

    SoundId DroneSound, BoxPreDropSound, BoxDropSound, BoxOpenSound, ItemAppearSound;
    // In seconds. The start times count from the tap that opens the box.
    float DroneSoundStartFadeTime = 0, DroneSoundFadeDuration = 0;
    float BoxPreDropStartTime = 0, BoxDropStartTime = 0, BoxOpenStartTime = 0;

    void Init() override;
    void DeInit() override;
    void UpdateUiState(bool isShown) override;  // keeps the coins and gems visible

    static void Describe(Engine::Fields<UpgradesDeliveryWindow>& f);

    void Step() override;

private:
    void RemoveItems();
    void ResetDrone();
    void PlayBoth(const std::string& animation);
    Engine::Sequence FadeBubble(float alpha);

    void ShowUpgradesBubble();
    void PlayDeliveryAnimation();
    void PlayStart();
    void PlayIdle();
    void PlayClick();
    void PlayBoxSounds();
    void ShowDeliveredItems();
    void PlayCollectAnimation();
    Engine::Task AwaitEndOfTaps();
    void OnCollected();

    Engine::Task ShowHelp();
    void HideHelp();
    void OnTap();
    void OnDeliveryTimerComplete(const Upgrade_DeliveryTimerComplete& e);
    void OnDeliveryComplete(const Upgrade_DeliveryComplete& e);

    DeliveryQueue _queue;
    HudInFront _hudInFront;
    bool _deliveryAnimationsPlaying = false;
    std::vector<Engine::Ref<UpgradeDeliveryItem>> _upgradeItems;
    std::vector<Engine::Ref<UpgradeDeliveredItem>> _deliveredItems;
    Engine::Sequence _bubbleSequence, _playBoxSoundsSequence, _showDeliveredItemsSequence,
        _collectItemsSequence;
    Engine::TaskHandle _help, _rest;
    bool _isHurried = false;  // by a tap, since the upgrades began to fly
};

}  // namespace Zadodir
