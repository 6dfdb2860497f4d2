// Parts of windows that mark hard, last and prestige levels, or name what is new in a level.
#pragma once

#include "engine/object/Component.h"
#include "game/core/basics/KitchenTypes.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class TextWrapper;
class UiSkeletonWrapper;
struct LevelInfo;

class BaseDifficultyGradeView : public Engine::Component {
public:
    virtual void Setup(DifficultyGrade difficultyGrade) = 0;
    virtual void Setup(const LevelInfo& levelInfo);  // by default uses the level's grade
    virtual void DeInit() {}
};

// ---- Pictures

struct DifficultyGradeSprite {
    Zadodir::DifficultyGrade DifficultyGrade = Zadodir::DifficultyGrade::Normal;
    std::shared_ptr<const Engine::Sprite> Sprite;

    static void Describe(Engine::Fields<DifficultyGradeSprite>& f);
};

class DifficultyGradeView final : public BaseDifficultyGradeView {
public:
    Engine::Ref<Engine::Image> Image;
    std::vector<DifficultyGradeSprite> Variants;

    void Setup(DifficultyGrade difficultyGrade) override;

    static void Describe(Engine::Fields<DifficultyGradeView>& f);
};

// ---- Animations

struct DifficultyGradeAnimation {
    Zadodir::DifficultyGrade DifficultyGrade = Zadodir::DifficultyGrade::Normal;
    std::string SkinName, AnimationName;

    static void Describe(Engine::Fields<DifficultyGradeAnimation>& f);
};

class DifficultyGradeAnimationView : public BaseDifficultyGradeView {
public:
    Engine::Ref<UiSkeletonWrapper> SkeletonGraphicsWrapper;
    std::vector<DifficultyGradeAnimation> Variants;

    void Setup(DifficultyGrade difficultyGrade) override;

    static void Describe(Engine::Fields<DifficultyGradeAnimationView>& f);

protected:
    virtual const std::vector<DifficultyGradeAnimation>& CurrentVariants() const { return Variants; }
};

class StartLevelWindowDifficultyGradeAnimationView : public DifficultyGradeAnimationView {
public:
    std::vector<DifficultyGradeAnimation> LoseLevelVariants;

    void SetupWinLevelFlag(bool isWin) { _isWinLevel = isWin; }

    static void Describe(Engine::Fields<StartLevelWindowDifficultyGradeAnimationView>& f);

protected:
    const std::vector<DifficultyGradeAnimation>& CurrentVariants() const override {
        return _isWinLevel ? Variants : LoseLevelVariants;
    }

private:
    bool _isWinLevel = false;
};
class StartLevelWindowDifficultyGradeView final : public StartLevelWindowDifficultyGradeAnimationView {};

// ---- Texts

struct DifficultyGradeTextLook {
    Zadodir::DifficultyGrade DifficultyGrade = Zadodir::DifficultyGrade::Normal;
    Engine::Color Color{0, 0, 0, 0};
    Engine::Vec2 PositionOffset;

    static void Describe(Engine::Fields<DifficultyGradeTextLook>& f);
};

class DifficultyGradeColorTextView final : public BaseDifficultyGradeView {
public:
    Engine::Ref<TextWrapper> Text;
    std::vector<DifficultyGradeTextLook> Variants;

    void Setup(DifficultyGrade difficultyGrade) override;

    static void Describe(Engine::Fields<DifficultyGradeColorTextView>& f);

private:
    Engine::Vec2 InitialTextAnchoredPosition();

    std::optional<Engine::Vec2> _initialPosition;
};

// ---- Special levels

// Shows its object for a restaurant's last level.
class LastLevelView final : public BaseDifficultyGradeView {
public:
    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo& levelInfo) override;
};

// Names a machine or food that is new in the level.
class NewMachineView final : public BaseDifficultyGradeView {
public:
    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo& levelInfo) override;
};

// Shows its object before a prestige level.
class PrestigeLevelView final : public BaseDifficultyGradeView {
public:
    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo&) override {}
};

// ---- All views of a window

class DifficultyGradeViewsGroup final : public BaseDifficultyGradeView {
public:
    std::vector<Engine::Ref<BaseDifficultyGradeView>> Views;

    void Setup(const std::shared_ptr<const LevelInfo>& info);  // null counts as DifficultyGrade::Normal
    void Setup(DifficultyGrade difficultyGrade) override;
    void Setup(const LevelInfo& levelInfo) override;
    void DeInit() override;

    static void Describe(Engine::Fields<DifficultyGradeViewsGroup>& f);

private:
    void ForAll(const std::function<void(BaseDifficultyGradeView&)>& act);
};

}  // namespace Zadodir
