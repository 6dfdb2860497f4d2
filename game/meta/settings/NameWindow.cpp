#include "game/meta/settings/NameWindow.h"

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "engine/ui/ListView.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/meta/vanity/windows/VanityItemsSubWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

using Engine::Ref;

void NameWindow::Describe(Engine::Fields<NameWindow>& f) {
    PARTS(f, NameInput, OkButton, AvatarsButton, RandomizeButton, LoadingAnim, LeftArrow, RightArrow,
          AvatarScroll, Avatars);
    f.Value("CloseButton", &NameWindow::CloseButton);
}

void NameWindow::ShowWindow(const Engine::Callback<>& hideAction, bool showHideButton) {
    OkButton->RemoveAllAndAddListener({this, &NameWindow::OnOk});
    AvatarsButton->RemoveAllAndAddListener({this, &NameWindow::OnAvatars});
    RandomizeButton->RemoveAllAndAddListener({this, &NameWindow::OnRandomize});
    LoadingAnim->SetActive(false);
    SetupName();
    Controller()->Show();

    _hideAction = hideAction;
    _showWindowAfterHiding = true;
    Controller()->Hidden().Then([self = Ref<NameWindow>(this)] {
        if (self && self->_showWindowAfterHiding && self->_hideAction) self->_hideAction();
    });
    SetupAvatars();
    _showHideButton = showHideButton;
    Controller()->BackgroundHide = showHideButton;
    Zadodir::SetActive(CloseButton, showHideButton);
}

void NameWindow::DeInit() {
    _isChecking = false;
}

// ---- The name ----------------------------------------------------------------------------------------

void NameWindow::SetupName() {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    if (looks) looks->SetNameWindowAsViewed();
    NameInput->SetText(looks ? looks->PlayerName() : "");
    _rawName = looks ? looks->GetCurrentNameRaw() : "";
    NameInput->Started.RemoveAll();
    NameInput->Started.Add({this, &NameWindow::OnEditStarted});
    NameInput->Ended.RemoveAll();
    NameInput->Ended.Add({this, &NameWindow::OnEditEnded});
    _nameTouched = false;
}

void NameWindow::OnEditStarted() {
    NameInput->SetText("");
    _nameTouched = true;
}

void NameWindow::OnEditEnded() {
    if (!NameInput->GetText().empty()) return;
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    NameInput->SetText(looks ? looks->PlayerName() : "");
    _rawName = looks ? looks->GetCurrentNameRaw() : "";
    _nameTouched = false;
}

void NameWindow::OnRandomize() {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    if (!looks) return;
    _rawName = looks->GetNewGeneratedName();
    NameInput->SetText(looks->NameCodeToLocString(_rawName));
    _nameTouched = false;
}

// ---- The face ----------------------------------------------------------------------------------------

void NameWindow::SetupAvatars() {
    static constexpr int32_t MostUnlocked = 8, LockedOnes = 2;
    static constexpr size_t Few = 4;
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    if (!looks) return;
    _avatars.clear();
    _currentAvatarId = looks->PlayerAvatar();

    bool hasCurrent = _currentAvatarId.Type == VanityItemAppearanceType::FbPhoto;
    for (const auto& avatar : looks->GetUnlockedAvatarsInfo(MostUnlocked)) {
        hasCurrent |= avatar->Name == _currentAvatarId.Name;
        _avatars.push_back(avatar->VanityItemId());
    }
    if (!hasCurrent) _avatars.push_back(_currentAvatarId);
    if (_avatars.size() < Few)
        for (const auto& avatar : looks->GetLockedAvatars(LockedOnes))
            _avatars.push_back(avatar->VanityItemId());

    std::stable_partition(_avatars.begin(), _avatars.end(),
                          [&](const auto& avatar) { return avatar == _currentAvatarId; });
    Avatars->Show(static_cast<int>(_avatars.size()), this, &NameWindow::ShowAvatar);
    Run([](Ref<Engine::ScrollView> scroll) -> Engine::Task {
        co_await Engine::EndOfFrame();
        scroll->SetNormalizedPosition({0, 0});
    }(AvatarScroll));
}

void NameWindow::ShowAvatar(VanitySelectableItem& face, int index) {
    const VanityItemId& avatar = _avatars[static_cast<size_t>(index)];
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    const bool isCurrent = avatar == _currentAvatarId;
    const bool isUnlocked = looks->IsItemUnlocked(avatar);
    const bool isNew = isUnlocked && !looks->IsItemViewed(avatar);
    face.Setup(avatar,
               {.Picked = isCurrent,
                .IsNew = isNew,
                .Selected = isCurrent,
                .Locked = !isUnlocked,
                .Enabled = isUnlocked},
               {this, &NameWindow::SelectAvatar});
    if (isNew) looks->SetItemAsViewed(avatar);
}

void NameWindow::SelectAvatar(const VanityItemId& avatar) {
    _currentAvatarId = avatar;
    for (const Ref<VanitySelectableItem>& face : Avatars->Rows<VanitySelectableItem>())
        face->SetSelected(face->Item() == avatar);
}

void NameWindow::LateStep() {
    const float viewport = AvatarScroll->Viewport()->LocalRect().Width;
    const float position = AvatarScroll->NormalizedPosition().X;
    const bool isLonger = viewport < Avatars->Owner().LocalRect().Width * 0.95f;
    RightArrow->SetActive(isLonger && position < 0.95f);
    LeftArrow->SetActive(isLonger && position > 0.1f);
}

// ---- Other windows -----------------------------------------------------------------------------------

Engine::Callback<> NameWindow::Reopening() const {
    return [action = _hideAction, hasButton = _showHideButton] {
        CommonWindowsHelper::TryShowNameWindow(hasButton, action);
    };
}

void NameWindow::MakeWay() {
    _showWindowAfterHiding = false;
    Controller()->Hide();
}

void NameWindow::ShowNotice(std::string_view textId) {
    const Engine::Callback<> reopen = Reopening();
    MakeWay();
    CommonWindowsHelper::TryShowNoticeWindow(LocaleController::Translate(textId), true, reopen);
}

void NameWindow::OnAvatars() {
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    if (!looks) return;
    const Engine::Callback<> reopen = Reopening();
    MakeWay();
    looks->ShowVanityItemsWindow(reopen);
}

// ---- Done --------------------------------------------------------------------------------------------

// The length in UTF-16 units, without white space at the ends.
static size_t LengthOf(std::string_view name) {
    size_t length = 0;
    for (char32_t c : Engine::ToChars(Engine::Trim(name))) length += c > 0xffff ? 2 : 1;
    return length;
}

void NameWindow::OnOk() {
    static constexpr size_t ShortestName = 3;
    const Ref<CustomizationManager> looks = CustomizationManager::Instance();
    if (!looks) return Controller()->Hide();
    looks->SetNewPlayerItem(_currentAvatarId);
    if (!_nameTouched) {
        looks->SetNewPlayerNameInstant(_rawName);
        return Controller()->Hide();
    }
    const std::string name = NameInput->GetText();
    if (LengthOf(name) < ShortestName) return ShowNotice("Windows.NameWindow.ShortName");
    if (!Engine::Device::Current().IsOnline()) {
        MakeWay();
        return CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::NetworkUnavailable, "", "", false,
                                                    _hideAction);
    }
    _isChecking = true;
    LoadingAnim->SetActive(true);
    looks->SetNewPlayerName(name, [self = Ref<NameWindow>(this)](const std::string&, bool passed) {
        if (self) self->OnChecked(passed);
    });
}

void NameWindow::OnChecked(bool passed) {
    if (!std::exchange(_isChecking, false)) return;  // the window has closed meanwhile
    LoadingAnim->SetActive(false);
    if (passed)
        Controller()->Hide();
    else
        ShowNotice("Windows.NameWindow.Error");
}

}  // namespace Zadodir
