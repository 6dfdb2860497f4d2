#include "engine/assets/Bundle.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/Template.h"
#include "engine/assets/TextAsset.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/PackedPicture.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"
#include "tests/support/Expect.h"
#include "tests/support/TempFolder.h"

using namespace Engine;

namespace {

class Signpost : public Component {
public:
    Ref<Object> Far;
    static void Describe(Fields<Signpost>& f) { f.Value("far", &Signpost::Far); }
};

class OfBundle : public testing::Test {
protected:
    TempFolder Folder;
    DiskFiles Files{Folder.Path, Folder.Path};
    Runtime Game{{.Headless = true}};

    void SetUp() override { Types::Add<Signpost>("Signpost"); }

    std::string Write(const std::string& name, std::vector<BundleFile> files) {
        Files.Write(Folder / name, WriteBundle(files));
        return Folder / name;
    }
    static std::shared_ptr<const TextAsset> Text(std::string_view name) {
        return Assets::Current().Find<TextAsset>(name);
    }
};

}  // namespace

TEST_F(OfBundle, GivesItsAssetsWhileItIsOpen) {
    Assets::Current().Add(std::make_shared<TextAsset>("menu", nullptr, "built in"));
    std::string path = Write("texts", {{"texts/en/menu.txt", "Menu"},
                                       {"texts/de/menu.txt", "Speisekarte"},
                                       {"empty.txt", ""},
                                       {"later.unknown", "from a newer game"}});
    auto bundle = std::make_unique<Bundle>(path);
    EXPECT_EQ(bundle->Name(), "texts");
    EXPECT_EQ(bundle->Entries().size(), 3u);
    EXPECT_EQ(Text("en/menu")->Text(), "Menu");
    EXPECT_EQ(Text("texts/de/menu")->Text(), "Speisekarte");
    EXPECT_EQ(Text("fr/menu"), nullptr);
    EXPECT_EQ(bundle->Find<TextAsset>("empty")->Text(), "");

    std::shared_ptr<const TextAsset> kept = Text("en/menu");
    Files.Write(path, "something else");
    bundle = nullptr;
    EXPECT_EQ(kept->Text(), "Menu");
    EXPECT_EQ(Text("en/menu"), nullptr);
    EXPECT_EQ(Text("menu")->Text(), "built in") << "what it had covered is there again";
}

TEST_F(OfBundle, LeavesAliveWhatSomebodyPointsAt) {
    auto far =
        std::make_unique<Bundle>(Write("far", {{"Far.template", "Far\n"}, {"Idle.template", "Idle\n"}}));
    auto near = std::make_unique<Bundle>(Write("near", {{"Near.template", "Near + Signpost far=Far\n"}}));
    std::weak_ptr<const Template> idle = Assets::Current().Find<Template>("Idle");
    std::weak_ptr<const Template> pointedAt = Assets::Current().Find<Template>("Far");
    Ref<Object> copy = Assets::Current().Find<Template>("Near")->Copy();
    near = nullptr;
    far = nullptr;
    EXPECT_TRUE(idle.expired());
    ASSERT_TRUE(copy->Get<Signpost>()->Far) << "a copy in the scene still needs the template";
    EXPECT_EQ(copy->Get<Signpost>()->Far->Name(), "Far");

    copy->Destroy();
    Game.Frame(0.02f);
    Assets::Current().FreeUnused();
    EXPECT_TRUE(pointedAt.expired());
}

TEST_F(OfBundle, ReadsAgainWhatWasFreed) {
    Bundle bundle(Write("b", {{"One.template", "One\n"}, {"Two.template", "Two\n  One : One\n"}}));
    std::weak_ptr<const Template> two = Assets::Current().Find<Template>("Two");
    std::shared_ptr<const Template> one = Assets::Current().Find<Template>("One");
    Assets::Current().FreeUnused();
    EXPECT_TRUE(two.expired());
    EXPECT_EQ(Assets::Current().Find<Template>("One"), one) << "it was in use";
    EXPECT_TRUE(Assets::Current().Find<Template>("Two"));
}

TEST_F(OfBundle, FreesThePageWithItsLastSprite) {
    Bundle bundle(Write("b", {{"page.png", Picture(8, 4).ToPng()},
                              {"all.sprites",
                               "page page.png 8 4\n"
                               "left 0 0 0 4 4 0 0 4 4 0.5 0.5 1 0 0 0 0\n"
                               "right 0 4 0 4 4 0 0 4 4 0.5 0.5 1 0 0 0 0\n"}}));
    auto left = Assets::Current().Find<Sprite>("left");
    std::weak_ptr<const Sprite> right = Assets::Current().Find<Sprite>("right");
    std::weak_ptr<const Texture> page = left->Picture;
    Assets::Current().FreeUnused();
    EXPECT_TRUE(right.expired() && !page.expired());
    left = nullptr;
    Assets::Current().FreeUnused();
    EXPECT_TRUE(page.expired());
    EXPECT_EQ(Assets::Current().Find<Sprite>("right")->Pixels.X, 4);
}

TEST_F(OfBundle, OpensAndReadsOverSeveralFrames) {
    std::vector<BundleFile> files;
    for (int i = 0; i < 20; ++i) files.push_back({"t/" + std::to_string(i) + ".txt", std::to_string(i)});
    auto opening = Bundle::OpenLater(Write("later", files));
    EXPECT_FALSE(opening->IsDone());
    Game.Frame(0.02f);
    ASSERT_TRUE(opening->IsDone());
    std::unique_ptr<Bundle> bundle = opening->Take();
    ASSERT_TRUE(bundle);

    auto reading = AssetReading::Begin(bundle->Entries());
    Assets::Current().Step(0);
    EXPECT_FALSE(reading->IsDone());
    EXPECT_GT(reading->Progress(), 0);
    Game.Frame(0.02f);
    ASSERT_EQ(reading->Result().size(), 20u);
    EXPECT_EQ(reading->Result()[7]->Name, "7");

    ConsoleCapture console;
    auto missing = Bundle::OpenLater(Folder / "missing");
    Game.Frame(0.02f);
    EXPECT_TRUE(missing->IsDone());
    EXPECT_FALSE(missing->Take());
    EXPECT_TRUE(console.Has("missing"));
}

// A cut-off file can't be opened. One with a changed byte may open, but must not crash the game.
TEST_F(OfBundle, ADamagedFileIsAnErrorWithItsName) {
    std::string whole = WriteBundle(std::vector<BundleFile>{{"a.txt", "some text"}, {"b.txt", "more"}});
    for (size_t length = 0; length < whole.size(); length += 3) {
        Files.Write(Folder / "cut", whole.substr(0, length));
        ExpectError([&] { Bundle bundle(Folder / "cut"); }, "cut\" is damaged");
        EXPECT_FALSE(Assets::Current().Has(typeid(TextAsset), "a"));
    }
    for (size_t at = 0; at < 100; ++at) {
        std::string changed = whole;
        changed[at] = static_cast<char>(0xff);
        Files.Write(Folder / "changed", changed);
        ConsoleCapture quiet;
        try {
            Bundle bundle(Folder / "changed");
            for (const auto& entry : bundle.Entries()) entry->Get();
        } catch (const Error&) {
        }
    }
}

TEST(Manifests, ListNeedsInTheOrderOfOpening) {
    Manifest written("manifest");
    written.Set("kitchen", {"sounds", "common"});
    written.Set("common", {"fonts"});
    written.Set("fonts", {"common"});  // a cycle must not loop for ever
    written.Set("sounds", {"common"});
    std::string text = written.ToText();
    auto read =
        std::dynamic_pointer_cast<const Manifest>(Manifest::Read({"manifest", "x.manifest", nullptr, text}));
    EXPECT_EQ(read->AllNeedsOf("kitchen"), (std::vector<std::string>{"fonts", "common", "sounds"}));
    EXPECT_EQ(read->AllNeedsOf("common"), (std::vector<std::string>{"fonts"}));
    EXPECT_EQ(read->AllNeedsOf("unknown"), std::vector<std::string>{});
    EXPECT_EQ(read->Bundles().size(), 4u);
}

TEST(PackedPictures, UnpackToTheSamePixels) {
    Picture picture(300, 400);
    for (size_t i = 0; i < picture.Pixels.size(); ++i) picture.Pixels[i] = static_cast<uint8_t>(i * i >> 7);
    std::string file = PackPicture(picture);
    Picture again = Picture::Decode(file);
    EXPECT_EQ(again.Width, 300);
    EXPECT_EQ(again.Height, 400);
    EXPECT_EQ(again.Pixels, picture.Pixels);
    for (size_t length = 4; length < file.size(); length += file.size() / 50)
        EXPECT_THROW(UnpackPicture(std::string_view(file).substr(0, length)), Error);
    file[file.size() / 2] ^= 0x55;
    EXPECT_THROW(UnpackPicture(file), Error);
}
