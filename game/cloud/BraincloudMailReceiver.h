// Fetches the letters that the servers have for a player: those written to the player, and those to everybody who plays
// in this country, this language, this version and so on. What a letter holds is for others to say.
#pragma once

#include "framework/logger/Log.h"
#include "game/cloud/ApiCallRunner.h"

namespace Zadodir {

template <class T>
struct LetterEntityDto {
    std::string message_id;      // on the servers
    std::string target_user_id;  // empty for a letter to everybody
    std::string min_version, max_version;
    int32_t min_level = 0;  // that the player must have finished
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

// The part that does not depend on what is in a letter.
class MailRequests : public Engine::Referable {
public:
    static constexpr const char *EntityType = "letter_entity", *DeleteLetterScriptName = "mail/DeleteLetter";
    static constexpr int32_t RowsPerPage = 25, MostPages = 20;

    MailRequests(std::string userId, int32_t versionCode, std::string platform)
        : UserId(std::move(userId)), _versionCode(versionCode), _platform(std::move(platform)) {}

    const std::string UserId;

    void UpdateProperties(int32_t levelProgress, std::string localeCode, std::string countryCode);
    virtual Engine::Json CreateSearchCriteria() const;

    // Whether it was deleted; never fails.
    Engine::Promise<bool> TryDeleteMessage(const std::string& messageId);
    void TryDeleteMessages(const std::vector<std::string>& messageIds);

protected:
    using Items = std::vector<Engine::Json>;

    // All pages, or those that came before one has failed.
    Engine::Promise<Items> FetchAll();

private:
    void FetchPage(int32_t page, const std::shared_ptr<Items>& found, const Engine::Promise<Items>& all);
    void EndDelete(const std::string& messageId, bool isDeleted);

    Tarvik::LibraryJsonSerializer _serializer{{.HtmlSafe = true}};
    ApiCallRunner _api{_serializer};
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

    // None when there are none or they can't be had. A letter that can't be read holds up no other.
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
