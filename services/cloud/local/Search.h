// Finds records by their members, and lists them page by page.
#pragma once

#include "engine/platform/Json.h"

namespace Services {

// Criteria are {"name": "Anna", "data.level": {"$gte": 5}}, for example. There are also $lte, $in and $regex,
// and $or and $and with a list of such criteria.
bool Matches(const Engine::Json& record, const Engine::Json& criteria);

// The context holds "pagination" with "rowsPerPage" and "pageNumber", which counts from 1, "searchCriteria", and
// "sortCriteria" such as {"name": 1}, or -1 for the other way round; the criteria may be missing.
Engine::Json PageOf(std::vector<Engine::Json> records, const Engine::Json& context);

}  // namespace Services
