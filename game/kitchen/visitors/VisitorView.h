// A visitor as he is seen, and the pool of those who may come.
#pragma once

#include "game/core/basics/Pool.h"

namespace Zadodir {

class VisitorView : public Engine::Component {};

class VisitorViewPoolItem final : public PoolItemBase<VisitorViewPoolItem> {
public:
    std::string VisitorName;

    Engine::Ref<VisitorView> View() const { return Get<VisitorView>(); }

    static void Describe(Engine::Fields<VisitorViewPoolItem>& f) {
        f.Value("visitor", &VisitorViewPoolItem::VisitorName);
    }
};

class PoolVisitorView final : public Pool<VisitorViewPoolItem> {};

}  // namespace Zadodir
