// Loads the player's letters from the servers, and can delete them there.
#pragma once

#include "framework/logger/Log.h"
#include "game/cloud/ApiCallRunner.h"

namespace Zadodir {

template <class T>
struct LetterEntityDto {
    std::string message_id;
    std::string target_user_id;  // empty for a letter to all players who fit the fields below
    std::string min_version, max_version;
    int32_t min_level = 0;  // the number of levels that the player must have finished
    std::vector<std::string> target_platform, target_country, target_language;
    T payload;

    static void Describe(Engine::Fields<LetterEntityDto>& f) {
        f.Value("message_id", &LetterEntityDto::message_id);
        f.Value("target_user_id", &LetterEntityDto::target_user_id);
        f.Value("min_version", &LetterEntityDto::min_version);
        f.Value("max_version", &LetterEntityDto::max_version);
        f.Value("min_level", &LetterEntityDto::min_level);
        f.List("target_platform", &LetterEntityDto::target_platform);
        f.List("target_country", &LetterEntityDto::target_country);
        f.List("target_language", &LetterEntityDto::target_language);
        f.Value("payload", &LetterEntityDto::payload);
    }
};

// The part of `BraincloudMailReceiver` that doesn't depend on the content of letters.
class MailRequests : public Engine::Referable {
public:
    static constexpr const char *EntityType = "letter_entity", *DeleteLetterScriptName = "mail/DeleteLetter";
    static constexpr int32_t RowsPerPage = 25, MostPages = 20;

    MailRequests(std::string userId, int32_t versionCode, std::string platform)
        : UserId(std::move(userId)), _versionCode(versionCode), _platform(std::move(platform)) {}

    const std::string UserId;

    void UpdateProperties(int32_t levelProgress, std::string localeCode, std::string countryCode);
    virtual Engine::Json CreateSearchCriteria() const;

    // Resolves with false instead of failing.
    Engine::Promise<bool> TryDeleteMessage(const std::string& messageId);
    void TryDeleteMessages(const std::vector<std::string>& messageIds);

protected:
    using Items = std::vector<Engine::Json>;

    // Loads up to `MostPages` pages. After a failure, resolves with the pages before it.
    Engine::Promise<Items> FetchAll();

private:
    void FetchPage(int32_t page, const std::shared_ptr<Items>& found, const Engine::Promise<Items>& all);
    void EndDelete(const std::string& messageId, bool isDeleted);

    // Static, because answers may still need it when this object is gone.
    static inline const Tarvik::LibraryJsonSerializer Serializer{{.HtmlSafe = true}};

    ApiCallRunner _api{Serializer};
    std::string _countryCode, _localeCode;
    int32_t _versionCode, _levelProgress = 0;
    std::string _platform;
    std::map<std::string, Engine::Promise<bool>> _pendingDeletePromises;
};

template <class T>
class BraincloudMailReceiver : public MailRequests {
public:
    using MailRequests::MailRequests;
    using Letters = std::vector<LetterEntityDto<T>>;

    // Letters that can't be loaded or read are left out.
    virtual Engine::Promise<Letters> TryReceiveMail() {
        return FetchAll().Then([](const Items& items) {
            Letters letters;
            for (const Engine::Json& item : items) try {
                    LetterEntityDto<T> letter;
                    if (const Engine::Json* data = item.Find("data")) Engine::ReadJson(*data, letter);
                    letters.push_back(std::move(letter));
                } catch (const std::exception& failure) {
                    Tarvik::Log::TraceException(failure, false);
                }
            return letters;
        });
    }
};

}  // namespace Zadodir
