// Shows a visitor's moods, beside the list of visitors and in `VisitorPreviewWindow`.
#pragma once

#include <map>

#include "framework/events/EventBus.h"
#include "game/kitchen/visitors/VisitorView.h"
#include "game/ui/controls/BaseTab.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;

class VisitorAnimationToggle final : public BaseTab {
public:
    VisitorEmotionType Type = VisitorEmotionType::idle;
    Tarvik::EventBus<VisitorEmotionType> OnSelected;

    void Select(bool force = false) override;
    void SelectSilently() { BaseTab::Select(true); }

    static void Describe(Engine::Fields<VisitorAnimationToggle>& f);
};

class VisitorAnimationsPreview final : public GameComponent {
public:
    using NameGetter = std::function<std::string()>;

    bool ShowOnlyUnlockedVisitors = true;  // true: only unlocked visitors and those that the player can buy
    Engine::Ref<Engine::Object> VisitorsHolder;
    // After an animation, the first toggle is selected again.
    std::vector<Engine::Ref<VisitorAnimationToggle>> Toggles;

    void Setup();
    // If the visitors have to be loaded first, `visitorName` is called again afterwards, since the player may
    // have selected another visitor meanwhile.
    void SetupSelectedVisitorAnimation(const NameGetter& visitorName);

    static void Describe(Engine::Fields<VisitorAnimationsPreview>& f);

private:
    Engine::Ref<VisitorView> Create(const std::string& visitorName);
    void Present(const Engine::Ref<VisitorView>& visitor);
    void ReturnToDefaultAnim();
    void PlayCurrentAnimation();
    void OnCurrentAnimChanged(VisitorEmotionType type);
    void OnAnimationEnded();

    bool _isDownloadingVisitors = false;
    bool _playCallback = false;
    Engine::Ref<VisitorView> _currentVisitor;
    VisitorEmotionType _currentAnim = VisitorEmotionType::noEmotion;
    std::map<std::string, Engine::Ref<VisitorView>> _createdVisitors;
};

// Shows the guest whom the blog brings next, with the likes that are missing, or one who can now be invited.
class VisitorPreviewWindow final : public BaseWindow {
public:
    Engine::Ref<VisitorAnimationsPreview> Preview;
    Engine::Ref<TextWrapper> Words;
    Engine::Ref<ButtonWrapper> OkButton, InviteButton;

    void ShowWindow(const std::string& visitor);

    static void Describe(Engine::Fields<VisitorPreviewWindow>& f);

private:
    void Invite();

    std::string _visitor;
};

}  // namespace Zadodir
