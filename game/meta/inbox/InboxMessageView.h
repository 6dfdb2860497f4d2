// The selected letter, with its text, its picture, its remaining time and its button.
#pragma once

#include "game/meta/inbox/InboxManager.h"

namespace Engine {
class Image;
class ScrollView;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class InboxWindow;
class PlayerAppearance;
class ScrollAreaMask;
class TextWrapper;
class TimerView;

// The button and the size of the viewport are chosen only in `Setup`. If the letter's `IsViewed`
// changes later, the pane shows this after the next `Setup`.
class InboxMessageView final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> FromText, BodyText;
    Engine::Ref<TimerView> Timer;
    Engine::Ref<Engine::Object> TimerBlock, HeaderBlock, ButtonsBlock, NotSelectedBlock;
    Engine::Ref<Engine::Image> MessageImage;
    Engine::Ref<PlayerAppearance> Avatar;
    Engine::Ref<Engine::Object> MessageViewport;
    Engine::Ref<Engine::ScrollView> MessageScroll;
    Engine::Ref<ScrollAreaMask> MessageScrollMask;
    Engine::Ref<ButtonWrapper> GoButton, GetButton;  // `GetButton` takes a gift
    Engine::Vec2 FullViewportSize{655, 1180}, WithButtonViewportSize{655, 1024};

    std::string TitleFormat = "{0}";

    // Null while no letter is selected. The object is shared with the window's list, not copied.
    std::shared_ptr<InboxMessageData> Data;

    void Setup(const std::shared_ptr<InboxMessageData>& data, const Engine::Ref<InboxWindow>& owner);
    // Also removes the button's listener and lets go of the letter, so a picture that arrives
    // afterwards no longer matches `Data` and is ignored.
    void DeInit() { Setup(nullptr, nullptr); }

    static void Describe(Engine::Fields<InboxMessageView>& f);

private:
    void SetupButton();
    void SetupTimer();
    void ShowPicture(const InboxMessageData::Sprite& picture);
    void OnButton();

    // Needed only to close the window when the button is pressed. If it is empty, the action runs
    // without closing anything.
    Engine::Ref<InboxWindow> _owner;
};

}  // namespace Zadodir
