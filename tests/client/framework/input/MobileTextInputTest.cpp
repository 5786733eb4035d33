#include <gtest/gtest.h>

#include "client/framework/input/MobileTextInput.h"
#include "platform/text/Font.h"
#include "platform/text/TextInput.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

TEST(MobileTextInput, TakesTypingOnlyWhileItIsActive) {
    test::Client client;
    platform::Fonts fonts{client.display};
    client.injector.mapInstance(fonts);
    client.injector.mapInterface<ICustomTextInput, MobileTextInput>();
    const auto field = client.injector.instantiate<ICustomTextInput>();
    const auto type = [&](const char* text) {
        client.stage.send(platform::StageEvent::TEXT_TYPED, {text});
        return field->text();
    };

    field->setText("early");
    field->setVisible(false);
    field->setRestrict("0-9");
    EXPECT_EQ(field->text(), "");

    field->load({.defaultText = "Ann",
                 .globalPt = {100, 50},
                 .scaleX = 0.5,
                 .scaleY = 0.5,
                 .width = 200,
                 .height = 100,
                 .fontSize = 30});
    EXPECT_EQ(field->text(), "Ann");
    field->activate();
    // The field is 100 wide and 53 high.
    client.stage.send(platform::StageEvent::POINTER_DOWN, {199, 102, true});
    field->setRestrict("a-z");
    EXPECT_EQ(type("a1"), "Anna");
    client.stage.send(platform::StageEvent::POINTER_DOWN, {199, 104, true});
    EXPECT_EQ(type("b"), "Anna");
    field->deactivate();
    EXPECT_EQ(type("c"), "");
}

}  // namespace
}  // namespace quill
