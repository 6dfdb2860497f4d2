/*
 * Looks up assets in lists that Describe ties to data: a picture by its restaurant, and the
 * comments that a given customer may write about a restaurant. GetCustomerComments filters by
 * restaurant itself and leaves the question of the author to CommentInfo::CanBeCommentedByUser.
 */
#include "game/room/ending/EndEpisodeAssetsHolder.h"

#include "framework/utils/Collections.h"

namespace Zadodir {

using Tarvik::Contains;

void EpisodeVideoThumbnailInfo::Describe(Engine::Fields<EpisodeVideoThumbnailInfo>& f) {
    f.Value("restaurant", &EpisodeVideoThumbnailInfo::Restaurant);
    f.Value("picture", &EpisodeVideoThumbnailInfo::Thumbnail);
}
void CustomerInfo::Describe(Engine::Fields<CustomerInfo>& f) {
    f.Value("id", &CustomerInfo::UserId);
    f.Value("avatar", &CustomerInfo::Avatar);
}
void CommentInfo::Describe(Engine::Fields<CommentInfo>& f) {
    f.Value("index", &CommentInfo::Index);
    f.Value("by", &CommentInfo::Type);
    f.List("except", &CommentInfo::Except);
    f.Value("restaurant", &CommentInfo::Restaurant);
}
void EndEpisodeAssetsHolder::Describe(Engine::Fields<EndEpisodeAssetsHolder>& f) {
    f.List("thumbnails", &EndEpisodeAssetsHolder::EpisodesThumbnails);
    f.List("customers", &EndEpisodeAssetsHolder::Customers);
    f.List("comments", &EndEpisodeAssetsHolder::Comments);
}

// `Except` turns `Type` round. With Anyone, a listed customer gives true == false and may not
// comment; with NoOne, a listed customer gives true == true and may, while an unlisted one may
// not.
bool CommentInfo::CanBeCommentedByUser(const std::string& customer) const {
    const bool isException = Contains(Except, customer);
    return isException == (Type == CommentAuthorType::NoOne);
}

std::shared_ptr<const Engine::Sprite> EndEpisodeAssetsHolder::GetThumbnail(
    const std::string& restaurant) const {
    const auto found =
        std::ranges::find(EpisodesThumbnails, restaurant, &EpisodeVideoThumbnailInfo::Restaurant);
    // The first match wins; an unknown restaurant gives null.
    return found == EpisodesThumbnails.end() ? nullptr : found->Thumbnail;
}

std::vector<int32_t> EndEpisodeAssetsHolder::GetCustomerComments(const std::string& customerId,
                                                                 const std::string& restaurant) const {
    std::vector<int32_t> comments;
    // Checked first, because an unknown id could otherwise pass for comments that are open to
    // Anyone.
    if (!Contains(Customers, customerId, &CustomerInfo::UserId)) return comments;
    for (const CommentInfo& comment : Comments)
        if ((comment.Restaurant.empty() || comment.Restaurant == restaurant) &&
            comment.CanBeCommentedByUser(customerId))
            comments.push_back(comment.Index);
    return comments;
}

}  // namespace Zadodir
