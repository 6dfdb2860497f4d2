// What the testers' panel offers in every scene: time, energy, the blog, logs, the cloud and how adverts stand.
#pragma once

#include "game/tools/debug/ColliderViews.h"
#include "game/tools/debug/DebugOption.h"

namespace Zadodir {

class GlobalDebugOptions final : public IDebugOptions {
public:
    // Once, when the first scene of the game is there.
    static void OnStartup();
    static GlobalDebugOptions& Current();

    // By the name of its member; the panel shows it anew.
    Engine::Listeners<const std::string&> PropertyChanged;
    void OnPropertyChanged(const std::string& member) { PropertyChanged.Fire(member); }

    // To the clock by which everything is measured that takes hours and days.
    void AddTimeOffset(int32_t seconds);
    void AddDayTimeOffset() { AddTimeOffset(86400); }

    List Options() override;

private:
    List Clock();
    List Adverts();
    List Blog();
    List Cloud();
    static List Play();
    static List Logs();

    void ChangeBlogXp(float xp);

    CollidersVisualizer _collidersVisualizer;
    bool _useMockAdProvider = false;
};

}  // namespace Zadodir
