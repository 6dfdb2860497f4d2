// Prepares the letters for the inbox window: their texts, pictures and buttons.
#pragma once

#include "framework/events/EventBus.h"
#include "game/core/bundles/CdnImageLoader.h"
#include "game/core/bundles/KeptAsset.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/inbox/InboxController.h"
#include "game/meta/inbox/InboxSpriteSetup.h"
#include "game/meta/vanity/VanityItemId.h"

namespace Zadodir {

NAMED_ENUM(IconType, SenderAvatar = 0, InMessage = 1)

struct InboxMessageData {
    using Sprite = InboxSpriteSetup::Sprite;

    // `Id()` and `IsLimitedTimeMessage()` dereference this without a check, so it must be set
    // before either is called.
    InboxController::Message MessageInfo;
    std::string SenderName, TitleText, BodyText;
    VanityItemId AvatarId;
    // May be empty when the letter has no picture inside. It is a request rather than a picture,
    // so loading starts only when the letter is opened, and the result may be null.
    std::function<Engine::Promise<Sprite>()> InnerImageRequest;
    // An empty function means that the letter gets no button.
    std::function<void()> ButtonAction;
    // The window sets this on its own copy of the letter when it calls `SetMessageAsViewed`, so
    // the open list changes without being built again.
    bool IsViewed = false;

    const std::string& Id() const { return MessageInfo->Id; }
    bool IsLimitedTimeMessage() const { return MessageInfo->IsTimeLimited(); }
};

class InboxManager final : public SceneManager<InboxManager> {
public:
    using Sprite = InboxMessageData::Sprite;
    using Messages = std::vector<InboxMessageData>;

    InboxManager();
    void DeInit() override;

    Tarvik::EventBus<std::string> OnMessageViewed;  // passes the letter's id

    bool HasUnreadMessages() const { return Controller().HasUnreadMessages(); }
    bool HasImportantUnreadMessages() const;
    bool IsUnreadMessage(const std::string& id) const { return Controller().IsUnreadMessage(id); }
    bool CanShowUnasked() const { return Controller().CanShowUnasked(); }
    bool ShowWindow(bool focusOnImportant);

    // Letters are returned by value. What a caller changes in them, such as `IsViewed`, doesn't
    // come back here, so a letter that was read must also be reported through
    // `SetMessageAsViewed`.
    Messages GetUnreadMessages() const;
    Messages GetArchivedMessages() const;
    // Empty if the letter doesn't exist, or can't be shown for lack of texts.
    std::optional<InboxMessageData> GetMessageData(const std::string& id, bool isViewed) const;
    // The window calls this as soon as a letter is selected, except for a letter with a reward.
    void SetMessageAsViewed(const std::string& id);

    Engine::Promise<Sprite> GetMessageIconAsync(const std::string& iconId, IconType iconType);
    std::function<void()> GetMessageActionCallback(const InboxController::Message& info) const;

private:
    static InboxController& Controller();
    void TakeReward(const InboxMessageInfo& info);
    void ReturnToOtherLetters();

    CdnImageLoader _imageLoader;
    KeptAsset<InboxSpriteSetup> _inboxSpriteSetup{"inbox_icons", "InboxSpriteSetup",
                                                  "LoadInboxSpriteSetupAsync"};
};

}  // namespace Zadodir
