#include "game/meta/shop/SpecialOfferInfo.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Fields;

void BaseSpecialOfferInfo::Describe(Fields<BaseSpecialOfferInfo>& f) {
    f.Value("name", &BaseSpecialOfferInfo::Name);
    f.Value("disabled", &BaseSpecialOfferInfo::Disabled).SkipDefault();
    f.Value("start_time", &BaseSpecialOfferInfo::StartTime).SkipDefault();
    f.Value("end_time", &BaseSpecialOfferInfo::EndTime).SkipDefault();
    f.List("user_segment", &BaseSpecialOfferInfo::UserSegments).Parent("user_segments");
}

void SpecialOfferNotification::Describe(Fields<SpecialOfferNotification>& f) {
    f.Value("started", &SpecialOfferNotification::StartedNotification).SkipDefault();
    f.Value("end_soon", &SpecialOfferNotification::EndSoonNotification).SkipDefault();
}

void PurchaseLink::Describe(Fields<PurchaseLink>& f) {
    f.Value("group", &PurchaseLink::GroupName);
    f.Value("name", &PurchaseLink::PurchaseName);
    f.Value("tier_offset", &PurchaseLink::TierOffset);
}

void SpecialOfferInfo::Describe(Fields<SpecialOfferInfo>& f) {
    f.Base<BaseSpecialOfferInfo>();
    f.Value("view", &SpecialOfferInfo::View);
    f.Value("duration", &SpecialOfferInfo::Duration).Format("cmplx");
    f.Value("priority", &SpecialOfferInfo::Priority);
    f.Value("show_when", &SpecialOfferInfo::ShowWhen).SkipDefault();
    f.Value("loop", &SpecialOfferInfo::Loop).Format("cmplx");
    f.Value("min_purchases_count", &SpecialOfferInfo::MinPurchasesCount).SkipDefault();
    f.Value("previous_name", &SpecialOfferInfo::PreviousName);
    f.Value("first_starter_pack", &SpecialOfferInfo::FirstStarterPack);
    f.Value("purchases_limit", &SpecialOfferInfo::PurchasesLimit);
    f.Value("endless_offer", &SpecialOfferInfo::EndlessOffer);
    f.Value("notification", &SpecialOfferInfo::Notification).SkipDefault();
    f.List("purchase", &SpecialOfferInfo::PurchaseLinks).Parent("purchases");
    f.List("block_special_offer", &SpecialOfferInfo::BlockSpecialOffers).Parent("block_special_offers");
}

bool SpecialOfferInfo::IsOneTimeOffer() const {
    return Duration.IsZero() && EndTime == DateTime() && !EndlessOffer;
}

void EventOfferInfo::Describe(Fields<EventOfferInfo>& f) {
    f.Base<SpecialOfferInfo>();
    f.Value("event", &EventOfferInfo::Event);
    f.Value("start_offset", &EventOfferInfo::StartOffset).Format("cmplx");
    f.Value("end_offset", &EventOfferInfo::EndOffset).Format("cmplx");
}

void SpecialOffersWaveInfo::Describe(Fields<SpecialOffersWaveInfo>& f) {
    f.Base<BaseSpecialOfferInfo>();
    f.Value("daily_limit", &SpecialOffersWaveInfo::DailyLimit);
    f.Value("interval", &SpecialOffersWaveInfo::Interval).Format("cmplx");
    f.List("special_offer", &SpecialOffersWaveInfo::SpecialOffers);
}

void SpecialOfferViewInfo::Describe(Fields<SpecialOfferViewInfo>& f) {
    f.Value("name", &SpecialOfferViewInfo::Name);
    f.Value("window", &SpecialOfferViewInfo::Window);
    f.Value("icon", &SpecialOfferViewInfo::Icon);
    f.Value("title", &SpecialOfferViewInfo::Title);
    f.Value("decor", &SpecialOfferViewInfo::Decor);
    f.Value("character", &SpecialOfferViewInfo::Character);
    f.Value("phrase_type", &SpecialOfferViewInfo::PhraseType);
    f.Value("window_show_once", &SpecialOfferViewInfo::WindowShowOnce);
    f.Value("only_now_timer", &SpecialOfferViewInfo::OnlyNowTimer);
}

}  // namespace Zadodir
