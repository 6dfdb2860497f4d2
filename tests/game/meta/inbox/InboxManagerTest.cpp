#include <gmock/gmock.h>

#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/CurrencyController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/inbox/InboxMessageView.h"
#include "game/meta/rewards/RewardsController.h"
#include "tests/support/RestaurantGame.h"
#include "tests/support/ScriptedHttp.h"

using namespace Zadodir;
using testing::ElementsAre;

namespace {

struct OfOpenLetters : RestaurantGame {
    Engine::ConsoleCapture Console;
    ScriptedHttp Http;
    Engine::Ref<InboxManager> Letters;

    void Open(const std::string& letters, const std::string& hud = "") {
        Configs = {
            {"Configs/Main/InboxConfig.xml",
             "<root><messages>" +
                 Engine::Replace(letters, "<letter ", "<message start_time='2020-01-01' from='Rosa' ") +
                 "</messages></root>"},
            {"Configs/Locales/LocaleConfig_English.xml",
             "<root><group name='Inbox'><group name='Senders'><text name='Rosa' text='Grandma'/></group>"
             "<group name='MessageTitles'><text name='T' text='Title'/></group>"
             "<group name='MessageBodies'><text name='B' text='Body'/></group></group></root>"}};
        OtherBundles = {
            {"inbox_icons", {{"InboxSpriteSetup.data", "InboxSpriteSetup\n"}, {"inbox.txt", ""}}}};
        OpenRoom("", hud);
        Letters = InboxManager::Instance();
    }
    std::vector<std::string> Texts() {
        std::vector<std::string> texts;
        for (const InboxMessageData& letter : Letters->GetUnreadMessages())
            texts.push_back(letter.Id() + ": " + letter.SenderName + ", " + letter.TitleText + ", " +
                            letter.BodyText);
        return texts;
    }
    static std::string Texted(const std::string& element, const std::string& language,
                              const std::string& text) {
        return "<" + element + "_texts name='" + language + "' value='" + text + "'/>";
    }
};

}  // namespace

TEST_F(OfOpenLetters, SpeakThePlayersLanguageOrAreLeftOut) {
    Open(
        "<letter id='both' title_id='T' message_body_id='B'/>"
        "<letter id='unknown' title_id='X' message_body_id='B'>" +
        Texted("title", "en", "No") +
        "</message>"
        "<letter id='wordless' title_id='T' message_body_id='X'/>"
        "<letter id='short' title_id='T'/>"
        "<letter id='own'>" +
        Texted("title", "en", "Hello") + Texted("title", "de", "Hallo") + Texted("message", "en", "Bye") +
        "</message>"
        "<message id='stranger' start_time='2020-01-01' from='Nobody' title_id='T'/>");
    EXPECT_THAT(Texts(), ElementsAre("both: Grandma, Title, Body", "short: Grandma, Title, ",
                                     "own: Grandma, Hello, Bye"));
    GameState::Instance().Get<LocaleController>().SetCurrentLocale(Engine::SystemLanguage::German);
    EXPECT_THAT(Texts(), testing::Contains("own: Grandma, Hallo, Bye"));
}

// The game has no text with the id "X".
TEST_F(OfOpenLetters, OnlyCallThePlayerWhenThereIsSomethingToRead) {
    Open(
        "<letter id='unknown' title_id='X' message_body_id='B' force_show='true'/>"
        "<letter id='important' title_id='T' force_show='true'/>"
        "<letter id='ordinary' title_id='T'/>");
    EXPECT_TRUE(Letters->HasImportantUnreadMessages());
    Letters->SetMessageAsViewed("important");
    EXPECT_TRUE(GameState::Instance().Get<InboxController>().HasImportantUnreadMessages());
    EXPECT_FALSE(Letters->HasImportantUnreadMessages());
}

TEST_F(OfOpenLetters, OpenOnlyWebPagesAndKnownWindows) {
    const std::vector<std::pair<const char*, bool>> cases = {
        {"action_type='Url' action_arg='https://a.example/news'", true},
        {"action_type='Url' action_arg='HTTP://a.example'", true},
        {"action_type='Url' action_arg='file:///etc/passwd'", false},
        {"action_type='Url' action_arg='javascript:alert(1)'", false},
        {"action_type='Url'", false},
        {"action_type='OpenWindow' action_arg='EpisodesWindow'", true},
        {"action_type='OpenWindow' action_arg='DebugWindow'", false},
        {"action_type='Navigation' action_arg='Room'", false},
    };
    std::string letters;
    for (const auto& [action, opens] : cases)
        letters += "<letter id='l' title_id='T'><action " + std::string(action) + "/></message>";
    Open(letters);
    const auto config = Tarvik::IConfigsLoader::Current().GetLatest<InboxConfig>();
    for (size_t i = 0; i < cases.size(); ++i) {
        const InboxController::Message letter(config, &config->Messages[i]);
        EXPECT_EQ(bool(Letters->GetMessageActionCallback(letter)), cases[i].second) << cases[i].first;
    }
    Letters->GetMessageActionCallback({config, &config->Messages[0]})();
    EXPECT_THAT(Engine::Device::Current().OpenedLinks, ElementsAre("https://a.example/news"));
}

TEST_F(OfOpenLetters, FetchPicturesOnlyFromTheirFolder) {
    ConfigSettings settings = Zadodir::Configs::Create();
    settings.ServerAddress = "http://here";
    Zadodir::Configs::Use(settings);
    Http.Answer = [](Engine::HttpCall&) { return Engine::HttpAnswer{.Status = 404, .HttpError = true}; };
    Open("");
    const auto ask = [&](const std::string& name, IconType type) {
        Http.Calls.clear();
        Letters->GetMessageIconAsync(name, type);
        Game.Frame(0.02f);
        return Http.Calls.empty() ? "" : Http.Calls[0]->Request.Url;
    };
    using enum IconType;
    EXPECT_THAT(ask("cdn:snow-1.b", InMessage),
                testing::EndsWith("/assets/inbox/message_images/snow-1.b.png"));
    EXPECT_THAT(ask("cdn:rosa", SenderAvatar), testing::EndsWith("/assets/inbox/letter_icons/rosa.png"));
    for (const char* name : {"cdn:../../secret", "cdn:a/b", "cdn:a\\\\b", "cdn:..", "cdn:a?b", "cdn:%2e%2e",
                             "cdn:", "web:rosa", ":rosa", "rosa"})
        EXPECT_EQ(ask(name, InMessage), "") << name;
}

TEST_F(OfOpenLetters, GiveTheirGiftOnce) {
    Open(
        "<letter id='gift' title_id='T'><action action_type='reward'><rewards>"
        "<reward type='Currency' name='Soft' value='70'/></rewards></action></message>");
    std::vector<std::string> told;
    Letters->OnMessageViewed.Subscribe(this, [&](const std::string& id) { told.push_back(id); });
    const auto hear = [&](const AnalyticsEvent& e) {
        told.push_back(e.EventName + " " + std::to_string(e.Rewards.at(0).Value));
    };
    Tarvik::EventManager::Subscribe<AnalyticsEvent>(this, hear);
    const auto take = Letters->GetUnreadMessages().at(0).ButtonAction;
    CurrencyController& wallet = GameState::Instance().Get<CurrencyController>();
    const int32_t before = wallet.GetCurrencyValue(CurrencyType::Soft);
    take();
    take();
    EXPECT_THAT(told, ElementsAre("gift", "inbox_reward_received 70"));

    // The game is killed before a window has shown the gift.
    GameState::Instance().Reload();
    RewardsController& rewards = GameState::Instance().Get<RewardsController>();
    EXPECT_FALSE(GameState::Instance().Get<InboxController>().IsUnreadMessage("gift"));
    EXPECT_EQ(rewards.ReceiveRewards(false).size(), 1);
    EXPECT_EQ(GameState::Instance().Get<CurrencyController>().GetCurrencyValue(CurrencyType::Soft),
              before + 70);
}

// ---- The open letter ---------------------------------------------------------------------------------

TEST_F(OfOpenLetters, ShowOnlyWhatBelongsToThem) {
    Open(
        "<letter id='photo' title_id='T' duration='900000'><action action_type='reward'/></message>"
        "<letter id='plain' title_id='T'><action action_type='OpenWindow' "
        "action_arg='EpisodesWindow'/></message>",
        "Letter + InboxMessageView Timer=TimerBlock MessageScroll=MessageViewport "
        "MessageScrollMask=MessageViewport\n"
        "  HeaderBlock\n"
        "    FromText + Text + TextWrapper\n"
        "    TimerBlock + Text + TimerView Text=TimerBlock\n"
        "    Photo size=100\n"
        "      MessageImage + Image\n"
        "    Avatar + PlayerAppearance Avatar=Face Frame=Ring\n"
        "      Face + Image + AvatarView Image=Face\n"
        "      Ring + Image + AvatarFrameView Image=Ring\n"
        "  MessageViewport size=500 + ScrollView content=BodyText + RectMask + RectMaskWrapper + "
        "ScrollAreaMask\n"
        "    BodyText size=500,100 + Text + TextWrapper\n"
        "  ButtonsBlock\n"
        "    GoButton + Image + Button + ButtonWrapper\n"
        "    GetButton + Image + Button + ButtonWrapper\n"
        "  NotSelectedBlock");
    const Engine::Ref<InboxMessageView> view = Find("Letter")->Get<InboxMessageView>();
    const auto seen = [&] {
        std::string names;
        for (const char* name : {"TimerBlock", "MessageImage", "GoButton", "GetButton", "NotSelectedBlock"})
            if (Find(std::string("Letter/") + name)->IsActive()) names += std::string(name) + " ";
        return names;
    };
    Engine::Promise<InboxMessageData::Sprite> late;
    std::vector<std::shared_ptr<InboxMessageData>> letters;
    for (const InboxMessageData& letter : Letters->GetUnreadMessages())
        letters.push_back(std::make_shared<InboxMessageData>(letter));
    letters[0]->InnerImageRequest = [late] { return late; };

    view->Setup(letters[0], nullptr);
    EXPECT_EQ(seen(), "TimerBlock GetButton ");
    view->Setup(letters[1], nullptr);
    const auto photo = std::make_shared<Engine::Sprite>();
    photo->Size = {400, 200};
    late.Resolve(photo);
    EXPECT_EQ(seen(), "GoButton ") << "the picture is another letter's";
    letters[0]->IsViewed = true;
    view->Setup(letters[0], nullptr);
    EXPECT_EQ(seen(), "TimerBlock MessageImage ") << "its gift is taken";
    EXPECT_EQ(view->MessageImage->Owner().Size(), Engine::Vec2(100, 50)) << "there is no more room";
    view->DeInit();
    EXPECT_EQ(seen(), "NotSelectedBlock ");
}
