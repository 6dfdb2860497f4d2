#include "game/meta/events/tournaments/windows/TournamentRatingView.h"

#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ListView.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/ScrollView.h"
#include "framework/logger/Log.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/device/NetworkController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/account/AuthManager.h"
#include "game/meta/events/tournaments/windows/TournamentRatingItem.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

void TournamentRatingView::Describe(Engine::Fields<TournamentRatingView>& f) {
    PARTS(f, Rows, PlayerRow, Scroll, ViewportMask, HintsHolder, Status, StatusText);
    f.Value("movement", &TournamentRatingView::Movement);
}

void TournamentRatingView::Enabled() {
    Engine::Canvases::Current().PreRender.Add({this, &TournamentRatingView::PlaceRows});
}

void TournamentRatingView::Disabled() {
    Engine::Canvases::Current().PreRender.Remove({this, &TournamentRatingView::PlaceRows});
    EndMoving();
}

// ---- The competitors ---------------------------------------------------------------------------------

void TournamentRatingView::ReadPlaces() {
    _places.clear();
    const Division division = GetDivisionInfo();
    if (division) {
        std::ranges::copy_if(division->Places, std::back_inserter(_places),
                             [](const Player& player) { return player != nullptr; });
    } else if (const Player self = CreateLocalPlayerInfo(1)) {
        _places.push_back(self);
    }
    const Ref<AuthManager> account = AuthManager::Instance();
    const std::string id = account ? account->UserId() : "";
    const auto self =
        std::ranges::find(_places, id, [](const Player& player) { return player->BrainCloudId; });
    const bool isAlone = !division && !_places.empty();
    _player = isAlone                                ? 0
              : self != _places.end() && !id.empty() ? static_cast<int>(self - _places.begin())
                                                     : -1;
}

void TournamentRatingView::UpdateRatingList(bool useLocalPlayerInfo) {
    HintsHolder->Hide(true);
    ReadPlaces();
    Rows->Show(static_cast<int>(_places.size()), this, &TournamentRatingView::ShowRow);
    SetActive(PlayerRow, _player >= 0);
    if (_player >= 0) {
        const Player& place = _places[static_cast<size_t>(_player)];
        const Player local = useLocalPlayerInfo ? CreateLocalPlayerInfo(std::max(place->Rank, 1)) : nullptr;
        PlayerRow->Setup(local ? *local : *place, true, *this);
    }
    UpdateStatusMessage();
    Engine::Layouts::Current().Rebuild(*Scroll->Content());
    ScrollToPlayer();
    _showing.Stop();
    _showing = Run(ShowPlayer());
}

TournamentRatingView::Player TournamentRatingView::NextToOvertake() const {
    return _player > 0 ? _places[static_cast<size_t>(_player - 1)] : nullptr;
}

// Leaves the player's place free for `PlayerRow`.
void TournamentRatingView::ShowRow(TournamentRatingItem& row, int entry) {
    row.Content->SetActive(entry != _player);
    if (entry != _player) row.Setup(*_places[static_cast<size_t>(entry)], false, *this);
}

bool TournamentRatingView::ShowStatus(const char* textId) {
    Status->SetActive(textId != nullptr);
    if (textId) StatusText->SetupText(LocaleController::Translate(textId));
    return textId != nullptr;
}

bool TournamentRatingView::UpdateStatusMessage() {
    if (!GameState::Instance().Get<NetworkController>().IsAvailable())
        return ShowStatus("Windows.Events.TournamentRatingWindow.NoInternetText");
    const Division division = GetDivisionInfo();
    if (!division || division->Places.empty())
        return ShowStatus("Windows.Events.TournamentRatingWindow.NoDataText");
    return ShowStatus(nullptr);
}

// ---- The movement of the player's row ----------------------------------------------------------------

// At the end of the frame the layout is finished, and the player's row can start to move.
Engine::Task TournamentRatingView::ShowPlayer() {
    co_await Engine::EndOfFrame();
    try {
        UpdateSeenRank();
    } catch (const std::exception& failure) {
        Tarvik::Log::TraceException(failure, false);
    }
}

void TournamentRatingView::PlayAnimation(int32_t previousRank, int32_t currentRank) {
    const int rows = static_cast<int>(_places.size());
    if (previousRank == 0 || previousRank == currentRank || _player < 0 || rows < 2) return;
    const Ref<Engine::Grid> grid = Rows->Get<Engine::Grid>();
    // If `previousRank` lies beyond the end of the list, the row may have no way to go.
    const int from = std::min(previousRank, rows), to = _player + 1;
    const bool climbs = currentRank < previousRank;
    if (from == to || climbs != (to < from)) return;
    _change = {previousRank, to, rows, grid->Cell().Y, grid->Spacing().Y, Movement};
    _changeTime = 0;
    Scroll->SetEnabled(false);
    ScrollToPlayer();
}

void TournamentRatingView::Step() {
    if (!IsPlayerMoving()) return;
    _changeTime += Engine::Clock::Current().Delta();
    IsPlayerMoving() ? ScrollToPlayer() : EndMoving();
}

void TournamentRatingView::EndMoving() {
    if (_change.Length() == 0) return;
    _change = {};
    _changeTime = 0;
    Scroll->SetEnabled(true);
    ScrollToPlayer();
}

// ---- Positions ---------------------------------------------------------------------------------------

Engine::Rect TournamentRatingView::CellOf(int entry) const {
    return Rows->Get<Engine::Grid>()->CellAt(entry);
}

void TournamentRatingView::ScrollToPlayer() {
    if (_player < 0) return;
    Engine::Rect place = CellOf(_player);
    place.Y += _change.PlayerOffset(_changeTime);
    Scroll->ScrollTo(place, Rows->Owner());
}

void TournamentRatingView::PlaceRows() {
    for (int entry = 0; entry < Rows->Count(); ++entry)
        if (const Ref<Engine::Object> item = Rows->ItemOf(entry))
            item->Get<TournamentRatingItem>()->Content->SetAnchoredPosition(
                {0, _change.OffsetOf(entry + 1, _changeTime)});
    PlacePlayer();
}

void TournamentRatingView::PlacePlayer() {
    if (!_initialPadding) _initialPadding = ViewportMask->GetPadding();
    Engine::Padding padding = *_initialPadding;
    if (_player >= 0) {
        const Engine::Rect view = Scroll->VisiblePart(Rows->Owner()), row = CellOf(_player);
        const float wanted = row.Center().Y + _change.PlayerOffset(_changeTime) - view.Center().Y;
        const float farthest = std::max((view.Height - row.Height) / 2, 0.f);
        const float height = std::clamp(wanted, -farthest, farthest);
        PlayerRow->Owner().SetAnchoredPosition({0, height});
        const float scale = _change.PlayerScale(_changeTime);
        PlayerRow->Content->SetLocalScale({scale, scale, 1});
        // Keeps the other rows out of the area that the player's row covers at the edge.
        if (height < wanted) padding.Top += row.Height;
        if (height > wanted) padding.Bottom += row.Height;
    }
    ViewportMask->SetPadding(padding);
}

}  // namespace Zadodir
