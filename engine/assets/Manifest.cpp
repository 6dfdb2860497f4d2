/*
 * Keeps the needs of bundles by name, reads them from an outline, writes them back in the same
 * form and follows them from bundle to bundle.
 */
#include "engine/assets/Manifest.h"

#include "engine/data/Outline.h"

namespace Engine {

std::vector<std::string> Manifest::Bundles() const {
    std::vector<std::string> names;
    for (const auto& [name, needs] : _needs) names.push_back(name);
    return names;
}

const std::vector<std::string>& Manifest::DirectNeedsOf(const std::string& bundle) const {
    // An unknown bundle gets this empty list, which is static because the caller receives a
    // reference.
    static const std::vector<std::string> nothing;
    const std::vector<std::string>* needs = _needs.Find(bundle);
    return needs ? *needs : nothing;
}

std::vector<std::string> Manifest::AllNeedsOf(const std::string& bundle) const {
    // `under` holds the bundles that were visited, so that a cycle of needs ends.
    std::vector<std::string> all, under{bundle};
    // A need is appended after its own needs. If kitchen needs sounds and sounds needs common, the
    // result for kitchen is common, sounds. The lambda gets itself as `self` because it can't name
    // itself.
    auto collect = [&](auto& self, const std::string& name) -> void {
        for (const std::string& need : DirectNeedsOf(name)) {
            if (std::find(all.begin(), all.end(), need) != all.end()) continue;
            // `under` begins with `bundle`, so a bundle is never listed among its own needs: if a
            // and b need each other, a gets just b.
            if (std::find(under.begin(), under.end(), need) != under.end()) continue;
            under.push_back(need);
            self(self, need);
            all.push_back(need);
        }
    };
    collect(collect, bundle);
    return all;
}

std::string Manifest::ToText() const {
    std::string text;
    for (const auto& [name, needs] : _needs) {
        text += name;
        // The first need opens the bracket and later ones follow a space; a bundle without needs
        // is written as its bare name.
        for (size_t i = 0; i < needs.size(); ++i) text += (i ? " " : "  needs=[") + needs[i];
        text += needs.empty() ? "\n" : "]\n";
    }
    return text;
}

std::shared_ptr<const Asset> Manifest::Read(const AssetFile& file) {
    auto manifest = std::make_shared<Manifest>(file.Name);
    for (const OutlineLine& line : Outline::Parse(file.Path, file.Bytes).Root.Below) {
        std::vector<std::string> needs;
        // A line without needs still enters its bundle, with an empty list, so that `Bundles`
        // names it.
        if (const OutlineValue* list = line.Find("needs"))
            for (const OutlineEntry& need : list->Entries) needs.push_back(need.Value.Text);
        manifest->Set(line.Name, std::move(needs));
    }
    return manifest;
}

}  // namespace Engine
