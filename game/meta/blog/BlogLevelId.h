// The progress of the blog in per cent of its levels: 250 is the middle of the third level.
#pragma once

#include <cmath>
#include <compare>

#include "engine/data/Type.h"

namespace Zadodir {

struct BlogLevelId {
    static constexpr float MaxPercent = 100;

    float FullPercent = 0;

    BlogLevelId() = default;
    explicit BlogLevelId(float fullPercent) : FullPercent(fullPercent) {}
    BlogLevelId(int32_t levelIndex, float percent)
        : FullPercent(static_cast<float>(levelIndex) * MaxPercent + percent) {}

    int32_t LevelIndex() const {
        return static_cast<int32_t>(FullPercent) / static_cast<int32_t>(MaxPercent);
    }
    float Percent() const { return std::fmod(FullPercent, MaxPercent); }
    bool IsValid() const { return LevelIndex() >= 0 && Percent() >= 0 && Percent() <= MaxPercent; }

    auto operator<=>(const BlogLevelId&) const = default;
    BlogLevelId operator+(float percent) const { return BlogLevelId(FullPercent + percent); }
    BlogLevelId operator-(float percent) const { return BlogLevelId(FullPercent - percent); }

    static void Describe(Engine::Fields<BlogLevelId>& f) {
        f.Value("FullPercent", &BlogLevelId::FullPercent);
    }
};

}  // namespace Zadodir
