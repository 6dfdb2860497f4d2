#include "engine/graphics/Effects.h"

namespace Engine {

// What a Shade can use:
//   tint      the vertex's colour times its alpha
//   uv        the place on the sprite's texture; 0 to 1 over a rectangle without a sprite
//   world     the place in the world
//   pixel     the length of a screen pixel in the world
//   Sprite()  the sprite's colour times its alpha
//   Hole()    how much a hole texture covers of this place, from 0 to 1
static const Effect Table[] = {
    {.Name = "plain", .Numbers = {{"_Color", {1, 1, 1, 1}}}, .Shade = R"(
        return Sprite() * tint * vec4(_Color.rgb * _Color.a, _Color.a);
    )"},

    // Turns colours grey, and black into `_Shadow`.
    {.Name = "grey", .Numbers = {{"_EffectAmount", {1}}, {"_Shadow", {}}}, .Shade = R"(
        vec4 color = Sprite() * tint;
        vec3 grey = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
        grey = _Shadow.rgb * color.a + grey * (1.0 - _Shadow.rgb);
        return vec4(mix(color.rgb, grey, _EffectAmount.x), color.a);
    )"},

    // Has no numbers of its own: a text's look goes into the vertices of its glyphs.
    {.Name = "text", .IsShared = true},

    // One picture of a film. The sprite holds its brightness as video files have it: black is 16, white 235.
    {.Name = "film", .Textures = {"_Blue", "_Red"}, .Shade = R"(
        float light = 1.164 * (Sprite().a - 0.0627);
        float blue = texture2D(_Blue, uv).a - 0.502, red = texture2D(_Red, uv).a - 0.502;
        vec3 color = light + vec3(1.596 * red, -0.392 * blue - 0.813 * red, 2.017 * blue);
        return vec4(clamp(color, 0.0, 1.0), 1.0) * tint;
    )"},

    // Shows a sector round `_CenterPos`, which grows clockwise from the top as `_Fill` goes from 0 to 1.
    {.Name = "radial fill", .Numbers = {{"_Fill", {1}}, {"_CenterPos", {}}}, .Shade = R"(
        vec2 arm = world - _CenterPos.xy;
        float turn = 6.2831853 * _Fill.x;
        // How far inside the point is, in pixels, from the straight edge at the start and the one at the end.
        float fromStart = arm.x / pixel, fromEnd = (arm.y * sin(turn) - arm.x * cos(turn)) / pixel;
        float inside = _Fill.x < 0.5 ? min(fromStart, fromEnd) : max(fromStart, fromEnd);
        float part = _Fill.x <= 0.0 ? 0.0 : _Fill.x >= 1.0 ? 1.0 : clamp(inside + 0.5, 0.0, 1.0);
        return Sprite() * tint * part;
    )"},

    // Shows what an edge has passed on its way up from `_BotBound` to `_TopBound`, while `_Value` goes from 0
    // to 1. With `_InvDirection` 0 the edge goes down.
    {.Name = "reveal",
     .Numbers =
         {{"_Value", {1}}, {"_Width", {1}}, {"_BotBound", {}}, {"_TopBound", {1}}, {"_InvDirection", {1}}},
     .Shade = R"(
        float way = _TopBound.x - _BotBound.x + _Width.x;
        float passed = _InvDirection.x > 0.5 ? world.y - _BotBound.x : _TopBound.x - world.y;
        float edge = _Value.x * way - passed;
        vec4 color = Sprite() * tint * clamp(edge / max(_Width.x, pixel), 0.0, 1.0);
        float glow = max(0.0, 1.0 - abs(edge / max(_Width.x, pixel) - 0.7) * 1.6);
        return vec4(color.rgb + color.a * glow * vec3(0.6, 0.5, 0.25), color.a);
    )"},

    // Shows what lies within `_Value` of `_Pos`.
    {.Name = "reveal circle", .Numbers = {{"_Value", {1}}, {"_Width", {1}}, {"_Pos", {}}}, .Shade = R"(
        float edge = (_Value.x - distance(world, _Pos.xy)) / max(_Width.x, pixel);
        vec4 color = Sprite() * tint * clamp(edge, 0.0, 1.0);
        float glow = max(0.0, 1.0 - abs(edge - 0.7) * 1.6);
        return vec4(color.rgb + color.a * glow * vec3(0.6, 0.5, 0.25), color.a);
    )"},

    // Shows what a soft, wavy edge has passed on its way across `_Area`, while `_Value` goes from 0 to 1.
    // `_Area` is left, bottom, width and height in the world; `_InvDirection` says where the edge goes: 0
    // down, 1 up, 2 left, 3 right.
    {.Name = "wavy reveal",
     .Numbers = {{"_Value", {1}},
                 {"_Width", {0.05f}},
                 {"_Factor", {}},
                 {"_InvDirection", {3}},
                 {"_Area", {0, 0, 1, 1}}},
     .Shade = R"(
        vec2 place = (world - _Area.xy) / _Area.zw;
        float turns = _InvDirection.x;
        float way = turns < 1.5 ? place.y : place.x;
        float along = turns < 0.5 || (turns > 1.5 && turns < 2.5) ? 1.0 - way : way;
        float wave = abs(_Factor.x), across = turns < 1.5 ? place.x : place.y;
        along += _Factor.x * sin(across * 25.0);
        float edge = _Value.x * (1.0 + _Width.x + 2.0 * wave) - wave;
        return Sprite() * tint * clamp((edge - along) / _Width.x, 0.0, 1.0);
    )"},

    // A sheet, transparent where the hole textures lie. `_Shape` holds the sheet's width divided by its
    // height, and the largest size of a long hole's corners, in heights of the sheet.
    {.Name = "holes", .Numbers = {{"_Shape", {1, 1}}}, .Textures = {"_MainTex", "_Texture_1"}, .Shade = R"(
        return tint * (1.0 - Hole(_MainTex, _MainTex_Place, _Shape.xy)) *
               (1.0 - Hole(_Texture_1, _Texture_1_Place, _Shape.xy));
    )"},
};

const Effect* Effects::Find(std::string_view name) {
    for (const Effect& effect : Table)
        if (effect.Name == name) return &effect;
    return nullptr;
}

}  // namespace Engine
