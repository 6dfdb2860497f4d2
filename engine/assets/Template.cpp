/*
 * Builds objects with components from outlines, for templates and scenes alike. ObjectBuilder
 * first creates the whole tree and queues each component line and each key that isn't a placement;
 * then it reads the queues, so that references can be searched for in a finished tree. A Template
 * keeps its outline and one built root: a copy without arguments is cloned from the root, one with
 * arguments is built again from the outline. Scenes adopt the built roots and then ask for the
 * pictures they will show.
 */
#include "engine/assets/Template.h"

#include <unordered_set>

#include "engine/assets/Placement.h"
#include "engine/core/Join.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/SpritePages.h"
#include "engine/ui/Image.h"

namespace Engine {

namespace {

bool IsNameChar(char c) {
    // The cast matters where char is signed: bytes of UTF-8 letters would be negative, which
    // isalnum doesn't allow.
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
}

// The list is made once for each type and keeps pointers into its Fields, so that list must not
// change or move afterwards.
const std::vector<const Field*>& ReferenceFields(const Type& type) {
    static std::unordered_map<const Type*, std::vector<const Field*>> known;
    auto [at, added] = known.try_emplace(&type);
    if (added)
        for (const Field& field : type.Fields)
            if (field.Value->Kind == ValueKind::Reference) at->second.push_back(&field);
    return at->second;
}

// Lets a field "continue_button" find the object "ContinueButton".
std::string Plain(std::string_view name) {
    std::string plain;
    for (char c : name)
        if (c != '_') plain += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return plain;
}

// "Panel/Label" fits a Label right below a Panel.
bool EndsWith(const Object& object, std::string_view path) {
    // Compares the last part of the path with the object's name and passes the rest on to the
    // parent: "A/B/C" needs a C in a B in an A. A path that is longer than the chain of parents
    // doesn't fit.
    size_t slash = path.rfind('/');
    if (object.Name() != path.substr(slash == std::string_view::npos ? 0 : slash + 1)) return false;
    if (slash == std::string_view::npos) return true;
    Ref<Object> parent = object.Parent();
    return parent && EndsWith(*parent, path.substr(0, slash));
}

// The first object for which `visit` returns true, depth first. The child `except` is left out.
template <class Visit>
Object* SearchBelow(Object& object, const Object* except, const Visit& visit) {
    // The starting object is visited too, before its children. A `visit` that returns false every
    // time walks the whole tree, which is how names are gathered below.
    if (visit(object)) return &object;
    for (size_t i = 0; i < object.ChildCount(); ++i) {
        Object* child = object.Child(i).Get();
        // Only a direct child can be left out; the recursion passes null.
        if (child == except) continue;
        if (Object* found = SearchBelow(*child, nullptr, visit)) return found;
    }
    return nullptr;
}

// Serves one Build. The queues hold plain pointers into the outline and to the built objects, so
// the outline must stay unchanged until Build returns. Handing an Owned to a parent or to `_roots`
// doesn't move the object itself, so those pointers stay good.
class ObjectBuilder final : OutlineReader {
public:
    ObjectBuilder(const Outline& file, const Arguments& arguments, Faults& faults)
        : OutlineReader(file, faults), _arguments(arguments) {}

    // All objects are created first, then the fields are read, so that a reference can point anywhere in the file.
    std::vector<Owned<Object>> Build() {
        for (const OutlineEntry& entry : _file.Root.Entries)
            if (entry.Key[0] != '$')
                Fault(entry.Value.Line,
                      "\"" + entry.Key + "\" stands above all objects; parameters begin with $");
        for (const OutlineLine& line : _file.Root.Below) AddLine(line, nullptr);
        for (const ComponentWork& work : _components) ReadComponent(*work.Part, *work.Line);
        // Keys come after the component lines, so where a key and a component line set the same
        // field, the key has the last word.
        for (const KeyWork& work : _keys) ReadKey(work);
        return std::move(_roots);
    }

private:
    struct ComponentWork {
        Component* Part;
        const OutlineLine* Line;
    };
    struct KeyWork {
        Object* Target;
        const OutlineEntry* Entry;
        std::shared_ptr<const Template> Kind;  // the template of which the target is a copy
    };

    // ---- Parameters ----------------------------------------------------------------------------------

    const OutlineValue* FindArgument(std::string_view name) const {
        // Arguments go before the defaults at the head of the file. Their keys have no dollar,
        // while those of the file do, hence the substr(1).
        for (const OutlineEntry& argument : _arguments)
            if (argument.Key == name) return &argument.Value;
        for (const OutlineEntry& parameter : _file.Root.Entries)
            if (parameter.Key.substr(1) == name) return &parameter.Value;
        return nullptr;
    }

    // "$name" stands for an argument, "$$" for a dollar.
    const OutlineValue& Evaluate(const OutlineValue& value, OutlineValue& store) override {
        // With n = 3, "Level $n costs $$5" becomes "Level 3 costs $5". A dollar at the end, or
        // before something other than a letter or a dollar, stays as it is. Inserted text isn't
        // searched for parameters again. `value` and `store` must be different objects, since
        // `text` refers to `value` while `store` is cleared.
        const std::string& text = value.Text;
        if (text.find('$') == std::string::npos) return value;
        store = value;
        store.Text.clear();
        for (size_t i = 0, end; i < text.size(); i = end) {
            end = i + 1;
            if (text[i] != '$' || end == text.size() || !(std::isalpha(text[end]) || text[end] == '$')) {
                store.Text += text[i];
                continue;
            }
            if (text[end] == '$') {
                store.Text += text[end++];
                continue;
            }
            while (end < text.size() && IsNameChar(text[end])) ++end;
            std::string name = text.substr(i + 1, end - i - 1);
            const OutlineValue* argument = FindArgument(name);
            // An unknown parameter adds nothing to the text, and the loop goes on so that later
            // ones are noted as well.
            if (!argument) {
                std::vector<std::string> names;
                for (const OutlineEntry& entry : _file.Root.Entries) names.push_back(entry.Key.substr(1));
                UnknownName(value.Line, "parameter", name, names);
            } else if (i == 0 && end == text.size()) {
                // A text that is nothing but one parameter takes over the whole value, even if it
                // isn't plain text. The line stays that of the place of use, so that faults point
                // there.
                store = *argument;
                store.Line = value.Line;
                return store;
            } else if (argument->Is != OutlineValue::Kind::Text) {
                Fault(value.Line, "$" + name + " is no text that could stand inside another");
            } else {
                store.Text += argument->Text;
            }
        }
        return store;
    }

    // Arguments leave this file for another template, whose builder would look up a remaining
    // "$name" among its own parameters. So nested entries are filled in here as well.
    OutlineValue EvaluateAll(const OutlineValue& value) {
        OutlineValue store;
        store = Evaluate(value, store);
        for (OutlineEntry& entry : store.Entries) entry.Value = EvaluateAll(entry.Value);
        return store;
    }

    // ---- Objects -------------------------------------------------------------------------------------

    void AddLine(const OutlineLine& line, Object* parent) {
        // A line without a mark makes an object and is the only kind that can do without a parent.
        if (line.Mark == 0) return AddObject(line, parent);
        if (!parent || line.Mark == '-')
            return Fault(line.Number, "a line with \"" + std::string(1, line.Mark) + "\" can't stand here");
        if (line.Mark == '+') return AddComponent(line, *parent);
        // A "." line changes an object that is already there.
        Object* target = SearchBelow(*parent, nullptr, [&](Object& object) {
            return &object != parent && EndsWith(object, line.Name);
        });
        // No template is passed on, so none of the line's keys is taken for a parameter: each is a
        // placement, "repeat" or a field.
        if (target) return Fill(*target, line, nullptr);
        std::vector<std::string> names;
        SearchBelow(*parent, nullptr, [&](Object& object) { return names.push_back(object.Name()), false; });
        // The first name is that of `parent` itself, which the search above doesn't accept.
        names.erase(names.begin());
        UnknownName(line.Number, "object below \"" + parent->Name() + "\" called", line.Name, names);
    }

    void AddObject(const OutlineLine& line, Object* parent) {
        // The line is built in full for each copy, with everything below it. With "8 512,0" the
        // fourth copy has index 3 and is moved by 1536.
        const Placement::Row row = ReadRow(line);
        for (int i = 0; i < row.Count; ++i)
            AddObject(line, parent, row.NameOf(i, line.Name), row.Step * static_cast<float>(i));
    }

    Placement::Row ReadRow(const OutlineLine& line) {
        const OutlineValue* written = line.Find("repeat");
        if (!written) return {};
        OutlineValue store;
        const std::string text = Evaluate(*written, store).ToText();
        const std::optional<Placement::Row> row = Placement::ReadRow(text);
        if (!row) Fault(written->Line, "repeat can't be \"" + text + "\": it is a count, or \"count x,y\"");
        // After a fault the line still makes one object, so that what stands below it gets
        // checked.
        return row.value_or(Placement::Row());
    }

    void AddObject(const OutlineLine& line, Object* parent, const std::string& name, Vec2 way) {
        std::shared_ptr<const Template> kind = FindKind(line);
        Owned<Object> made = kind ? CopyKind(*kind, line) : Object::CreateTemplate({});
        // Taken before `made` is moved away; the object stays where it is and only its owner
        // changes.
        Object& object = *made;
        object.SetName(name);
        if (parent)
            parent->Adopt(std::move(made));
        else
            _roots.push_back(std::move(made));
        // This comes before Fill, so that even a bare "at" is applied by way of anchors.
        if (parent && parent->IsRect()) object.MakeRect();
        // A layer from the template is kept, and a "layer" key in the line still wins, because
        // Fill applies it later.
        if (parent && !object.Layer()) object.SetLayerBelow(parent->Layer());
        // For an unknown template the line's own keys are skipped without a fault: they might be
        // its parameters.
        if (kind || line.Kind.empty()) return Fill(object, line, kind, way);
        // Lines that change a part of an unknown template can't be checked, those that add something can.
        for (const OutlineLine& below : line.Below)
            if (below.Mark != '.') AddLine(below, &object);
    }

    std::shared_ptr<const Template> FindKind(const OutlineLine& line) {
        if (line.Kind.empty()) return nullptr;
        OutlineValue name, store;
        name.Text = line.Kind;
        name.Line = line.Number;
        // The template's name may itself be a parameter, as in "$button". `wanted` refers to
        // `name` or `store`, so both have to live as long as it is used.
        const std::string& wanted = Evaluate(name, store).Text;
        std::shared_ptr<const Template> kind = Assets::Current().Find<Template>(wanted);
        if (!kind) UnknownName(line.Number, "template", wanted, Assets::Current().Names(typeid(Template)));
        return kind;
    }

    Owned<Object> CopyKind(const Template& kind, const OutlineLine& line) {
        Arguments arguments;
        for (const OutlineEntry& entry : line.Entries)
            if (IsParameter(kind, entry.Key)) arguments.push_back({entry.Key, EvaluateAll(entry.Value)});
        Faults faults;
        Owned<Object> copy = kind.Build(arguments, faults);
        // The fault already carries its place in the template's file; noting it again adds the
        // line here that asked for the copy.
        for (const std::string& fault : faults) Fault(line.Number, fault);
        return copy;
    }

    // CopyKind hands over exactly the keys for which this is true, and Fill skips the same ones.
    static bool IsParameter(const Template& kind, std::string_view key) {
        return std::any_of(kind.Parameters().begin(), kind.Parameters().end(),
                           [&](const OutlineEntry& each) { return each.Key.substr(1) == key; });
    }

    // Keys such as "color" are read later, as fields of the object's components.
    void Fill(Object& object, const OutlineLine& line, const std::shared_ptr<const Template>& kind,
              Vec2 way = {}) {
        Placement placement;
        const std::vector<std::string>& own = Placement::Keys();
        for (const OutlineEntry& entry : line.Entries) {
            // CopyKind has used the parameters already. One called "size" therefore goes to the
            // template and doesn't size the object as well.
            if ((kind && IsParameter(*kind, entry.Key)) || entry.Key == "repeat") continue;
            if (std::find(own.begin(), own.end(), entry.Key) == own.end()) {
                _keys.push_back({&object, &entry, kind});
                continue;
            }
            OutlineValue store;
            const OutlineValue& value = Evaluate(entry.Value, store);
            std::string expected = placement.Read(entry.Key, value.ToText());
            if (!expected.empty())
                Fault(entry.Value.Line,
                      entry.Key + " can't be \"" + value.ToText() + "\": it is " + expected);
        }
        placement.MoveOn(way);
        // The line's placement has to be applied before the lines below are added, because
        // children take over the layer and become rectangles depending on their parent.
        placement.Apply(object);
        for (const OutlineLine& below : line.Below) AddLine(below, &object);
    }

    void AddComponent(const OutlineLine& line, Object& object) {
        const Type* type = Types::Find(line.Name);
        // A type without Create can't be made from a file, so it is refused here and left out of
        // the suggestions too.
        if (type && type->Is(TypeOf<Component>()) && type->Create && line.Kind.empty()) {
            _components.push_back({&object.Add(*type), &line});
            return;
        }
        std::vector<std::string> names;
        for (const Type* known : Types::DerivedFrom(TypeOf<Component>()))
            if (known->Create) names.push_back(known->Name);
        UnknownName(line.Number, "component", line.Name, names);
    }

    // ---- Fields --------------------------------------------------------------------------------------

    void ReadComponent(Component& component, const OutlineLine& line) {
        const Type& type = component.GetType();
        // Point and PointByName start their search here, so this must be set before any field is
        // read.
        _owner = &component.Owner();
        // A cast to void* gives the start of the complete object, which may differ from the
        // address of its Component part.
        void* record = dynamic_cast<void*>(&component);
        for (const OutlineEntry& entry : line.Entries) {
            // A component type with its own field "enabled" gets the value there; otherwise it
            // switches the component.
            if (entry.Key == "enabled" && !type.Find("enabled"))
                ReadEnabled(component, entry.Value);
            else
                ReadField(type, record, entry.Key, entry.Value);
        }
        for (const OutlineLine& below : line.Below) {
            if (below.Mark)
                Fault(below.Number, "only fields can stand below a component");
            else
                ReadField(type, record, below.Name, below.AsValue());
        }
        for (const Field* field : ReferenceFields(type)) {
            bool isMentioned = line.Find(field->Name) || std::any_of(line.Below.begin(), line.Below.end(),
                                                                     [&](const OutlineLine& below) {
                                                                         return below.Name == field->Name;
                                                                     });
            // A field that is mentioned but couldn't be read is left alone, so no lucky match by
            // name covers up the fault.
            if (!isMentioned) PointByName(*field, record);
        }
        // This comes after the search by name, so that a required reference found that way counts
        // as filled.
        CheckRequired(type, record, line.Number);
    }

    void ReadEnabled(Component& component, const OutlineValue& written) {
        OutlineValue store;
        bool enabled = true;
        if (!TryParse(Evaluate(written, store).Text, enabled))
            Fault(written.Line, "enabled is true or false");
        component.SetEnabled(enabled);
    }

    // Reads a key such as "color" into the first component that has this field. "Text.color" names the
    // component's class, too.
    void ReadKey(const KeyWork& work) {
        Object& object = *work.Target;
        const OutlineEntry& entry = *work.Entry;
        _owner = &object;
        // "Text.color" splits into class "Text" and field "color". Without a dot the class stays
        // empty and any component will do.
        size_t dot = entry.Key.find('.');
        std::string_view kind =
            dot == std::string::npos ? std::string_view() : std::string_view(entry.Key).substr(0, dot);
        std::string_view name = std::string_view(entry.Key).substr(dot == std::string::npos ? 0 : dot + 1);
        // Gathers the names that would have worked, for the suggestion in case no component has
        // the field.
        std::vector<std::string> known = Placement::Keys();
        if (work.Kind)
            for (const OutlineEntry& parameter : work.Kind->Parameters())
                known.push_back(parameter.Key.substr(1));
        for (const auto& component : object.Components()) {
            const Type& type = component->GetType();
            // The class has to match exactly; the name of a base class doesn't fit.
            if (!kind.empty() && type.Name != kind) continue;
            if (const Field* field = type.Find(name)) {
                ReadField(*field, dynamic_cast<void*>(component.get()), entry.Value);
                return;
            }
            for (const Field& field : type.Fields) known.push_back(field.Name);
        }
        UnknownName(entry.Value.Line, "key of \"" + object.Name() + "\" called", entry.Key, known);
    }

    // ---- References ----------------------------------------------------------------------------------

    bool Point(const ValueType& reference, void* at, const OutlineValue& name) override {
        // Tells a name that doesn't exist from an object that exists but lacks what the field
        // wants, as these get different faults.
        bool isThere = false;
        if (PointToNearest([&](Object& object) {
                if (!EndsWith(object, name.Text)) return false;
                isThere = true;
                // When this fails the search goes on, so a more distant object of the same name
                // can still fit.
                return PointAt(reference, at, object);
            }))
            return true;
        // Objects in the file go before templates of the same name.
        if (PointIntoTemplate(reference, at, name.Text)) return true;
        if (isThere) {
            Fault(name.Line, "\"" + name.Text + "\" has no " + WantedName(reference));
            return false;
        }
        std::vector<std::string> known = Assets::Current().Names(typeid(Template));
        for (const auto& root : _roots)
            SearchBelow(*root, nullptr,
                        [&](Object& object) { return known.push_back(object.Name()), false; });
        UnknownName(name.Line, "object or template", name.Text, known);
        return false;
    }

    // For a field that the file doesn't mention: looks for an object that bears its name.
    void PointByName(const Field& field, void* record) {
        std::string name = Plain(field.Name);
        // One lookup spares the walks below when no object in the file bears the name.
        if (!Names().contains(name)) return;
        auto points = [&](Object& object) {
            return Plain(object.Name()) == name && PointAt(*field.Value, field.In(record), object);
        };
        if (SearchBelow(*_owner, nullptr, points)) return;
        // Going up, only each ancestor and its direct children are tried, not whole branches as in
        // PointToNearest. If nothing fits, no fault is noted here; a required field is left to
        // CheckRequired.
        for (Ref<Object> above = _owner->Parent(); above; above = above->Parent()) {
            if (points(*above)) return;
            for (size_t i = 0; i < above->ChildCount(); ++i)
                if (points(*above->Child(i))) return;
        }
        for (const auto& root : _roots)
            if (points(*root)) return;
    }

    // Tries the component's own object and those below it first, then further and further away.
    template <class Visit>
    bool PointToNearest(const Visit& visit) {
        // `searched` is the branch just finished, which the next step up leaves out. For a Label
        // in a Panel in a Screen: the Label, the Panel without the Label, the Screen without the
        // Panel, then the other roots. At the end it is the topmost object, so the last loop skips
        // that root.
        Object* searched = nullptr;
        for (Object* top = _owner; top; searched = std::exchange(top, top->Parent().Get()))
            if (SearchBelow(*top, searched, visit)) return true;
        for (const auto& root : _roots)
            if (root.get() != searched && SearchBelow(*root, nullptr, visit)) return true;
        return false;
    }

    const std::unordered_set<std::string>& Names() {
        // Filled at the first request, which comes while fields are read. Asked for during
        // AddLine, it would lack the objects still to come and never gain them.
        if (_names.empty())
            for (const auto& root : _roots)
                SearchBelow(*root, nullptr,
                            [&](Object& object) { return _names.insert(Plain(object.Name())), false; });
        return _names;
    }

    // Held by reference, so the caller's list must outlive the builder.
    const Arguments& _arguments;
    std::vector<Owned<Object>> _roots;
    std::vector<ComponentWork> _components;
    std::vector<KeyWork> _keys;
    std::unordered_set<std::string> _names;  // names as Plain returns them
    Object* _owner = nullptr;                // owner of the component whose fields are being read
};

}  // namespace

std::vector<Owned<Object>> BuildObjects(const Outline& file, const Arguments& arguments, Faults& faults) {
    return ObjectBuilder(file, arguments, faults).Build();
}

// ---- Template ----------------------------------------------------------------------------------------

Template::Template(std::string_view name, Outline file) : Asset(name), _file(std::move(file)) {
    std::vector<Owned<Object>> roots = BuildObjects(_file, {}, _wrong);
    // Of several objects the first is kept and the rest are dropped; without any, an empty one
    // stands in. So `_root` is never null, and Build can rely on that.
    if (roots.size() != 1)
        _wrong.push_back(_file.Where(1) + "a template is one object, not " + std::to_string(roots.size()));
    _root = roots.empty() ? Object::CreateTemplate(name) : std::move(roots[0]);
    // Counted while the root is still fresh, so that the number covers the references the template
    // holds to its own parts.
    _ownReferences = CountReferences(*_root);
}

// Adds up the holders of the object, its components and everything below it.
uint32_t Template::CountReferences(const Object& object) {
    uint32_t count = object.GetLifeline()->Holders;
    for (const auto& component : object.Components()) count += component->GetLifeline()->Holders;
    for (size_t i = 0; i < object.ChildCount(); ++i) count += CountReferences(*object.Child(i));
    return count;
}

Owned<Object> Template::Build(const Arguments& arguments, Faults& faults) const {
    // Without arguments the result would match the root built by the constructor, so a copy will
    // do and no faults are passed on.
    if (arguments.empty()) return _root->CopyAsTemplate();
    Faults all;
    std::vector<Owned<Object>> roots = BuildObjects(_file, arguments, all);
    // Faults are compared by their full text, so only those that the arguments brought about reach
    // the caller.
    for (std::string& fault : all)  // those in `_wrong` were reported when the template was read
        if (std::find(_wrong.begin(), _wrong.end(), fault) == _wrong.end())
            faults.push_back(std::move(fault));
    return roots.empty() ? _root->CopyAsTemplate() : std::move(roots[0]);
}

// ---- Scene -------------------------------------------------------------------------------------------

void SceneFile::Fill(Scene& scene) const {
    Faults faults;
    for (Owned<Object>& root : BuildObjects(_file, {}, faults)) scene.Adopt(std::move(root));
    // Thrown after the roots have been adopted, with all faults in one message; the scene is
    // already filled by then.
    if (!faults.empty()) throw Error(Join(faults, "\n"));
}

Faults SceneFile::Check() const {
    Faults faults;
    // Builds everything and drops the objects at once, as the faults are all that is wanted.
    BuildObjects(_file, {}, faults);
    return faults;
}

bool SceneAssets::Has(std::string_view name) const {
    return Assets::Current().Has(typeid(SceneFile), name);
}

// Starts to decode the pictures of active images and sprite renderers. A new scene begins when they are
// ready.
static void WantPictures(const Object& object) {
    // An inactive object ends the walk for everything below it, so pictures there are not asked
    // for.
    if (!object.IsActiveSelf()) return;
    for (const auto& component : object.Components()) {
        std::shared_ptr<const Sprite> sprite;
        if (auto* renderer = dynamic_cast<SpriteRenderer*>(component.get())) sprite = renderer->GetSprite();
        if (auto* image = dynamic_cast<Image*>(component.get())) sprite = image->GetSprite();
        if (sprite && sprite->Picture) Texture::Want(SpritePages::Of(*sprite).Picture);
    }
    for (const auto& child : object.Children()) WantPictures(*child);
}

void SceneAssets::Fill(Scene& scene) {
    std::shared_ptr<const SceneFile> file = Assets::Current().Find<SceneFile>(scene.Name());
    if (!file) throw Error("its file is damaged");
    file->Fill(scene);
    // Needs the finished scene, and isn't reached when filling it throws.
    for (const auto& root : scene.Roots()) WantPictures(*root);
}

bool SceneAssets::IsReady() const {
    // Waits for every texture being decoded, not just those this scene asked for.
    return !Texture::IsAnyDecoding();
}

}  // namespace Engine
