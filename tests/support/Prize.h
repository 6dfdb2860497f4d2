// A record and one derived from it, for tests that read records.
#pragma once

#include "engine/core/Math.h"
#include "engine/data/Type.h"

struct Prize {
    virtual ~Prize() = default;
    int Count = 1;
    static void Describe(Engine::Fields<Prize>& f) { f.Value("count", &Prize::Count); }
};
struct GemPrize : Prize {
    Engine::Color Shine;
    static void Describe(Engine::Fields<GemPrize>& f) {
        f.Base<Prize>();
        f.Value("shine", &GemPrize::Shine);
    }
};
