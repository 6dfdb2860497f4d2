// Finds JSON records by criteria, and lists them page by page.
#pragma once

#include "engine/platform/Json.h"

namespace Services {

// Criteria are {"name": "Anna", "data.level": {"$gte": 5}}, for example. There are also $lte, $in and $regex,
// and $or and $and with a list of such criteria.
bool Matches(const Engine::Json& record, const Engine::Json& criteria);

// The context holds "pagination" with "rowsPerPage" and "pageNumber", which starts at 1. It may also hold
// "searchCriteria", and "sortCriteria" such as {"name": 1}, where 1 means ascending and -1 descending.
Engine::Json PageOf(std::vector<Engine::Json> records, const Engine::Json& context);

}  // namespace Services
