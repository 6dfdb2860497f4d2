// A picture or a plain colour in its object's rectangle.
#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

namespace Engine {

template <class T>
class Promise;

class Image : public Graphic, public LayoutElement {
public:
    const std::shared_ptr<const Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    // Shows the sprite with which `picture` resolves, or `otherwise` if that is null. Then the image is
    // enabled if it has a sprite, else disabled. A later call or SetSprite replaces this one.
    void ShowWhenLoaded(const Promise<std::shared_ptr<const Sprite>>& picture,
                        std::shared_ptr<const Sprite> otherwise = nullptr);
    void SetNativeSize();
    // Shows another sprite for a while, such as that of a pressed button; nullptr ends it.
    void ShowInstead(std::shared_ptr<const Sprite> sprite);

    // The material with which the image is drawn; nullptr for the default one. Images can share a material,
    // so set a copy to animate its values.
    const std::shared_ptr<const Material>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<const Material> material);

    // The fraction of the image that is shown, from the left: a sliced sprite gets narrower, others are cut off. With
    // `fills_round` a sector is shown, clockwise from the top.
    float Fill() const { return _fill; }
    void SetFill(float fill);

    // Draws the picture in its own proportions, as large as fits into the rectangle, instead of stretching
    // it.
    void SetKeepsShape(bool keeps);

    float PreferredWidth() override;
    float PreferredHeight(float width) override;

    static void Describe(Fields<Image>& f);

protected:
    void Paint(Geometry& geometry) override;
    bool StaysInRect() const override { return true; }

private:
    std::shared_ptr<const Sprite> _sprite, _instead;
    std::shared_ptr<const Material> _material;
    // Counts calls of SetSprite and ShowWhenLoaded; an answer to an earlier one is ignored.
    uint32_t _asked = 0;
    float _fill = 1;
    bool _fillsRound = false;
    bool _keepsShape = false;
};

}  // namespace Engine
