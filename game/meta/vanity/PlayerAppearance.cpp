#include "game/meta/vanity/PlayerAppearance.h"

#include "engine/ui/Image.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

// ---- One item ----------------------------------------------------------------------------------------

void VanityItemView::Describe(Engine::Fields<VanityItemView>& f) {
    PARTS(f, Image);
    f.Value("default_sprite", &VanityItemView::DefaultSprite);
}

void VanityItemView::Setup(const VanityItemId& item) {
    Item = item;
    SetupView();
}

// The game only has pictures of `Default` avatars.
void AvatarView::SetupView() {
    if (Item.Type != VanityItemAppearanceType::Default) return Image->SetSprite(DefaultSprite);
    if (Engine::Ref<CustomizationManager> looks = CustomizationManager::Instance())
        Image->ShowWhenLoaded(looks->GetImageAvatar(Item.Name), DefaultSprite);
}

void AvatarFrameView::SetupView() {
    if (Engine::Ref<CustomizationManager> looks = CustomizationManager::Instance())
        Image->ShowWhenLoaded(looks->GetAvatarFrame(Item.Name), DefaultSprite);
}

// ---- Avatar and frame --------------------------------------------------------------------------------

void PlayerAppearance::Describe(Engine::Fields<PlayerAppearance>& f) {
    PARTS(f, Avatar, Frame);
}

void PlayerAppearance::SetupForPlayer() {
    if (Engine::Ref<CustomizationManager> looks = CustomizationManager::Instance())
        Setup(looks->PlayerAvatar(), looks->PlayerFrame());
}

void PlayerAppearance::Setup(const VanityItemId& customAvatarId, const VanityItemId& customFrameId) {
    Avatar->Setup(customAvatarId == VanityItemId::Empty ? VanityItemId::DefaultAvatar : customAvatarId);
    Frame->Setup(customFrameId == VanityItemId::Empty ? VanityItemId::DefaultFrame : customFrameId);
}

// ---- VanityItemPreview -------------------------------------------------------------------------------

void VanityItemPreview::Describe(Engine::Fields<VanityItemPreview>& f) {
    PARTS(f, AvatarView, FrameView, CounterText);
}

void VanityItemPreview::Setup(bool isAvatar, const VanityItemId& id) {
    SetActive(AvatarView, isAvatar);
    SetActive(FrameView, !isAvatar);
    VanityItemView& shown =
        isAvatar ? static_cast<VanityItemView&>(*AvatarView) : static_cast<VanityItemView&>(*FrameView);
    shown.Setup(id);
    CounterText->SetupText(
        LocaleController::Translate(std::string("Windows.Events.StarTournamentStartWindow.") +
                                    (isAvatar ? "Avatar" : "Frame") + "Reward"));
}

}  // namespace Zadodir
