/*
 * Plays the opening of a pack: a strip sweeps in, ink leaps up, two helpers come out and the cards
 * are turned over one by one until an overview shows them all. First prepare orders the contents
 * and builds the cards; swipeIn should wait until it reports ready, as it shows whatever is on the
 * stack by then. Each tap moves the top card from the stack to the overview, and the last one
 * brings the overview up. Delayed steps hang on one lifetime for the whole opening and the tap on
 * another for the top card; renewing them cancels what is pending. A reset brings everything back
 * to the hidden state between packs.
 */
#include "client/views/packs/NewCardsSplash.h"

#include <numbers>

#include "client/core/cards/CardImageRepository.h"
#include "client/framework/assets/SoundLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/input/TapEvents.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/packs/OpenedCards.h"
#include "platform/data/Random.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Display.h"
#include "platform/display/FrameClip.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "wire/messages/Packs.h"

namespace quill {

INJECTABLE(NewCardsSplash)

namespace {

using platform::ALPHA;
using platform::Point;
using platform::ROTATION;
using platform::SCALE_X;
using platform::SCALE_Y;

constexpr Point MIDDLE{706, 292};
constexpr Point STRIP{290, 486};
constexpr Point INK{277, 0};
constexpr Point LEFT{266, 374};
constexpr Point RIGHT{936, 412};
constexpr double FROM_INK = 80;  // behind which hare and snail wait

constexpr double STRIP_SECONDS = 0.25;
// This and the next two count from the start of swipeIn, not from the step before.
constexpr double CARDS_AT = 0.6;
constexpr double LEFT_AT = 0.7;
constexpr double RIGHT_AT = 0.9;
constexpr double CARD_JUMP = 0.25;
constexpr double FLIP = 0.12;
// Sets both the speed of the ink, 60 pictures a second, and the pause between building two cards.
constexpr double FRAME = 1.0 / 60;

constexpr double ABOVE_RARITY = 50;  // whose golden letters need a dark ground

constexpr double CARD_SCALE = 0.9;
constexpr double FAN = 0.25;  // radians, for all cards together
// From least to most valuable: the position in this list is the rank by which the best card is
// found, so the order matters.
constexpr std::string_view BY_WORTH[] = {"starter", "common", "rare", "fabled", "legendary"};

}  // namespace

// --- The stage

void NewCardsSplash::postConstruct() {
    // What is added later is drawn above what came before. The helpers must come before the ink,
    // since they wait behind it, and the overview comes last to lie on top.
    strip_ = addImage("newCardsBottomYellow", STRIP.x, STRIP.y);
    helpers_ = addGroup();
    left_ = addHelper("newCardsCharacterLeft", LEFT);
    right_ = addHelper("newCardsCharacterRight", RIGHT);
    addInk();
    sun_ = centre(addImage("newCardsSun", MIDDLE.x, MIDDLE.y - ABOVE_RARITY));
    cardsGroup_ = addGroup(MIDDLE.x, MIDDLE.y);
    all_ = addPart<OpenedCards>(0, 0);
    all_->events().listen(OpenedCards::CLOSED, life(), [this] { tell(CLOSED); });
    for (const char* sound : {"pack_click_and_fly", "stripe_and_open_pack", "present_deck",
                              "open_pack_end", "card_hold"}) {
        sounds_->preload(sound);
    }
    // Has to stay at the end, since it touches all the parts created above.
    reset();
}

NewCardsSplash::Part NewCardsSplash::addHelper(const char* key, Point place) {
    const auto helper = helpers_->addGroup(place.x, place.y);
    helper->addImage(key);
    return turnAboutMiddle(helper);
}

void NewCardsSplash::addInk() {
    constexpr double SCALE = 1.614;
    leap_ = std::make_shared<platform::FrameClip>(
        sheets_->getTextureList("ui-openPacksSplash", "ink-leaps"), 1 / FRAME);
    leap_->setScale(SCALE);
    add(leap_, INK.x, INK.y);
    // The leap plays once, and then the still splash takes over at the same place.
    leap_->events().listen(platform::FrameClip::COMPLETE, life(), [this] {
        leap_->stop();
        leap_->setVisible(false);
        ink_->setVisible(true);
    });
    ink_ = addImage("newCardsPaintSplash", INK.x, INK.y);
}

void NewCardsSplash::reset() {
    // Comes first, so that no delayed step, loaded picture or finished movement of the old opening
    // can reach the stack once it is emptied.
    opening_.renew();
    top_.renew();
    tweener_->stop(*this);
    // A finished fadeAway leaves the whole splash transparent, and the next opening would not be
    // seen.
    setAlpha(1);
    for (const Part& part : {strip_, left_, right_, ink_, sun_, Part(leap_), Part(cardsGroup_)}) {
        tweener_->stop(*part);
        part->setVisible(false);
        part->setAlpha(1);
    }
    tweener_->stop(*helpers_);
    // Takes back the lowering that showAll does for a broad overview.
    helpers_->setY(0);
    display_->animations().remove(*leap_);
    stack_.clear();
    all_->begin({}, {});
    setVisible(false);
}

void NewCardsSplash::dispose() {
    if (disposed()) return;
    // Keeps the object alive to the end, in case the callbacks dropped by the reset held the last
    // reference to it.
    const auto alive = shared_from_this();
    reset();
    Panel::dispose();
}

void NewCardsSplash::fadeAway() {
    // The reset at the end is bound to this opening: if prepare starts another pack during the
    // fade, its own reset stops the fade and voids the callback, so the new cards are not wiped
    // away.
    tweener_->to(std::static_pointer_cast<platform::DisplayObject>(shared_from_this()), 0.35,
                 {{ALPHA, 0}}, {.onComplete = opening_.guard([this] { reset(); })});
}

// --- The cards

void NewCardsSplash::prepare(const wire::PackOpened& contents, const std::string& version,
                             Done ready) {
    // Clears the previous pack before the new entries are stored, as makeNext compares the stack
    // with them and counts on an empty one. For an empty pack ready is called at once, before this
    // returns.
    reset();
    version_ = version;
    entries_ = entriesOf(contents);
    all_->begin(entries_, version_);
    makeNext(ready);
}

/// The cards in any order, but the best one last; then what else was in the pack.
std::vector<std::string> NewCardsSplash::entriesOf(const wire::PackOpened& contents) const {
    std::vector<std::string> entries = contents.cards;
    // A shuffle from the back: each place swaps with a random one at or before it, so below(i) has
    // to stay under i. With no card or one card the loop does nothing.
    for (std::size_t i = entries.size(); i > 1; --i) {
        std::swap(entries[i - 1], entries[random_->below(i)]);
    }
    // Pairs compare the rarity first and shininess second: a shiny common card (1, true) beats a
    // plain one (1, false) but loses to a plain rare one (2, false). A card that the model doesn't
    // know ranks lowest.
    const auto worth = [this](const std::string& card) {
        const Spell* spell = spells_->getSpell(card, version_);
        const auto* rarity = spell ? std::ranges::find(BY_WORTH, spell->category) : BY_WORTH;
        return std::pair(rarity, GetCardInfo::isShinyFromName(card));
    };
    const auto best = std::ranges::max_element(entries, {}, worth);
    // Without cards there is nothing to move. Loot is added after this, so the best card is the
    // last of the cards, not necessarily the last entry.
    if (best != entries.end()) std::iter_swap(best, entries.end() - 1);
    for (const wire::Loot& loot : contents.loot) {
        const std::string amount = std::to_string(loot.amount.value_or(0));
        // The entries are told apart by their prefix later on, in playSoundOf among others. A
        // missing amount counts as 0 and a missing name as empty.
        entries.push_back(loot.type == "cp"
                              ? std::string(DrawCard::POINTS) + "|" + amount
                              : std::string(DrawCard::CASTLE) + loot.name.value_or(""));
    }
    return entries;
}

void NewCardsSplash::makeNext(const Done& ready) {
    if (stack_.size() == entries_.size()) return ready();
    // Works from the last entry to the first, so the stack is in reverse: with four entries it
    // holds 3, 2, 1, 0, and entry 0 lies on top and is turned over first.
    const std::string& entry = entries_[entries_.size() - 1 - stack_.size()];
    // The picture may arrive after a reset; the guard then keeps a card of the old pack out of the
    // new stack.
    const std::function<void()> make = opening_.guard([this, entry, ready] {
        stack_.push_back(draw_->make(entry, version_, CARD_SCALE));
        // Waiting a frame between cards spreads the work, so that building many of them doesn't
        // hold up the animation.
        tweener_->after(FRAME, opening_, [this, ready] { makeNext(ready); });
    });
    const bool hasPicture = spells_->getSpell(entry, version_) != nullptr;
    // Entries without a spell, such as loot, have no card picture to wait for and are built at
    // once.
    hasPicture ? pictures_->preload(entry, version_, make) : make();
}

// --- The entrance

void NewCardsSplash::swipeIn(Done cardIsThere) {
    setVisible(true);
    strip_->setVisible(true);
    const auto bounds = strip_->contentBounds();
    // The clip starts at width 0 and must be set before the movement begins, since the property
    // below reads and changes an existing clip.
    strip_->setClip(platform::Rectangle{bounds.x, bounds.y, 0, bounds.height});
    static constexpr platform::Property<platform::DisplayObject> CLIP_WIDTH{
        "clipWidth", [](const platform::DisplayObject& part) { return part.clip()->width; },
        [](platform::DisplayObject& part, double width) {
            auto clip = *part.clip();
            clip.width = width;
            part.setClip(clip);
        }};
    tweener_->to(strip_, STRIP_SECONDS, {{CLIP_WIDTH, bounds.width}});
    tweener_->after(STRIP_SECONDS, opening_, [this] { leapInk(); });
    tweener_->after(CARDS_AT, opening_, [this] { showCards(); });
    // Comes at 0.85 seconds, when the jump of the cards ends. It is called for an empty pack too.
    tweener_->after(CARDS_AT + CARD_JUMP, opening_, std::move(cardIsThere));
    tweener_->after(LEFT_AT, opening_, [this] { comeOut(left_, FROM_INK); });
    tweener_->after(RIGHT_AT, opening_, [this] { comeOut(right_, -FROM_INK); });
}

void NewCardsSplash::leapInk() {
    // The strip has reached its full width by now and needs no clip any more.
    strip_->setClip({});
    leap_->setVisible(true);
    leap_->play();
    // The clip advances only while it is among the display's animations; reset takes it out again.
    display_->animations().add(leap_);
}

void NewCardsSplash::showCards() {
    constexpr double DEPTH = 30;  // from which they jump
    // With nothing to turn over, the overview comes up at once.
    if (stack_.empty()) return showAll();
    for (const HeldCard& card : stack_) cardsGroup_->add(card.get());
    const double step = FAN / static_cast<double>(stack_.size());
    for (std::size_t i = 0; i < stack_.size(); ++i) {
        // The top card lies straight and those below turn further to one side. Five cards have a
        // step of 0.05, so the lowest lies at -0.2 radians.
        stack_[i]->setRotation(-step * static_cast<double>(stack_.size() - 1 - i));
        stack_[i]->hideFrame(true);
        stack_[i]->setTouchable(false);
        // Only the top two show their faces, so the next card is ready when the top one flies off.
        // flip uncovers another one each time.
        stack_[i]->showFace(i + 2 >= stack_.size());
    }
    cardsGroup_->setVisible(true);
    // An opening that was cut short may have left the group small or out of place, and the
    // movements below run towards its current values.
    cardsGroup_->setScale(1);
    cardsGroup_->moveTo(MIDDLE.x, MIDDLE.y);
    tweener_->from(cardsGroup_, 0.07, {{ALPHA, 0}});
    tweener_->from(cardsGroup_, CARD_JUMP,
                   {{SCALE_X, 0.05}, {SCALE_Y, 0.05}, {platform::Y, MIDDLE.y + DEPTH}});
    turnUp();
}

void NewCardsSplash::comeOut(const Part& helper, double fromInk) {
    constexpr double WAIT = 0.1;
    constexpr double WAY = 0.35;
    helper->setVisible(true);
    tweener_->from(helper, 0.08, {{ALPHA, 0}});
    // The way is relative to where the helper stands: the left one starts 80 to the right of its
    // place, the right one 80 to the left. The delay lets it fade in first.
    tweener_->from(helper, WAY,
                   {{SCALE_X, 0.7}, {SCALE_Y, 0.7}, {platform::X, helper->x() + fromInk}},
                   {.delay = WAIT});
}

// --- One card after another

void NewCardsSplash::turnUp() {
    // Drops the tap on the previous card. The stack must not be empty here; both callers check
    // that first.
    top_.renew();
    const auto& card = stack_.back();
    card->setTouchable(true);
    card->fadeInFrame(FLIP);
    card->events().listen(TAP, top_, [this] { flip(); });
    playSoundOf(card->spellName);
    const Spell* spell = spells_->getSpell(card->spellName, version_);
    showSun(spell && spell->category == "legendary");
}

/// It rises behind legends alone, and turns as long as one looks at them.
void NewCardsSplash::showSun(bool isUp) {
    constexpr double SECONDS = 0.3;
    constexpr double ROUND = 40;
    constexpr double SMALL = 0.4;
    // With two legends in a row the sun is already up and goes on turning instead of rising anew.
    if (sun_->visible() == isUp) return;
    tweener_->stop(*sun_);
    sun_->setVisible(isUp);
    if (!isUp) return;
    // These are the values that the rising ends at, so they must be set before it starts; an
    // earlier show may have been stopped halfway.
    sun_->setScale(1);
    sun_->setAlpha(1);
    sun_->setRotation(0);
    tweener_->from(sun_, SECONDS, {{ALPHA, 0}, {SCALE_X, SMALL}, {SCALE_Y, SMALL}},
                   {.ease = platform::Ease::BACK_OUT});
    tweener_->to(sun_, ROUND, {{ROTATION, 2 * std::numbers::pi}}, {.ease = platform::Ease::LINEAR});
}

void NewCardsSplash::playSoundOf(const std::string& entry) {
    const Spell* spell = spells_->getSpell(entry, version_);
    if (!spell) {
        // Castles are announced like fabled cards, while points stay silent.
        if (entry.starts_with(DrawCard::CASTLE)) sound_->playSting(SoundKey::FABLED_CARDS);
    } else if (spell->category == "legendary") {
        sound_->playSting(SoundKey::LEGENDARY_CARDS);
    } else if (spell->category == "fabled") {
        sound_->playSting(SoundKey::FABLED_CARDS);
    } else if (GetCardInfo::isShinyFromName(entry)) {
        sound_->playSound(SoundKey::RAINBOW_CARDS);
    } else if (spell->category != "common") {
        sound_->playSound(SoundKey::RARE_CARDS);
    }
}

void NewCardsSplash::flip() {
    constexpr Point DRIFT{70, 40};
    constexpr double GROWTH = 1.4;
    constexpr double TURN = 0.05;  // radians
    sound_->playSound(SoundKey::CARD_HOLD);
    // Ends the tap at once, so that a second one can't take another card off the stack for the
    // same card.
    top_.renew();
    // Shared, so that the callback at the end of the flight can carry the card. What remains on
    // the stack is an empty shell, which is removed next.
    const auto card = std::make_shared<HeldCard>(std::move(stack_.back()));
    stack_.pop_back();
    // Divides by all entries, not by those left, so the spacing of the fan stays as it was. After
    // the first of five cards the lowest moves from -0.2 to -0.15, and the new top one lies
    // straight.
    const double step = FAN / static_cast<double>(entries_.size());
    for (std::size_t i = 0; i < stack_.size(); ++i) {
        const double angle = -step * static_cast<double>(stack_.size() - 1 - i);
        tweener_->to(stack_[i].get(), FLIP, {{ROTATION, angle}});
    }
    stack_.empty() ? showSun(false) : turnUp();
    // turnUp has dealt with the top card; this uncovers the one below it, if there is one.
    if (stack_.size() > 1) stack_[stack_.size() - 2]->showFace(true);

    // The card's place among the entries, since these are turned over in order. With five entries
    // and four left on the stack it is 0.
    const int index = static_cast<int>(entries_.size() - stack_.size()) - 1;
    (*card)->setTouchable(false);
    // Earlier cards may still be flying, and this one has to pass above them.
    cardsGroup_->setIndex(**card, cardsGroup_->count() - 1);
    tweener_->to(card->get(), FLIP,
                 {{SCALE_X, GROWTH},
                  {SCALE_Y, GROWTH},
                  {ROTATION, TURN},
                  {ALPHA, 0},
                  {platform::X, DRIFT.x},
                  {platform::Y, DRIFT.y}},
                 {.onComplete = opening_.guard([this, card, index] { layAside(card, index); })});
}

void NewCardsSplash::layAside(const std::shared_ptr<HeldCard>& card, int index) {
    constexpr double PAUSE = 0.1;
    // The card leaves the stage before the overview shows its entry.
    card->release();
    all_->lay(index);
    // With five entries this is true at index 4. The last card has then been laid into the
    // overview before it appears.
    if (index + 1 == std::ssize(entries_)) {
        tweener_->after(PAUSE, opening_, [this] { showAll(); });
    }
}

void NewCardsSplash::showAll() {
    constexpr double DUCKING = 95;
    cardsGroup_->setVisible(false);
    all_->appear();
    // A broad overview needs the room, so both helpers sink by 95 through their common group.
    if (all_->isBroad()) tweener_->to(helpers_, 0.5, {{platform::Y, DUCKING}});
}

void NewCardsSplash::onTapAnywhere() { all_->onTapAnywhere(); }

}  // namespace quill
