#include "game/kitchen/boosters/BoosterInfo.h"

#include <limits>

namespace Zadodir {

void BoosterInfo::Describe(Engine::Fields<BoosterInfo>& f) {
    f.Value("type", &BoosterInfo::Type);
    f.Value("open_level", &BoosterInfo::OpenLevel);
    f.Value("parts_count", &BoosterInfo::PartsCount);
    f.Value("pack_count", &BoosterInfo::PackCount);
    f.Value("booster_price", &BoosterInfo::BoosterPrice);
    f.Value("moment_of_need_price", &BoosterInfo::MomentOfNeedPrice);
    f.Value("moment_of_need_pack_count", &BoosterInfo::MomentOfNeedPackCount);
    f.Value("time", &BoosterInfo::Time);
}

int32_t BoosterInfo::GetPackCount(bool isMomentOfNeed) const {
    if (isMomentOfNeed && MomentOfNeedPackCount != 0) return MomentOfNeedPackCount;
    return PackCount == 0 ? 1 : PackCount;
}

int32_t BoosterInfo::GetPackPrice(bool isMomentOfNeed) const {
    return isMomentOfNeed && MomentOfNeedPrice > 0 ? MomentOfNeedPrice : BoosterPrice;
}

int32_t BoosterInfo::GetPackParts(bool isMomentOfNeed) const {
    const int64_t parts = int64_t{GetPackCount(isMomentOfNeed)} * PartsCount;
    return static_cast<int32_t>(std::min<int64_t>(parts, std::numeric_limits<int32_t>::max()));
}

float BoosterInfo::GetCount(int32_t parts) const {
    return PartsCount == 0 ? 0 : static_cast<float>(parts) / static_cast<float>(PartsCount);
}

}  // namespace Zadodir
