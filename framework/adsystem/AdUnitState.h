// An advert made ready for one show: its texts, pictures, clip and link.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/graphics/Sprite.h"

namespace Tarvik {

// A clip that ships with the game. `Still` is shown until the clip's first frame comes.
struct AdVideoClip {
    std::string Path;
    std::shared_ptr<const Engine::Sprite> Still;
};

struct IAdUnitState {
    virtual ~IAdUnitState() = default;

    bool IsTestUnit = false;
    std::string Placement;
    std::string Id;
    std::string Url;
    std::string Type;  // "Image", "Video" or empty
    std::optional<AdVideoClip> VideoClip;
    std::string VideoUrl;  // path of a downloaded clip, or empty
    std::string Version;   // version of the advert config
    std::shared_ptr<const Engine::Sprite> AppIcon;
    std::string AppTitle;
    std::string AppDescription;

    bool HasVideo() const { return VideoClip || !VideoUrl.empty(); }
};

struct InterstitialAdUnitState final : IAdUnitState {
    std::shared_ptr<const Engine::Sprite> Sprite;
};

struct RewardedAdUnitState final : IAdUnitState {};

struct TestModeAdUnitState final : IAdUnitState {
    explicit TestModeAdUnitState(std::string placementName);
};

}  // namespace Tarvik
