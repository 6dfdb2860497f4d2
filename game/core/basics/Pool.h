// Keeps copies of a template ready for things that come and go all the time. Free items are inactive children of
// the pool's object.
//
//     class CookingTimerView : public PoolItemBase<CookingTimerView> { … };
//     class PoolTimerView : public Pool<CookingTimerView> {};
#pragma once

#include "engine/core/Random.h"
#include "engine/object/Object.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/ObjectTools.h"

namespace Zadodir {

template <class T>
class Pool;

template <class T>
class PoolItemBase : public Engine::Component {
public:
    Engine::Ref<Zadodir::Pool<T>> Pool;  // absent on the template, which belongs to no pool

    // Called once for every copy, before it is first used.
    virtual void Init(Engine::Ref<Zadodir::Pool<T>> pool, const T& /*original*/) { Pool = pool; }
    virtual void ReturnToPool() {
        if (Pool) Pool->ReturnToPool(static_cast<T&>(*this));
    }

private:
    friend class Zadodir::Pool<T>;
    bool _isFree = false;
};

template <class T>
class Pool : public Engine::Component {
public:
    Engine::Ref<T> PoolItem;  // the template

    void Initialize(Engine::Ref<T> itemToInit, int preheat, bool silent = false) {
        if (!itemToInit) return silent ? void() : TraceFailure(GameLogTag::Behaviour);
        PoolItem = itemToInit;
        _poolItems.clear();
        while (preheat-- > 0) InstantiateAdditionalItem(silent);
    }
    void Initialize(Engine::Ref<T> itemToInit, Engine::Ref<Engine::Object> parent, std::string_view name,
                    int preheat) {
        Initialize(itemToInit, preheat, true);
        if (!parent) return;
        MakeTransformChild(parent, Owner());
        Owner().SetName(name);
    }

    // Takes a free item, or a new one if none is free. Absent if there is neither a free item nor a template.
    Engine::Ref<T> GetItem(Engine::Ref<Engine::Object> parent = {}, bool random = false) {
        std::erase(_poolItems, Engine::Ref<T>());  // items that were destroyed while they were free
        if (_poolItems.empty()) InstantiateAdditionalItem(true);
        if (_poolItems.empty()) return nullptr;
        const int count = static_cast<int>(_poolItems.size());
        auto at =
            _poolItems.begin() + (random && count > 1 ? Engine::Random::Current().Int(0, count) : count - 1);
        Engine::Ref<T> item = *at;
        _poolItems.erase(at);
        item->_isFree = false;
        if (parent) MakeTransformChild(parent, item->Owner());
        item->Owner().SetActive(true);
        return item;
    }

    void ReturnToPool(T& item) {
        if (item.IsDestroyed()) return;
        if (item._isFree)
            return Tarvik::Log::TraceErrorFormat(GameLogTag::Pool, &item,
                                                 "{0} was returned to its pool twice", item.Owner().Name());
        Park(item);
    }

    Engine::Ref<T> InstantiateAdditionalItem(bool silent = false) {
        if (PoolItem) return AddManually(*PoolItem);
        if (!silent) TraceFailure(GameLogTag::Pool);
        return nullptr;
    }
    // Adds a copy of `itemForPool`, not the item itself.
    Engine::Ref<T> AddManually(const T& itemForPool) {
        Engine::Ref<T> item = itemForPool.Owner().Copy(&Owner())->template Get<T>();
        item->Init(this, itemForPool);
        Park(*item);
        InitPoolItem(*item);
        return item;
    }
    void AddFromList(const std::vector<Engine::Ref<T>>& items) {
        for (const Engine::Ref<T>& item : items) AddManually(*item);
    }

protected:
    virtual void InitPoolItem(T& /*currentlyInstantiatedItem*/) {}  // called once for every copy

private:
    void Park(T& item) {
        item._isFree = true;
        MakeTransformChild(&Owner(), item.Owner());
        item.Owner().SetActive(false);
        _poolItems.push_back(&item);
    }
    void TraceFailure(int tag) {
        Tarvik::Log::TraceError(tag, this, "Failed to initialize pool " + Owner().Name());
    }

    std::vector<Engine::Ref<T>> _poolItems;  // the free items
};

}  // namespace Zadodir
