// Components of the scene Shelf, which shows the engine's parts at work.
#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/data/Enum.h"
#include "engine/input/Pointer.h"
#include "engine/object/Component.h"
#include "engine/text/TextAnimator.h"
#include "engine/tween/Tween.h"

namespace Engine {
class CanvasGroup;
class Camera;
class ParticleEffect;
class Skeleton;
class Slider;
class Template;
class Toggle;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;

// A button that shows one of the eases by moving a ball along a track.
class ShelfEase final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfEase>& f);
    void Started() override;

private:
    void Run();

    Engine::Ease _ease = Engine::Ease::Linear;
    Engine::Ref<Engine::Object> _ball;
    Engine::Ref<Engine::Object> _track;
    float _start = 0;
    Engine::OwnedSequence _run;
};

NAMED_ENUM(ShelfTrick, Append, Join, Insert, Nested, BackAndForth, Path, Punch, Shake, Spin, Letters)

// Animates three objects and a sign, with one ShelfTrick at a time.
class ShelfBoard final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfBoard>& f);
    void Started() override;

    void Show(ShelfTrick trick);

private:
    Engine::Sequence Build(ShelfTrick trick);

    Engine::Ref<Engine::Object> _first, _second, _third;
    Engine::Ref<Engine::Text> _sign;
    Engine::Owned<Engine::TextAnimator> _letters;
    Engine::OwnedSequence _shown;
};

class ShelfTrickButton final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfTrickButton>& f);
    void Started() override;

private:
    void Show();

    ShelfTrick _trick = ShelfTrick::Append;
};

// A guest who walks in and waves, and who cheers when tapped.
class ShelfGuest final : public Engine::Component, public Engine::TakesClicks {
public:
    static void Describe(Engine::Fields<ShelfGuest>& f);
    void Started() override;
    void PointerClicked(const Engine::Pointer& pointer) override;

private:
    Engine::Task WalkIn();
    Engine::Task BeGlad();

    Engine::Ref<Engine::ParticleEffect> _hearts;
    Engine::Ref<Engine::Skeleton> _skeleton;
    float _from = 0;   // the guest's x before walking in
    float _pause = 0;  // seconds before the guest walks in
    Engine::TaskHandle _doing;
};

// A button that plays a particle effect and a sound.
class ShelfEffect final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfEffect>& f);
    void Started() override;

private:
    void Play();

    Engine::Ref<Engine::ParticleEffect> _effect;
};

class ShelfOpener final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfOpener>& f);
    void Started() override;

private:
    void Open();

    std::shared_ptr<const Engine::Template> _window;
    Engine::Ref<Engine::Object> _opened;
};

class ShelfWindow final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfWindow>& f);
    void Created() override;

private:
    void Open();
    void Close();
    void Hide() { Owner().SetActive(false); }

    Engine::Ref<ButtonWrapper> _closeButton, _okButton, _opener;
    Engine::Ref<Engine::CanvasGroup> _group;
    Engine::Ref<Engine::Object> _paper;
    Engine::Ref<Engine::Camera> _shopCamera;
    std::shared_ptr<const Engine::AudioClip> _openSound, _closeSound;
    Engine::Ref<Engine::AudioSource> _source;
    Engine::OwnedSequence _motion;
};

class ShelfSwitches final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfSwitches>& f);
    void Created() override;
    void Started() override;

private:
    void SwitchMusic(bool on);
    void SpeakNextLanguage();
    void SetSpeed(float speed);

    Engine::Ref<Engine::Toggle> _musicToggle;
    Engine::Ref<Engine::Slider> _speedSlider;
    Engine::Ref<Engine::Text> _speedLabel;
    Engine::Ref<ButtonWrapper> _languageButton;
    std::vector<Engine::Ref<Engine::Skeleton>> _guests;
};

}  // namespace Zadodir
