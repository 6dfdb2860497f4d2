#include "game/kitchen/views/Knickknack.h"

#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/places/TapListener.h"
#include "game/ui/widgets/Effects.h"

namespace Zadodir {

void Knickknack::Describe(Engine::Fields<Knickknack>& f) {
    f.Value("sound", &Knickknack::Sound).Required();
}

void Knickknack::Started() {
    Get<TapListener>()->OnTap.Subscribe(this, &Knickknack::OnTap);
}

void Knickknack::OnTap() {
    SoundHelper::PlaySound(Sound);
    Get<ItemPunchEffect>()->Play();
}

}  // namespace Zadodir
