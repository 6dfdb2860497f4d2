#include "game/room/dialogs/DialogCharacter.h"

#include "engine/core/Text.h"
#include "engine/object/Object.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/tween/LookTargets.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/TweenHelper.h"

namespace Zadodir {

using Engine::Fields;
using Engine::Ref;
using Engine::Vec2;

// ---- Bounds ------------------------------------------------------------------------------------------

void LockZoneSettings::Describe(Fields<LockZoneSettings>& f) {
    f.Value("width", &LockZoneSettings::Width);
    f.Value("offset", &LockZoneSettings::Offset);
}

DialogCharacterBounds::DialogCharacterBounds(Vec2 center, Vec2 size, const LockZoneSettings& body,
                                             bool isLeft)
    : DimensionBounds{center, size},
      LockBounds{{center.X + (isLeft ? body.Offset : -body.Offset), center.Y}, {body.Width, size.Y}} {
    const auto between = [&](float from, float to) {
        return Box{{(from + to) / 2, center.Y}, {std::abs(to - from), size.Y}};
    };
    LeftBounds = between(DimensionBounds.Left(), LockBounds.Left());
    RightBounds = between(DimensionBounds.Right(), LockBounds.Right());
}

// ---- A character -------------------------------------------------------------------------------------

void DialogCharacterEmotion::Describe(Fields<DialogCharacterEmotion>& f) {
    f.Value("emotion", &DialogCharacterEmotion::CharacterEmotion).Required();
    f.Value("offset", &DialogCharacterEmotion::ViewOffset);
    f.Value("flip", &DialogCharacterEmotion::Flip);
    f.Value("scale", &DialogCharacterEmotion::Scale);
    f.Value("has_own_body", &DialogCharacterEmotion::OverrideLockZone);
    f.Value("body", &DialogCharacterEmotion::LockZone);
}

void DialogCharacter::Describe(Fields<DialogCharacter>& f) {
    f.Value("name_color", &DialogCharacter::NameColor);
    f.Value("body", &DialogCharacter::LockZone);
    f.Value("size", &DialogCharacter::DimensionZone).Required();
    PARTS(f, Figure);
    f.List("skins", &DialogCharacter::Skins).Required();
    f.Value("waist", &DialogCharacter::Waist);
}

const std::vector<Ref<DialogCharacterEmotion>>& DialogCharacter::Emotions() const {
    if (_emotions.empty()) _emotions = Owner().AllBelow<DialogCharacterEmotion>(Engine::Inactive::Include);
    return _emotions;
}

Ref<DialogCharacterEmotion> DialogCharacter::FindEmotion(const std::string& name) const {
    for (const Ref<DialogCharacterEmotion>& emotion : Emotions())
        if (Engine::ToLower(emotion->CharacterEmotion) == Engine::ToLower(name)) return emotion;
    return {};
}

bool DialogCharacter::Compare(const DialogCharacter& other) const {
    if (this == &other) return true;
    return CharacterName() == other.CharacterName() && Emotions().size() == other.Emotions().size() &&
           std::ranges::all_of(other.Emotions(),
                               [&](auto& emotion) { return IsEmotionExists(emotion->CharacterEmotion); });
}

void DialogCharacter::Init(const GameCharacterInfo* characterInfo, int32_t level) {
    if (!characterInfo) {
        Hide();
        return Tarvik::Log::TraceError(GameLogTag::Behaviour, "DialogCharacter.Init: characterInfo is null");
    }
    const std::optional<GameCharacterInfo> before = std::exchange(_characterInfo, *characterInfo);
    const int32_t levelBefore = std::exchange(_characterLevel, level);
    _currentEmotion = FindEmotion(characterInfo->Emotion);
    SetupBounds({});  // only the bounds: `SetCenter` moves the figure once all characters are loaded
    if (!before || before->Position != characterInfo->Position || levelBefore != level) Hide();
}

void DialogCharacter::SetupBounds(Vec2 center) {
    const bool hasOwnBody = _currentEmotion && _currentEmotion->OverrideLockZone;
    _bounds = {center, DimensionZone, hasOwnBody ? _currentEmotion->LockZone : LockZone, IsLeft()};
}

void DialogCharacter::SetCenter(Vec2 center) {
    SetupBounds(center);
    if (!_currentEmotion) return;
    const Vec2 offset = _currentEmotion->ViewOffset;
    Figure->Owner().SetLocalPosition(
        {center.X + (IsLeft() ? offset.X : -offset.X),
         center.Y + offset.Y - DimensionZone.Y / 2 - Waist * _currentEmotion->Scale, 0});
}

void DialogCharacter::Show() {
    if (!_currentEmotion) {
        Hide();
        return Tarvik::Log::TraceError(GameLogTag::Ui, "DialogCharacter: emotion not found!");
    }
    SetupScaleByActiveFlag(_characterInfo->Active);
    SetupScaleByPosition();
    StopTalking();
    if (std::exchange(_isShown, true)) return;
    SetupSprite(_characterLevel);
    Figure->SetAlpha(0);
    PlayFadeAnimation(1, ChangeEmotionDuration);
}

void DialogCharacter::Hide() {
    if (std::exchange(_isShown, false)) PlayFadeAnimation(0, ChangeEmotionDuration);
}

void DialogCharacter::SetupSprite(int32_t level) {
    if (Skins.empty()) throw Engine::Error("There is no picture of " + Owner().Path());
    const auto last = static_cast<int32_t>(Skins.size()) - 1;
    if (const auto state = Figure->State()) state->SetSkin(Skins[std::clamp(level, 0, last)]);
}

void DialogCharacter::SetupScaleByPosition() {
    const float scale = _currentEmotion->Scale;
    const bool isMirrored = _currentEmotion->Flip != IsLeft();
    Figure->Owner().SetLocalScale({isMirrored ? -scale : scale, scale, scale});
}

void DialogCharacter::SetupScaleByActiveFlag(bool isActive) {
    const float alpha = Figure->GetColor().A;
    Figure->SetColor(isActive ? Engine::Color{1, 1, 1, alpha} : Engine::Color{0.95f, 0.93f, 0.95f, alpha});
}

void DialogCharacter::PlayFadeAnimation(float endValue, float duration) {
    TweenHelper::ReplaceSequence(this, _seq);
    _seq.Append(FadeTo(Ref<Engine::Graphic>(Figure), endValue, duration).Ease(Engine::Ease::InSine));
}

// ---- Animations --------------------------------------------------------------------------------------

void DialogCharacter::Talk(float seconds) {
    Move("say-");
    _talk.Stop();
    _talk = Run(FallSilent(seconds));
}

void DialogCharacter::StopTalking() {
    _talk.Stop();
    Move("hear-");
}

void DialogCharacter::SetLooksBack(bool looksBack) {
    if (std::exchange(_looksBack, looksBack) == looksBack || !Figure->State()) return;
    Figure->State()->Play(looksBack ? "look-back" : "look-ahead", true, 1);
}

Engine::Task DialogCharacter::FallSilent(float seconds) {
    co_await Engine::Seconds(seconds);
    Move("hear-");
}

void DialogCharacter::Move(const char* what) {
    if (!_currentEmotion) return;
    const std::string movement = what + Engine::ToLower(_currentEmotion->CharacterEmotion);
    if (std::exchange(_movement, movement) != movement) Figure->Play(movement, true);
}

Ref<DialogCharacter> DialogCharacter::Instantiate(Ref<Engine::Object> parent) const {
    const Ref<Engine::Object> copy = Owner().Copy(parent);
    copy->SetLocalPosition({});
    return copy->Get<DialogCharacter>();
}

// ---- Groups ------------------------------------------------------------------------------------------

void GroupDialogCharacter::Describe(Fields<GroupDialogCharacter>& f) {
    f.Value("character", &GroupDialogCharacter::Character).Required();
    f.Value("emotion", &GroupDialogCharacter::CharacterEmotion).Required();
    f.Value("offset", &GroupDialogCharacter::Offset);
}

Ref<GroupDialogCharacter> GroupDialogCharacters::Find(const DialogCharacter& character) const {
    const Ref<DialogCharacterEmotion> emotion = character.CurrentEmotion();
    for (const auto& entry : Owner().AllBelow<GroupDialogCharacter>(Engine::Inactive::Include))
        if (emotion && entry->Character == character.CharacterName() &&
            entry->CharacterEmotion == emotion->CharacterEmotion)
            return entry;
    return {};
}

bool GroupDialogCharacters::Compare(const Characters& characters) const {
    return std::ranges::all_of(characters, [&](auto& character) { return Find(*character).IsAlive(); });
}

int GroupDialogCharacters::GetSortComparison(const DialogCharacter& a, const DialogCharacter& b) const {
    const Ref<GroupDialogCharacter> first = Find(a), second = Find(b);
    if (!first || !second) return 0;
    return static_cast<int>(first->Owner().SiblingIndex()) - static_cast<int>(second->Owner().SiblingIndex());
}

void GroupDialogCharacters::ApplyOffset(DialogCharacter& character) const {
    const Ref<GroupDialogCharacter> entry = Find(character);
    if (!entry) return;
    const bool isLeft = character.CharacterInfo()->Position == CharacterPosition::Left;
    character.SetCenter(character.Center() + Vec2{isLeft ? entry->Offset : -entry->Offset, 0});
}

}  // namespace Zadodir
