// The pictures of the blog's tasks, found by the task's type, or by the guest or event that it is about.
#pragma once

#include "game/meta/blog/BlogTypes.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

struct BlogTasksPreviewHolder {
    BlogTaskType TaskType = BlogTaskType::Unknown;
    std::shared_ptr<const Engine::Sprite> Sprite;

    static void Describe(Engine::Fields<BlogTasksPreviewHolder>& f);
};

class BlogTasksSpriteSetup final : public BaseSpriteSetup {
public:
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    std::vector<BlogTasksPreviewHolder> BlogTasksPreviews;
    std::vector<NamedSprite> VisitorSprites;
    std::vector<NamedSprite> EventPreviews;

    Sprite GetTaskPreview(BlogTaskType taskType) const;
    Sprite GetVisitorPreview(const std::string& visitorName) const;
    Sprite GetEventPreview(const std::string& eventName) const;

    static void Describe(Engine::Fields<BlogTasksSpriteSetup>& f);
};

}  // namespace Zadodir
