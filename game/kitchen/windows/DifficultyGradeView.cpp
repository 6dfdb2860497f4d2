#include "game/kitchen/windows/DifficultyGradeView.h"

#include "engine/object/Object.h"
#include "engine/ui/Image.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

template <class T>
static T VariantFor(const std::vector<T>& variants, DifficultyGrade grade) {
    auto found = std::ranges::find(variants, grade, &T::DifficultyGrade);
    return found == variants.end() ? T() : *found;
}

void BaseDifficultyGradeView::Setup(const LevelInfo& levelInfo) {
    Setup(levelInfo.DifficultyGrade);
}

// ---- DifficultyGradeView

void DifficultyGradeSprite::Describe(Engine::Fields<DifficultyGradeSprite>& f) {
    f.Value("grade", &DifficultyGradeSprite::DifficultyGrade);
    f.Value("sprite", &DifficultyGradeSprite::Sprite);
}

void DifficultyGradeView::Describe(Engine::Fields<DifficultyGradeView>& f) {
    PARTS(f, Image);
    f.List("variants", &DifficultyGradeView::Variants);
}

void DifficultyGradeView::Setup(DifficultyGrade difficultyGrade) {
    const auto variant = VariantFor(Variants, difficultyGrade);
    Image->SetSprite(variant.Sprite);
    Image->SetEnabled(variant.Sprite != nullptr);
}

// ---- DifficultyGradeAnimationView

void DifficultyGradeAnimation::Describe(Engine::Fields<DifficultyGradeAnimation>& f) {
    f.Value("grade", &DifficultyGradeAnimation::DifficultyGrade);
    f.Value("skin", &DifficultyGradeAnimation::SkinName);
    f.Value("animation", &DifficultyGradeAnimation::AnimationName);
}

void DifficultyGradeAnimationView::Describe(Engine::Fields<DifficultyGradeAnimationView>& f) {
    PARTS(f, SkeletonGraphicsWrapper);
    f.List("variants", &DifficultyGradeAnimationView::Variants);
}

void DifficultyGradeAnimationView::Setup(DifficultyGrade difficultyGrade) {
    const auto variant = VariantFor(CurrentVariants(), difficultyGrade);
    const bool isSeen = !variant.SkinName.empty() || !variant.AnimationName.empty();
    Owner().SetActive(isSeen);
    if (!isSeen) return;
    if (!variant.SkinName.empty()) SkeletonGraphicsWrapper->SetupSkin(variant.SkinName);
    if (!variant.AnimationName.empty()) SkeletonGraphicsWrapper->SetupAnimation(variant.AnimationName, true);
}

void StartLevelWindowDifficultyGradeAnimationView::Describe(
    Engine::Fields<StartLevelWindowDifficultyGradeAnimationView>& f) {
    f.Base<DifficultyGradeAnimationView>();
    f.List("lose_level_variants", &StartLevelWindowDifficultyGradeAnimationView::LoseLevelVariants);
}

// ---- DifficultyGradeColorTextView

void DifficultyGradeTextLook::Describe(Engine::Fields<DifficultyGradeTextLook>& f) {
    f.Value("grade", &DifficultyGradeTextLook::DifficultyGrade);
    f.Value("color", &DifficultyGradeTextLook::Color);
    f.Value("offset", &DifficultyGradeTextLook::PositionOffset);
}

void DifficultyGradeColorTextView::Describe(Engine::Fields<DifficultyGradeColorTextView>& f) {
    PARTS(f, Text);
    f.List("variants", &DifficultyGradeColorTextView::Variants);
}

Engine::Vec2 DifficultyGradeColorTextView::InitialTextAnchoredPosition() {
    if (!_initialPosition) _initialPosition = Text->Owner().AnchoredPosition();
    return *_initialPosition;
}

void DifficultyGradeColorTextView::Setup(DifficultyGrade difficultyGrade) {
    const auto variant = VariantFor(Variants, difficultyGrade);
    const Engine::Vec2 place = InitialTextAnchoredPosition() + variant.PositionOffset;
    Text->SetupColor(variant.Color);
    if (Text->Owner().IsRect()) Text->Owner().SetAnchoredPosition(place);
}

// ---- LastLevelView

void LastLevelView::Setup(DifficultyGrade) {
    Owner().SetActive(false);  // Setup(levelInfo) shows the object for the last level
}
void LastLevelView::Setup(const LevelInfo& levelInfo) {
    const LevelId& level = levelInfo.Id;
    const auto& kitchens = GameState::Instance().Get<KitchenController>();
    Owner().SetActive(level.IsNormalLevel() &&
                      level.LevelIndex + 1 == kitchens.GetLevelsAmount(level.RestaurantName()));
}

// ---- NewMachineView

void NewMachineView::Setup(DifficultyGrade) {
    Owner().SetActive(false);
}
void NewMachineView::Setup(const LevelInfo& levelInfo) {
    const Engine::Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    const LevelId& level = levelInfo.Id;
    if (!upgrades || !level.IsNormalLevel() || level.LevelIndex == 0) return;
    UpgradeManager::Info news;  // machines, which have ShowBadge, go before foods
    for (const UpgradeManager::Info& upgrade : upgrades->GetUpgradesInfo(level.RestaurantName()))
        if (upgrade->OpenLevel == level.LevelIndex && (!news || upgrade->ShowBadge > news->ShowBadge))
            news = upgrade;
    if (!news) return;
    Get<TextWrapper>()->SetupText(LocaleController::TranslateFormat(
        "Windows.StartLevelWindow.NewMachine", upgrades->GetLocaleUpgradeName(news->Name)));
    Owner().SetActive(true);
}

// ---- PrestigeLevelView

// The type of the level comes from the level manager, as a prestige level shares the `LevelInfo` of a normal
// one.
void PrestigeLevelView::Setup(DifficultyGrade) {
    const Engine::Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    Owner().SetActive(level && level->CurrentLevelId.IsPrestigeLevel());
}

// ---- DifficultyGradeViewsGroup

void DifficultyGradeViewsGroup::Describe(Engine::Fields<DifficultyGradeViewsGroup>& f) {
    f.List("views", &DifficultyGradeViewsGroup::Views);
}

void DifficultyGradeViewsGroup::ForAll(const std::function<void(BaseDifficultyGradeView&)>& act) {
    for (const Engine::Ref<BaseDifficultyGradeView>& view : Views)
        if (view) act(*view);
}

void DifficultyGradeViewsGroup::Setup(const std::shared_ptr<const LevelInfo>& info) {
    info ? Setup(*info) : Setup(DifficultyGrade::Normal);
}
void DifficultyGradeViewsGroup::Setup(DifficultyGrade difficultyGrade) {
    ForAll([&](BaseDifficultyGradeView& view) { view.Setup(difficultyGrade); });
}
void DifficultyGradeViewsGroup::Setup(const LevelInfo& levelInfo) {
    ForAll([&](BaseDifficultyGradeView& view) {
        view.Setup(levelInfo.DifficultyGrade);
        view.Setup(levelInfo);
    });
}
void DifficultyGradeViewsGroup::DeInit() {
    ForAll([](BaseDifficultyGradeView& view) { view.DeInit(); });
}

}  // namespace Zadodir
