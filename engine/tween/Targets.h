// Tweens for places, turns and sizes of objects. Others are in LookTargets.h and LetterTargets.h, and TweenTo
// in TweenNode.h makes one from a getter and a setter.
#pragma once

#include <vector>

#include "engine/object/Object.h"
#include "engine/tween/Tween.h"

namespace Engine {

// MoveTo goes to a position in the world, MoveLocalTo to one in the parent's space, MoveAnchoredTo to one
// relative to the anchors.
Tween MoveTo(Ref<Object> object, Vec3 position, float seconds);
Tween MoveXTo(Ref<Object> object, float x, float seconds);
Tween MoveYTo(Ref<Object> object, float y, float seconds);
Tween MoveLocalTo(Ref<Object> object, Vec3 position, float seconds);
Tween MoveLocalXTo(Ref<Object> object, float x, float seconds);
Tween MoveLocalYTo(Ref<Object> object, float y, float seconds);
Tween MoveAnchoredTo(Ref<Object> object, Vec2 position, float seconds);
Tween MoveAnchoredXTo(Ref<Object> object, float x, float seconds);

// Linear goes in straight lines, CatmullRom smoothly through all points. CubicBezier only goes through every
// third point; the two points before it bend the way.
NAMED_ENUM(PathType, Linear, CatmullRom, CubicBezier)
// Moves along these points of the world, beginning where the object is. More `samples` make the speed in
// curves more even.
Tween MoveAlong(Ref<Object> object, std::vector<Vec3> points, float seconds, int samples = 10,
                PathType type = PathType::CatmullRom);

Tween ScaleTo(Ref<Object> object, float scale, float seconds);
Tween ScaleTo(Ref<Object> object, Vec2 scale, float seconds);
Tween ScaleXTo(Ref<Object> object, float scale, float seconds);
Tween ScaleYTo(Ref<Object> object, float scale, float seconds);
Tween SizeTo(Ref<Object> object, Vec2 size, float seconds);

// Degrees count counter-clockwise, in the parent's space.
Tween TurnTo(Ref<Object> object, float degrees, float seconds);  // the shortest way
Tween SpinTo(Ref<Object> object, float degrees, float seconds);  // all the way, also beyond 360
Tween TurnBy(Ref<Object> object, float degrees, float seconds);

// Swings out and back `Swings` times, with a strength that falls each time. Every second swing goes to the
// other side, scaled by `Elasticity`. Ends exactly where it began.
struct Punch {
    int Swings = 10;
    float Elasticity = 1;
};
Tween PunchMove(Ref<Object> object, Vec2 strength, float seconds, Punch punch = {});
Tween PunchScale(Ref<Object> object, Vec2 strength, float seconds, Punch punch = {});
Tween PunchTurn(Ref<Object> object, float degrees, float seconds, Punch punch = {});

// Jolts to alternating sides, each turned at random by up to `Randomness` degrees. Ends exactly where it began.
struct Shake {
    int Jolts = 10;
    float Randomness = 90;
    bool WholeUnits = false;
    bool FadesOut = true;
};
Tween ShakeMove(Ref<Object> object, Vec2 strength, float seconds, Shake shake = {});
Tween ShakeScale(Ref<Object> object, Vec2 strength, float seconds, Shake shake = {});
Tween ShakeTurn(Ref<Object> object, float degrees, float seconds, Shake shake = {});

}  // namespace Engine
