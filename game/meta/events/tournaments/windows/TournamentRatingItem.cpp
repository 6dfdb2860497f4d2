#include "game/meta/events/tournaments/windows/TournamentRatingItem.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/events/tournaments/windows/TournamentRatingView.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/meta/rewards/windows/GiftboxView.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

void RatingItemColorScheme::Describe(Engine::Fields<RatingItemColorScheme>& f) {
    f.Value("type", &RatingItemColorScheme::Type);
    f.Value("rank", &RatingItemColorScheme::RankText);
    f.Value("rank_material", &RatingItemColorScheme::RankTextMaterial);
    f.Value("name", &RatingItemColorScheme::NameText);
    f.Value("clan", &RatingItemColorScheme::ClanText);
    f.Value("score", &RatingItemColorScheme::ScoreText);
    f.Value("score_block", &RatingItemColorScheme::ScoreBlock);
    f.Value("back", &RatingItemColorScheme::Background);
}

void RatingColors::Describe(Engine::Fields<RatingColors>& f) {
    f.List("schemes", &RatingColors::Schemes);
}

std::string RatingColors::TypeOf(bool isSelf, int32_t rank) {
    if (isSelf) return RatingItemColorScheme::PlayerType;
    return rank <= 3 ? Engine::Format(RatingItemColorScheme::RankType, rank)
                     : RatingItemColorScheme::GenericType;
}

const RatingItemColorScheme* RatingColors::Find(const std::string& type) const {
    for (const std::string& wanted : {type, std::string(RatingItemColorScheme::GenericType)})
        for (const RatingItemColorScheme& scheme : Schemes)
            if (scheme.Type == wanted) return &scheme;
    return nullptr;
}

// ---- TournamentRatingItem

void TournamentRatingItem::Describe(Engine::Fields<TournamentRatingItem>& f) {
    PARTS(f, Content, RankText, NameText, ClanText, ScoreText, WorthText, GoalText, PlayerAppearance,
          PrizeView, CrownView, TargetView, PrizeRankView, ColorBlock, Background, RewardHintPlace);
    f.List("medals", &TournamentRatingItem::PrizeRankSprites);
    f.List("prize_states", &TournamentRatingItem::PrizeAnimNames);
    f.List("prize_skins", &TournamentRatingItem::PrizeAnimSkins);
    f.List("crowns", &TournamentRatingItem::CrownSprites);
    f.Value("colors", &TournamentRatingItem::ColorSchemes).Required();
}

// The entry of `list` nearest to `index`; null if `list` is empty.
template <class T>
static const T* Nearest(const std::vector<T>& list, int32_t index) {
    return list.empty()
               ? nullptr
               : &list[static_cast<size_t>(std::clamp(index, 0, static_cast<int32_t>(list.size()) - 1))];
}

void TournamentRatingItem::Setup(const PlayerInfo& info, bool isSelf, TournamentRatingView& list) {
    _info = info;
    _isSelf = isSelf;
    _list = &list;
    RankText->SetupText(_info.Rank);
    NameText->SetupText(_info.DisplayName);
    ClanText->SetupText(_info.ClanName);
    ScoreText->SetupText(_info.Scores);
    SetupAppearance();
    SetupCrown();
    SetupColorScheme();
    SetupReward();
    SetupTarget();
}

void TournamentRatingItem::SetupAppearance() {
    VanityItemId frame = _info.Appearance.Frame;
    const bool isAmongBest = _info.Rank >= 1 && _info.Rank <= 3;
    if (isAmongBest && _list->ShowTop3Frames() && frame == VanityItemId::DefaultFrame)
        frame = {VanityItemAppearanceType::Default, "tournament_" + std::to_string(_info.Rank),
                 VanityItemType::Frame};
    PlayerAppearance->Setup(_info.Appearance.Avatar, frame);
    const bool hasMedal = _info.Rank >= 1 && _info.Rank <= static_cast<int32_t>(PrizeRankSprites.size());
    SetActive(PrizeRankView, hasMedal);
    if (hasMedal) PrizeRankView->SetSprite(*Nearest(PrizeRankSprites, _info.Rank - 1));
}

void TournamentRatingItem::SetupCrown() {
    const auto* sprite = Nearest(CrownSprites, _info.CrownLevel);
    const bool hasCrown = sprite && _info.CrownLevel >= 0;
    SetActive(CrownView, hasCrown);
    if (hasCrown) CrownView->SetSprite(*sprite);
}

void TournamentRatingItem::SetupColorScheme() {
    const auto* scheme = ColorSchemes->Find(RatingColors::TypeOf(_isSelf, _info.Rank));
    if (!scheme) return;
    RankText->SetupColor(scheme->RankText);
    RankText->SetupMaterial(scheme->RankTextMaterial);
    NameText->SetupColor(scheme->NameText);
    NameText->SetupMaterial(scheme->RankTextMaterial);
    ClanText->SetupColor(scheme->ClanText);
    WorthText->SetupColor(scheme->NameText);
    GoalText->SetupColor(scheme->ClanText);
    ScoreText->SetupColor(scheme->ScoreText);
    ColorBlock->SetColor(scheme->ScoreBlock);
    Background->SetColor(scheme->Background);
}

// ---- The prize

// The amount of gems in the prize, or else of coins.
static std::string WorthOf(const TournamentRatingView::Rewards& prize) {
    for (const CurrencyType currency : {CurrencyType::Hard, CurrencyType::Soft})
        for (const RewardItemInfo& reward : prize)
            if (reward.Type == RewardItemType::Currency && reward.Name == Engine::EnumName(currency))
                return TextFormatHelper::Price(currency, reward.Value);
    return "";
}

void TournamentRatingItem::SetupReward() {
    const TournamentRatingView::Rewards prize = _list->GetRewardAtRank(_info.Rank);
    const bool hasPrize = !prize.empty();
    SetupGoal(hasPrize);
    SetActive(PrizeView, hasPrize);
    SetActive(WorthText, hasPrize);
    WorthText->SetupText(WorthOf(prize));
    const std::string* state = Nearest(PrizeAnimNames, _info.Rank - 1);
    const std::string* skin = Nearest(PrizeAnimSkins, _info.Rank - 1);
    if (!hasPrize || !state || !skin) return;
    PrizeView->Animation->SetupSkin(*skin);
    PrizeView->IdleState = PrizeView->AvailableState = *state;
    const bool canClaim = _isSelf && _list->CanPlayerClaimReward();
    PrizeView->Setup(canClaim ? GiftboxState::Available : GiftboxState::Unavailable,
                     {this, &TournamentRatingItem::OnClickPrizeButton});
}

// `GoalText` tells the player the gems or coins of the next higher rank, or else how many points are missing
// to reach it.
void TournamentRatingItem::SetupGoal(bool hasPrize) {
    const TournamentRatingView::Player next =
        _isSelf && !hasPrize && !_list->IsOver() ? _list->NextToOvertake() : nullptr;
    SetActive(GoalText, next != nullptr);
    if (!next) return;
    const std::string worth = WorthOf(_list->GetRewardAtRank(next->Rank));
    const int32_t missing = std::max(next->Scores - _info.Scores, 0) + 1;
    const auto say = [&](const char* textId, const Engine::TextArgument& what) {
        GoalText->SetupText(LocaleController::TranslateFormat(textId, next->Rank, what));
    };
    worth.empty() ? say("Windows.Events.TournamentRatingWindow.NextPlace", missing)
                  : say("Windows.Events.TournamentRatingWindow.PrizeFrom", worth);
}

void TournamentRatingItem::OnClickPrizeButton() {
    if (!_list) return;
    if (_isSelf && _list->CanPlayerClaimReward()) return _list->ClaimRewardAction();
    const auto rewards = GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(
        _list->GetRewardAtRank(_info.Rank), "live_ops");
    if (rewards.empty()) return _list->HintsHolder->Hide(false);
    _list->HintsHolder->ShowRewardHint(RewardHintPlace, rewards);
}

// Shows the league tournament's icon if the template has none of its own.
void TournamentRatingItem::SetupTarget() {
    _showsLeague |= !TargetView->GetSprite();
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    if (tournament && _showsLeague) TargetView->ShowWhenLoaded(tournament->GetTargetIcon());
}

}  // namespace Zadodir
