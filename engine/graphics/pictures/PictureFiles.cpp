#include "engine/graphics/pictures/PictureFiles.h"

#include "engine/assets/AssetFiles.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Files.h"

namespace Engine {

namespace {

class Words {
public:
    explicit Words(std::string_view line) : _rest(line) {}

    std::string_view Next() {
        _rest = Trim(_rest);
        std::string_view word = _rest.substr(0, _rest.find_first_of(" \t"));
        _rest.remove_prefix(word.size());
        return word;
    }
    template <class T>
    T Number() {
        T value{};
        std::string_view word = Next();
        if (!TryParse(word, value)) throw Error("\"" + std::string(word) + "\" is no number");
        return value;
    }
    Vec2 Pair() {
        float x = Number<float>();
        return {x, Number<float>()};
    }

    std::string_view Rest() const { return _rest; }

private:
    std::string_view _rest;
};

// Reads Sprite::Rows: for each row the number of its visible spans, and then where each span begins and ends,
// in hundredths of the width.
std::vector<Sprite::Row> ReadRows(std::string_view text) {
    Words words(text);
    std::vector<Sprite::Row> rows;
    while (!Trim(words.Rest()).empty()) {
        Sprite::Row& row = rows.emplace_back(words.Number<uint32_t>());
        for (Vec2& part : row) part = words.Pair() / 100;
    }
    return rows;
}

// Reads a list of sprites. A line `page FILE WIDTH HEIGHT` names a picture. A sprite's line has its name, the
// number of its page, Pixels, Offset, Size, Pivot, PixelsPerUnit, Slices, and perhaps "opaque" or Rows. The
// sprite "star" in "ui/icons.sprites" has the path "ui/icons/star".
void ReadSprites(Assets& assets, const AssetFile& file) {
    std::vector<std::shared_ptr<const std::string>> pages;
    int number = 0;
    for (std::string_view line : Split(file.Bytes, '\n')) {
        ++number;
        line = Trim(line);
        if (line.empty() || line[0] == '#') continue;
        Words words(line);
        std::string_view name = words.Next();
        if (name == "page") {
            std::string_view page = words.Next();
            pages.push_back(std::make_shared<std::string>(page.substr(0, page.rfind('.'))));
            continue;
        }
        try {
            Sprite sprite;
            sprite.Name = name;
            auto page = words.Number<uint32_t>();
            if (page >= pages.size()) throw Error("there is no page " + ToText(page));
            Vec2 corner = words.Pair(), size = words.Pair();
            sprite.Pixels = {corner.X, corner.Y, size.X, size.Y};
            sprite.Offset = words.Pair();
            sprite.Size = words.Pair();
            sprite.Pivot = words.Pair();
            sprite.PixelsPerUnit = words.Number<float>();
            Vec2 leftBottom = words.Pair(), rightTop = words.Pair();
            sprite.Slices = {leftBottom.X, leftBottom.Y, rightTop.X, rightTop.Y};
            if (sprite.PixelsPerUnit <= 0) throw Error("a unit needs pixels");
            // The page's texture is looked up when the sprite is first needed.
            const std::string rows(words.Rest());
            auto load = [&assets, sprite, rows, page = pages[page]] {
                auto read = std::make_shared<Sprite>(sprite);
                read->IsOpaque = Trim(rows) == "opaque";
                if (!read->IsOpaque) read->Rows = ReadRows(rows);
                read->Picture = assets.Find<Texture>(*page);
                if (!read->Picture) throw Error("its page \"" + *page + "\" is missing");
                return read;
            };
            assets.AddLater(FamilyOf<Sprite>(), name, std::move(load),
                            JoinPath(WithoutExtension(file.Path), name));
        } catch (const Error& fault) {
            throw Error("line " + ToText(number) + ": " + fault.what());
        }
    }
}

}  // namespace

void RegisterPictureFiles() {
    for (const char* suffix : {".png", ".jpg", ".webp"})
        AssetFiles::AddKind<Texture>(suffix, [](const AssetFile& file) -> std::shared_ptr<const Asset> {
            return Texture::FromFile(file.Name, file.Owner, file.Bytes);
        });
    AssetFiles::AddIndex(".sprites", ReadSprites);
}

}  // namespace Engine
