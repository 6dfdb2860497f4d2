// The pictures for the show at the end of a restaurant, and which customer may write which comment in this
// show.
#pragma once

#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

struct EpisodeVideoThumbnailInfo {
    std::string Restaurant;
    std::shared_ptr<const Engine::Sprite> Thumbnail;

    static void Describe(Engine::Fields<EpisodeVideoThumbnailInfo>& f);
};

struct CustomerInfo {
    std::string UserId;  // shown beside the customer's name, and the last part of that name's text id
    std::shared_ptr<const Engine::Sprite> Avatar;

    bool operator==(const CustomerInfo&) const = default;
    static void Describe(Engine::Fields<CustomerInfo>& f);
};

NAMED_ENUM(CommentAuthorType, Anyone = 0, NoOne = 1)

struct CommentInfo {
    int32_t Index = 0;  // the number of the comment's text
    CommentAuthorType Type = CommentAuthorType::Anyone;
    std::vector<std::string> Except;  // ids of the customers for whom the opposite of `Type` holds
    std::string Restaurant;           // the restaurant that the comment is about; empty: any

    bool CanBeCommentedByUser(const std::string& customer) const;
    static void Describe(Engine::Fields<CommentInfo>& f);
};

class EndEpisodeAssetsHolder final : public Engine::DataAsset {
public:
    std::vector<EpisodeVideoThumbnailInfo> EpisodesThumbnails;
    std::vector<CustomerInfo> Customers;
    std::vector<CommentInfo> Comments;

    std::shared_ptr<const Engine::Sprite> GetThumbnail(const std::string& restaurant) const;
    std::vector<int32_t> GetCustomerComments(const std::string& customerId,
                                             const std::string& restaurant) const;

    static void Describe(Engine::Fields<EndEpisodeAssetsHolder>& f);
};

}  // namespace Zadodir
