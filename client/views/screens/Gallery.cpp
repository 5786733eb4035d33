#include "client/views/screens/Gallery.h"

#include <numeric>

#include "client/controller/DialogPopupController.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/WindowController.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/ui/Brightness.h"
#include "client/ui/TextField.h"
#include "client/ui/button/BitmapTextButton.h"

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
    for (const char* sheet : {"ui-options", "ui-newgame-live"}) preloadSheet(sheet);
}

void Gallery::compose() {
    addBackground("background/qm_login_bg.jpg");
    addShroud(Shrouds::STANDARD);
    addButtons();
    addChoices();
    addFields();
    addMarchers();
}

void Gallery::addButtons() {
    double x = LEFT;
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
                {"dailyDealButton", "Battle"}};
    double y = 22;
    for (const auto& row : rows) {
        addStates(row.key, row.label, y);
        y += 62;
    }
}

void Gallery::addStates(const char* key, const char* label, double y) {
    auto next = [&, x = LEFT]() mutable {
        return addButton(key, label, std::exchange(x, x + COLUMN), y, [] {});
    };
    next();
    next()->showAsDisabled();
    next()->setEnabled(false);
    const auto half = next();
    half->setSubtleDisable(true);
    half->setEnabled(false);
    next()->startSpinner();
}

void Gallery::addChoices() {
    constexpr double Y = 290;
    addButton("newGameExit_live", "Back", LEFT, Y, {.sound = ClickSounds::NAVIGATE},
              [this] { send(MenuEvent::BACK); });
    addImageButton("optionsClose", LEFT + 150, Y, [] {});
    addButton("optionsButtonOn", "On", LEFT + 224, Y, {.size = 22}, [] {});
    addButton("optionsButtonOff", "Off", LEFT + 356, Y, {.size = 22}, [] {});
    addButton("newGameTabOn_live", "Decks", LEFT + 490, Y, {.color = Letters::BROWN}, [] {});
    addButton("newGameTabOff_live", "Decks", LEFT + 650, Y, {}, [] {});
    addButton("newGameDeckBgOn_live", "The chosen deck", LEFT, Y + 54, [] {});
    addButton("newGameDeckBgOff_live", "Another deck", LEFT + 324, Y + 54, [] {});
    addButton("newGameBattle_live", "Popups", LEFT, Y + 112, {.size = 40},
              [this] { windows_->showWindow<FirstGalleryPopup>(); });
    addButton("dailyDealButton", "Flash", LEFT + 650, Y + 54, [this] {
        tweener_->from(shared_from_this(), 0.4, {{BRIGHTNESS, 1}});
    });
}

void Gallery::addFields() {
    constexpr double Y = 430;
    addBox("loginTextEntry", LEFT + 330, Y, 300, 58, 25);
    addTextField(LEFT + 350, Y + 14, 260, 30)->input().setText("Philippa");
    addImage("optionsSlider", LEFT + 320, Y + 84);
    centre(addImage("optionsSlideThing", LEFT + 420, Y + 96));
    addBox("basicBox", LEFT, Y + 84, 290, 106, 18);
    addText(
        "Charge: attacks on the turn it arrives, and forgets to brake.", LEFT + 18, Y + 98,
        {.size = 20, .color = Letters::BROWN, .align = platform::TextAlign::LEFT, .width = 254});
    centre(addImage("loading_banner", LEFT + 500, Y + 170))->setScale(0.5);
    centre(addText("Syncing…", LEFT + 500, Y + 160, {.size = 28}));
}

void Gallery::addMarchers() {
    constexpr double X = 846;
    constexpr int MARCHERS = 2000;
    chosen_ = addText("2,000 snails in a row", X, 10, {.size = 22, .width = 270});
    marchers_ = addList<int>(
        X, 46, 270, 500, {.gapY = -8, .scrollY = true, .centerH = true},
        {.key = [](int number) { return std::to_string(number); },
         .draw =
             [this](int number) {
                 const auto row = makeGroup();
                 row->addImage(number % 5 ? "newGameDeckBgOff_live" : "newGameDeckBgOn_live")
                     ->setWidth(264);
                 row->addImage("optionsSlideThing", 16, 8)->setScale(0.6);
                 row->addText("Snail " + std::to_string(number), 74, 22, {.size = 22});
                 return row;
             }});
    marchers_.onSelect(
        [this](int number) { chosen_->setText("Snail " + std::to_string(number) + " looks up"); });
    extendToBottom(marchers_.view());
    std::vector<int> numbers(MARCHERS);
    std::iota(numbers.begin(), numbers.end(), 1);
    marchers_.setRows(std::move(numbers));
}

void GalleryPopup::init() { preloadBackground("background/qm_hud_popup.png"); }

void GalleryPopup::compose() {
    SpecialPopupView::compose();
    const auto content = addGroup();
    content->add(background_);
    centre(content->addText(title_, 0, -70, {.size = 32}));
    centre(content->addText("A tap beside it closes it.", 0, -20));
    content->addButton("confirmWindowConfirm", "Next", -76, 53, [this] { openNext(); });
    rewardPopIn(content);
}

void FirstGalleryPopup::openNext() { windows_->showWindow<SecondGalleryPopup>(); }

void SecondGalleryPopup::openNext() {
    dialogs_->confirm("Shall the snails rest?", "Never!", "Rest");
}

}  // namespace quill
