#include "game/publisher/AuthCertifyWindow.h"

#include "engine/ui/TextField.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

static constexpr const char* CertifiedKey = "AuthCerifyWindow";

static void Tell(const char* event) {
    if (const Ref<VelkManager> publisher = VelkManager::Instance()) publisher->OnTjCustom(event, {{"", ""}});
}

void AuthCertifyWindow::Describe(Engine::Fields<AuthCertifyWindow>& f) {
    PARTS(f, RewardPanel, RegeditButton, AuthCertifyPanel, NameInputField, IdInputField, AuthCertifyButton,
          CloseButton, ErrorPanel, ErrorText, ErrorCloseButton);
}

bool AuthCertifyWindow::IsDue() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    return publisher && !publisher->GetChannel("common") && publisher->GetAuthCertifyOpen() &&
           publisher->LoadOrSaveData(CertifiedKey).empty();
}

void AuthCertifyWindow::Init() {
    RewardPanel->SetActive(true);
    AuthCertifyPanel->SetActive(false);
    ErrorPanel->SetActive(false);
    Controller()->SetCanBeHiddenByPlayer(false);  // takes the cross's listener away
    RegeditButton->RemoveAllAndAddListener({this, &AuthCertifyWindow::ShowForm});
    CloseButton->RemoveAllAndAddListener({this, [] { CloseFun(); }});
    AuthCertifyButton->RemoveAllAndAddListener({this, &AuthCertifyWindow::AuthCertifyFun});
    ErrorCloseButton->RemoveAllAndAddListener({this, &AuthCertifyWindow::ShowForm});
    // Both appear under the finger that has pressed another button.
    for (const Ref<ButtonWrapper>& button : {AuthCertifyButton, ErrorCloseButton})
        button->Owner().GetOrAdd<TapGuard>()->GuardsAnything = true;
    Tell("app_realname_pop");
}

void AuthCertifyWindow::DeInit() {
    ++_attempt;
    _isAsking = false;
    NameInputField->SetText("");
    IdInputField->SetText("");
    for (const Ref<ButtonWrapper>& button : {RegeditButton, CloseButton, AuthCertifyButton})
        button->RemoveAllListeners();
}

void AuthCertifyWindow::ShowForm() {
    RewardPanel->SetActive(false);
    ErrorPanel->SetActive(false);
    AuthCertifyPanel->SetActive(true);
}

void AuthCertifyWindow::ShowError(std::string_view textId) {
    ErrorPanel->SetActive(true);
    AuthCertifyPanel->SetActive(false);
    ErrorText->SetupText(LocaleController::Translate(textId));
}

void AuthCertifyWindow::AuthCertifyFun() {
    static constexpr float LongestSilence = 20;
    const Ref<VelkManager> publisher = VelkManager::Instance();
    if (_isAsking || !publisher) return;
    const std::string name = NameInputField->GetText(), cardId = IdInputField->GetText();
    if (name.empty() || cardId.empty()) return ShowError("Windows.AuthCertifyWindow.Incomplete");
    _isAsking = true;
    const int attempt = ++_attempt;
    const Ref<AuthCertifyWindow> self = this;
    publisher->AuthCertify(name, cardId, [self, attempt](int32_t result, const std::string&, int32_t) {
        if (self) self->OnAnswered(attempt, result);
    });
    publisher->StartDelayedCall({this, [this, attempt] { OnAnswered(attempt, -1); }}, LongestSilence, true);
}

// A late success still counts; a late failure is ignored.
void AuthCertifyWindow::OnAnswered(int attempt, int32_t result) {
    if (result == 0) return OnCertified();
    if (attempt != _attempt || !std::exchange(_isAsking, false)) return;
    ShowError("Windows.AuthCertifyWindow.Failed");
    Tell("app_realname_auth_fail");
}

void AuthCertifyWindow::OnCertified() {
    const Ref<VelkManager> publisher = VelkManager::Instance();
    if (!publisher->LoadOrSaveData(CertifiedKey).empty()) return;
    {
        const UnsaveGroup step;
        publisher->LoadOrSaveData(CertifiedKey, "1");
        if (const Ref<CurrencyManager> wallet = CurrencyManager::Instance()) {
            wallet->AddCurrency(CurrencyType::Hard, 5, "other");
            wallet->AddCurrency(CurrencyType::Soft, 200, "other");
        }
    }
    Controller()->HideWhenSeen();
    Tell("app_realname_auth_succ");
}

void AuthCertifyWindow::CloseFun() {
    Tell("app_realname_close");
    Services::Publisher::Current().ExitGame();
}

}  // namespace Zadodir
