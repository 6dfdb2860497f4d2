// Names the owner of a sound, so that the sound can be stopped. An owner with several sounds at a time gives each
// a name:
//
//     SoundHelper::PlayInPool(SoundId("Sizzle"), {this, "pan"}, true);
#pragma once

#include <string>

#include "engine/core/Referable.h"

namespace Zadodir {

struct SoundKey {
    Engine::Ref<Engine::Referable> Owner;
    std::string Name;

    SoundKey() = default;
    template <class T>
    requires std::is_convertible_v<const T&, Engine::Ref<Engine::Referable>> SoundKey(const T& owner,
                                                                                      std::string name = {})
        : Owner(owner), Name(std::move(name)) {}

    // Compares identities, which still works while the owner is being destroyed.
    bool operator==(const SoundKey& o) const {
        return Owner.Identity() == o.Owner.Identity() && Name == o.Name;
    }
};

}  // namespace Zadodir
