// Makes one thing in the room follow another.
#pragma once

#include "game/room/effects/ImprovementEffects.h"

namespace Zadodir {

struct Improvement_SetupImprovement;
struct ImprovementChanged;

class DependedImprovement final : public BaseRoomComponent {
public:
    std::string Improvement;       // the one that leads
    std::string ImprovementToRun;  // the one that follows, always in its first look
    // "Before" also while the player only looks at variants.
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
