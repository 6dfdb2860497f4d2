// A picture in pieces. When an upgrade has its last level, a tap turns its piece over. When the pieces of all
// upgrades are turned, the player gets a reward.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/sound/SoundId.h"
#include "game/meta/upgrades/windows/UpgradeViews.h"
#include "game/ui/controls/BaseTab.h"

namespace Zadodir {

class ButtonWrapper;
class ImageWrapper;
class ParticleAssemblePuzzleEffect;
class PartialImage;
class PuzzleEmojiAppearAnimation;
class PuzzleImageRevealAnimation;

// Shown on a piece that can be turned over.
class UpgradePuzzleChunkCompleteAnimation final : public UpgradeStateChangeAnimation {
public:
    bool CanShowAnimation() const override;
    bool TryPlayClickAnimation();  // false if the animation isn't shown

    static void Describe(Engine::Fields<UpgradePuzzleChunkCompleteAnimation>& f);

    void Step() override { RunActionAfter(0.7f); }
};

class UpgradePuzzleChunk final : public Engine::Component {
public:
    Engine::Ref<PartialImage> ChunkImage;
    Engine::Ref<ImageWrapper> UpgradeImage, UpgradeImageBack;
    // `SelectedBack`: when the upgrade has its last level
    std::shared_ptr<const Engine::Sprite> DefaultBack, SelectedBack;
    Engine::Ref<Zadodir::UpgradePortionsView> UpgradePortionsView;
    Engine::Ref<UpgradeLevelIndicator> LevelIndicator;  // how much is missing until the piece can be turned
    Engine::Ref<UpgradeLockView> LockView;
    Engine::Ref<UpgradeStateChangeAnimation> StateChangeAnimation;
    Engine::Ref<UpgradePuzzleChunkCompleteAnimation> CompleteAnimation;
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    Engine::Ref<ButtonWrapper> Button;
    SoundId TurnSound{"Card_Turn"};

    // Without `info`, the piece stays empty until the pieces of all upgrades are turned.
    void Init(Engine::Ref<Engine::Image> puzzleFullImage, const UpgradeManager::Info& info,
              Engine::Callback<> completeAnimationAction);
    void ShowChunk();
    void OnClick();
    void PlayEmptyChunkAnimation(const Engine::Sequence& seq);
    void PlayCompleteAnimation();
    void SetupChunkImage();
    void SetupUpgradeImage();
    void UpdateBackSprite();
    void ResetTransform();
    const UpgradeManager::Info& Upgrade() const { return _upgradeInfo; }  // null for an empty piece
    bool IsPlayingAnimation() const { return _isTurning; }

    static void Describe(Engine::Fields<UpgradePuzzleChunk>& f);

private:
    void ShowPreview(const UpgradeManager::Sprite& sprite);
    void ShowInvitation() { CompleteAnimation->TryPlayAnimation(true); }
    void TurnHalf();
    void EndTurn();

    Engine::OwnedSequence _seq;
    UpgradeManager::Info _upgradeInfo;
    Engine::Callback<> _completeAnimationAction;
    bool _isUpgradeAnimationStarted = false;
    bool _isTurning = false;
};

class UpgradesPuzzle final : public Engine::Component {
public:
    std::vector<Engine::Ref<UpgradePuzzleChunk>> Chunks;  // all pieces, made by `Init`
    int32_t Lines = 1;
    Engine::Ref<TextWrapper> PuzzleTitle;
    Engine::Ref<Engine::Image> PuzzleBack, FullImage, WritingsImage;
    SoundId RevealFullImageSound{"Puzzle_Main"}, RevealWritingsSound{"Sign"}, EmojiAppearSound{"Stamp"};
    Engine::Ref<PuzzleImageRevealAnimation> RevealFullImage, RevealWritingsImage;
    Engine::Ref<ParticleAssemblePuzzleEffect> ParticleEffect;
    std::vector<Engine::Ref<PuzzleEmojiAppearAnimation>> EmojiAnimations;

    bool IsValid() const;  // true if the puzzle belongs to the scene's restaurant
    void Init();
    void ShowPuzzle();
    bool IsPlayingAnimation() const;
    void TryCompleteChunksAnimation();  // called when a piece has turned

    static void Describe(Engine::Fields<UpgradesPuzzle>& f);

    void Disabled() override;

private:
    void Arrange();
    void TryPlayShowFullImageAnimation();
    void RevealImage();
    void RevealWritings();
    void Reward();

    Engine::OwnedSequence _seq;
};

class UpgradesPuzzleTab final : public BaseTab {
public:
    Engine::Ref<Engine::Object> Attention;  // shown while a piece can be turned over

    void Select(bool force) override;
    void UpdatePuzzleAttention();

    static void Describe(Engine::Fields<UpgradesPuzzleTab>& f);
};

}  // namespace Zadodir
