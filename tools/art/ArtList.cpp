#include "tools/art/ArtList.h"

#include <set>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/data/Type.h"

namespace Tools {

namespace {

using Engine::Error;
using Words = std::vector<std::string>;

struct Line {
    int Number = 0;
    Words Content;
};

// A line that begins at the left margin, with the indented lines below it.
struct Statement {
    const ArtFile* File = nullptr;
    std::string Bundle;
    std::vector<Line> Lines;

    std::string Origin(int number) const { return File->Name + ":" + std::to_string(number); }
};

struct NamedColor {
    std::vector<Color> Colors;
    std::optional<Color> Dark;
};

Words Split(std::string_view text) {
    Words words;
    for (size_t i = 0; i < text.size();) {
        if (isspace(static_cast<unsigned char>(text[i]))) {
            ++i;
            continue;
        }
        size_t end = i;
        while (end < text.size() && !isspace(static_cast<unsigned char>(text[end]))) ++end;
        std::string word(text.substr(i, end - i));
        // Colours begin with "#" too, so a comment's "#" stands alone.
        if (word.find_first_not_of('#') == std::string::npos) break;
        words.push_back(std::move(word));
        i = end;
    }
    return words;
}

std::vector<Statement> Statements(const ArtFile& file, std::vector<std::string>& errors) {
    std::vector<Statement> statements;
    std::string bundle = std::filesystem::path(file.Name).stem().string();
    int number = 0;
    for (size_t start = 0; start < file.Text.size(); ++number) {
        size_t end = std::min(file.Text.find('\n', start), file.Text.size());
        std::string_view text = std::string_view(file.Text).substr(start, end - start);
        start = end + 1;
        Words words = Split(text);
        if (words.empty()) continue;
        if (isspace(static_cast<unsigned char>(text[0]))) {
            if (statements.empty())
                errors.push_back(file.Name + ":" + std::to_string(number + 1) +
                                 ": an indented line needs a picture above it");
            else
                statements.back().Lines.push_back({number + 1, words});
        } else if (words[0] == "bundle" && words.size() == 2) {
            bundle = words[1];
        } else {
            statements.push_back({&file, bundle, {{number + 1, words}}});
        }
    }
    return statements;
}

std::optional<float> Number(std::string_view text) {
    float value = 0;
    return Engine::TryParse(text, value) ? std::optional(value) : std::nullopt;
}

std::vector<float> Numbers(std::string_view text, char mark) {
    std::vector<float> values;
    for (std::string_view part : Engine::Split(text, mark)) {
        auto value = Number(part);
        if (!value) return {};
        values.push_back(*value);
    }
    return values;
}

std::optional<Color> HexColor(std::string_view text) {
    Color color;
    bool isHex = text.starts_with('#') && Engine::TextForm<Color>::Read(text, {}, color);
    return isHex ? std::optional(color) : std::nullopt;
}

std::string Suggestion(const std::string& word, const std::vector<std::string>& known) {
    std::string best = Engine::NearestName(word, known);
    return best.empty() ? "" : " (did you mean \"" + best + "\"?)";
}

bool IsSymbol(std::string_view word) {
    return static_cast<unsigned char>(word[0]) >= 0xC0;
}

// "🥚" becomes "1f95a", the way the icon files are named.
std::string CodePoints(std::string_view symbol) {
    std::string code;
    for (char32_t point : Engine::ToChars(symbol))
        code += Engine::Format(code.empty() ? "{0:X}" : "-{0:X}", uint32_t(point));
    return Engine::ToLower(code);
}

class Reader {
public:
    Reader(const std::filesystem::path& icons) : _icons(icons) {
        _colors["white"] = {{Color::White()}, {}};
        _colors["black"] = {{Color::Black()}, {}};
        _colors["clear"] = {{Color::Clear()}, {}};
    }

    void Define(const Statement& statement) {
        _number = statement.Lines[0].Number;
        const Words& words = statement.Lines[0].Content;
        if (words.size() < 3) throw Error("a " + words[0] + " needs a name and a meaning");
        const std::string& name = words[1];
        if (_colors.contains(name) || _styles.contains(name) || _lists.contains(name) || FindWord(name))
            throw Error("\"" + name + "\" has a meaning already");
        if (words[0] == "names") {
            _lists[name].assign(words.begin() + 2, words.end());
            return;
        }
        if (words[0] == "style") {
            Words& style = _styles[name];
            for (const Line& line : statement.Lines)
                style.insert(style.end(), line.Content.begin() + (&line == &statement.Lines[0] ? 2 : 0),
                             line.Content.end());
            return;
        }
        NamedColor color;
        for (size_t i = 2; i < words.size(); ++i) {
            bool dark = words[i] == "dark" && i + 1 < words.size();
            auto value = HexColor(words[dark ? ++i : i]);
            if (!value) throw Error("\"" + words[i] + "\" is no colour such as #8fe04a");
            if (dark)
                color.Dark = value;
            else
                color.Colors.push_back(*value);
        }
        _colors[name] = color;
        if (color.Dark) _colors[name + "-dark"] = {{*color.Dark}, {}};
    }

    // Adds one picture, or one for each variant of a name such as "card-{green blue}".
    void AddPictures(const Statement& statement, std::vector<Recipe>& recipes) {
        _number = statement.Lines[0].Number;
        const Words& words = statement.Lines[0].Content;
        auto equals = std::find(words.begin(), words.end(), "=");
        if (equals == words.end())
            throw Error("expected \"name = picture\", \"color\", \"style\", \"names\" or \"bundle\"");
        std::string name;
        for (auto word = words.begin(); word != equals; ++word) name += (name.empty() ? "" : " ") + *word;
        size_t open = name.find('{'), close = name.find('}');
        Words variants{""};
        if (open != std::string::npos && close != std::string::npos && close > open)
            variants = NamesIn(name.substr(open + 1, close - open - 1));
        else if (name.find(' ') != std::string::npos || name.empty())
            throw Error("a picture's name is one word");

        for (const std::string& variant : variants) {
            Recipe recipe;
            recipe.Name = variant.empty() ? name : name.substr(0, open) + variant + name.substr(close + 1);
            recipe.Bundle = statement.Bundle;
            recipe.Origin = statement.Origin(statement.Lines[0].Number);
            for (size_t i = 0; i < statement.Lines.size(); ++i) {
                const Line& line = statement.Lines[i];
                _number = line.Number;
                Words content(i ? line.Content.begin() : equals + 1, line.Content.end());
                if (!variant.empty())
                    for (std::string& word : content) word = Engine::Replace(word, "{}", variant);
                AddLayer(recipe, content, i == 0);
            }
            if (recipe.Layers.empty()) throw Error("the picture \"" + recipe.Name + "\" is empty");
            recipes.push_back(std::move(recipe));
        }
    }

    int LineNumber() const { return _number; }

private:
    struct Word {
        const char* Name;
        void (*Read)(Reader&);
    };
    static std::span<const Word> AllWords();
    static const Word* FindWord(std::string_view name) {
        for (const Word& word : AllWords())
            if (name == word.Name) return &word;
        return nullptr;
    }

    // Returns the names in the text. The name of a list stands for all names in that list.
    Words NamesIn(std::string_view text) const {
        Words names;
        for (const std::string& word : Split(text))
            if (const auto list = _lists.find(word); list != _lists.end())
                names.insert(names.end(), list->second.begin(), list->second.end());
            else
                names.push_back(word);
        return names;
    }

    // Round ends may meet. Then their borders leave a middle that can be stretched.
    static void LeaveMiddle(float& low, float& high, float size) {
        const float over = std::max(low + high + 2 - size, 0.f) / 2;
        low -= over, high -= over;
    }

    void AddLayer(Recipe& recipe, const Words& words, bool head) {
        _recipe = &recipe;
        _layer = {};
        _head = head;
        _slice = false;
        recipe.Text += "\n";
        Read(words, 0);
        if (_layer.Kind == Form::None) {
            if (!head || recipe.Canvas.X <= 0) throw Error("this line names nothing to paint");
            return;
        }
        if ((_layer.Kind == Form::Box || _layer.Kind == Form::Ellipse) && _layer.Size.Y <= 0)
            throw Error("a shape needs its size, such as 200x80");
        if (_layer.Points.empty() && _layer.Kind >= Form::Polygon)
            throw Error("a shape needs its points, such as 10,20 30,40");
        if (head && !_layer.Points.empty() && recipe.Canvas.X <= 0)
            throw Error("shapes made of points need a canvas");
        if (_slice) {
            auto& r = _layer.Round;
            float step = _layer.Step.Width;
            recipe.Slice = {
                std::max(r[0], r[3]) + 2, std::max(r[2], r[3]) + step + 2, std::max(r[1], r[2]) + 2,
                std::max(r[0], r[1]) + std::max(_layer.Shine.Width, _layer.Pressed ? step : 0) + 2};
            LeaveMiddle((*recipe.Slice)[0], (*recipe.Slice)[2], _layer.Size.X);
            LeaveMiddle((*recipe.Slice)[1], (*recipe.Slice)[3], _layer.Size.Y);
        }
        recipe.Layers.push_back(_layer);
    }

    // Reads the words of a layer. A style's name stands for the words of that style.
    void Read(const Words& words, int depth) {
        if (depth > 8) throw Error("a style leads back to itself");
        auto outerWords = std::exchange(_words, &words);
        auto outerNext = std::exchange(_next, 0);
        auto outerDepth = std::exchange(_depth, depth);
        while (_next < words.size()) {
            const std::string& word = Take();
            if (auto* known = FindWord(word)) {
                known->Read(*this);
            } else if (auto style = _styles.find(word); style != _styles.end()) {
                Read(style->second, depth + 1);
            } else if (auto size = Numbers(word, 'x'); size.size() == 2) {
                _layer.Size = {size[0], size[1]};
            } else if (IsSymbol(word)) {
                TakeIcon(CodePoints(word));
            } else if (auto color = FindColor(word)) {
                _layer.Fill.Colors = color->Colors;
                _layer.Dark = color->Dark;
            } else {
                throw Error("unknown word \"" + word + "\"" + Suggestion(word, KnownWords()));
            }
        }
        _words = outerWords;
        _next = outerNext;
        _depth = outerDepth;
    }

    const std::string& Take() {
        if (_next >= _words->size()) throw Error("something is missing after \"" + _words->back() + "\"");
        _recipe->Text += (*_words)[_next] + " ";
        return (*_words)[_next++];
    }
    bool NumberFollows() const { return _next < _words->size() && Number((*_words)[_next]); }
    float TakeNumber() {
        const std::string& word = Take();
        auto value = Number(word);
        if (!value) throw Error("expected a number, not \"" + word + "\"");
        return *value;
    }
    float TakeNumber(float otherwise) { return NumberFollows() ? TakeNumber() : otherwise; }
    std::vector<float> TakeNumbers(size_t least, size_t most) {
        const std::string& word = Take();
        auto values = Numbers(word, ',');
        if (values.size() < least || values.size() > most)
            throw Error("expected numbers such as 20,30, not \"" + word + "\"");
        return values;
    }
    Vec2 TakePoint() {
        auto values = TakeNumbers(2, 2);
        return {values[0], values[1]};
    }
    std::array<float, 4> TakeFour() {
        auto v = TakeNumbers(1, 4);
        if (v.size() == 1) return {v[0], v[0], v[0], v[0]};
        if (v.size() != 4) throw Error("expected one number or four");
        return {v[0], v[1], v[2], v[3]};
    }
    void TakePoints(Form kind) {
        _layer.Kind = kind;
        while (_next < _words->size() && Numbers((*_words)[_next], ',').size() == 2)
            _layer.Points.push_back(TakePoint());
    }

    // Finds the colour for a word such as "#ffc04a", "orange" or "white/40", which is white with 40 % of its
    // alpha.
    std::optional<NamedColor> FindColor(const std::string& word) {
        size_t slash = word.find('/');
        std::string name = word.substr(0, slash);
        NamedColor color;
        if (auto hex = HexColor(name))
            color.Colors = {*hex};
        else if (auto named = _colors.find(name); named != _colors.end())
            color = named->second;
        else
            return {};
        if (slash != std::string::npos) {
            auto percent = Number(std::string_view(word).substr(slash + 1));
            if (!percent) return {};
            for (Color& c : color.Colors) c.A *= *percent / 100;
        }
        std::vector<Color> all = color.Colors;
        if (color.Dark) all.push_back(*color.Dark);
        for (const Color& c : all)
            for (float channel : {c.R, c.G, c.B, c.A})
                _recipe->Text += std::to_string(int(channel * 255 + 0.5f)) + ",";
        return color;
    }
    std::optional<Color> TakeColorIfAny() {
        if (_next >= _words->size() || FindWord((*_words)[_next])) return {};
        auto color = FindColor((*_words)[_next]);
        if (!color) return {};
        Take();
        return color->Colors[0];
    }
    Color TakeColor() {
        auto color = TakeColorIfAny();
        if (!color) throw Error("expected a colour after \"" + (*_words)[_next - 1] + "\"");
        return *color;
    }
    void TakeFill() {
        _layer.Fill.Colors.clear();
        while (_next < _words->size() && !FindWord((*_words)[_next])) {
            auto color = FindColor((*_words)[_next]);
            if (!color) break;
            Take();
            _layer.Fill.Colors.insert(_layer.Fill.Colors.end(), color->Colors.begin(), color->Colors.end());
        }
        if (_layer.Fill.Colors.empty()) throw Error("expected a colour after \"fill\"");
    }
    void TakeTrim(Trim& trim, bool blur) {
        trim.Width = TakeNumber();
        trim.Blur = blur ? TakeNumber(0) : 0;
        if (auto tone = TakeColorIfAny()) trim.Tone = tone;
    }

    void TakeIcon(const std::string& code) {
        _layer.Kind = Form::Icon;
        // The ending "-fe0f", which asks for the coloured form, may be in only one of `code` and the icon's
        // file name.
        for (const std::string& name : {code, code + "-fe0f", code.substr(0, code.find("-fe0f"))}) {
            auto file = _icons / (name + ".webp");
            if (!std::filesystem::exists(file)) continue;
            _layer.Source = file.string();
            _recipe->Text += name + " ";
            return;
        }
        throw Error("no icon \"" + code + "\"");
    }

    void ForPicture() const {
        if (!_head && !_depth)
            throw Error("\"" + (*_words)[_next - 1] + "\" belongs to the picture's first line");
    }

    Words KnownWords() const;

    const std::filesystem::path& _icons;
    std::map<std::string, NamedColor> _colors;
    std::map<std::string, Words> _styles, _lists;

    Recipe* _recipe = nullptr;
    Layer _layer;
    bool _head = false, _slice = false;
    const Words* _words = nullptr;
    size_t _next = 0;
    int _depth = 0;
    int _number = 0;
};

std::span<const Reader::Word> Reader::AllWords() {
    static const Word words[] = {
        // What the layer paints
        {"emoji", [](Reader& r) { r.TakeIcon(r.Take()); }},
        {"picture", [](Reader& r) { r._layer.Kind = Form::Picture, r._layer.Source = r.Take(); }},
        {"box", [](Reader& r) { r._layer.Kind = Form::Box; }},
        {"ellipse", [](Reader& r) { r._layer.Kind = Form::Ellipse; }},
        {"polygon", [](Reader& r) { r.TakePoints(Form::Polygon); }},
        {"blob", [](Reader& r) { r.TakePoints(Form::Blob); }},
        {"line", [](Reader& r) { r.TakePoints(Form::Line); }},
        // How the layer joins those below
        {"behind", [](Reader& r) { r._layer.Mode = Mixing::Behind; }},
        {"inside", [](Reader& r) { r._layer.Mode = Mixing::Inside; }},
        {"keep", [](Reader& r) { r._layer.Mode = Mixing::Keep; }},
        {"erase", [](Reader& r) { r._layer.Mode = Mixing::Erase; }},
        {"heal", [](Reader& r) { r._layer.Mode = Mixing::Heal; }},
        // Place and form
        {"at", [](Reader& r) { r._layer.At = r.TakePoint(); }},
        {"size",
         [](Reader& r) {
             r._layer.Size = {r.TakeNumber(), 0};
         }},
        {"turn", [](Reader& r) { r._layer.Turn = r.TakeNumber(); }},
        {"mirror", [](Reader& r) { r._layer.Mirror = true; }},
        {"crop", [](Reader& r) { r._layer.Crop = r.TakeFour(); }},
        {"round", [](Reader& r) { r._layer.Round = r.TakeFour(); }},
        {"thick", [](Reader& r) { r._layer.Thick = r.TakeNumber(); }},
        {"soft", [](Reader& r) { r._layer.Soft = r.TakeNumber(); }},
        {"pressed", [](Reader& r) { r._layer.Pressed = true; }},
        // Colour
        {"fill", [](Reader& r) { r.TakeFill(); }},
        {"dark", [](Reader& r) { r._layer.Dark = r.TakeColor(); }},
        {"across", [](Reader& r) { r._layer.Fill.Way = Flow::Across; }},
        {"radial", [](Reader& r) { r._layer.Fill.Way = Flow::Round; }},
        {"tint", [](Reader& r) { r._layer.Tint = r.TakeColor(); }},
        {"flat", [](Reader& r) { r._layer.Flat = r.TakeColor(); }},
        {"faded", [](Reader& r) { r._layer.Faded = r.TakeNumber(1); }},
        {"warm", [](Reader& r) { r._layer.Warm = true; }},
        {"bright", [](Reader& r) { r._layer.Bright = r.TakeNumber(); }},
        {"hue", [](Reader& r) { r._layer.Hue = r.TakeNumber(); }},
        {"alpha", [](Reader& r) { r._layer.Alpha = r.TakeNumber(); }},
        // Edges and light
        {"shine", [](Reader& r) { r.TakeTrim(r._layer.Shine, true); }},
        {"shade", [](Reader& r) { r.TakeTrim(r._layer.Shade, true); }},
        {"outline", [](Reader& r) { r.TakeTrim(r._layer.Outline, false); }},
        {"step", [](Reader& r) { r.TakeTrim(r._layer.Step, false); }},
        {"shadow", [](Reader& r) { r.TakeTrim(r._layer.Shadow, true); }},
        {"glow", [](Reader& r) { r.TakeTrim(r._layer.Glow, false); }},
        // Repeated layers
        {"repeat",
         [](Reader& r) {
             auto count = Numbers(r.Take(), 'x');
             if (count.empty() || count.size() > 2) throw Error("expected a count such as 8 or 8x4");
             r._layer.Columns = int(count[0]);
             r._layer.Rows = count.size() > 1 ? int(count[1]) : 1;
             r._layer.Spacing = r.TakePoint();
         }},
        {"vary", [](Reader& r) { r._layer.Vary = r.TakeNumber(); }},
        // The whole picture
        {"canvas",
         [](Reader& r) {
             r.ForPicture();
             auto size = Numbers(r.Take(), 'x');
             if (size.size() != 2 || size[0] < 1 || size[1] < 1)
                 throw Error("expected a size such as 200x80");
             r._recipe->Canvas = {size[0], size[1]};
         }},
        {"pivot",
         [](Reader& r) {
             r.ForPicture();
             Vec2 pivot = r.TakePoint();
             if (r._head) r._recipe->Pivot = pivot;
         }},
        {"slice",
         [](Reader& r) {
             r.ForPicture();
             bool given = r._next < r._words->size() && !Numbers((*r._words)[r._next], ',').empty();
             auto borders = given ? std::optional(r.TakeFour()) : std::nullopt;
             if (!r._head) return;
             r._recipe->Slice = borders;
             r._slice = !given;
         }},
        {"units",
         [](Reader& r) {
             r.ForPicture();
             float units = r.TakeNumber();
             if (r._head) r._recipe->PixelsPerUnit = units;
         }},
        {"tile",
         [](Reader& r) {
             r.ForPicture();
             if (r._head) r._recipe->Tile = true;
         }},
        {"half",
         [](Reader& r) {
             r.ForPicture();
             if (r._head) r._recipe->Half = true;
         }},
    };
    return words;
}

Words Reader::KnownWords() const {
    Words known;
    for (const Word& word : AllWords()) known.push_back(word.Name);
    for (auto& [name, color] : _colors) known.push_back(name);
    for (auto& [name, style] : _styles) known.push_back(name);
    return known;
}

// Reports pictures that exist twice, need themselves, or use a picture that doesn't exist.
void CheckReferences(const std::vector<Recipe>& recipes, std::vector<std::string>& errors) {
    std::map<std::string, const Recipe*> byName;
    Words names;
    for (const Recipe& recipe : recipes) {
        auto [first, added] = byName.emplace(recipe.Name, &recipe);
        if (!added)
            errors.push_back(recipe.Origin + ": the picture \"" + recipe.Name + "\" exists already, see " +
                             first->second->Origin);
        names.push_back(recipe.Name);
    }
    std::set<const Recipe*> done, open;
    std::function<void(const Recipe&)> visit = [&](const Recipe& recipe) {
        if (done.contains(&recipe)) return;
        if (!open.insert(&recipe).second) {
            errors.push_back(recipe.Origin + ": the picture \"" + recipe.Name + "\" needs itself");
            return;
        }
        for (const Layer& layer : recipe.Layers) {
            if (layer.Kind != Form::Picture) continue;
            auto used = byName.find(layer.Source);
            if (used == byName.end())
                errors.push_back(recipe.Origin + ": no picture \"" + layer.Source + "\"" +
                                 Suggestion(layer.Source, names));
            else
                visit(*used->second);
        }
        done.insert(&recipe);
    };
    for (const Recipe& recipe : recipes) visit(recipe);
}

}  // namespace

std::vector<Recipe> ReadArtLists(const std::vector<ArtFile>& files, const std::filesystem::path& icons) {
    std::vector<std::string> errors;
    std::vector<Recipe> recipes;
    std::vector<Statement> statements;
    for (const ArtFile& file : files)
        for (Statement& statement : Statements(file, errors)) statements.push_back(std::move(statement));

    // Reads colours, styles and lists of names first, since every file can use them, whatever the order.
    Reader reader(icons);
    auto isDefinition = [](const Statement& s) {
        const Words& words = s.Lines[0].Content;
        const bool isOne = words[0] == "color" || words[0] == "style" || words[0] == "names";
        return isOne && (words.size() < 2 || words[1] != "=");
    };
    for (bool definitions : {true, false}) {
        for (const Statement& statement : statements) {
            if (isDefinition(statement) != definitions) continue;
            try {
                if (definitions)
                    reader.Define(statement);
                else
                    reader.AddPictures(statement, recipes);
            } catch (const Error& error) {
                errors.push_back(statement.Origin(reader.LineNumber()) + ": " + error.what());
            }
        }
    }
    if (errors.empty()) CheckReferences(recipes, errors);
    if (errors.empty()) return recipes;

    std::string all;
    for (const std::string& error : errors) all += (all.empty() ? "" : "\n") + error;
    throw Error(all);
}

}  // namespace Tools
