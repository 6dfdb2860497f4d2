/*
 * Opens the blog's window: `Init` fills the progress and task panels, shows the player's look and
 * name, and starts a short animation of the header. While the window is open, changes of look,
 * name or language redraw the part concerned. `DeInit` reports the player's progress to the
 * publisher's statistics before it closes the panels.
 */
#include "game/meta/blog/windows/BlogWindow.h"

#include "engine/text/Text.h"
#include "engine/tween/Targets.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/windows/BlogProgressPanel.h"
#include "game/meta/blog/windows/BlogTasksPanel.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

void BlogWindow::Describe(Engine::Fields<BlogWindow>& f) {
    f.Value("Player", &BlogWindow::PlayerAppearance).Required();
    f.Value("PlayerButton", &BlogWindow::PlayerAppearanceButton).Required();
    f.Value("PlayerName", &BlogWindow::PlayerNameText).Required();
    f.Value("Progress", &BlogWindow::BlogProgressPanel).Required();
    f.Value("Tasks", &BlogWindow::BlogTasksPanel).Required();
    f.Value("punch_strength", &BlogWindow::PunchStrength);
    f.Value("punch_duration", &BlogWindow::PunchDuration);
}

void BlogWindow::Init() {
    // Both panels are filled before `PlayHeader`, which reads parts of the progress panel.
    BlogProgressPanel->Init(*this);
    BlogTasksPanel->Init(*this);
    ShowAppearance();
    PlayerAppearanceButton->RemoveAllAndAddListener({this, &BlogWindow::OnAppearanceButtonPressed});
    ShowName();
    if (const Ref<CustomizationManager> looks = CustomizationManager::Instance()) {
        _subscriptions.When(looks->OnPlayerAppearanceChanged, this, &BlogWindow::ShowAppearance);
        _subscriptions.When(looks->OnPlayerNameChanged(), this, &BlogWindow::ShowName);
    }
    _subscriptions.When<Settings_LanguageChanged>(this, &BlogWindow::ShowName);
    PlayHeader();
}

void BlogWindow::DeInit() {
    // Goes first because it reads the slider and the level text of the progress panel, which is
    // closed next.
    SendProgress();
    BlogProgressPanel->DeInit();
    BlogTasksPanel->DeInit();
}

// ---- The player --------------------------------------------------------------------------------------

void BlogWindow::ShowAppearance() {
    PlayerAppearance->SetupForPlayer();
}

void BlogWindow::ShowName() {
    // Without a `CustomizationManager` the name is left empty.
    PlayerNameText->SetupText(
        CustomizationManager::Instance() ? CustomizationManager::Instance()->PlayerName() : "");
}

void BlogWindow::OnAppearanceButtonPressed() {
    // Hides this window before trying the name window, whose callback tries to open the blog
    // again. That callback captures nothing, so it doesn't depend on this window still existing.
    Controller()->Hide();
    CommonWindowsHelper::TryShowNameWindow(true, [] { CommonWindowsHelper::TryShowBlogWindow(); });
}

Engine::Tween BlogWindow::GetPunchScale(const Ref<Engine::Object>& part, float punchMultiplier) {
    // The multiplier adjusts the common strength for each part: 1.3 with a strength of 0.1 gives a
    // punch of 0.13 on both axes.
    const float strength = PunchStrength * punchMultiplier;
    return PunchScale(part, {strength, strength}, PunchDuration, {.Swings = 5, .Elasticity = 0.36f});
}

void BlogWindow::PlayHeader() {
    // The type needs its namespace here because the window has a member of the same name.
    const Zadodir::BlogProgressPanel& progress = *BlogProgressPanel;
    // The punches are joined, so they start together after the delay. Replacing the sequence keeps
    // a quick reopening from running two at once.
    TweenHelper::ReplaceSequence(this, _showAnimSeq)
        .Delay(0.12f)
        .Append(GetPunchScale(&PlayerAppearance->Owner(), 1))
        .Join(GetPunchScale(&progress.ProgressSlider->Owner(), 0.9f))
        .Join(GetPunchScale(&progress.BlogXpText->Owner(), 1.3f));
    // Hidden parts are left out. Their state is read once, here, so a part activated later doesn't
    // join in.
    for (const Ref<Engine::Object>& guest : {progress.NewCustomerRoot, progress.ComingSoonRoot})
        if (guest->IsActiveSelf()) _showAnimSeq.Join(GetPunchScale(guest, 1));
}

// ---- Statistics --------------------------------------------------------------------------------------

void BlogWindow::SendProgress() {
    const Ref<BlogManager> blog = BlogManager::Instance();
    // Read as a float and rounded to a whole number below: level text "3" and a value of 41.6 are
    // sent as "3_42".
    const float value = BlogProgressPanel->ProgressSlider->Slider()->Value();
    // Without a `BlogManager` the two task counts are sent as empty strings, which keeps them
    // apart from a real count of 0.
    TellPublisher("self_blog_progress",
                  {{"task_daily", blog ? std::to_string(blog->CompletedDailyTasks()) : ""},
                   {"task_week", blog ? std::to_string(blog->CompletedWeeklyTasks()) : ""},
                   {"activity_progress", BlogProgressPanel->BlogLevelText->Text()->GetText() + "_" +
                                             std::to_string(std::lrint(value))}});
}

}  // namespace Zadodir
