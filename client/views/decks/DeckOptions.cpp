#include "client/views/decks/DeckOptions.h"

#include <algorithm>

#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaver.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/TextField.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/castles/CastleFigure.h"
#include "platform/display/Image.h"
#include "platform/text/TextInput.h"
#include "platform/tween/NextFrame.h"
#include "wire/VerifyInput.h"

namespace quill {

INJECTABLE(DeckOptions)

namespace {

constexpr double MIDDLE = 215;
constexpr double NAME_Y = 60;
constexpr platform::Rectangle FIELD{65, 80, 300, 56};
constexpr double FIELD_MARGIN = 12;
constexpr double CASTLE_TITLE_Y = 162;
constexpr platform::Rectangle CASTLE{115, 175, 200, 150};
constexpr double CASTLE_Y = 276;
constexpr double CASTLE_SCALE = 0.75;
constexpr platform::Point DELETE{142, 342};

constexpr std::size_t LONGEST_NAME = 12;

}  // namespace

void DeckOptions::postConstruct() {
    Popover::postConstruct();
    window_ = addGroup();
    window_->addImage("collectionCostPopup");
    window_->addLabel(localeText("deck.options.name"), MIDDLE, NAME_Y);
    nameBox_ = window_->addImage("deckEditorTitleBox", FIELD.x, FIELD.y);
    addCastle();
    window_->addButton("deckDeleteButton", localeText("decks.delete"), DELETE.x, DELETE.y,
                       {.sound = ClickSounds::NAVIGATE}, [this] { askToDelete(); });
    listen(UIEvent::SCALED, &DeckOptions::placeWindow);
    listen(CardsEvent::DECKS_UPDATED, &DeckOptions::showDeck);
    listen(MY_CARDS_VIEW_STATE_UPDATE, &DeckOptions::onViewState);
    events().listen(CLOSED, life(), this, &DeckOptions::removeName);
}

void DeckOptions::addCastle() {
    window_->addLabel(localeText("deck.options.castle"), MIDDLE, CASTLE_TITLE_Y);
    castle_ = window_->addPart<CastleFigure>(MIDDLE, CASTLE_Y);
    castle_->setScale(CASTLE_SCALE);
    const auto place = window_->add(
        std::make_shared<platform::Quad>(CASTLE.width, CASTLE.height, 0), CASTLE.x, CASTLE.y);
    place->setAlpha(Shrouds::INVISIBLE.alpha);
    onTap(*place, [this] { chooseCastle(); });
}

void DeckOptions::openOptions() {
    const auto deck = editor_->current();
    if (!deck) return;
    showDeck();
    placeWindow();
    open();
    oldName_ = deck->label;
    addName(oldName_);
}

void DeckOptions::addName(const std::string& label) {
    name_ = window_->addTextField(FIELD.x + FIELD_MARGIN, FIELD.y + FIELD_MARGIN,
                                  FIELD.width - 2 * FIELD_MARGIN, FIELD.height - 2 * FIELD_MARGIN,
                                  30, platform::TextAlign::CENTER);
    name_->answerFor(*nameBox_);
    auto& input = name_->input();
    // Names of decks have no other signs (VerifyName::validCharacters).
    input.setRestrict(R"(A-Za-z0-9 ,#/\-)");
    // A deck that the game has named may have a longer name than players can give.
    input.setMaxChars(static_cast<std::int32_t>(std::max(LONGEST_NAME, label.size())));
    input.setText(label);
    for (const auto& key : {platform::TextInput::KEY_DOWN, platform::TextInput::KEY_UP}) {
        input.events().listen(key, life(), this, &DeckOptions::onKey);
    }
    input.events().listen(platform::TextInput::FOCUS_IN, life(), this, &DeckOptions::onFocus);
}

void DeckOptions::removeName() {
    // What was typed last counts, too.
    rename();
    const auto field = std::exchange(name_, nullptr);
    field->removeFromParent();
    field->dispose();
}

void DeckOptions::onViewState() { close(ClickSounds::NONE); }

void DeckOptions::placeWindow() {
    const auto area = screen();
    const auto size = window_->contentBounds();
    window_->moveTo(area.x + (area.width - size.width) / 2,
                    area.y + (area.height - size.height) / 2);
}

void DeckOptions::showDeck() {
    if (const auto deck = editor_->current()) castle_->showCastle(deck->castleName);
}

// The letter is there a moment after its key.
void DeckOptions::onKey() { restart(platform::NEXT_FRAME, &DeckOptions::rename); }

// What is typed takes the place of the old name, which may leave no room for a letter. The finger
// that touches the field puts the caret there first.
void DeckOptions::onFocus() { after(0.1, &DeckOptions::selectName); }
void DeckOptions::selectName() {
    if (name_) name_->input().selectAll();
}

void DeckOptions::rename() {
    if (!name_) return;
    const std::string typed = VerifyName::trimmed(name_->input().text());
    editor_->setCurrentName(typed.empty() ? oldName_ : typed);
}

void DeckOptions::chooseCastle() {
    sound_->playSound(SoundKey::UI_BUTTON);
    windows_->showWindow(Windows::CASTLE_SELECT, DataMap::with("deckId", editor_->currentId()));
}

void DeckOptions::askToDelete() {
    if (!editor_->current()) return;
    dialogs_
        ->confirmWithKeys("deckEditor.dialog.delete.body", "deckEditor.dialog.delete.cancel",
                          "deckEditor.dialog.delete.confirm", DialogPopupController::loss())
        ->events()
        .listen(WindowResult::CONFIRMED, life(),
                [this] { saver_->deleteDeckConfirmed(editor_->currentId()); });
}

}  // namespace quill
