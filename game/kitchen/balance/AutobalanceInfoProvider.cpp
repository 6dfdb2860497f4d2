#include "game/kitchen/balance/AutobalanceInfoProvider.h"

namespace Zadodir {

static float* AsFloat(const Engine::Field& field, AutobalanceInfo& info) {
    return field.Value->Id == typeid(float) ? static_cast<float*>(field.In(&info)) : nullptr;
}
static int32_t* AsInt(const Engine::Field& field, AutobalanceInfo& info) {
    return field.Value->Id == typeid(int32_t) ? static_cast<int32_t*>(field.In(&info)) : nullptr;
}

AutobalanceInfoProvider::AutobalanceInfoProvider(const AutobalanceInfo* globalInfo,
                                                 const AutobalanceInfo* localInfo,
                                                 const AutobalanceInfo* optionalOverrides) {
    ObjectMerger<AutobalanceInfo> merger(globalInfo, localInfo);
    _debugInfo = merger.ToString();
    MergedInfo = merger.Result;
    if (optionalOverrides && MergedInfo)
        MergedInfo = ObjectMerger<AutobalanceInfo>(&*MergedInfo, optionalOverrides).Result;

    if (MergedInfo) _usable = *MergedInfo;
    for (const Engine::Field& field : Engine::TypeOf<AutobalanceInfo>().Fields) {
        float* number = AsFloat(field, _usable);
        if (number && !std::isfinite(*number)) *number = 0;
        int32_t* count = AsInt(field, _usable);
        if (count && *count == AutobalanceInfo::UnsetInt) *count = 0;
    }
}

std::vector<std::string> AutobalanceInfoProvider::UnsetFields() const {
    std::vector<std::string> names;
    AutobalanceInfo info = MergedInfo.value_or(AutobalanceInfo());
    for (const Engine::Field& field : Engine::TypeOf<AutobalanceInfo>().Fields) {
        const float* number = AsFloat(field, info);
        const int32_t* count = AsInt(field, info);
        if ((number && !std::isfinite(*number)) || (count && *count == AutobalanceInfo::UnsetInt))
            names.push_back(field.Name);
    }
    return names;
}

bool AutobalanceInfoProvider::HasDifficulty() const {
    return MergedInfo && MergedInfo->SavedSteps > 0 &&
           MergedInfo->DifficultyMin <= MergedInfo->DifficultyMax &&
           std::isfinite(MergedInfo->DifficultyMin + MergedInfo->DifficultyMax +
                         MergedInfo->DifficultyStepSize);
}

}  // namespace Zadodir
