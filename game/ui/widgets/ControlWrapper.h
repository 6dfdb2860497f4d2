// What the buttons and switches of the game share: they tell their subscribers of each use, and make it heard.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/sound/SoundId.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Zadodir {

// `A` is what they tell.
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
    // With `onceOnly` the first use is the last one that anybody hears of.
    void RemoveAllAndAddListener(Action action, bool onceOnly = false) {
        RemoveAllListeners();
        // Ahead of the listener, which may already set the next one.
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
    virtual Engine::Listeners<A...>* Uses() = 0;       // of the wrapped control; none without one
    virtual bool LetsThrough() const { return true; }  // or nothing happens
    virtual void PlaySound(A... how) = 0;

    Tarvik::EventBus<A...> _used;

private:
    void Listen() {
        Engine::Listeners<A...>* uses = Uses();
        if (!uses) return;
        uses->RemoveAll();
        uses->Add({this, &ControlWrapper::Use});
    }
    // The sound comes last, so that subscribers can still choose it.
    void Use(A... how) {
        if (!LetsThrough()) return;
        const Engine::Ref<ControlWrapper> self = this;
        _used.Fire(how...);
        if (self) PlaySound(how...);
    }
};

}  // namespace Zadodir
