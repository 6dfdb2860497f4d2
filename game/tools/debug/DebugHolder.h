// Adds the options of the present scene to the testers' panel, and saves on the device which options are pinned.
#pragma once

#include "framework/app/SingleBehaviour.h"
#include "framework/events/Subscriptions.h"
#include "game/tools/debug/BaseDebugOptionsGroup.h"

namespace Zadodir {

struct Scene_LoadCompleted;

class DebugHolder final : public Tarvik::SingleBehaviour<DebugHolder> {
public:
    static constexpr const char* PinButtonsPrefsFormat = "debug_pinned_button_{0}_{1}";

    static std::string PinKey(const DebugOption& option);

    // Replaces the present group's options in the panel. Null only removes them.
    void SetCurrentDebugGroup(Engine::Owned<IDebugOptionsGroup> group);

    static void Describe(Engine::Fields<DebugHolder>&) {}

    void Created() override;
    void Destroyed() override;

private:
    void OnSceneLoaded(const Scene_LoadCompleted& e);
    void OnLoading();
    void OnOptionsUpdated();
    void UpdatePinnedItems();
    void UnpinCurrentOptions();

    Engine::Owned<IDebugOptionsGroup> _currentDrawer;
    Engine::Ref<DebugOptionsPanel> _panel;
    Tarvik::Subscriptions _subscriptions;
};

// Adds the testers' panel to the game; called before the first scene is loaded.
void BringDebugPanel();

}  // namespace Zadodir
