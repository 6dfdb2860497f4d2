#include "game/publisher/AdAllowance.h"

#include "game/ads/AdvertisementManager.h"
#include "game/core/state/GameState.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Ref;

namespace {

struct Row {
    const char* Slot;  // the publisher's name for this kind of advert
    int32_t BrainCloudData::*Count;
    // For daily adverts the end of the day, else the time after which each `ProcessPeriod` adds an advert.
    std::string BrainCloudData::*Time;
    bool IsDaily = true;
};

const Row& RowOf(AdKind kind) {
    using Data = BrainCloudData;
    static const Row rows[] = {
        {"gift_mfzs", &Data::ShopAdCount, &Data::ShopAdTime},
        {"shop_mfzs", &Data::TaskAdCount, &Data::TaskAdTime},
        {"box_mfzs", &Data::EnergyAdCount, &Data::EnergyAdTime, false},
        {"double_mfzs", &Data::DoubleAdCount, &Data::DoubleAdTime},
        {"fast_mfzs", &Data::UpdateAdCount, &Data::UpdateAdTime, false},
        {"dj_mfzs", &Data::HardAdCount, &Data::HardAdTime},
        {"home_mfzs", &Data::SoftAdCount, &Data::SoftAdTime},
        {"pass_mfzs", &Data::SkipByAdCount, &Data::SkipByAdAdTime},
        {"mission_mfzs", &Data::GetX2RewardAdCount, &Data::GetX2RewardAdTime},
        {"skin_mfzs", &Data::RandomAdBoostAdCount, &Data::RandomAdBoostAdTime},
    };
    return rows[static_cast<size_t>(kind)];
}

DateTime EndOfDay(DateTime now) {
    const Engine::DateParts today = now.Parts();
    return DateTime({today.Year, today.Month, today.Day, 23, 59, 59});
}

// The current hour with the minutes and seconds of `last`, but not later than now.
DateTime AtMinutesOf(DateTime last, DateTime now) {
    Engine::DateParts parts = now.Parts();
    parts.Minute = last.Parts().Minute;
    parts.Second = last.Parts().Second;
    parts.Ticks = 0;
    return std::min(DateTime(parts), now);
}

}  // namespace

bool AdAllowance::IsOffered() const {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    const auto adverts = AdvertisementManager::Instance();
    return Left() > 0 && publisher->CheckAdReady(RowOf(_kind).Slot) &&
           (!_placement || (adverts && adverts->IsPlacementAvailable(*_placement)));
}

void AdAllowance::Watch(const std::function<bool()>& pay, const Engine::Callback<>& counted) const {
    if (Left() <= 0) return;
    const auto watched = [allowance = *this, pay, counted] {
        if (!pay()) return;
        allowance.Use();
        counted();
    };
    VelkManager::Instance()->OnShowAd(RowOf(_kind).Slot, watched, _placement);
}

int32_t AdAllowance::Left() const {
    Ref<VelkManager> publisher = VelkManager::Instance();
    return publisher ? publisher->BrainCloudData.*RowOf(_kind).Count : 0;
}

// Reports the advert to the publisher when the reward is saved.
void AdAllowance::Use() const {
    if (Left() <= 0) return;
    const Ref<VelkManager> publisher = VelkManager::Instance();
    --(publisher->BrainCloudData.*RowOf(_kind).Count);
    GameState::Instance().WhenSaved({publisher.Get(), [publisher] { publisher->GameSystemReport(); }});
}

void AdAllowance::Refresh(const Engine::Callback<>& refreshed) const {
    Ref<VelkManager> publisher = VelkManager::Instance();
    if (!publisher) return;
    // A new player, who has no stored time yet, gets all adverts for energy and upgrades at once.
    const Row& row = RowOf(_kind);
    int32_t& count = publisher->BrainCloudData.*row.Count;
    if (!row.IsDaily && (publisher->BrainCloudData.*row.Time).empty() && count <= 0) count = _most;
    auto onTime = [allowance = *this, refreshed](DateTime now) {
        allowance.Fill(now);
        refreshed();
    };
    publisher->GetServerTime({publisher.Get(), onTime});
}

Tarvik::TimeDelta AdAllowance::UntilMore() const {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    const std::optional<DateTime> now = publisher ? publisher->ServerTime() : std::nullopt;
    DateTime end;
    if (!now || !ReadPeriodEnd(publisher->BrainCloudData.*RowOf(_kind).Time, end)) return {};
    if (!RowOf(_kind).IsDaily) end = end + ProcessPeriod;
    return Tarvik::TimeDelta::FromSpan(std::max<int64_t>(end - *now, 0));
}

void AdAllowance::Fill(DateTime now) const {
    Ref<VelkManager> publisher = VelkManager::Instance();
    const Row& row = RowOf(_kind);
    int32_t& count = publisher->BrainCloudData.*row.Count;
    std::string& time = publisher->BrainCloudData.*row.Time;
    DateTime last;
    ReadPeriodEnd(time, last);
    if (row.IsDaily) {
        if (!IsProcessTimeOut(now, time)) return;
        time = WritePeriodEnd(EndOfDay(now));
        count = _most;
    } else if (time.empty()) {
        time = WritePeriodEnd(now + ProcessPeriod);
    } else {
        const int32_t periods = IsProcessTimeOutHour(now, time);
        if (periods <= 0) return;
        // While no advert is missing, `time` isn't updated. The next advert that is watched may therefore be
        // restored at the next `Refresh`.
        if (count < _most) {
            time = WritePeriodEnd(count + periods < _most ? AtMinutesOf(last, now) : now);
            count = std::min(count + periods, _most);
        }
    }
    publisher->GameSystemReport();
}

}  // namespace Zadodir
