// Handlers for avatars and frames that an event gives. They describe how the player got an item, and may take
// it back.
#pragma once

#include <memory>

#include "engine/core/Referable.h"
#include "framework/utils/TimeDelta.h"
#include "game/meta/events/tournaments/TournamentStateEnum.h"
#include "game/meta/vanity/VanityItemId.h"

namespace Zadodir {

class VanityItemsController;
struct VanityUnlockItem;

class BaseVanityItemHandler : public Engine::Referable {
public:
    explicit BaseVanityItemHandler(VanityItemsController& looks) : Looks(looks) {}

    VanityItemId Item;

    virtual std::string Source() const = 0;  // the source of the item in analytics events
    // If a description is empty, `VanityItemInfoView` shows a general text about items of events.
    virtual std::string LockedItemDescription() const { return {}; }
    virtual std::string UnlockedItemDescription() const = 0;
    // The time until the player loses the item; zero for no countdown.
    virtual Tarvik::TimeDelta GetRemainingTime() const { return {}; }

    virtual void Init(const VanityItemId& item);
    virtual void SetActive(bool active) = 0;  // `active`: whether the player has the item

    // Null for items that don't come from an event. Also null for an unknown event, which is logged.
    static std::unique_ptr<BaseVanityItemHandler> TryCreate(const VanityUnlockItem& item,
                                                            VanityItemsController& looks);

protected:
    VanityItemsController& Looks;
};

// The frame for a place in the player's last tournament, such as "tournament_2" for the second place.
class TournamentFramesHandler final : public BaseVanityItemHandler {
public:
    using BaseVanityItemHandler::BaseVanityItemHandler;
    static constexpr std::string_view ItemNamePrefix = "tournament_";

    std::string Source() const override { return "tournament_won"; }
    std::string UnlockedItemDescription() const override;
    void Init(const VanityItemId& item) override;
    void SetActive(bool active) override;

private:
    void OnEventStateChanged(TournamentStateEnum state);

    int32_t _itemRank = 0;
};

// Items won in a star tournament stay with the player.
class StarTournamentVanityItemsHandler final : public BaseVanityItemHandler {
public:
    using BaseVanityItemHandler::BaseVanityItemHandler;

    std::string Source() const override { return "star_tournament_won"; }
    std::string UnlockedItemDescription() const override;
    void SetActive(bool) override {}
};

}  // namespace Zadodir
