// The list of a tournament's competitors. The player's own row lies in front of the others, and stays at the
// edge when the list is scrolled away from it.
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
    Engine::Callback<> ClaimRewardAction;  // called when the player taps their own prize and can claim it

    // With `useLocalPlayerInfo`, the player's own row is filled by `CreateLocalPlayerInfo`.
    void UpdateRatingList(bool useLocalPlayerInfo);
    virtual bool UpdateStatusMessage();  // returns whether there is a message
    // `previousRank` is the rank that the player saw last; 0: none.
    void PlayAnimation(int32_t previousRank, int32_t currentRank);
    bool IsPlayerMoving() const { return _changeTime < _change.Length(); }

    // ---- For the rows
    virtual bool ShowTop3Frames() const { return true; }
    virtual Rewards GetRewardAtRank(int32_t rank) const = 0;
    virtual bool CanPlayerClaimReward() const = 0;
    virtual bool IsOver() const = 0;
    Player NextToOvertake() const;

    static void Describe(Engine::Fields<TournamentRatingView>& f);

    void Enabled() override;
    void Disabled() override;
    void Step() override;

protected:
    virtual Division GetDivisionInfo() const = 0;
    virtual Player CreateLocalPlayerInfo(int32_t rank) const = 0;
    virtual void UpdateSeenRank() = 0;    // must also call `PlayAnimation`
    bool ShowStatus(const char* textId);  // null hides the status; returns whether there is a text

private:
    void ReadPlaces();
    void ShowRow(TournamentRatingItem& row, int entry);
    Engine::Task ShowPlayer();
    void ScrollToPlayer();
    void PlaceRows();
    void PlacePlayer();
    void EndMoving();
    Engine::Rect CellOf(int entry) const;  // in the coordinates of `Rows`

    std::vector<Player> _places;
    int _player = -1;  // the player's index in `_places`; -1 if the player isn't in it
    RankChange _change;
    float _changeTime = 0;
    Engine::TaskHandle _showing;
    std::optional<Engine::Padding> _initialPadding;
};

}  // namespace Zadodir
