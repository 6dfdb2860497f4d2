#include "game/meta/upgrades/windows/UpgradesPuzzle.h"

#include "engine/graphics/Sprite.h"
#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/windows/PuzzleEffects.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;
using Engine::Vec3;
using Tarvik::EventManager;

static bool IsReadyToTurn(const UpgradeManager& upgrades, const std::string& upgradeName) {
    return upgrades.IsMaxUpgradeLevel(upgradeName) && upgrades.CanShowPuzzleChunk(upgradeName);
}

// ---- The animation of a piece that can be turned -----------------------------------------------------

void UpgradePuzzleChunkCompleteAnimation::Describe(Engine::Fields<UpgradePuzzleChunkCompleteAnimation>& f) {
    f.Base<UpgradeStateChangeAnimation>();
}

bool UpgradePuzzleChunkCompleteAnimation::CanShowAnimation() const {
    return UpgradeManager::Instance() && UpgradeInfo &&
           IsReadyToTurn(*UpgradeManager::Instance(), UpgradeInfo->Name);
}

bool UpgradePuzzleChunkCompleteAnimation::TryPlayClickAnimation() {
    if (!Owner().IsActiveSelf()) return false;
    AnimationWrapper->SetupAnimation("upgrade_activated", false);
    AnimationWrapper->RewindToStartFrame();
    return true;
}

// ---- A piece -----------------------------------------------------------------------------------------

void UpgradePuzzleChunk::Describe(Engine::Fields<UpgradePuzzleChunk>& f) {
    PARTS(f, ChunkImage, UpgradeImage, UpgradeImageBack, UpgradePortionsView, LevelIndicator, LockView,
          StateChangeAnimation, CompleteAnimation, CanvasGroup, Button);
    f.Value("default_back", &UpgradePuzzleChunk::DefaultBack);
    f.Value("selected_back", &UpgradePuzzleChunk::SelectedBack);
    f.Value("turn_sound", &UpgradePuzzleChunk::TurnSound);
}

void UpgradePuzzleChunk::Init(Ref<Engine::Image> puzzleFullImage, const UpgradeManager::Info& info,
                              Engine::Callback<> completeAnimationAction) {
    ChunkImage->SetupFullImage(puzzleFullImage);
    _upgradeInfo = info;
    if (!info) {
        ChunkImage->Image->SetColor(UpgradeImage->Color().WithAlpha(0));
        for (Ref<Engine::Component> part : std::initializer_list<Ref<Engine::Component>>{
                 UpgradeImage, UpgradeImageBack, UpgradePortionsView, LevelIndicator, LockView,
                 StateChangeAnimation, CompleteAnimation})
            SetActive(part, false);
        return;
    }
    _completeAnimationAction = std::move(completeAnimationAction);
    _isUpgradeAnimationStarted = false;
    CompleteAnimation->SetupCompleteAction({});
    SetActive(ChunkImage, false);
    SetActive(UpgradePortionsView, false);
    SetActive(LevelIndicator, false);
    ShowPreview(nullptr);
    ResetTransform();
    Button->RemoveAllAndAddListener({this, &UpgradePuzzleChunk::OnClick});
    LockView->Init(info);
    if (LockView->LockTapButton != Button)
        LockView->LockTapButton->AddListener({this, &UpgradePuzzleChunk::OnClick});
    StateChangeAnimation->Init(info);
    CompleteAnimation->Init(info);
    UpdateBackSprite();
}

void UpgradePuzzleChunk::ShowChunk() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades || !upgrades->IsUpgradeOpened(_upgradeInfo)) return;
    LockView->TryPlayOpeningAnimation();
    const std::string name = _upgradeInfo->Name;
    if (upgrades->IsMaxUpgradeLevel(name) && !upgrades->CanShowPuzzleChunk(name)) return SetupChunkImage();

    Ref<UpgradePuzzleChunk> self = this;
    auto show = [self, name](const UpgradeManager::Sprite& sprite) {
        Ref<UpgradeManager> present = UpgradeManager::Instance();
        // The piece may have been turned while the picture was loading.
        if (!self || !present || self->_isUpgradeAnimationStarted) return;
        self->SetupUpgradeImage();
        if (!self->StateChangeAnimation->CanShowAnimation()) {
            self->ShowPreview(sprite);
            return self->ShowInvitation();
        }
        auto change = [self, sprite](const UpgradeManager::Sprite& previous) {
            if (!self) return;
            self->ShowPreview(previous);
            self->StateChangeAnimation->SetupCompleteAction(
                {self.Get(), [self, sprite] { self->ShowPreview(sprite); }});
            self->StateChangeAnimation->SetupCompleteAnimationAction(
                {self.Get(), &UpgradePuzzleChunk::ShowInvitation});
            self->StateChangeAnimation->TryPlayAnimation(false);
        };
        present->GetPreviousPreviewAsync(name).Then(change);
    };
    upgrades->GetPreviewAsync(name).Then(show);
}

void UpgradePuzzleChunk::ShowPreview(const UpgradeManager::Sprite& sprite) {
    UpgradeImage->SetupSprite(sprite);
    if (auto image = UpgradeImage->Image()) image->SetEnabled(sprite != nullptr);
}

void UpgradePuzzleChunk::SetupChunkImage() {
    ChunkImage->SetupImage();
    SetActive(ChunkImage, true);
    SetActive(UpgradeImage, false);
    SetActive(UpgradeImageBack, false);
    SetActive(UpgradePortionsView, false);
    SetActive(LevelIndicator, false);
}

void UpgradePuzzleChunk::SetupUpgradeImage() {
    SetActive(ChunkImage, false);
    SetActive(UpgradeImage, true);
    SetActive(UpgradeImageBack, true);
    UpgradePortionsView->Setup(_upgradeInfo);
    LevelIndicator->Setup(_upgradeInfo);
    UpdateBackSprite();
}

void UpgradePuzzleChunk::UpdateBackSprite() {
    const bool isMax =
        UpgradeManager::Instance() && UpgradeManager::Instance()->IsMaxUpgradeLevel(_upgradeInfo->Name);
    UpgradeImageBack->SetupSprite(isMax ? SelectedBack : DefaultBack);
}

void UpgradePuzzleChunk::OnClick() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades || !_upgradeInfo || _isUpgradeAnimationStarted) return;
    const bool isReady =
        upgrades->IsUpgradeOpened(_upgradeInfo) && IsReadyToTurn(*upgrades, _upgradeInfo->Name);
    if (isReady) {
        UpdateBackSprite();
        _isUpgradeAnimationStarted = true;
        CompleteAnimation->SetupCompleteAction({this, &UpgradePuzzleChunk::PlayCompleteAnimation});
        if (!CompleteAnimation->TryPlayClickAnimation()) {
            CompleteAnimation->SetupCompleteAction({});
            PlayCompleteAnimation();
        }
    }
    EventManager::Fire(Upgrade_PuzzleChunkClick{_upgradeInfo, isReady});
}

// ---- Turning a piece

static Engine::Tween TurnAside(Object& object, float degrees) {
    return Engine::TweenTo(Ref<Object>(&object), &Object::LocalRotation, &Object::SetLocalRotation,
                           Vec3{0, degrees, 0}, 0.3f)
        .Ease(Engine::Ease::Linear);
}

static void Mirror(Object& object, bool mirrored) {
    const Vec3 scale = object.LocalScale();
    object.SetLocalScale({mirrored ? -std::abs(scale.X) : std::abs(scale.X), scale.Y, scale.Z});
}

void UpgradePuzzleChunk::PlayCompleteAnimation() {
    StateChangeAnimation->Hide();
    auto prepare = [this] {
        ChunkImage->SetupImage();
        SoundHelper::PlaySound(TurnSound);
    };
    TweenHelper::ReplaceSequence(this, _seq)
        .Call({this, prepare})
        .Append(TurnAside(Owner(), 90))
        .Call({this, &UpgradePuzzleChunk::TurnHalf})
        .Append(TurnAside(Owner(), 180))
        .Call({this, &UpgradePuzzleChunk::EndTurn});
    _isTurning = true;
    if (Ref<UpgradeManager> upgrades = UpgradeManager::Instance())
        upgrades->AddShown(UpgradeMark::PuzzleChunk, _upgradeInfo->Name);
    UpdateBackSprite();
}

void UpgradePuzzleChunk::TurnHalf() {
    SetupChunkImage();
    Mirror(ChunkImage->Owner(), true);  // mirrored, because the turned piece shows its back
}

void UpgradePuzzleChunk::EndTurn() {
    ResetTransform();
    _isTurning = false;
    _completeAnimationAction();
}

void UpgradePuzzleChunk::ResetTransform() {
    Owner().SetLocalRotation({});
    Mirror(ChunkImage->Owner(), false);
    Mirror(UpgradeImage->Owner(), false);
}

void UpgradePuzzleChunk::PlayEmptyChunkAnimation(const Engine::Sequence& seq) {
    SetActive(ChunkImage, true);
    ChunkImage->SetupImage();
    seq.Insert(0.05f, Engine::FadeTo(ChunkImage->Image, 1, 0.4f));
}

// ---- The puzzle --------------------------------------------------------------------------------------

void UpgradesPuzzle::Describe(Engine::Fields<UpgradesPuzzle>& f) {
    PARTS(f, PuzzleTitle, PuzzleBack, FullImage, WritingsImage, RevealFullImage, ParticleEffect,
          RevealWritingsImage);
    f.Value("image_sound", &UpgradesPuzzle::RevealFullImageSound);
    f.Value("writings_sound", &UpgradesPuzzle::RevealWritingsSound);
    f.Value("stamp_sound", &UpgradesPuzzle::EmojiAppearSound);
    f.List("stamps", &UpgradesPuzzle::EmojiAnimations);
    f.Value("lines", &UpgradesPuzzle::Lines);
}

bool UpgradesPuzzle::IsValid() const {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    return upgrades && !upgrades->RestaurantName().empty() &&
           Owner().Name().starts_with(upgrades->RestaurantName());
}

void UpgradesPuzzle::Init() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    UpgradeManager::Infos list = upgrades->GetUpgradesInfo();
    std::ranges::stable_sort(list, {}, &UpgradeInfo::OpenLevel);
    Chunks = Owner().AllBelow<UpgradePuzzleChunk>(Engine::Inactive::Include);
    while (Chunks.size() < list.size()) {
        const Ref<Object> first = &Chunks[0]->Owner();
        Chunks.push_back(first->Copy(first->Parent())->Get<UpgradePuzzleChunk>());
        Chunks.back()->Owner().SetName("Chunk" + std::to_string(Chunks.size()));
    }
    Arrange();
    for (size_t i = 0; i < Chunks.size(); ++i)
        Chunks[i]->Init(FullImage, i < list.size() ? list[i] : nullptr,
                        {this, &UpgradesPuzzle::TryCompleteChunksAnimation});
}

// The pieces fill all lines, of which some may have one piece more than others, and narrower ones.
void UpgradesPuzzle::Arrange() {
    const auto count = static_cast<int32_t>(Chunks.size());
    const float height = 1.f / static_cast<float>(Lines);
    for (int32_t line = 0; line < Lines; ++line) {
        const int32_t first = count * line / Lines, end = count * (line + 1) / Lines;
        const float width = 1.f / static_cast<float>(end - first);
        for (int32_t i = first; i < end; ++i) {
            const Engine::Vec2 corner{width * static_cast<float>(i - first),
                                      1 - height * static_cast<float>(line + 1)};
            Chunks[static_cast<size_t>(i)]->Owner().SetAnchors(
                {.Min = corner, .Max = corner + Engine::Vec2{width, height}});
        }
    }
}

void UpgradesPuzzle::ShowPuzzle() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    const bool isFull = upgrades->IsAllPuzzleChunksWasShown();
    for (const Ref<UpgradePuzzleChunk>& chunk : Chunks) SetActive(chunk, !isFull);
    PuzzleBack->SetEnabled(!isFull);
    SetActive(PuzzleTitle, !isFull);
    SetActive(FullImage, isFull);
    SetActive(WritingsImage, isFull);
    if (!isFull) {
        for (const Ref<UpgradePuzzleChunk>& chunk : Chunks) chunk->ShowChunk();
        return;
    }
    TweenHelper::ResetSequence(_seq);
    Reward();  // does nothing if the player has the reward already
}

bool UpgradesPuzzle::IsPlayingAnimation() const {
    return std::ranges::any_of(
        Chunks, [](const Ref<UpgradePuzzleChunk>& chunk) { return chunk->IsPlayingAnimation(); });
}

void UpgradesPuzzle::TryCompleteChunksAnimation() {
    if (IsPlayingAnimation()) return;
    TryPlayShowFullImageAnimation();
    EventManager::Fire(Upgrade_CompleteChunksAnimation{});
}

void UpgradesPuzzle::TryPlayShowFullImageAnimation() {
    if (!UpgradeManager::Instance() || !UpgradeManager::Instance()->IsAllPuzzleChunksWasShown()) return;
    if (!Owner().IsActive()) return Reward();  // the puzzle isn't visible any more
    TweenHelper::ReplaceSequence(this, _seq);
    for (const Ref<UpgradePuzzleChunk>& chunk : Chunks)
        if (!chunk->Upgrade()) chunk->PlayEmptyChunkAnimation(_seq);
    _seq.Call({this, &UpgradesPuzzle::RevealImage})
        .Append(Engine::FadeTo(Ref<Engine::Graphic>(PuzzleBack), 0, 0.5f))
        .Join(Engine::FadeTo(Ref<Engine::Graphic>(PuzzleTitle->Text()), 0, 0.5f))
        .Wait(RevealFullImage->Duration - 0.5f + 0.1f - 0.3f);
    const float end = _seq.Duration();
    _seq.Call({this, &UpgradesPuzzle::RevealWritings}).Wait(RevealWritingsImage->Duration);
    for (const Ref<PuzzleEmojiAppearAnimation>& stamp : EmojiAnimations)
        _seq.Wait(0.1f)
            .Call({this, [this] { SoundHelper::PlaySound(EmojiAppearSound); }})
            .Append(stamp->GetAnimation());
    _seq.Wait(0.5f).Call({this, &UpgradesPuzzle::Reward});
    for (const Ref<UpgradePuzzleChunk>& chunk : Chunks)
        _seq.Insert(end, Engine::FadeTo(chunk->CanvasGroup, 0, 0.25f));
}

void UpgradesPuzzle::RevealImage() {
    SetActive(FullImage, true);
    ParticleEffect->StartEffect();
    RevealFullImage->ShowAppearAnimation();
    SoundHelper::PlaySound(RevealFullImageSound);
}

void UpgradesPuzzle::RevealWritings() {
    SetActive(WritingsImage, true);
    RevealWritingsImage->ShowAppearAnimation();
    SoundHelper::PlaySound(RevealWritingsSound);
}

void UpgradesPuzzle::Reward() {
    if (Ref<UpgradeManager> upgrades = UpgradeManager::Instance()) upgrades->TryShowPuzzleRewardWindow();
}

void UpgradesPuzzle::Disabled() {
    TweenHelper::ResetSequence(_seq, Engine::Callbacks::Run);
}

// ---- The tab -----------------------------------------------------------------------------------------

void UpgradesPuzzleTab::Describe(Engine::Fields<UpgradesPuzzleTab>& f) {
    f.Base<BaseTab>();
    PARTS(f, Attention);
}

void UpgradesPuzzleTab::Select(bool force) {
    if (Selected && !force) return;
    BaseTab::Select(force);
    EventManager::Fire(Upgrade_PuzzleTabSelected{force});
}

void UpgradesPuzzleTab::UpdatePuzzleAttention() {
    Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    Attention->SetActive(
        std::ranges::any_of(upgrades->GetUpgradesInfo(), [&](const UpgradeManager::Info& upgrade) {
            return upgrades->IsUpgradeOpened(upgrade) && IsReadyToTurn(*upgrades, upgrade->Name);
        }));
}

}  // namespace Zadodir
