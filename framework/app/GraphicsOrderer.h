// Components that give objects their drawing order.
#pragma once

#include <string>

#include "engine/object/Component.h"

namespace Tarvik {

// Numbers objects in the order of the tree, parents behind their children.
class GraphicsOrderer final : public Engine::Component {
public:
    std::string SortingLayer = "Default";
    int32_t StartIndex = 0;  // the order of the component's own object
    // If true, an orderer further up sets StartIndex and, if it is a GraphicsOrderer, SortingLayer.
    bool AllowOverride = false;
    bool IgnoreInactive = false;

    int ReorderSprites() { return ReorderSprites(Owner(), StartIndex); }  // returns the next free number

    static void Describe(Engine::Fields<GraphicsOrderer>& f);
    void Created() override { ReorderSprites(); }

private:
    int ReorderSprites(Engine::Object& root, int index);
};

// Numbers objects by their Y position, lower ones in front.
class TopDownGraphicsOrderer final : public Engine::Component {
public:
    std::string SortingLayer = "Default";

    void ReorderSprites();

    static void Describe(Engine::Fields<TopDownGraphicsOrderer>& f);
    void Created() override { ReorderSprites(); }

private:
    void ReorderChild(Engine::Object& root);

    // Half the height of the main camera's view, when ReorderSprites first found such a camera; -1: none yet.
    int _screenHalfHeight = -1;
};

// Tells the orderers to give its object this layer and order, and not an order of their own.
class GraphicsStaticOrder final : public Engine::Component {
public:
    std::string SortingLayer = "Default";
    int32_t OrderInLayer = 0;

    static void Describe(Engine::Fields<GraphicsStaticOrder>& f);
};

}  // namespace Tarvik
