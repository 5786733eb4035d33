#include "client/views/hand/CardsHudView.h"

#include <algorithm>
#include <utility>

#include "client/core/controls/HudCardEvent.h"
#include "client/core/controls/SpellInterfaceModel.h"
#include "client/core/match/MatchActivity.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardOrigins.h"
#include "client/views/hand/DiscardView.h"
#include "client/views/hand/HandMotion.h"
#include "client/views/hand/HudCardDragController.h"
#include "client/views/hand/HudCardTouchManager.h"
#include "client/views/hand/HudMouseCardController.h"
#include "client/views/sides/DeckPlaces.h"
#include "platform/tween/NextFrame.h"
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

namespace {

constexpr double FAN_Y = -15;
constexpr double BELOW_SCREEN = 130;
constexpr double GLIDE = 0.6;  // seconds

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
    listen(VictoryEvent::FINALIZED, &CardsHudView::cancelDiscard);
    listen(HudCardEvent::DRAW_FULL_HAND, &CardsHudView::takeOver);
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
    motion_ = injector_->instantiate<HandMotion>();
    motion_->onArrived = [this](CardSprite& card) {
        looks_->refresh(card, isChoosing());
        coverCards();
    };
    touches_ = injector_->instantiate<HudCardTouchManager>(*this, *fan_);
    update();
}

bool CardsHudView::isReady() const { return touches_ && match_->current() && !disposed(); }

void CardsHudView::update() {
    if (!isReady()) return;
    const bool isWaiting = match_->waitingToDisplayCards();
    fan_->setVisible(!isWaiting);
    if (isWaiting) return;
    // Or the card under the mouse would slip away below its neighbour when the hint has gone.
    if (!lit_.empty() || !isTouched()) onTop_ = lit_;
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
        if (card != touches_->touched()) fan_->setIndex(*card, layer++);
        if (memory_->of(*card).isHeld) continue;
        longest = std::max(longest, motion_->move(card, handSlot(int(i), int(list.size()))));
    }
    for (const HandCard& each : list) {
        const Card card = find(each);
        if (isOnTop(card) && card != touches_->touched()) fan_->setIndex(*card, layer - 1);
    }
    return longest;
}

void CardsHudView::coverCards() {
    const Cards list = handList();
    const bool isTaken = touches_->hasTaken();
    for (std::size_t i = 0; i < list.size(); ++i) {
        const Card card = find(list[i]);
        const Card next = i + 1 < list.size() ? find(list[i + 1]) : nullptr;
        if (!card) continue;
        if (!next || memory_->of(*card).isArriving || card == touches_->touched() ||
            (isTaken && memory_->of(*next).isHeld) || (isOnTop(card) && !isOnTop(next))) {
            card->setCoveredFrom({});
        } else {
            const int size = int(list.size());
            const double step = handSlot(int(i) + 1, size).x - handSlot(int(i), size).x;
            card->setCoveredFrom(step / HAND_CARD_SCALE);
        }
    }
}

void CardsHudView::setLit(const std::vector<std::shared_ptr<platform::DisplayObject>>& parts) {
    if (parts == lit_) return;
    lit_ = parts;
    // Later, since the click that closes a hint is meant for what it showed on top.
    after(platform::NEXT_FRAME, &CardsHudView::update);
}

bool CardsHudView::isOnTop(const Card& card) const { return std::ranges::count(onTop_, card) > 0; }

void CardsHudView::dropOthers(const Cards& list) {
    std::erase_if(cards_, [&](const HeldCard& card) {
        if (std::ranges::find(list, card->playerSpell) != list.end()) return false;
        fan_->removeChild(*card);
        return true;
    });
    const Card& touched = touches_->touched();
    if (touched && !find(touched->playerSpell)) touches_->letGo();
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
    motion_->begin(*made);
    return made;
}

/// The starting hand lies in its places. It moves up for those that come from the deck now.
void CardsHudView::takeOver(std::int32_t count) {
    if (!isReady()) return;
    Cards list = handList();
    const auto first = list.end() - std::min<std::ptrdiff_t>(count, std::ssize(list));
    for (auto card = list.begin(); card != first; ++card) origins_->set(*card, Action());
    for (auto card = first; card != list.end(); ++card) origins_->forget(*card);
    layOut({first, list.end()});
    if (first == list.begin()) completeIntro();
    update();
}

void CardsHudView::completeIntro() {
    constexpr double LATER = 0.5;
    introComplete_ = true;
    after(LATER, [this] { send(HudCardEvent::INTRO_COMPLETE); });
}

bool CardsHudView::isTouched() const { return touches_ && touches_->isBusy(); }

bool CardsHudView::isAnimating() const {
    return std::ranges::any_of(cards_, [this](const HeldCard& card) {
        const auto move = memory_->of(*card).move;
        return move != HandState::GLIDE && move != HandState::AT_ONCE;
    });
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

// --- Looks

void CardsHudView::refreshAll() {
    if (!isReady()) return;
    for (const HeldCard& card : cards_) looks_->refresh(*card, isChoosing());
    coverCards();
    sinkAtEnd();
}

/// What follows a match needs the room.
void CardsHudView::sinkAtEnd() {
    if (std::exchange(isSunk_, activity_->isOver()) == activity_->isOver()) return;
    tweener_->stop(*fan_);
    tweener_->to(fan_, GLIDE, {{platform::Y, isSunk_ ? BELOW_SCREEN : FAN_Y}},
                 {.ease = platform::Ease::SINE_IN});
}

// --- A card to discard

void CardsHudView::requestDiscard(const HandCard& played, std::function<void(HandCard)> chosen) {
    if (!isReady()) return chosen(nullptr);
    touches_->beginChoice();
    discard_->show(played, [this, chosen = std::move(chosen)](const HandCard& card) {
        touches_->endChoice();
        chosen(card);
    });
}

bool CardsHudView::isChoosing() const { return discard_->isPending(); }

void CardsHudView::choose(const HandCard& card) {
    // A touch that quickly plays a card ends as a choice, too.
    if (isChoosing() && card != discard_->exclude()) discard_->choose(card);
}

/// The clock may end the turn while the player still chooses.
void CardsHudView::cancelDiscard() {
    if (isReady()) discard_->choose(nullptr);
}

bool CardsHudView::takeBack() {
    if (!isReady()) return false;
    if (!isChoosing()) return touches_->takeBack();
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
        if (looks_->isPlayable(card->playerSpell)) playable.push_back(card.get());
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
    for (const HeldCard& card : cards_) memory_->stop(*card);
    cards_.clear();
    ViewComponent::dispose();
}

}  // namespace quill
