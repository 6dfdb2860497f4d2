// Keeps the values that analytics saves, and owns the controllers of the folder `members/`.
#pragma once

#include <memory>

#include "engine/core/OrderedMap.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class BaseAnalyticsSubController;

class AnalyticsControllerState final : public BaseState {
public:
    Engine::OrderedMap<std::string, std::string> SavedKeys;

    static void Describe(Engine::Fields<AnalyticsControllerState>& f);
};

class AnalyticsController final : public StateControllerOf<AnalyticsControllerState, BaseState> {
public:
    static constexpr const char *CountryTierKey = "country_tier", *InstallDateKey = "install_date",
                                *PrevSessionDateKey = "prev_session_date",
                                *CurrentSessionDateKey = "current_session_date",
                                *ForceSetPayerStateKey = "force_set_payer_state";

    explicit AnalyticsController(GameState& owner);
    ~AnalyticsController() override;

    // ---- Values by key
    std::string GetStateKey(const std::string& key) const;
    void SetStateKey(const std::string& key, const std::string& value);
    int32_t GetIntKey(const std::string& key) const;  // -1 if the value is missing or isn't a whole number
    bool GetBoolKey(const std::string& key) const;
    void SetBoolKey(const std::string& key, bool value) { SetStateKey(key, value ? "true" : "false"); }

    // `CurrentSessionDate` is when the player's state was last loaded, and `PrevSessionDate` when it was
    // loaded before that, in ticks.
    std::string PrevSessionDate() const { return GetStateKey(PrevSessionDateKey); }
    std::string CurrentSessionDate() const { return GetStateKey(CurrentSessionDateKey); }
    std::string InstallDate() const { return GetStateKey(InstallDateKey); }

    // ---- Conditions for sending events
    bool IsCutoffEnabled() const;
    bool IsFirstTier() const;  // also true while the player's tier isn't known yet
    bool IsUserPayer() const;
    bool ForceSetPayerState() const { return GetBoolKey(ForceSetPayerStateKey); }

    void Init() override;
    void PostLoad() override;
    void Reset() override;
    void OnAppPause(bool inPause) override;
    void OnAppQuit() override;

private:
    template <class... SubControllers>
    void AddControllers();

    std::vector<std::unique_ptr<BaseAnalyticsSubController>> _controllers;
    bool _isLoading = false;
};

}  // namespace Zadodir
