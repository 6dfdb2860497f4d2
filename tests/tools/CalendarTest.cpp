#include "tools/bundles/Calendar.h"

#include <gtest/gtest.h>

#include "engine/platform/XmlDocument.h"
#include "tests/support/Expect.h"

using Engine::XmlNode;

namespace {

// "<events>" hold what is given, and all events come back as "id start: what is in them".
std::vector<std::string> WrittenOut(const std::string& events) {
    const auto document = Engine::XmlDocument::Parse(
        Tools::WriteOutEvents("<root min_level='3'><events>" + events + "</events></root>", "file.xml"));
    EXPECT_EQ(document.Root().Attribute("min_level"), "3");
    std::vector<std::string> all;
    const auto read = [](XmlNode node, const char* name) {
        return std::string(node.Attribute(name).value_or("-"));
    };
    for (const Engine::XmlMatch& match : document.Root().Select(".//event")) {
        std::string event = read(match.Node, "event_id") + " " + read(match.Node, "start_time") + ":";
        for (XmlNode inner : match.Node.Children("prize")) event += " " + read(inner, "a") + read(inner, "b");
        all.push_back(event);
    }
    return all;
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
    EXPECT_EQ(
        WrittenOut(weekly + "<event event_id='v' like='w' until='2027-01-06' start_time='2027-01-05' "
                            "end_time='2027-01-06'><prize a='3'/><event start_time='2027-01-05'/></event>"),
        (Events{"w_20270101 2027-01-01 10-00: 12 12",
                "part_20270101 2027-01-01 12-00:", "v_20270105 2027-01-05 00-00: 32 32",
                "part_20270105 2027-01-05 00-00:", "w_20270108 2027-01-08 10-00: 12 12",
                "part_20270108 2027-01-08 12-00:"}))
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
