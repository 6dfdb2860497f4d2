// Exceptions about bundles and their downloads.
#pragma once

#include "framework/bundles/DiskSpace.h"
#include "framework/utils/WrapperException.h"

namespace Engine {
// A declaration is enough here, since the header only passes a pointer; the constructor that reads
// the request is in the .cpp file.
class BundleDownload;
}

namespace Tarvik {

class WebResponse;

// LoadAssetAsync throws this also when an asset of that name exists but isn't of the wanted type,
// or when its template has no such component on the root.
struct AssetNotFoundException final : WrapperException {
    AssetNotFoundException(const std::string& bundleName, const std::string& assetName)
        : WrapperException("Asset '" + assetName + "' not found in asset bundle '" + bundleName + "'.") {}
};

struct BundleNotFoundException final : WrapperException {
    explicit BundleNotFoundException(const std::string& bundleName)
        : WrapperException("Bundle not found: '" + bundleName + "'.") {}
};

// `request` may be null; the message then has "null" in place of the details.
struct BundleRequestException final : WrapperException {
    BundleRequestException(const std::string& baseUrl, const std::string& relativeUrl,
                           const std::string& bundleName, const Engine::BundleDownload* request);
};

struct BundleSizeNotFoundException final : WrapperException {
    explicit BundleSizeNotFoundException(const std::string& bundleName)
        : WrapperException("Bundle size not found: '" + bundleName + "'.") {}
};

// One type covers both a missing and a wrong size, so a handler can't tell the two apart.
struct BundleTagSizeNotFoundException final : WrapperException {
    explicit BundleTagSizeNotFoundException(const std::string& tag)
        : WrapperException("Tag size not found or incorrect: '" + tag + "'.") {}
};

struct BundleUnknownStreamingAssetsException final : WrapperException {
    explicit BundleUnknownStreamingAssetsException(const std::string& bundleName)
        : WrapperException("Bundle '" + bundleName + "' unknown streaming assets error.") {}
};

struct BundlesInfoNotFoundException final : WrapperException {
    explicit BundlesInfoNotFoundException(const std::string& url)
        : WrapperException("Downloading bundles not found: '" + url + "'.") {}
};

// The cause is handed on as the inner exception; the text itself says nothing about it.
struct BundlesInfoSaveException final : WrapperException {
    explicit BundlesInfoSaveException(std::exception_ptr inner)
        : WrapperException("Save bundles xml error", std::move(inner)) {}
};

struct BundlesInfoXmlException final : WrapperException {
    explicit BundlesInfoXmlException(const WebResponse& response);
};

// BatchBundlesLoader::Download rejects with this when the bundles that have no version at all on
// the device don't fit.
struct CheckDiskSpaceException final : WrapperException {
    explicit CheckDiskSpaceException(const CheckDiskSpaceResult& result)
        : WrapperException("Not enough disk space: " + result.ToString()), Result(result) {}

    // Kept beside the text, so that a handler can use the result without parsing the message.
    CheckDiskSpaceResult Result;
};

// BatchBundlesLoader::Download rejects with this until the running batch ends or Release is
// called.
struct DownloadAlreadyStartedException final : WrapperException {
    DownloadAlreadyStartedException() : WrapperException("Download already started!") {}
};

}  // namespace Tarvik
