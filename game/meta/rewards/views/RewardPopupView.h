// A bubble that lists rewards. Showing a bubble hides the others.
#pragma once

#include "engine/core/Math.h"
#include "engine/tween/Tween.h"
#include "game/meta/rewards/views/RewardItemView.h"

namespace Zadodir {

class RewardPopupView final : public Engine::Component {
public:
    // `Layout` is the parent of the rewards; `Holder` is the bubble, which grows with their number.
    Engine::Ref<Engine::Object> Layout, Holder;
    Engine::Ref<RewardItemView> ItemViewFab;
    Engine::Vec2 MinSize{175, 160}, ElementSize{95, 115};
    int32_t MaxColCount = 5;

    bool IsShown() const { return _isShown; }
    bool IsInProgress() const { return _isInProgress; }  // true while the bubble appears or disappears

    void Init(const std::vector<std::shared_ptr<RewardItem>>& items, bool instantShow);
    void Show();
    void Hide();
    void InstantShow();
    void InstantHide();
    static void InstantHideAll();
    void DeInit();

    static void Describe(Engine::Fields<RewardPopupView>& f);

    void Enabled() override;
    void Disabled() override;

private:
    void HideOthers(bool instantly);
    void SetShown(bool isShown);
    void ScaleFrom(float from, float to, void (RewardPopupView::*end)());
    void EndShow() { _isShown = true, _isInProgress = false; }
    void EndHide() { InstantHide(); }

    Engine::OwnedSequence _showHideSequence;
    std::vector<Engine::Ref<RewardItemView>> _spawnedItems;
    bool _isShown = false, _isInProgress = false;
};

}  // namespace Zadodir
