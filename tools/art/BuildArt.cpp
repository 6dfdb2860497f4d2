#include "tools/art/BuildArt.h"

#include <atomic>
#include <fstream>
#include <iterator>
#include <mutex>
#include <set>
#include <thread>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "tools/art/ArtList.h"
#include "tools/art/Atlas.h"
#include "tools/art/Painter.h"

namespace Tools {

namespace {

namespace fs = std::filesystem;
using Engine::Error;

std::string ReadFile(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw Error("can't read " + file.string());
    return {std::istreambuf_iterator<char>(in), {}};
}

uint64_t Stamp(std::string_view bytes, uint64_t seed) {
    uint64_t hash = seed ^ (bytes.size() * 0x9E3779B97F4A7C15u);
    for (size_t i = 0; i < bytes.size(); i += 8) {
        uint64_t part = 0;
        std::memcpy(&part, bytes.data() + i, std::min<size_t>(8, bytes.size() - i));
        hash = (hash ^ part) * 0xD6E8FEB86659FD93u;
        hash ^= hash >> 32;
    }
    return hash;
}

// A changed tool may paint differently.
uint64_t StampOfThisProgram() { return Stamp(ReadFile("/proc/self/exe"), 0); }

void OnAllCores(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> threads;
    for (size_t i = 0; i < std::min<size_t>(count, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back([&] {
            for (size_t item; (item = next++) < count;) work(item);
        });
}

// Knows every recipe, and paints each picture once, however many others are made with it.
class Studio {
public:
    explicit Studio(const std::vector<Recipe>& recipes) {
        uint64_t program = StampOfThisProgram();
        for (const Recipe& recipe : recipes) _works[recipe.Name].Source = &recipe;
        for (auto& [name, work] : _works) work.Stamp = StampOf(work, program);
    }

    uint64_t StampOf(const Recipe& recipe) const { return _works.at(recipe.Name).Stamp; }

    const Picture& Painted(const std::string& name) {
        Work& work = _works.at(name);
        std::scoped_lock lock(work.Busy);
        if (!work.Done) {
            try {
                work.Result = PaintPicture(*work.Source, [this](const Layer& layer) {
                    return layer.Kind == Form::Icon ? ReadPicture(layer.Source) : Painted(layer.Source);
                });
            } catch (const Error& error) {
                throw Error(work.Source->Origin + ": " + error.what());
            }
            work.Done = true;
        }
        return work.Result;
    }

private:
    struct Work {
        const Recipe* Source = nullptr;
        uint64_t Stamp = 0;
        std::mutex Busy;
        bool Done = false;
        Picture Result;
    };

    uint64_t StampOf(Work& work, uint64_t program) {
        if (work.Stamp) return work.Stamp;
        uint64_t stamp = Tools::Stamp(work.Source->Text, program);
        for (const Layer& layer : work.Source->Layers) {
            if (layer.Kind == Form::Icon) stamp = Tools::Stamp(ReadFile(layer.Source), stamp);
            if (layer.Kind == Form::Picture) stamp ^= StampOf(_works.at(layer.Source), program) * 31;
        }
        return work.Stamp = stamp;
    }

    std::map<std::string, Work> _works;
};

void BuildBundle(const std::string& name, const std::vector<const Recipe*>& recipes, Studio& studio, const fs::path& output,
                 ArtReport& report) {
    uint64_t stamp = recipes.size();
    for (const Recipe* recipe : recipes) stamp = Stamp(recipe->Name, stamp ^ studio.StampOf(*recipe));
    Atlas atlas(output, name);
    if (atlas.Holds(stamp)) return;

    auto earlier = atlas.Read();
    std::vector<Cutout> cutouts(recipes.size());
    std::mutex noting;
    std::string errors;
    OnAllCores(recipes.size(), [&](size_t i) {
        const Recipe& recipe = *recipes[i];
        auto old = earlier.find(recipe.Name);
        if (old != earlier.end() && old->second.Stamp == studio.StampOf(recipe)) {
            cutouts[i] = std::move(old->second);
            return;
        }
        try {
            cutouts[i] = CutOut(studio.Painted(recipe.Name), recipe);
            cutouts[i].Stamp = studio.StampOf(recipe);
            std::scoped_lock lock(noting);
            ++report.Painted;
        } catch (const std::exception& error) {
            std::scoped_lock lock(noting);
            errors += (errors.empty() ? "" : "\n") + std::string(error.what());
        }
    });
    if (!errors.empty()) throw Error(errors);
    atlas.Write(recipes, cutouts, stamp);
    report.Changed.push_back(name);
}

}  // namespace

ArtReport BuildArt(const ArtOptions& options) {
    std::vector<ArtFile> files;
    for (const auto& entry : fs::recursive_directory_iterator(options.Lists))
        if (entry.path().extension() == ".art") files.push_back({entry.path().string(), ReadFile(entry.path())});
    std::sort(files.begin(), files.end(), [](auto& a, auto& b) { return a.Name < b.Name; });

    std::vector<Recipe> recipes = ReadArtLists(files, options.Icons);
    std::map<std::string, std::vector<const Recipe*>> bundles;
    for (const Recipe& recipe : recipes)
        if (!recipe.Hidden()) bundles[recipe.Bundle].push_back(&recipe);

    Studio studio(recipes);
    ArtReport report;
    for (auto& [name, members] : bundles) {
        BuildBundle(name, members, studio, options.Output, report);
        report.Bundles.push_back(name);
    }
    for (const auto& entry : fs::directory_iterator(options.Output)) {
        std::string name = entry.path().stem().string();
        if (entry.path().extension() == ".stamps" && !bundles.contains(name)) Atlas(options.Output, name).Remove();
    }
    return report;
}

}  // namespace Tools
