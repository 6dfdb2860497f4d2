/*
 * Holds the open scenes with their root objects and carries out loads and unloads. Load and Unload
 * just queue an operation; Step works through the queue, fills a new scene while it is still
 * asleep, waits until the source is ready, and then swaps it in and wakes it. Objects in a scene
 * that isn't loaded stay inactive, so their hooks wait for Wake. A separate scene of survivors
 * stays outside the list and is therefore spared when a single load closes the others.
 */
#include "engine/object/Scene.h"

#include "engine/object/ForAllOf.h"
#include "engine/platform/Console.h"

namespace Engine {

Ref<Object> Scene::Adopt(Owned<Object> root) {
    Object& adopted = *root;
    adopted._scene = this;
    _roots.push_back(std::move(root));
    // Before Wake, the root is just stored, so a scene can be filled completely before its objects
    // become active.
    if (_loaded) adopted.ApplyActivity(true);
    return &adopted;
}

void Scene::Wake() {
    // Set first, so that a root adopted by a hook during the loop becomes active at once.
    _loaded = true;
    ForAllOf(_roots, [](Object& root) { return root.ApplyActivity(true), true; });
}

void Scene::End() {
    EndReferences();
    while (!_roots.empty()) _roots.back()->Destroy();
}

// "Panel/Button" finds a Button anywhere below a Panel, which may itself lie anywhere.
static Ref<Object> FindPath(Object& object, std::string_view path, Inactive inactive) {
    // An inactive object hides everything below it from this pass.
    if (inactive == Inactive::Skip && !object.IsActive()) return {};
    size_t slash = path.find('/');
    if (object.Name() == path.substr(0, slash)) {
        if (slash == std::string_view::npos) return &object;
        for (size_t i = 0; i < object.ChildCount(); ++i)
            if (Ref<Object> found = FindPath(*object.Child(i), path.substr(slash + 1), inactive))
                return found;
    }
    // The whole path is tried further down even if this name fitted. With a Panel inside a Panel,
    // the Button may lie below the inner one only.
    for (size_t i = 0; i < object.ChildCount(); ++i)
        if (Ref<Object> found = FindPath(*object.Child(i), path, inactive)) return found;
    return {};
}

Ref<Object> Scene::Find(std::string_view path) const {
    // Active objects in all roots come first; inactive ones count only if that pass finds nothing.
    for (Inactive inactive : {Inactive::Skip, Inactive::Include})
        for (const auto& root : _roots)
            if (Ref<Object> found = FindPath(*root, path, inactive)) return found;
    return {};
}

Scenes::Scenes() : _survivors(MakeOwned<Scene>("Survivors")) {
    _survivors->_loaded = true;
}
Scenes::~Scenes() = default;

// The scene is loaded from the start, without an operation and without firing Loaded.
Scene& Scenes::Create(std::string_view name) {
    Scene& scene = *_scenes.emplace_back(MakeOwned<Scene>(name));
    scene._loaded = true;
    if (!_active) _active = &scene;
    return scene;
}

Scene& Scenes::SceneForNewRoots() {
    return _active ? *_active : Create("Untitled");
}

std::shared_ptr<SceneOperation> Scenes::Load(std::string_view name, LoadMode mode) {
    if (!_source || !_source->Has(name)) {
        Console::Error("There is no scene \"" + std::string(name) + "\"");
        return nullptr;
    }
    auto operation = std::make_shared<SceneOperation>();
    operation->_name = name;
    operation->_mode = mode;
    return _operations.emplace_back(operation);
}

std::shared_ptr<SceneOperation> Scenes::Unload(std::string_view name) {
    // Finish looks up the name once more, because the scene may be closed before its turn comes.
    if (!Find(name)) return nullptr;
    auto operation = std::make_shared<SceneOperation>();
    operation->_name = name;
    operation->_unload = true;
    return _operations.emplace_back(operation);
}

void Scenes::Step() {
    // Operations run in their order: a load that waits for its pictures holds up the next ones.
    while (!_operations.empty()) {
        // This pointer keeps the operation alive after it is erased from the queue.
        std::shared_ptr<SceneOperation> operation = _operations.front();
        if (operation->_progress < 0.9f) operation->_progress = 0.9f;
        if (!operation->_unload && !operation->_made) Make(*operation);
        // The operation stays in front with `_made` set, so the next Step waits on without
        // building the scene again.
        if (!operation->_unload && !_source->IsReady()) return;
        // Erased before Finish, whose hooks may queue further operations or clear the queue.
        _operations.erase(_operations.begin());
        Finish(*operation);
        operation->_progress = 1;
        operation->_done = true;
    }
}

void Scenes::Make(SceneOperation& operation) {
    // Stored before Fill runs, so after an exception the scene opens with what was built until
    // then.
    operation._made = MakeOwned<Scene>(operation._name);
    try {
        _source->Fill(*operation._made);
    } catch (const std::exception& failure) {
        Console::Error("The scene \"" + operation._name + "\" can't be built: " + failure.what());
    }
}

void Scenes::Finish(SceneOperation& operation) {
    if (operation._unload) {
        if (Ref<Scene> scene = Find(operation._name)) Close(*scene);
        return;
    }
    Scene& scene = *operation._made;
    // The new scene isn't in the list yet, so this closes only the others.
    if (operation._mode == LoadMode::Single)
        while (!_scenes.empty()) Close(*_scenes.front());
    _scenes.push_back(std::move(operation._made));
    if (operation._mode == LoadMode::Single || !_active) _active = &scene;
    // Comes after the list and the active scene are set, so that after a single load, roots
    // created by the hooks land in the new scene.
    scene.Wake();
    if (scene.IsLoaded() && !scene.ReferencesEnded()) Loaded.Fire(scene, operation._mode);
}

void Scenes::Close(Scene& scene) {
    // Copied because the scene is gone by the time Unloaded fires.
    std::string name = scene.Name();
    scene.End();
    // Searched by address, since hooks that ran in End may have changed the list.
    std::erase_if(_scenes, [&](const Owned<Scene>& each) { return each.get() == &scene; });
    if (!_active && !_scenes.empty()) _active = _scenes.front().get();
    Unloaded.Fire(name);
}

void Scenes::CloseAll() {
    // Queued operations are dropped, so none of them opens a scene after this.
    _operations.clear();
    while (!_scenes.empty()) Close(*_scenes.back());
    while (!_survivors->_roots.empty()) _survivors->_roots.back()->Destroy();
}

Ref<Scene> Scenes::Find(std::string_view name) const {
    for (const auto& scene : _scenes)
        if (scene->Name() == name) return scene.get();
    return {};
}

void Scenes::SetActive(Ref<Scene> scene) {
    if (scene) _active = scene;
}

std::vector<Ref<Scene>> Scenes::Open() const {
    std::vector<Ref<Scene>> open;
    for (const auto& scene : _scenes) open.push_back(scene.get());
    return open;
}

Ref<Object> Scenes::FindObject(std::string_view path) const {
    Ref<Object> hidden;
    auto look = [&](const Scene& scene) {
        Ref<Object> found = scene.Find(path);
        // Remembers the first inactive match, which comes from the newest scene that has one, in
        // case no active object fits.
        if (found && !hidden) hidden = found;
        return found && found->IsActive() ? found : Ref<Object>();
    };
    // Among active objects that fit, one in the newest scene wins.
    for (size_t i = _scenes.size(); i-- > 0;)
        if (Ref<Object> found = look(*_scenes[i])) return found;
    if (Ref<Object> found = look(*_survivors)) return found;
    return hidden;
}

}  // namespace Engine
