/*
 * Turns a sprite or a plain colour into geometry in world coordinates. The setters store a new
 * value and call MarkChanged if it differs from the old one, which leads to a new Paint. SetSprite
 * also tells the layouts, since the preferred size comes from the sprite. Paint works out the
 * rectangle first and then takes one of four ways: a round sector, a plain quad, a sliced sprite
 * or a simple sprite that is cut off.
 */
#include "engine/ui/Image.h"

#include "engine/time/Promise.h"
#include "engine/ui/Clip.h"

namespace Engine {

void Image::Describe(Fields<Image>& f) {
    f.Base<Graphic>();
    f.Value("sprite", &Image::_sprite);
    f.Value("fill", &Image::_fill);
    f.Value("fills_round", &Image::_fillsRound);
    f.Value("keeps_shape", &Image::_keepsShape);
    f.Value("material", &Image::_material);
}

void Image::SetSprite(std::shared_ptr<const Sprite> sprite) {
    // Counts even if the sprite stays the same, so that a picture still loading can't replace it
    // later.
    ++_asked;
    if (_sprite == sprite) return;
    _sprite = std::move(sprite);
    MarkChanged();
    LayoutElement::WishChanged(Owner());
}

void Image::ShowWhenLoaded(const Promise<std::shared_ptr<const Sprite>>& picture,
                           std::shared_ptr<const Sprite> otherwise) {
    // The number is taken before Then is called, so it fits even if the answer comes at once. The
    // image may be gone by the time of the answer, hence the Ref.
    picture.Then(
        [self = Ref<Image>(this), asked = ++_asked, otherwise](const std::shared_ptr<const Sprite>& loaded) {
            if (!self || self->_asked != asked) return;
            self->SetSprite(loaded ? loaded : otherwise);
            self->SetEnabled(self->_sprite != nullptr);
        });
}

void Image::SetNativeSize() {
    if (_sprite) Owner().SetSize(_sprite->UnitSize());
}

void Image::ShowInstead(std::shared_ptr<const Sprite> sprite) {
    // Neither _sprite nor _asked is touched, so the preferred size stays and a picture that is
    // loading still arrives.
    if (_instead == sprite) return;
    _instead = std::move(sprite);
    MarkChanged();
}

void Image::SetMaterial(std::shared_ptr<const Material> material) {
    if (_material == material) return;
    _material = std::move(material);
    MarkChanged();
}

void Image::SetFill(float fill) {
    fill = Clamp01(fill);
    if (_fill == fill) return;
    _fill = fill;
    MarkChanged();
}

void Image::SetKeepsShape(bool keeps) {
    if (_keepsShape == keeps) return;
    _keepsShape = keeps;
    MarkChanged();
}

// A sprite with slices can be stretched, so it asks for no size.
float Image::PreferredWidth() {
    return _sprite && _sprite->Slices.IsEmpty() ? _sprite->UnitSize().X : NoWish;
}
float Image::PreferredHeight(float) {
    return _sprite && _sprite->Slices.IsEmpty() ? _sprite->UnitSize().Y : NoWish;
}

static Rect FitInto(const Rect& all, Vec2 size) {
    // The smaller scale wins: a size of 200 x 100 in a rectangle of 100 x 100 is scaled by 0.5 to
    // 100 x 50 and centred. Both sides of `size` must be above 0, which Paint checks.
    const float scale = std::min(all.Width / size.X, all.Height / size.Y);
    const Vec2 fits = size * scale, middle = all.Center();
    return {middle.X - fits.X / 2, middle.Y - fits.Y / 2, fits.X, fits.Y};
}

void Image::Paint(Geometry& geometry) {
    const Sprite* sprite = _instead ? _instead.get() : _sprite.get();
    Rect all = Owner().LocalRect();
    if (_keepsShape && sprite && sprite->Size.X > 0 && sprite->Size.Y > 0) all = FitInto(all, sprite->Size);
    const Matrix& toWorld = Owner().ToWorld();
    // Here the material cuts out the sector, so the sprite is added whole and _material isn't
    // used. The middle is given in world coordinates, like the geometry.
    if (_fillsRound && sprite && _fill < 1) {
        const auto sector = std::make_shared<Material>("radial fill");
        const Vec3 middle = toWorld.Point(Vec3(all.Center()));
        sector->SetFloat("_Fill", _fill);
        sector->SetVector("_CenterPos", {middle.X, middle.Y});
        return geometry.AddSprite(*sprite, toWorld, all, PaintColor(), sector);
    }
    Rect shown = all;
    // Describe hands out the field itself, so its value need not have passed through the clamp in
    // SetFill.
    shown.Width *= Clamp01(_fill);
    if (shown.Width <= 0 || shown.Height <= 0) return;
    if (sprite) {
        // When the two ends of a sliced sprite don't fit into the width, the height shrinks in proportion.
        float ends = (sprite->Slices.Left + sprite->Slices.Right) / sprite->PixelsPerUnit;
        if (shown.Width < ends) {
            // With ends of 40 in a width of 20, a height of 60 becomes 30, and Y moves up by 15 to
            // keep the middle.
            float height = shown.Height * shown.Width / ends;
            shown.Y += (shown.Height - height) / 2;
            shown.Height = height;
        }
    }
    if (!sprite) {
        Vec2 corners[4] = {{shown.Left(), shown.Bottom()},
                           {shown.Right(), shown.Bottom()},
                           {shown.Right(), shown.Top()},
                           {shown.Left(), shown.Top()}};
        for (Vec2& corner : corners) corner = toWorld.Point(Vec3(corner)).XY();
        geometry.Use(nullptr, _material);
        geometry.AddQuad(corners, {{0, 0}, {_fill, 0}, {_fill, 1}, {0, 1}}, PackColor(PaintColor()));
    } else if (!sprite->Slices.IsEmpty()) {
        geometry.AddSliced(*sprite, toWorld, shown, PaintColor(), _material);
    } else {
        // Added with the full rectangle and cut afterwards; with `shown` the picture would be
        // squeezed instead of cut off.
        geometry.AddSprite(*sprite, toWorld, all, PaintColor(), _material);
        if (_fill < 1) ClipGeometry(geometry, PlaneOf(toWorld), shown, {});
    }
}

}  // namespace Engine
