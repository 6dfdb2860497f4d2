#include "tools/art/BuildArt.h"

#include <atomic>
#include <mutex>
#include <set>
#include <thread>

#include "engine/core/Error.h"
#include "engine/platform/Files.h"
#include "tools/art/ArtList.h"
#include "tools/art/Atlas.h"
#include "tools/art/Painter.h"

namespace Tools {

namespace {

namespace fs = std::filesystem;
using Engine::Error;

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

// Runs `work` for each number below `count`. Failures don't stop the others; they are thrown as one error at
// the end.
void OnAllCores(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::mutex noting;
    // A set, since pictures from one line of a list can fail with the same message.
    std::set<std::string> errors;
    auto go = [&] {
        for (size_t item; (item = next++) < count;) {
            try {
                work(item);
            } catch (const std::exception& error) {
                std::scoped_lock lock(noting);
                errors.insert(error.what());
            }
        }
    };
    {
        std::vector<std::jthread> threads;
        for (size_t i = 0; i < std::min<size_t>(count, std::thread::hardware_concurrency()); ++i)
            threads.emplace_back(go);
    }
    std::string all;
    for (const std::string& error : errors) all += (all.empty() ? "" : "\n") + error;
    if (!all.empty()) throw Error(all);
}

// Paints pictures by their recipes. A picture that several others need is painted only once.
class Studio {
public:
    explicit Studio(const std::vector<Recipe>& recipes) {
        // PAINTERS is a hash of this folder's sources: when they change, all pictures are painted again.
        uint64_t painters = Stamp(PAINTERS, 0);
        for (const Recipe& recipe : recipes) _works[recipe.Name].Source = &recipe;
        for (auto& [name, work] : _works) work.Stamp = StampOf(work, painters);
    }

    uint64_t StampOf(const Recipe& recipe) const { return _works.at(recipe.Name).Stamp; }

    // Announces a call of Painted for this picture. The picture is kept until the last announced call.
    void Expect(const std::string& name) {
        Work& work = _works.at(name);
        if (work.Uses++ > 0) return;
        for (const Layer& layer : work.Source->Layers)
            if (layer.Kind == Form::Picture) Expect(layer.Source);
    }

    Picture Painted(const std::string& name) {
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
        if (--work.Uses > 0) return work.Result;
        work.Done = false;
        return std::move(work.Result);
    }

private:
    struct Work {
        const Recipe* Source = nullptr;
        uint64_t Stamp = 0;
        std::mutex Busy;
        int Uses = 0;  // calls of Painted that are still to come
        bool Done = false;
        Picture Result;
    };

    uint64_t StampOf(Work& work, uint64_t painters) {
        if (work.Stamp) return work.Stamp;
        uint64_t stamp = Tools::Stamp(work.Source->Text, painters);
        std::set<std::string_view> pictures;
        for (const Layer& layer : work.Source->Layers) {
            if (layer.Kind == Form::Icon) stamp = Tools::Stamp(Engine::ReadFile(layer.Source), stamp);
            // Each picture is combined only once: a second XOR could cancel the first.
            if (layer.Kind == Form::Picture && pictures.insert(layer.Source).second)
                stamp ^= StampOf(_works.at(layer.Source), painters) * 31;
        }
        return work.Stamp = stamp;
    }

    std::map<std::string, Work> _works;
};

struct Bundle {
    std::string Name;
    std::vector<const Recipe*> Recipes;
    uint64_t Stamp = 0;
    std::vector<Cutout> Cutouts;
};

std::vector<ArtFile> ReadLists(const fs::path& folder) {
    std::vector<ArtFile> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".art")
            files.push_back({entry.path().string(), Engine::ReadFile(entry.path())});
    std::sort(files.begin(), files.end(), [](auto& a, auto& b) { return a.Name < b.Name; });
    return files;
}

std::map<std::string, Bundle> BundlesOf(const std::vector<Recipe>& recipes, const Studio& studio) {
    std::map<std::string, Bundle> bundles;
    for (const Recipe& recipe : recipes)
        if (!recipe.Hidden()) bundles[recipe.Bundle].Recipes.push_back(&recipe);
    for (auto& [name, bundle] : bundles) {
        bundle.Name = name;
        bundle.Stamp = bundle.Recipes.size();
        for (const Recipe* recipe : bundle.Recipes)
            bundle.Stamp = Stamp(recipe->Name, bundle.Stamp ^ studio.StampOf(*recipe));
    }
    return bundles;
}

// Fills the bundles. Unchanged pictures come from the last build; returns how many others were painted.
int FillBundles(const std::vector<Bundle*>& bundles, Studio& studio, const fs::path& output) {
    std::vector<std::map<std::string, Cutout>> earlier(bundles.size());
    OnAllCores(bundles.size(), [&](size_t i) { earlier[i] = Atlas(output, bundles[i]->Name).Read(); });
    struct Job {
        const Recipe& Source;
        Cutout& Result;
    };
    std::vector<Job> jobs;
    for (size_t i = 0; i < bundles.size(); ++i) {
        const std::vector<const Recipe*>& recipes = bundles[i]->Recipes;
        bundles[i]->Cutouts.resize(recipes.size());
        for (size_t r = 0; r < recipes.size(); ++r) {
            Cutout& cutout = bundles[i]->Cutouts[r];
            const auto old = earlier[i].find(recipes[r]->Name);
            if (old != earlier[i].end() && old->second.Stamp == studio.StampOf(*recipes[r]))
                cutout = std::move(old->second);
            else
                jobs.push_back({*recipes[r], cutout});
        }
    }
    for (const Job& job : jobs) studio.Expect(job.Source.Name);
    OnAllCores(jobs.size(), [&](size_t i) {
        const auto& [recipe, cutout] = jobs[i];
        cutout = CutOut(studio.Painted(recipe.Name), recipe);
        cutout.Stamp = studio.StampOf(recipe);
    });
    return static_cast<int>(jobs.size());
}

void RemoveAllBut(const std::map<std::string, Bundle>& bundles, const fs::path& output) {
    for (const auto& entry : fs::directory_iterator(output)) {
        const std::string name = entry.path().stem().string();
        if (entry.path().extension() == ".stamps" && !bundles.contains(name)) Atlas(output, name).Remove();
    }
}

}  // namespace

ArtReport BuildArt(const ArtOptions& options) {
    const std::vector<Recipe> recipes = ReadArtLists(ReadLists(options.Lists), options.Icons);
    Studio studio(recipes);
    std::map<std::string, Bundle> bundles = BundlesOf(recipes, studio);

    fs::create_directories(options.Output);
    ArtReport report;
    std::vector<Bundle*> changed;
    for (auto& [name, bundle] : bundles) {
        report.Bundles.push_back(name);
        if (Atlas(options.Output, name).Holds(bundle.Stamp)) continue;
        report.Changed.push_back(name);
        changed.push_back(&bundle);
    }
    report.Painted = FillBundles(changed, studio, options.Output);
    OnAllCores(changed.size(), [&](size_t i) {
        const Bundle& bundle = *changed[i];
        Atlas(options.Output, bundle.Name).Write(bundle.Recipes, bundle.Cutouts, bundle.Stamp);
    });
    RemoveAllBut(bundles, options.Output);
    return report;
}

}  // namespace Tools
