// film CONTENT CLIP
//
// Plays a level of the game whose bundles lie in CONTENT, and writes a part of it with its sound into the OGV file CLIP.
#include <SDL.h>

#include <cstdio>
#include <filesystem>
#include <future>

#include "engine/app/Runtime.h"
#include "engine/audio/AudioAssets.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/ui/CanvasGroup.h"
#include "game/app/GameTypes.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/tools/ScenarioSteps.h"
#include "game/tools/ToolTypes.h"
#include "tools/sound/OggFile.h"
#include "tools/video/VideoWriter.h"

namespace fs = std::filesystem;

static constexpr int Width = 854, Height = 480, PicturesPerSecond = 24, Quality = 40;
static constexpr float SoundQuality = 0.3f;
// In seconds: the level is played for `Begin` before it is filmed for `Seconds`.
static constexpr int Begin = 14, Seconds = 14;

static void Do(std::string_view name, const std::vector<std::string>& words = {}) {
    for (const Engine::ScenarioStep& step : Zadodir::ScenarioSteps())
        if (step.Name == name) return step.Do(words);
    throw Engine::Error("There is no step " + std::string(name));
}

static void Equip(const std::string& restaurant) {
    Zadodir::GameState& state = Zadodir::GameState::Instance();
    const auto kitchen = state.Get<Zadodir::KitchenController>().TryGetEpisodeConfig(restaurant);
    for (const Zadodir::UpgradeInfo& upgrade : kitchen->UpgradesInfo->Upgrades)
        for (size_t level = 1; level < upgrade.Levels.size(); ++level)
            state.Get<Zadodir::UpgradesController>().CompleteDelivery(upgrade.Name, restaurant);
}

template <class Until>
static void Run(Engine::Runtime& game, const Until& isThere) {
    for (int i = 0; i < 60 * PicturesPerSecond; ++i) {
        if (isThere()) return;
        game.Frame(1.f / PicturesPerSecond);
    }
    throw Engine::Error("The kitchen doesn't open");
}

// Converts the mixer's samples to the lower rate of the game's sounds.
static Tools::Recording Slower(std::vector<float> samples) {
    SDL_AudioStream* stream =
        SDL_NewAudioStream(AUDIO_F32SYS, 2, Engine::AudioMixer::Rate, AUDIO_F32SYS, 2, Tools::SoundRate);
    SDL_AudioStreamPut(stream, samples.data(), static_cast<int>(samples.size() * sizeof(float)));
    SDL_AudioStreamFlush(stream);
    samples.resize(static_cast<size_t>(SDL_AudioStreamAvailable(stream)) / sizeof(float));
    SDL_AudioStreamGet(stream, samples.data(), static_cast<int>(samples.size() * sizeof(float)));
    SDL_FreeAudioStream(stream);
    return {2, std::move(samples)};
}

static void Film(const fs::path& content, const fs::path& clip, const fs::path& work) {
    Engine::Runtime game(
        {.Headless = true, .DataFolder = (work / "player").string(), .AssetsFolder = content.string()});
    Engine::Device::Current().IsEditor = false;
    Engine::Screen::Current().SetSize(Width, Height);
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    Zadodir::BrothwickContext::Instance().OpenShippedBundles("Launch");
    Engine::AudioLevels::Apply();
    Engine::Scenes::Current().Load("Launch");
    Run(game, [] { return Engine::Scenes::Current().Active()->Name() == "Start"; });
    Do("no_tutorials");
    Equip("Daybreak");
    Do("level", {"Daybreak", "34"});
    const Zadodir::LoadingService& loading = Zadodir::BrothwickContext::Instance().LoadingService();
    Run(game, [&] { return !loading.LoadingInProcess(); });
    Do("cook");
    // Hides the HUD, since the film is shown in `AdWindow`, which has buttons of its own.
    Engine::Scenes::Current().FindObject("Hud")->GetOrAdd<Engine::CanvasGroup>()->SetAlpha(0);
    std::vector<float> heard;
    Engine::AudioMixer::Current().SetRecording(&heard);
    for (int i = 0; i < Begin * PicturesPerSecond; ++i) game.Frame(1.f / PicturesPerSecond);
    heard.clear();

    Tools::VideoWriter writer(Width, Height, PicturesPerSecond, Quality);
    std::future<void> packing;  // packs a picture while the next one is drawn
    for (int i = 0; i < Seconds * PicturesPerSecond; ++i) {
        game.Frame(1.f / PicturesPerSecond);
        Engine::Picture picture = Engine::Renderer::Current().ReadFrame();
        if (packing.valid()) packing.get();
        packing =
            std::async(std::launch::async, [&writer, picture = std::move(picture)] { writer.Add(picture); });
    }
    packing.get();
    Engine::AudioMixer::Current().SetRecording(nullptr);
    const fs::path sound = work / "sound.ogg";
    Tools::WriteOgg(sound, Slower(std::move(heard)), SoundQuality);
    Engine::FileSystem::Current().MakeFolder(clip.parent_path().string());
    Engine::FileSystem::Current().Write(clip.string(),
                                        writer.Finish(Engine::FileSystem::Current().Read(sound.string())));
}

int main(int count, char** words) {
    if (count != 3) {
        std::fprintf(stderr, "film CONTENT CLIP\n");
        return 2;
    }
    const fs::path clip = fs::absolute(words[2]), work = clip.string() + ".work";
    int result = 0;
    Engine::ConsoleCapture console;
    fs::remove_all(work);  // a killed run may have left the folder
    try {
        Film(fs::absolute(words[1]), clip, work);
        std::printf("film: %s\n", clip.filename().c_str());
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        result = 1;
    }
    fs::remove_all(work);
    return result;
}
