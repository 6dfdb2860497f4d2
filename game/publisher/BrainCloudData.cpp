#include "game/publisher/BrainCloudData.h"

#include <array>

#include "engine/core/Text.h"
#include "engine/data/JsonRecord.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Json;

void BrainCloudData::Describe(Engine::Fields<BrainCloudData>& f) {
    f.Value("ProfileId", &BrainCloudData::ProfileId);
    f.Value("AnonymousId", &BrainCloudData::AnonymousId);
    f.Value("ShopAdCount", &BrainCloudData::ShopAdCount);
    f.Value("ShopAdTime", &BrainCloudData::ShopAdTime);
    f.Value("TaskAdCount", &BrainCloudData::TaskAdCount);
    f.Value("TaskAdTime", &BrainCloudData::TaskAdTime);
    f.Value("EnergyAdCount", &BrainCloudData::EnergyAdCount);
    f.Value("EnergyAdTime", &BrainCloudData::EnergyAdTime);
    f.Value("DoubleAdCount", &BrainCloudData::DoubleAdCount);
    f.Value("DoubleAdTime", &BrainCloudData::DoubleAdTime);
    f.Value("UpdateAdCount", &BrainCloudData::UpdateAdCount);
    f.Value("UpdateAdTime", &BrainCloudData::UpdateAdTime);
    f.Value("HardAdCount", &BrainCloudData::HardAdCount);
    f.Value("HardAdTime", &BrainCloudData::HardAdTime);
    f.Value("SoftAdCount", &BrainCloudData::SoftAdCount);
    f.Value("SoftAdTime", &BrainCloudData::SoftAdTime);
    f.Value("SkipByAdCount", &BrainCloudData::SkipByAdCount);
    f.Value("SkipByAdAdTime", &BrainCloudData::SkipByAdAdTime);
    f.Value("GetX2RewardAdCount", &BrainCloudData::GetX2RewardAdCount);
    f.Value("GetX2RewardAdTime", &BrainCloudData::GetX2RewardAdTime);
    f.Value("RandomAdBoostAdCount", &BrainCloudData::RandomAdBoostAdCount);
    f.Value("RandomAdBoostAdTime", &BrainCloudData::RandomAdBoostAdTime);
}

std::string BrainCloudData::ToJson() const {
    return Engine::ToJsonText(*this);
}

bool BrainCloudData::Restore(const Json& json) {
    for (const char* id : {"ProfileId", "AnonymousId"}) {
        const Json* value = json.Find(id);
        if (value && value->IsText()) continue;
        Tarvik::Log::TraceErrorFormat(GameLogTag::Login, "The publisher's record has no {0} and is not used",
                                      id);
        return false;
    }
    for (const Engine::Field& field : Engine::TypeOf<BrainCloudData>().Fields) {
        const Json* value = json.Find(field.Name);
        if (!value) continue;
        std::string text = value->IsText() ? value->AsText() : value->ToText();
        if (!field.Value->Read(text, {}, field.In(this)))
            Tarvik::Log::TraceErrorFormat(GameLogTag::Login, "The publisher's record has an unreadable {0}",
                                          field.Name);
    }
    return true;
}

// ---- Periods ---------------------------------------------------------------------------------------------

static constexpr const char* PeriodForm = "yyyy-MM-dd HH:mm:ss";

std::string WritePeriodEnd(DateTime end) {
    return end.ToText(PeriodForm);
}

static bool TakeOut(std::string& text, std::initializer_list<std::string_view> marks) {
    for (std::string_view mark : marks)
        if (size_t place = text.find(mark); place != std::string::npos)
            return text.erase(place, mark.size()), true;
    return false;
}

bool ReadPeriodEnd(std::string_view written, DateTime& end) {
    if (DateTime::TryParse(written, PeriodForm, end)) return true;

    std::string text = Engine::Replace(written, "\u202f", " ");
    const bool isMorning = TakeOut(text, {"AM", "上午", "午前", "오전"});
    const bool isAfternoon = !isMorning && TakeOut(text, {"PM", "下午", "午後", "오후"});
    const bool hasHalves = isMorning || isAfternoon;
    text = Engine::Replace(Engine::Trim(text), "  ", " ");

    // With "AM" or "PM", month/day/year is tried before day/month/year.
    const char* slashes[] = {"d/M/yyyy H:m:s", "M/d/yyyy H:m:s"};
    const std::array forms{"yyyy/M/d H:m:s", "yyyy-M-d H:m:s",   "yyyy. M. d. H:m:s",
                           "d.M.yyyy H:m:s", slashes[hasHalves], slashes[!hasHalves]};
    for (const char* form : forms) {
        if (!DateTime::TryParse(text, form, end)) continue;
        const int hour = end.Parts().Hour;
        if (isMorning && hour == 12) end = end - 12 * Engine::TicksPerHour;
        if (isAfternoon && hour < 12) end = end + 12 * Engine::TicksPerHour;
        return true;
    }
    return false;
}

bool IsProcessTimeOut(DateTime now, std::string_view end) {
    DateTime read;
    return !ReadPeriodEnd(end, read) || read < now;
}

int32_t IsProcessTimeOutHour(DateTime now, std::string_view since) {
    if (since.empty()) return 0;
    DateTime read;
    if (!ReadPeriodEnd(since, read)) return 1;
    return now - read > ProcessPeriod ? static_cast<int32_t>((now - read) / ProcessPeriod) : 0;
}

}  // namespace Zadodir
