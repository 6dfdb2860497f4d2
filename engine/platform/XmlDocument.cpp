#include "engine/platform/XmlDocument.h"

#include <libxml/parser.h>
#include <libxml/parserInternals.h>
#include <libxml/xmlschemas.h>
#include <libxml/xpath.h>
#include <libxml/xpathInternals.h>

#include "engine/core/Text.h"

namespace Engine {

// The static variable keeps two threads from starting libxml2 at the same time.
static void StartLibrary() {
    [[maybe_unused]] static const bool ready = (xmlInitParser(), true);
}

// All elements of a document in one array, linked by their indices; index 0 stands for none. The attributes of an
// element lie side by side in a second array, and the texts of both in blocks that never move.
struct XmlTree {
    struct Element {
        std::string_view Name, Text;
        uint32_t Parent = 0, Next = 0, FirstChild = 0, LastChild = 0;
        uint32_t FirstAttribute = 0, AttributeCount = 0;
        int32_t Line = 0;
    };

    std::vector<Element> Elements{1};
    std::vector<XmlAttribute> Attributes;
    uint32_t Root = 0;
    std::string Source;

    XmlTree() { StartLibrary(); }

    // Copies a text to where it stays as long as the tree.
    std::string_view Keep(std::string_view text) {
        if (text.empty()) return {};
        if (text.size() > _left) {
            _left = std::max<size_t>(text.size(), 32 * 1024);
            _blocks.push_back(std::make_unique_for_overwrite<char[]>(_left));
            _free = _blocks.back().get();
        }
        char* copy = _free;
        std::memcpy(copy, text.data(), text.size());
        _free += text.size();
        _left -= text.size();
        return {copy, text.size()};
    }

    uint32_t Add(uint32_t parent, std::string_view name, int line) {
        uint32_t index = uint32_t(Elements.size());
        Elements.push_back({.Name = Keep(name), .Parent = parent, .Line = line});
        if (parent == 0) {
            Root = index;
        } else {
            uint32_t& last = Elements[parent].LastChild;
            (last ? Elements[last].Next : Elements[parent].FirstChild) = index;
            last = index;
        }
        return index;
    }

    void AddAttribute(Element& element, std::string_view name, std::string_view value) {
        // A new attribute goes to the end of the array. The element's others are copied there first, unless
        // they are there already.
        if (element.FirstAttribute + element.AttributeCount != Attributes.size()) {
            uint32_t first = uint32_t(Attributes.size());
            Attributes.reserve(Attributes.size() + element.AttributeCount + 1);
            for (uint32_t i = 0; i < element.AttributeCount; i++) {
                Attributes.push_back(Attributes[element.FirstAttribute + i]);
            }
            element.FirstAttribute = first;
        }
        Attributes.push_back({Keep(name), Keep(value)});
        element.AttributeCount++;
    }

    XmlAttribute* FindAttribute(const Element& element, std::string_view name) {
        XmlAttribute* first = Attributes.data() + element.FirstAttribute;
        XmlAttribute* end = first + element.AttributeCount;
        XmlAttribute* found =
            std::find_if(first, end, [&](auto& attribute) { return attribute.Name == name; });
        return found == end ? nullptr : found;
    }

    void Write(std::string& out, uint32_t index, int depth) const;

private:
    std::vector<std::unique_ptr<char[]>> _blocks;
    char* _free = nullptr;
    size_t _left = 0;
};

namespace {

std::string_view View(const xmlChar* text) {
    return text ? reinterpret_cast<const char*>(text) : std::string_view();
}

std::string QualifiedName(std::string_view prefix, std::string_view name) {
    return prefix.empty() ? std::string(name) : std::string(prefix).append(":").append(name);
}

void CheckName(std::string_view name) {
    if (xmlValidateQName(BAD_CAST std::string(name).c_str(), 0) == 0) return;
    throw Error("XML can't have the name \"" + std::string(name) + "\"");
}

// `Element` holds an index in XmlTree::Elements, though its type is a pointer.
struct Fault {
    std::string Text;
    int Line = 0, Column = 0;
    void* Element = nullptr;
};
using Faults = std::vector<Fault>;

void CollectFault(void* faults, xmlErrorPtr error) {
    if (error->level < XML_ERR_ERROR) return;
    std::string text(Trim(error->message ? error->message : "unknown fault"));
    void* element = nullptr;
    if (auto node = static_cast<xmlNodePtr>(error->node)) {
        element = (node->type == XML_ELEMENT_NODE ? node : node->parent)->_private;
    }
    static_cast<Faults*>(faults)->push_back({std::move(text), error->line, error->int2, element});
}

struct FreeParser {
    void operator()(xmlParserCtxtPtr parser) const {
        xmlFreeDoc(parser->myDoc);  // xmlFreeParserCtxt doesn't free the document
        xmlFreeParserCtxt(parser);
    }
};
using ParserOwner = std::unique_ptr<xmlParserCtxt, FreeParser>;

// Builds the XmlTree while libxml2 reads the text, without libxml2's own tree in between.
class TreeReader {
public:
    explicit TreeReader(XmlTree& tree) : _tree(tree) {}

    void Read(std::string_view text) {
        _context = text.empty() || text.size() > INT_MAX
                       ? nullptr
                       : xmlCreateMemoryParserCtxt(text.data(), int(text.size()));
        if (!_context) Fail({"there is no document", 1, 1});
        ParserOwner owner(_context);
        // An estimate, so that the arrays grow less often.
        _tree.Elements.reserve(1 + text.size() / 32);
        _tree.Attributes.reserve(text.size() / 24);
        // Texts in memory are UTF-8, whatever their first line says.
        xmlCtxtUseOptions(_context, XML_PARSE_NOENT | XML_PARSE_NONET | XML_PARSE_IGNORE_ENC);

        xmlSAXHandler calls{};
        calls.initialized = XML_SAX2_MAGIC;
        calls.startElementNs = [](void* self, const xmlChar* name, const xmlChar* prefix, const xmlChar*,
                                  int spaces, const xmlChar** space, int count, int,
                                  const xmlChar** attributes) {
            static_cast<TreeReader*>(self)->Open(name, prefix, spaces, space, count, attributes);
        };
        calls.endElementNs = [](void* self, const xmlChar*, const xmlChar*, const xmlChar*) {
            static_cast<TreeReader*>(self)->Close();
        };
        calls.characters = calls.ignorableWhitespace =
            calls.cdataBlock = [](void* self, const xmlChar* text, int size) {
                static_cast<TreeReader*>(self)->AddText({reinterpret_cast<const char*>(text), size_t(size)});
            };
        calls.entityDecl = [](void* self, const xmlChar* name, int, const xmlChar*, const xmlChar*,
                              xmlChar*) { static_cast<TreeReader*>(self)->RefuseEntity(name); };
        calls.getEntity = [](void* self, const xmlChar* name) -> xmlEntityPtr {
            static_cast<TreeReader*>(self)->RefuseEntity(name);
            return nullptr;
        };
        calls.serror = [](void* self, xmlErrorPtr error) {
            CollectFault(&static_cast<TreeReader*>(self)->_faults, error);
        };
        *_context->sax = calls;
        _context->userData = this;
        xmlParseDocument(_context);

        if (!_faults.empty()) Fail(_faults[0]);
        if (!_context->wellFormed)
            Fail({"the document is malformed", _context->input ? _context->input->line : 1, 1});
    }

private:
    struct OpenElement {
        uint32_t Index;
        std::string Text;
    };

    void Open(const xmlChar* name, const xmlChar* prefix, int spaces, const xmlChar** space, int count,
              const xmlChar** attributes) {
        uint32_t parent = _depth ? _open[_depth - 1].Index : 0;
        uint32_t index = prefix ? _tree.Add(parent, QualifiedName(View(prefix), View(name)), TagLine())
                                : _tree.Add(parent, View(name), TagLine());
        XmlTree::Element& element = _tree.Elements[index];
        element.FirstAttribute = uint32_t(_tree.Attributes.size());
        for (; spaces > 0; spaces--, space += 2) {
            std::string_view declared = View(space[0]);
            _tree.AddAttribute(element, declared.empty() ? "xmlns" : QualifiedName("xmlns", declared),
                               View(space[1]));
        }
        for (; count > 0; count--, attributes += 5) {
            auto value = reinterpret_cast<const char*>(attributes[3]);
            std::string_view whole(value, size_t(reinterpret_cast<const char*>(attributes[4]) - value));
            if (attributes[1]) {
                _tree.AddAttribute(element, QualifiedName(View(attributes[1]), View(attributes[0])), whole);
            } else {
                _tree.AddAttribute(element, View(attributes[0]), whole);
            }
        }

        if (_depth == _open.size()) _open.emplace_back();
        _open[_depth].Index = index;
        _open[_depth].Text.clear();
        _depth++;
    }

    void Close() {
        _depth--;
        XmlTree::Element& element = _tree.Elements[_open[_depth].Index];
        std::string_view text = _open[_depth].Text;
        if (element.FirstChild && Trim(text).empty()) return;  // only the layout of the file
        element.Text = _tree.Keep(text);
    }

    void AddText(std::string_view text) {
        if (_depth) _open[_depth - 1].Text += text;
    }

    // libxml2 stands at the tag's end, which may lie some lines below its beginning.
    int TagLine() const {
        const xmlChar* at = _context->input->cur;
        int line = _context->input->line;
        while (at > _context->input->base && *--at != '<') line -= *at == '\n';
        return line;
    }

    void RefuseEntity(const xmlChar* name) {
        std::string text = "the entity \"" + std::string(View(name)) + "\" is not allowed";
        _faults.push_back({std::move(text), _context->input->line, _context->input->col});
        xmlStopParser(_context);
    }

    [[noreturn]] void Fail(const Fault& fault) const {
        throw ParseError(_tree.Source, fault.Line, fault.Column, fault.Text);
    }

    XmlTree& _tree;
    xmlParserCtxtPtr _context = nullptr;
    // May be longer than `_depth`: closed elements stay, so that their texts' memory is used again.
    std::vector<OpenElement> _open;
    size_t _depth = 0;
    Faults _faults;
};

void AppendEscaped(std::string& out, std::string_view text, bool inAttribute) {
    for (size_t at = 0; at < text.size();) {
        char c = text[at];
        if (static_cast<unsigned char>(c) >= 0x80) {
            char32_t character = NextChar(text, at);
            AppendChar(out, character == 0xFFFE || character == 0xFFFF ? ReplacementChar : character);
            continue;
        }
        at++;
        if (c == '&') {
            out += "&amp;";
        } else if (c == '<') {
            out += "&lt;";
        } else if (c == '>') {
            out += "&gt;";
        } else if (c == '"' && inAttribute) {
            out += "&quot;";
        } else if (c == '\r' || ((c == '\n' || c == '\t') && inAttribute)) {
            out += "&#" + ToText(int32_t(c)) + ";";
        } else if (c < ' ' && c != '\n' && c != '\t') {
            AppendChar(out, ReplacementChar);  // XML has no way to write these characters
        } else {
            out += c;
        }
    }
}

// A document of libxml2, which XPath and schemas need.
using Dom = std::unique_ptr<xmlDoc, decltype(&xmlFreeDoc)>;

// Stores in each element of the copy its index in `tree`, and returns the element for `wanted`.
xmlNodePtr Link(const XmlTree& tree, uint32_t index, xmlNodePtr copy, uint32_t wanted) {
    copy->_private = reinterpret_cast<void*>(uintptr_t(index));
    xmlNodePtr found = index == wanted ? copy : nullptr;
    xmlNodePtr childCopy = xmlFirstElementChild(copy);
    for (uint32_t child = tree.Elements[index].FirstChild; child; child = tree.Elements[child].Next) {
        if (xmlNodePtr below = Link(tree, child, childCopy, wanted)) found = below;
        childCopy = xmlNextElementSibling(childCopy);
    }
    return found;
}

Dom ToDom(const XmlTree& tree, uint32_t wanted, xmlNodePtr& found) {
    std::string text;
    if (tree.Root) tree.Write(text, tree.Root, 0);
    constexpr int Options = XML_PARSE_NONET | XML_PARSE_NOBLANKS | XML_PARSE_NOERROR | XML_PARSE_NOWARNING;
    Dom dom(xmlReadMemory(text.data(), int(text.size()), nullptr, "UTF-8", Options), xmlFreeDoc);
    if (!dom) throw Error(tree.Source + ": this document can't be searched or checked");
    found = Link(tree, tree.Root, xmlDocGetRootElement(dom.get()), wanted);
    return dom;
}

}  // namespace

void XmlTree::Write(std::string& out, uint32_t index, int depth) const {
    const Element& element = Elements[index];
    out.append("<").append(element.Name);
    for (uint32_t i = 0; i < element.AttributeCount; i++) {
        const XmlAttribute& attribute = Attributes[element.FirstAttribute + i];
        out.append(" ").append(attribute.Name).append("=\"");
        AppendEscaped(out, attribute.Value, true);
        out += '"';
    }
    if (!element.FirstChild && element.Text.empty()) {
        out += "/>";
        return;
    }

    out += '>';
    AppendEscaped(out, element.Text, false);
    // Line ends beside a text would become part of the text.
    bool spread = element.Text.empty() && depth >= 0;
    for (uint32_t child = element.FirstChild; child; child = Elements[child].Next) {
        if (spread) out.append("\n").append(2 * size_t(depth) + 2, ' ');
        Write(out, child, spread ? depth + 1 : -1);
    }
    if (spread) out.append("\n").append(2 * size_t(depth), ' ');
    out.append("</").append(element.Name).append(">");
}

std::string_view XmlNode::Name() const {
    return _tree ? _tree->Elements[_index].Name : std::string_view();
}
std::string_view XmlNode::Text() const {
    return _tree ? _tree->Elements[_index].Text : std::string_view();
}
int XmlNode::Line() const {
    return _tree ? _tree->Elements[_index].Line : 0;
}

std::optional<std::string_view> XmlNode::Attribute(std::string_view name) const {
    if (!_tree) return std::nullopt;
    const XmlAttribute* attribute = _tree->FindAttribute(_tree->Elements[_index], name);
    return attribute ? std::optional(attribute->Value) : std::nullopt;
}

std::span<const XmlAttribute> XmlNode::Attributes() const {
    if (!_tree) return {};
    const XmlTree::Element& element = _tree->Elements[_index];
    return {_tree->Attributes.data() + element.FirstAttribute, element.AttributeCount};
}

XmlNode XmlNode::Parent() const {
    return _tree ? XmlNode(_tree, _tree->Elements[_index].Parent) : XmlNode();
}

XmlNode XmlNode::Child(std::string_view name) const {
    if (!_tree) return {};
    XmlNode first(_tree, _tree->Elements[_index].FirstChild);
    return !first || name.empty() || first.Name() == name ? first : first.Next(name);
}

XmlNode XmlNode::Next(std::string_view name) const {
    if (!_tree) return {};
    uint32_t next = _tree->Elements[_index].Next;
    while (next && !name.empty() && _tree->Elements[next].Name != name) next = _tree->Elements[next].Next;
    return {_tree, next};
}

XmlChildren XmlNode::Children(std::string_view name) const {
    return {Child(name), name};
}

// Finds a path of names alone, such as "levels/level/@time", without a copy of the document. Returns nullopt
// for other paths.
static std::optional<std::vector<XmlMatch>> SelectByNames(XmlNode from, std::string_view path) {
    auto isOfName = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-' || c == '.'; };
    std::vector<XmlMatch> found = {{from, {}}};
    for (std::string_view step : Split(path, '/')) {
        bool isAttribute = step.starts_with('@');
        if (isAttribute) step.remove_prefix(1);
        bool isName = !step.empty() && (std::isalpha(uint8_t(step[0])) || step[0] == '_');
        if (!isName || !std::ranges::all_of(step, isOfName)) return std::nullopt;
        std::vector<XmlMatch> next;
        for (const XmlMatch& match : found) {
            if (!match.AttributeName.empty()) continue;  // nothing is below an attribute
            if (!isAttribute)
                for (XmlNode child : match.Node.Children(step)) next.push_back({child, {}});
            else if (match.Node.Attribute(step))
                next.push_back({match.Node, std::string(step)});
        }
        found = std::move(next);
    }
    return found;
}

std::vector<XmlMatch> XmlNode::Select(const std::string& xpath) const {
    if (!_tree) return {};
    if (auto found = SelectByNames(*this, xpath)) return *std::move(found);
    xmlNodePtr here = nullptr;
    Dom dom = ToDom(*_tree, _index, here);
    if (!here) return {};  // the element is no longer in the document

    std::unique_ptr<xmlXPathContext, decltype(&xmlXPathFreeContext)> context(xmlXPathNewContext(dom.get()),
                                                                             xmlXPathFreeContext);
    Faults faults;
    context->userData = &faults;
    context->error = CollectFault;
    std::unique_ptr<xmlXPathObject, decltype(&xmlXPathFreeObject)> result(
        xmlXPathNodeEval(here, BAD_CAST xpath.c_str(), context.get()), xmlXPathFreeObject);
    if (!result || result->type != XPATH_NODESET) {
        std::string why = faults.empty() ? "it selects no part of a document" : faults[0].Text;
        throw Error("XPath \"" + xpath + "\": " + why);
    }

    std::vector<XmlMatch> matches;
    xmlNodeSetPtr nodes = result->nodesetval;
    if (nodes) xmlXPathNodeSetSort(nodes);
    for (int i = 0; nodes && i < nodes->nodeNr; i++) {
        xmlNodePtr node = nodes->nodeTab[i];
        std::string attribute;
        if (node->type == XML_ATTRIBUTE_NODE) {
            attribute = QualifiedName(node->ns ? View(node->ns->prefix) : "", View(node->name));
        }
        if (node->type != XML_ELEMENT_NODE) node = node->parent;  // the document itself has no parent
        if (!node || node->type != XML_ELEMENT_NODE) continue;
        matches.push_back({{_tree, uint32_t(uintptr_t(node->_private))}, std::move(attribute)});
    }
    return matches;
}

XmlTree& XmlNode::Writable() const {
    if (!_tree) throw Error("An absent XML element can't be changed");
    return *_tree;
}

XmlNode XmlNode::Add(std::string_view name) {
    XmlTree& tree = Writable();
    CheckName(name);
    return {&tree, tree.Add(_index, name, 0)};
}

void XmlNode::SetAttribute(std::string_view name, std::string_view value) {
    XmlTree& tree = Writable();
    XmlTree::Element& element = tree.Elements[_index];
    if (XmlAttribute* attribute = tree.FindAttribute(element, name)) {
        attribute->Value = tree.Keep(value);
    } else {
        CheckName(name);
        tree.AddAttribute(element, name, value);
    }
}

void XmlNode::RemoveAttribute(std::string_view name) {
    XmlTree& tree = Writable();
    XmlTree::Element& element = tree.Elements[_index];
    XmlAttribute* attribute = tree.FindAttribute(element, name);
    if (!attribute) return;
    XmlAttribute* end = tree.Attributes.data() + element.FirstAttribute + element.AttributeCount;
    std::move(attribute + 1, end, attribute);
    element.AttributeCount--;
}

void XmlNode::SetText(std::string_view text) {
    XmlTree& tree = Writable();
    tree.Elements[_index].Text = tree.Keep(text);
}

void XmlNode::Remove() {
    XmlTree& tree = Writable();
    XmlTree::Element& removed = tree.Elements[_index];
    uint32_t before = 0;
    if (uint32_t parentIndex = std::exchange(removed.Parent, 0)) {
        XmlTree::Element& parent = tree.Elements[parentIndex];
        for (uint32_t at = parent.FirstChild; at != _index; at = tree.Elements[at].Next) before = at;
        (before ? tree.Elements[before].Next : parent.FirstChild) = removed.Next;
        if (parent.LastChild == _index) parent.LastChild = before;
    } else if (tree.Root == _index) {
        tree.Root = 0;
    }
    // The removed element still knows the next one, so that a loop over the children goes on.
}

void XmlNode::SortChildren(const std::function<int(std::string_view name)>& rank) {
    XmlTree& tree = Writable();
    std::vector<std::pair<int, uint32_t>> children;
    for (XmlNode child : Children()) children.emplace_back(rank(child.Name()), child._index);
    std::stable_sort(children.begin(), children.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });
    uint32_t next = 0;
    for (size_t i = children.size(); i-- > 0; next = children[i].second)
        tree.Elements[children[i].second].Next = next;
    tree.Elements[_index].FirstChild = next;
    tree.Elements[_index].LastChild = children.empty() ? 0 : children.back().second;
}

std::string_view XmlMatch::Value() const {
    return AttributeName.empty() ? Node.Text() : Node.Attribute(AttributeName).value_or("");
}

void XmlMatch::SetValue(std::string_view value) {
    if (AttributeName.empty()) {
        Node.SetText(value);
    } else {
        Node.SetAttribute(AttributeName, value);
    }
}

XmlDocument::XmlDocument() : _tree(std::make_unique<XmlTree>()) {}
XmlDocument::XmlDocument(XmlDocument&&) noexcept = default;
XmlDocument& XmlDocument::operator=(XmlDocument&&) noexcept = default;
XmlDocument::~XmlDocument() = default;

XmlDocument XmlDocument::Parse(std::string_view text, std::string_view source) {
    XmlDocument document;
    document._tree->Source = source;
    TreeReader(*document._tree).Read(text);
    return document;
}

const std::string& XmlDocument::Source() const {
    return _tree->Source;
}
XmlNode XmlDocument::Root() const {
    return {_tree.get(), _tree->Root};
}

XmlNode XmlDocument::MakeRoot(std::string_view name) {
    CheckName(name);
    return {_tree.get(), _tree->Add(0, name, 0)};
}

std::string XmlDocument::ToText() const {
    std::string out = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n";
    if (!_tree->Root) return out;
    _tree->Write(out, _tree->Root, 0);
    return out += '\n';
}

struct XmlSchema::Compiled {
    Dom Text{nullptr, xmlFreeDoc};
    // The compiled schema refers to `Text`, which must outlive it.
    std::unique_ptr<xmlSchema, decltype(&xmlSchemaFree)> Schema{nullptr, xmlSchemaFree};
};

namespace {

Dom ReadSchema(std::string_view text, Faults& faults) {
    ParserOwner context(xmlNewParserCtxt());
    constexpr int Options = XML_PARSE_NONET | XML_PARSE_IGNORE_ENC | XML_PARSE_NOERROR | XML_PARSE_NOWARNING;
    Dom dom(xmlCtxtReadMemory(context.get(), text.data(), int(text.size()), nullptr, nullptr, Options),
            xmlFreeDoc);
    if (xmlErrorPtr error = xmlCtxtGetLastError(context.get())) CollectFault(&faults, error);
    return dom;
}

}  // namespace

XmlSchema::XmlSchema(std::string_view schema, std::string_view base)
    : _compiled(std::make_unique<Compiled>()) {
    StartLibrary();
    Faults faults;
    auto check = [&](bool fine) {
        if (fine && faults.empty()) return;
        if (faults.empty()) faults.push_back({"it is empty"});
        throw Error("XML schema, line " + Engine::ToText(faults[0].Line) + ": " + faults[0].Text);
    };

    Dom& text = _compiled->Text;
    text = ReadSchema(schema, faults);
    check(text != nullptr);
    if (!base.empty()) {
        // Copies the elements of the base into the schema, each with the namespaces of the base's root.
        Dom other = ReadSchema(base, faults);
        check(other != nullptr);
        xmlNodePtr from = xmlDocGetRootElement(other.get());
        for (xmlNodePtr child = xmlFirstElementChild(from); child; child = xmlNextElementSibling(child)) {
            xmlNodePtr copy =
                xmlAddChild(xmlDocGetRootElement(text.get()), xmlDocCopyNode(child, text.get(), 1));
            for (xmlNsPtr space = from->nsDef; space; space = space->next)
                xmlNewNs(copy, space->href, space->prefix);
        }
    }

    std::unique_ptr<xmlSchemaParserCtxt, decltype(&xmlSchemaFreeParserCtxt)> parser(
        xmlSchemaNewDocParserCtxt(text.get()), xmlSchemaFreeParserCtxt);
    xmlSchemaSetParserStructuredErrors(parser.get(), CollectFault, &faults);
    _compiled->Schema.reset(xmlSchemaParse(parser.get()));
    check(_compiled->Schema != nullptr);
}

XmlSchema::XmlSchema(XmlSchema&&) noexcept = default;
XmlSchema& XmlSchema::operator=(XmlSchema&&) noexcept = default;
XmlSchema::~XmlSchema() = default;

std::vector<std::string> XmlSchema::FaultsOf(const XmlDocument& document) const {
    const XmlTree& tree = *document._tree;
    xmlNodePtr ignored = nullptr;
    Dom dom = ToDom(tree, 0, ignored);
    std::unique_ptr<xmlSchemaValidCtxt, decltype(&xmlSchemaFreeValidCtxt)> check(
        xmlSchemaNewValidCtxt(_compiled->Schema.get()), xmlSchemaFreeValidCtxt);
    Faults faults;
    xmlSchemaSetValidStructuredErrors(check.get(), CollectFault, &faults);
    if (xmlSchemaValidateDoc(check.get(), dom.get()) < 0) faults.push_back({"the check itself failed"});

    std::vector<std::string> texts;
    for (const Fault& fault : faults) {
        int line = tree.Elements[uintptr_t(fault.Element)].Line;
        texts.push_back(tree.Source + ":" + Engine::ToText(line) + ": " + fault.Text);
    }
    return texts;
}

}  // namespace Engine
