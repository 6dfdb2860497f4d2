// Base of the records that config files are read into.
//
//     struct SoundConfig final : Config<SoundConfig> {
//         std::vector<SoundInfo> Sounds;
//         static void Describe(Fields<SoundConfig>& f) {
//             f.Element("root");
//             f.List("sound", &SoundConfig::Sounds);
//         }
//     };
#pragma once

#include "framework/serializer/CustomXmlParser.h"

namespace Tarvik {

class IConfig {
public:
    virtual ~IConfig() = default;
    // Reads the record from the element "root" of its file. Can be called on any thread. Returns false if the
    // record can't use the file, for example because the file is for a newer game.
    virtual bool Load(Engine::XmlNode root) = 0;
};

template <class T>
class Config : public IConfig {
public:
    bool Load(Engine::XmlNode root) override {
        return CustomXmlParser::ParseConfig(static_cast<T&>(*this), root);
    }
};

}  // namespace Tarvik
