// A running game with a canvas whose units are pixels, and a finger for taps.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

class UiScreen : public testing::Test {
protected:
    Engine::Runtime Game{{.Headless = true}};
    Engine::Input& Finger = Engine::Input::Current();
    Engine::Ref<Engine::Camera> View;
    Engine::Ref<Engine::Canvas> Sheet;

    void SetUp() override {
        View = &Engine::Object::Create("camera")->Add<Engine::Camera>();
        Engine::Ref<Engine::Object> canvas = Engine::Object::Create("canvas");
        canvas->MakeRect();
        Sheet = &canvas->Add<Engine::Canvas>();
        Sheet->SetCamera(View);
    }

    // Creates an object. `place` is the object's centre, relative to the parent's centre.
    Engine::Ref<Engine::Object> Place(std::string_view name, Engine::Ref<Engine::Object> parent,
                                      Engine::Vec2 place, Engine::Vec2 size) {
        Engine::Ref<Engine::Object> object = Engine::Object::Create(name, parent ? parent : &Sheet->Owner());
        object->SetAnchors({.Position = place, .SizeDelta = size});
        return object;
    }
    Engine::Ref<Engine::Image> PlaceImage(std::string_view name, Engine::Ref<Engine::Object> parent,
                                          Engine::Vec2 place, Engine::Vec2 size) {
        return &Place(name, parent, place, size)->Add<Engine::Image>();
    }
    Engine::Ref<Engine::Button> PlaceButton(std::string_view name, Engine::Ref<Engine::Object> parent,
                                            Engine::Vec2 place, Engine::Vec2 size) {
        return &PlaceImage(name, parent, place, size)->Owner().Add<Engine::Button>();
    }

    void Frames(int count = 1) {
        while (count-- > 0) Game.Frame(1 / 60.f);
    }
    // Converts a place on the canvas, whose origin is the centre, into pixels.
    static Engine::Vec2 Pixel(Engine::Vec2 place) { return place + Engine::Vec2{2731 / 2.f, 768}; }
    void Tap(Engine::Vec2 place) {
        Finger.Press(Pixel(place));
        Frames();
        Finger.Release();
        Frames();
    }
};
