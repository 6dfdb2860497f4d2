/*
 * Checks reading, writing, searching and validating of XML. An XmlDocument owns the tree, and the
 * XmlNodes are light handles into it through which the tests read and change it; an absent node is
 * a handle that tests false. Text is parsed, changed and written back, and malformed input has to
 * end in a ParseError that names source, line and column. XmlSchema checks finished documents and
 * returns its findings as texts.
 */
#include "engine/platform/XmlDocument.h"

#include <gtest/gtest.h>

#include "tests/support/Expect.h"

using namespace Engine;

TEST(Xml, ReadsElementsAttributesAndTextsInOrder) {
    // The text is UTF-8 with a byte order mark although its declaration says utf-16, so the
    // declaration must not decide how it is read.
    XmlDocument document = XmlDocument::Parse(
        "\uFEFF"
        R"(<?xml version="1.0" encoding="utf-16"?>
<!-- skipped -->
<root b="2" a="1 &amp; &#x416;">
  <food name="Soup"/> <!-- skipped -->
  <other/>
  <food
      name="Cake"
      price="5">so<!-- -->ft &lt;<![CDATA[&]]></food>
  <blank>  </blank>
</root>)");
    XmlNode root = document.Root();
    ASSERT_EQ(root.Attributes().size(), 2u);
    EXPECT_EQ(root.Attributes()[0].Name, "b");
    EXPECT_EQ(root.Attribute("a"), "1 & Ж");
    EXPECT_EQ(root.Attribute("c"), std::nullopt);
    // The line breaks between root's children don't count as text, while the blanks in "blank",
    // which holds nothing else, are kept.
    EXPECT_EQ(root.Text(), "");

    std::string names;
    for (XmlNode child : root.Children()) names += std::string(child.Name()) + " ";
    EXPECT_EQ(names, "food other food blank ");
    std::vector<XmlNode> foods;
    for (XmlNode food : root.Children("food")) foods.push_back(food);
    ASSERT_EQ(foods.size(), 2u);
    // The text is joined across the comment and the CDATA section: "so", "ft <" and "&".
    EXPECT_EQ(foods[1].Text(), "soft <&");
    // The line on which the tag opens, not the one on which its attributes end.
    EXPECT_EQ(foods[1].Line(), 6);
    EXPECT_EQ(foods[1].Parent(), root);
    EXPECT_EQ(root.Child("blank").Text(), "  ");

    // Looking below an absent node gives another absent node, so a path can be followed without a
    // check at each step. Reading from it finds nothing; only changing it throws.
    XmlNode absent = root.Child("none").Child("deeper");
    EXPECT_FALSE(absent);
    EXPECT_EQ(absent.Attribute("x"), std::nullopt);
    EXPECT_THROW(absent.SetText("x"), Error);
}

TEST(Xml, AMalformedTextNamesSourceLineAndColumn) {
    struct Row {
        std::string Text;
        int Line;
    };
    std::string nested;
    // So many open elements would exhaust the stack of a reader that recurses without a limit.
    for (int i = 0; i < 50'000; i++) nested += "<a>";
    // In turn: an empty text, a wrong end tag, an attribute given twice, a second root, an
    // undeclared entity, a byte that is not UTF-8, an undeclared prefix and nesting that is too
    // deep.
    for (Row row : {Row{"", 1},
                    {"<a>\n<b></a>", 2},
                    {"<a>\n<b x='1' x='2'/></a>", 2},
                    {"<a/>\n<b/>", 2},
                    {"<a>\n\n&unknown;</a>", 3},
                    {"<a>\n\xFF</a>", 2},
                    {"<a>\n<p:b/></a>", 2},
                    {nested, 1}}) {
        try {
            XmlDocument::Parse(row.Text, "foods.xml");
            ADD_FAILURE() << row.Text;
        } catch (const ParseError& e) {
            EXPECT_EQ(e.Line(), row.Line) << e.what();
            EXPECT_GT(e.Column(), 0) << e.what();
            EXPECT_TRUE(std::string(e.what()).starts_with("foods.xml:" + std::to_string(row.Line) + ":"))
                << e.what();
        }
    }
}

TEST(Xml, EntitiesAreRefusedBeforeTheyFetchOrMultiply) {
    // An external entity, an internal one and a parameter entity. The first and the last would
    // make the parser open a file or an address, and internal ones can be nested until a short
    // text grows huge.
    for (const char* entity : {"<!ENTITY x SYSTEM 'file:///etc/passwd'>", "<!ENTITY x 'ha'>",
                               "<!ENTITY % x SYSTEM 'http://127.0.0.1:1/'> %x;"}) {
        EXPECT_THROW(XmlDocument::Parse("<!DOCTYPE a [" + std::string(entity) + "]><a>&x;</a>"), ParseError)
            << entity;
    }
    // Here the document type itself lies outside, in a source that never ends.
    EXPECT_THROW(XmlDocument::Parse("<!DOCTYPE a SYSTEM 'file:///dev/zero'><a>&x;</a>"), ParseError);
}

TEST(Xml, WhatIsWrittenReadsBackTheSame) {
    XmlDocument document;
    XmlNode root = document.MakeRoot("root");
    XmlNode first = root.Add("first");
    XmlNode second = root.Add("second");
    first.SetAttribute("a", "<\"&\n\t>");
    second.SetAttribute("b", "1");
    first.SetAttribute("c", "2");  // `first`'s attributes move behind `second`'s in the document's array
    // Has to find "a" at its new place, and replaces the value without moving it behind "c".
    first.SetAttribute("a", "line\n\"two\"");
    // A parser turns a plain "\r\n" into "\n", so the "\r" has to be written as &#13; to come
    // back.
    second.SetText(" 1 < 2\r\n ");
    second.Add("inner").Add("deep");
    root.Add("gone").Add("too");
    root.Child("gone").Remove();
    // XML 1.0 can't hold this character even as a reference, so U+FFFD is written in its place.
    root.Add("last").SetAttribute("bad", "\x01");

    std::string text = document.ToText();
    // The line break in the attribute is written as &#10;, since a parser would read a plain one
    // as a space. Nothing inside "second" is indented: it has text, and added white space would
    // become part of that.
    EXPECT_EQ(text, R"(<?xml version="1.0" encoding="utf-8"?>
<root>
  <first a="line&#10;&quot;two&quot;" c="2"/>
  <second b="1"> 1 &lt; 2&#13;
 <inner><deep/></inner></second>
  <last bad=")"
                    "\uFFFD"
                    R"("/>
</root>
)");
    XmlDocument again = XmlDocument::Parse(text);
    EXPECT_EQ(again.ToText(), text);
    EXPECT_EQ(again.Root().Child("first").Attribute("a"), "line\n\"two\"");
    EXPECT_EQ(again.Root().Child("second").Text(), " 1 < 2\r\n ");

    first.RemoveAttribute("a");
    EXPECT_EQ(first.Attributes().size(), 1u);
    EXPECT_EQ(first.Attribute("c"), "2");
    EXPECT_THROW(root.Add("two words"), Error);
    // Removes the child the loop stands on, so the range must find the next one without relying on
    // the removed node.
    for (XmlNode child : root.Children()) child.Remove();
    EXPECT_FALSE(root.Child(""));
}

TEST(Xml, XPathFindsAndChangesAttributesAndTexts) {
    XmlDocument document =
        XmlDocument::Parse(R"(<root><food name="a" price="1"/><box><food name="b" price="2">t</food>
        </box><food name="c" price="3"/></root>)");
    auto names = [](const std::vector<XmlMatch>& matches) {
        std::string text;
        for (const XmlMatch& match : matches) text += match.Value();
        return text;
    };
    // A plain path starts at the node and goes one level per step, so "b", which lies in the box,
    // is found only with "//".
    EXPECT_EQ(names(document.Root().Select("food/@name")), "ac");
    EXPECT_EQ(names(document.Root().Select("//food/@name")), "abc");
    EXPECT_EQ(names(document.Root().Select("box/food/@name")),
              names(document.Root().Select("./box/food/@name")));
    // The prices are compared as numbers, and text() matches the text itself, so its Value is "t".
    EXPECT_EQ(names(document.Root().Child("box").Select("food[@price>1]/text()")), "t");
    EXPECT_EQ(document.Root().Child("box").Select("..")[0].Node, document.Root());
    EXPECT_TRUE(document.Root().Select("drink").empty());

    // A match refers to the document, not to a copy: the next Select already finds the price 30.
    for (XmlMatch& match : document.Root().Select("food[@name='c']/@price")) match.SetValue("30");
    EXPECT_EQ(document.Root().Select("food[@price=30]").size(), 1u);

    // A broken expression, one that gives a number instead of nodes, and a prefix that nobody
    // declared. The error has to quote the expression.
    for (const char* bad : {"food[", "count(food)", "x:food"}) {
        ExpectError([&] { document.Root().Select(bad); }, bad);
    }
}

TEST(Xml, ASchemaAndItsBaseFindFaultsByLine) {
    // Defines the type Price, a whole number from 0 up, which the schema below uses without
    // defining or including it.
    const char* base =
        R"(<schema xmlns="http://www.w3.org/2001/XMLSchema" xmlns:x="http://www.w3.org/2001/XMLSchema">
        <simpleType name="Price"><restriction base="x:int"><minInclusive value="0"/></restriction></simpleType></schema>)";
    const char* schema =
        R"(<xs:schema xmlns:xs="http://www.w3.org/2001/XMLSchema"><xs:element name="root"><xs:complexType>
        <xs:sequence><xs:element name="food" maxOccurs="9"><xs:complexType>
        <xs:attribute name="price" type="Price" use="required"/></xs:complexType></xs:element></xs:sequence>
        </xs:complexType></xs:element></xs:schema>)";
    XmlSchema check(schema, base);
    EXPECT_TRUE(check.FaultsOf(XmlDocument::Parse("<root><food price='3'/></root>")).empty());

    auto faults = check.FaultsOf(
        XmlDocument::Parse("<root>\n<food price='3'/>\n<food/>\n<food price='-1'/></root>", "f.xml"));
    // One bad value may be reported more than once, so only the first and the last fault are
    // pinned to a line.
    ASSERT_GE(faults.size(), 2u);
    EXPECT_TRUE(faults.front().starts_with("f.xml:3: ")) << faults.front();
    EXPECT_TRUE(faults.back().starts_with("f.xml:4: ")) << faults.back();

    // Without the base nothing defines Price, so the schema itself is refused.
    ExpectError([&] { XmlSchema alone(schema); }, "Price");
    ExpectError([&] { XmlSchema broken("<schema"); }, "line 1");
}
