/*
 * Runs the choice of the starting hand, from dealing the offered cards to their flight into the
 * hand. start() resets the view and runs deal(); the player's marks go out through choose(), and
 * the answer leads to swap(), then to waiting for the opponent or straight to finish(). The longer
 * sequences are coroutines bound to steps_, so renewing it ends whatever is still under way. Rows
 * lie in the reverse order of the offer, which sendMarked() and isReplaced() both have to undo.
 */
#include "client/views/hand/StartingHandView.h"

#include <fmt/core.h>

#include <algorithm>

#include "client/controller/ViewController.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/core/match/RealtimeTurnTimer.h"
#include "client/core/match/StartingPicks.h"
#include "client/core/match/StartingPicksEvent.h"
#include "client/core/settings/UserControlsStrategy.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/input/DoubleClicks.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/sides/FindHud.h"
#include "client/views/tooltips/HelperBox.h"
#include "platform/display/Scale.h"
#include "platform/tween/Clock.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/MatchState.h"
#include "rules/state/match/RealtimeEvent.h"

namespace quill {

INJECTABLE(StartingHandView)

namespace {

using platform::Ease;

constexpr double CARD_SCALE = 0.77;
constexpr double ROW_Y = -225;
constexpr int MOST_CARDS = 4;
constexpr double ASIDE = 500;  // beyond the left edge, where new cards come from
// Shared by drawCard() and sendAway(), so cards leave with the same tilt they came with.
constexpr double TILT = 1;
constexpr double GAP = 10;

constexpr double TO_HAND = 0.65;  // seconds

constexpr const char* BALANCE_CARD = "player_2_balance_card";

}  // namespace

void StartingHandView::init() {
    dock(Dock::CENTER);
    preloadSheet("ui-hud");
    listen(StartingPicksEvent::READY, &StartingHandView::start);
    listen(StartingPicksEvent::HIDE, &StartingHandView::end);
    listen(StartingPicksEvent::OWN_RECEIVED, &StartingHandView::onOwnReceived);
    listen(StartingPicksEvent::OPPONENT_RECEIVED, &StartingHandView::onOpponentReceived);
}

void StartingHandView::compose() {
    // Without a match content_ stays empty, which is why start() and hide() check it.
    if (!match_->current()) return;
    content_ = makeGroup();
    content_->setVisible(false);
    shroud_ = addShroud(Shrouds::DARK);
    content_->add(shroud_, shroud_->x(), shroud_->y());
    addCards();
    const char* title = isAllOrNothing()                             ? "mulligan.title"
                        : injector_->get<PlatformConstants>().isPC() ? "mulligan.tapToReplace.pc"
                                                                     : "mulligan.tapToReplace";
    title_ = content_->addText(localeText(title), -300, -255,
                               {.size = 48, .width = 600, .letterSpacing = 3});
    title_->setWidest(590);
    waiting_ = content_->addText(localeText("mulligan.waitingForOpp"), -300, 225,
                                 {.size = 30, .width = 600, .letterSpacing = 3});
    clock_ = content_->addLabel("00:00", 350, -226, {.size = 24});
    addButtons();
    help_ = content_->add(injector_->instantiate<HelperBox>());
    help_->setVisible(false);
    add(content_);
}

bool StartingHandView::isAllOrNothing() const { return rules_->flag("totalMulligan"); }

void StartingHandView::addCards() {
    const double width = screen().width;
    cards_ = content_->addList<HandCard>(
        -width / 2, ROW_Y, width, screen().height / 2 - ROW_Y,
        {.columns = MOST_CARDS,
         .gapX = 5,
         .gapY = 5,
         .centerH = true,
         .offsetY = 27,
         .zSort = true,
         .renderAll = true},
        {.key =
             [](const HandCard& card) {
                 // showHand() puts the old row back for a kept card, so its key stays the same
                 // across the swap.
                 return fmt::format("{}{}|{}", card->name, card->ordinal, card->id);
             },
         .draw = [this](const HandCard& card) { return drawCard(card); }});
    extendToBottom(cards_.view());  // where the hand is
    cards_->setTween(ItemTween{1, {{platform::ROTATION, 0}}, Ease::CIRCULAR_OUT});
    cards_->events().listen(ScrollerEvent::TOUCH_BEGIN, life(), this, &StartingHandView::onPress);
    cards_->events().listen(ScrollerEvent::TOUCH_END, life(), this, &StartingHandView::onRelease);
    cards_->heldByMouse = true;
    cards_->events().listen(ScrollerEvent::HELD, life(), this, &StartingHandView::explain);
    cards_->events().listen(ScrollerEvent::HOLD_OVER, life(), [this] { help_->setVisible(false); });
}

std::shared_ptr<CardSprite> StartingHandView::drawCard(const HandCard& card) {
    const auto sprite = pool_->request(card->name, card, {});
    sprite->setButtony(true);
    sprite->setContainerScale(CARD_SCALE);
    // New cards start beyond the left edge, at -1500 for a screen 1000 wide, and the tween of the
    // list brings them to their places.
    sprite->moveTo(-screen().width - ASIDE, 50);
    sprite->setRotation(TILT);
    const auto note = drawer_->text(localeText("mulligan.willReplace"), {.size = 44, .width = 443});
    note->setY(492);
    sprite->addOverlay(note);
    return sprite;
}

void StartingHandView::addButtons() {
    const auto add = [this](const char* picture, const char* label, double x, double y, double size,
                            std::function<void()> click) {
        const auto button =
            content_->addButton(picture, localeText(label), x, y, {.size = size}, std::move(click));
        button->setX(x);
        buttons_.push_back(button);
    };
    if (isAllOrNothing()) {
        // One entry for each of MOST_CARDS places, whatever the number of cards on offer;
        // isReplaced() reads them from the end.
        add("mulliganKeep", "mulligan.keep", 85, 219, 30, [this] { choose({0, 0, 0, 0}); });
        add("mulliganReplace", "mulligan.replace", -85, 231, 24, [this] { choose({1, 1, 1, 1}); });
    } else {
        add("mulliganContinueButton", "mulligan.done", 0, 230, 30, [this] { sendMarked(); });
    }
}

// --- What is shown

void StartingHandView::start() {
    if (!content_ || !match_->current()) return;
    // A former round may still be dealing, swapping or ticking. Its steps end here, and the next
    // line lifts the lock that it may have left behind.
    steps_.renew();
    endLoadingForThis();
    isSwapping_ = false;
    marked_.clear();
    picks_->cancel();
    cards_.setRows({});
    tweener_->stop(*content_);
    content_->setAlpha(0);
    content_->setVisible(true);
    // flyToHand() has faded the shroud and the waiting text to 0 at the end of a former round, and
    // choose() has switched touch off, so all of this has to be restored.
    shroud_->setAlpha(Shrouds::DARK.alpha);
    waiting_->setAlpha(1);
    setTouchable(true);
    // With no offer and nobody left to wait for, the cards are merely shown for a while. With no
    // offer but picks still due, the player waits.
    const bool isOver = offer().empty() && !match_->waitingForPicks();
    show(isOver ? Shown::NOTHING : offer().empty() ? Shown::WAITING : Shown::OFFER);
    // Comes after show(), because deal() looks at whether the buttons are enabled.
    run(isOver ? showForAMoment() : deal());
    // Follows the renewal of steps_, to which the ticks are bound; that way a second start()
    // doesn't leave two clocks running.
    tick();
}

void StartingHandView::hide() {
    if (content_) content_->setVisible(false);
}

void StartingHandView::show(Shown what) {
    title_->setVisible(what == Shown::OFFER);
    waiting_->setVisible(what == Shown::WAITING);
    for (const auto& button : buttons_) button->setVisible(what == Shown::OFFER);
    setButtonsEnabled(what == Shown::OFFER);
}

void StartingHandView::setButtonsEnabled(bool enabled) {
    for (const auto& button : buttons_) button->setEnabled(enabled);
}

void StartingHandView::run(Chain<> steps) {
    // Whatever goes wrong, the player isn't left before a locked screen.
    BusDispatcher::run(steps_, std::move(steps), [this] { endLoadingForThis(); });
}

// Gives a copy, which deal() may reverse without touching the match. Missing picks and an empty
// offer look the same to callers.
std::vector<HandCard> StartingHandView::offer() const {
    const auto* picks = match_->getStartingPicks(player_->id());
    return picks ? *picks : std::vector<HandCard>();
}

Chain<> StartingHandView::deal() {
    co_await Pause{0.5};
    tweener_->to(content_, 0.75, {{platform::ALPHA, 1}});
    // Read after the pause, so it reflects the offer as it stands by then.
    std::vector<HandCard> cards = offer();
    if (cards.empty()) {
        showHand();
        co_return;
    }
    std::ranges::reverse(cards);
    cards_.setRows(std::move(cards));
    sound_->playSound(SoundKey::MULLIGAN_CARDS_ENTER);
    co_await Pause{0.8};
    // A choice made during the pause has disabled the buttons, and then the hint for a first offer
    // would come too late.
    const bool isOffered = !isAllOrNothing() && buttons_[0]->enabled();
    if (isOffered) send(NuxEvent::FIRST_CARDS_SHOWN);
}

/// There is nothing to choose.
Chain<> StartingHandView::showForAMoment() {
    beginLoadingForThis(Lock::SHOW);
    co_await deal();
    co_await Pause{3.5};
    co_await finish();
}

/// What was kept stays where it lies.
void StartingHandView::showHand() {
    // A reference into the list, so the new rows must be complete before setRows() replaces what
    // it points to.
    const std::vector<HandCard>& old = cards_.rows();
    std::vector<HandCard> cards;
    for (const HandCard& card : match_->getSpells(player_->id())) {
        if (card->name == BALANCE_CARD) continue;
        // The place is the number of cards gathered so far, so a skipped balance card doesn't
        // shift those after it. With A, B, C in the row and only the second card replaced by X,
        // the result is the old A, the new X and the old C. After a deal without an offer there
        // are no old rows, and all cards come from the match.
        const bool isOld = !card->isReplaced && cards.size() < old.size();
        cards.push_back(isOld ? old[cards.size()] : card);
    }
    cards_.setRows(std::move(cards));
}

// --- The choice

void StartingHandView::onPress(const ItemTouch& touch) {
    // The card reacts at the press, and onRelease() takes that back after a long hold. Pressed at
    // 1000 and let go at 1400, it stays toggled; let go at 1600, it is toggled a second time and
    // is as before.
    pressedAt_ = now_->elapsed();
    toggle(touch);
}

/// Whoever holds a card for so long only wants to read.
void StartingHandView::onRelease(const ItemTouch& touch) {
    constexpr std::int32_t READING = 500;  // milliseconds
    if (now_->elapsed() - pressedAt_ > READING) toggle(touch);
}

/// Where it hides neither another card nor a button when it opens by itself: below the one under
/// the mouse, and beside the buttons.
void StartingHandView::explain(const ItemTouch& touch) {
    if (!touch.item || isSwapping_) return;
    const auto& card = static_cast<const CardSprite&>(*touch.item);
    if (!help_->show(card)) return;
    const platform::Point middle = stageToLocal(card.localToStage({card.pivotX(), card.pivotY()}));
    const double right = card.width() / 2, down = card.height() / 2;
    if (!controls_->isMouse()) {
        // By touch the box is offered two spots, right and left of the card, a quarter of the
        // card's height above its middle.
        const double y = middle.y - down / 2;
        return help_->setPosition({middle.x + right, y}, {middle.x - right, y});
    }
    // The origin is the middle of the screen, so this is the lowest spot at which the box still
    // fits.
    const double lowest = screen().height / 2 - help_->height();
    const double width = help_->width(), left = middle.x - width / 2, free = buttonsEnd() + GAP;
    // Buttons that end at 135 give a free edge of 145. For a box 300 wide, a card at -100 would
    // put its left edge at -250, over the buttons, so it moves to -145 - 300 = -445. A card at
    // -400 keeps its -550.
    help_->moveTo(middle.x < 0 ? std::min(left, -free - width) : std::max(left, free),
                  std::min(middle.y + down, lowest));
}

/// They stand in the middle.
double StartingHandView::buttonsEnd() const {
    double end = 0;
    // The right edge is enough, since explain() mirrors it for the left side.
    for (const auto& button : buttons_) end = std::max(end, button->x() + button->width() / 2);
    return end;
}

void StartingHandView::toggle(const ItemTouch& touch) {
    const HandCard* card = touch.item ? cards_.rowOf(*touch.item) : nullptr;
    if (!card || isAllOrNothing() || isSwapping_ || offer().empty()) return;
    if (doubleClicks_->isSecondHalf()) return;  // or the card would stay after all
    // Erasing nothing means that the card was not marked yet, so this both tests the mark and
    // removes it.
    const bool isMarked = std::erase(marked_, *card) == 0;
    if (isMarked) marked_.push_back(*card);
    sound_->playInGameSound(isMarked ? SoundKey::CLICK_CARD_REVERSE : SoundKey::CARD_HOLD);
    auto& sprite = static_cast<CardSprite&>(*touch.item);
    sprite.setDark(isMarked);
    sprite.showOverlay(isMarked);
}

/// In the order of the offer, of which the last card lies first.
void StartingHandView::sendMarked() {
    Choice choice;
    for (const HandCard& card : cards_.rows()) {
        // Inserting at the front undoes the reversal of deal(). An offer of A, B, C, D lies as D,
        // C, B, A; with D and B marked, the choice grows from 1 to 0 1, then 1 0 1, and ends as 0
        // 1 0 1, which is the order of the offer.
        choice.insert(choice.begin(), std::ranges::find(marked_, card) != marked_.end() ? 1 : 0);
    }
    choose(std::move(choice));
}

void StartingHandView::choose(Choice choice) {
    // Until deal() has laid out the cards there is nothing to choose from, and an early click on a
    // button has no effect.
    if (cards_.rows().empty()) return;
    setTouchable(false);
    setButtonsEnabled(false);
    // Kept beyond the sending, because sendAway() needs it once the answer is there.
    choice_ = std::move(choice);
    picks_->send(choice_);
}

void StartingHandView::onOwnReceived(const json::object& answer) {
    const auto* hand = platform::member(answer, "spellHand").if_object();
    const auto* cards = hand ? platform::member(*hand, "cardHandWithData").if_array() : nullptr;
    // A choice that was sent again is answered again.
    if (!isShowing() || isSwapping_) return;
    // With the waiting text up, there are no own cards left to swap, so the answer can at most
    // mean that the wait is over.
    if (waiting_->visible()) return onOpponentReceived();
    // Only the number goes into the coroutine, as the pointers into the answer may not outlive
    // this call. An answer without cards counts as 0 and swaps nothing.
    run(swap(cards ? int(cards->size()) : 0));
}

void StartingHandView::onOpponentReceived() {
    // During a swap nothing is done here, since swap() asks the same question when it is through.
    if (!isSwapping_ && !match_->waitingForPicks()) end();
}

void StartingHandView::end() {
    if (!isShowing()) return;
    // Cuts off a deal or swap in progress, so that it doesn't change the rows while finish() moves
    // the cards.
    steps_.renew();
    run(finish());
}

Chain<> StartingHandView::swap(int newCards) {
    isSwapping_ = true;
    beginLoadingForThis(Lock::SHOW);
    if (sendAway(newCards)) {
        sound_->playInGameSound(SoundKey::MULLIGAN_REPLACE);
        // Longer than the flight of 1 second in sendAway(), so the old cards are gone before
        // showHand() replaces them. The pause after that likewise covers the 1 second in which new
        // cards slide in.
        co_await Pause{1.3};
        showHand();
        sound_->playInGameSound(SoundKey::MULLIGAN_REPLACEMENT_IN);
        co_await Pause{1.5};
    }
    isSwapping_ = false;
    endLoadingForThis();
    // The opponent may have chosen during the swap, when onOpponentReceived() held back.
    if (!match_->waitingForPicks()) co_return co_await finish();
    show(Shown::WAITING);
}

bool StartingHandView::sendAway(int newCards) {
    bool any = false;
    for (int i = 0; i < newCards; ++i) {
        const auto card = cards_->getItemAt(i);
        // Cards that stay are passed over. If none has to go, swap() skips its sounds and pauses.
        if (!card || !isReplaced(i)) continue;
        any = true;
        tweener_->to(card, 1, {{platform::ROTATION, TILT}, {platform::X, -screen().width - ASIDE}},
                     {.ease = Ease::SINE_IN});
    }
    return any;
}

/// All are when the server has chosen.
bool StartingHandView::isReplaced(int place) const {
    const int cards = int(choice_.size());
    // Rows count from the end of the choice: with 0 1 0 1, place 0 reads index 3 and is replaced,
    // while place 1 reads index 2 and stays. A place beyond the choice is not replaced.
    return choice_.empty() || (place < cards && choice_[cards - 1 - place] == 1);
}

// --- The way to the hand

Chain<> StartingHandView::finish() {
    // The clock must not show itself again or force a start during the flight.
    tweener_->cancel(this, &StartingHandView::tick);
    clock_->setVisible(false);
    title_->setVisible(false);
    setButtonsEnabled(false);
    for (const auto& button : buttons_) button->setVisible(false);
    help_->setVisible(false);
    time_->stop();
    beginLoadingForThis(Lock::SHOW);
    // With no loaded hand to fly to, the match is left instead of being started without one.
    if (!flyToHand()) co_return send(MatchEvent::FORCE_EXIT);
    co_await Pause{TO_HAND};
    content_->setVisible(false);
    Match& match = *match_->current();
    // Set before the events below go out, so their listeners find the match in its main phase. A
    // match that is already further on keeps its state.
    if (match.gameState == MatchState::STARTING) match.gameState = MatchState::MAIN;
    endLoadingForThis();
    // Needs the rows for their number, so they are emptied after it. HudMouseCardController
    // listens to this event too and then ignores the mouse until it moves.
    send(HudCardEvent::DRAW_FULL_HAND, std::int32_t(cards_.rows().size()));
    cards_.setRows({});
    send(RealtimeEvent::IS_READY);
}

bool StartingHandView::flyToHand() {
    const auto hand = findHud<CardsHudView>(*viewControl_);
    if (!hand || !hand->isLoaded() || !match_->current()) return false;
    for (const std::shared_ptr<platform::DisplayObject>& part :
         {shroud_, std::shared_ptr<platform::DisplayObject>(waiting_)}) {
        tweener_->to(part, TO_HAND, {{platform::ALPHA, 0}});
    }
    const int count = cards_->length();
    // Read below by the index of the card, so there must be a place for each of the count items.
    const std::vector<CardPlace> places = hand->getStartingHandDisplayData(count);
    for (int i = 0; i < count; ++i) {
        const auto card = std::static_pointer_cast<CardSprite>(cards_->getItemAt(i));
        if (!card) return false;
        // The hand gives places on the stage, while the card moves within its list.
        const auto place = card->parent()->stageToLocal({places[i].x, places[i].y});
        card->setDark(false);
        card->showOverlay(false);
        // A card may still be sliding in when end() cuts the deal short, and that tween would pull
        // against this one.
        tweener_->stop(*card);
        tweener_->to(card, TO_HAND,
                     {{platform::X, place.x},
                      {platform::Y, place.y},
                      {platform::ROTATION, places[i].rotation},
                      {CONTAINER_SCALE, places[i].scale}},
                     {.ease = Ease::SINE_OUT});
    }
    return true;
}

// --- The clock

void StartingHandView::tick() {
    constexpr std::int32_t SHOWN = 10;
    // Comes before the early returns, so the clock goes on checking while it is hidden. Being
    // bound to steps_, it stops when they are renewed.
    tweener_->after(1, steps_, this, &StartingHandView::tick);
    const auto left = match_->waitingForPicks() ? time_->secondsRemaining() : std::nullopt;
    // With 12 seconds left the clock stays hidden, from 10 on it shows and ticks. When no picks
    // are awaited there is no time at all, and the return below also keeps the later lines from
    // reading an empty value.
    clock_->setVisible(left && *left <= SHOWN);
    if (!clock_->visible()) return;
    clock_->setText(RealtimeTurnTimer::formatTimer(std::max(*left, 0)));
    // The next tick is already set, so this is repeated every second until finish() cancels it.
    if (*left <= 0) return picks_->forceStart();
    sound_->playSound(SoundKey::TICK);
    tweener_->to(clock_, 0.14, {{platform::SCALE, 1.3}}, {.legs = 2});
}

void StartingHandView::dispose() {
    // Ends the coroutines and the clock before the base class disposes of the view they work on.
    steps_.renew();
    ViewComponent::dispose();
}

}  // namespace quill
