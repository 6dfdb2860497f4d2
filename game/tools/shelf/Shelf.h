// What the things on the shelf do. The shelf shows every part of the engine at work; look here and in
// content/scenes/shelf/ for how to use one.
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

// A ball that runs along its line the way one ease says, whenever it is tapped.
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
    Engine::Sequence _run;
};

NAMED_ENUM(ShelfTrick, Append, Join, Insert, Nested, BackAndForth, Path, Punch, Shake, Spin, Letters)

// The things on the board and the sign above it. They can move together in many ways, one at a time.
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
    Engine::Sequence _shown;
};

// Asks the board for one of its tricks.
class ShelfTrickButton final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfTrickButton>& f);
    void Started() override;

private:
    void Show();

    ShelfTrick _trick = ShelfTrick::Append;
};

// Walks in, waits, and is glad when somebody taps him.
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
    float _from = 0;   // where he comes from
    float _pause = 0;  // seconds until he comes
    Engine::TaskHandle _doing;
};

// Plays the effect and the sound of its own object.
class ShelfEffect final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfEffect>& f);
    void Started() override;

private:
    void Play();

    Engine::Ref<Engine::ParticleEffect> _effect;
};

// Opens a window from its template.
class ShelfOpener final : public Engine::Component {
public:
    static void Describe(Engine::Fields<ShelfOpener>& f);
    void Started() override;

private:
    void Open();

    std::shared_ptr<const Engine::Template> _window;
    Engine::Ref<Engine::Object> _opened;
};

// A window that comes and goes with a swing while the shop behind it blurs.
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
    Engine::Sequence _motion;
};

// The switches: music and language, which are remembered, and how fast everybody moves.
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
