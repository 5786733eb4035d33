#include <memory>

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/Touch.h"
#include "platform/text/LineEdit.h"
#include "platform/text/TextInput.h"
#include "tests/platform/text/Letters.h"

namespace platform::test {
namespace {

TEST(TypingRule, ReadsRangesExceptionsAndEscapes) {
    const struct {
        const char* pattern;
        const char* allowed;
        const char* forbidden;
    } rows[] = {
        {"", "aZ0 -", ""},           {"A-Za-z0-9 ", "aZ0 ", "-_'"},
        {"a-z #-/", "b #'-/", "A0"}, {"^0-9", "aZ -", "059"},
        {"A-Z^Q", "AZ", "Qa"},       {"^a-z^q", "AQq", "az"},
        {"a\\-z\\^", "a-z^", "b\\"}, {"a-", "a-", "b"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.pattern);
        const TypingRule rule(row.pattern);
        for (const char c : std::string(row.allowed)) EXPECT_TRUE(rule.allows(c)) << c;
        for (const char c : std::string(row.forbidden)) EXPECT_FALSE(rule.allows(c)) << c;
    }
}

/// A field of 200 x 30 pixels at (100, 50) that has the focus.
struct Typing : Letters {
    std::unique_ptr<TextInput> input = field({.place = {100, 50, 200, 30}, .fontSize = 10});
    Lifetime life;

    Typing() { input->focus(); }

    std::unique_ptr<TextInput> field(TextInputOptions options) {
        return std::make_unique<TextInput>(native, display, fonts, options);
    }

    void press(Key key) {
        native.send(StageEvent::KEY_DOWN, key);
        native.send(StageEvent::KEY_UP, key);
    }
    void tap(double x, double y) {
        native.send(StageEvent::POINTER_DOWN, {x, y, true});
        native.send(StageEvent::POINTER_UP, {x, y, false});
    }

    /// Small letters are typed; "<" and ">" move the caret, "(" and ")" select; "-" and "+" erase
    /// before and behind it; "[" and "]" go to the ends; A, C, X and V are pressed with control.
    void play(std::string_view keys) {
        for (const char key : keys) {
            switch (key) {
                case '<':
                    press({.code = KeyCode::LEFT});
                    break;
                case '>':
                    press({.code = KeyCode::RIGHT});
                    break;
                case '(':
                    press({.code = KeyCode::LEFT, .shift = true});
                    break;
                case ')':
                    press({.code = KeyCode::RIGHT, .shift = true});
                    break;
                case '-':
                    press({.code = KeyCode::BACKSPACE});
                    break;
                case '+':
                    press({.code = KeyCode::DELETE});
                    break;
                case '[':
                    press({.code = KeyCode::HOME});
                    break;
                case ']':
                    press({.code = KeyCode::END});
                    break;
                case 'A':
                case 'C':
                case 'X':
                case 'V':
                    press({.code = key, .control = true});
                    break;
                default:
                    native.send(StageEvent::TEXT_TYPED, {std::string(1, key)});
            }
        }
    }
};

TEST_F(Typing, EditsAsEveryFieldDoes) {
    const struct {
        const char* name;
        const char* keys;
        const char* text;
    } rows[] = {
        {"at the caret", "abc<<x>y", "axbyc"},
        {"erasing on both sides", "abcd<<-+", "ad"},
        {"erasing at the ends", "ab[-]+", "ab"},
        {"over the selection", "abcd<((x", "axd"},
        {"erasing the selection", "abcd[))-", "cd"},
        {"a step ends the selection at its side", "abcd((<x", "abxcd"},
        {"cutting and pasting", "abcd((X[V", "cdab"},
        {"copying all", "abACV]V", "abab"},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        input->setText("");
        play(row.keys);
        EXPECT_EQ(input->text(), row.text);
    }
}

TEST_F(Typing, ArrowsFollowTheDirectionOfTheText) {
    const struct {
        const char* before;
        const char* keys;
        const char* after;
    } rows[] = {
        {"\u05D0\u05D1\u05D2", ">x", "\u05D0\u05D1x\u05D2"},
        {"ab\u05D0\u05D1", "<<<x", "axb\u05D0\u05D1"},
    };
    for (const auto& row : rows) {
        input->setText(row.before);
        play(row.keys);
        EXPECT_EQ(input->text(), row.after);
    }
}

TEST_F(Typing, LimitsBindThePlayerAlone) {
    int refused = 0;
    input->listen(TextInput::REFUSED, life, [&] { ++refused; });
    input->setMaxChars(4);
    input->setRestrict("a-z");
    play("ab1cde");
    EXPECT_EQ(input->text(), "abcd");
    EXPECT_EQ(refused, 1);
    native.setClipboard("x\n9yzz");
    play("AV");
    EXPECT_EQ(input->text(), "xyzz");
    EXPECT_EQ(refused, 2) << "who types has to hear why a letter is missing";
    input->setText("Far too long");
    play("x");
    EXPECT_EQ(input->text(), "Far too long");
    play("-");
    EXPECT_EQ(input->text(), "Far too lon");
}

TEST_F(Typing, LeavesTheEndsOfLinesBehind) {
    const struct {
        const char* pasted;
        const char* text;
    } rows[] = {{"secret\r\n", "secret"},
                {"\n\tsecret ", "secret "},  // who knows what is in a password
                {"two\nlines", "two lines"},
                {"\n", ""}};
    for (const auto& row : rows) {
        input->setText("");
        native.setClipboard(row.pasted);
        play("V");
        EXPECT_EQ(input->text(), row.text);
    }
}

TEST_F(Typing, ListenersHearKeysFirstAndMayTakeThem) {
    std::string heard;
    input->listen(TextInput::KEY_DOWN, life, [&](Key& key) {
        heard += key.code == KeyCode::RETURN ? "return " : "key ";
        key.defaultPrevented = key.code == 'B' || key.code == KeyCode::BACKSPACE;
    });
    input->listen(TextInput::KEY_UP, life, [&] { heard += input->text() + " "; });
    for (const char letter : {'A', 'B', 'C'}) {
        Key key{.code = letter};
        native.send(StageEvent::KEY_DOWN, key);
        native.send(StageEvent::TEXT_TYPED, {std::string(1, letter)});
        native.send(StageEvent::KEY_UP, key);
    }
    press({.code = KeyCode::BACKSPACE});
    press({.code = KeyCode::RETURN});
    EXPECT_EQ(heard, "key A key A key AC key AC return AC ");
}

TEST_F(Typing, AFieldMayGoWhileItsKeyIsHandled) {
    input->listen(TextInput::KEY_DOWN, life, [&] { input.reset(); });
    press({.code = KeyCode::RETURN});
    press({.code = 'A'});
    EXPECT_EQ(display.overlay()->count(), 0);
}

TEST_F(Typing, TapsMoveTheFocusAndStayInTheField) {
    int below = 0;
    const auto ground = std::make_shared<Quad>(1136, 640, 0);
    display.stage()->addChild(ground);
    ground->events().listen(TOUCH, life, [&] { ++below; });
    const auto other = field({.place = {100, 100, 200, 30}, .fontSize = 10});
    tap(110, 110);
    EXPECT_TRUE(other->hasFocus());
    EXPECT_FALSE(input->hasFocus());
    input->focus();
    EXPECT_FALSE(other->hasFocus());
    EXPECT_EQ(below, 0);
    tap(500, 500);
    EXPECT_FALSE(input->hasFocus());
    play("x");
    EXPECT_EQ(input->text(), "");
    EXPECT_GT(below, 0);
    input->setVisible(false);
    tap(110, 60);
    EXPECT_FALSE(input->hasFocus()) << "what isn't seen can't be tapped";
}

TEST_F(Typing, ALongLineFollowsItsCaret) {
    play("abcdefghijklmnopqrstuvwxyz");  // 260 pixels
    tap(299, 60);
    play("]x");
    EXPECT_EQ(input->text().back(), 'x');
    tap(101, 60);
    play("1");
    EXPECT_EQ(input->text().find('1'), 7) << "the first letter that is still seen";
    play("[");
    tap(101, 60);
    play("2");
    EXPECT_EQ(input->text().front(), '2');
}

TEST_F(Typing, DraggingSelects) {
    play("abcdef");
    native.send(StageEvent::POINTER_DOWN, {112, 60, true});
    native.send(StageEvent::POINTER_MOVED, {138, 60, true});
    native.send(StageEvent::POINTER_UP, {138, 60, false});
    play("x");
    EXPECT_EQ(input->text(), "axef");
}

TEST_F(Typing, PasswordsAreNeitherShownNorCopied) {
    native.setClipboard("before");
    input->setPassword(true);
    play("secretAC");
    EXPECT_EQ(native.clipboard(), "before");
    Notes notes;
    display.overlay()->draw(notes);
    EXPECT_EQ(notes.lines(), "");
    EXPECT_EQ(input->text(), "secret");
}

TEST_F(Typing, BeginsAPasswordAnewWhenItComesBack) {
    input->setPassword(true);
    play("mistyped");
    input->blur();
    input->focus();
    play("right");
    EXPECT_EQ(input->text(), "right");
}

TEST_F(Typing, ErasesPicturesWholeAndAccentsOneByOne) {
    input->setText("a👩‍🚀");
    play("-");
    EXPECT_EQ(input->text(), "a");
    input->setText("q\u0301");
    play("-");
    EXPECT_EQ(input->text(), "q");
}

}  // namespace
}  // namespace platform::test
