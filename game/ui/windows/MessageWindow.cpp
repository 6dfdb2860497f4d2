#include "game/ui/windows/MessageWindow.h"

#include "framework/events/EventManager.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/account/HelpshiftController.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

// ---- MessageWindow

void MessageWindow::Describe(Engine::Fields<MessageWindow>& f) {
    PARTS(f, MainText, OkButton);
}

void MessageWindow::Created() {
    BaseWindow::Created();
    OkButton->AddListener({this, &MessageWindow::OnOkButtonClick});
}

void MessageWindow::OnOkButtonClick() {
    Controller()->Hide();
}

void MessageWindow::SetupHideAction(const Engine::Callback<>& action) {
    if (action) Controller()->Hidden().Then([action] { action(); });
}

// ---- NoticeWindow

void NoticeWindow::SetupMessage(std::string_view message, bool useButton) {
    MainText->SetupText(message);
    OkButton->Owner().SetActive(useButton);
}

// ---- ErrorWindow

namespace {

enum class Picture { None, Tech, Network };

struct ErrorTexts {
    const char* Title;
    const char* Description;
    Picture Shown;
};

// The texts have the order of ErrorWindowType.
constexpr ErrorTexts AllErrorTexts[] = {
    {"LoadingError", "LoadingErrorDescription", Picture::Tech},
    {"GameError", "GameErrorDescription", Picture::Tech},
    {"PurchasingUnavailable", "PurchasingUnavailableDescription", Picture::Tech},
    {"NetworkUnavailable", "NetworkUnavailableDescription", Picture::Network},
    {"ServerUnavailable", "ServerUnavailableDescription", Picture::Network},
    {"UserCancelled", "UserCancelledDescription", Picture::None},
    {"LoginError", "LoginErrorDescription", Picture::None},
    {"NetworkUnavailable", "TournamentErrorDescription", Picture::Network},
    {"StarTournamentBlockedByContentTitle", "StarTournamentBlockedByContentDescription", Picture::None},
    {"SavingFailed", "SavingFailedDescription", Picture::Tech},
};

std::string Translated(const char* id) {
    return LocaleController::Translate(std::string("Windows.ErrorWindow.") + id);
}

}  // namespace

void ErrorWindow::Describe(Engine::Fields<ErrorWindow>& f) {
    f.Base<MessageWindow>();
    PARTS(f, TitleText, SupportButton, TechIssueImage, NetworkIssueImage);
}

void ErrorWindow::Created() {
    MessageWindow::Created();
    SupportButton->AddListener({this, &ErrorWindow::OnAnalyticsButtonClicked});
}

void ErrorWindow::Setup(ErrorWindowType errorType, std::string messageText, std::string_view devErrorText,
                        bool useTechSupport, const Engine::Callback<>& hideAction) {
    const ErrorTexts& texts = AllErrorTexts[static_cast<int>(errorType)];
    TitleText->SetupText(Translated(texts.Title));
    if (messageText.empty()) messageText = Translated(texts.Description);
    if (!Configs::IsProd() && !devErrorText.empty()) messageText.append("\n").append(devErrorText);
    MainText->SetupText(messageText);

    SetupHideAction(hideAction);
    SupportButton->Owner().SetActive(useTechSupport);
    TechIssueImage->SetActive(texts.Shown == Picture::Tech);
    NetworkIssueImage->SetActive(texts.Shown == Picture::Network);
}

void ErrorWindow::OnAnalyticsButtonClicked() {
    Tarvik::EventManager::Fire(AnalyticsEvent{"support_button"});
    HelpshiftController& support = GameState::Instance().Get<HelpshiftController>();
    if (support.IsActive()) support.ShowFaq();
}

}  // namespace Zadodir
