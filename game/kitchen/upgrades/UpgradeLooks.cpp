#include "game/kitchen/upgrades/UpgradeLooks.h"

#include "engine/core/Text.h"
#include "engine/graphics/SpriteRenderer.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/AtLevel.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/bundles/PrefabsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/messages/KitchenEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Fields;
using Engine::Ref;
using Tarvik::Contains;

void UpgradeLook::Describe(Fields<UpgradeLook>& f) {
    f.Value("upgrade", &UpgradeLook::Upgrade).Required();
}

// ---- Visibility --------------------------------------------------------------------------------------

void UpgradeRequirement::Describe(Fields<UpgradeRequirement>& f) {
    f.Base<UpgradeLook>();
    f.Value("level", &UpgradeRequirement::RequiredUpgradeLevel);
}
void ConcreteUpgradeRequirement::Describe(Fields<ConcreteUpgradeRequirement>& f) {
    f.Base<UpgradeRequirement>();
}
void KitchenUpgradeLockView::Describe(Fields<KitchenUpgradeLockView>& f) {
    f.Base<UpgradeLook>();
    f.Value("Label", &KitchenUpgradeLockView::Label);
}

bool UpgradeRequirement::IsActive() const {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    return upgrades && upgrades->IsUpgradeOpened(Upgrade.Name) &&
           upgrades->GetCurrentUpgradeLevel(Upgrade.Name) >= RequiredUpgradeLevel;
}
bool ConcreteUpgradeRequirement::IsActive() const {
    return UpgradeRequirement::IsActive() &&
           UpgradeManager::Instance()->GetCurrentUpgradeLevel(Upgrade.Name) == RequiredUpgradeLevel;
}
void KitchenUpgradeLockView::Init(KitchenStarter&) {
    Owner().SetActive(IsActive());
    const auto upgrade =
        UpgradeManager::Instance() ? UpgradeManager::Instance()->GetUpgradeInfo(Upgrade.Name) : nullptr;
    // A locked upgrade never opens in an event's levels.
    const bool willOpen = !GameState::Instance().Get<LevelController>().CurLevelId.IsEventLevel();
    if (Label) Label->Owner().SetActive(willOpen);
    if (Label && upgrade)
        Label->SetupText(LocaleController::TranslateFormat("Windows.UpgradesWindow.LockedUpgradeInfo",
                                                           Engine::ToText(upgrade->OpenLevel)));
}
bool KitchenUpgradeLockView::IsActive() const {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    return upgrades && !upgrades->IsUpgradeOpened(Upgrade.Name);
}

// ---- Values by level ---------------------------------------------------------------------------------

template <class T>
void UpgradeLevelLook<T>::Init(KitchenStarter&) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    SetCurLevel(upgrades ? upgrades->GetCurrentUpgradeLevel(Upgrade.Name) : _currLevel);
}
template <class T>
void UpgradeLevelLook<T>::SetCurLevel(int32_t level) {
    _currLevel = level;
    if (level >= static_cast<int32_t>(LevelValues.size()))
        Tarvik::Log::TraceError(GameLogTag::Behaviour, this, _complaint);
    if (!LevelValues.empty()) Apply(AtLevel(LevelValues, level));
}
template class UpgradeLevelLook<Engine::Vec3>;
template class UpgradeLevelLook<std::shared_ptr<const Engine::Sprite>>;
template class UpgradeLevelLook<std::string>;

void UpgradePositionModifier::Describe(Fields<UpgradePositionModifier>& f) {
    f.Base<UpgradeLook>();
    f.List("positions", &UpgradePositionModifier::LevelValues);
}

void UpgradeSpritePresenter::Describe(Fields<UpgradeSpritePresenter>& f) {
    f.Base<UpgradeLook>();
    f.List("sprites", &UpgradeSpritePresenter::LevelValues);
}
void UpgradeSpritePresenter::Apply(const std::shared_ptr<const Engine::Sprite>& sprite) {
    if (const Ref<Engine::SpriteRenderer> renderer = Get<Engine::SpriteRenderer>())
        renderer->SetSprite(sprite);
}

void UpgradeAnimationPresenter::Describe(Fields<UpgradeAnimationPresenter>& f) {
    f.Base<UpgradeLook>();
    f.List("levels", &UpgradeAnimationPresenter::LevelValues);
}
void UpgradeSkinPresenter::Describe(Fields<UpgradeSkinPresenter>& f) {
    f.Base<UpgradeAnimationPresenter>();
}
Ref<BaseAnimationWrapper> UpgradeAnimationPresenter::AnimationWrapper() const {
    return Get<BaseAnimationWrapper>();
}
void UpgradeAnimationPresenter::Apply(const std::string& animation) {
    AnimationWrapper()->SetupAnimation(animation, false);
}
void UpgradeSkinPresenter::Apply(const std::string& skin) {
    AnimationWrapper()->SetupSkin(skin);
}

// ---- Effect of a new upgrade -------------------------------------------------------------------------

void UpgradeEffect::Describe(Fields<UpgradeEffect>& f) {
    f.Base<UpgradeLook>();
    f.List("levels", &UpgradeEffect::Levels);
}

void UpgradeEffect::Init(KitchenStarter&) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades || !upgrades->IsUpgradeOpened(Upgrade.Name) || !Owner().IsActive() ||
        upgrades->IsShown(UpgradeMark::UpgradeInRestaurant, Upgrade.Name) ||
        !Contains(Levels, upgrades->GetCurrentUpgradeLevel(Upgrade.Name)))
        return;
    if (Owner().Children().empty())
        if (const auto effect =
                GameState::Instance().Get<PrefabsController>().GetPrefabFromCache<UpgradeEffectView>())
            CreateInstance(*effect, &Owner());
    _motion.HoldBelow(Owner());
    Run(MarkAsShown());
}

// Waits for the end of the frame, as other objects with the same upgrade may still check whether the effect was shown.
Engine::Task UpgradeEffect::MarkAsShown() {
    co_await Engine::EndOfFrame();
    if (const Ref<UpgradeManager> upgrades = UpgradeManager::Instance())
        upgrades->AddShown(UpgradeMark::UpgradeInRestaurant, Upgrade.Name);
    Tarvik::EventManager::Fire(Kitchen_UpgradeEffect{});
}

}  // namespace Zadodir
