// The player's fingers, mouse and keys. Components hear of touches through the interfaces in Pointer.h.
#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Service.h"
#include "engine/input/Pointer.h"
#include "engine/input/Writer.h"

namespace Engine {

struct TapPlace {
    bool Arrives = false;
    Vec2 Point;          // where to touch the screen; also set when the object can't be used at the moment
    std::string WhyNot;  // "is covered by Window/Panel" …
};

class Input : public Service<Input> {
public:
    // ---- What happens; taken up by the next Step() ---------------------------------------------------
    // Points are pixels from the screen's bottom left.
    void Press(Vec2 point, int pointer = 0);
    void MoveTo(Vec2 point, int pointer = 0);
    void Release(int pointer = 0);
    void Cancel();  // lets go of everything without a click, as when the window loses the focus
    void TurnWheel(Vec2 notches);
    void PressKey(Key key);  // further calls while the key is held only reach a Writer
    void ReleaseKey(Key key);
    void Back();
    void Write(std::string_view text);  // text that was typed or pasted
    void Accelerate(Vec3 acceleration);

    // ---- What can be asked ---------------------------------------------------------------------------
    const Pointer& PointerAt(int id) { return _pointers[id]; }
    // While off, a press is ignored if another finger is down.
    void SetMultiTouch(bool on) { _multiTouch = on; }
    bool IsAnythingDown() const;
    bool IsKeyDown(Key key) const { return std::ranges::count(_keysDown, static_cast<int>(key)) > 0; }
    // What has happened in this frame:
    bool IsBackPressed() const { return _backPressed; }
    bool IsBackReleased() const { return _backReleased; }
    void TakeBack();  // hides this press of the back key from IsBackPressed and IsBackReleased
    bool IsPressedWithControl(Key key) const { return std::ranges::count(_pressedWithControl, key) > 0; }
    bool IsKeyReleased(Key key) const { return std::ranges::count(_keysReleased, key) > 0; }
    bool IsPointerPressed() const { return _pointerPressed; }  // pointer 0 went down, anywhere on the screen
    bool IsPointerReleased() const { return _pointerReleased; }
    int AccelerationCount() const { return _accelerations; }
    Vec3 Acceleration() const { return _acceleration; }  // the latest one, also from an earlier frame

    // Real seconds between the latest press, by any finger or of the back key, and the one before.
    double PauseBeforePress() const { return _pause; }

    // The frontmost object that takes touches at a point of the screen: widgets first, then colliders through
    // the cameras with a ColliderHitTester.
    static Ref<Object> TopmostAt(Vec2 point);
    // Whether a tap on the object would reach it, and if not, why. The tap is in the middle of the part that
    // masks and the screen's edges don't cut off.
    static TapPlace FindTapPlace(const Object& object);

    // How far a pressed pointer moves, in pixels, before it drags.
    static constexpr float DragThreshold = 10;

    // Sends what is typed to the writer until StopWriting, which the back key calls, too.
    void StartWriting(Ref<Writer> writer);
    void StopWriting();
    Ref<Writer> CurrentWriter() const { return _writer; }

    // Delivers what has happened since the last frame.
    void Step();

private:
    enum class Kind { Press, Move, Release, Cancel, Wheel, KeyDown, KeyUp, Written, Acceleration };
    struct Happening {
        Kind What;
        int Id = 0;
        Vec3 Value;
        std::string Text{};
    };

    void Deliver(const Happening& happening);
    void MeasurePause();
    void Down(Pointer& pointer, Vec2 point);
    void Move(Pointer& pointer, Vec2 point);
    void Up(Pointer& pointer, bool mayClick);

    std::vector<Happening> _happenings;
    std::map<int, Pointer> _pointers;
    std::vector<int> _keysDown;
    std::vector<Key> _pressedWithControl, _keysReleased;  // within this frame
    Ref<Writer> _writer;
    Vec3 _acceleration;
    int _accelerations = 0;
    bool _multiTouch = true;
    bool _backPressed = false, _backReleased = false, _isBackTaken = false;
    bool _pointerPressed = false, _pointerReleased = false;
    double _latestPress = -1e9, _pause = 1e9;
};

}  // namespace Engine
