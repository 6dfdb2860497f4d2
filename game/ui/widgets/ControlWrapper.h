// Base of ButtonWrapper and ToggleWrapper: calls the listeners, and then plays a sound.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Zadodir {

// `A` are the listeners' arguments.
template <class T, class... A>
class ControlWrapper : public BaseWrapper<T> {
public:
    using Action = typename Tarvik::EventBus<A...>::Action;

    void AddListener(Action action) { _used.Subscribe(std::move(action)); }
    void RemoveListener(const Action& action) { _used.Unsubscribe(action); }
    void RemoveAllListeners() {
        _used.RemoveAll();
        Listen();
    }
    // With `onceOnly`, the listener is called at most once.
    void RemoveAllAndAddListener(Action action, bool onceOnly = false) {
        RemoveAllListeners();
        // Added first, so that all listeners are removed before `action` runs, which may add the next one.
        if (onceOnly) AddListener({this, &ControlWrapper::RemoveAllListeners});
        AddListener(std::move(action));
    }

    void Created() override {
        Wrapper::Created();
        Listen();
    }
    void Destroyed() override {
        Wrapper::Destroyed();
        if (Engine::Listeners<A...>* uses = Uses()) uses->RemoveAll();
    }

protected:
    virtual Engine::Listeners<A...>* Uses() = 0;       // the wrapped control's event; null without a control
    virtual bool LetsThrough() const { return true; }  // false: ignores the click
    virtual void PlaySound(A... how) = 0;

    Tarvik::EventBus<A...> _used;

private:
    void Listen() {
        Engine::Listeners<A...>* uses = Uses();
        if (!uses) return;
        uses->RemoveAll();
        uses->Add({this, &ControlWrapper::Use});
    }
    // Plays the sound last, so that listeners can still choose it.
    void Use(A... how) {
        if (!LetsThrough()) return;
        const Engine::Ref<ControlWrapper> self = this;
        _used.Fire(how...);
        if (self) PlaySound(how...);
    }
};

}  // namespace Zadodir
