// Where the game gets its configs: the newest copy that was downloaded, or else the one that ships with it.
#pragma once

#include "engine/core/Service.h"
#include "framework/configs/IConfig.h"

namespace Tarvik {

class IConfigsLoader : public Engine::Service<IConfigsLoader> {
public:
    // Sees the element "root" of a file before its record does, and may change it. The variant can be empty.
    using Preprocessor =
        std::function<bool(Engine::XmlNode root, std::string_view configName, std::string_view variant)>;

    virtual ~IConfigsLoader() = default;

    // Shared with everybody who reads it. Empty when there is no such config.
    template <class T>
    std::shared_ptr<const T> GetLatest(std::string_view variant = {}) {
        return std::dynamic_pointer_cast<const T>(GetLatest(Engine::TypeOf<T>(), variant));
    }
    virtual std::shared_ptr<const IConfig> GetLatest(const Engine::Type& config,
                                                     std::string_view variant) = 0;
    virtual void SetConfigPreprocessor(Preprocessor preprocessor) = 0;  // nullptr: none
};

}  // namespace Tarvik
