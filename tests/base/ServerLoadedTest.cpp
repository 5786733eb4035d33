/*
 * Loads JSON into an object whose fields have several types, saves it again and compares the text.
 * Both ways go through the one list in fields(), which also sets the order of the output.
 */
#include <gtest/gtest.h>

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"

namespace quill {
namespace {

// The number, text and list start with values that are not empty, so a field left alone can be
// told from one that was converted.
struct Sample : ServerLoaded {
    bool flag = false;
    std::int32_t number = -1;
    std::string text = "old";
    std::vector<std::int32_t> list = {7};

    void fields(Fields& field) override {
        field("flag", flag);
        field("number", number);
        field("text", text);
        field("list", list);
    }
};

Sample loaded(const char* text) {
    Sample sample;
    sample.load(platform::parseJson(text)->get_object());
    return sample;
}

TEST(ServerLoaded, ConvertsEachValueToTheTypeOfItsField) {
    // Of the strings "TRUE" sets the flag, and of the numbers 1 does. The number 9999999999 keeps
    // its low 32 bits: less 2 * 4294967296 it is 1410065407. A null empties the text, but a list
    // that is no array keeps its old value.
    const struct {
        const char* data;
        const char* result;
    } rows[] = {
        {R"({"flag":"TRUE"})", R"({"flag":true,"number":-1,"text":"old","list":[7]})"},
        {R"({"flag":"true"})", R"({"flag":false,"number":-1,"text":"old","list":[7]})"},
        {R"({"flag":1.0,"number":2.9})", R"({"flag":true,"number":2,"text":"old","list":[7]})"},
        {R"({"flag":2,"number":"-12"})", R"({"flag":false,"number":-12,"text":"old","list":[7]})"},
        {R"({"number":9999999999})",
         R"({"flag":false,"number":1410065407,"text":"old","list":[7]})"},
        {R"({"text":1.0,"list":["3",4.5]})",
         R"({"flag":false,"number":-1,"text":"1","list":[3,4]})"},
        {R"({"text":null,"list":5,"other":1})",
         R"({"flag":false,"number":-1,"text":"","list":[7]})"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.data);
        EXPECT_EQ(platform::writeJson(loaded(row.data).save()), row.result);
    }
}

}  // namespace
}  // namespace quill
