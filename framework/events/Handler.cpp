/*
 * Shortens the type names of event records.
 */
#include "framework/events/Handler.h"

namespace Tarvik {

std::string EventTypeName(std::type_index type) {
    std::string name = ShortTypeName(type);
    if (!name.starts_with("Ref<")) return name;
    name = name.substr(4, name.size() - 5);
    // Searching back from '<' keeps template arguments whole: A::Box<B::C> gives Box<B::C>.
    size_t scope = name.rfind("::", name.find('<'));
    return scope == name.npos ? name : name.substr(scope + 2);
}

}  // namespace Tarvik
