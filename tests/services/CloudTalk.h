// Lets two players send requests to the cloud, and checks the answers.
#pragma once

#include "engine/core/Text.h"
#include "services/cloud/LocalCloud.h"
#include "tests/support/PlainGame.h"

struct CloudTalk : PlainGame {
    using Json = Engine::Json;

    Services::LocalCloud Anna, Ben;

    struct Line {
        Services::LocalCloud* Who;
        const char *Service, *Operation;
        std::string Arguments;  // JSON with ' for "; a member "json…" may be an object, which is sent as text
        // The answer must hold at least this. A number is the reason code of a failure.
        std::string Answer;
    };

    // Returns the answer's "data", or the reason code of a failure.
    Json Ask(Services::LocalCloud& who, const std::string& service, const std::string& operation,
             const std::string& arguments = "{}") {
        Json answer, given = Read(arguments);
        for (auto& [name, value] : given.GetMembers())
            if (name.starts_with("json") && value.IsObject()) value = value.ToText();
        who.Call(
            service, operation, given.GetMembers(),
            [&](const std::string& json) { answer = *Json::Parse(json).Find("data"); },
            [&](int32_t, int32_t code, const std::string&) { answer = code; });
        EXPECT_TRUE(answer.IsNull()) << "nobody expects the answer inside the request";
        Run(0.1f);
        return answer;
    }
    std::string SignIn(Services::LocalCloud& who) {
        return Ask(who, "BrainCloudWrapper", "AuthenticateAnonymous").Find("profileId")->AsText();
    }
    // In the lines, "@Anna" and "@Ben" stand for the players' profile ids.
    void Play(const std::vector<Line>& lines) {
        for (const Line& line : lines) {
            const auto withIds = [&](const std::string& text) {
                return Engine::Replace(Engine::Replace(text, "@Anna", Anna.Identity().ProfileId), "@Ben",
                                       Ben.Identity().ProfileId);
            };
            const Json answer = Ask(*line.Who, line.Service, line.Operation, withIds(line.Arguments));
            EXPECT_TRUE(Holds(answer, Read(withIds(line.Answer))))
                << line.Operation << " " << line.Arguments << " answers " << answer.ToText() << ", not "
                << line.Answer;
        }
    }
    static Json Read(const std::string& text) { return Json::Parse(Engine::Replace(text, "'", "\"")); }
    // Whether `all` holds `part`. Lists must be equally long, objects may have more members.
    static bool Holds(const Json& all, const Json& part) {
        if (part.IsObject())
            return std::ranges::all_of(part.GetMembers(), [&](const Engine::JsonMember& member) {
                const Json* value = all.Find(member.Key);
                return value && Holds(*value, member.Value);
            });
        if (part.IsList() && all.IsList()) return std::ranges::equal(all.GetItems(), part.GetItems(), &Holds);
        return all.ToText() == part.ToText();
    }
};
