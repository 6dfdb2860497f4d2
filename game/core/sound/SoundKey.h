// Whose sound it is, so that it can be stopped. Who has several at a time gives each a name:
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

    // An owner is known by who it is, also while it is being destroyed.
    bool operator==(const SoundKey& o) const {
        return Owner.Identity() == o.Owner.Identity() && Name == o.Name;
    }
};

}  // namespace Zadodir
