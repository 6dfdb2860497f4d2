/*
 * Checks Tools::WriteOutEvents in two ways: on small event lists written in the tests, and on the
 * event configs in the content folder. WrittenOut turns the XML that comes back into one short
 * string per event, so a test can compare whole lists, with their order and prizes. ShippedWindows
 * reduces a config to start and end times, which the last test sets against each other in ticks.
 * Both helpers parse the returned text again, so it has to be well-formed XML.
 */
#include "tools/bundles/Calendar.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/platform/Files.h"
#include "engine/platform/XmlDocument.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/utils/TimeDelta.h"
#include "tests/support/Expect.h"

using Engine::XmlNode;

namespace {

// The events that WriteOutEvents returns, each as "id [like id] start: prizes". `events` is the content of
// "<events>".
std::vector<std::string> WrittenOut(const std::string& events) {
    const auto document = Engine::XmlDocument::Parse(
        Tools::WriteOutEvents("<root min_level='3'><events>" + events + "</events></root>", "file.xml"));
    // The root's own attributes have to survive the rewriting along with the events.
    EXPECT_EQ(document.Root().Attribute("min_level"), "3");
    std::vector<std::string> all;
    // An absent attribute reads as a dash, so a missing value shows up in the compared string.
    const auto read = [](XmlNode node, const char* name) {
        return std::string(node.Attribute(name).value_or("-"));
    };
    // Inner events are matched too and get strings of their own. The prizes below are direct
    // children, so those of an inner event are not counted for the outer one.
    for (const Engine::XmlMatch& match : document.Root().Select(".//event")) {
        std::string event = read(match.Node, "event_id") + " ";
        if (const auto like = match.Node.Attribute("like")) event.append("like ").append(*like).append(" ");
        event += read(match.Node, "start_time") + ":";
        for (XmlNode inner : match.Node.Children("prize")) event += " " + read(inner, "a") + read(inner, "b");
        all.push_back(event);
    }
    return all;
}

struct Window {
    Engine::DateTime Start, End;
};

// The times of all events in a shipped config, including events inside other events. The outer ones start
// earlier by the config's `start_margin_time`, as players may join that early.
std::vector<Window> ShippedWindows(const std::string& config) {
    // The path is relative, so the test has to run in the folder that holds `content`.
    const std::filesystem::path folder = "content/configs/Events";
    const std::string text = Engine::DiskFiles(folder, folder).Read(folder / (config + ".xml"));
    const auto document = Engine::XmlDocument::Parse(Tools::WriteOutEvents(text, config));
    const auto time = [](XmlNode node, const char* name) {
        return Tarvik::ParseValue<Engine::DateTime>(node.Attribute(name).value_or(""));
    };
    const auto margin =
        Tarvik::ParseValue<Tarvik::TimeDelta>(document.Root().Attribute("start_margin_time").value_or("0"));
    std::vector<Window> windows;
    for (const Engine::XmlMatch& match : document.Root().Select(".//event")) {
        // With a margin of one hour, an outer event written for 10:00 opens at 9:00, while one
        // nested in it keeps its own time. Ends are never moved.
        const bool isWithin = match.Node.Parent().Name() != "events";
        windows.push_back(
            {time(match.Node, "start_time") - (isWithin ? 0 : margin.Span), time(match.Node, "end_time")});
    }
    return windows;
}

}  // namespace

TEST(OfCalendar, WritesOutWhatComesAgain) {
    using Events = std::vector<std::string>;
    const std::string once = "<event event_id='x' start_time='2027-01-01' end_time='2027-01-02'/>";
    EXPECT_EQ(WrittenOut(once), Events{"x 2027-01-01:"});
    const std::string weekly =
        "<event event_id='w' every='7d' until='2027-01-15' start_time='2027-01-01 10-00' "
        "end_time='2027-01-02'>"
        "<prize a='1' b='2' times='2'/><event event_id='part' start_time='2027-01-01 12-00' "
        "end_time='2027-01-02'/>"
        "</event>";
    // The weekly event comes on January 1 and 8; January 15 at 10-00 is already past `until`,
    // which means midnight. Its second coming names the first in `like` and repeats no prizes. The
    // event v takes from w what it leaves out: b='2' and times='2' turn its prize a='3' into "32
    // 32", and its nameless inner event becomes a "part".
    EXPECT_EQ(
        WrittenOut(weekly + "<event event_id='v' like='w' until='2027-01-06' start_time='2027-01-05' "
                            "end_time='2027-01-06'><prize a='3'/><event start_time='2027-01-05'/></event>"),
        (Events{"w_20270101 2027-01-01 10-00: 12 12", "part_20270101 2027-01-01 12-00:",
                "v_20270105 2027-01-05 00-00: 32 32", "part_20270105 2027-01-05 00-00:",
                "w_20270108 like w_20270101 2027-01-08 10-00:", "part_20270108 2027-01-08 12-00:"}))
        << "in their order; the third week begins after the last day";
}

TEST(OfCalendar, TellsWhatItCannotRead) {
    const std::pair<const char*, const char*> mistakes[] = {
        {"<event event_id='x' start_time='soon' end_time='2027-01-02'/>", "file.xml:1: start_time=\"soon\""},
        {"<event event_id='x' every='often' start_time='2027-01-01' end_time='2027-01-02'/>",
         "every=\"often\""},
        {"<event event_id='x' every='1d' start_time='2027-01-01' end_time='2027-01-02'/>", "until=\"\""},
        {"<event event_id='x' like='y' start_time='2027-01-01'/>", "there is no such event"}};
    for (const auto& [event, mistake] : mistakes) ExpectError([&] { WrittenOut(event); }, mistake);
}

// There is always a league or a show, but never both. The followers' events are half a day to a day apart.
// Star tournaments neither begin nor end within half a day of the start of another event.
TEST(OfCalendar, ThereIsAlwaysSomethingOn) {
    constexpr int64_t Day = Engine::TicksPerDay;
    const std::vector<Window> followers = ShippedWindows("SubscribersEventConfig"),
                              leagues = ShippedWindows("TournamentsConfig"),
                              shows = ShippedWindows("StrikeEventConfig");
    for (size_t i = 1; i < followers.size(); ++i) {
        // Pauses are taken between neighbours in the config's own order, so the followers' events
        // must be listed by time. Exactly 12 and exactly 24 hours both pass.
        const int64_t pause = followers[i].Start - followers[i - 1].End;
        ASSERT_TRUE(pause >= Day / 2 && pause <= Day) << followers[i].Start.ToIso();
    }
    for (const Window& show : shows)
        for (const Window& league : leagues)
            ASSERT_TRUE(show.End <= league.Start || league.End <= show.Start) << show.Start.ToIso();

    std::vector<Window> all = leagues;
    std::ranges::copy(shows, std::back_inserter(all));
    std::ranges::sort(all, {}, &Window::Start);
    EXPECT_GT(all.back().End - all.front().Start, 3 * 365 * Day);
    EXPECT_LT(all.front().Start.Parts().Year, 2025) << "also where the date is years behind";
    // The latest end so far, not the end of the previous event: after events on days 1 to 10 and 2
    // to 4, one that starts on day 9 leaves no gap.
    Engine::DateTime end = all.front().End;
    for (const Window& event : all) {
        ASSERT_LE(event.Start, end) << event.Start.ToIso();
        end = std::max(end, event.End);
    }
    // Added only now, since in the loop above the followers' events could have filled a gap
    // between leagues and shows.
    std::ranges::copy(followers, std::back_inserter(all));
    for (const Window& star : ShippedWindows("StarTournamentConfig"))
        for (const Window& other : all)
            for (const Engine::DateTime change : {star.Start, star.End})
                ASSERT_GE(std::abs(change - other.Start), Day / 2) << change.ToIso();
}
