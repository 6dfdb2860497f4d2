// Objects written in files: templates, to be copied into scenes, and the scenes themselves.
//
//     $text="OK" $icon=none                        # a template begins with its parameters and their defaults
//     GreenButton  size=300,110                    # its one object
//       + Image  sprite=button-green               # a component with fields
//       + Button
//       Icon  at=-90,0 size=64  + Image sprite=$icon
//       Label  anchor=stretch  + Text text=$text
//
//     ContinueButton : GreenButton  text="Go on" at=0,-180    # a use: parameters, then keys of the object
//       .Label  color=#ffe080                                 # changes what has no parameter
//
// A reference names an object of the same file, or a template. A reference field that isn't mentioned takes an object of
// its name if it finds one: `continue_button` takes ContinueButton.
#pragma once

#include <utility>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/assets/OutlineReader.h"
#include "engine/object/Scene.h"

namespace Engine {

using Arguments = std::vector<OutlineEntry>;

// Builds the objects of a file; `arguments` replace the defaults of its parameters. Faults are noted, and the
// rest is built.
std::vector<Owned<Object>> BuildObjects(const Outline& file, const Arguments& arguments, Faults& faults);

// A tree of objects that belongs to no scene: its components never start, but they can be read and referred
// to.
class Template final : public Asset {
public:
    Template(std::string_view name, Outline file);

    Ref<Object> Root() const { return _root.get(); }
    template <class T>
    Ref<T> Get() const {
        return _root->GetBelow<T>(Inactive::Include);
    }
    Ref<Object> Copy(Ref<Object> parent = {}) const { return _root->Copy(parent); }

    // Builds a copy for a line of another file, with the arguments of that line.
    Owned<Object> Build(const Arguments& arguments, Faults& faults) const;
    // The parameters' names begin with "$".
    const std::vector<OutlineEntry>& Parameters() const { return _file.Root.Entries; }
    const Faults& Wrong() const { return _wrong; }
    bool IsPointedAt() const override { return CountReferences(*_root) > _ownReferences; }

private:
    static uint32_t CountReferences(const Object& object);

    Outline _file;
    Faults _wrong;
    Owned<Object> _root;
    uint32_t _ownReferences = 0;  // CountReferences() when nothing outside refers to a part
};

class SceneFile final : public Asset {
public:
    SceneFile(std::string_view name, Outline file) : Asset(name), _file(std::move(file)) {}
    // Adds the objects to `scene`, then throws an Error that lists the file's faults, if there are any.
    void Fill(Scene& scene) const;
    Faults Check() const;

private:
    Outline _file;
};

class SceneAssets final : public SceneSource {
public:
    bool Has(std::string_view name) const override;
    void Fill(Scene& scene) override;
    bool IsReady() const override;
};

}  // namespace Engine
