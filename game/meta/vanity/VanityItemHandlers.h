// They watch over avatars and frames that come with an event: say why the player has one, and take it back when another
// has earned it.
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

    virtual std::string Source() const = 0;  // for reports
    // What the window says of it; empty: what it says of all such items.
    virtual std::string LockedItemDescription() const { return {}; }
    virtual std::string UnlockedItemDescription() const = 0;
    // After which it goes; zero when it stays.
    virtual Tarvik::TimeDelta GetRemainingTime() const { return {}; }

    virtual void Init(const VanityItemId& item);
    virtual void SetActive(bool active) = 0;  // watches, or no longer

    // None when nobody has to watch. An event that nobody knows is told to the log.
    static std::unique_ptr<BaseVanityItemHandler> TryCreate(const VanityUnlockItem& item,
                                                            VanityItemsController& looks);

protected:
    VanityItemsController& Looks;
};

// "tournament_2" is for who came second in the last tournament.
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

// What was won in a star tournament stays.
class StarTournamentVanityItemsHandler final : public BaseVanityItemHandler {
public:
    using BaseVanityItemHandler::BaseVanityItemHandler;

    std::string Source() const override { return "star_tournament_won"; }
    std::string UnlockedItemDescription() const override;
    void SetActive(bool) override {}
};

}  // namespace Zadodir
