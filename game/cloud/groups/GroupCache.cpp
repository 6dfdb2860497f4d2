/*
 * Turns a search for groups into the criteria for the cloud and into a text key for caches.
 */
#include "game/cloud/groups/GroupCache.h"

#include "engine/core/Text.h"

namespace Zadodir {

using Engine::Json;

// Escapes the special characters of regular expressions.
static std::string Literally(const std::string& text) {
    std::string pattern;
    for (const char c : text) {
        // A player's "a.b" becomes "a\.b", which matches a real dot and not just any character.
        if (std::string_view("\\^$.|?*+()[]{}").find(c) != std::string_view::npos) pattern += '\\';
        pattern += c;
    }
    return pattern;
}

Json GroupListKey::SearchCriteria() const {
    Json criteria = Json::NewObject();
    if (!Name.empty()) {
        // The pattern isn't anchored and ignores case, so "fox" also finds "Red Foxes".
        criteria["name"]["$regex"] = Literally(Name);
        criteria["name"]["$options"] = "i";
    }
    if (!CountryCode.empty()) criteria["summaryData.countryCode"] = CountryCode;
    if (AdditionalSearchCriteria.IsNull()) return criteria;
    for (const Engine::JsonMember& member : AdditionalSearchCriteria.GetMembers()) {
        // Overwriting would silently lose a criterion. An empty `Name` adds none, so "name" is
        // then allowed here.
        if (criteria.Find(member.Key)) throw Engine::Error("The search asks twice for " + member.Key);
        criteria[member.Key] = member.Value;
    }
    return criteria;
}

// Makes the order of members irrelevant at each level of nested objects; lists stay as they are.
static Json Sorted(Json criteria) {
    if (!criteria.IsObject()) return criteria;
    std::ranges::sort(criteria.GetMembers(), {}, &Engine::JsonMember::Key);
    for (Engine::JsonMember& member : criteria.GetMembers()) member.Value = Sorted(member.Value);
    return criteria;
}

std::string GroupListKey::ToText() const {
    Json all = Json::NewList();
    // `SortCriteria` isn't sorted, because the order of its members can change the result.
    for (const Json& part : {Json(Name), Json(CountryCode), Json(PageNumber), Json(PageSize),
                             Sorted(AdditionalSearchCriteria), SortCriteria})
        all.Add(part);
    return all.ToText();
}

}  // namespace Zadodir
