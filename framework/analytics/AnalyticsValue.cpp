#include "framework/analytics/AnalyticsValue.h"

#include "engine/core/Join.h"
#include "engine/core/Text.h"

namespace Tarvik {

using Texts = std::vector<std::string>;

Engine::Json ToJson(const AnalyticsValue& value) {
    const Texts* texts = std::get_if<Texts>(&value);
    if (!texts)
        return std::visit(
            [](const auto& single) -> Engine::Json {
                if constexpr (std::is_same_v<std::decay_t<decltype(single)>, Texts>)
                    return {};
                else
                    return single;
            },
            value);

    Engine::Json items = Engine::Json::NewList(), list;
    for (const std::string& text : *texts) items.Add(text);
    list["$type"] = "TextList, Tarvik";
    list["$values"] = std::move(items);
    return list;
}

std::string ToText(const AnalyticsValue& value) {
    return std::visit(
        [](const auto& held) -> std::string {
            if constexpr (std::is_same_v<std::decay_t<decltype(held)>, Texts>)
                return Engine::Join(held, ", ");
            else
                return Engine::Format("{0}", held);
        },
        value);
}

}  // namespace Tarvik
