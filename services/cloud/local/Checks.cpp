// Checks of texts that players write, and of receipts.
#include "engine/core/Text.h"
#include "services/cloud/local/CloudCall.h"

namespace Services {

using Engine::Json;

// Bad words in small letters. These few are enough to try the game's reaction.
static constexpr std::pair<std::string_view, std::string_view> BadWords[] = {
    {"en", "fuck"},      {"en", "shit"},  {"en", "asshole"}, {"ru", "хуй"},
    {"de", "arschloch"}, {"fr", "merde"}, {"es", "mierda"}};

static bool Has(const std::string& text, std::string_view part) {
    return text.find(part) != text.npos;
}

static Json FindProfanity(const CloudCall& call) {
    const std::vector<std::string_view> languages = Engine::Split(call.Text("languages"), ',');
    std::string text = call.Text("text");
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    Json found = Json::NewList();
    for (const auto& [language, word] : BadWords)
        if (std::ranges::find(languages, language) != languages.end() && Has(text, word)) found.Add(word);
    if (call.Flag("flagEmail") && Has(text, "@")) found.Add("@");
    if (call.Flag("flagUrls") && (Has(text, "://") || Has(text, "www."))) found.Add("www");
    const auto digits = std::ranges::count_if(text, [](char c) { return c >= '0' && c <= '9'; });
    static constexpr int64_t DigitsOfNumber = 7;
    if (call.Flag("flagPhone") && digits >= DigitsOfNumber) found.Add("0");
    Json data;
    data["foundCount"] = std::ssize(found.GetItems());
    data["foundList"] = found;
    return data;
}

static Json VerifyPurchase(const CloudCall& call) {
    static constexpr int32_t Processed = 0, ProcessedBefore = 100;
    const std::string& store = call.Text("storeId");
    const std::string receipt = call.Parsed("jsonReceipt").ToText();
    Json receipts = CloudFolder::Read("receipts", store), detail, data;
    const bool isNew = !receipts.Find(receipt);
    if (isNew) {
        receipts[receipt] = call.Player;
        CloudFolder::Write("receipts", store, receipts);
    }
    detail["transactionResultCode"] = isNew ? Processed : ProcessedBefore;
    data["transactionSummary"]["unprocessedCount"] = 0;
    data["transactionSummary"]["transactionDetails"].Add(detail);
    return data;
}

const CloudHandlers& CheckHandlers() {
    static const CloudHandlers handlers = {{"ProfanityCheck", &FindProfanity},
                                           {"VerifyPurchase", &VerifyPurchase}};
    return handlers;
}

}  // namespace Services
