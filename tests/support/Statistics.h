// Turns the publisher's statistics events into text, so that a test can compare them.
#pragma once

#include <string>

#include "services/publisher/LocalPublisher.h"

namespace Zadodir {

// A line for each event: its id and its values, except the times.
inline std::string Heard(const Services::LocalPublisher& publisher) {
    std::string heard;
    for (const auto& [id, parameters] : publisher.Statistics) {
        heard += id;
        for (const auto& [key, value] : parameters)
            if (!key.ends_with("_time")) heard += " " + value;
        heard += "\n";
    }
    return heard;
}

}  // namespace Zadodir
