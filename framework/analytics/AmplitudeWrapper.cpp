#include "framework/analytics/AmplitudeWrapper.h"

#include "framework/analytics/DesktopAmplitudePlatformWrapper.h"

namespace Tarvik {

static constexpr const char* LowTierPrefix = "NT_";

bool AmplitudeFilter::CanLogEvent(const std::string& eventName) const {
    if (eventName.empty()) return false;
    return !_settings.IsCutoffEnabled() || _settings.IsFirstTier() || _settings.IsPayer() ||
           _settings.LimitedEvents.contains(eventName);
}

AmplitudeWrapper::AmplitudeWrapper(AmplitudeSettings settings, const std::string& apiKey)
    : _settings(std::move(settings)),
      _amplitude(std::make_unique<DesktopAmplitudePlatformWrapper>(_settings)) {
    _amplitude->Init(apiKey);
}
AmplitudeWrapper::~AmplitudeWrapper() = default;

void AmplitudeWrapper::LogEvent(const std::string& eventName, const AnalyticsProperties* parameters) {
    if (!_filter.CanLogEvent(eventName)) return;
    const bool isPlain = _settings.IsFirstTier() || eventName.find(LowTierPrefix) != std::string::npos;
    _amplitude->LogEvent(isPlain ? eventName : LowTierPrefix + eventName, parameters);
}

}  // namespace Tarvik
