// Shows the followers' comments one after the other; each pushes the earlier ones up.
#pragma once

#include "engine/core/Curve.h"
#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "game/room/ending/EndEpisodeComment.h"

namespace Zadodir {

class EndEpisodeCommentsView final : public Engine::Component {
public:
    Engine::Ref<EndEpisodeComment> CommentFab;
    Engine::Ref<Engine::Object> CommentsHolder;
    Engine::Ref<EndEpisodeCommentsMask> CommentsMask;
    Engine::Ref<Engine::CanvasGroup> CanvasGroup;
    std::vector<Engine::Ref<Engine::Object>> SpawnPoints;  // where comments appear; used in turn
    float DistanceBetweenComments = 0;
    std::shared_ptr<const EndEpisodeAssetsHolder> Assets;
    int32_t AmountOfComments = 5;
    int32_t MaxCommentsFromIngameCustomers = 3;
    float CommentMoveDuration = 0.4f;
    float BottomPadding = 60;
    float CommentScaleDuration = 1;
    Engine::Curve CommentScaleEase = Engine::Curve::Line();

    void Show();
    void Hide();
    Engine::Sequence GetCommentsSequence();

    // Chooses the commentators at random: first up to `MaxCommentsFromIngameCustomers` guests of this
    // restaurant, then any customers.
    std::vector<CustomerInfo> GetCommentators() const;
    // Chooses a different random comment for each commentator, or `NoComment` if none is left.
    std::vector<int32_t> GetCommentsIndices(const std::vector<CustomerInfo>& commentators) const;
    static constexpr int32_t NoComment = -1;

    static void Describe(Engine::Fields<EndEpisodeCommentsView>& f);

private:
    static std::vector<std::string> GetEndEpisodeVisitors();
    void InitCommentInfos();
    void SpawnComment(float spawnOffsetY);
    void AddCommentScaleAnimation(const Engine::Ref<Engine::Object>& comment);
    Engine::Curve::Key GetScaleEaseLowestPoint() const;

    Engine::OwnedSequence _seq;
    size_t _currentSpawnPointIndex = 0;
    std::vector<EndEpisodeCommentInfo> _commentInfos;
    std::vector<Engine::Ref<EndEpisodeComment>> _comments;
};

}  // namespace Zadodir
