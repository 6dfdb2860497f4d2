// The bridge to the publisher's services. It comes with the very first scene, begins the game from there, and may be
// absent.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "framework/utils/SingleBehaviour.h"

namespace Zadodir {

class VelkManager : public Tarvik::ImmortalSingleton<VelkManager> {
public:
    bool IsEnterGame = false;  // a room was reached since the game was started
    std::string SceneName;     // that room's restaurant, for the statistics

    std::string LoginId() const;  // empty before the first login
    std::string GetVersion() const { return {}; }
    std::string GetAppId() const { return {}; }
    std::string GetPid() const { return {}; }
    std::string GetLevelCustom() const { return {}; }  // where the player is, for the statistics
    bool GetChannel(std::string_view channel) const { return channel == "common"; }
    bool GetAuthCertifyOpen() const { return false; }  // whether players have to give their real names

    // What the bridge keeps on the device, empty when there is none. With a value: stores that first.
    std::string LoadOrSaveData(const std::string& key, const std::optional<std::string>& value = {}) const;

    // Tells whether it worked, with the publisher's reply.
    using LoginCallback = std::function<void(bool done, const std::string& reply)>;
    void Login(bool isWeChat, const LoginCallback& callback);
    // Fetches the record that the publisher keeps, and calls back either way.
    void GameSystemQuery(const Engine::Callback<>& callback) { callback(); }
    // Empties the record that the publisher keeps under this login.
    void ResetGame(const std::string& /*loginId*/) {}

    using Parameters = std::vector<std::pair<std::string, std::string>>;
    void OnTjCustom(const std::string& /*eventId*/, const Parameters& /*parameters*/ = {}) {}

    void CheckGm() {}  // whether testers get their panel
    void SetShowIdAndVersion() {}
    void OpenUserAgreementByWeb() {}
    void OpenPrivacy() {}

    void CheckDescription() override {}
    void AfterLevelStarted() override {}
    void Started() override;

private:
    static Engine::Task AutoSaveData();
};

}  // namespace Zadodir
