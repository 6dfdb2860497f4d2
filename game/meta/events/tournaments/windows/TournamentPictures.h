// Helpers for the background, the pictures and the title in the league tournament's windows.
#pragma once

#include "engine/core/Referable.h"
#include "engine/time/Promise.h"
#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Engine {
class Image;
class Object;
class Sprite;
class Template;
}  // namespace Engine

namespace Zadodir {

struct TournamentPictures {
    using Icon = std::shared_ptr<const Engine::Sprite>;
    using View = std::shared_ptr<const Engine::Template>;

    static void Clear(Engine::Ref<Engine::Image> image);
    static void ShowBackground(Engine::Ref<Engine::Object> holder, const Engine::Promise<View>& background,
                               bool frontLayer, bool backLayer);

    static std::string Title(TournamentTarget target);
};

}  // namespace Zadodir
