// A character who talks in dialogs, in one of several moods. As a template that bears the character's name:
//
//     Cook + DialogCharacter name_color=#e5578f size=420,700 body={width=300 offset=10} skins=[cook]
//       Figure + Skeleton data=person
//       Happy + DialogCharacterEmotion emotion=Happy
//
// In this mood the figure plays "say-happy" while the character speaks, and "hear-happy" before and after.
#pragma once

#include "engine/core/Math.h"
#include "engine/object/Component.h"
#include "engine/tween/Tween.h"
#include "game/room/dialogs/DialogsConfig.h"

namespace Engine {
class Skeleton;
}

namespace Zadodir {

// The solid part of a character. The parts beside it may overlap with other characters.
struct LockZoneSettings {
    float Width = 0;
    float Offset = 0;  // towards the middle of the screen

    static void Describe(Engine::Fields<LockZoneSettings>& f);
};

struct DialogCharacterBounds {
    struct Box {
        Engine::Vec2 Center, Size;
        float Left() const { return Center.X - Size.X / 2; }
        float Right() const { return Center.X + Size.X / 2; }
    };
    Box DimensionBounds;          // the figure from its `Waist` up
    Box LockBounds;               // the body
    Box LeftBounds, RightBounds;  // beside the body

    DialogCharacterBounds() = default;
    DialogCharacterBounds(Engine::Vec2 center, Engine::Vec2 size, const LockZoneSettings& body, bool isLeft);
    float Weight() const { return DimensionBounds.Size.Y; }
};

class DialogCharacterEmotion final : public Engine::Component {
public:
    std::string CharacterEmotion;
    Engine::Vec2 ViewOffset;
    bool Flip = false;
    float Scale = 1.65f;
    bool OverrideLockZone = false;
    LockZoneSettings LockZone;

    static void Describe(Engine::Fields<DialogCharacterEmotion>& f);
};

class DialogCharacter final : public Engine::Component {
public:
    static constexpr float ChangeEmotionDuration = 0.2f;

    Engine::Color NameColor{1, 0, 1, 1};
    LockZoneSettings LockZone;
    Engine::Vec2 DimensionZone;
    Engine::Ref<Engine::Skeleton> Figure;
    std::vector<std::string> Skins;  // by the character's level; higher levels have the last skin
    float Waist = 0;                 // how much of the figure lies below the characters' area

    const std::string& CharacterName() const { return Owner().Name(); }
    bool IsEmotionExists(const std::string& emotionName) const { return FindEmotion(emotionName).IsAlive(); }
    bool Compare(const DialogCharacter& other) const;  // true for the same name with the same moods

    // Hides the character until `Show` if its side or level has changed.
    void Init(const GameCharacterInfo* characterInfo, int32_t level);
    const std::optional<GameCharacterInfo>& CharacterInfo() const { return _characterInfo; }
    Engine::Ref<DialogCharacterEmotion> CurrentEmotion() const { return _currentEmotion; }
    const DialogCharacterBounds& Bounds() const { return _bounds; }

    // In the coordinates of the area in which the characters stand.
    Engine::Vec2 Center() const { return _bounds.DimensionBounds.Center; }
    void SetCenter(Engine::Vec2 center);
    void Show();
    void Hide();
    void Talk(float seconds);
    void StopTalking();
    void SetLooksBack(bool looksBack);  // true: the figure looks at a speaker behind it
    Engine::Ref<DialogCharacter> Instantiate(Engine::Ref<Engine::Object> parent) const;

    static void Describe(Engine::Fields<DialogCharacter>& f);

private:
    const std::vector<Engine::Ref<DialogCharacterEmotion>>& Emotions() const;
    Engine::Ref<DialogCharacterEmotion> FindEmotion(const std::string& name) const;
    bool IsLeft() const { return _characterInfo && _characterInfo->Position == CharacterPosition::Left; }
    void SetupBounds(Engine::Vec2 center);
    void SetupSprite(int32_t level);
    void SetupScaleByPosition();
    void SetupScaleByActiveFlag(bool isActive);  // darkens the figure a little if it is not speaking
    void PlayFadeAnimation(float endValue, float duration);
    void Move(const char* what);  // `what`: "say-" or "hear-"
    Engine::Task FallSilent(float seconds);

    mutable std::vector<Engine::Ref<DialogCharacterEmotion>> _emotions;
    int32_t _characterLevel = 0;
    std::optional<GameCharacterInfo> _characterInfo;
    Engine::Ref<DialogCharacterEmotion> _currentEmotion;
    DialogCharacterBounds _bounds;
    Engine::OwnedSequence _seq;
    Engine::TaskHandle _talk;
    std::string _movement;
    bool _isShown = false, _looksBack = false;
};

// ---- Groups of characters that appear together

class GroupDialogCharacter final : public Engine::Component {
public:
    std::string Character, CharacterEmotion;
    float Offset = 0;  // towards the middle of the screen

    static void Describe(Engine::Fields<GroupDialogCharacter>& f);
};

// A fixed order for some characters on one side of the screen: the order of this object's children, from the
// edge inwards.
class GroupDialogCharacters final : public Engine::Component {
public:
    using Characters = std::vector<Engine::Ref<DialogCharacter>>;

    // True if the group has all `characters` in their current moods.
    bool Compare(const Characters& characters) const;
    int GetSortComparison(const DialogCharacter& a, const DialogCharacter& b) const;
    void ApplyOffset(DialogCharacter& character) const;

    static void Describe(Engine::Fields<GroupDialogCharacters>&) {}

private:
    Engine::Ref<GroupDialogCharacter> Find(const DialogCharacter& character) const;
};

class GroupDialogCharactersSettings final : public Engine::Component {
public:
    std::vector<Engine::Ref<GroupDialogCharacters>> Groups() const {
        return Owner().AllBelow<GroupDialogCharacters>(Engine::Inactive::Include);
    }

    static void Describe(Engine::Fields<GroupDialogCharactersSettings>&) {}
};

}  // namespace Zadodir
