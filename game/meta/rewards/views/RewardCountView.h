// The amount of a reward. Each view is for the types of rewards that its template lists, and has its own
// format.
#pragma once

#include "game/core/basics/RewardItemInfo.h"
#include "game/ui/text/AnimatedCounter.h"

namespace Zadodir {

class RewardCountView : public BaseCountView {
public:
    std::vector<RewardItemType> RewardItemTypes;

    // Shows the amount, or hides the view if it is for other types.
    virtual void Setup(const RewardItemInfo& info);
    virtual bool CheckInfo(const RewardItemInfo& info) const;

    bool IsShown() const { return _isShown; }
    void Show() override { SetActive(true); }
    void Hide() override { SetActive(false); }
    void SetActive(bool active) override;

    // The counter that animates the number. Null if there is none, or the amount is shown as a text.
    Engine::Ref<Zadodir::AnimatedCounter> AnimatedCounter();

    static void Describe(Engine::Fields<RewardCountView>& f);

protected:
    void ShowAs(int value, std::string_view text);  // shows the text instead of the number

private:
    bool _isShown = false, _isNumber = true;
    Engine::Ref<Zadodir::AnimatedCounter> _animatedCounter;
};

// Uses the format that fits the reward's type: "x2", "+10", "30m", "New avatar!".
class RewardCountViewFormatted final : public RewardCountView {
public:
    bool ShowWholeBoosterCount = true;  // false: shows the number of booster parts
    bool IsGrouped = false;             // writes money as 7 000

    void Setup(const RewardItemInfo& info) override;

    static void Describe(Engine::Fields<RewardCountViewFormatted>& f);
};

class PrestigeCountView final : public RewardCountView {
public:
    bool CheckInfo(const RewardItemInfo& info) const override;
};

// Shows minutes as "1h 30m", like the timers of endless boosters.
class TimeCountView : public RewardCountView {
public:
    void SetupText(int value) override;
};
class RewardTimeView final : public TimeCountView {};

// Shows whole boosters if the parts make them without a remainder, else the parts.
class BoosterPartCountView final : public RewardCountView {
public:
    void Setup(const RewardItemInfo& info) override;
    void SetupText(int value) override;

private:
    int32_t _partsPerBoost = 1;
    bool _isFullBoost = false;
};

}  // namespace Zadodir
