// The config of all tutorials, with the conditions for each.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/tutorial/TutorialTypes.h"

namespace Zadodir {

struct RequirementTutorialInfo {
    std::string Name;
    std::string Restaurant;  // the restaurant's name, or "Common" for all restaurants

    static void Describe(Engine::Fields<RequirementTutorialInfo>& f);
};

struct TutorialInfo : RequirementTutorialInfo {
    Zadodir::TutorialSceneType TutorialSceneType = Zadodir::TutorialSceneType::All;
    std::vector<RequirementTutorialInfo> RequirementTutorials;
    std::string Level;                     // "7", "7+" or "3-9", counted from 0
    std::string Machine, Dish;             // of a tutorial without a handler of its own
    int32_t FromLevel = -1, ToLevel = -1;  // the range parsed from Level; -1: no limit

    static void Describe(Engine::Fields<TutorialInfo>& f);
    void OnAfterParsing();
};

struct TutorialsConfig final : Tarvik::Config<TutorialsConfig> {
    bool Enabled = true;
    std::vector<TutorialInfo> Tutorials;

    static void Describe(Engine::Fields<TutorialsConfig>& f);
};

}  // namespace Zadodir
