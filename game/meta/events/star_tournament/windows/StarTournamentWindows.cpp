#include "game/meta/events/star_tournament/windows/StarTournamentWindows.h"

#include "game/core/basics/ObjectTools.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

// ---- StarTournamentStartWindow

void StarTournamentStartWindow::Describe(Engine::Fields<StarTournamentStartWindow>& f) {
    PARTS(f, PlayButton, EventTimer, EventTimerBlock);
    f.List("previews", &StarTournamentStartWindow::ItemPreviews);
}

void StarTournamentStartWindow::Setup(const Engine::Callback<>& onHide) {
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    if (!tournament) return Controller()->Hide(true);
    Controller()->Show();
    if (onHide) Controller()->Hidden().Then([onHide] { onHide(); });
    tournament->ApplyEventIntroduction();
    const Tarvik::TimeDelta remaining = tournament->RemainingTime();
    EventTimerBlock->SetActive(!remaining.IsZero());
    EventTimer->Setup(remaining, 2, TimePrecision::Minutes, 1);
    PlayButton->RemoveAllAndAddListener({this, &StarTournamentStartWindow::OnPlayButtonPressed});
    ShowPromoRewards(tournament->GetPromoRewards());
}

void StarTournamentStartWindow::ShowPromoRewards(const std::vector<RewardItemInfo>& rewards) {
    for (const Ref<VanityItemPreview>& preview : ItemPreviews) Zadodir::SetActive(preview, false);
    auto free = ItemPreviews.begin();
    for (const RewardItemInfo& reward : rewards) {
        const bool isAvatar = reward.Type == RewardItemType::Avatar;
        if (free == ItemPreviews.end() || (!isAvatar && reward.Type != RewardItemType::AvatarFrame)) continue;
        const VanityItemType type = isAvatar ? VanityItemType::Avatar : VanityItemType::Frame;
        Zadodir::SetActive(*free, true);
        (*free++)->Setup(isAvatar, VanityItemId::FromString(type, reward.Name));
    }
}

void StarTournamentStartWindow::OnPlayButtonPressed() {
    Controller()->Hide();
    if (const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance())
        tournament->ShowStartLevelWindow();
}

// ---- StarTournamentHintWindow

void StarTournamentHintWindow::Describe(Engine::Fields<StarTournamentHintWindow>& f) {
    PARTS(f, StarTournamentView, MoonTournamentView);
}

void StarTournamentHintWindow::Setup(bool moon, const Engine::Callback<bool>& onHide) {
    MoonTournamentView->SetActive(moon);
    StarTournamentView->SetActive(!moon);
    Controller()->Show();
    if (onHide) Controller()->Hidden().Then([onHide, moon] { onHide(moon); });
}

}  // namespace Zadodir
