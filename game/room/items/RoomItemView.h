// What draws a thing of the room in its present look. Every view hears of every look and shows what it has for it.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

struct IRoomItemView {
    virtual void SetupVariant(const std::string& variant) = 0;   // draws it at once
    virtual void ShowVariant(const std::string& /*variant*/) {}  // and then lets it arrive
    virtual void HideView() = 0;

protected:
    ~IRoomItemView() = default;
};

// "default_2" is the third free look, "premium_0" the first that is sold. Without a number it is the look of before.
struct VariantName {
    explicit VariantName(const std::string& variant);

    bool IsPremium = false;
    int32_t Index = -1;

    // What a view has for it, out of its two lists.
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
