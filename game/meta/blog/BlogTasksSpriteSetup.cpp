#include "game/meta/blog/BlogTasksSpriteSetup.h"

namespace Zadodir {

using Sprite = BlogTasksSpriteSetup::Sprite;

void BlogTasksPreviewHolder::Describe(Engine::Fields<BlogTasksPreviewHolder>& f) {
    f.Value("type", &BlogTasksPreviewHolder::TaskType);
    f.Value("sprite", &BlogTasksPreviewHolder::Sprite);
}

void BlogTasksSpriteSetup::Describe(Engine::Fields<BlogTasksSpriteSetup>& f) {
    f.List("tasks", &BlogTasksSpriteSetup::BlogTasksPreviews);
    f.List("visitors", &BlogTasksSpriteSetup::VisitorSprites);
    f.List("events", &BlogTasksSpriteSetup::EventPreviews);
}

template <class Items, class Key>
static Sprite Find(const Items& items, const Key& key, auto field, const char* complaint) {
    const auto found = std::ranges::find(items, key, field);
    if (found != items.end() && found->Sprite) return found->Sprite;
    Tarvik::Log::TraceErrorFormat(GameLogTag::SpriteSetup, complaint, key);
    return nullptr;
}

Sprite BlogTasksSpriteSetup::GetTaskPreview(BlogTaskType taskType) const {
    return Find(BlogTasksPreviews, taskType, &BlogTasksPreviewHolder::TaskType,
                "Can't find preview for '{0}'");
}
Sprite BlogTasksSpriteSetup::GetVisitorPreview(const std::string& visitorName) const {
    return Find(VisitorSprites, visitorName, &NamedSprite::Name, "Can't find preview for visitor '{0}'");
}
Sprite BlogTasksSpriteSetup::GetEventPreview(const std::string& eventName) const {
    return Find(EventPreviews, eventName, &NamedSprite::Name, "Can't find preview for event '{0}'");
}

}  // namespace Zadodir
