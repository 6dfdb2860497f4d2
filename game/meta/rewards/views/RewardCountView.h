// Shows the amount of a reward in a form that suits the reward's type, such as "x2" or "1h 30m".
#pragma once

#include "game/core/basics/RewardItemInfo.h"
#include "game/ui/text/AnimatedCounter.h"

namespace Zadodir {

class RewardCountView : public BaseCountView {
public:
    std::vector<RewardItemType> RewardItemTypes;

    // Shows the amount if `CheckInfo` accepts the reward; otherwise hides the view.
    virtual void Setup(const RewardItemInfo& info);
    virtual bool CheckInfo(const RewardItemInfo& info) const;

    bool IsShown() const { return _isShown; }
    void Show() override { SetActive(true); }
    void Hide() override { SetActive(false); }
    void SetActive(bool active) override;

    // Null if the object has no `AnimatedCounter`, or if the amount is shown as a text such as "30m".
    Engine::Ref<Zadodir::AnimatedCounter> AnimatedCounter();

    static void Describe(Engine::Fields<RewardCountView>& f);

protected:
    void ShowAs(int value, std::string_view text);

private:
    bool _isShown = false, _isNumber = true;
    Engine::Ref<Zadodir::AnimatedCounter> _animatedCounter;
};

// Uses the format that fits the reward's type: "x2", "+10", "30m", "New face!".
class RewardCountViewFormatted final : public RewardCountView {
public:
    bool ShowWholeBoosterCount = true;  // false: always shows the number of booster parts
    bool IsGrouped = false;             // true: writes amounts of a currency as 7 000

    void Setup(const RewardItemInfo& info) override;

    static void Describe(Engine::Fields<RewardCountViewFormatted>& f);
};

class PrestigeCountView final : public RewardCountView {
public:
    bool CheckInfo(const RewardItemInfo& info) const override;
};

// Shows minutes as "1h 30m".
class TimeCountView : public RewardCountView {
public:
    void SetupText(int value) override;
};
class RewardTimeView final : public TimeCountView {};

// Shows the number of whole boosters, or of booster parts if they don't make up whole boosters.
class BoosterPartCountView final : public RewardCountView {
public:
    void Setup(const RewardItemInfo& info) override;
    void SetupText(int value) override;

private:
    int32_t _partsPerBoost = 1;
    bool _isFullBoost = false;
};

}  // namespace Zadodir
