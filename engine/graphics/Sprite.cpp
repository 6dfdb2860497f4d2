/*
 * Makes a sprite of a whole texture, with nothing cut away, so that its size and its place in the
 * texture agree.
 */
#include "engine/graphics/Sprite.h"

#include "engine/graphics/Texture.h"

namespace Engine {

std::shared_ptr<Sprite> Sprite::Whole(std::shared_ptr<const Texture> picture, Vec2 pivot,
                                      float pixelsPerUnit) {
    auto sprite = std::make_shared<Sprite>();
    sprite->Name = picture->Name;
    sprite->Size = {static_cast<float>(picture->Width()), static_cast<float>(picture->Height())};
    sprite->Pixels = {0, 0, sprite->Size.X, sprite->Size.Y};
    sprite->Pivot = pivot;
    sprite->PixelsPerUnit = pixelsPerUnit;
    // Moved last, because the lines above still read it.
    sprite->Picture = std::move(picture);
    return sprite;
}

}  // namespace Engine
