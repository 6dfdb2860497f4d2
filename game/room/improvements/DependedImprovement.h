// Sets up an item of the room along with another one.
#pragma once

#include "game/room/effects/ImprovementEffects.h"

namespace Zadodir {

struct Improvement_SetupImprovement;
struct ImprovementChanged;

class DependedImprovement final : public BaseRoomComponent {
public:
    std::string Improvement;
    // This item is set up along with `Improvement`, in the first of its looks.
    std::string ImprovementToRun;
    // With `BeforeImprovement`, `ImprovementToRun` already appears while the player tries out looks of
    // `Improvement`.
    ImprovementEffectPlayingType PlayingType = ImprovementEffectPlayingType::AfterImprovement;

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override {}

    static void Describe(Engine::Fields<DependedImprovement>& f);

private:
    void CatchUp();
    void OnSetup(const Improvement_SetupImprovement& e);
    void OnChanged(const ImprovementChanged& e);
    void TrySetupImprovementVariant(const std::string& variant, bool save);
};

}  // namespace Zadodir
