// How much of a reward there is. Each view shows the kinds of rewards that its file lists, in its own form.
#pragma once

#include "game/core/basics/RewardItemInfo.h"
#include "game/ui/text/AnimatedCounter.h"

namespace Zadodir {

class RewardCountView : public BaseCountView {
public:
    std::vector<RewardItemType> RewardItemTypes;

    virtual void Setup(const RewardItemInfo& info);  // shows it, or hides when it is of another kind
    virtual bool CheckInfo(const RewardItemInfo& info) const;

    bool IsShown() const { return _isShown; }
    void Show() override { SetActive(true); }
    void Hide() override { SetActive(false); }
    void SetActive(bool active) override;

    // Counts up to what is shown, if there is one and this is a plain number.
    Engine::Ref<Zadodir::AnimatedCounter> AnimatedCounter();

    static void Describe(Engine::Fields<RewardCountView>& f);

protected:
    void ShowAs(int value, std::string_view text);  // instead of the number

private:
    bool _isShown = false, _isNumber = true;
    Engine::Ref<Zadodir::AnimatedCounter> _animatedCounter;
};

// In the form that fits each kind: "x2", "+10", "30m", "New avatar!".
class RewardCountViewFormatted final : public RewardCountView {
public:
    bool ShowWholeBoosterCount = true;  // otherwise their parts
    bool IsGrouped = false;             // money is written as 7 000

    void Setup(const RewardItemInfo& info) override;

    static void Describe(Engine::Fields<RewardCountViewFormatted>& f);
};

class PrestigeCountView final : public RewardCountView {
public:
    bool CheckInfo(const RewardItemInfo& info) const override;
};

// Minutes as "1h 30m", like the timers of endless boosters.
class TimeCountView : public RewardCountView {
public:
    void SetupText(int value) override;
};
class RewardTimeView final : public TimeCountView {};

// Whole boosters where there are no parts left over, parts otherwise.
class BoosterPartCountView final : public RewardCountView {
public:
    void Setup(const RewardItemInfo& info) override;
    void SetupText(int value) override;

private:
    int32_t _partsPerBoost = 1;
    bool _isFullBoost = false;
};

}  // namespace Zadodir
