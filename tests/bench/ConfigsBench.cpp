#include <libxml/parser.h>

#include "engine/core/Text.h"
#include "framework/configs/IConfig.h"
#include "framework/utils/TimeDelta.h"
#include "tests/bench/Bench.h"

using namespace Engine;
using Tarvik::TimeDelta;

namespace {

NAMED_ENUM_AS(Grade, .AnyCase(), Easy = 0, Normal = 1, Hard = 2, SuperHard = 3)

// These records are shaped like those of a restaurant's balance.
struct Reward {
    std::string Type;
    int32_t Count = 0;
    static void Describe(Fields<Reward>& f) {
        f.Value("type", &Reward::Type);
        f.Value("count", &Reward::Count);
    }
};
struct Order {
    std::vector<std::string> Aliases;
    static void Describe(Fields<Order>& f) { f.List("alias", &Order::Aliases); }
};
struct Target {
    std::string Type;
    int32_t Count = 0;
    static void Describe(Fields<Target>& f) {
        f.Value("type", &Target::Type);
        f.Value("count", &Target::Count);
    }
};
struct Level {
    TimeDelta Time, Wait, Spawn;
    int32_t Steps = -999;
    float DensityOrder = -1, Difficulty = -1;
    ::Grade Grade = ::Grade::Normal;
    std::optional<::Target> Target;
    std::vector<Order> Orders;
    std::vector<Reward> Rewards, DifficultRewards;
    static void Describe(Fields<Level>& f) {
        f.Value("time", &Level::Time).Format("cmplx_s");
        f.Value("wait", &Level::Wait).Format("cmplx_s");
        f.Value("spawn", &Level::Spawn).Format("cmplx_s");
        f.Value("steps", &Level::Steps).SkipDefault(-999);
        f.Value("den_order", &Level::DensityOrder).SkipDefault(-1);
        f.Value("override_difficulty", &Level::Difficulty).Format("5").SkipDefault(-1);
        f.Value("difficulty_grade", &Level::Grade);
        f.Value("target", &Level::Target);
        f.List("order", &Level::Orders).Parent("orders");
        f.List("reward", &Level::Rewards).Parent("rewards");
        f.List("reward", &Level::DifficultRewards).Parent("difficult_rewards");
    }
};
struct Balance final : Tarvik::Config<Balance> {
    std::vector<Level> Levels;
    static void Describe(Fields<Balance>& f) {
        f.Element("root");
        f.List("level", &Balance::Levels).Parent("levels");
    }
};

std::string BalanceText(size_t size) {
    std::string text = "<root>\n  <levels>\n";
    for (int i = 0; text.size() < size; ++i) {
        text += Format(
            "    <level time=\"{0}s\" wait=\"{1}.5s\" spawn=\"3.25s\" steps=\"{2}\" den_order=\"1.{2}\" "
            "override_difficulty=\"0.{1}25\" difficulty_grade=\"Hard\">\n"
            "      <target type=\"money\" count=\"{0}\"/>\n      <orders>\n",
            90 + i % 60, 10 + i % 20, i % 7);
        for (int order = 0; order < 12; ++order)
            text += "        <order><alias value=\"burger_with_cheese\"/><alias value=\"cola\"/></order>\n";
        text +=
            "      </orders>\n      <rewards><reward type=\"booster\" count=\"2\"/></rewards>\n    "
            "</level>\n";
    }
    return text + "  </levels>\n</root>\n";
}

}  // namespace

void Bench::Configs() {
    std::string text = BalanceText(1024 * 1024);
    double bare = Fastest(20, [&] {
        xmlDocPtr document = xmlReadMemory(text.data(), int(text.size()), nullptr, nullptr, XML_PARSE_NONET);
        Keep(document);
        xmlFreeDoc(document);
    });
    double records = Fastest(20, [&] {
        Balance balance;
        if (!balance.Load(XmlDocument::Parse(text).Root())) std::abort();
        Keep(balance);
    });
    Report("a config of 1 MB as records, in libxml2's own parse", records / bare, 1.6, "times");
}
