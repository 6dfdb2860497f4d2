#include "game/room/improvements/DependedImprovement.h"

#include "framework/events/EventManager.h"
#include "game/messages/RoomEvents.h"
#include "game/room/improvements/ImprovementManager.h"

namespace Zadodir {

using Tarvik::EventManager;

void DependedImprovement::Describe(Engine::Fields<DependedImprovement>& f) {
    f.Value("improvement", &DependedImprovement::Improvement).Required();
    f.Value("runs", &DependedImprovement::ImprovementToRun).Required();
    f.Value("playing", &DependedImprovement::PlayingType);
}

void DependedImprovement::Init(RoomStarter&) {
    if (PlayingType == ImprovementEffectPlayingType::BeforeImprovement)
        EventManager::Subscribe<Improvement_SetupImprovement>(this, &DependedImprovement::OnSetup);
    EventManager::Subscribe<ImprovementChanged>(this, &DependedImprovement::OnChanged);
    CatchUp();
}

// Sets `ImprovementToRun` up if `Improvement` was set up without it, for example by an older version.
void DependedImprovement::CatchUp() {
    const Engine::Ref<ImprovementManager> manager = ImprovementManager::Instance();
    const auto* leading = manager ? manager->GetImprovementState(Improvement) : nullptr;
    if (!leading || leading->SelectedVariant.empty() || manager->IsImprovementOpened(ImprovementToRun))
        return;
    const auto info = manager->GetImprovementInfo(ImprovementToRun);
    if (info && !info->ImprovementVariants.empty())
        manager->SaveImprovement(ImprovementToRun, info->ImprovementVariants.front().Name);
}

void DependedImprovement::OnSetup(const Improvement_SetupImprovement& e) {
    if (e.Name == Improvement) TrySetupImprovementVariant(e.Variant, e.IsSave);
}
void DependedImprovement::OnChanged(const ImprovementChanged& e) {
    if (e.Name == Improvement) TrySetupImprovementVariant(e.Variant, true);
}

void DependedImprovement::TrySetupImprovementVariant(const std::string& variant, bool save) {
    const Engine::Ref<ImprovementManager> manager = ImprovementManager::Instance();
    if (!manager) return;
    const auto info = manager->GetImprovementInfo(ImprovementToRun);
    if (!info || info->ImprovementVariants.empty()) return;
    const std::string look = variant.empty() ? "" : info->ImprovementVariants.front().Name;
    manager->SetupImprovement(info->ImprovementName, look, save);
}

}  // namespace Zadodir
