#include "game/meta/vanity/PlayerAppearance.h"

#include "engine/ui/Image.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

static Engine::Ref<CustomizationManager> Looks() {
    return GameState::TryGetManager<CustomizationManager>();
}

// ---- One item ----------------------------------------------------------------------------------------

void VanityItemView::Describe(Engine::Fields<VanityItemView>& f) {
    f.Value("Image", &VanityItemView::Image).Required();
    f.Value("default_sprite", &VanityItemView::DefaultSprite);
}

void VanityItemView::Setup(const VanityItemId& item) {
    Item = item;
    SetupView();
}

void VanityItemView::SetupImage(const std::shared_ptr<const Engine::Sprite>& sprite) {
    Image->SetSprite(sprite ? sprite : DefaultSprite);
}

void VanityItemView::ShowWhenLoaded(const Engine::Promise<std::shared_ptr<const Engine::Sprite>>& sprite) {
    Engine::Ref<VanityItemView> self = this;
    sprite.Then([self, item = Item](const std::shared_ptr<const Engine::Sprite>& loaded) {
        if (self && self->Item == item) self->SetupImage(loaded);
    });
}

// Of others than these there is no picture in the game.
void AvatarView::SetupView() {
    if (Item.Type != VanityItemAppearanceType::Default) return SetupDefaultImage();
    if (Engine::Ref<CustomizationManager> looks = Looks()) ShowWhenLoaded(looks->GetImageAvatar(Item.Name));
}

void AvatarFrameView::SetupView() {
    if (Engine::Ref<CustomizationManager> looks = Looks()) ShowWhenLoaded(looks->GetAvatarFrame(Item.Name));
}

// ---- Both --------------------------------------------------------------------------------------------

void PlayerAppearance::Describe(Engine::Fields<PlayerAppearance>& f) {
    f.Value("Avatar", &PlayerAppearance::Avatar).Required();
    f.Value("Frame", &PlayerAppearance::Frame).Required();
}

void PlayerAppearance::SetupForPlayer() {
    if (Engine::Ref<CustomizationManager> looks = Looks()) Setup(looks->PlayerAvatar(), looks->PlayerFrame());
}

void PlayerAppearance::Setup(const VanityItemId& customAvatarId, const VanityItemId& customFrameId) {
    Avatar->Setup(customAvatarId == VanityItemId::Empty ? VanityItemId::DefaultAvatar : customAvatarId);
    Frame->Setup(customFrameId == VanityItemId::Empty ? VanityItemId::DefaultFrame : customFrameId);
}

// ---- One to be won -----------------------------------------------------------------------------------

void VanityItemPreview::Describe(Engine::Fields<VanityItemPreview>& f) {
    f.Value("AvatarView", &VanityItemPreview::AvatarView).Required();
    f.Value("FrameView", &VanityItemPreview::FrameView).Required();
    f.Value("CounterText", &VanityItemPreview::CounterText).Required();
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
