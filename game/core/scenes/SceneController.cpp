#include "game/core/scenes/SceneController.h"

#include "engine/object/Scene.h"
#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using Tarvik::Contains;

SceneName SceneController::GetScene(const std::string& name) const {
    if (name != "EntryPoint" && !IsScenePresentInBundles(name)) return SceneName::Empty;
    return {GetSceneType(name), name};
}

SceneType SceneController::GetSceneType(std::string_view name) {
    if (name == "EntryPoint" || name == "EmptyScene") return SceneType::EntryPoint;
    if (name == "Start") return SceneType::Start;
    if (name == "Event_Strike") return SceneType::StrikeEvent;
    if (name == "Episode_Loading") return SceneType::EpisodeLoading;
    if (name.starts_with("LoadingScene")) return SceneType::Loading;
    if (name.ends_with(SceneName::CommonSceneSuffix)) return SceneType::Common;
    if (name.starts_with(SceneName::StartScenePrefix)) return SceneType::Start;
    if (name.starts_with(SceneName::KitchenScenePrefix)) return SceneType::Kitchen;
    if (name.starts_with(SceneName::RoomScenePrefix)) return SceneType::Room;
    throw Engine::Error("Unknown scene: '" + std::string(name) + "'");
}

SceneName SceneController::GetCurrentScene() const {
    Engine::Ref<Engine::Scene> active = Engine::Scenes::Current().Active();
    return active ? GetScene(active->Name()) : SceneName::Empty;
}

SceneName SceneController::GetKitchenScene(const std::string& restaurantName) const {
    return GetScene(SceneName::KitchenScenePrefix + restaurantName);
}
SceneName SceneController::GetRoomScene(const std::string& restaurantName) const {
    return GetScene(SceneName::RoomScenePrefix + restaurantName);
}

SceneName SceneController::GetLoading(const SceneName& scene) const {
    switch (scene.Type) {
        case SceneType::Unknown:
        case SceneType::EntryPoint:
        case SceneType::Room:
        case SceneType::StrikeEvent:
            return GetScene("Room_Loading");
        case SceneType::Start:
            return GetScene("Start_Loading");
        case SceneType::Kitchen:
            return GetScene("Kitchen_Loading");
        case SceneType::EpisodeLoading:
            return GetScene("Episode_Loading");
        default:
            throw Engine::Error("No loading scene goes with '" + scene.Value + "'");
    }
}

SceneName SceneController::GetCommon(const SceneName& scene) const {
    if (!scene.IsValid()) return SceneName::Empty;
    return GetScene(Engine::EnumName(GetSceneType(scene.Value)) + SceneName::CommonSceneSuffix);
}

const BundleInfo* SceneController::GetBundleInfoForScene(const std::string& name) const {
    for (const auto& [bundleName, bundle] : _config->Bundles)
        if (Contains(bundle.Scenes, name)) return &bundle;
    return nullptr;
}

std::string SceneController::GetBundleForScene(const SceneName& scene) const {
    const BundleInfo* bundle = scene.IsValid() ? GetBundleInfoForScene(scene.Value) : nullptr;
    return bundle ? bundle->Name : "";
}

std::string SceneController::GetRestaurantName(const std::string& name) {
    SceneName scene{GetSceneType(name), name};
    if (scene.Type == SceneType::Room || scene.Type == SceneType::Kitchen) return scene.GetRestaurantName();
    Tarvik::Log::TraceErrorFormat(GameLogTag::State, "Unsupported restaurant scene name '{0}'", name);
    return "";
}

namespace {

struct LoadingTimes {
    std::string_view Scene;
    float Minimum = 0, Enter = 0.1f, Leave = 0.1f;
};

LoadingTimes TimesOf(std::string_view loadingScene) {
    static constexpr LoadingTimes all[] = {
        {"Room_Loading", 0.1f}, {"Kitchen_Loading", 0.3f, 0.5f, 0.8f}, {"Episode_Loading", 4.4f}};
    for (const LoadingTimes& times : all)
        if (times.Scene == loadingScene) return times;
    return {};
}

}  // namespace

float SceneController::GetMinimumLoadingTime(std::string_view loadingScene) {
    return TimesOf(loadingScene).Minimum;
}
float SceneController::GetLoadingEnterTransitionTime(std::string_view loadingScene) {
    return TimesOf(loadingScene).Enter;
}
float SceneController::GetLoadingTransitionTime(std::string_view loadingScene) {
    return TimesOf(loadingScene).Leave;
}

}  // namespace Zadodir
