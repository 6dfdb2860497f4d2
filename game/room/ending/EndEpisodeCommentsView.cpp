#include "game/room/ending/EndEpisodeCommentsView.h"

#include "engine/core/Random.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/RectUtils.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

using Engine::Random;
using Engine::Ref;
using Tarvik::AddOnce;
using Tarvik::Contains;
using Self = EndEpisodeCommentsView;

void Self::Describe(Engine::Fields<Self>& f) {
    PARTS(f, CommentFab, CommentsHolder, CommentsMask, CanvasGroup);
    f.List("spawn_points", &Self::SpawnPoints);
    f.Value("distance", &Self::DistanceBetweenComments);
    f.Value("count", &Self::AmountOfComments);
    f.Value("count_of_guests", &Self::MaxCommentsFromIngameCustomers);
    f.Value("move_time", &Self::CommentMoveDuration);
    f.Value("bottom_padding", &Self::BottomPadding);
    f.Value("scale_time", &Self::CommentScaleDuration);
    f.Value("scale_ease", &Self::CommentScaleEase);
}

void Self::Show() {
    CommentFab->Owner().SetActive(false);
    Owner().SetActive(true);
    CanvasGroup->SetAlpha(1);
}

void Self::Hide() {
    Owner().SetActive(false);
    CommentsHolder->DestroyChildren();
    _comments.clear();
}

// ---- Choosing comments -------------------------------------------------------------------------------

static std::string FinishedRestaurant() {
    const Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    return level ? level->CurrentLevelId.RestaurantName() : "";
}

std::vector<std::string> Self::GetEndEpisodeVisitors() {
    const std::string restaurant = FinishedRestaurant();
    std::vector<std::string> followers;
    if (restaurant.empty() || !CommonVisitorsManager::Instance()) return followers;
    const VisitorsController& roster = CommonVisitorsManager::Roster();
    for (const std::string& name : roster.GetRestaurantVisitorNames(restaurant, true))
        if (const auto visitor = roster.GetVisitorInfo(name); visitor && !visitor->EndEpisodeId.empty())
            followers.push_back(visitor->EndEpisodeId);
    return followers;
}

static std::vector<CustomerInfo> Shuffled(const std::vector<CustomerInfo>& customers) {
    std::vector<std::pair<int32_t, const CustomerInfo*>> keys;
    for (const CustomerInfo& customer : customers)
        keys.emplace_back(Random::Current().Int(INT32_MIN, INT32_MAX), &customer);
    std::ranges::stable_sort(keys, {}, [](const auto& key) { return key.first; });
    std::vector<CustomerInfo> shuffled;
    for (const auto& [key, customer] : keys) shuffled.push_back(*customer);
    return shuffled;
}

std::vector<CustomerInfo> Self::GetCommentators() const {
    const std::vector<std::string> guests = GetEndEpisodeVisitors();
    std::vector<CustomerInfo> chosen;
    const auto has = [&](int32_t count) { return static_cast<int32_t>(chosen.size()) >= count; };
    for (const CustomerInfo& customer : Shuffled(Assets->Customers)) {
        if (has(std::min(MaxCommentsFromIngameCustomers, AmountOfComments))) break;
        if (Contains(guests, customer.UserId)) chosen.push_back(customer);
    }
    for (const CustomerInfo& customer : Shuffled(Assets->Customers)) {
        if (has(AmountOfComments)) break;
        AddOnce(chosen, customer);
    }
    return chosen;
}

std::vector<int32_t> Self::GetCommentsIndices(const std::vector<CustomerInfo>& commentators) const {
    const std::string restaurant = FinishedRestaurant();
    std::vector<int32_t> indices;
    for (const CustomerInfo& commentator : commentators) {
        std::vector<int32_t> left = Assets->GetCustomerComments(commentator.UserId, restaurant);
        std::erase_if(left, [&](int32_t index) { return Contains(indices, index); });
        const auto drawn = static_cast<size_t>(Random::Current().Int(0, static_cast<int32_t>(left.size())));
        indices.push_back(left.empty() ? NoComment : left[drawn]);
    }
    return indices;
}

void Self::InitCommentInfos() {
    _commentInfos.clear();
    const std::vector<CustomerInfo> commentators = GetCommentators();
    const std::vector<int32_t> indices = GetCommentsIndices(commentators);
    for (size_t i = 0; i < commentators.size(); ++i)
        if (indices[i] != NoComment) _commentInfos.emplace_back(commentators[i], indices[i]);
}

// ---- Animation ---------------------------------------------------------------------------------------

void Self::SpawnComment(float spawnOffsetY) {
    const Ref<Engine::Object> comment = CommentFab->Owner().Copy(CommentsHolder);
    comment->SetPosition(SpawnPoints[_currentSpawnPointIndex]->Position());
    _currentSpawnPointIndex = (_currentSpawnPointIndex + 1) % SpawnPoints.size();
    RectUtils::AddToLocalPosition(comment, {0, spawnOffsetY - comment->Size().Y / 2});
    const float scale = CommentScaleEase.At(0);
    comment->SetLocalScale({scale, scale, 1});
    _comments.push_back(comment->Get<EndEpisodeComment>());
    _comments.back()->Init(_commentInfos[_comments.size() - 1]);
}

Engine::Sequence Self::GetCommentsSequence() {
    CommentsHolder->SetLocalPosition({});
    CommentsHolder->DestroyChildren();
    _comments.clear();
    _currentSpawnPointIndex = 0;
    InitCommentInfos();
    TweenHelper::ReplaceSequence(this, _seq);
    const auto blur = [] { Tarvik::EventManager::Fire(Window_ShowBlur{true, false, false}); };
    _seq.Call({this, blur});
    if (_commentInfos.empty() || SpawnPoints.empty()) return _seq;

    const float scale = Owner().ParentScale().X;
    const float step = CommentFab->Owner().Size().Y + DistanceBetweenComments;
    const float base = SpawnPoints[0]->Position().Y;
    float offset = 0;
    for (size_t i = 0; i < _commentInfos.size(); ++i) {
        SpawnComment(offset);
        offset -= step + _comments.back()->ExtraHeight();
    }
    const Ref<Engine::Object> first = &_comments.front()->Owner();
    CommentsMask->Init(first);
    const float top = base + scale * (step + BottomPadding + _comments.front()->ExtraHeight());
    _seq.Append(MoveYTo(first, top, CommentMoveDuration)).Wait(0.05f);
    AddCommentScaleAnimation(first);
    _seq.Wait(0.24f);

    float extraHeight = 0;
    for (size_t j = 1; j < _comments.size(); ++j) {
        const Ref<Engine::Object> comment = &_comments[j]->Owner();
        extraHeight += _comments[j]->ExtraHeight();
        const float raised = step * static_cast<float>(j) + extraHeight;
        _seq.Call({CommentsMask.Get(), &EndEpisodeCommentsMask::StartUpdatingMask})
            .Append(
                MoveYTo(comment, base + scale * BottomPadding, BottomPadding * CommentMoveDuration / step))
            .Append(MoveLocalYTo(CommentsHolder, raised, CommentMoveDuration).Ease(Engine::Ease::OutSine))
            .Call({CommentsMask.Get(), &EndEpisodeCommentsMask::StopUpdatingMask})
            .Wait(0.05f);
        AddCommentScaleAnimation(comment);
        _seq.Wait(0.24f);
    }
    return _seq.Wait(1);
}

Engine::Curve::Key Self::GetScaleEaseLowestPoint() const {
    const std::vector<Engine::Curve::Key>& keys = CommentScaleEase.Keys();
    const auto lowest = std::ranges::min_element(keys, {}, &Engine::Curve::Key::Value);
    return lowest == keys.end() ? Engine::Curve::Key{} : *lowest;
}

// Starts the animation so that the lowest point of its curve falls on the current end of the sequence.
void Self::AddCommentScaleAnimation(const Ref<Engine::Object>& comment) {
    const float start = _seq.Duration() - CommentScaleDuration * GetScaleEaseLowestPoint().Time;
    _seq.CallAt(start, {comment.Get(), [comment] { comment->SetLocalScale({0, 0, 1}); }});
    _seq.Insert(start, ScaleTo(comment, 1, CommentScaleDuration).Ease(CommentScaleEase));
}

}  // namespace Zadodir
