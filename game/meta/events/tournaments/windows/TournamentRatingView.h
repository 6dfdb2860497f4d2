// The list of a tournament's competitors. Only rows in sight are made, and used again. The player's own stands over the
// others: it can pass them on its way to a new place, and it stays at the edge when the list is scrolled away from it.
// What is shown, and what can be won, is said by derived classes.
#pragma once

#include "engine/object/Component.h"
#include "engine/ui/Padding.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/meta/events/tournaments/TournamentDivision.h"
#include "game/meta/events/tournaments/windows/RankChange.h"

namespace Engine {
class ListView;
class RectMask;
class ScrollView;
}  // namespace Engine

namespace Zadodir {

class RewardHintsHolder;
class TextWrapper;
class TournamentRatingItem;

class TournamentRatingView : public Engine::Component {
public:
    using Division = std::shared_ptr<const TournamentDivision>;
    using Player = std::shared_ptr<const PlayerInfo>;
    using Rewards = std::vector<RewardItemInfo>;

    Engine::Ref<Engine::ListView> Rows;
    Engine::Ref<TournamentRatingItem> PlayerRow;
    Engine::Ref<Engine::ScrollView> Scroll;
    Engine::Ref<Engine::RectMask> ViewportMask;
    Engine::Ref<RewardHintsHolder> HintsHolder;
    Engine::Ref<Engine::Object> Status;
    Engine::Ref<TextWrapper> StatusText;
    RankChangeSettings Movement;
    Engine::Callback<> ClaimRewardAction;  // of the player's prize, as soon as it can be claimed

    // As it stands now. What the player has won since then may be newer than the list: the own row shows it when the
    // player opens the list.
    void UpdateRatingList(bool useLocalPlayerInfo);
    virtual bool UpdateStatusMessage();  // whether there is something to say
    // From the place where the player was seen last; 0 when there is none.
    void PlayAnimation(int32_t previousRank, int32_t currentRank);
    bool IsPlayerMoving() const { return _changeTime < _change.Length(); }

    // ---- For the rows
    virtual bool ShowTop3Frames() const { return true; }
    virtual Rewards GetRewardAtRank(int32_t rank) const = 0;
    virtual bool CanPlayerClaimReward() const = 0;
    virtual bool IsOver() const = 0;
    Player NextToOvertake() const;  // by the player; none for the first one

    static void Describe(Engine::Fields<TournamentRatingView>& f);

    void Enabled() override;
    void Disabled() override;
    void Step() override;

protected:
    virtual Division GetDivisionInfo() const = 0;
    virtual Player CreateLocalPlayerInfo(int32_t rank) const = 0;
    virtual void UpdateSeenRank() = 0;    // plays the change since the last look
    bool ShowStatus(const char* textId);  // or nothing; answers whether there is a text

private:
    void ReadPlaces();
    void ShowRow(TournamentRatingItem& row, int entry);
    Engine::Task ShowPlayer();
    void ScrollToPlayer();
    void PlaceRows();
    void PlacePlayer();
    void EndMoving();
    Engine::Rect CellOf(int entry) const;  // in the space of the rows

    std::vector<Player> _places;
    int _player = -1;  // among them; -1 when the player isn't
    RankChange _change;
    float _changeTime = 0;
    Engine::TaskHandle _showing;
    std::optional<Engine::Padding> _initialPadding;
};

}  // namespace Zadodir
