#include "engine/graphics/DrawList.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"

using namespace Engine;

namespace {

struct Thing {
    uint64_t Stamp = 0;
    Geometry Shape;
};

std::shared_ptr<Texture> Page() {
    return Texture::Create("page", 1, 1, Texture::Format::Color);
}

void AddQuad(Geometry& geometry, float x) {
    geometry.AddQuad({{x, 0}, {x + 1, 0}, {x + 1, 1}, {x, 1}}, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}, 7);
}

std::shared_ptr<Sprite> Background(std::shared_ptr<const Texture> picture) {
    std::shared_ptr<Sprite> sprite = Sprite::Whole(std::move(picture));
    sprite->IsOpaque = true;
    return sprite;
}

bool Fill(DrawList& list, const std::vector<Thing>& things) {
    list.Begin();
    for (const Thing& thing : things) list.Add(thing.Stamp, thing.Shape);
    return list.End();
}

// One line for each triangle's corner, in the order of drawing.
std::vector<std::string> Corners(const DrawList& list) {
    std::vector<std::string> corners;
    for (const DrawList::Call& call : list.Calls())
        for (uint32_t i = call.FirstIndex; i < call.FirstIndex + call.IndexCount; ++i) {
            const Vertex& vertex = list.Vertices().at(call.FirstVertex + list.Indices().at(i));
            const Texture* picture = vertex.Slot ? nullptr : call.Picture.get();
            std::ostringstream text;
            text << vertex.Position.X << " " << picture << " " << call.Look.get() << " " << call.IsOpaque;
            corners.push_back(text.str());
        }
    return corners;
}

}  // namespace

TEST(DrawList, EachRunOfOnePictureIsACall) {
    // '-' is a part without a picture. It joins the call beside it.
    const struct {
        const char* Pictures;
        size_t Calls;
    } cases[] = {{"aaaa", 1}, {"aabb", 2}, {"abab", 4}, {"-a-a-", 1}, {"--", 1}, {"a-b", 2}};
    std::shared_ptr<Texture> a = Page(), b = Page();
    uint64_t stamp = 0;
    DrawList list;
    for (const auto& c : cases) {
        std::vector<Thing> things;
        for (const char* picture = c.Pictures; *picture; ++picture) {
            Thing& thing = things.emplace_back(++stamp);
            if (*picture != '-') thing.Shape.Use(*picture == 'a' ? a : b);
            AddQuad(thing.Shape, 0);
        }
        Fill(list, things);
        EXPECT_EQ(list.Calls().size(), c.Calls) << c.Pictures;
    }
}

TEST(DrawList, OnlyTheBackgroundHidesAllBehindIt) {
    // In `Things`, '#' is an opaque sprite, '%' the same half faded, and 'a' any other part of the same page.
    // In `Calls`, '#' is an opaque call and '-' any other.
    const struct {
        const char *Things, *Calls;
    } cases[] = {{"##", "#"}, {"##a#a", "#-"}, {"%##", "-"}, {"a#", "-"}, {"#%#", "#-"}};
    const std::shared_ptr<Sprite> background = Background(Page());
    uint64_t stamp = 0;
    DrawList list;
    for (const auto& c : cases) {
        std::vector<Thing> things;
        for (const char* each = c.Things; *each; ++each) {
            Geometry& shape = things.emplace_back(++stamp).Shape;
            shape.Use(background->Picture);
            if (*each == 'a')
                AddQuad(shape, 0);
            else
                shape.AddSprite(*background, {}, {0, 0, 1, 1}, {1, 1, 1, *each == '#' ? 1 : 0.5f});
        }
        Fill(list, things);
        std::string calls;
        for (const DrawList::Call& call : list.Calls()) calls += call.IsOpaque ? '#' : '-';
        EXPECT_EQ(calls, c.Calls) << c.Things;
    }
}

TEST(DrawList, OpensACallWhenIndicesRunOut) {
    std::vector<Thing> things(5);
    for (size_t i = 0; i < things.size(); ++i) {
        things[i].Stamp = i + 1;
        for (int quad = 0; quad < 5000; ++quad) AddQuad(things[i].Shape, static_cast<float>(i));
    }
    DrawList list;
    Fill(list, things);
    ASSERT_EQ(list.Calls().size(), 2u);
    std::vector<std::string> corners = Corners(list);
    EXPECT_EQ(corners.size(), 150000u);
    EXPECT_TRUE(corners.back().starts_with("4 "));
}

// After each round of random changes, the list equals a new list of the same things.
TEST(DrawList, KeepsWhatDidNotChange) {
    std::mt19937 random(5);
    auto below = [&](uint32_t end) { return random() % end; };
    std::vector<std::shared_ptr<Texture>> pages(1);
    for (int i = 0; i < 11; ++i) pages.push_back(Page());
    std::vector<std::shared_ptr<const Material>> looks(6);
    looks.push_back(std::make_shared<Material>("holes"));
    looks.push_back(std::make_shared<Material>("text"));
    const std::shared_ptr<Sprite> background = Background(pages[1]);
    uint64_t stamp = 0;
    auto change = [&](Thing& thing) {
        thing.Stamp = ++stamp;
        if (below(2)) {
            thing.Shape.Clear();
            const float alpha = below(4) ? 1 : 0.5f;
            return thing.Shape.AddSprite(*background, {}, {static_cast<float>(below(1000)), 0, 1, 1},
                                         Color::White().WithAlpha(alpha));
        }
        bool keepsShape = !thing.Shape.Parts.empty() && below(2);
        GeometryPart before = keepsShape ? thing.Shape.Parts[0] : GeometryPart();
        size_t quads = keepsShape ? thing.Shape.Vertices.size() / 4 : below(4);
        thing.Shape.Clear();
        if (keepsShape) thing.Shape.Use(before.Picture, before.Look);
        for (size_t i = 0; i < quads; ++i) {
            if (!keepsShape) thing.Shape.Use(pages[below(12)], looks[below(8)]);
            AddQuad(thing.Shape, static_cast<float>(below(1000)));
        }
    };
    std::vector<Thing> things(40);
    for (Thing& thing : things) change(thing);
    DrawList kept;
    for (int round = 0; round < 500; ++round) {
        Fill(kept, things);
        DrawList fresh;
        Fill(fresh, things);
        ASSERT_EQ(Corners(kept), Corners(fresh)) << "in round " << round;
        EXPECT_FALSE(Fill(kept, things)) << "nothing has changed";

        for (uint32_t i = below(3); i > 0; --i) change(things[below(40)]);
        if (below(4) == 0) std::swap(things[below(40)], things[below(40)]);
        if (below(4) == 0) {
            Thing away = things[20];
            things.erase(things.begin() + 20);
            things.push_back(away);
        }
    }
}
