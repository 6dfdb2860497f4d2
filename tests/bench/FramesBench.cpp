#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/tween/Targets.h"
#include "tests/bench/Bench.h"
#include "tests/support/TestFonts.h"

using namespace Engine;

namespace {

// The text of a skeleton with 14 parts, each of them in motion.
std::string Puppet() {
    std::string bones = "bones\n  hips\n", slots = "slots\n", skins = "skins\n  common\n",
                animations = "animations\n  dance  length=1\n";
    for (int i = 0; i < 14; ++i) {
        std::string part = "part-" + std::to_string(i);
        bones += "    " + part + "  at=" + std::to_string(i * 5) + ",20\n";
        slots += "  " + part + "\n";
        skins += "    " + part + "  sprite=piece-" + std::to_string(i % 6) + "\n";
        animations += "    " + part + "  turn=[0:0 0.5:30 1:0] move=[0:0 0.3:0,9 1:0]\n";
    }
    return bones + slots + skins + animations;
}

}  // namespace

// Measures a frame with many sprites, texts and skeletons on a tiny screen. `times` multiplies their number.
static void MeasureFrame(int times, const std::string& what, double limit) {
    Runtime game({.Headless = true});
    Renderer::Current().OpenWindow("", 64, 36);
    AddTestFonts();
    std::vector<std::shared_ptr<const Sprite>> pieces;
    std::shared_ptr<Texture> page = Texture::Create("page", 384, 64, Texture::Format::Color);
    for (int i = 0; i < 6; ++i) {
        std::shared_ptr<Sprite> piece = Sprite::Whole(page);
        piece->Name = "piece-" + std::to_string(i);
        piece->Pixels = {static_cast<float>(i * 64), 0, 64, 64};
        piece->Size = {64, 64};
        Assets::Current().Add(piece);
        pieces.push_back(piece);
    }
    AssetFiles::AddText(Assets::Current(), "puppet.skeleton", Puppet());
    auto puppet = Assets::Current().Find<SkeletonData>("puppet");

    Object::Create("camera")->Add<Camera>();
    auto create = [](const char* name, int number) {
        Ref<Object> object = Object::Create(name);
        object->SetPosition(
            {static_cast<float>(number % 50 * 50 - 1200), static_cast<float>(number / 50 % 40 * 35 - 700)});
        return object;
    };
    std::vector<Ref<Object>> sprites;
    for (int i = 0; i < 2000 * times; ++i) {
        sprites.push_back(create("sprite", i));
        sprites.back()->Add<SpriteRenderer>().SetSprite(pieces[static_cast<size_t>(i) % pieces.size()]);
    }
    std::vector<Text*> texts;
    for (int i = 0; i < 300 * times; ++i) {
        auto& text = create("text", i * 6)->Add<Text>();
        text.SetSize(28);
        text.SetText("Order " + std::to_string(i) + " is ready");
        texts.push_back(&text);
    }
    for (int i = 0; i < 50 * times; ++i) {
        auto& skeleton = create("skeleton", i * 39)->Add<Skeleton>();
        skeleton.SetData(puppet);
        skeleton.Initialize(true);
        skeleton.Play("dance", true);
    }
    for (size_t i = 0; i < sprites.size(); i += 4) MoveTo(sprites[i], {0, 0}, 1000);

    float step = 1;
    int frames = 0;
    double frame = Bench::Fastest(300 / times, [&] {
        step = -step;
        for (size_t i = 0; i < sprites.size(); ++i) {
            if (i % 4) sprites[i]->SetLocalPosition(sprites[i]->LocalPosition() + Vec3{step, 0});
            sprites[i]->SetLocalRotation({0, 0, static_cast<float>(frames % 360)});
        }
        for (size_t i = 0; i < texts.size(); i += 10) texts[i]->SetText("Order " + std::to_string(++frames));
        game.Frame(1 / 60.f);
    });
    const Renderer::Counts& counts = Renderer::Current().LastFrame();
    if (counts.Shown != 2350 * static_cast<size_t>(times))
        throw Error("only " + std::to_string(counts.Shown) + " things are shown");
    Bench::Report("a frame with " + what, frame * 1000, limit, "ms");
    Bench::Report("its draw calls", static_cast<double>(counts.DrawCalls), 6 * times, "");
}

void Bench::Frames() {
    MeasureFrame(1, "2,000 sprites, 300 texts, 50 skeletons", 2.5);
    MeasureFrame(8, "16,000 sprites, 2,400 texts, 400 skeletons", 25);
}
