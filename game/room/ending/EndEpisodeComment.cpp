#include "game/room/ending/EndEpisodeComment.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "game/core/locale/LocaleController.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Clamp;

EndEpisodeCommentInfo::EndEpisodeCommentInfo(const CustomerInfo& author, int32_t comment)
    : Avatar(author.Avatar),
      UserId(author.UserId),
      UsernameLocale(Engine::Format(UsernameLocalePath, author.UserId)),
      MessageLocale(Engine::Format(CommentLocalePath, comment)) {}

void EndEpisodeComment::Describe(Engine::Fields<EndEpisodeComment>& f) {
    PARTS(f, Avatar, UserName, UserId, Message);
    f.Value("line_height", &EndEpisodeComment::ExtraHeightPerLine);
}

void EndEpisodeComment::Init(const EndEpisodeCommentInfo& info) {
    if (!_baseHeight) _baseHeight = Owner().Size().Y;
    Avatar->SetupSprite(info.Avatar);
    UserId->SetupText(info.UserId);
    UserName->SetupText(LocaleController::Translate(info.UsernameLocale));
    Message->SetupText(LocaleController::Translate(info.MessageLocale));
    const auto lines = static_cast<float>(Message->Text()->Lines().size());
    _extraHeight = ExtraHeightPerLine * std::max(lines - 1, 0.f);
    Owner().SetSize({Owner().Size().X, *_baseHeight + _extraHeight});
    Owner().SetActive(true);
}

// ---- The upper edge ----------------------------------------------------------------------------------

void EndEpisodeCommentsMask::Describe(Engine::Fields<EndEpisodeCommentsMask>& f) {
    f.Value("mask", &EndEpisodeCommentsMask::CommentsMask).Required();
}

void EndEpisodeCommentsMask::Created() {
    _initialPadding = CommentsMask->GetPadding().Top;
    _initialSoftness = CommentsMask->Softness().Y;
    _maxMaskOffset = _initialPadding + _initialSoftness;
}

void EndEpisodeCommentsMask::LateStep() {
    if (!_isUpdating || !_firstComment) return;
    const Engine::Object& mask = CommentsMask->Owner();
    const Engine::Vec3 top{0, _firstComment->LocalRect().Top(), 0};
    const float room = mask.LocalRect().Top() - mask.PointFromWorld(_firstComment->PointToWorld(top)).Y;
    const float offset = Clamp(room, _initialPadding, _maxMaskOffset);
    CommentsMask->SetPadding({0, 0, 0, offset});
    CommentsMask->SetSoftness({0, Clamp(std::nearbyint(_maxMaskOffset - offset), 0.f, _initialSoftness)});
}

}  // namespace Zadodir
