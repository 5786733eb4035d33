/*
 * Shows the deck that the model holds as a row of small cards, two counts and a cost curve, and
 * turns taps into changes of that deck. postConstruct() builds these parts, and showDeck() fills
 * them from the model, then and again at CardsEvent::UPDATED. A tap in the collection goes through
 * tapCard() and flyIn() to land(), a tap in the row through takeOut(). The animations move copies,
 * so the row itself can be filled anew meanwhile. At most one copy flies in at a time, and flying_
 * holds it.
 */
#include "client/views/decks/MyCardsDeckEditor.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/decks/DeckAutoBuilder.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/decks/CostCurve.h"
#include "client/views/decks/MiniCard.h"
#include "client/views/decks/MiniDeckDisplay.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(MyCardsDeckEditor)

namespace {

// From the lower edge of the screen.
constexpr double BUTTONS_Y = -189;
constexpr double LABEL_Y = -174;

// The label ends at 400 + 336 = 736, two before the costs begin at 738.
constexpr double LABEL_X = 400;
constexpr double LABEL_WIDTH = 336;
constexpr double LABEL_MIDDLE = 17;
constexpr TextStyle COUNT{.size = 20};
// Ends at 738 + 174 = 912, two before 914, where the second arrow of the row begins by default.
constexpr platform::Rectangle COSTS{738, LABEL_Y, 174, 35};

constexpr std::uint32_t TOO_FEW = 0xFF9A78;  // a pale vermilion, to be read on a page
constexpr std::int32_t FEWEST_UNITS = 10;

}  // namespace

void MyCardsDeckEditor::postConstruct() {
    editor_->cmsVersion = version_;
    row_ = addPart<MiniDeckDisplay>(0, 0, version_);
    row_->onSelect([this](const UserCard& card) { takeOut(card); });
    const auto label = addGroup(LABEL_X, LABEL_Y);
    label->addImage("collectionLabel");
    // Both counts stand on one picture, at a quarter and at three quarters of its width: 84 and
    // 252 of 336.
    cards_ = label->addLabel("", LABEL_WIDTH / 4, LABEL_MIDDLE, COUNT);
    units_ = label->addLabel("", 3 * LABEL_WIDTH / 4, LABEL_MIDDLE, COUNT);
    addImage("collectionLabel", COSTS.x, COSTS.y)->setWidth(COSTS.width);
    // Half of what the curve leaves over in width and height goes to either side, which centres it
    // on its picture; the last step lifts it by one.
    costs_ = addPart<CostCurve>(COSTS.x + (COSTS.width - CostCurve::WIDTH) / 2,
                                COSTS.y + (COSTS.height - CostCurve::HEIGHT) / 2 - 1);
    addButton("deckCloseButton", localeText("decks.close"), 4, BUTTONS_Y,
              {.sound = ClickSounds::BACK}, [this] { leave(); });
    addButton("deckCloseButton", localeText("decks.options"), 1010, BUTTONS_Y,
              {.sound = ClickSounds::NAVIGATE}, [this] { tell(OPTIONS); });
    listen(CardsEvent::UPDATED, &MyCardsDeckEditor::showDeck);
    showDeck();
}

void MyCardsDeckEditor::showDeck() {
    auto cards = editor_->getCurrentDeck();
    std::int32_t all = 0;
    // One entry stands for several copies: entries with quantities 3 and 1 count as 4 cards.
    for (const UserCard& card : cards) all += card.quantity;
    // The curve reads the cards before the row takes them over; after the move the vector can't be
    // relied on.
    costs_->show(cards, version_);
    row_->setData(std::move(cards));
    count(all, editor_->countUnits());
}

// Writes each number beside its minimum. A number equal to the minimum is white already: 9 units
// of 10 are vermilion, 10 are white.
void MyCardsDeckEditor::count(std::int32_t cards, std::int32_t units) {
    const auto write = [this](platform::Text& text, const char* key, std::int32_t number,
                              std::int32_t least) {
        text.setText(localeText(key, {std::to_string(number), std::to_string(least)}));
        text.setColor(number < least ? TOO_FEW : Letters::WHITE);
    };
    write(*cards_, "deckEditor.count.cards", cards, config_->deckSizeMinimum);
    write(*units_, units == 1 ? "deckEditor.count.units.one" : "deckEditor.count.units", units,
          FEWEST_UNITS);
}

void MyCardsDeckEditor::tapCard(const CardSprite& card) {
    const std::string name = card.spellName;
    // Asked before the quantity, so that a refused card gets its explanation even when no copy is
    // left.
    if (editor_->isTooProud(name)) {
        sound_->playSound(SoundKey::DEAD_BUTTON);
        dialogs_->basic(localeText("deck.heroCardExplain"));
        return;
    }
    if (editor_->getUnusedQuantity(name) <= 0) return sound_->playSound(SoundKey::DEAD_BUTTON);
    sound_->playSound(SoundKey::CARD_HOLD);
    newCards_->inspectedCard(name);
    const auto deck = editor_->current();
    // The swap may leave the deck as it was, so the list is kept from before and compared
    // afterwards. Without a current deck nothing flies.
    const auto before = deck ? deck->getCardList() : std::vector<std::string>();
    editor_->swapCollectionCard(name);
    if (deck && deck->getCardList() != before) flyIn(card);
}

void MyCardsDeckEditor::flyIn(const CardSprite& card) {
    constexpr double SECONDS = 0.2;
    // Looks in the row as it is after the swap. A card that has no place there yet gets no flight.
    const auto target = row_->findItemInDeck(card.spellName);
    if (!target) return;
    // An earlier flight ends here at once. This must come before flying_ is replaced, and before
    // the small card is hidden, since land() would show it again when both are the same card.
    if (flying_) land(flying_->spellName);
    // With fewer than two copies the small card stands for the one that is still in the air, so it
    // stays hidden until land(). With two or more it was there before and remains in sight.
    if (target->quantity() < 2) target->invisMode(true);
    flying_ = HeldCard(pool_->copyCard(card, {}));
    // The copy hangs in this panel but must look as large as the tapped card: at 1.2 on the stage,
    // in a panel at 0.8, it needs 1.5.
    const double scale = card.toStage().a / toStage().a;
    const auto from = stageToLocal(card.localToStage({card.pivotX(), card.pivotY()}));
    // reveal() names the place where the small card will be after gliding, so the flight aims at
    // that and not at where it is now.
    const auto to = stageToLocal(row_->reveal(*target));
    add(flying_.get(), from.x, from.y)->setScale(scale);
    // The copy passes over other cards and must not catch their taps.
    flying_->setTouchable(false);
    const double small = MiniCard::WIDTH / flying_->width();
    tweener_->to(flying_.get(), SECONDS,
                 {{platform::X, to.x},
                  {platform::Y, to.y},
                  {platform::SCALE_X, small},
                  {platform::SCALE_Y, small}},
                 {.onComplete = life().guard([this, name = card.spellName] { land(name); })});
}

// Ends the flight of this card, both when the tween is over and when the next card takes off.
void MyCardsDeckEditor::land(const std::string& card) {
    if (const auto shown = row_->findItemInDeck(card)) shown->invisMode(false);
    // The small card is shown in either case, but a copy that belongs to another card flies on.
    if (!flying_ || flying_->spellName != card) return;
    // Stopped before the copy is given up, or the tween would go on moving it.
    tweener_->stop(*flying_);
    // The name may be a reference into this very copy, as flyIn() passes it, so it is not read
    // after this.
    flying_.release();
}

void MyCardsDeckEditor::takeOut(const UserCard& card) {
    constexpr double SECONDS = 0.3;
    constexpr double RISE = 80;
    // The small card is looked up before the model changes, as the last copy of a card may leave
    // no entry behind.
    if (const auto shown = row_->findItemInDeck(card.name)) {
        const auto from = stageToLocal(row_->getItemGlobalPos(*shown));
        const auto copy = centre(add(draw_->createCopy(*shown), from.x, from.y));
        // The copy must not take taps while it fades, but should not turn grey either.
        copy->setEnabled(false);
        copy->showAsEnabled();
        tweener_->to(copy, SECONDS, {{platform::Y, from.y - RISE}, {platform::ALPHA, 0}},
                     {.onComplete = copy->life().guard([&copy = *copy] {
                         // Leaving the parent may drop the last other owner, so this one keeps the
                         // copy alive until dispose() is done.
                         const auto gone = copy.shared_from_this();
                         copy.removeFromParent();
                         gone->dispose();
                     })});
    }
    sound_->playSound(SoundKey::CARD_HOLD);
    editor_->swapDeckCard(card.name);
}

void MyCardsDeckEditor::leave() {
    // close() is a callback, so the editor stays as it is until the builder calls it.
    builder_->offerBefore(life().guard([this] { close(); }));
}

void MyCardsDeckEditor::close() {
    send(CardsEvent::SILENT_SAVE);
    view_->setState(MyCardsViewStateModel::MAIN);
}

bool MyCardsDeckEditor::cancelInspect() { return row_->cancelInspect(); }

void MyCardsDeckEditor::setVisible(bool visible) {
    // The large card goes first, or it could stay up after its row is hidden.
    if (!visible) row_->cancelInspect();
    Panel::setVisible(visible);
}

void MyCardsDeckEditor::dispose() {
    // The copy is given up before the panel in which it hangs is disposed of.
    flying_.release();
    Panel::dispose();
}

}  // namespace quill
