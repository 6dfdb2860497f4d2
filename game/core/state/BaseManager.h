// Base of managers, which hold the logic of one scene, and the registries in which they are found by their class.
//
//     class EnergyManager final : public SceneManager<EnergyManager> …
//     EnergyManager::Instance()    absent where no scene has brought one
#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/core/Referable.h"
#include "engine/data/Enum.h"

namespace Zadodir {

NAMED_ENUM(ManagerScope, Custom = 0, Scene = 1, Global = 2)

class IBaseManager : public Engine::Referable {
public:
    virtual void DeInit() {}
};

// Logs a failure instead of throwing, so that the other managers are de-initialised, too.
void DeInitGuarded(IBaseManager& manager);

std::string ClassName(const IBaseManager& manager);  // without its namespace

class BaseSubManager : public IBaseManager {};

// Holds managers by their classes, and de-initialises them when they are removed.
template <class TBaseManager>
class BaseManagerResolver {
public:
    // Removes an older manager of the same class first.
    template <class T>
    T& AddManager(std::unique_ptr<T> manager, const Engine::Referable* owner) {
        if (!manager) throw Engine::AbsentReference(typeid(T).name());
        T& added = *manager;
        if constexpr (requires { added.Name; })
            if (added.Name.empty()) added.Name = ClassName(added);
        Add(Engine::Owned<TBaseManager>(manager.release()), typeid(added), owner);
        return added;
    }

    // Removes the manager that TryGetManager<T> finds.
    template <class T>
    void RemoveManager() {
        if (T* found = Find<T>()) Remove([&](const Entry& entry) { return AsAny<T>(entry) == found; });
    }

    // The manager whose class is exactly T, or else the first one that derives from T or implements it.
    template <class T>
    Engine::Ref<T> TryGetManager(bool /*traceWarningIfNotFound*/ = false) const {
        return Find<T>();
    }

    void ClearAllManagers() {
        Remove([](const Entry&) { return true; });
    }
    bool IsManagerOwnedBy(std::type_index managerType, const Engine::Referable* owner) const {
        for (const Entry& entry : _managers)
            if (entry.Type == managerType) return IsOwner(entry, owner);
        return false;
    }

protected:
    struct Entry {
        std::type_index Type;
        Engine::Owned<TBaseManager> Manager;
        Engine::AnyRef Owner;
    };

    // Compares identities, which still works while the owner is being destroyed.
    static bool IsOwner(const Entry& entry, const Engine::Referable* owner) {
        return owner && entry.Owner.Identity() == owner->GetLifeline();
    }

    template <class Fits>
    void Remove(const Fits& fits) {
        for (size_t i = 0; i < _managers.size();) {
            if (!fits(_managers[i])) {
                ++i;
                continue;
            }
            Engine::Owned<TBaseManager> leaving = std::move(_managers[i].Manager);
            _managers.erase(_managers.begin() + i);
            DeInitGuarded(*leaving);
            i = 0;  // start again from the first entry: DeInit may have removed others
        }
    }

private:
    template <class T>
    static T* AsAny(const Entry& entry) {
        return dynamic_cast<T*>(entry.Manager.get());
    }
    template <class T>
    T* Find() const {
        for (const Entry& entry : _managers)
            if (entry.Type == typeid(T)) return AsAny<T>(entry);
        for (const Entry& entry : _managers)
            if (T* fit = AsAny<T>(entry)) return fit;
        return nullptr;
    }
    void Add(Engine::Owned<TBaseManager> manager, std::type_index type, const Engine::Referable* owner) {
        Remove([&](const Entry& entry) { return entry.Type == type; });
        _managers.push_back({type, std::move(manager), Engine::AnyRef(owner)});
    }

    std::vector<Entry> _managers;
};

class SubManagerResolver final : public BaseManagerResolver<BaseSubManager> {
public:
    void UnregSubManagers(const Engine::Referable* owner) {
        Remove([&](const Entry& entry) { return IsOwner(entry, owner); });
    }
};

class BaseManager : public IBaseManager {
public:
    ManagerScope Scope = ManagerScope::Scene;
    std::string Name;  // that of its class, unless it gives itself another one

    void DeInit() override { _subManagers.UnregSubManagers(this); }

    template <class T>
    T& AddSubManager(std::unique_ptr<T> manager) {
        return _subManagers.AddManager(std::move(manager), this);
    }
    template <class T>
    void RemoveSubManager() {
        _subManagers.RemoveManager<T>();
    }
    template <class T>
    Engine::Ref<T> TryGetSubManager(bool traceWarningIfNotFound = false) const {
        return _subManagers.TryGetManager<T>(traceWarningIfNotFound);
    }

private:
    SubManagerResolver _subManagers;
};

class ManagerResolver final : public BaseManagerResolver<BaseManager> {
public:
    void UnregSceneScopedManagers(const Engine::Referable* owner) {
        Remove([&](const Entry& entry) {
            return entry.Manager->Scope == ManagerScope::Scene && IsOwner(entry, owner);
        });
    }
};

// The managers of GameState::Instance(); null if there is no instance.
ManagerResolver* PresentManagers();

template <class T>
Engine::Ref<T> FindManager() {
    const ManagerResolver* managers = PresentManagers();
    return managers ? managers->TryGetManager<T>() : nullptr;
}

template <class T>
class SceneManager : public BaseManager {
public:
    static Engine::Ref<T> Instance() { return FindManager<T>(); }
};

}  // namespace Zadodir
