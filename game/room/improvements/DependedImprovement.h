// Sets up an item of the room along with another one.
#pragma once

#include "game/room/effects/ImprovementEffects.h"

namespace Zadodir {

struct Improvement_SetupImprovement;
struct ImprovementChanged;

class DependedImprovement final : public BaseRoomComponent {
public:
    std::string Improvement;  // the leading item
    // The dependent item. It gets its first look when the leading item is set up.
    std::string ImprovementToRun;
    // With `BeforeImprovement`, the dependent item already appears while the player tries out looks of the
    // leading one.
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
