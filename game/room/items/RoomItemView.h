// Bases of the components that draw or animate an item of the room.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

struct IRoomItemView {
    virtual void SetupVariant(const std::string& variant) = 0;
    // Animates the variant's appearance, after `SetupVariant`.
    virtual void ShowVariant(const std::string& /*variant*/) {}
    virtual void HideView() = 0;

protected:
    ~IRoomItemView() = default;
};

// The name of a look: "default_2" is the third free one, "premium_0" the first that is sold.
struct VariantName {
    explicit VariantName(const std::string& variant);

    bool IsPremium = false;
    int32_t Index = -1;

    // The entry for this variant in a view's lists; null if there is none.
    template <class T>
    const T* In(const std::vector<T>& defaults, const std::vector<T>& premiums) const {
        const std::vector<T>& list = IsPremium ? premiums : defaults;
        return Index >= 0 && Index < static_cast<int32_t>(list.size()) ? &list[Index] : nullptr;
    }
};

template <class T>
class RoomItemViewBase : public Engine::Component, public IRoomItemView {
public:
    Engine::Ref<T> ViewComponent;

    static void Describe(Engine::Fields<RoomItemViewBase>& f) {
        f.Value("view", &RoomItemViewBase::ViewComponent).Required();
    }
};

}  // namespace Zadodir
