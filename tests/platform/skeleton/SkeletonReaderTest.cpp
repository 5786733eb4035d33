#include <gmock/gmock.h>

#include "platform/skeleton/SkeletonReader.h"
#include "tests/platform/skeleton/SkeletonFile.h"

namespace platform {
namespace {

using testing::HasSubstr;

TEST(SkeletonReader, SaysWhatIsWrongWithADescription) {
    const struct {
        std::string_view from;
        std::string_view to;
        const char* reason;
    } rows[] = {
        {R"("parent": "root")", R"("parent": "nobody")", "no bone \"nobody\""},
        {R"("parent": "root")", R"("parent": "hand")", "no bone \"hand\", or only later"},
        {R"("parent": "root")", R"("parent": "body")", "no bone \"body\", or only later"},
        {R"("parent": "")", R"("parent": "hand")", "first bone"},
        {R"("name": "hand")", R"("name": "arm")", "two bones \"arm\""},
        {R"("region": "blue")", R"("region": "green")", "no region \"green\""},
        {R"("bone": "body", "region")", R"("bone": "arm", "region")", "two slots"},
        {R"("name": "blue", "x": 24)", R"("name": "blue", "x": 27)", "\"width\""},
        {R"("frameWidth": 20)", R"("frameWidth": 19)", "\"frameWidth\""},
        {R"("x": 50)", R"("x": 1e300)", "\"x\""},
        {R"("x": 50)", R"("x": "50")", "\"x\" should be a number"},
        {R"("scaleX": 1)", R"("scaleX": 90000)", "\"scaleX\""},
        {R"("length": 1,)", R"("length": 0,)", "no length"},
        {R"([1, 60, "linear"])", R"([1.1, 60, "linear"])", "\"time\""},
        {R"([0.25, 1, "linear"])", R"([0.25, 1, "wobbly"])", "\"wobbly\""},
        {R"([[0.1, 40, "linear"]])", "[]", "no keys"},
        {R"("defaultClip": "idle")", R"("defaultClip": "")", "no clip \"\""},
        {R"("defaultClip")", R"("defaultClap")", "\"defaultClip\" should be a text"},
    };
    EXPECT_TRUE(readSkeleton(test::skeletonFile(test::FIGURE)));
    for (const auto& row : rows) {
        const auto read =
            readSkeleton(test::skeletonFile(test::replaced(test::FIGURE, row.from, row.to)));
        ASSERT_FALSE(read) << row.to;
        EXPECT_THAT(read.error().text, HasSubstr(row.reason)) << row.to;
    }
}

TEST(SkeletonReader, RefusesBonesNestedTooDeep) {
    std::string chain;
    for (int i = 0; i < 1000; ++i) {
        const std::string parent = i == 0 ? "hand" : "b" + std::to_string(i - 1);
        chain += R"(, {"name": "b)" + std::to_string(i) + R"(", "parent": ")" + parent +
                 R"(", "x": 9e4, "y": 0, "rotation": 0, "scaleX": 999, "scaleY": 999, "alpha": 1})";
    }
    const auto file = test::skeletonFile(
        test::replaced(test::FIGURE, "\n  ],\n  \"slots\"", chain + "],\n\"slots\""));
    ASSERT_FALSE(readSkeleton(file));
    EXPECT_THAT(readSkeleton(file).error().text, HasSubstr("nested too deep"));
}

TEST(SkeletonReader, RefusesEveryCutAndEveryChangedByte) {
    const Bytes file = test::skeletonFile(test::FIGURE);
    for (std::size_t i = 0; i < file.size(); ++i) {
        EXPECT_FALSE(readSkeleton(BytesView(file).substr(0, i))) << "cut at " << i;
        Bytes changed = file;
        changed[i] ^= 0x10;
        EXPECT_FALSE(readSkeleton(changed)) << "changed at " << i;
    }
}

TEST(SkeletonReader, RefusesAPictureWithoutSkeleton) {
    const auto read = readSkeleton(encodePng(test::figurePicture()));
    ASSERT_FALSE(read);
    EXPECT_THAT(read.error().text, HasSubstr("skEl"));
}

}  // namespace
}  // namespace platform
