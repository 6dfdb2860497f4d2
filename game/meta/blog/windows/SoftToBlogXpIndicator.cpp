#include "game/meta/blog/windows/SoftToBlogXpIndicator.h"

#include "game/core/basics/TweenHelper.h"
#include "game/ui/text/AnimatedCounter.h"

namespace Zadodir {

void SoftToBlogXpIndicator::Describe(Engine::Fields<SoftToBlogXpIndicator>& f) {
    f.Base<FlyingRewardTarget>();
    f.Value("Coins", &SoftToBlogXpIndicator::CoinsCountText).Required();
    f.Value("BlogXp", &SoftToBlogXpIndicator::BlogXpCountText).Required();
}

bool SoftToBlogXpIndicator::IsPlaying() const {
    return _sequence.IsPlaying() || CoinsCountText->IsPlaying() || BlogXpCountText->IsPlaying();
}

static void Prepare(AnimatedCounter& counter, int32_t from, int32_t to) {
    counter.SetupStartCount(from);
    counter.SetupEndCount(to);
}

void SoftToBlogXpIndicator::Init(int32_t spendSoft, int32_t addBlogXp) {
    _sequence.Kill();
    _spendSoft = spendSoft;
    _addBlogXp = addBlogXp;
    BlogXpCountText->CountFormat = BaseCountView::PlusCountFormat;
    Prepare(*CoinsCountText, 0, spendSoft);
    Prepare(*BlogXpCountText, 0, addBlogXp);
    Init();
}

void SoftToBlogXpIndicator::StartAnimation() {
    constexpr float CountTime = 1, Rest = 1;
    CoinsCountText->StartAnimation(CountTime);
    _sequence = TweenHelper::CreateSequence(this)
                    .Wait(CountTime + Rest)
                    .Call({this, &SoftToBlogXpIndicator::Convert});
}

void SoftToBlogXpIndicator::Convert() {
    Prepare(*CoinsCountText, _spendSoft, 0);
    CoinsCountText->StartAnimation(1);
    BlogXpCountText->StartAnimation(1);
}

void SoftToBlogXpIndicator::ForceCompleteAnimations() {
    _sequence.Kill();
    CoinsCountText->ForceCompleteAnimation();
    Prepare(*CoinsCountText, 0, 0);
    BlogXpCountText->StartAnimation(0);
    BlogXpCountText->ForceCompleteAnimation();
}

}  // namespace Zadodir
