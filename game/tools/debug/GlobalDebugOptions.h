// The testers' options that every scene offers, such as time, energy and logs.
#pragma once

#include "game/tools/debug/ColliderViews.h"
#include "game/tools/debug/DebugOption.h"

namespace Zadodir {

class GlobalDebugOptions final : public IDebugOptions {
public:
    // Adds the options to the panel, unless they are there already.
    static void OnStartup();
    static GlobalDebugOptions& Current();

    // Fired with the `Member` of a changed option; the panel then updates its values.
    Engine::Listeners<const std::string&> PropertyChanged;
    void OnPropertyChanged(const std::string& member) { PropertyChanged.Fire(member); }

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
