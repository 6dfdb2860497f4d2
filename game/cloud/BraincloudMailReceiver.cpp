#include "game/cloud/BraincloudMailReceiver.h"

#include "game/cloud/SearchCriteria.h"

namespace Zadodir {

using Engine::Json;
using Engine::Promise;

void MailRequests::UpdateProperties(int32_t levelProgress, std::string localeCode, std::string countryCode) {
    _levelProgress = levelProgress;
    _localeCode = std::move(localeCode);
    _countryCode = std::move(countryCode);
}

Json MailRequests::CreateSearchCriteria() const {
    using Search = SearchCriteria;
    using Field = SearchCriteria::Field;
    const auto forAllOr = [](const char* field, const std::string& value) {
        return Search::Or({Field{field, Json::NewList()}, Field{field, value}});
    };
    const Json personal = Field{"data.target_user_id", UserId};
    const Json broadcast = Search::And({
        Field{"data.target_user_id", ""},
        Field{"data.min_level", Search::LessOrEquals(_levelProgress)},
        forAllOr("data.target_country", _countryCode),
        forAllOr("data.target_language", _localeCode),
        Field{"data.min_version", Search::LessOrEquals(_versionCode)},
        Field{"data.max_version", Search::GreaterOrEquals(_versionCode)},
        Field{"data.target_platform", _platform},
    });
    return Search::Or({personal, broadcast});
}

// ---- Fetching ----------------------------------------------------------------------------------------

Promise<MailRequests::Items> MailRequests::FetchAll() {
    Promise<Items> all;
    FetchPage(1, std::make_shared<Items>(), all);
    return all;
}

void MailRequests::FetchPage(int32_t page, const std::shared_ptr<Items>& found, const Promise<Items>& all) {
    const RequestContext context = RequestContext::Create(RowsPerPage, page, CreateSearchCriteria());
    const auto add = [self = Engine::Ref<MailRequests>(this), page, found,
                      all](const PageData<Json>& answer) {
        const Items& more = answer.results.items;
        found->insert(found->end(), more.begin(), more.end());
        if (self && std::ssize(more) >= RowsPerPage && page < MostPages)
            self->FetchPage(page + 1, found, all);
        else
            all.Resolve(*found);
    };
    const auto giveUp = [found, all](const std::exception& failure) {
        Tarvik::Log::TraceException(failure, false);
        all.Resolve(*found);
    };
    _api.CallForData<PageData<Json>>(
            "BrainCloudCustomEntity", "GetEntityPage",
            {{"entityType", EntityType}, {"jsonContext", Serializer.ToJson(context, false)}})
        .Then(add)
        .Catch(giveUp);
}

// ---- Deleting ----------------------------------------------------------------------------------------

Promise<bool> MailRequests::TryDeleteMessage(const std::string& messageId) {
    if (messageId.empty()) return Promise<bool>::Resolved(false);
    EndDelete(messageId, false);
    const Promise<bool> isDeleted = _pendingDeletePromises[messageId];
    Json argument;
    argument["message_id"] = messageId;
    const auto request = [text = argument.ToText({.HtmlSafe = true})](const ApiCallHelper<Json>& call) {
        BrainCloudWrapperHolder::Instance().Call(
            "BrainCloudScript", "RunScript",
            {{"scriptName", DeleteLetterScriptName}, {"jsonScriptData", text}}, call.Success(),
            call.Failure());
    };
    const auto end = [self = Engine::Ref<MailRequests>(this), messageId](bool done) {
        if (self) self->EndDelete(messageId, done);
    };
    const auto judge = [end](const Json& answer) {
        const Json* data = answer.Find("data");
        end(data && Tarvik::JsonExtensions::GetBool(*data, "success"));
    };
    _api.Call<Json>("BraincloudMailReceiver", "TryDeleteMessage", request)
        .Then(judge)
        .Catch([end](const std::exception&) { end(false); });
    return isDeleted;
}

void MailRequests::EndDelete(const std::string& messageId, bool isDeleted) {
    if (auto pending = _pendingDeletePromises.extract(messageId)) pending.mapped().Resolve(isDeleted);
}

void MailRequests::TryDeleteMessages(const std::vector<std::string>& messageIds) {
    for (const std::string& id : messageIds) TryDeleteMessage(id);
}

}  // namespace Zadodir
