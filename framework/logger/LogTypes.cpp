#include "framework/logger/LogTypes.h"

#include "engine/object/Component.h"

namespace Tarvik {

const Engine::EnumTable& NamesOf(LogType*) {
    static const Engine::EnumTable names{
        {{"Error", 0}, {"Assert", 1}, {"Warning", 2}, {"Log", 3}, {"Exception", 4}}, 0};
    return names;
}

const std::vector<Engine::EnumTable::Row>& LogTag::Rows() {
    static const std::vector<Engine::EnumTable::Row> rows{{"Common", Common},
                                                          {"System", System},
                                                          {"Utils", Utils},
                                                          {"Event", Event},
                                                          {"Bundles", Bundles},
                                                          {"Cdn", Cdn},
                                                          {"Configs", Configs},
                                                          {"Xml", Xml},
                                                          {"Crashlytics", Crashlytics},
                                                          {"Web", Web},
                                                          {"BrainCloud", BrainCloud},
                                                          {"Json", Json},
                                                          {"IAP", IAP},
                                                          {"DeepLink", DeepLink},
                                                          {"Analytics", Analytics}};
    return rows;
}

std::string LogContext::Name() const {
    Engine::Referable* target = Target.Target();
    if (auto* component = dynamic_cast<Engine::Component*>(target)) return component->Owner().Name();
    if (auto* object = dynamic_cast<Engine::Object*>(target)) return object->Name();
    return {};
}

}  // namespace Tarvik
