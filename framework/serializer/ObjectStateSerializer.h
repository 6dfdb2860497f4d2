// Turns config records into trees that tools can show and edit, and back. The game doesn't use it yet.
#pragma once

#include <set>

#include "engine/data/Type.h"
#include "framework/serializer/ObjectState.h"

namespace Tarvik {

struct ParseablePropertyInfo;
namespace ConfigSerializer {
struct VersionInfo;
}

struct AccessRules {
    static constexpr std::string_view Transient = "Transient", Developer = "Role:Developer";
};

// Decides by a field's access rule whether the field is shown.
using PropertyFilter = std::function<bool(std::string_view rule)>;
struct PropertyFilters {
    static bool All(std::string_view) { return true; }
    static bool NonTransient(std::string_view rule) { return rule != AccessRules::Transient; }
    static PropertyFilter ForRole(std::set<std::string, std::less<>> roles);
};

class ObjectStateSerializer {
public:
    ObjectStateSerializer() = default;
    // Shows the fields that records had in the release that `versions` describes; `versions` must outlive the
    // serializer.
    explicit ObjectStateSerializer(const ConfigSerializer::VersionInfo& versions) : _versions(&versions) {}

    template <class T>
    ObjectStateRef SerializeToNewState(const T& config, const PropertyFilter& filter,
                                       std::string_view name = {}) const {
        return SerializeToNewState(Engine::TypeOf<T>(), &config, filter, name);
    }
    ObjectStateRef SerializeToNewState(const Engine::Type& type, const void* config,
                                       const PropertyFilter& filter, std::string_view name) const;

    // Builds the tree of a new V, such as a record with its defaults.
    template <class V>
    ObjectStateRef GetState(const PropertyFilter& filter) const {
        return GetState(Engine::ValueTypeOf<V>(), filter);
    }
    ObjectStateRef GetState(const Engine::ValueType& type, const PropertyFilter& filter) const;

    // `GetMemberTypes` lists V and the types inside it; `GetCustomValues` lists the texts that their fields
    // give to `Field::Custom`, such as "FoodName".
    template <class V>
    static std::set<std::type_index> GetMemberTypes(const PropertyFilter& filter) {
        std::set<std::string> customValues;
        return Visit(Engine::ValueTypeOf<V>(), filter, customValues);
    }
    template <class V>
    static std::set<std::string> GetCustomValues(const PropertyFilter& filter) {
        std::set<std::string> customValues;
        Visit(Engine::ValueTypeOf<V>(), filter, customValues);
        return customValues;
    }

private:
    struct Hints;
    static std::set<std::type_index> Visit(const Engine::ValueType& type, const PropertyFilter& filter,
                                           std::set<std::string>& customValues);
    ObjectStateRef SerializeRecord(const Engine::Type& type, const void* record, const PropertyFilter& filter,
                                   std::string_view name, const Hints& hints) const;
    ObjectStateRef SerializeItem(const Engine::ValueType& type, const void* value, std::string_view name,
                                 std::string_view format, const PropertyFilter& filter,
                                 const Hints& hints) const;
    ObjectStateRef SerializeCollection(const ParseablePropertyInfo& property, const void* value,
                                       const PropertyFilter& filter) const;

    const ConfigSerializer::VersionInfo* _versions = nullptr;
};

struct ObjectStateParser {
    // Fields without a node in `state` keep their values; a collection with a node is emptied first. Throws
    // when a key stands twice in a map.
    template <class T>
    static void ParseConfig(T& config, const ObjectState& state, int sequencePosition = 0) {
        ParseConfig(Engine::TypeOf<T>(), &config, state, sequencePosition);
    }
    static void ParseConfig(const Engine::Type& type, void* config, const ObjectState& state,
                            int sequencePosition);
};

}  // namespace Tarvik
