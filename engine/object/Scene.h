// A Scene holds root objects; Scenes loads and unloads scenes.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/object/Object.h"

namespace Engine {

enum class LoadMode { Single, Additive };

class Scene final : public Referable {
public:
    const std::string& Name() const { return _name; }
    bool IsLoaded() const { return _loaded; }
    const std::vector<Owned<Object>>& Roots() const { return _roots; }

    template <class T>
    Ref<T> Get(Inactive inactive = Inactive::Skip) const;
    template <class T>
    std::vector<Ref<T>> All(Inactive inactive = Inactive::Skip) const;
    // An object by its name, or by a path such as "Panel/Button": a Button anywhere below a Panel. An
    // inactive object is found only if no active one fits.
    Ref<Object> Find(std::string_view path) const;

    // `root` isn't active before the scene is loaded.
    Ref<Object> Adopt(Owned<Object> root);

private:
    friend class Object;
    friend class Scenes;
    template <class T, class... A>
    friend Owned<T> MakeOwned(A&&...);

    explicit Scene(std::string_view name) : _name(name) {}
    void Wake();
    void End();

    std::string _name;
    bool _loaded = false;
    std::vector<Owned<Object>> _roots;
};

// A load or unload that Scenes::Step carries out. Progress stays at 0.9 while the scene's pictures load.
class SceneOperation {
public:
    float Progress() const { return _progress; }
    bool IsDone() const { return _done; }

private:
    friend class Scenes;
    std::string _name;
    bool _unload = false;
    LoadMode _mode = LoadMode::Single;
    bool _done = false;
    float _progress = 0;
    Owned<Scene> _made;  // built, but the hooks of its objects have not run yet
};

// Builds scenes from their files.
class SceneSource {
public:
    virtual ~SceneSource() = default;
    virtual bool Has(std::string_view name) const = 0;
    virtual void Fill(Scene& scene) = 0;  // adds the root objects; throws an Error about faults in the file
    // Whether the scenes that were filled can start. False while their pictures are being decoded.
    virtual bool IsReady() const { return true; }
};

class Scenes : public Service<Scenes> {
public:
    Scenes();
    ~Scenes();

    void SetSource(SceneSource* source) { _source = source; }

    // Load returns nullptr when there is no scene file of this name, Unload when no open scene has it.
    std::shared_ptr<SceneOperation> Load(std::string_view name, LoadMode mode = LoadMode::Single);
    std::shared_ptr<SceneOperation> Unload(std::string_view name);

    // Creates an empty scene, which is open at once. It becomes the active scene if there is none.
    Scene& Create(std::string_view name);

    Ref<Scene> Find(std::string_view name) const;
    Ref<Scene> Active() const { return _active; }
    void SetActive(Ref<Scene> scene);           // new root objects go there
    Scene& Survivors() { return *_survivors; }  // objects that stay when other scenes load
    std::vector<Ref<Scene>> Open() const;

    // Get and All search the active objects of all open scenes and of the survivors.
    template <class T>
    Ref<T> Get() const;
    template <class T>
    std::vector<Ref<T>> All() const;
    Ref<Object> FindObject(std::string_view path) const;

    // Fires when the components of a loaded scene have been enabled, before any of them starts.
    Listeners<Scene&, LoadMode> Loaded;
    Listeners<const std::string&> Unloaded;

    void Step();  // carries out the loads and unloads that were asked for
    bool IsBusy() const { return !_operations.empty(); }
    void CloseAll();

private:
    friend class Object;
    Scene& SceneForNewRoots();
    void Make(SceneOperation& operation);
    void Finish(SceneOperation& operation);
    void Close(Scene& scene);

    SceneSource* _source = nullptr;
    Owned<Scene> _survivors;
    std::vector<Owned<Scene>> _scenes;
    Ref<Scene> _active;
    std::vector<std::shared_ptr<SceneOperation>> _operations;
};

// ---- Searches ----------------------------------------------------------------------------------------

template <class T>
Ref<T> Scene::Get(Inactive inactive) const {
    for (const auto& root : _roots)
        if (Ref<T> found = root->GetBelow<T>(inactive)) return found;
    return {};
}

template <class T>
std::vector<Ref<T>> Scene::All(Inactive inactive) const {
    std::vector<Ref<T>> found;
    for (const auto& root : _roots)
        for (Ref<T>& each : root->AllBelow<T>(inactive)) found.push_back(std::move(each));
    return found;
}

template <class T>
Ref<T> Scenes::Get() const {
    if (Ref<T> found = _survivors->Get<T>()) return found;
    for (const auto& scene : _scenes)
        if (Ref<T> found = scene->Get<T>()) return found;
    return {};
}

template <class T>
std::vector<Ref<T>> Scenes::All() const {
    std::vector<Ref<T>> found = _survivors->All<T>();
    for (const auto& scene : _scenes)
        for (Ref<T>& each : scene->All<T>()) found.push_back(std::move(each));
    return found;
}

}  // namespace Engine
