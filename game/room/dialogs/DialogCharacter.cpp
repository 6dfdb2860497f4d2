#include "game/room/dialogs/DialogCharacter.h"

#include "engine/core/Text.h"
#include "engine/object/Object.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Image.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/ui/hud/TweenHelper.h"

namespace Zadodir {

using Engine::Fields;
using Engine::Ref;
using Engine::Vec2;

// ---- Where somebody stands ---------------------------------------------------------------------------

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

// ---- A mood ------------------------------------------------------------------------------------------

void DialogCharacterEmotion::Describe(Fields<DialogCharacterEmotion>& f) {
    f.Value("emotion", &DialogCharacterEmotion::CharacterEmotion).Required();
    f.List("sprites", &DialogCharacterEmotion::Sprites).Required();
    f.Value("lids", &DialogCharacterEmotion::Lids);
    f.Value("offset", &DialogCharacterEmotion::ViewOffset);
    f.Value("flip", &DialogCharacterEmotion::Flip);
    f.Value("scale", &DialogCharacterEmotion::Scale);
    f.Value("has_own_body", &DialogCharacterEmotion::OverrideLockZone);
    f.Value("body", &DialogCharacterEmotion::LockZone);
}

void DialogCharacterEmotion::Destroyed() {
    TweenHelper::ResetSequence(_seq);
}

Engine::Image& DialogCharacterEmotion::View() {
    if (!_view) {
        Owner().MakeRect();
        _view = &Owner().Add<Engine::Image>();
        _view->SetTakesTouches(false);
        _view->SetAlpha(0);
    }
    return *_view;
}

void DialogCharacterEmotion::SetupSprite(int32_t level) {
    if (Sprites.empty()) throw Engine::Error("There is no picture of " + Owner().Path());
    const auto last = static_cast<int32_t>(Sprites.size()) - 1;
    View().SetSprite(Sprites[std::clamp(level, 0, last)]);
    View().SetNativeSize();
}

void DialogCharacterEmotion::SetupScaleByPosition(CharacterPosition position) {
    const bool isMirrored = Flip != (position == CharacterPosition::Left);
    Owner().SetLocalScale({isMirrored ? -Scale : Scale, Scale, Scale});
}

void DialogCharacterEmotion::SetupScaleByActiveFlag(bool isActive) {
    const float light = isActive ? 1 : 0.8f;
    View().SetColor({light, light, light, View().GetColor().A});
}

void DialogCharacterEmotion::SetupOffset(Vec2 center, CharacterPosition position) {
    const float aside = position == CharacterPosition::Left ? ViewOffset.X : -ViewOffset.X;
    View().Owner().SetLocalPosition({center.X + aside, center.Y + ViewOffset.Y, 0});
}

void DialogCharacterEmotion::Show(float duration) {
    _isShown = true;
    PlayFadeAnimation(1, duration);
    if (duration > 0) _seq.Join(PunchScale(&Owner(), {0.015f, 0.05f}, HopDuration, {.Swings = 2}));
    _blinking.Stop();
    if (Lids) _blinking = Run(Blink());
}
void DialogCharacterEmotion::Hide(float duration) {
    if (!_view) return;
    _isShown = false;
    _blinking.Stop();
    if (_lids) _lids->SetAlpha(0);
    PlayFadeAnimation(0, duration);
}
void DialogCharacterEmotion::PlayFadeAnimation(float endValue, float duration) {
    _seq = TweenHelper::ReplaceSequence(this, _seq);
    if (duration <= 0) return View().SetAlpha(endValue);
    _seq.Append(FadeTo(Ref<Engine::Graphic>(_view), endValue, duration).Ease(Engine::Ease::InSine));
}

Engine::Task DialogCharacterEmotion::Blink() {
    if (!_lids) {
        const Ref<Engine::Object> lids = Engine::Object::Create("Lids", &Owner());
        lids->MakeRect();
        _lids = &lids->Add<Engine::Image>();
        _lids->SetTakesTouches(false);
        _lids->SetSprite(Lids);
        _lids->SetNativeSize();
    }
    const float pause = Owner().LocalScale().X < 0 ? 2.4f : 3.3f;  // those who face each other take turns
    for (int n = 0;; ++n) {
        _lids->SetAlpha(0);
        const float open = n % 3 == 2 ? 0.25f : pause;
        co_await Engine::Seconds(open);
        _lids->SetColor(View().GetColor());
        co_await Engine::Seconds(0.12f);
    }
}

// ---- A character -------------------------------------------------------------------------------------

void DialogCharacter::Describe(Fields<DialogCharacter>& f) {
    f.Value("name_color", &DialogCharacter::NameColor);
    f.Value("body", &DialogCharacter::LockZone);
    f.Value("size", &DialogCharacter::DimensionZone).Required();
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
    SetCenter({});
    if (!before || before->Emotion != characterInfo->Emotion || before->Position != characterInfo->Position ||
        levelBefore != level)
        Hide();
}

void DialogCharacter::SetCenter(Vec2 center) {
    const bool hasOwnBody = _currentEmotion && _currentEmotion->OverrideLockZone;
    _bounds = {center, DimensionZone, hasOwnBody ? _currentEmotion->LockZone : LockZone, IsLeft()};
    if (_currentEmotion && _characterInfo) _currentEmotion->SetupOffset(center, _characterInfo->Position);
}

void DialogCharacter::Show() {
    if (!_currentEmotion) {
        Hide();
        return Tarvik::Log::TraceError(GameLogTag::Ui, "DialogCharacter: emotion not found!");
    }
    _currentEmotion->SetupScaleByActiveFlag(_characterInfo->Active);
    if (!_currentEmotion->IsShown()) {
        _currentEmotion->SetupSprite(_characterLevel);
        _currentEmotion->SetupScaleByPosition(_characterInfo->Position);
        _currentEmotion->Show(ChangeEmotionDuration);
    }
    for (const Ref<DialogCharacterEmotion>& emotion : Emotions())
        if (emotion != _currentEmotion && emotion->IsShown()) emotion->Hide(ChangeEmotionDuration);
}

void DialogCharacter::Hide() {
    for (const Ref<DialogCharacterEmotion>& emotion : Emotions())
        if (emotion->IsShown()) emotion->Hide(ChangeEmotionDuration);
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
