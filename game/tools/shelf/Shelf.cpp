#include "game/tools/shelf/Shelf.h"

#include "engine/assets/Template.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Scene.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/tween/LetterTargets.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundController.h"
#include "game/core/sound/SoundManager.h"
#include "game/core/state/GameState.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

using namespace Engine;

// ---- ShelfEase ---------------------------------------------------------------------------------------

void ShelfEase::Describe(Fields<ShelfEase>& f) {
    f.Value("ease", &ShelfEase::_ease);
    f.Value("ball", &ShelfEase::_ball).Required();
    f.Value("track", &ShelfEase::_track).Required();
}

void ShelfEase::Started() {
    Get<Button>()->Clicked.Add({this, &ShelfEase::Run});
    _start = _ball->AnchoredPosition().X;
}

void ShelfEase::Run() {
    _run.Kill();
    _ball->SetAnchoredPosition({_start, 0});
    float end = _start + _track->Size().X - _ball->Size().X;
    _run = Sequence::New()
               .Append(MoveAnchoredXTo(_ball, end, 0.9f).Ease(_ease))
               .Wait(0.3f)
               .Append(MoveAnchoredXTo(_ball, _start, 0.25f));
}

// ---- ShelfBoard --------------------------------------------------------------------------------------

void ShelfBoard::Describe(Fields<ShelfBoard>& f) {
    f.Value("first", &ShelfBoard::_first).Required();
    f.Value("second", &ShelfBoard::_second).Required();
    f.Value("third", &ShelfBoard::_third).Required();
    f.Value("sign", &ShelfBoard::_sign).Required();
}

void ShelfBoard::Started() {
    _letters = MakeOwned<TextAnimator>(_sign);
}

void ShelfBoard::Show(ShelfTrick trick) {
    _shown.Complete();  // ends the last animation, so that all objects are back in their places
    _shown = Build(trick);
}

static Sequence Hop(Ref<Object> thing) {
    float ground = thing->LocalPosition().Y;
    return Sequence::New()
        .Append(MoveLocalYTo(thing, ground + 130, 0.22f).Ease(Ease::OutQuad))
        .Append(MoveLocalYTo(thing, ground, 0.3f).Ease(Ease::OutBounce));
}

Sequence ShelfBoard::Build(ShelfTrick trick) {
    Sequence all = Sequence::New("shelf trick");
    switch (trick) {
        case ShelfTrick::Append:
            return all.Append(Hop(_first)).Append(Hop(_second)).Append(Hop(_third));
        case ShelfTrick::Join:
            return all.Append(Hop(_first)).Join(Hop(_second)).Join(Hop(_third));
        case ShelfTrick::Insert:
            return all.Insert(0, Hop(_first)).Insert(0.15f, Hop(_second)).Insert(0.3f, Hop(_third));
        case ShelfTrick::Nested: {
            Sequence wave = Sequence::New().Append(Hop(_second)).Join(Hop(_third).Delay(0.12f));
            return all.Append(Hop(_first)).Append(wave).Append(Hop(_first));
        }
        case ShelfTrick::BackAndForth:
            return all.Append(TurnTo(_second, 14, 0.18f).Ease(Ease::InOutSine).Loops(6, Loop::BackAndForth));
        case ShelfTrick::Path: {
            Vec3 start = _first->Position();
            return all.Append(
                MoveAlong(_first,
                          {start + Vec3{260, 210}, start + Vec3{560, 40}, start + Vec3{260, -20}, start},
                          1.3f)
                    .Ease(Ease::InOutSine));
        }
        case ShelfTrick::Punch:
            return all.Append(PunchScale(_first, {0.25f, -0.2f}, 0.7f))
                .Join(PunchMove(_second, {0, 70}, 0.7f))
                .Join(PunchTurn(_third, 25, 0.7f));
        case ShelfTrick::Shake:
            return all.Append(ShakeMove(_first, {14, 14}, 0.7f))
                .Join(ShakeTurn(_second, 18, 0.7f))
                .Join(ShakeScale(_third, {0.15f, 0.15f}, 0.7f));
        case ShelfTrick::Spin:
            return all.Append(SpinTo(_third, 360, 0.7f).Ease(Ease::OutBack)).Append(SpinTo(_third, 0, 0));
        case ShelfTrick::Letters:
            for (int i = 0; i < static_cast<int>(_sign->Characters().size()); ++i)
                all.Insert(0.04f * static_cast<float>(i),
                           Sequence::New()
                               .Append(MoveLetterTo(_letters.get(), i, {0, 26}, 0.14f))
                               .Append(MoveLetterTo(_letters.get(), i, {}, 0.3f).Ease(Ease::OutBounce)));
            return all;
    }
    return all;
}

void ShelfTrickButton::Describe(Fields<ShelfTrickButton>& f) {
    f.Value("trick", &ShelfTrickButton::_trick);
}
void ShelfTrickButton::Started() {
    Get<Button>()->Clicked.Add({this, &ShelfTrickButton::Show});
}
void ShelfTrickButton::Show() {
    Scenes::Current().Get<ShelfBoard>()->Show(_trick);
}

// ---- ShelfGuest --------------------------------------------------------------------------------------

void ShelfGuest::Describe(Fields<ShelfGuest>& f) {
    f.Value("hearts", &ShelfGuest::_hearts).Required();
    f.Value("from", &ShelfGuest::_from);
    f.Value("pause", &ShelfGuest::_pause);
}

void ShelfGuest::Started() {
    _skeleton = Get<Skeleton>();
    _doing = Run(WalkIn());
}

Task ShelfGuest::WalkIn() {
    constexpr float Speed = 520;
    Ref<Object> me = &Owner();
    float place = me->LocalPosition().X;
    me->SetLocalPosition({_from, me->LocalPosition().Y});
    co_await Seconds(_pause);
    _skeleton->Play("walk", true);
    float seconds = std::abs(place - _from) / Speed;
    MoveLocalXTo(me, place, seconds).Ease(Ease::Linear);
    co_await Seconds(seconds);
    _skeleton->Play("wave");
    _skeleton->State()->Queue("idle", true);
}

void ShelfGuest::PointerClicked(const Pointer&) {
    _doing.Stop();
    _doing = Run(BeGlad());
}

Task ShelfGuest::BeGlad() {
    _hearts->Play();
    Ref<PlayedAnimation> cheer = _skeleton->Play("cheer");
    co_await Seconds(cheer->End());
    _skeleton->Play("idle", true);
}

// ---- ShelfEffect -------------------------------------------------------------------------------------

void ShelfEffect::Describe(Fields<ShelfEffect>& f) {
    f.Value("effect", &ShelfEffect::_effect).Required();
}

void ShelfEffect::Started() {
    Get<Button>()->Clicked.Add({this, &ShelfEffect::Play});
}

void ShelfEffect::Play() {
    _effect->Stop();
    _effect->Play();
    Get<AudioSource>()->Play();
}

// ---- ShelfOpener ------------------------------------------------------------------------------------

void ShelfOpener::Describe(Fields<ShelfOpener>& f) {
    f.Value("window", &ShelfOpener::_window).Required();
}
void ShelfOpener::Started() {
    Get<Button>()->Clicked.Add({this, &ShelfOpener::Open});
}

void ShelfOpener::Open() {
    if (!_opened) _opened = _window->Copy(&Canvas::Above(Owner())->Owner());
}

// ---- ShelfWindow -------------------------------------------------------------------------------------

void ShelfWindow::Describe(Fields<ShelfWindow>& f) {
    f.Value("CloseButton", &ShelfWindow::_closeButton).Required();
    f.Value("OkButton", &ShelfWindow::_okButton).Required();
    f.Value("opener", &ShelfWindow::_opener).Required();
    f.Value("group", &ShelfWindow::_group).Required();
    f.Value("Paper", &ShelfWindow::_paper).Required();
    f.Value("shop_camera", &ShelfWindow::_shopCamera).Required();
    f.Value("open_sound", &ShelfWindow::_openSound);
    f.Value("close_sound", &ShelfWindow::_closeSound);
    f.Value("source", &ShelfWindow::_source).Required();
}

void ShelfWindow::Created() {
    _opener->AddListener({this, &ShelfWindow::Open});
    _closeButton->AddListener({this, &ShelfWindow::Close});
    _okButton->AddListener({this, &ShelfWindow::Close});
    Hide();
}

void ShelfWindow::Open() {
    _motion.Kill();
    Owner().SetActive(true);
    _paper->SetLocalScale({0.7f, 0.7f, 1});
    _group->SetAlpha(0);
    _shopCamera->Blurs = true;
    _source->PlayOneShot(_openSound);
    _motion =
        Sequence::New().Append(ScaleTo(_paper, 1, 0.3f).Ease(Ease::OutBack)).Join(FadeTo(_group, 1, 0.15f));
}

void ShelfWindow::Close() {
    _motion.Kill();
    _shopCamera->Blurs = false;
    _source->PlayOneShot(_closeSound);
    _motion = Sequence::New()
                  .Append(ScaleTo(_paper, 0.8f, 0.15f).Ease(Ease::InQuad))
                  .Join(FadeTo(_group, 0, 0.15f))
                  .Call({this, &ShelfWindow::Hide});
}

// ---- ShelfSwitches -----------------------------------------------------------------------------------

void ShelfSwitches::Describe(Fields<ShelfSwitches>& f) {
    f.Value("MusicToggle", &ShelfSwitches::_musicToggle).Required();
    f.Value("SpeedSlider", &ShelfSwitches::_speedSlider).Required();
    f.Value("SpeedLabel", &ShelfSwitches::_speedLabel).Required();
    f.Value("LanguageButton", &ShelfSwitches::_languageButton).Required();
    f.List("guests", &ShelfSwitches::_guests);
}

void ShelfSwitches::Created() {
    GameState::TryCreate();  // GameState must exist before any text is translated
}

void ShelfSwitches::Started() {
    _musicToggle->SetOn(GameState::Instance().Get<SoundController>().MusicEnabled());
    SoundManager::Instance()->OnSceneLoad({SceneType::Start, Owner().Name()});
    _languageButton->AddListener({this, &ShelfSwitches::SpeakNextLanguage});
    _musicToggle->Changed.Add({this, &ShelfSwitches::SwitchMusic});
    _speedSlider->Changed.Add({this, &ShelfSwitches::SetSpeed});
}

void ShelfSwitches::SwitchMusic(bool on) {
    GameState::Instance().Get<SoundController>().SetMusicEnabled(on);
}

void ShelfSwitches::SpeakNextLanguage() {
    LocaleController& locale = GameState::Instance().Get<LocaleController>();
    const auto& all = LocaleUtils::SupportedLanguages;
    const auto* next = std::ranges::find(all, locale.CurrentLocale()) + 1;
    locale.SetCurrentLocale(next == std::end(all) ? all[0] : *next);
}

void ShelfSwitches::SetSpeed(float speed) {
    for (Ref<Skeleton>& guest : _guests) guest->SetTimeScale(speed);
    _speedLabel->SetText(Format("x{0:0.0}", speed));
}

}  // namespace Zadodir
