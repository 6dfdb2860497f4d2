/*
 * Ends subscriptions, all together or one by its number.
 */
#include "framework/events/Subscriptions.h"

namespace Tarvik {

void Subscriptions::End() {
    for (const Subscription& subscription : std::exchange(_subscriptions, {})) subscription.Unsubscribe();
}

void Subscriptions::End(uint32_t number) {
    const auto found = std::ranges::find(_subscriptions, number, &Subscription::Number);
    if (found == _subscriptions.end()) return;
    // The entry leaves the list before its Unsubscribe runs, so that call may change the list.
    const Subscription heard = std::move(*found);
    _subscriptions.erase(found);
    heard.Unsubscribe();
}

}  // namespace Tarvik
