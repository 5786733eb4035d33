/*
 * Builds one screen with the client's controls laid out side by side in their states, and two
 * popups that open one over the other. init preloads the pictures, then compose lays the
 * background and shroud first and the groups of controls on top. The groups share the text line
 * chosen_: addMarchers creates it, while the slider made earlier in addFields writes to it through
 * a callback, so compose has to finish before that callback runs. The popups share one layout and
 * differ in their title and in what their button opens.
 */
#include "labs/look/Gallery.h"

#include <fmt/format.h>

#include <numeric>

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/WindowController.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/ui/Amount.h"
#include "client/ui/Brightness.h"
#include "client/ui/Countdown.h"
#include "client/ui/Figure.h"
#include "client/ui/Popover.h"
#include "client/ui/Slider.h"
#include "client/ui/TextField.h"
#include "client/ui/button/Switch.h"
#include "client/views/popups/DrawNotificationIcon.h"

namespace quill {

INJECTABLE(Gallery)
INJECTABLE(FirstGalleryPopup)
INJECTABLE(SecondGalleryPopup)

namespace {

constexpr double LEFT = 24;
constexpr double COLUMN = 162;
constexpr TextStyle CAPTION{.size = 18, .width = 152};

}  // namespace

void Gallery::init() {
    dock(Dock::UPPER_LEFT);
    preloadImage("background/qm_login_bg.jpg");
    for (const char* sheet : {"ui-options", "ui-newgame-live", "ui-collection"}) {
        preloadSheet(sheet);
    }
}

void Gallery::compose() {
    addBackground("background/qm_login_bg.jpg");
    addShroud(Shrouds::STANDARD);
    addButtons();
    addChoices();
    addFields();
    addMarchers();
    addChoosing();
}

void Gallery::addChoosing() {
    constexpr double X = 650, Y = 420;
    // The popover is made before the switch because the switch's click callback captures it.
    const auto costs = addPart<Popover>(X, Y + 40);
    costs->addBox("basicBox", 0, 0, 190, 130, 18);
    const auto cost = addSwitch({"collectionCostFilterOff", "collectionCostFilterOn"}, "", X,
                                Y - 20, {.size = 24}, [costs] { costs->open(); });
    for (int i = 0; i < 4; ++i) {
        const std::string label = std::to_string(i);
        // Four choices in two columns and two rows: i = 3 gives column 1 and row 1, so x = 12 + 84
        // = 96 and y = 8 + 56 = 64.
        costs->addSwitch({"collectionFilterOff", "collectionFilterOff"}, label, 12 + i % 2 * 84,
                         8 + i / 2 * 56, {.size = 22}, [costs, cost, label] {
                             cost->setText(label);
                             cost->setOn(true);
                             costs->close(ClickSounds::NONE);
                         });
    }
    const auto price = addPart<Amount>(X + 130, Y + 10, {.coin = "draftCPIcon"});
    price->setText("1,250");
    // The format rounds to whole seconds, so 89.6 reads "90 s left".
    addPart<Countdown>(X + 130, Y + 50, TextStyle{.size = 22}, [](double seconds) {
        return fmt::format("{:.0f} s left", seconds);
    })->start(90);
    double x = X + 20;
    for (const std::int32_t amount : {7, 42, 120, 0}) {
        // std::exchange hands over the old x and moves x on by 42, so the four icons stand at 670,
        // 712, 754 and 796.
        const auto count = add(counts_->build(), std::exchange(x, x + 42), Y + 70);
        // Zero has no number to show and takes the dot instead, which puts both forms of the icon
        // on the screen.
        amount > 0 ? count->setAmount(amount) : count->showDot();
    }
    addPart<Figure>(X + 90, Y + 190, "castle-candle-blue")->setScale(0.8);
}

void Gallery::addButtons() {
    double x = LEFT;
    // The order of these headings has to match the order of the calls in addStates, which uses the
    // same LEFT and COLUMN: 24, 186, 348, 510 and 672.
    for (const char* state : {"normal", "only looks off", "disabled", "half disabled", "waiting"}) {
        addText(state, x, 6, CAPTION);
        x += COLUMN;
    }
    const struct {
        const char* key;
        const char* label;
    } rows[] = {{"confirmWindowConfirm", "Continue"},
                {"confirmWindowCancel", "Cancel"},
                {"sendMessageButton", "Message"},
                {"confirmWindowSkip", "Skip"}};
    double y = 22;
    for (const auto& row : rows) {
        addStates(row.key, row.label, y);
        y += 62;
    }
}

void Gallery::addStates(const char* key, const char* label, double y) {
    // The lambda keeps its own x, hence mutable: each call places a button and steps one column to
    // the right. Key, label and y are held by reference, which is enough as it is used only inside
    // this method.
    auto next = [&, x = LEFT]() mutable {
        return addButton(key, label, std::exchange(x, x + COLUMN), y, [] {});
    };
    next();
    next()->showAsDisabled();
    next()->setEnabled(false);
    const auto half = next();
    // This column differs from the one before it only by the subtle flag; both are disabled with
    // setEnabled(false).
    half->setSubtleDisable(true);
    half->setEnabled(false);
    next()->startSpinner();
}

void Gallery::addChoices() {
    constexpr double Y = 290;
    addButton("newGameExit_live", "Back", LEFT, Y, {.sound = ClickSounds::NAVIGATE},
              [this] { send(MenuEvent::BACK); });
    addImageButton("friendDeleteButton", LEFT + 150, Y, [] {});
    const auto light = addSwitch({"optionsButtonOff", "optionsButtonOn"}, "Off", LEFT + 224, Y - 14,
                                 {.size = 22}, [] {});
    // Added after the switch exists, since the callback needs the switch itself. It holds a plain
    // reference and not the pointer, so the switch is not kept alive by its own callback.
    light->addClickCallback([&light = *light] {
        light.setOn(!light.isOn());
        // isOn is read after setOn, so the text names the new state.
        light.setText(light.isOn() ? "On" : "Off");
    });
    addButton("newGameDeckBgOn_live", "The chosen deck", LEFT, Y + 54, [] {});
    addButton("newGameDeckBgOff_live", "Another deck", LEFT + 324, Y + 54, [] {});
    addButton("newGameBattle_live", "Popups", LEFT, Y + 112, {.size = 40},
              [this] { windows_->showWindow<FirstGalleryPopup>(); });
    addButton("confirmWindowSkip", "Flash", LEFT + 650, Y + 54, [this] {
        // The tween acts on the whole gallery, not on the button that starts it.
        tweener_->from(shared_from_this(), 0.4, {{BRIGHTNESS, 1}});
    });
}

void Gallery::addFields() {
    constexpr double Y = 430;
    addBox("loginTextEntry", LEFT + 330, Y, 300, 58, 25);
    // The field is 40 narrower and 28 lower than its box, which leaves 20 free at either side and
    // 14 above and below.
    addTextField(LEFT + 350, Y + 14, 260, 30)->input().setText("Philippa");
    addPart<Slider>(LEFT + 320, Y + 84, 0.4, [this](double value) {
        // A value of 0.4, where the slider starts, reads as 40%. chosen_ is looked up when the
        // callback runs, not when it is made.
        chosen_->setText(fmt::format("The snail is {:.0f}% there", 100 * value));
    });
    addBox("basicBox", LEFT, Y + 84, 290, 106, 18);
    addText(
        "Charge: attacks on the turn it arrives, and forgets to brake.", LEFT + 18, Y + 98,
        {.size = 20, .color = Letters::BROWN, .align = platform::TextAlign::LEFT, .width = 254});
    centre(addImage("loading_banner", LEFT + 500, Y + 170))->setScale(0.5);
    addLabel("Syncing…", LEFT + 500, Y + 160, {.size = 28});
}

void Gallery::addMarchers() {
    constexpr double X = 846;
    constexpr int MARCHERS = 2000;
    chosen_ = addText("2,000 snails in a row", X - 12, 12, {.size = 18, .width = 200});
    // The number itself serves as the key of its row, so the numbers handed to setRows must differ
    // from one another.
    marchers_ = addList<int>(
        X, 46, 270, 500, {.gapY = -8, .scrollY = true, .centerH = true},
        {.key = [](int number) { return std::to_string(number); },
         .draw =
             [this](int number) {
                 const auto row = makeGroup();
                 // The remainder is zero for 5, 10, 15 and so on, so one row in five gets the "On"
                 // picture.
                 row->addImage(number % 5 ? "newGameDeckBgOff_live" : "newGameDeckBgOn_live")
                     ->setWidth(264);
                 row->addImage("optionsSlideThing", 16, 8)->setScale(0.6);
                 row->addText("Snail " + std::to_string(number), 74, 22, {.size = 22});
                 return row;
             }});
    marchers_.onSelect(
        [this](int number) { chosen_->setText("Snail " + std::to_string(number) + " looks up"); });
    extendToBottom(marchers_.view());
    addArrows(marchers_.view(), {.back = {X + 188, -1}, .on = {X + 232, 5}, .step = 5});
    std::vector<int> numbers(MARCHERS);
    // Counts from 1, so the rows run from "Snail 1" to "Snail 2000".
    std::iota(numbers.begin(), numbers.end(), 1);
    marchers_.setRows(std::move(numbers));
}

void GalleryPopup::init() { preloadBackground("background/qm_hud_popup.png"); }

void GalleryPopup::compose() {
    // The base lays out its part first, so the labels and the button are added after it; popIn
    // comes last, when they are in place.
    SpecialPopupView::compose();
    addLabel(title_, 0, -70, {.size = 32});
    addLabel("A tap beside it closes it.", 0, -20);
    // openNext is virtual and is called at the tap, so the subclass decides what follows.
    addButton("confirmWindowConfirm", "Next", -76, 53, [this] { openNext(); });
    popIn();
}

void FirstGalleryPopup::openNext() { windows_->showWindow<SecondGalleryPopup>(); }

void SecondGalleryPopup::openNext() {
    // Ends the chain with a dialog in place of a third popup.
    dialogs_->confirm("Shall the snails rest?", "Never!", "Rest");
}

}  // namespace quill
