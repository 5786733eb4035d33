#include <algorithm>
#include <initializer_list>

#include "platform/text/Text.h"
#include "tests/platform/text/Letters.h"

namespace platform::test {
namespace {

struct Writing : Letters {
    struct Row {
        const char* name;
        const char* text;
        double width;
        const char* lines;  // without their blanks
    };
    void expectLines(std::initializer_list<Row> rows, bool areEven = false) {
        for (const Row& row : rows) {
            SCOPED_TRACE(row.name);
            const auto text = make(row.text);
            text->setWordWrap(true);
            if (areEven) text->setEvenLines();
            text->setWidth(row.width);
            EXPECT_EQ(notesOf(*text).lines(), row.lines);
            EXPECT_EQ(text->lineCount(), 1 + std::ranges::count(std::string(row.lines), '|'));
        }
    }
};

TEST_F(Writing, LinesEndWherePlayersExpect) {
    expectLines({
        {"at the last blank that fits", "the quick fox", 90, "thequick|fox"},
        {"a blank that hangs over needs no room", "abc def", 30, "abc|def"},
        {"many blanks are one end", "abc    def", 50, "abc|def"},
        {"a long word is cut", "ab cdefghij k", 40, "ab|cdef|ghij|k"},
        {"a letter that is too wide stands alone", "abc", 5, "a|b|c"},
        {"at each line break", "a\nb\r\nc d", 100, "a|b|cd"},
        {"leading blanks begin no line of their own", "  abcdef", 30, "a|bcd|ef"},
    });
}

TEST_F(Writing, EvenLinesLeaveNoWordAlone) {
    constexpr bool EVEN = true;
    expectLines(
        {
            {"as narrow as two lines can be", "heal a unit by 3", 140, "heala|unitby3"},
            {"two words aren't alone", "abcdef gh i jk", 90, "abcdefgh|ijk"},
            {"a sentence ends its line", "ab cd ef. gh ij", 130, "abcdef.|ghij"},
            {"a number stays with its noun", "abcd ef 2 ghi jk", 130, "abcdef|2ghijk"},
            {"also when the last line is full", "abc defg 1 hi jkl", 100, "abcdefg|1hijkl"},
            {"and a sentence with its first word", "ab cd. Ef ghi jkl", 100, "abcd.|Efghijkl"},
            {"a short sentence may", "abc defg hi. Jk!", 130, "abcdefghi.|Jk!"},
            {"unless they are short", "abcdef ghi jklmn o p", 165, "abcdefghi|jklmnop"},
            {"a long word stays whole", "abcdef g", 60, "abcdef|g"},
            {"each paragraph by itself", "trap\nab cd ef gh", 90, "trap|abcd|efgh"},
            {"what is cut anyhow", "abcdefg", 30, "abc|def|g"},
            {"what leading blanks cut", "  abcd", 40, "ab|cd"},
            {"letters wider than the box", "a b", 5, "a|b"},
            {"one line", "ab cd", 90, "abcd"},
        },
        EVEN);
}

TEST_F(Writing, LanguagesWithoutBlanksEndLinesBetweenTheirCharacters) {
    const struct {
        const char* text;
        int lines;
    } rows[] = {
        {"世界世界世界", 2},  // three fit
        {"世界世。世界", 3},  // a full stop never begins a line
        {"ABC世界", 2},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.text);
        const auto text = make(row.text);
        text->setWordWrap(true);
        text->setWidth(32);
        EXPECT_EQ(text->lineCount(), row.lines);
    }
}

TEST_F(Writing, MeasuresTheTextAndNotItsBox) {
    const struct {
        const char* name;
        const char* text;
        TextFormat format;
        double width, height;
    } rows[] = {
        {"empty text is one line high", "", {.size = 10}, 0, 12},
        {"a line break at the end opens a line", "ab\n", {.size = 10}, 20, 24},
        {"blanks count on a line that isn't wrapped", "a: ", {.size = 20}, 60, 24},
        {"pairs move together", "AVA", {.size = 10}, 26, 12},
        {"spacing lies between the letters", "abc", {.size = 10, .letterSpacing = 3}, 36, 12},
        {"damaged sizes draw nothing", "abc", {.size = -5}, 0, 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto text = make(row.text, row.format);
        text->setHeight(5);
        EXPECT_DOUBLE_EQ(text->measure().width, row.width);
        EXPECT_DOUBLE_EQ(text->measure().height, row.height);
        EXPECT_EQ(text->height(), 5);
        EXPECT_EQ(text->width(), row.width);
    }
}

TEST_F(Writing, CutsWhatIsTooWideAndDrawsWhatIsTooHigh) {
    const auto text = make("abcdef\ngh");
    text->setWidth(35);
    text->setHeight(6);
    EXPECT_EQ(notesOf(*text).lines(), "abc|gh");
    EXPECT_EQ(text->measure().width, 60) << "the natural width, by which callers shrink a text";
    text->setWidth(text->measure().width * 0.1 / 0.1);
    EXPECT_EQ(notesOf(*text).lines(), "abcdef|gh") << "rounding must not cost a letter";
}

TEST_F(Writing, AlignsEachLineInItsBox) {
    const struct {
        TextAlign align;
        double first, second;
    } rows[] = {{TextAlign::LEFT, 0, 0}, {TextAlign::CENTER, 30, 40}, {TextAlign::RIGHT, 60, 80}};
    for (const auto& row : rows) {
        const auto text = make("abcd\nef", {.size = 10, .align = row.align});
        text->setWidth(100);
        const Notes notes = notesOf(*text);
        EXPECT_EQ(notes.letters.at(0).target, (Rectangle{row.first, 0, 1, 1}));
        EXPECT_EQ(notes.letters.at(4).target, (Rectangle{row.second, 12, 1, 1}));
    }
}

TEST_F(Writing, ChangesShowAtTheNextLook) {
    const auto text = make("ab");
    EXPECT_EQ(text->width(), 20);
    text->setText("abc");
    text->setSize(20.9);
    text->setColor(0x123456);
    EXPECT_EQ(text->width(), 60) << "a size is cut to a whole number";
    EXPECT_EQ(notesOf(*text).letters.at(0).rgb, 0x123456);
    const auto early = make("ab", {.font = "later", .size = 10});
    EXPECT_EQ(early->width(), 20) << "another font stands in";
    fonts.add("later", std::make_shared<BitmapFont>());
    EXPECT_NE(early->width(), 20);
}

TEST_F(Writing, ScriptsFromTheRightStandInTheOrderOfReading) {
    const auto text = make("אב (ab) גד");
    const auto spots = text->spots();
    ASSERT_EQ(spots.size(), 10);
    EXPECT_GT(spots[0].left, spots[1].left);
    EXPECT_GT(spots[1].left, spots[4].left);
    EXPECT_LT(spots[4].left, spots[5].left) << "Latin words keep their own direction";
    EXPECT_GT(spots[5].left, spots[8].left);
    EXPECT_EQ(notesOf(*text).lines(), "(ab)") << "brackets turn with their text";
}

TEST_F(Writing, WhatNoFontHasIsABox) {
    const struct {
        const char* name;
        const char* text;
        const char* own;
        int others;
        int boxes;
    } rows[] = {
        {"unknown characters", "a\U000F0000\u0378z", "az", 0, 2},
        {"an accent that makes another letter", "ae\u0301", "a", 1, 0},
        {"joiners and marks of direction are never seen", "a\u200E\u200Db\u00ADc", "abc", 0, 0},
        {"damaged text", "a\xFFz", "az", 1, 0},
        {"control characters", "a\x01\x7Fz", "az", 0, 0},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto text = make(row.text);
        const Notes notes = notesOf(*text);
        EXPECT_EQ(notes.lines(), row.own);
        EXPECT_EQ(notes.others, row.others);
        EXPECT_EQ(notes.boxes, row.boxes * 4) << "four lines each";
    }
}

TEST_F(Writing, AHundredThousandCharactersAreAText) {
    std::string many;
    for (int i = 0; i < 20'000; ++i) many += "ab\u05D0\u4E16 ";
    const auto text = make(many);
    text->setWordWrap(true);
    text->setWidth(500);
    EXPECT_GT(text->lineCount(), 1000);
    EXPECT_LE(text->measure().width, 500);
}

}  // namespace
}  // namespace platform::test
