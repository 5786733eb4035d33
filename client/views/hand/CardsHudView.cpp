#include "client/views/hand/CardsHudView.h"

#include <algorithm>

#include "client/core/controls/HudCardEvent.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/settings/UserControlsStrategy.h"
#include "client/core/tutorial/LessonLocks.h"
#include "client/framework/display/UIScaling.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardOrigins.h"
#include "client/views/hand/CardView.h"
#include "client/views/hand/DiscardView.h"
#include "client/views/hand/HandMemory.h"
#include "client/views/hand/HandSlots.h"
#include "client/views/hand/HudCardDragController.h"
#include "client/views/hand/HudCardTouchManager.h"
#include "client/views/hand/HudMouseCardController.h"
#include "client/views/sides/DeckPlaces.h"
#include "platform/display/Scale.h"
#include "platform/tween/Clock.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/show/DrawSound.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/play/tutorial/NuxRestrict.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/PlayerSpellsModel.h"
#include "rules/state/match/ResourceEvent.h"
#include "rules/state/match/SpellEvent.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/CombatObjectEvent.h"

namespace quill {

INJECTABLE(CardsHudView)
INJECTABLE(HandMemory)

namespace {

using platform::Ease;

constexpr double FAN_Y = -15;

// Seconds.
constexpr double GLIDE = 0.6;
constexpr double SNAP = 0.1;
constexpr double LEG = 0.45;  // to the player's eyes, and on to the hand
constexpr double SEEN = 0.8;
constexpr double WHOLE_FLIGHT = 2;

constexpr const char* BALANCE_CARD = "player_2_balance_card";

}  // namespace

CardsHudView::~CardsHudView() = default;

void CardsHudView::init() {
    dock(Dock::BOTTOM_CENTER);
    preloadSheet("ui-hud");
    listenToMatch();
}

void CardsHudView::listenToMatch() {
    listen(MatchEvent::MATCH_UPDATED, &CardsHudView::update);
    listen(FAST_COPY_MATCH_UPDATE, &CardsHudView::update);
    listen(SpellEvent::LIST_UPDATED, &CardsHudView::update);
    listen(HudCardEvent::MOUSE_OUT_CARD, &CardsHudView::update);
    listen(ActionQueueEvent::CHANGED, &CardsHudView::update);
    listen(ResourceEvent::UPDATE, &CardsHudView::refreshAll);
    listen(CARD_SELECTION_UPDATE, &CardsHudView::refreshAll);
    listen(NuxRestrict::UPDATE, &CardsHudView::refreshAll);
    listen(NuxEvent::UPDATE, &CardsHudView::refreshAll);
    listen(ActionPlaybackEvent::UPDATE, &CardsHudView::refreshAll);
    listen(TurnEvent::NEW_TURN, &CardsHudView::refreshAll);
    listen(VictoryEvent::UPDATE, &CardsHudView::refreshAll);
    listen(NuxModel::STEP_COMPLETE, &CardsHudView::refreshAll);
    listen(TurnEvent::SUBMIT_CONFIRMED, &CardsHudView::refreshAll);
    listen(TurnEvent::NEW_TURN, &CardsHudView::cancelDiscard);
    listen(HudCardEvent::DRAW_FULL_HAND, &CardsHudView::takeOver);
    listen(HudCardEvent::REPLAY_PLAYBACK_CARD, &CardsHudView::onReplay);
    listen(SpellEvent::DISCARDED, &CardsHudView::onDiscarded);
}

void CardsHudView::compose() {
    fan_ = makeGroup();
    fan_->setVisible(false);
    discard_ = injector_->instantiate<DiscardView>();
    discard_->setup(addShroud(Shrouds::STANDARD), fan_);
    discard_->onChange = [this] { update(); };
    add(discard_);
    add(fan_, 0, FAN_Y);
    const auto ledge = addImage("hud-bottom-center");
    ledge->moveTo(-ledge->width() / 2, -10);
    ledge->setTouchable(false);
    touches_ = std::make_unique<HudCardTouchManager>(*fan_, *clock_);
    touches_->listen(ScrollerEvent::TOUCH_BEGIN, life(), this, &CardsHudView::onTouchBegin);
    touches_->listen(ScrollerEvent::TOUCH_END, life(), this, &CardsHudView::onTouchEnd);
    touches_->listen(HudCardTouchManager::TOUCH_TAKEN_BACK, life(), this,
                     &CardsHudView::onTouchTakenBack);
    touches_->listen(ScrollerEvent::SELECT, life(), this, &CardsHudView::onSelect);
    touches_->listen(ScrollerEvent::MOUSE_HOVER, life(), this, &CardsHudView::onHover);
    touches_->listen(ScrollerEvent::MOUSE_OUT, life(), this, &CardsHudView::onOut);
    update();
}

bool CardsHudView::isReady() const { return touches_ && match_->current() && !disposed(); }

void CardsHudView::update() {
    if (!isReady()) return;
    const bool isWaiting = match_->waitingToDisplayCards();
    fan_->setVisible(!isWaiting);
    if (isWaiting) return;
    const Cards list = handList();
    const bool grows = list.size() > cards_.size();
    const double longest = layOut(list);
    if (!introComplete_ && grows) after(longest, &CardsHudView::completeIntro);
    refreshAll();
}

/// Without the cards that are being played, and those that pay for them.
CardsHudView::Cards CardsHudView::handList() const {
    Cards list = hands_->getPlayerSpells();
    std::erase(list, discard_->exclude());
    for (const Action& action : queue_->getAll()) {
        const auto* cast = dynamic_cast<const SpellAction*>(action.get());
        if (!cast) continue;
        std::erase(list, cast->getLocalSpell());
        for (const SpellData::Discard& given : cast->spellData.discard) {
            std::erase_if(list, [&](const HandCard& card) { return card->id == given.id; });
        }
    }
    return list;
}

// --- Cards come and go

double CardsHudView::layOut(const Cards& list) {
    dropOthers(list);
    double longest = GLIDE;
    int layer = 0;
    for (std::size_t i = 0; i < list.size(); ++i) {
        const Card card = display(list[i]);
        // What a finger holds stays on top. What the mouse has enlarged keeps its layer, or it
        // would take the mouse from its neighbours.
        if (card != touched_.get()) fan_->setIndex(*card, layer++);
        if (memory_->of(*card).isHeld) continue;
        longest = std::max(longest, move(card, handSlot(int(i), int(list.size()))));
    }
    return longest;
}

/// A card ends where the next one lies on it, unless the player has taken one of them away.
void CardsHudView::coverCards() {
    const Cards list = handList();
    const bool isTaken = touched_ || mouse_->hasDraggingCard();
    for (std::size_t i = 0; i < list.size(); ++i) {
        const Card card = find(list[i]);
        const Card next = i + 1 < list.size() ? find(list[i + 1]) : nullptr;
        if (!card) continue;
        if (!next || card == touched_.get() || (isTaken && memory_->of(*next).isHeld)) {
            card->setCoveredFrom({});
        } else {
            const int size = int(list.size());
            const double step = handSlot(int(i) + 1, size).x - handSlot(int(i), size).x;
            card->setCoveredFrom(step / HAND_CARD_SCALE);
        }
    }
}

void CardsHudView::dropOthers(const Cards& list) {
    std::erase_if(cards_, [&](const HeldCard& card) {
        if (std::ranges::find(list, card->playerSpell) != list.end()) return false;
        fan_->removeChild(*card);
        return true;
    });
    // An opponent may take a card out of the player's hand while they read it.
    if (!touched_ || find(touched_->playerSpell)) return;
    touched_.release();
    drag_->letGo();
}

CardsHudView::Card CardsHudView::find(const HandCard& card) const {
    const auto found =
        std::ranges::find(cards_, card, [](const HeldCard& shown) { return shown->playerSpell; });
    return found == cards_.end() ? nullptr : found->get();
}

int CardsHudView::positionOf(const CardSprite& card) const {
    const auto found =
        std::ranges::find(cards_, &card, [](const HeldCard& shown) { return shown.get().get(); });
    return found == cards_.end() ? -1 : int(found - cards_.begin());
}

CardsHudView::Card CardsHudView::display(const HandCard& card) {
    if (const Card shown = find(card)) return shown;
    const Card made = pool_->request(card->name, card, {.fromHud = true});
    cards_.emplace_back(made);
    made->setContainerScale(HAND_CARD_SCALE);
    fan_->addChild(made);
    placeAtSource(*made);
    return made;
}

void CardsHudView::placeAtSource(CardSprite& card) {
    HandState& state = memory_->begin(card);
    const auto given = origins_->get(card.playerSpell);
    origins_->forget(card.playerSpell);
    const bool isBalance = card.playerSpell->name == BALANCE_CARD;
    if (!given && !isBalance) {
        state.move = HandState::AT_ONCE;
        return;
    }
    const CardScreenPosition source = isBalance ? deck_->get() : *given;
    state.isArriving = true;
    const bool isFromDeck = source.type == CardScreenPosition::DECK && !isBalance;
    state.move = isFromDeck ? HandState::FROM_DECK : HandState::FROM_BOARD;
    drawSound_->play();
    const auto place = fan_->stageToLocal(source.screenPt);
    card.moveTo(place.x, std::min(place.y, -card.height() / 2));
    if (source.height > 0) card.setScale(source.height / (card.height() * scaling_->scaleY()));
}

/// The starting hand lies in its places. It moves up for those that come from the deck now.
void CardsHudView::takeOver(std::int32_t count) {
    if (!isReady()) return;
    Cards list = handList();
    const auto first = list.end() - std::min<std::ptrdiff_t>(count, std::ssize(list));
    for (auto card = list.begin(); card != first; ++card) origins_->set(*card, deck_->get());
    for (auto card = first; card != list.end(); ++card) origins_->forget(*card);
    layOut({first, list.end()});
    if (first == list.begin()) completeIntro();
    update();
}

// --- Movements

double CardsHudView::move(const Card& card, const CardPlace& place) {
    HandState& state = memory_->of(*card);
    if (state.move == HandState::AT_ONCE) {
        memory_->stop(*card);
        card->setPlace(place);
        endMove(*card);
        return 0;
    }
    if (card->place() == place) {
        memory_->stop(*card);
        return 0;
    }
    if (state.place == place) return 0;  // it is on its way
    memory_->stop(*card);
    state.place = place;
    switch (state.move) {
        case HandState::SNAP:
            return glide(card, SNAP, Ease::QUAD_OUT);
        case HandState::FROM_DECK:
            return flyFromDeck(card);
        case HandState::FROM_DECK_SEEN:
            beSeen(card);
            return 0;
        case HandState::FROM_DECK_HOME:
            return glide(card, LEG, Ease::SINE_IN);
        case HandState::DISCARDED:
            return 0;
        default:
            return glide(card, GLIDE, Ease::CIRCULAR_OUT);
    }
}

double CardsHudView::glide(const Card& card, double seconds, Ease ease) {
    const CardPlace& place = *memory_->of(*card).place;
    tweener_->to(
        card, seconds,
        {{platform::X, place.x},
         {platform::Y, place.y},
         {platform::ROTATION, place.rotation},
         {platform::SCALE, place.scale},
         {platform::ALPHA, place.alpha}},
        {.ease = ease, .onComplete = life().guard([this, &card = *card] { endMove(card); })});
    return seconds;
}

double CardsHudView::flyFromDeck(const Card& card) {
    constexpr double ASIDE = 250, TURN = -0.15, NEAR = 1.3;
    const auto deck = fan_->stageToLocal(deck_->get().screenPt);
    card->setRotation(TURN);
    tweener_->to(card, LEG,
                 {{platform::X, deck.x + ASIDE},
                  {platform::Y, deck.y},
                  {platform::ROTATION, 0},
                  {platform::SCALE, NEAR},
                  {platform::ALPHA, 1}},
                 {.ease = Ease::SINE_OUT, .onComplete = life().guard([this, &card = *card] {
                      memory_->of(card).move = HandState::FROM_DECK_SEEN;
                      memory_->of(card).seenSince = clock_->seconds();
                      beSeen(std::static_pointer_cast<CardSprite>(card.shared_from_this()));
                  })});
    return WHOLE_FLIGHT;
}

void CardsHudView::beSeen(const Card& card) {
    constexpr double DRIFT = 2, SHORTEST = 0.01;
    const double left = SEEN - (clock_->seconds() - memory_->of(*card).seenSince);
    tweener_->to(card, std::max(left, SHORTEST), {{platform::X, card->x() + DRIFT}},
                 {.onComplete = life().guard([this, &card = *card] {
                     memory_->of(card).move = HandState::FROM_DECK_HOME;
                     glide(std::static_pointer_cast<CardSprite>(card.shared_from_this()), LEG,
                           Ease::SINE_IN);
                 })});
}

void CardsHudView::endMove(CardSprite& card) {
    memory_->begin(card);
    refresh(card);
}

void CardsHudView::completeIntro() {
    constexpr double LATER = 0.5;
    introComplete_ = true;
    after(LATER, [this] { send(HudCardEvent::INTRO_COMPLETE); });
}

bool CardsHudView::isAnimating() const {
    return std::ranges::any_of(cards_, [this](const HeldCard& card) {
        const auto move = memory_->of(*card).move;
        return move != HandState::GLIDE && move != HandState::AT_ONCE;
    });
}

bool CardsHudView::isTouched() const {
    return drag_->hasCurrentTouch() || mouse_->hasCurrentInspect() || mouse_->hasDraggingCard();
}

void CardsHudView::onDiscarded(const CardDiscarded& discarded) {
    constexpr double UP = 100;
    const Card card = find(discarded.card);
    if (!card) return;
    memory_->stop(*card);
    memory_->of(*card).move = HandState::DISCARDED;
    sound_->playInGameSound(SoundKey::CARD_REMOVE);
    tweener_->to(card, 0.5, {{platform::Y, card->y() - UP}, {platform::ALPHA, 0}},
                 {.onComplete = life().guard([this] { update(); })});
}

void CardsHudView::onReplay(const HandCard& played) {
    const Card card = played ? find(played) : nullptr;
    if (!card) return;
    large_->showCard(card->spellName, played, card->boundsIn(nullptr));
    card->setVisible(false);
}

// --- Looks

void CardsHudView::refreshAll() {
    if (!isReady()) return;
    for (const HeldCard& card : cards_) refresh(*card);
    coverCards();
}

void CardsHudView::refresh(CardSprite& card) {
    // To move, or to be chosen.
    const bool isFree = memory_->of(card).place || discard_->isPending();
    const bool isLocked = !isFree && lesson_->isLockHudIncludingCards();
    const bool isPlayable = !isFree && !isLocked && card.playerSpell != playing_->playingSpell() &&
                            authorizer_->canUseSpell(card.playerSpell);
    card.setLocked(isLocked || lesson_->forbidsCard(card.playerSpell));
    // It flies over the board, where the player may already act.
    if (memory_->of(card).isArriving) card.setTouchable(false);
    card.setPlayable(isPlayable);
    draw_->update(card, card.spellName, card.playerSpell, {.fromHud = true});
}

// --- Touches

void CardsHudView::onTouchBegin(const ItemTouch& touch) {
    const auto card = std::dynamic_pointer_cast<CardSprite>(touch.item);
    if (!card || controls_->isMouse() || discard_->isPending()) return;
    if (memory_->of(*card).isArriving) return;
    touched_ = HeldCard(card);
    fan_->setIndex(*card, fan_->count() - 1);
    coverCards();
    drag_->touchBegin(card, touch.stage);
    send(HudCardEvent::CARD_INSPECT, positionOf(*card));
    send(HudCardEvent::INSPECTED, card->spellName);
}

void CardsHudView::onTouchEnd() {
    if (!touched_ || discard_->isPending()) return;
    send(HudCardEvent::CANCEL_CARD_INSPECT, positionOf(*touched_));
    touched_.release();
    drag_->touchEnd();
    update();
}

void CardsHudView::onTouchTakenBack() {
    if (!touched_) return;
    send(HudCardEvent::CANCEL_CARD_INSPECT, positionOf(*touched_));
    touched_.release();
    drag_->putBack();
    update();
}

void CardsHudView::onSelect(const ItemTouch& touch) {
    const auto card = std::dynamic_pointer_cast<CardSprite>(touch.item);
    if (!card || !discard_->isPending()) return;
    // A touch that quickly plays a card ends as a choice, too.
    if (card->playerSpell != discard_->exclude()) discard_->choose(card->playerSpell);
}

void CardsHudView::onHover(const ItemTouch& touch) {
    const auto card = std::dynamic_pointer_cast<CardSprite>(touch.item);
    if (!card || !controls_->isMouse() || discard_->isPending()) return;
    if (memory_->of(*card).isArriving) return;
    mouse_->mouseOver(card);
}

void CardsHudView::onOut(const ItemTouch&) {
    if (controls_->isMouse() && !discard_->isPending()) mouse_->mouseOut();
}

void CardsHudView::requestDiscard(const HandCard& played, std::function<void(HandCard)> chosen) {
    if (!isReady()) return chosen(nullptr);
    if (controls_->isMouse()) mouse_->beginDiscardView();
    discard_->show(played, [this, chosen = std::move(chosen)](const HandCard& card) {
        if (controls_->isMouse()) mouse_->endDiscardView();
        chosen(card);
    });
}

/// The clock may end the turn while the player still chooses.
void CardsHudView::cancelDiscard() {
    if (isReady()) discard_->choose(nullptr);
}

bool CardsHudView::takeBack() {
    if (!isReady() || !discard_->isPending()) return mouse_->takeBack();
    discard_->choose(nullptr);
    return true;
}

// --- For others

std::shared_ptr<CardSprite> CardsHudView::findCardByName(std::string_view name) const {
    const auto found = std::ranges::find(
        cards_, name, [](const HeldCard& card) { return std::string_view(card->spellName); });
    return found == cards_.end() ? nullptr : found->get();
}

std::shared_ptr<CardSprite> CardsHudView::findFirstCard() const {
    return cards_.empty() ? nullptr : cards_.front().get();
}

std::vector<std::shared_ptr<platform::DisplayObject>> CardsHudView::playableCards() const {
    std::vector<std::shared_ptr<platform::DisplayObject>> playable;
    for (const HeldCard& card : cards_) {
        if (authorizer_->canUseSpell(card->playerSpell)) playable.push_back(card.get());
    }
    return playable;
}

std::vector<CardPlace> CardsHudView::getStartingHandDisplayData(int count) const {
    std::vector<CardPlace> places;
    for (int i = 0; i < count; ++i) {
        CardPlace place = handSlot(i, count);
        const auto stage = fan_->localToStage({place.x, place.y});
        place.x = stage.x;
        place.y = stage.y;
        place.scale = HAND_CARD_SCALE;
        places.push_back(place);
    }
    return places;
}

void CardsHudView::dispose() {
    if (disposed()) return;
    touches_.reset();
    touched_.release();
    for (const HeldCard& card : cards_) memory_->stop(*card);
    cards_.clear();
    ViewComponent::dispose();
}

}  // namespace quill
