/*
 * Parses one small document to check names, texts, attributes and children, then feeds the parser
 * texts that must fail as a whole. A failure carries a message that says where it happened.
 */
#include <gtest/gtest.h>

#include <string>

#include "platform/data/Xml.h"

namespace platform {
namespace {

TEST(Xml, ReadsElementsWithTheirTextAndAttributes) {
    const auto root = parseXml(R"(<?xml version="1.0"?>
        <!-- a list -->
        <List version='2'>
            <Object name="a &amp; b" empty=""/>
            <Text> one &lt;<!-- not this --> two <![CDATA[<&>]]> </Text>
            <Object name="é"/>
        </List>)");
    ASSERT_TRUE(root) << root.error().text;
    EXPECT_EQ(root->name, "List");
    // The line breaks and blanks between the children do not count as text.
    EXPECT_EQ(root->text, "");
    EXPECT_EQ(root->attribute("version"), "2");
    ASSERT_EQ(root->children.size(), 3u);
    // child() gives the first element of that name, so the second Object is reached by its index
    // below.
    EXPECT_EQ(root->child("Object")->attribute("name"), "a & b");
    EXPECT_TRUE(root->child("Object")->hasAttribute("empty"));
    EXPECT_FALSE(root->child("Object")->hasAttribute("other"));
    // The pieces around the comment are joined, the CDATA part is taken as it stands, and blanks
    // are cut off at both ends alone.
    EXPECT_EQ(root->child("Text")->text, "one < two <&>");
    EXPECT_EQ(root->children[2].attribute("name"), "é");
    EXPECT_EQ(root->child("Other"), nullptr);
}

TEST(Xml, GivesTheWholeDocumentOrNothing) {
    // These elements are closed properly, so their depth is the one reason to refuse them.
    std::string deep;
    for (int i = 0; i < 100'000; ++i) deep += "<a>";
    for (int i = 0; i < 100'000; ++i) deep += "</a>";
    const std::string rows[] = {"",         "plain text", "<a><b></b>", "<a><b></a>",
                                "<a x=1/>", "<a/><b/>",   deep};
    for (const std::string& text : rows) EXPECT_FALSE(parseXml(text)) << text.substr(0, 20);
    // The wrong closing tag stands on the third line, and b is still open there.
    EXPECT_NE(parseXml("<a>\n<b>\n</a>").error().text.find("line 3"), std::string::npos);
}

}  // namespace
}  // namespace platform
