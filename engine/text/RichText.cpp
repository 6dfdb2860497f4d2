/*
 * Splits a text into characters and the styles that they point to. At each `<`, RichText::Read
 * lets a TagReader parse a tag and a Reader apply it; if either refuses, the `<` becomes an
 * ordinary character and reading goes on right behind it. The Reader keeps stacks of the open
 * sizes and colors, and writes a new style only when a character or an icon needs one, so
 * characters between two tags share theirs.
 */
#include "engine/text/RichText.h"

#include "engine/core/Text.h"
#include "engine/data/Value.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"

namespace Engine {

namespace {

// The views point into the text that is being read, so a Tag must not outlive it. Name is a copy
// in lower case.
struct Tag {
    std::string Name;
    bool Closes = false;
    std::string_view Value;
    std::string_view SpriteName, SpriteIndex;
};

class TagReader {
public:
    explicit TagReader(std::string_view text) : _rest(text) {}

    // Returns the length of the tag with which the text begins, or 0 if it begins with none.
    size_t Read(Tag& tag) {
        size_t all = _rest.size();
        if (!Take('<')) return 0;
        tag.Closes = Take('/');
        tag.Name = ToLower(Word());
        if (Take('=')) tag.Value = Value();
        // Each round must take a key and a `=`, or the tag is refused. That also ends the loop
        // when the text stops before a `>`. Values of unknown keys are skipped.
        while (!Take('>')) {
            std::string key = ToLower(Word());
            if (key.empty() || !Take('=')) return 0;
            std::string_view value = Value();
            if (key == "name") tag.SpriteName = value;
            if (key == "index") tag.SpriteIndex = value;
        }
        return all - _rest.size();
    }

private:
    void SkipBlanks() {
        while (!_rest.empty() && _rest[0] == ' ') _rest.remove_prefix(1);
    }
    // Blanks before the mark are dropped even if the mark itself is missing, so tags may have
    // blanks between their parts.
    bool Take(char mark) {
        SkipBlanks();
        if (_rest.empty() || _rest[0] != mark) return false;
        _rest.remove_prefix(1);
        return true;
    }
    std::string_view Cut(size_t length) {
        // substr stops at the end of the text, so a length of npos takes all that is left.
        std::string_view cut = _rest.substr(0, length);
        _rest.remove_prefix(cut.size());
        return cut;
    }
    std::string_view Word() {
        SkipBlanks();
        size_t length = 0;
        while (length < _rest.size() && std::isalpha(static_cast<unsigned char>(_rest[length]))) ++length;
        return Cut(length);
    }
    std::string_view Value() {
        // Without quotes a value ends at a blank or `>`. With them it may contain both; if the
        // closing quote is missing, it swallows the rest and Read then refuses the tag.
        if (!Take('"')) {
            SkipBlanks();
            return Cut(std::min(_rest.find_first_of(" >"), _rest.size()));
        }
        std::string_view value = Cut(_rest.find('"'));
        if (!_rest.empty()) _rest.remove_prefix(1);
        return value;
    }

    std::string_view _rest;
};

// Finds the sprite in any letter case, because the whole text may have been changed to capitals.
std::shared_ptr<const Sprite> FindSprite(const std::string& name) {
    const Assets& assets = Assets::Current();
    // The exact name is tried first, which spares the walk through all names.
    if (assets.Has(typeid(Sprite), name)) return assets.Find<Sprite>(name);
    for (const std::string& other : assets.Names(typeid(Sprite)))
        if (EqualsIgnoringCase(other, name)) return assets.Find<Sprite>(other);
    return nullptr;
}

std::shared_ptr<const Sprite> FindSprite(const Tag& tag) {
    if (!Assets::Exists()) return nullptr;
    std::string sheet(tag.Value), name(tag.SpriteName), index(tag.SpriteIndex);
    // A name wins over an index. Sheet "coins" with index 2 gives "coins-2", and without either
    // the sheet's own name is used. Index 0 may also mean a sprite that is named like the sheet,
    // which is tried second.
    if (name.empty()) name = index.empty() ? sheet : sheet + "-" + index;
    std::shared_ptr<const Sprite> found = FindSprite(name);
    if (!found && index == "0") found = FindSprite(sheet);
    if (!found) Console::Error("A text shows the unknown sprite \"" + name + "\"");
    return found;
}

class Reader {
public:
    Reader(RichText& out, float size) : _out(out), _size(size) {}

    // Returns false if the tag is to be shown as text, for example because its name is unknown.
    bool Apply(const Tag& tag) {
        if (tag.Name == "size") return Change(_sizes, tag, &Reader::ReadSize);
        if (tag.Name == "color") return Change(_colors, tag, &Reader::ReadColor);
        if (tag.Name == "nobr") {
            // Counts how deep the tags are nested; a closing tag too many leaves it at 0.
            _together = tag.Closes ? std::max(_together - 1, 0) : _together + 1;
            return _changed = true;
        }
        if (tag.Name != "sprite" || tag.Closes || (tag.Value.empty() && tag.SpriteName.empty())) return false;
        // An unknown sprite still returns true, so its tag vanishes from the text instead of being
        // shown.
        if (std::shared_ptr<const Sprite> icon = FindSprite(tag)) {
            AddStyle(std::move(icon));
            Push(RichText::IconCharacter);
            // The icon's style is for this one character, so the next must get a style without it.
            _changed = true;
        }
        return true;
    }

    void Add(char32_t code) {
        if (_changed) AddStyle(nullptr);
        // An IconCharacter in the text itself has no sprite.
        Push(code == RichText::IconCharacter ? UnknownCharacter : code);
    }

private:
    static constexpr char32_t UnknownCharacter = 0xFFFD;

    void Push(char32_t code) {
        // Styles is never empty here: `_changed` starts as true, so the first character adds a
        // style before it is pushed.
        _out.Characters.push_back({code, static_cast<uint32_t>(_out.Styles.size() - 1)});
    }
    template <class T>
    bool Change(std::vector<T>& open, const Tag& tag,
                std::optional<T> (Reader::*read)(std::string_view) const) {
        // A closing tag returns to the value of the tag around it. With nothing open it has no
        // effect, but still isn't shown.
        if (tag.Closes) {
            if (!open.empty()) open.pop_back();
            return _changed = true;
        }
        std::optional<T> value = (this->*read)(tag.Value);
        if (value) open.push_back(*value), _changed = true;
        return value.has_value();
    }

    std::optional<float> ReadSize(std::string_view text) const {
        bool isShare = text.ends_with('%');
        if (isShare) text.remove_suffix(1);
        float size = 0;
        if (!TryParse(text, size) || size <= 0 || size > 10'000) return {};
        // Both forms become a factor of the text's own size, not of an enclosing tag's: 80% gives
        // 0.8, and 50 in a text of size 40 gives 1.25. One 50% inside another stays 0.5.
        return isShare ? size / 100 : size / _size;
    }
    std::optional<Color> ReadColor(std::string_view text) const {
        Color color;
        if (!TextForm<Color>::Read(text, {}, color)) return {};
        return color;
    }

    void AddStyle(std::shared_ptr<const Sprite> icon) {
        RichText::Style style;
        if (!_sizes.empty()) style.Scale = _sizes.back();
        if (!_colors.empty()) style.Color = _colors.back();
        style.StaysTogether = _together > 0;
        style.Icon = std::move(icon);
        _out.Styles.push_back(std::move(style));
        _changed = false;
    }

    RichText& _out;
    const float _size;
    std::vector<float> _sizes;
    std::vector<Color> _colors;
    int _together = 0;
    bool _changed = true;
};

}  // namespace

void RichText::Read(std::string_view text, float size, bool readsTags) {
    Characters.clear();
    Styles.clear();
    // The lower limit keeps ReadSize from dividing by zero.
    Reader reader(*this, std::max(size, 1e-3f));
    for (size_t at = 0; at < text.size();) {
        Tag tag;
        size_t length = readsTags && text[at] == '<' ? TagReader(text.substr(at)).Read(tag) : 0;
        if (length && reader.Apply(tag)) {
            at += length;
            continue;
        }
        char32_t code = NextChar(text, at);
        // Dropping the carriage return leaves one line break of a Windows line end.
        if (code != '\r') reader.Add(code);
    }
}

}  // namespace Engine
