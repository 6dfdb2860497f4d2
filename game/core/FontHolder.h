// The fonts that stand in where the main one lacks letters, and which of them each language needs first.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Component.h"

namespace Engine {
class Font;
enum class SystemLanguage;
}  // namespace Engine

namespace Zadodir {

class FontHolder : public Engine::Component {
public:
    std::vector<std::shared_ptr<const Engine::Font>> Fonts;
    std::map<Engine::SystemLanguage, std::string> FontAssetNames;

    static Engine::Ref<FontHolder> Instance() { return nullptr; }
};

}  // namespace Zadodir
