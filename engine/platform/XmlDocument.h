// XML files as a tree of elements, to read, search, change and write.
//
//     XmlDocument document = XmlDocument::Parse(text, "foods.xml");
//     for (XmlNode food : document.Root().Children("food")) Add(food.Attribute("name").value_or(""));
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Error.h"

namespace Engine {

class XmlChildren;
struct XmlMatch;
struct XmlTree;

struct XmlAttribute {
    std::string_view Name;
    std::string_view Value;
};

// One element, valid as long as its document. An absent element tests false and reads like an empty one;
// writing to it throws.
class XmlNode {
public:
    XmlNode() = default;
    explicit operator bool() const { return _tree; }
    bool operator==(const XmlNode&) const = default;

    std::string_view Name() const;
    std::string_view Text() const;  // the element's own text, without that of its children
    int Line() const;               // where the element's tag begins; 0 when it was not read from a text

    std::optional<std::string_view> Attribute(std::string_view name) const;
    // Valid until an attribute is added or removed anywhere in the document.
    std::span<const XmlAttribute> Attributes() const;

    XmlNode Parent() const;
    XmlNode Child(std::string_view name) const;
    XmlNode Next(std::string_view name = {}) const;          // the next sibling, or the next of that name
    XmlChildren Children(std::string_view name = {}) const;  // for loops; without a name, all children

    // The matches of an XPath expression from here, in document order. A wrong expression throws an Error.
    std::vector<XmlMatch> Select(const std::string& xpath) const;

    XmlNode Add(std::string_view name);  // a new last child
    void SetAttribute(std::string_view name, std::string_view value);
    void RemoveAttribute(std::string_view name);
    void SetText(std::string_view text);
    void Remove();
    // Smallest rank first; children of equal rank keep their order.
    void SortChildren(const std::function<int(std::string_view name)>& rank);

private:
    friend class XmlDocument;
    friend struct XmlTree;
    XmlNode(XmlTree* tree, uint32_t index) : _tree(index ? tree : nullptr), _index(index) {}
    XmlTree& Writable() const;

    XmlTree* _tree = nullptr;
    uint32_t _index = 0;
};

class XmlChildren {
public:
    class Iterator {
    public:
        Iterator(XmlNode node, std::string_view name) : _node(node), _name(name) {}
        XmlNode operator*() const { return _node; }
        Iterator& operator++() {
            _node = _node.Next(_name);
            return *this;
        }
        bool operator==(const Iterator& o) const { return _node == o._node; }

    private:
        XmlNode _node;
        std::string_view _name;
    };

    XmlChildren(XmlNode first, std::string_view name) : _first(first), _name(name) {}
    Iterator begin() const { return {_first, _name}; }
    Iterator end() const { return {{}, _name}; }

private:
    XmlNode _first;
    std::string_view _name;
};

// What XmlNode::Select finds: an element with its text, or one attribute of an element.
struct XmlMatch {
    XmlNode Node;
    std::string AttributeName;  // empty for the element

    std::string_view Value() const;
    void SetValue(std::string_view value);
};

class XmlDocument {
public:
    XmlDocument();  // empty: make a root first
    XmlDocument(XmlDocument&&) noexcept;
    XmlDocument& operator=(XmlDocument&&) noexcept;
    ~XmlDocument();

    // Comments are skipped. A text with entities of its own is refused, because they could fill the memory.
    // Throws a ParseError, whose message names the text as `source`.
    static XmlDocument Parse(std::string_view text, std::string_view source = "XML");

    const std::string& Source() const;
    XmlNode Root() const;
    XmlNode MakeRoot(std::string_view name);  // replaces the old root

    // Indents by two blanks a level, except inside elements that have a text.
    std::string ToText() const;

private:
    friend class XmlSchema;
    std::unique_ptr<XmlTree> _tree;
};

class XmlSchema {
public:
    // The schema may use the types of the base. Throws an Error when either text is wrong.
    explicit XmlSchema(std::string_view schema, std::string_view base = {});
    XmlSchema(XmlSchema&&) noexcept;
    XmlSchema& operator=(XmlSchema&&) noexcept;
    ~XmlSchema();

    // The faults, each as "foods.xml:12: what is wrong".
    std::vector<std::string> FaultsOf(const XmlDocument& document) const;

private:
    struct Compiled;
    std::unique_ptr<Compiled> _compiled;
};

}  // namespace Engine
