#include "game/room/tasks/RoomIconsScrollInfo.h"

namespace Zadodir {

using Engine::Fields;

void RoomEventIconInfo::Describe(Fields<RoomEventIconInfo>& f) {
    f.Value("name", &RoomEventIconInfo::Name);
    f.Value("priority", &RoomEventIconInfo::Priority);
}
void RoomOfferIconInfo::Describe(Fields<RoomOfferIconInfo>& f) {
    f.Value("min_duration", &RoomOfferIconInfo::MinDuration).Format("cmplx");
    f.Value("priority", &RoomOfferIconInfo::Priority);
}
void RoomIconsScrollInfo::Describe(Fields<RoomIconsScrollInfo>& f) {
    f.List("event", &RoomIconsScrollInfo::EventIconInfos).Parent("event_icons");
    f.List("offer", &RoomIconsScrollInfo::OfferIconInfos).Parent("offer_icons");
}
void RoomIconsScrollInfo::OnAfterParsing() {
    std::stable_sort(OfferIconInfos.begin(), OfferIconInfos.end(),
                     [](auto& a, auto& b) { return a.MinDuration > b.MinDuration; });
}

}  // namespace Zadodir
