// Base of the game's controllers. GameState owns them and saves their records.
#pragma once

#include <memory>
#include <string>

#include "engine/core/Referable.h"
#include "game/core/state/BaseState.h"

namespace Zadodir {

class GameState;

class BaseStateController : public Engine::Referable {
public:
    explicit BaseStateController(GameState& owner) : _owner(owner) {}

    GameState& Owner() const { return _owner; }
    const std::string& DebugName() const;  // the class name

    // GameState calls Init and PostInit, then LocalLoad and Load, and then PostLocalLoad and PostLoad.
    virtual void Init() {}
    virtual void PostInit() {}
    // Called only if the document has a record for this controller.
    virtual void Load(std::shared_ptr<BaseState>) {}
    virtual void PostLoad() {}  // also called if there was no record
    virtual void LocalLoad(std::shared_ptr<BaseState>) {}
    virtual void PostLocalLoad() {}
    virtual std::shared_ptr<BaseState> Save() { return nullptr; }  // null: no entry in the document
    virtual std::shared_ptr<BaseState> LocalSave() { return nullptr; }
    virtual int GetStateFormatVersion(bool /*localState*/) const { return 0; }
    virtual bool HasSerializableState(bool /*local*/) const { return false; }
    virtual void TryRefreshConfig() {}
    virtual void Update() {}
    virtual void Reset() {}
    virtual void OnAppFocus(bool /*inFocus*/) {}
    virtual void OnAppPause(bool /*inPause*/) {}
    virtual void OnAppQuit() {}

private:
    GameState& _owner;
    mutable std::string _debugName;
};

// A controller with two records: State is in the global document, which is also uploaded, and LocalState
// stays on the device. `BaseState` stands for "no record".
template <class TState, class TLocalState>
class StateControllerOf : public BaseStateController {
public:
    explicit StateControllerOf(GameState& owner)
        : BaseStateController(owner),
          LocalState(std::make_shared<TLocalState>()),
          State(std::make_shared<TState>()) {}

    void Load(std::shared_ptr<BaseState> obj) override { State = Fitting<TState>(std::move(obj)); }
    void LocalLoad(std::shared_ptr<BaseState> obj) override {
        LocalState = Fitting<TLocalState>(std::move(obj));
    }
    void PostLoad() override { State->PostLoad(); }
    void PostLocalLoad() override { LocalState->PostLoad(); }
    std::shared_ptr<BaseState> Save() override { return Prepared(*State, State); }
    std::shared_ptr<BaseState> LocalSave() override { return Prepared(*LocalState, LocalState); }
    int GetStateFormatVersion(bool localState) const override {
        return localState ? LocalState->CfgVer : State->CfgVer;
    }
    bool HasSerializableState(bool local) const override {
        return local ? LocalState->ShouldSerialize() : State->ShouldSerialize();
    }
    void Reset() override {
        LocalState = std::make_shared<TLocalState>();
        State = std::make_shared<TState>();
    }

protected:
    std::shared_ptr<TLocalState> LocalState;
    std::shared_ptr<TState> State;

private:
    template <class T>
    static std::shared_ptr<T> Fitting(std::shared_ptr<BaseState> obj) {
        auto fit = std::dynamic_pointer_cast<T>(obj);
        return fit ? fit : std::make_shared<T>();
    }
    static std::shared_ptr<BaseState> Prepared(BaseState& state, std::shared_ptr<BaseState> shared) {
        if (!state.ShouldSerialize()) return nullptr;
        state.PreSave();
        return shared;
    }
};

}  // namespace Zadodir
