/*
 * Reads JSON into described records, writes them back and compares the texts, so that one
 * comparison covers both how odd input is read and the order and form of the output.
 */
#include <gtest/gtest.h>

#include "wire/Record.h"

namespace {

struct Part {
    std::string name;
};
BOOST_DESCRIBE_STRUCT(Part, (), (name))

struct Whole {
    std::int32_t count = 0;
    bool isOn = false;
    std::string text;
    wire::TextOrNull maybe;
    std::optional<std::string> rare;
    std::vector<Part> parts;
    json::value any;
};
BOOST_DESCRIBE_STRUCT(Whole, (), (count, isOn, text, maybe, rare, parts, any))

struct Lists {
    std::vector<bool> flags;
    quill::OrderedMap<double> times;
    std::optional<quill::OrderedMap<std::vector<std::string>>> groups;
};
BOOST_DESCRIBE_STRUCT(Lists, (), (flags, times, groups))

template <class Record = Whole>
std::string rewritten(std::string_view message) {
    // A text that doesn't parse becomes null, on which as_object() throws, so a mistyped row fails
    // and isn't taken for an empty message.
    const json::value value = platform::parseJson(message).valueOr(nullptr);
    return platform::writeJson(wire::write(wire::read<Record>(value.as_object())));
}

// In the last row "7" and 5 change their kind, 1 turns the flag on, null leaves rare out, 3 is no
// record and drops from parts, and more has no field. The row before it shows that an empty text
// stays in an optional but leaves a TextOrNull as null.
TEST(WireRecord, SaysWhatItHasHeardInItsOwnWords) {
    const struct {
        const char* name;
        const char* heard;
        const char* said;
    } rows[] = {
        {"all, in another order",
         R"({"any":[1,{}],"parts":[{"name":"a"},{"name":"b"}],"rare":"r","maybe":"m","text":"t",)"
         R"("isOn":true,"count":3})",
         R"({"count":3,"isOn":true,"text":"t","maybe":"m","rare":"r",)"
         R"("parts":[{"name":"a"},{"name":"b"}],"any":[1,{}]})"},
        {"nothing", "{}",
         R"({"count":0,"isOn":false,"text":"","maybe":null,"parts":[],"any":null})"},
        {"an empty text that is there", R"({"rare":"","maybe":""})",
         R"({"count":0,"isOn":false,"text":"","maybe":null,"rare":"","parts":[],"any":null})"},
        {"other kinds, and strangers",
         R"({"count":"7","isOn":1,"text":5,"rare":null,"parts":[{"name":[]},3],"more":1})",
         R"({"count":7,"isOn":true,"text":"5","maybe":null,"parts":[{"name":""}],"any":null})"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        EXPECT_EQ(rewritten(row.heard), row.said);
    }
}

TEST(WireRecord, KeepsMapsInTheirOrder) {
    const std::string whole =
        R"({"flags":[true,false],"times":{"z":0.5,"a":2},"groups":{"x":["b"],"e":[]}})";
    EXPECT_EQ(rewritten<Lists>(whole), whole);
    // The text "no" counts as on, a list is no map and leaves times empty, and null leaves groups
    // out.
    EXPECT_EQ(rewritten<Lists>(R"({"flags":[1,"no"],"times":[3],"groups":null})"),
              R"({"flags":[true,false],"times":{}})");
}

}  // namespace
