// The row of a competitor in a tournament's list.
#pragma once

#include "engine/object/Component.h"
#include "engine/text/FontMaterial.h"
#include "game/meta/events/tournaments/PlayerInfo.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class AnimatedGiftboxView;
class PlayerAppearance;
class TextWrapper;
class TournamentRatingView;

// The colours of a row by its type: "player" for the player's own, "rank_1" to "rank_3" for the best, and
// "generic" for all others.
struct RatingItemColorScheme {
    static constexpr const char* GenericType = "generic";
    static constexpr const char* PlayerType = "player";
    static constexpr const char* RankType = "rank_{0}";

    std::string Type;
    Engine::Color RankText, NameText, ClanText, ScoreText, ScoreBlock, Background;
    std::shared_ptr<const Engine::FontMaterial> RankTextMaterial;

    static void Describe(Engine::Fields<RatingItemColorScheme>& f);
};

class RatingColors final : public Engine::DataAsset {
public:
    std::vector<RatingItemColorScheme> Schemes;

    // Returns the generic scheme if `type` has none.
    const RatingItemColorScheme* Find(const std::string& type) const;
    static std::string TypeOf(bool isSelf, int32_t rank);

    static void Describe(Engine::Fields<RatingColors>& f);
};

class TournamentRatingItem final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> Content;
    Engine::Ref<TextWrapper> RankText, NameText, ClanText, ScoreText;
    Engine::Ref<TextWrapper> WorthText;
    Engine::Ref<TextWrapper> GoalText;
    Engine::Ref<Zadodir::PlayerAppearance> PlayerAppearance;
    Engine::Ref<AnimatedGiftboxView> PrizeView;
    Engine::Ref<Engine::Image> CrownView, TargetView, PrizeRankView, ColorBlock, Background;
    Engine::Ref<Engine::Object> RewardHintPlace;
    std::vector<std::shared_ptr<const Engine::Sprite>> PrizeRankSprites;  // the medals of the first ranks
    // The prize's animation and skin by rank; the last entry is for all further ranks.
    std::vector<std::string> PrizeAnimNames, PrizeAnimSkins;
    std::vector<std::shared_ptr<const Engine::Sprite>> CrownSprites;
    std::shared_ptr<const RatingColors> ColorSchemes;

    void Setup(const PlayerInfo& info, bool isSelf, TournamentRatingView& list);
    const PlayerInfo& Info() const { return _info; }

    static void Describe(Engine::Fields<TournamentRatingItem>& f);

private:
    void SetupAppearance();
    void SetupCrown();
    void SetupColorScheme();
    void SetupReward();
    void SetupGoal(bool hasPrize);
    void SetupTarget();
    void OnClickPrizeButton();

    PlayerInfo _info;
    bool _isSelf = false, _showsLeague = false;
    Engine::Ref<TournamentRatingView> _list;
};

}  // namespace Zadodir
