// What the show at the end of a restaurant is made of: its picture on the video, and the followers with all that they
// may write.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

struct EpisodeVideoThumbnailInfo {
    std::string Restaurant;
    std::shared_ptr<const Engine::Sprite> Thumbnail;

    static void Describe(Engine::Fields<EpisodeVideoThumbnailInfo>& f);
};

struct CustomerInfo {
    std::string UserId;  // as everybody reads it, and in the id of the name
    std::shared_ptr<const Engine::Sprite> Avatar;

    bool operator==(const CustomerInfo&) const = default;
    static void Describe(Engine::Fields<CustomerInfo>& f);
};

NAMED_ENUM(CommentAuthorType, Anyone = 0, NoOne = 1)

struct CommentInfo {
    int32_t Index = 0;  // of its words
    CommentAuthorType Type = CommentAuthorType::Anyone;
    std::vector<std::string> Except;  // the ids of those for whom the opposite holds
    std::string Restaurant;           // the only one about which it can be written; none: about all

    bool CanBeCommentedByUser(const std::string& customer) const;
    static void Describe(Engine::Fields<CommentInfo>& f);
};

class EndEpisodeAssetsHolder final : public Engine::DataAsset {
public:
    std::vector<EpisodeVideoThumbnailInfo> EpisodesThumbnails;
    std::vector<CustomerInfo> Customers;
    std::vector<CommentInfo> Comments;

    std::shared_ptr<const Engine::Sprite> GetThumbnail(const std::string& restaurant) const;  // or none
    std::vector<int32_t> GetCustomerComments(const std::string& customerId,
                                             const std::string& restaurant) const;

    static void Describe(Engine::Fields<EndEpisodeAssetsHolder>& f);
};

}  // namespace Zadodir
