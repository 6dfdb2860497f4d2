#include "game/kitchen/visitors/CommonVisitorsManager.h"

#include "framework/events/EventManager.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"

namespace Zadodir {

using Engine::Promise;

VisitorsController& CommonVisitorsManager::Roster() {
    return GameState::Instance().Get<VisitorsController>();
}

CommonVisitorsManager::Names CommonVisitorsManager::GetWindowVisitorNames(bool unlockedOnly) const {
    Names names = Roster().GetNonDefaultVisitorNames();
    if (unlockedOnly)
        std::erase_if(names, [](const std::string& name) {
            return !Roster().IsVisitorUnlocked(name) && !Roster().GetVisitorInfo(name)->CanBuy();
        });
    return names;
}

Promise<CommonVisitorsManager::Icon> CommonVisitorsManager::GetVisitorIcon(const std::string& visitorName) {
    Promise<Icon> icon;
    Engine::Ref<CommonVisitorsManager> self = this;
    auto show = [self, icon, visitorName](const std::shared_ptr<const VisitorsAssetsHolder>& icons) {
        if (self) self->_visitorsAssetsHolder = icons;
        icon.Resolve(icons->GetVisitorSprite(visitorName));
    };
    auto giveUp = [icon](const std::exception& failure) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Manager, "LoadAvatarSpriteSetup failed: {0}",
                                      failure.what());
        icon.Resolve(nullptr);
    };
    _icons.Load().Then(show).Catch(giveUp);
    return icon;
}

bool CommonVisitorsManager::TryBuyVisitor(const std::string& name) {
    auto wallet = CurrencyManager::Instance();
    auto visitor = Roster().GetVisitorInfo(name);
    if (!wallet || !visitor || !visitor->CanBuy() || Roster().IsVisitorUnlocked(name)) return false;

    int32_t missing = wallet->GetCurrencyCountToBuy(CurrencyType::Hard, visitor->Price);
    if (missing > 0) {
        wallet->ShowCurrencyStoreWindow(CurrencyType::Hard, missing);
        return false;
    }
    {
        UnsaveGroup step;
        wallet->TrySpendCurrency(CurrencyType::Hard, visitor->Price, missing, "decor");
        Roster().UnlockVisitor(name);
        if (!Roster().HasMaxVisitors()) Roster().SetVisitorSelection(name, true);
    }
    Tarvik::EventManager::Fire(
        AnalyticsEvent{"visitor_purchased", {{"name", name}, {"price_hard", visitor->Price}}, {}});
    OnVisitorPurchased.Fire(name);
    return true;
}

}  // namespace Zadodir
