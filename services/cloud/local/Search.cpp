#include "services/cloud/local/Search.h"

#include <regex>

#include "services/cloud/local/CloudCall.h"

namespace Services {

using Engine::Json;

static bool HasPattern(const Json& value, const Json& wanted) {
    auto kind = std::regex::ECMAScript;
    if (TextAt(wanted, "$options") == "i") kind |= std::regex::icase;
    return value.IsText() && std::regex_search(value.AsText(), std::regex(TextAt(wanted, "$regex"), kind));
}

// A list fits, too, when one of its items equals the wanted value.
static bool Fits(const Json* value, const Json& wanted) {
    if (!value) return false;
    if (const Json* most = wanted.Find("$lte")) return value->AsNumber() <= most->AsNumber();
    if (const Json* least = wanted.Find("$gte")) return value->AsNumber() >= least->AsNumber();
    if (const Json* some = wanted.Find("$in"))
        return std::ranges::any_of(some->GetItems(), [&](const Json& each) { return Fits(value, each); });
    if (wanted.Find("$regex")) return HasPattern(*value, wanted);
    const auto isIt = [text = wanted.ToText()](const Json& item) { return item.ToText() == text; };
    return isIt(*value) || (value->IsList() && std::ranges::any_of(value->GetItems(), isIt));
}

bool Matches(const Json& record, const Json& criteria) {
    const auto matches = [&](const Json& each) { return Matches(record, each); };
    return std::ranges::all_of(criteria.GetMembers(), [&](const Engine::JsonMember& member) {
        if (member.Key == "$or") return std::ranges::any_of(member.Value.GetItems(), matches);
        if (member.Key == "$and") return std::ranges::all_of(member.Value.GetItems(), matches);
        return Fits(ValueAt(record, member.Key), member.Value);
    });
}

static void Sort(std::vector<Json>& records, const Engine::JsonMember& rule) {
    const bool isUp = rule.Value.AsInteger() > 0;
    std::ranges::stable_sort(records, [&](const Json& a, const Json& b) {
        const Json &first = isUp ? a : b, &second = isUp ? b : a;
        const std::string one = TextAt(first, rule.Key), other = TextAt(second, rule.Key);
        return one != other ? one < other : NumberAt(first, rule.Key) < NumberAt(second, rule.Key);
    });
}

Json PageOf(std::vector<Json> records, const Json& context) {
    const Json* criteria = context.Find("searchCriteria");
    if (criteria && criteria->IsObject())
        std::erase_if(records, [&](const Json& record) { return !Matches(record, *criteria); });
    const Json* order = context.Find("sortCriteria");
    if (order && order->IsObject())  // sorts by the last rule first, so that the first rule counts most
        for (size_t i = order->GetMembers().size(); i-- > 0;) Sort(records, order->GetMembers()[i]);

    const int64_t rows = std::max<int64_t>(NumberAt(context, "pagination.rowsPerPage"), 0);
    const int64_t skipped = (std::max<int64_t>(NumberAt(context, "pagination.pageNumber"), 1) - 1) * rows;
    Json items = Json::NewList();
    for (int64_t i = skipped; i < std::min(skipped + rows, std::ssize(records)); ++i) items.Add(records[i]);
    Json page;
    page["results"]["items"] = items;
    page["results"]["count"] = std::ssize(records);
    return page;
}

}  // namespace Services
