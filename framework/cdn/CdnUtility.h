// Gives the servers in the order in which they are asked, and joins their addresses with paths of files.
#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "framework/cdn/CdnSettings.h"

namespace Tarvik {

class ICdnUtility {
public:
    virtual ~ICdnUtility() = default;

    virtual std::string GetBaseCdn(int baseCdnIndex) = 0;  // empty for an index beyond the last server
    virtual std::string GetUrlFromCache(const std::string& baseCdn, const std::string& relativeUrl) = 0;

    static std::string GetCustomCdn(int baseCdnIndex, const std::vector<std::string>& cdnArray) {
        bool isThere = baseCdnIndex >= 0 && static_cast<size_t>(baseCdnIndex) < cdnArray.size();
        return isThere ? cdnArray[static_cast<size_t>(baseCdnIndex)] : "";
    }
};

class UrlCache {
public:
    const std::string& GetUrl(const std::string& baseCdn, const std::string& relativeUrl) {
        static const std::string none;
        if (baseCdn.empty() || relativeUrl.empty()) return none;
        std::string& url = _values[baseCdn][relativeUrl];
        if (url.empty()) url = baseCdn + "/" + relativeUrl;
        return url;
    }
    void Clear() { _values.clear(); }

private:
    std::unordered_map<std::string, std::unordered_map<std::string, std::string>> _values;
};

template <class TMode>
class CdnUtility final : public ICdnUtility {
public:
    explicit CdnUtility(CdnSettings<TMode>& settings) : _settings(settings) {}

    std::string GetBaseCdn(int baseCdnIndex) override {
        return GetCustomCdn(baseCdnIndex, _settings.BaseCdns());
    }
    std::string GetUrlFromCache(const std::string& baseCdn, const std::string& relativeUrl) override {
        return _cache.GetUrl(baseCdn, relativeUrl);
    }
    std::string GetUrlAtBaseCdn(int baseCdnIndex, const std::string& relativeUrl) {
        return _cache.GetUrl(GetBaseCdn(baseCdnIndex), relativeUrl);
    }

    void ChangeMode(TMode mode) { Change(&CdnSettings<TMode>::SetCurrentMode, mode); }
    void ChangeBundlesMode(TMode mode) { Change(&CdnSettings<TMode>::SetCurrentBundlesMode, mode); }
    void ChangeConfigsMode(TMode mode) { Change(&CdnSettings<TMode>::SetCurrentConfigsMode, mode); }

private:
    void Change(void (CdnSettings<TMode>::*set)(TMode), TMode mode) {
        (_settings.*set)(mode);
        _cache.Clear();
    }

    CdnSettings<TMode>& _settings;
    UrlCache _cache;
};

}  // namespace Tarvik
