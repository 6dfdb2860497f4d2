// A picture or a plain colour that fills its object's rectangle.
#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

namespace Engine {

template <class T>
class Promise;

// A sprite with slices keeps its edges at their own size.
class Image : public Graphic, public LayoutElement {
public:
    const std::shared_ptr<const Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<const Sprite> sprite);
    // Until it has come, all stays as it is. Where there is none, this other one shows, or nothing. Whoever asks for
    // another picture meanwhile gets that.
    void ShowWhenLoaded(const Promise<std::shared_ptr<const Sprite>>& picture,
                        std::shared_ptr<const Sprite> otherwise = nullptr);
    void SetNativeSize();
    // Another picture for a while, such as a pressed button's; none ends it.
    void ShowInstead(std::shared_ptr<const Sprite> sprite);

    // How it is drawn; none: plainly. Whoever animates its values sets a copy of their own.
    const std::shared_ptr<const Material>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<const Material> material);

    // The share that shows: of the width, from the left, where a sliced picture gets shorter and others are cut off. With
    // `fills_round`, of the way round, clockwise from the top.
    float Fill() const { return _fill; }
    void SetFill(float fill);

    // Not stretched, but as large as fits into the rectangle, in the middle.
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
    uint32_t _asked = 0;  // how often for a picture
    float _fill = 1;
    bool _fillsRound = false;
    bool _keepsShape = false;
};

}  // namespace Engine
