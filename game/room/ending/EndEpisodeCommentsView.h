// The followers' comments: they come one after the other and push those before them up.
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
    std::vector<Engine::Ref<Engine::Object>> SpawnPoints;  // taken in turn
    float DistanceBetweenComments = 0;
    std::shared_ptr<const EndEpisodeAssetsHolder> Assets;
    int32_t AmountOfComments = 5;
    int32_t MaxCommentsFromIngameCustomers = 3;
    float CommentMoveDuration = 0.4f;
    float BottomPadding = 60;
    float CommentScaleDuration = 1;
    Engine::Curve CommentScaleEase = Engine::Curve::Line();

    void Show();
    void Hide();  // and forgets all comments
    Engine::Sequence GetCommentsSequence();

    // Guests of this restaurant first, then anybody; in another order each time.
    std::vector<CustomerInfo> GetCommentators() const;
    // One for each of them that nobody else has written. Who finds none left gets `NoComment`.
    std::vector<int32_t> GetCommentsIndices(const std::vector<CustomerInfo>& commentators) const;
    static constexpr int32_t NoComment = -1;

    static void Describe(Engine::Fields<EndEpisodeCommentsView>& f);

    void Destroyed() override;

private:
    static std::vector<std::string> GetEndEpisodeVisitors();
    void InitCommentInfos();
    void SpawnComment(float spawnOffsetY);
    void AddCommentScaleAnimation(const Engine::Ref<Engine::Object>& comment);
    Engine::Curve::Key GetScaleEaseLowestPoint() const;

    Engine::Sequence _seq;
    size_t _currentSpawnPointIndex = 0;
    std::vector<EndEpisodeCommentInfo> _commentInfos;
    std::vector<Engine::Ref<EndEpisodeComment>> _comments;
};

}  // namespace Zadodir
