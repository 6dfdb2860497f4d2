// The texts of one language. Elements can be nested freely in the file, and only their attributes `name` and `text`
// count: the names, joined with points, are a text's id.
//
//     <root> <common name="Common"> <hours name="TimeHours" text="h"/> </common> </root>      "Common.TimeHours"
#pragma once

#include <map>
#include <string>

#include "framework/configs/IConfig.h"

namespace Zadodir {

struct LocaleConfig final : Tarvik::IConfig {
    std::map<std::string, std::string, std::less<>> Translations;

    bool Load(Engine::XmlNode root) override;

private:
    void LoadTransText(Engine::XmlNode node, const std::string& prefix);
};

}  // namespace Zadodir
