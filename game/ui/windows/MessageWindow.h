// Windows with a plain message: a notice or an error.
#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Enum.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;

class MessageWindow : public BaseWindow {
public:
    Engine::Ref<TextWrapper> MainText;
    Engine::Ref<ButtonWrapper> OkButton;

    void SetupHideAction(const Engine::Callback<>& action);

    void Created() override;

    static void Describe(Engine::Fields<MessageWindow>& f);

private:
    void OnOkButtonClick();
};

class NoticeWindow final : public MessageWindow {
public:
    void SetupMessage(std::string_view message, bool useButton);
};

NAMED_ENUM(ErrorWindowType, LoadingError = 0, GameError = 1, PurchasingUnavailable = 2,
           NetworkUnavailable = 3, ServerUnavailable = 4, UserCancelled = 5, LoginError = 6,
           TournamentNoInternet = 7, StarTournamentBlockedByContent = 8, SavingFailed = 9)

class ErrorWindow final : public MessageWindow {
public:
    Engine::Ref<TextWrapper> TitleText;
    Engine::Ref<ButtonWrapper> SupportButton;
    Engine::Ref<Engine::Object> TechIssueImage, NetworkIssueImage;

    // An empty message is replaced by the usual one for this error. Players don't see `devErrorText`.
    void Setup(ErrorWindowType errorType, std::string messageText, std::string_view devErrorText,
               bool useTechSupport, const Engine::Callback<>& hideAction);

    void Created() override;

    static void Describe(Engine::Fields<ErrorWindow>& f);

private:
    void OnAnalyticsButtonClicked();
};

}  // namespace Zadodir
