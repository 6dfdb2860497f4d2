// The servers that hold the same files, best one first.
#pragma once

#include <string>

namespace Tarvik {

class ICdnUtility {
public:
    virtual ~ICdnUtility() = default;

    virtual std::string GetBaseCdn(int baseCdnIndex) = 0;  // empty behind the last one
    virtual std::string GetUrlFromCache(const std::string& baseCdn, const std::string& relativeUrl) = 0;
};

}  // namespace Tarvik
