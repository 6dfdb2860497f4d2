/*
 * Parses a calendar config, completes it in place, and writes a second document in which each
 * occasion of a repeating event stands on its own. CompleteEvents has to go first, so that the
 * writer finds full events and can drop the attributes in `Ours`. Writer then copies from the
 * completed document into the new one: WriteEvents lays out the children of "events" by start
 * time, and Write copies an element with what is below it. Mistakes end in an Engine::Error with
 * the source and line.
 */
#include "tools/bundles/Calendar.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/platform/XmlDocument.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/utils/TimeDelta.h"

namespace Tools {

using Engine::DateTime;
using Engine::XmlNode;

static constexpr const char *Id = "event_id", *Start = "start_time", *End = "end_time";
static constexpr const char *Like = "like", *Every = "every", *Until = "until", *Count = "times";
// Attributes that aren't copied into the game's config. A repetition gets a `like` of its own.
static constexpr std::string_view Ours[] = {Like, Every, Until, Count};

[[noreturn]] static void Complain(XmlNode node, std::string_view source, std::string_view problem) {
    throw Engine::Error(Engine::Format("{0}:{1}: {2}", source, node.Line(), problem));
}

// Reads an attribute that has to be above T(). A missing one is parsed as empty text, and a zero
// or negative value ends in Complain, so times="0" is an error. WriteEvents relies on this: with
// an `every` of zero its loop wouldn't end.
template <class T>
static T ValueAt(XmlNode node, const char* name, std::string_view source) {
    const std::string_view text = node.Attribute(name).value_or("");
    const T value = Tarvik::ParseValue<T>(text, Tarvik::TimeDeltaFormat::Complex);
    if (value <= T()) Complain(node, source, Engine::Format("{0}=\"{1}\" says nothing", name, text));
    return value;
}

// ---- Events that are like others ---------------------------------------------------------------------

// Adds the elements and attributes of `model` that the node lacks. Elements of the same name are matched in
// their order: the node's second one is completed by the second one of `model`.
static void Complete(XmlNode node, XmlNode model) {
    // Collected first, because adding an attribute to `node` changes `model.Attributes()`, too.
    std::vector<std::pair<std::string, std::string>> missing;
    for (const Engine::XmlAttribute& each : model.Attributes())
        if (!node.Attribute(each.Name)) missing.emplace_back(each.Name, each.Value);
    for (const auto& [name, value] : missing) node.SetAttribute(name, value);
    std::map<std::string, XmlNode> last;
    for (XmlNode each : model.Children()) {
        const auto [before, isFirst] = last.try_emplace(std::string(each.Name()));
        // If `model` has two elements of a name and the node has one, the first two are matched,
        // Next then finds nothing, and a second one is added empty and filled by the recursion.
        XmlNode own = isFirst ? node.Child(each.Name()) : before->second.Next(each.Name());
        if (!own) own = node.Add(each.Name());
        before->second = own;
        Complete(own, each);
    }
}

static void CompleteEvents(XmlNode node, std::map<std::string, XmlNode>& known, std::string_view source) {
    if (const auto like = node.Attribute(Like)) {
        const auto model = known.find(std::string(*like));
        if (model == known.end()) Complain(node, source, "there is no such event before this one");
        Complete(node, model->second);
    }
    for (XmlNode inner : node.Children()) CompleteEvents(inner, known, source);
    // An event becomes known only when it and its inner events are complete. So a third event can
    // be like the second, which is like the first, and gets everything from both. If an id comes
    // twice, emplace keeps the first event.
    if (const auto id = node.Attribute(Id)) known.emplace(*id, node);
}

static bool HoldsEvents(XmlNode node) {
    for (XmlNode each : node.Children())
        if (each.Attribute(Id) || HoldsEvents(each)) return true;
    return false;
}

// ---- Writing -----------------------------------------------------------------------------------------

class Writer {
public:
    Writer(std::string_view source) : _source(source) {}

    // Copies an element. If `isRepeated`, events begin and end `later` ticks later, and get ids with their
    // first day.
    void Write(XmlNode from, XmlNode to, int64_t later = 0, bool isRepeated = false) const {
        for (const Engine::XmlAttribute& each : from.Attributes())
            if (std::ranges::find(Ours, each.Name) == std::end(Ours)) to.SetAttribute(each.Name, each.Value);
        // The first occasion comes here too, with `later` at 0: "dishes" becomes
        // "dishes_20261207". The next one, 28 days later, starts on 2027-01-04 and becomes
        // "dishes_20270104". Inner events move by the same ticks, so they need both times as well.
        if (isRepeated && from.Attribute(Id)) {
            const DateTime start = ValueAt<DateTime>(from, Start, _source) + later,
                           end = ValueAt<DateTime>(from, End, _source) + later;
            to.SetAttribute(Id, RepeatedId(from, start));
            to.SetAttribute(Start, *Tarvik::SerializeValue(start));
            to.SetAttribute(End, *Tarvik::SerializeValue(end));
        }
        for (XmlNode each : from.Children()) {
            // A repetition leaves this element out, since the game copies it from the first event.
            if (later && !each.Attribute(Id) && !HoldsEvents(each)) continue;
            const int32_t times = each.Attribute(Count) ? ValueAt<int32_t>(each, Count, _source) : 1;
            for (int32_t i = 0; i < times; ++i) Write(each, to.Add(each.Name()), later, isRepeated);
        }
    }

    void WriteEvents(XmlNode from, XmlNode to) const {
        struct Occasion {
            DateTime Start;
            XmlNode Event;
            int64_t Later;
        };
        std::vector<Occasion> occasions;
        for (XmlNode event : from.Children()) {
            const auto start = ValueAt<DateTime>(event, Start, _source);
            occasions.push_back({start, event, 0});
            if (!event.Attribute(Every)) continue;
            const int64_t every = ValueAt<Tarvik::TimeDelta>(event, Every, _source).Span;
            const auto until = ValueAt<DateTime>(event, Until, _source);
            // An occasion that starts exactly at `until` is still written. The first one is in the
            // list already, whatever `until` says.
            for (int64_t later = every; start + later <= until; later += every)
                occasions.push_back({start + later, event, later});
        }
        // All events are sorted together, and those that start at the same time keep their order
        // in the config.
        std::ranges::stable_sort(occasions, {}, &Occasion::Start);
        for (const auto& [start, event, later] : occasions) {
            XmlNode written = to.Add(event.Name());
            Write(event, written, later, event.Attribute(Every).has_value());
            // Set after Write, which drops the pattern's own `like`. The id is that of the first
            // occasion, which starts earlier and so stands before this one.
            if (later)
                written.SetAttribute(Like, RepeatedId(event, ValueAt<DateTime>(event, Start, _source)));
        }
    }

private:
    static std::string RepeatedId(XmlNode event, DateTime start) {
        return std::string(*event.Attribute(Id)) + "_" + start.ToText("yyyyMMdd");
    }

    std::string_view _source;
};

std::string WriteOutEvents(std::string_view config, std::string_view source) {
    const Engine::XmlDocument patterns = Engine::XmlDocument::Parse(config, source);
    std::map<std::string, XmlNode> known;
    CompleteEvents(patterns.Root(), known, source);

    Engine::XmlDocument written;
    const Writer writer(source);
    XmlNode root = written.MakeRoot(patterns.Root().Name());
    for (const Engine::XmlAttribute& each : patterns.Root().Attributes())
        root.SetAttribute(each.Name, each.Value);
    for (XmlNode each : patterns.Root().Children()) {
        const XmlNode copy = root.Add(each.Name());
        // Only "events" directly under the root are laid out in time. Elsewhere `every` has no
        // effect and is just left out of the copy.
        each.Name() == "events" ? writer.WriteEvents(each, copy) : writer.Write(each, copy);
    }
    return written.ToText();
}

}  // namespace Tools
