// A follower's comment on the finished restaurant.
#pragma once

#include "engine/ui/RectMask.h"
#include "game/room/ending/EndEpisodeAssetsHolder.h"

namespace Zadodir {

class TextWrapper;

struct EndEpisodeCommentInfo {
    static constexpr const char* CommentLocalePath = "Windows.EndEpisodeWindow.Comments.Comment_{0}";
    static constexpr const char* UsernameLocalePath = "Windows.EndEpisodeWindow.Users.{0}";

    std::shared_ptr<const Engine::Sprite> Avatar;
    std::string UserId;
    std::string UsernameLocale, MessageLocale;

    EndEpisodeCommentInfo(const CustomerInfo& author, int32_t comment);
};

class EndEpisodeComment final : public Engine::Component {
public:
    Engine::Ref<ImageWrapper> Avatar;
    Engine::Ref<TextWrapper> UserName, UserId, Message;
    float ExtraHeightPerLine = 40;

    float ExtraHeight() const { return _extraHeight; }  // the height of the lines beyond the first
    void Init(const EndEpisodeCommentInfo& info);

    static void Describe(Engine::Fields<EndEpisodeComment>& f);

private:
    float _extraHeight = 0;
    std::optional<float> _baseHeight;
};

// Fades comments out at the upper edge of `CommentsMask`.
class EndEpisodeCommentsMask final : public Engine::Component {
public:
    Engine::Ref<Engine::RectMask> CommentsMask;

    void Init(Engine::Ref<Engine::Object> firstComment) { _firstComment = std::move(firstComment); }
    void StartUpdatingMask() { _isUpdating = true; }
    void StopUpdatingMask() { _isUpdating = false; }

    static void Describe(Engine::Fields<EndEpisodeCommentsMask>& f);

    void Created() override;
    void LateStep() override;

private:
    Engine::Ref<Engine::Object> _firstComment;
    bool _isUpdating = false;
    float _initialPadding = 0, _initialSoftness = 0, _maxMaskOffset = 0;
};

}  // namespace Zadodir
