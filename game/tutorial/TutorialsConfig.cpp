/*
 * Binds the fields of the tutorial config to the names they are read by, and turns the text of
 * each level condition into a numeric range.
 */
#include "game/tutorial/TutorialsConfig.h"

#include "engine/core/Text.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using Engine::Fields;

void RequirementTutorialInfo::Describe(Fields<RequirementTutorialInfo>& f) {
    f.Value("name", &RequirementTutorialInfo::Name);
    f.Value("restaurant", &RequirementTutorialInfo::Restaurant);
}

void TutorialInfo::Describe(Fields<TutorialInfo>& f) {
    f.Base<RequirementTutorialInfo>();
    f.Value("scene_type", &TutorialInfo::TutorialSceneType);
    f.Value("level", &TutorialInfo::Level);
    f.Value("machine", &TutorialInfo::Machine);
    f.Value("dish", &TutorialInfo::Dish);
    f.List("requirement", &TutorialInfo::RequirementTutorials);
}

void TutorialsConfig::Describe(Fields<TutorialsConfig>& f) {
    f.Element("root");
    f.Value("enabled", &TutorialsConfig::Enabled);
    f.List("tutorial", &TutorialsConfig::Tutorials).Parent("tutorials");
}

void TutorialInfo::OnAfterParsing() {
    const auto complain = [this](std::string_view what) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::State, "TutorialInfo parse error (tutorial {0}): {1}", Name,
                                      what);
    };
    // Both limits start at -1, no limit, so an empty Level leaves the tutorial open at any level.
    FromLevel = ToLevel = -1;
    if (Level.empty()) return;
    // Without a sign the search gives npos, which min cuts to the text's length. So "7" is parsed
    // whole and becomes 7 to 7, "7+" keeps ToLevel at -1, and "3-9" goes on to the second number.
    const size_t sign = std::min(Level.find_first_of("+-"), Level.size());
    if (!Engine::TryParse(std::string_view(Level).substr(0, sign), FromLevel))
        return FromLevel = -1, complain("cannot parse FromLevel!");
    if (sign == Level.size())
        ToLevel = FromLevel;
    else if (Level[sign] == '-') {
        // A further sign ends the second number: "3-9+" still gives 3 to 9.
        const std::string_view rest = std::string_view(Level).substr(sign + 1);
        if (!Engine::TryParse(rest.substr(0, rest.find_first_of("+-")), ToLevel))
            ToLevel = -1, complain("cannot parse ToLevel!");
    }
}

}  // namespace Zadodir
