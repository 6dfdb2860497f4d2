// The pictures and templates for the target of a league tournament.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Component.h"

namespace Zadodir {

// Filled from a content file, which can name this class because
// `RegisterMetaEventsTournamentsTypes` registers it. The shared pointers keep the assets alive
// while the setup exists.
class TournamentResourceSetup final : public Engine::DataAsset {
public:
    using Picture = std::shared_ptr<const Engine::Sprite>;
    using View = std::shared_ptr<const Engine::Template>;

    View WindowBackground;  // usually a template with a `TournamentBackground`
    View HintWindow;
    Picture TargetIcon, TitleImage, StartWindowImage;

    // The keys differ from the member names, so content must write `background` to set
    // `WindowBackground`.
    static void Describe(Engine::Fields<TournamentResourceSetup>& f) {
        f.Value("background", &TournamentResourceSetup::WindowBackground);
        f.Value("hint", &TournamentResourceSetup::HintWindow);
        f.Value("target", &TournamentResourceSetup::TargetIcon);
        f.Value("title", &TournamentResourceSetup::TitleImage);
        f.Value("start", &TournamentResourceSetup::StartWindowImage);
    }
};

class TournamentBackground final : public Engine::Component {
public:
    // Either may be unset; `SetBackground` then skips it.
    Engine::Ref<Engine::Object> MainBackground, FrontLayer;

    // The layers switch independently: `SetBackground(true, false)` shows `FrontLayer` and hides
    // `MainBackground`. The arguments come in the opposite order to the members above.
    void SetBackground(bool frontLayer, bool backLayer) {
        if (FrontLayer) FrontLayer->SetActive(frontLayer);
        if (MainBackground) MainBackground->SetActive(backLayer);
    }

    static void Describe(Engine::Fields<TournamentBackground>& f) {
        f.Value("MainBackground", &TournamentBackground::MainBackground);
        f.Value("FrontLayer", &TournamentBackground::FrontLayer);
    }
};

}  // namespace Zadodir
