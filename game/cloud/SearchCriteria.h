// Search criteria for the cloud's records, and the pages in which the results are returned:
//
//     using Field = SearchCriteria::Field;
//     SearchCriteria::Or({Field{"data.target_country", country}, Field{"data.target_country", Json::NewList()}})
#pragma once

#include "engine/data/JsonRecord.h"

namespace Zadodir {

// The helpers return plain Json, so the result of one fits into another: Or({Field{"a", 1},
// Field{"b", GreaterOrEquals(5)}}) gives {"$or": [{"a": 1}, {"b": {"$gte": 5}}]}.
struct SearchCriteria {
    using Json = Engine::Json;
    struct Field {
        std::string Name;
        Json Value;
        // The implicit conversion turns Field{"a", 1} into {"a": 1}, which lets fields stand
        // directly in the braces of Or and And.
        operator Json() const {
            Json field;
            field[Name] = Value;
            return field;
        }
    };

    // In("id", {"x", "y"}) gives {"id": {"$in": ["x", "y"]}}.
    static Json In(const std::string& field, const std::vector<std::string>& values) {
        return Field{field, Joined("$in", {values.begin(), values.end()})};
    }
    static Json Or(Json::Items values) { return Joined("$or", std::move(values)); }
    static Json And(Json::Items values) { return Joined("$and", std::move(values)); }
    // This is only a comparison without a field name, so it has to be the Value of a Field. A
    // range takes two fields that are joined with And.
    static Json GreaterOrEquals(int32_t value) { return Field{"$gte", value}; }
    static Json LessOrEquals(int32_t value) { return Field{"$lte", value}; }

private:
    static Json Joined(const char* how, Json::Items values) {
        // Starting from a list keeps the operand a list even if there are no values.
        Json list = Json::NewList();
        list.GetItems() = std::move(values);
        return Field{how, list};
    }
};

struct Pagination {
    int32_t rowsPerPage = 0;
    int32_t pageNumber = 0;  // the first page is 1

    static void Describe(Engine::Fields<Pagination>& f) {
        f.Value("rowsPerPage", &Pagination::rowsPerPage);
        f.Value("pageNumber", &Pagination::pageNumber);
    }
};

struct RequestContext {
    Pagination pagination;
    Engine::Json searchCriteria, sortCriteria;  // null: all records, in any order

    static RequestContext Create(int32_t rowsPerPage, int32_t pageNumber, const Engine::Json& searchCriteria,
                                 const Engine::Json& sortCriteria = {}) {
        return {{rowsPerPage, pageNumber}, searchCriteria, sortCriteria};
    }
    static void Describe(Engine::Fields<RequestContext>& f) {
        f.Value("pagination", &RequestContext::pagination);
        f.Value("searchCriteria", &RequestContext::searchCriteria);
        f.Value("sortCriteria", &RequestContext::sortCriteria);
    }
};

template <class T>
struct PageData {
    struct Results {
        std::vector<T> items;
        static void Describe(Engine::Fields<Results>& f) { f.List("items", &Results::items); }
    };
    Results results;

    static void Describe(Engine::Fields<PageData>& f) { f.Value("results", &PageData::results); }
};

}  // namespace Zadodir
