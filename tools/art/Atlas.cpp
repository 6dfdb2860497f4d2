#include "tools/art/Atlas.h"

#include <fstream>
#include <sstream>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/graphics/pictures/Skyline.h"

namespace Tools {

namespace {

// Pixels between a sprite and the edge of its cell, so that filtering doesn't mix it with its neighbours.
constexpr int Margin = 2;

struct Cell {
    int Width = 0, Height = 0;
    int Page = -1, X = 0, Y = 0;  // place on the page, from the top left
};

using Cells = std::vector<Cell*>;

// Pages are packed in each of these orders, and the best result counts.
using Order = bool (*)(const Cell*, const Cell*);
constexpr Order Orders[] = {
    [](const Cell* a, const Cell* b) {
        return std::pair(a->Height, a->Width) > std::pair(b->Height, b->Width);
    },
    [](const Cell* a, const Cell* b) {
        return std::pair(a->Width, a->Height) > std::pair(b->Width, b->Height);
    },
    [](const Cell* a, const Cell* b) { return a->Width * a->Height > b->Width * b->Height; },
};

// Tries pages of several widths, with the cells in several orders, and makes the page that holds the largest
// area of cells; of equal ones, the smallest. Removes its cells from `left`.
Bitmap NextPage(Cells& left, int number) {
    constexpr int Step = 64, Largest = Atlas::LargestPage;
    struct {
        Cells Placed;
        int Width = 0, Height = 0;
        int64_t Area = 0, Used = 0;
    } best;
    for (Order order : Orders) {
        std::stable_sort(left.begin(), left.end(), order);
        for (int width = Step; width <= Largest; width += Step) {
            Engine::Skyline page(width, Largest);
            Cells placed;
            int64_t used = 0;
            for (Cell* cell : left)
                if (page.Place(cell->Width, cell->Height))
                    placed.push_back(cell), used += int64_t(cell->Width) * cell->Height;
            int height = (page.Filled() + 3) / 4 * 4;
            int64_t area = int64_t(width) * height;
            if (used < best.Used || (used == best.Used && area >= best.Area)) continue;
            best = {std::move(placed), width, height, area, used};
        }
    }
    Engine::Skyline page(best.Width, best.Height);
    for (Cell* cell : best.Placed) {
        std::tie(cell->X, cell->Y) = *page.Place(cell->Width, cell->Height);
        cell->Page = number;
    }
    std::erase_if(left, [](Cell* cell) { return cell->Page >= 0; });
    return Bitmap(best.Width, best.Height);
}

// Transparent pixels beside painted ones take on their colour, so that texture filtering shows no dark rim.
void SpreadColors(Bitmap& bitmap) {
    Bitmap source = bitmap;
    for (int y = 0; y < bitmap.Height; ++y) {
        for (int x = 0; x < bitmap.Width; ++x) {
            if (source.At(x, y) >> 24) continue;
            uint32_t sum[3]{}, count = 0;
            for (int j = std::max(y - 1, 0); j <= std::min(y + 1, bitmap.Height - 1); ++j) {
                for (int i = std::max(x - 1, 0); i <= std::min(x + 1, bitmap.Width - 1); ++i) {
                    uint32_t near = source.At(i, j);
                    if (!(near >> 24)) continue;
                    ++count;
                    for (int channel = 0; channel < 3; ++channel)
                        sum[channel] += near >> (8 * channel) & 0xff;
                }
            }
            if (count) bitmap.At(x, y) = sum[0] / count | sum[1] / count << 8 | sum[2] / count << 16;
        }
    }
}

// Copies a sprite to its cell, and repeats the sprite's edge pixels in the margin.
void Paste(Bitmap& page, const Bitmap& pixels, const Cell& cell) {
    for (int y = 0; y < cell.Height; ++y) {
        int row = std::clamp(y - Margin, 0, pixels.Height - 1);
        for (int x = 0; x < cell.Width; ++x)
            page.At(cell.X + x, cell.Y + y) = pixels.At(std::clamp(x - Margin, 0, pixels.Width - 1), row);
    }
}

// Describes the visible parts of a picture for Sprite::Rows: twelve rows from the bottom up, each with the
// number of its parts, and where each part begins and ends in hundredths of the width. Empty for small
// pictures.
std::string RowsOf(const Bitmap& pixels) {
    constexpr int Smallest = 150, Count = 12;
    constexpr uint32_t Seen = 150;  // most shadows are fainter
    if (std::min(pixels.Width, pixels.Height) < Smallest) return {};
    std::string rows;
    for (int row = 0; row < Count; ++row) {
        const int y = pixels.Height - 1 - (2 * row + 1) * pixels.Height / (2 * Count);
        std::string parts;
        int count = 0, begin = -1;
        for (int x = 0; x <= pixels.Width; ++x) {
            const bool isSeen = x < pixels.Width && pixels.At(x, y) >> 24 > Seen;
            if (isSeen == (begin >= 0)) continue;
            if (!isSeen)
                parts += Engine::Format(" {0} {1}", begin * 100 / pixels.Width, x * 100 / pixels.Width),
                    ++count;
            begin = isSeen ? x : -1;
        }
        rows += Engine::Format(" {0}{1}", count, parts);
    }
    return rows;
}

// True for large pictures without transparent pixels. Small ones aren't checked.
bool IsOpaque(const Bitmap& pixels) {
    constexpr int Smallest = 20000;
    return pixels.Width * pixels.Height >= Smallest &&
           std::ranges::all_of(pixels.Pixels, [](uint32_t pixel) { return pixel >> 24 == 255; });
}

void WriteText(const std::filesystem::path& file, const std::string& text) {
    std::ofstream out(file, std::ios::binary);
    out << text;
    if (!out.flush()) throw Engine::Error("can't write " + file.string());
}

}  // namespace

// Each new pixel is the mean of four. `Resized` would make the edges of tiles a little transparent.
static Picture Halved(const Picture& picture) {
    const Area& from = picture.Held;
    auto half = [](int place) { return (place - (place < 0)) / 2; };  // rounds down
    const int left = half(from.X), top = half(from.Y);
    Picture halved(picture.Size / 2,
                   {left, top, half(from.Right() + 1) - left, half(from.Bottom() + 1) - top});
    halved.Each([&](int x, int y, Pixel& pixel) {
        for (int i = 0; i < 4; ++i) pixel = pixel + picture.Get(2 * x + i % 2, 2 * y + i / 2) * 0.25f;
    });
    return halved;
}

Cutout CutOut(const Picture& whole, const Recipe& recipe) {
    const Picture picture = recipe.Half ? Halved(whole) : whole;
    Cutout cutout;
    cutout.Width = int(picture.Size.X);
    cutout.Height = int(picture.Size.Y);
    Area area{0, 0, cutout.Width, cutout.Height};
    if (!recipe.Tile) {
        int left = INT_MAX, top = INT_MAX, right = INT_MIN, bottom = INT_MIN;
        const Area& held = picture.Held;
        for (int y = held.Y; y < held.Bottom(); ++y) {
            for (int x = held.X; x < held.Right(); ++x) {
                if (picture.At(x, y).A < 0.5f / 255) continue;
                left = std::min(left, x), right = std::max(right, x + 1);
                top = std::min(top, y), bottom = std::max(bottom, y + 1);
            }
        }
        if (left > right) throw Engine::Error("nothing is left of the picture \"" + recipe.Name + "\"");
        // A transparent rim keeps the edges smooth when the sprite is turned.
        area = Area{left, top, right - left, bottom - top}.Grown(1);
    }
    cutout.Pixels = ToBitmap(picture, area);
    if (!recipe.Tile) SpreadColors(cutout.Pixels);
    cutout.OffsetX = area.X;
    cutout.OffsetY = cutout.Height - area.Bottom();
    return cutout;
}

void Atlas::Write(const std::vector<const Recipe*>& recipes, const std::vector<Cutout>& cutouts,
                  uint64_t stamp) const {
    std::vector<Cell> cells(recipes.size());
    Cells left;
    for (size_t i = 0; i < recipes.size(); ++i) {
        cells[i] = {cutouts[i].Pixels.Width + 2 * Margin, cutouts[i].Pixels.Height + 2 * Margin};
        if (std::max(cells[i].Width, cells[i].Height) > LargestPage)
            throw Engine::Error(recipes[i]->Origin + ": the picture \"" + recipes[i]->Name +
                                "\" is larger than a page");
        left.push_back(&cells[i]);
    }
    std::vector<Bitmap> pages;
    while (!left.empty()) pages.push_back(NextPage(left, int(pages.size())));

    std::filesystem::create_directories(_folder);
    Remove();
    std::string index =
        "# sprite page  x y width height  offset-x offset-y  size-x size-y  pivot-x pivot-y  "
        "pixels-per-unit  left bottom right top  rows or opaque\n";
    for (size_t i = 0; i < pages.size(); ++i)
        index += Engine::Format("page {0}-{1}.png {2} {3}\n", _bundle, i, pages[i].Width, pages[i].Height);
    std::string stamps = Engine::Format("{0}\n", stamp);
    for (size_t i = 0; i < recipes.size(); ++i) {
        const Recipe& recipe = *recipes[i];
        const Cutout& c = cutouts[i];
        const Cell& cell = cells[i];
        Bitmap& page = pages[cell.Page];
        Paste(page, c.Pixels, cell);
        int x = cell.X + Margin, y = page.Height - cell.Y - Margin - c.Pixels.Height;
        const float detail = recipe.Half ? 0.5f : 1;
        Vec2 pivot = recipe.Pivot ? *recipe.Pivot * detail : Vec2{c.Width / 2.f, c.Height / 2.f};
        auto slice = recipe.Slice.value_or(std::array<float, 4>{});
        for (float& border : slice) border *= detail;
        index += Engine::Format("{0} {1}  {2} {3} {4} {5}  {6} {7}  {8} {9}  ", recipe.Name, cell.Page, x, y,
                                c.Pixels.Width, c.Pixels.Height, c.OffsetX, c.OffsetY, c.Width, c.Height);
        index += Engine::Format("{0} {1}  {2}  {3} {4} {5} {6}", pivot.X / c.Width, 1 - pivot.Y / c.Height,
                                recipe.PixelsPerUnit * detail, slice[0], slice[1], slice[2], slice[3]);
        if (!recipe.Slice) index += IsOpaque(c.Pixels) ? " opaque" : recipe.Tile ? "" : RowsOf(c.Pixels);
        index += "\n";
        stamps +=
            Engine::Format("{0} {1} {2} {3} {4} {5} {6} {7} {8} {9} {10}\n", recipe.Name, c.Stamp, cell.Page,
                           x, y, c.Pixels.Width, c.Pixels.Height, c.OffsetX, c.OffsetY, c.Width, c.Height);
    }
    for (size_t i = 0; i < pages.size(); ++i) WritePng(File("-" + std::to_string(i) + ".png"), pages[i]);
    WriteText(File(".sprites"), index);
    WriteText(File(".stamps"), stamps);  // written last, because it marks the other files as complete
}

bool Atlas::Holds(uint64_t stamp) const {
    std::ifstream stamps(File(".stamps"));
    uint64_t written = 0;
    return stamps >> written && written == stamp && exists(File(".sprites")) && exists(File("-0.png"));
}

std::map<std::string, Cutout> Atlas::Read() const {
    std::map<std::string, Cutout> cutouts;
    try {
        std::ifstream stamps(File(".stamps"));
        std::string line;
        std::getline(stamps, line);
        std::vector<Bitmap> pages;
        while (std::getline(stamps, line)) {
            std::istringstream words(line);
            std::string name;
            Cutout c;
            int page = 0, x = 0, y = 0, width = 0, height = 0;
            words >> name >> c.Stamp >> page >> x >> y >> width >> height >> c.OffsetX >> c.OffsetY >>
                c.Width >> c.Height;
            while (int(pages.size()) <= page)
                pages.push_back(ReadPng(File("-" + std::to_string(pages.size()) + ".png")));
            const Bitmap& source = pages.at(page);
            if (!words || x < 0 || y < 0 || x + width > source.Width || y + height > source.Height) return {};
            c.Pixels = Bitmap(width, height);
            for (int row = 0; row < height; ++row)
                for (int column = 0; column < width; ++column)
                    c.Pixels.At(column, row) = source.At(x + column, source.Height - y - height + row);
            cutouts.emplace(name, std::move(c));
        }
    } catch (const Engine::Error&) {
        return {};  // all pictures of the bundle are painted afresh then
    }
    return cutouts;
}

void Atlas::Remove() const {
    std::filesystem::remove(File(".stamps"));
    std::filesystem::remove(File(".sprites"));
    for (int i = 0; std::filesystem::remove(File("-" + std::to_string(i) + ".png")); ++i) {
    }
}

}  // namespace Tools
