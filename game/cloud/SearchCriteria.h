// Searches among the records of the cloud, written as it understands them:
//
//     SearchCriteria::Or({{"data.target_country", country}, {"data.target_country", Json::NewList()}})
#pragma once

#include "engine/platform/Json.h"

namespace Zadodir {

struct SearchCriteria {
    using Json = Engine::Json;
    // A field that has to hold this.
    struct Field {
        std::string Name;
        Json Value;
        operator Json() const {
            Json field;
            field[Name] = Value;
            return field;
        }
    };

    static Json Or(std::initializer_list<Json> values) { return Joined("$or", values); }
    static Json And(std::initializer_list<Json> values) { return Joined("$and", values); }
    static Json GreaterOrEquals(int32_t value) { return Field{"$gte", value}; }
    static Json LessOrEquals(int32_t value) { return Field{"$lte", value}; }

private:
    static Json Joined(const char* how, std::initializer_list<Json> values) {
        Json list = Json::NewList();
        for (const Json& value : values) list.Add(value);
        return Field{how, list};
    }
};

// Which page of what was found. Pages count from 1.
struct RequestContext {
    static Engine::Json Create(int32_t rowsPerPage, int32_t pageNumber, const Engine::Json& searchCriteria,
                               const Engine::Json& sortCriteria = {}) {
        Engine::Json context;
        context["pagination"]["rowsPerPage"] = rowsPerPage;
        context["pagination"]["pageNumber"] = pageNumber;
        context["searchCriteria"] = searchCriteria;
        context["sortCriteria"] = sortCriteria;
        return context;
    }
};

}  // namespace Zadodir
