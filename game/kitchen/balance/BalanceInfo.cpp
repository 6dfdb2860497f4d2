#include "game/kitchen/balance/BalanceInfo.h"

namespace Zadodir {

using Engine::Fields;

void BalanceInfo::Describe(Fields<BalanceInfo>& f) {
    f.Element("balance");
    f.Value("like_threshold", &BalanceInfo::LikeThreshold).Format("5");
    f.Value("serve_wait_restore", &BalanceInfo::ServeWaitRestore).Format("5");
}

void ComboStepInfo::Describe(Fields<ComboStepInfo>& f) {
    f.Element("step");
    f.Value("money", &ComboStepInfo::Money).KeepDefault();
}

void ComboInfo::Describe(Fields<ComboInfo>& f) {
    f.Element("combo");
    f.Value("cooldown", &ComboInfo::Cooldown).Format("cmplx_s");
    f.List("step", &ComboInfo::ComboSteps);
}

}  // namespace Zadodir
