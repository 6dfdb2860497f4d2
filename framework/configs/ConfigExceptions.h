// Exceptions about configs, from the download to the record.
#pragma once

#include "framework/utils/WrapperException.h"

namespace Tarvik {

class ConfigPackDownloadException final : public WrapperException {
public:
    ConfigPackDownloadException(const std::string& pack, std::exception_ptr inner)
        : WrapperException("Failed to download config pack: '" + pack + "'", std::move(inner)) {}
};

class ConfigPackProcessException final : public WrapperException {
public:
    ConfigPackProcessException(const std::string& pack, std::exception_ptr inner)
        : WrapperException("Failed to process config pack: '" + pack + "'", std::move(inner)) {}
};

class ConfigParseException final : public WrapperException {
public:
    explicit ConfigParseException(const std::string& configName, std::exception_ptr inner = nullptr)
        : WrapperException("Failed to parse config: '" + configName + "'", std::move(inner)) {}
};

class ConfigValidateException final : public WrapperException {
public:
    ConfigValidateException(const std::string& fileName, std::exception_ptr inner)
        : WrapperException("Failed to validate config: '" + fileName + "'", std::move(inner)) {}
};

}  // namespace Tarvik
