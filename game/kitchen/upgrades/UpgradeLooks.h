// Components that change the look of a kitchen with its upgrades.
#pragma once

#include "engine/time/Task.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/food/FoodModel.h"

namespace Zadodir {

class BaseAnimationWrapper;
class TextWrapper;

class UpgradeLook : public BaseKitchenComponent {
public:
    UpgradeModel Upgrade;

    void PostInit(KitchenStarter&) override {}
    void CheckDescription() override {}
    static void Describe(Engine::Fields<UpgradeLook>& f);
};

// ---- Visibility

// Shows its object if the upgrade is unlocked and has reached RequiredUpgradeLevel.
class UpgradeRequirement : public UpgradeLook {
public:
    int32_t RequiredUpgradeLevel = 0;

    void Init(KitchenStarter&) override { Owner().SetActive(IsActive()); }
    virtual bool IsActive() const;
    static void Describe(Engine::Fields<UpgradeRequirement>& f);
};
// Shows its object if the upgrade is unlocked and is at exactly RequiredUpgradeLevel.
class ConcreteUpgradeRequirement final : public UpgradeRequirement {
public:
    bool IsActive() const override;
    static void Describe(Engine::Fields<ConcreteUpgradeRequirement>& f);
};
// Shows its object if the upgrade is locked. `Label` names the kitchen's level after which the upgrade opens.
class KitchenUpgradeLockView final : public UpgradeLook {
public:
    Engine::Ref<TextWrapper> Label;

    void Init(KitchenStarter&) override;
    bool IsActive() const;
    static void Describe(Engine::Fields<KitchenUpgradeLockView>& f);
};

// ---- Values by level; the last one is also for all higher levels

template <class T>
class UpgradeLevelLook : public UpgradeLook {
public:
    std::vector<T> LevelValues;

    void Init(KitchenStarter&) override;
    int32_t CurLevel() const { return _currLevel; }
    void SetCurLevel(int32_t level);

protected:
    UpgradeLevelLook(int32_t levelOfNobody, const char* complaint)
        : _currLevel(levelOfNobody), _complaint(complaint) {}
    virtual void Apply(const T& value) = 0;

private:
    int32_t _currLevel;
    const char* _complaint;
};

class UpgradePositionModifier final : public UpgradeLevelLook<Engine::Vec3> {
public:
    UpgradePositionModifier() : UpgradeLevelLook(0, "There is no offset for level _currlevel;") {}
    static void Describe(Engine::Fields<UpgradePositionModifier>& f);

private:
    void Apply(const Engine::Vec3& position) override { Owner().SetLocalPosition(position); }
};

class UpgradeSpritePresenter final : public UpgradeLevelLook<std::shared_ptr<const Engine::Sprite>> {
public:
    UpgradeSpritePresenter() : UpgradeLevelLook(-1, "There is no Sprite for level _currlevel;") {}
    static void Describe(Engine::Fields<UpgradeSpritePresenter>& f);

private:
    void Apply(const std::shared_ptr<const Engine::Sprite>& sprite) override;
};

// Plays the animation that is listed for the upgrade's level, without repeating it.
class UpgradeAnimationPresenter : public UpgradeLevelLook<std::string> {
public:
    UpgradeAnimationPresenter() : UpgradeLevelLook(-1, "There is no animation for level _currlevel;") {
        LevelValues = {"state_1", "state_2"};
    }
    static void Describe(Engine::Fields<UpgradeAnimationPresenter>& f);

protected:
    Engine::Ref<BaseAnimationWrapper> AnimationWrapper() const;

private:
    void Apply(const std::string& animation) override;
};
// Sets the skin that is listed for the upgrade's level.
class UpgradeSkinPresenter final : public UpgradeAnimationPresenter {
public:
    static void Describe(Engine::Fields<UpgradeSkinPresenter>& f);

private:
    void Apply(const std::string& skin) override;
};

// ---- Effect of a new upgrade

// Marks the template that UpgradeEffect copies.
class UpgradeEffectView final : public Engine::Component {
public:
    static void Describe(Engine::Fields<UpgradeEffectView>&) {}
};

class UpgradeEffect final : public UpgradeLook {
public:
    std::vector<int32_t> Levels;

    int RunOrder() const override { return 300; }  // after the machines, which tell each box its upgrade
    void Init(KitchenStarter&) override;
    static void Describe(Engine::Fields<UpgradeEffect>& f);

private:
    Engine::Task MarkAsShown();

    KitchenMotion _motion;
};

}  // namespace Zadodir
