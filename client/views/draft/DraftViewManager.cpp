/*
 * Leads the player through building a tournament deck, from the first offer to the search for an
 * opponent. The START_PICKS event opens either the choice of a deck of one's own or the offers of
 * cards and factions. A picked card enters the draft model at once, and is sent to the server
 * while its picture flies to the deck; the next offer waits for both. Once the draft is no longer
 * under way a message says that the deck is complete, and hiding that message leads to the match.
 * The views are filled from the draft model at each step.
 */
#include "client/views/draft/DraftViewManager.h"

#include <algorithm>
#include <numeric>

#include "client/controller/DialogPopupController.h"
#include "client/controller/WindowController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/draft/DraftPicks.h"
#include "client/core/draft/TournamentModesModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/core/matchmaking/StartMatchModel.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/decks/MiniCard.h"
#include "client/views/decks/MiniDeckDisplay.h"
#include "client/views/draft/DraftFactionPickManager.h"
#include "client/views/tooltips/HelperBox.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(DraftViewManager)

using platform::Ease;

namespace {

constexpr double WIDTH = 1136;
constexpr double HEIGHT = 512;     // the cards lie on its middle line
constexpr double CARDS_END = 450;  // where their covers do
constexpr double DESIGN_HEIGHT = 640;
constexpr double GAP = 77;
constexpr double CARD_SCALE = 0.85;

constexpr platform::Point TITLE{568, 34};
constexpr double TITLE_WIDTH = 600;  // between the way back and the factions
constexpr platform::Point PROGRESS{568, 70};
constexpr platform::Point DECK_BUTTON{502, 260};

constexpr double FLIGHT = 0.2;  // seconds
constexpr double BEFORE_MATCH = 1;
constexpr double BEFORE_WORDS = 0.5;
constexpr double BEFORE_RARITY = 0.75;  // as the cards appear

}  // namespace

void DraftViewManager::postConstruct() {
    deckButton_ = addGroup();
    deckButton_->addButton("draftConstructedDeckButton", localeText("draft.constructed.deckButton"),
                           DECK_BUTTON.x, DECK_BUTTON.y,
                           {.size = 24, .sound = ClickSounds::NAVIGATE}, [this] { selectDeck(); });
    factions_ = addPart<DraftFactionPickManager>(0, 0, version_);
    // The faction picker reports back through these two callbacks, so a chosen faction passes the
    // same gate as a chosen card before the next step.
    factions_->updateDraftPickStats = [this] { update(); };
    factions_->completeCallback = [this] { goOnWhenReady(); };
    title_ = addLabel({}, TITLE.x, TITLE.y, {.size = 38, .widest = TITLE_WIDTH});
    progress_ = addLabel({}, PROGRESS.x, PROGRESS.y, {.size = 20});
    cards_ =
        addList<std::string>(0, 0, WIDTH, HEIGHT,
                             {.columns = 3,
                              .gapX = GAP,
                              .centerH = true,
                              .centerV = true,
                              .cellWidth = CardSprite::WIDTH * CARD_SCALE},
                             {.key = [](const std::string& name) { return name; },
                              .draw = [this](const std::string& name) { return drawCard(name); }});
    cards_->heldByMouse = true;
    cards_.onSelect([this](const std::string& name) { pick(name); });
    cards_->events().listen(ScrollerEvent::HELD, life(), this, &DraftViewManager::showHelp);
    cards_->events().listen(ScrollerEvent::HOLD_OVER, life(), [this] { help_->setVisible(false); });
    listen(DraftEvent::START_PICKS, &DraftViewManager::begin);
    listen(WindowEvent::WAS_HIDDEN, &DraftViewManager::onWindowHidden);
}

void DraftViewManager::begin() {
    // This case comes first: a draft that waits for a deck of one's own has no offers to show, and
    // must not reach the loader or startPicks().
    if (draft_->isWaitingForConstructedDeck()) return promptSelectConstructed();
    // On another device the player has come further already.
    if (!draft_->isUnderWay()) return loader_->load(version_);
    startPicks();
}

// ---- A deck of one's own ----

void DraftViewManager::promptSelectConstructed() {
    setPicksModeDisplay(true);
    refill();
    // update() writes both the title and the progress, so it has to run before they are replaced
    // below.
    update();
    // The deck window can be closed without a choice; this button opens it again.
    deckButton_->setVisible(true);
    title_->setText(localeText("draftPick.constructed"));
    progress_->setText({});
    selectDeck();
}

void DraftViewManager::selectDeck() {
    matches_->reset();
    const TournamentMode* mode = modes_->current(version_);
    // Set after the reset, which would otherwise undo it, and before the window opens. If no mode
    // is known, the game mode stays as the reset left it.
    if (mode) matches_->gameMode = mode->gameMode;
    // The type is spelled out so that the map below holds a std::function, and not whatever type
    // the guard returns.
    const std::function<void(const std::string&)> onSelected =
        life().guard([this](const std::string& deckId) { onDeckSelected(deckId); });
    windows_->showWindow(Windows::DECK_SELECT,
                         DataMap::with("forbidDefault", true, "allowClose", true, "noLegacy", true,
                                       "onDeckSelected", onSelected));
}

void DraftViewManager::onDeckSelected(const std::string& deckId) {
    // Hidden while the server decides, so that no second deck can be chosen from here meanwhile.
    deckButton_->setVisible(false);
    picks_->pickDeck(deckId, version_, life().guard([this](bool isTaken) {
        // The button returns only if the deck was refused and the draft still waits for one. If it
        // was refused but the draft no longer waits, the deck is settled already and the flow goes
        // on to the end.
        const bool isOpen = !isTaken && draft_->isWaitingForConstructedDeck();
        if (isOpen) return deckButton_->setVisible(true);
        deck_->setData(draft_->getDeckList());
        after(BEFORE_WORDS, &DraftViewManager::complete);
    }));
}

// ---- Cards that are offered ----

void DraftViewManager::startPicks() {
    setPicksModeDisplay(true);
    deckButton_->setVisible(false);
    refill();
    update();
}

/// Shows everything as the draft has it now.
void DraftViewManager::refill() {
    factions_->refill();
    factions_->showOffered(!draft_->getFactionPicks().empty());
    // Rows are keyed by name, and a refused pick can bring the same names back. Emptying the list
    // first has them drawn afresh, including the card that fly() made invisible.
    cards_.setRows({});
    cards_.setRows(draft_->getCardPicks());
    cards_->setAlpha(1);
    // Cards and factions share the same place, so the cards show only when no factions are
    // offered.
    cards_->setVisible(draft_->getFactionPicks().empty());
    cards_->setTouchable(true);
    deck_->setData(draft_->getDeckList());
}

void DraftViewManager::update() {
    factions_->showChosen();
    // Numbers the choice that comes next: with one faction in the list, the key is
    // "draftPick.faction2.title".
    const std::string number = std::to_string(draft_->getFactionList().size() + 1);
    title_->setText(draft_->getFactionPicks().empty()
                        ? localeText("draftPick.title")
                        : texts_->getAndParse("draftPick.faction" + number + ".title", version_));
    const auto& deck = draft_->getDeckList();
    // Adds up copies and not entries, so a deck with quantities of 2 and 1 counts as 3 cards.
    const std::int32_t count =
        std::accumulate(deck.begin(), deck.end(), 0,
                        [](std::int32_t sum, const UserCard& card) { return sum + card.quantity; });
    progress_->setText(localeText(
        "draftPick.cards", {std::to_string(count), std::to_string(config_->sealedDeckMinSize)}));
    // The factions' tiles are higher than cards, and the deck has yet to begin.
    progress_->setVisible(draft_->getFactionPicks().empty());
}

std::shared_ptr<CardSprite> DraftViewManager::drawCard(const std::string& name) {
    const std::int32_t copies = draft_->getCardMulti();
    // A quantity is passed on only from two copies upwards; a single copy goes in as 0.
    auto card = pool_->request(
        name, nullptr, {.quantity = copies > 1 ? copies : 0, .bigQuantity = true}, version_);
    card->setContainerScale(CARD_SCALE);
    card->setButtony(true);
    return card;
}

void DraftViewManager::showHelp(const ItemTouch& touch) {
    if (!touch.item) return;
    // The cast holds because every item of this list is made by drawCard().
    const auto& card = static_cast<const CardSprite&>(*touch.item);
    if (!help_->show(card)) return;
    const auto bounds = card.boundsIn(this);
    // The lowest place at which the box still fits on the screen. A box 180 high may start at 460,
    // which is below the covers at 450, so it goes under the card. One 200 high could only start
    // at 440, and goes beside the card instead.
    const double lowest = DESIGN_HEIGHT - help_->height();
    // It opens by itself there, and hides another card that is offered only where it must.
    if (platform_->isPC() && lowest >= CARDS_END) {
        help_->moveTo(bounds.x + (bounds.width - help_->width()) / 2,
                      std::min(bounds.y + bounds.height, lowest));
        return;
    }
    const double y = bounds.y + bounds.height / 4;
    // Offers two places, at the card's right and left edges, a quarter of the way down.
    help_->setPosition({bounds.x + bounds.width, y}, {bounds.x, y});
}

void DraftViewManager::pick(const std::string& card) {
    sound_->playSound(SoundKey::CARD_HOLD);
    help_->setVisible(false);
    deck_->cancelInspect();
    // Stops a second pick from the same offer while the first is on its way.
    cards_->setTouchable(false);
    // The model takes the card before the server has answered, because fly() reads the new deck
    // list. The waiting flag is set before the flight and the request, since the end of either one
    // asks whether the other is still going on.
    draft_->addCard(card, version_);
    isWaitingForServer_ = true;
    fly(card);
    picks_->pickCard(card, version_, life().guard([this](bool isTaken) { onTaken(isTaken); }));
}

void DraftViewManager::fly(const std::string& card) {
    const auto& rows = cards_.rows();
    const auto item = std::static_pointer_cast<CardSprite>(
        cards_->getItemAt(int(std::ranges::find(rows, card) - rows.begin())));
    // The deck must show the new card before its place can be looked up.
    deck_->setData(draft_->getDeckList());
    const auto place = deck_->findItemInDeck(card);
    // Without a start or a place to land there is no flight. The deck is up to date already, and
    // the server's answer alone then moves things on.
    if (!item || !place) return;
    // One that lies there already stays.
    if (place->quantity() < 2) place->invisMode(true);
    const auto from = item->boundsIn(this);
    const auto to = stageToLocal(deck_->getItemGlobalPos(*place));
    // A copy flies, as the original belongs to the list and is only hidden. While this holder is
    // filled, goOnWhenReady() waits.
    flying_ = HeldCard(pool_->copyCard(*item, {}));
    item->setVisible(false);
    add(flying_.get(), from.x + from.width / 2, from.y + from.height / 2);
    tweener_->to(flying_.get(), FLIGHT,
                 {{platform::X, to.x},
                  {platform::Y, to.y},
                  {platform::SCALE_X, 97 / flying_->width()},
                  {platform::SCALE_Y, 125 / flying_->height()}},
                 {.ease = Ease::QUAD_OUT, .onComplete = life().guard([this, place] {
                      place->invisMode(false);
                      // Must be released before the next call, which returns at once while a card
                      // is still flying.
                      flying_.release();
                      goOnWhenReady();
                  })});
}

void DraftViewManager::onTaken(bool isTaken) {
    isWaitingForServer_ = false;
    if (isTaken) return goOnWhenReady();
    // After a refusal the offer and the deck are drawn again from the model, and the cards can be
    // touched once more. If the draft turns out to have ended, the flow goes on to the completion.
    refill();
    update();
    if (!draft_->isUnderWay()) goOnWhenReady();
}

void DraftViewManager::goOnWhenReady() {
    // The gate between two steps: the server's answer and the end of the flight both call here,
    // and whichever comes last gets through. If the answer takes 0.1 seconds and the flight 0.2,
    // the first call returns and the second goes on.
    if (isWaitingForServer_ || flying_) return;
    if (draft_->isUnderWay()) return showNext();
    deck_->setData(draft_->getDeckList());
    update();
    after(BEFORE_WORDS, &DraftViewManager::complete);
}

void DraftViewManager::showNext() {
    cards_->setTouchable(false);
    factions_->showOffered(false);
    deck_->setData(draft_->getDeckList());
    update();
    run(life(), showOffer(*tweener_, cards_, draft_->getCardPicks()));
    after(BEFORE_RARITY, &DraftViewManager::playRarity);
}

void DraftViewManager::playRarity() {
    // The offer is read anew after the delay. It may hold no cards, and front() needs at least
    // one.
    if (draft_->getCardPicks().empty()) return;
    // Only the first card is looked at, and its rarity stands for the whole offer. A card that
    // isn't found gives an empty rarity, and no sound.
    const Spell* card = spells_->getSpell(draft_->getCardPicks().front(), version_);
    const std::string rarity = card ? card->category : std::string();
    if (rarity == "rare") sound_->playSound(SoundKey::RARE_CARDS);
    if (rarity == "fabled" || rarity == "legendary") sound_->playSound(SoundKey::FABLED_CARDS);
}

// ---- The deck is complete ----

void DraftViewManager::complete() {
    deck_->cancelInspect();
    dialogs_->basicWithTitle(localeText("draft.deckComplete.title"),
                             localeText("draft.deckComplete.body"));
    // Set after the dialog has been asked for, so that a window hidden during that call isn't
    // taken for the end of this message.
    isSayingComplete_ = true;
}

// Another message may take the place of this one, and then nobody closes it.
void DraftViewManager::onWindowHidden(const WindowChange& change) {
    const bool isAlert = change.name.empty() || change.name == Windows::ALERT_DIALOG;
    // The flag is cleared as it is read, so one completion leads to one search even if more
    // messages close later. Another window that is hidden doesn't touch the flag, because the
    // first test ends the condition.
    if (!isAlert || !std::exchange(isSayingComplete_, false)) return;
    setPicksModeDisplay(false);
    after(BEFORE_MATCH, &DraftViewManager::findOpponent);
}

void DraftViewManager::findOpponent() {
    sound_->playSound(SoundKey::UI_BATTLE);
    matches_->startTournamentMatch();
}

}  // namespace quill
