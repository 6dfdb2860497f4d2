// Marks a button behind which something waits. At most two marks of a HUD are red; the others are quiet dots.
//
//     Attention : Attention  call=Gift anchor=top-right at=24,18
#pragma once

#include "engine/data/Enum.h"
#include "engine/object/Component.h"

namespace Zadodir {

// The most important first.
NAMED_ENUM(AttentionCall, Gift, Repair, Upgrade, None)

class AttentionMark final : public Engine::Component {
public:
    AttentionCall Call = AttentionCall::None;
    Engine::Ref<Engine::Object> Loud, Quiet;

    void Show(bool isShown, AttentionCall call);
    bool IsLoud() const { return Loud->IsActive(); }

    static void Describe(Engine::Fields<AttentionMark>& f);

    void Enabled() override { ChooseLoud(); }
    void Disabled() override { ChooseLoud(); }

private:
    static constexpr size_t MostLoud = 2;

    void ChooseLoud();
    void SetLoud(bool isLoud);
};

}  // namespace Zadodir
