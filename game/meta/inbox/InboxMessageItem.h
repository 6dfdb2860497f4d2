// A letter in the list of the inbox, with its sender and the beginning of its text.
#pragma once

#include "game/meta/inbox/InboxManager.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class ButtonWrapper;
class PlayerAppearance;
class TextWrapper;

struct MessageIconSet {
    Zadodir::MessageType MessageType = Zadodir::MessageType::None;
    std::shared_ptr<const Engine::Sprite> Sprite;

    static void Describe(Engine::Fields<MessageIconSet>& f);
};

class InboxMessageItem final : public Engine::Component {
public:
    static constexpr float NotSelectedGreyness = 0.7f;
    using OnSelect = std::function<void(const std::shared_ptr<InboxMessageData>&)>;

    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::Image> BackImage, AvatarIcon;  // `AvatarIcon` shows the type of the letter
    Engine::Ref<PlayerAppearance> Avatar;
    Engine::Ref<Engine::Object> TimerIcon, AttentionIcon;
    Engine::Ref<TextWrapper> SenderNameText, MessagePreviewText;
    // The widths of the sender's name: beside a clock, beside the mark of a new letter, and alone.
    float SenderNameTextMinWidth = 317, SenderNameTextAvgWidth = 347, SenderNameTextMaxWidth = 376;
    std::shared_ptr<const Engine::Sprite> UnreadMessageBack, ReadMessageBack, SelectedMessageBack;
    std::vector<MessageIconSet> MessageIcons;

    std::shared_ptr<InboxMessageData> Data;

    void Setup(const std::shared_ptr<InboxMessageData>& data, bool selected, const OnSelect& onSelect);
    void SetupSelected(bool selected);  // also shows whether the letter was read

    static void Describe(Engine::Fields<InboxMessageItem>& f);

private:
    void OnClick();
    void SetupSigns();
    void SetupKindIcon();

    OnSelect _onSelect;
};

}  // namespace Zadodir
