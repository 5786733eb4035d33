/*
 * Plays by sending pointer events to the school's stage and letting simulated time pass between
 * them, while it reads the state of the game straight from the client's objects. Starting a lesson
 * and giving up are the exceptions: they go to the client directly. A turn in play() runs from the
 * offered cards through locked lesson steps to cards, units and the end of the turn, and each
 * stage checks whether the match still goes on. The choices draw on one seeded random_, so an
 * added or dropped draw changes everything that follows it.
 */
#include "labs/school/Pupil.h"

#include <algorithm>

#include "client/controller/Layers.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/controls/InstanceCanActStrategy.h"
#include "client/core/controls/LessonLocks.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/ui/button/BitmapTextButton.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/hand/StartingHandView.h"
#include "client/views/match/HudBottom.h"
#include "client/views/sides/FindHud.h"
#include "client/views/tutorial/NuxDialog.h"
#include "rules/play/combat/AttackTargetStrategy.h"
#include "rules/play/movement/Pathing.h"
#include "rules/play/orders/CreateCombinedMoveAndAttack.h"
#include "rules/play/targets/SpellTargetStrategy.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"
#include "rules/state/pieces/RangeStrategy.h"

namespace test {

using namespace quill;
using platform::Point;

namespace {

/// The first one that can be touched.
std::shared_ptr<BitmapTextButton> findButton(const platform::Container& around) {
    // Searches depth first in the order of the children. An invisible child rules out all that is
    // inside it, but a disabled button doesn't end the search.
    for (const auto& child : around.children()) {
        if (!child->visible()) continue;
        const auto button = std::dynamic_pointer_cast<BitmapTextButton>(child);
        if (button && button->enabled()) return button;
        const auto* group = dynamic_cast<const platform::Container*>(child.get());
        const auto found = group ? findButton(*group) : nullptr;
        if (found) return found;
    }
    return nullptr;
}

}  // namespace

/// A new player taps the title, wants to play, and finds themselves in the first lesson.
bool Pupil::comeIn() {
    // The condition acts as well as asks: each time the player is neither in a match nor at home,
    // it taps once more.
    const auto isIn = [this] {
        if (isPlaying() || isHome()) return true;
        const auto window =
            get<ViewController>().getWindowView().getByName("AccountRequiredWindow");
        const auto* page = dynamic_cast<const platform::Container*>(window.get());
        const auto button = page ? findButton(*page) : nullptr;
        // Without a button the rectangle has no size, so its middle is the point 568, 400 itself.
        const auto place = button ? button->boundsIn(nullptr) : platform::Rectangle{568, 400, 0, 0};
        tap({place.x + place.width / 2, place.y + place.height / 2});
        return false;
    };
    return school_.wait(isIn, 60);
}

bool Pupil::begin(const std::string& scenario) {
    // The name of the scenario is compared too, since comeIn() may end in another match, or in the
    // very lesson that is wanted.
    const auto isThere = [&] {
        const auto* match = get<MatchModel>().current();
        return match && match->scenario == scenario && isPlaying();
    };
    if (!comeIn()) return false;
    if (isThere()) return true;
    // Another match has to be given up before the lesson can be asked for.
    if (isPlaying()) leave();
    get<StartRealTimeMatch>().startScenario({}, scenario);
    return school_.wait(isThere, 60);
}

bool Pupil::leave() {
    school_.advance(7);
    giveUp();
    // Taps before it looks, so whatever still lies over the start screen gets a tap on every
    // round.
    const auto isAway = [this] {
        tap({600, 100});
        return isHome();
    };
    return school_.wait(isAway, 60);
}

bool Pupil::isHome() {
    const auto& states = get<StateController>();
    // The state alone isn't enough: the screen counts only when nothing is loading any more.
    return states.state() == States::START_SCREEN && !states.loading();
}

bool Pupil::isPlaying() {
    // A match in the model may not be on the screen yet, so the state and the view of the hand
    // must be there as well.
    return get<MatchModel>().current() && get<StateController>().inGame() &&
           findHud<CardsHudView>(get<ViewController>());
}

std::int32_t Pupil::turn() {
    const auto* state = get<MatchModel>().matchData();
    // Without a match this is -1.
    return state ? state->turnCount : -1;
}

std::string Pupil::match() { return get<MatchModel>().currentId(); }

bool Pupil::hasWon(const std::string& scenario) {
    return get<ScenarioCompletedModel>().isComplete(scenario);
}

std::string Pupil::hint() {
    const auto dialog = get<ViewController>().findView<NuxDialog>();
    if (dialog) return dialog->text();
    // Without a dialog the open windows stand in for the text: A and B give "(A)(B)", none gives
    // an empty string.
    std::string open;
    for (const std::string& window : get<ViewController>().getWindowView().getAll()) {
        open += "(" + window + ")";
    }
    return open;
}

// --- Fingers

void Pupil::read() {
    if (reading == 0) return;
    // The text may change while it is being read, so it is asked for again after each pause. With
    // reading = 2 and one change in the meantime, 4 seconds pass. lastHint_ keeps the same text
    // from being read twice in a row.
    for (std::string now = hint(); now != lastHint_; now = hint()) {
        lastHint_ = now;
        school_.advance(reading);
    }
}

void Pupil::press(Point place) {
    // The last value tells whether the pointer is down: true here and while dragging, false on
    // release and when hovering.
    school_.stage().send(platform::StageEvent::POINTER_DOWN, {place.x, place.y, true});
}
void Pupil::moveTo(Point place) {
    school_.stage().send(platform::StageEvent::POINTER_MOVED, {place.x, place.y, true});
}
void Pupil::release(Point place) {
    school_.stage().send(platform::StageEvent::POINTER_UP, {place.x, place.y, false});
}

void Pupil::tap(Point place) {
    read();
    // The pointer first arrives without being pressed, and frames run between the events, so that
    // the client can react to each one. Apart from reading, a tap takes about 0.4 seconds.
    school_.stage().send(platform::StageEvent::POINTER_MOVED, {place.x, place.y, false});
    school_.advance(0.1);
    press(place);
    school_.advance(0.1);
    release(place);
    school_.advance(0.2);
}

void Pupil::drag(Point from, Point to) {
    constexpr int STEPS = 4;
    read();
    press(from);
    for (int i = 1; i <= STEPS; ++i) {
        school_.advance(0.07);
        // Goes there in equal steps: from x = 100 to x = 300 the moves are at 150, 200, 250 and
        // 300, so the last one is already on the target.
        moveTo({from.x + (to.x - from.x) * i / STEPS, from.y + (to.y - from.y) * i / STEPS});
    }
    school_.advance(0.07);
    release(to);
    school_.advance(0.2);
}

Point Pupil::pointOf(Tile tile) {
    const auto& points = get<GetTileDisplayPoint>();
    return get<WorldDisplay>().getScreenPoint(points.getTileRealPoint(tile));
}

Point Pupil::anywhere() {
    // Whole numbers from 0 to one less than the width or height, so the point is always on the
    // stage.
    return {double(random_.below(std::uint64_t(school_.stage().width()))),
            double(random_.below(std::uint64_t(school_.stage().height())))};
}

// Columns 12 to 20 and rows 10 to 14. Whether anything can be done there isn't checked.
Tile Pupil::anyTile() { return {12 + int(random_.below(9)), 10 + int(random_.below(5))}; }

std::optional<Point> Pupil::anyCard() {
    const auto hand = findHud<CardsHudView>(get<ViewController>());
    const auto cards =
        hand ? hand->playableCards() : std::vector<std::shared_ptr<platform::DisplayObject>>();
    // Also keeps below() from being asked for a number out of none.
    if (cards.empty()) return std::nullopt;
    const auto& card = *cards[random_.below(cards.size())];
    return card.localToStage({card.pivotX(), card.pivotY()});
}

std::optional<Point> Pupil::endTurnButton() {
    const auto button = findHud<HudBottomRightV2>(get<ViewController>());
    if (!button) return std::nullopt;
    // The middle of the whole view is taken for the button.
    const auto place = button->boundsIn(nullptr);
    return Point{place.x + place.width / 2, place.y + place.height / 2};
}

/// With a mouse, the first click takes the card up and the second one plays it.
void Pupil::playCard(Point card, Tile tile) {
    // Only the x of the card counts; the finger always starts 30 above the lower edge of the
    // stage.
    const auto low = Point{card.x, double(school_.stage().height()) - 30};
    if (!get<PlatformConstants>().isPC()) return drag(low, pointOf(tile));
    tap(low);
    tap(pointOf(tile));
}

/// What was just done, as long as it lasts; a beginner watches for longer.
void Pupil::watch(double seconds) {
    if (!isExpert) return school_.advance(seconds);
    // For an expert the seconds are only an upper limit: the wait ends once the hand and the match
    // are at rest. A missing hand counts as rest, so the end of a match doesn't hold it up.
    const auto isStill = [this] {
        const auto hand = findHud<CardsHudView>(get<ViewController>());
        return !hand || (!hand->isAnimating() && get<MatchActivity>().isResting());
    };
    school_.wait(isStill, seconds);
}

int Pupil::way(Tile tile) {
    // The smaller the number, the nearer to the castle; the sorting below relies on that. It needs
    // a running match in which the enemy's castle can be found.
    const Piece castle = get<GetMainBase>().findByOwner(
        get<MatchModel>().getCurrentOpponent(get<CurrentPlayer>().id()));
    return RangeStrategy::getRangeDistanceByPoints(tile, castle->tile());
}

// --- Plans

void Pupil::fidget() {
    // Of ten kinds, 0 to 2 play a card, 3 drags a piece, 4 and 5 tap a piece and then a tile, 6
    // and 7 tap a tile, 8 and 9 tap anywhere. A third of the nines end the turn instead, which is
    // 1 call in 30. Without a playable card, 0 to 2 drag a piece as well; without pieces,
    // everything below 6 taps a tile.
    const auto kind = random_.below(10);
    const auto card = kind < 3 ? anyCard() : std::nullopt;
    const auto button = kind == 9 && random_.below(3) == 0 ? endTurnButton() : std::nullopt;
    if (card) return playCard(*card, anyTile());
    if (button) return tap(*button);
    const quill::Pieces& pieces = get<MatchModel>().boardObjects();
    if (kind < 6 && !pieces.empty()) {
        const Point piece = pointOf(pieces[random_.below(pieces.size())]->tile());
        if (kind < 4) return drag(piece, pointOf(anyTile()));
        tap(piece);
        return tap(pointOf(anyTile()));
    }
    if (kind < 8) return tap(pointOf(anyTile()));
    // The menu is for who wants to leave.
    const Point place = anywhere();
    // A point in the upper left corner is dropped and not drawn again; such a call does nothing
    // and lets no time pass.
    if (place.x > 250 || place.y > 250) tap(place);
}

std::vector<HandCard> Pupil::cardsByTaste() {
    auto cards = shuffled(get<MatchModel>().getSpells(get<CurrentPlayer>().id()));
    if (!isExpert) return cards;
    // Dearest first. As the sort is stable, cards of the same cost keep their shuffled order:
    // costs 2, 5, 2 become 5, 2, 2 with either 2 in front. A card without content counts as 0.
    std::ranges::stable_sort(cards, std::greater(), [this](const HandCard& card) {
        const auto* spell = get<MatchContent>().card(card->name);
        return spell ? spell->cost : 0;
    });
    return cards;
}

bool Pupil::playBestCard() {
    const auto& match = get<MatchModel>();
    const std::string me = get<CurrentPlayer>().id();
    const auto hand = findHud<CardsHudView>(get<ViewController>());
    if (!hand) return false;
    const auto playable = hand->playableCards();
    const auto& targets = get<SpellTargetStrategy>();
    for (const HandCard& card : cardsByTaste()) {
        const auto sprite = hand->findCardByName(card->name);
        // Cards that can't be played now are passed over before any target is looked for.
        if (!sprite || std::ranges::count(playable, sprite) == 0) continue;
        std::vector<Tile> tiles;
        // Area cards bring a map of allowed tiles, the others a list of pieces whose tiles are
        // taken.
        if (targets.getTargetInfo(card->name).type == SpellTargetInfo::TYPE_AREA) {
            targets.getAreaTargets(card->name, me).forEachTrue([&](int x, int y) {
                tiles.push_back({x, y});
            });
        } else {
            for (const Piece& piece : targets.getSpellTargets(card->name, card, me)) {
                tiles.push_back(piece->tile());
            }
        }
        if (tiles.empty()) continue;
        tiles = shuffled(tiles);
        // Shuffled first and then sorted stably, so an expert picks by chance among the tiles
        // nearest to the castle, and a beginner among all.
        if (isExpert) std::ranges::stable_sort(tiles, {}, [this](Tile tile) { return way(tile); });
        const std::size_t before = match.getSpells(me).size();
        playCard(sprite->localToStage({sprite->pivotX(), 0}), tiles[0]);
        watch(2);
        // Only a smaller hand proves that the card was played. Otherwise the next card gets its
        // try.
        if (match.getSpells(me).size() < before) return true;
    }
    return false;
}

/// The unit strikes whoever stands nearest to the enemy's castle, or walks there.
void Pupil::useUnit(const Piece& unit) {
    const auto& actions = get<InstanceCanActStrategy>();
    const auto walks = get<Pathing>().getValidMovement(unit);
    const auto& combined = get<CreateCombinedMoveAndAttack>();
    // First those that can be struck from where the unit stands, then those it reaches by walking
    // first. One may be in the list twice, which doesn't matter, as only the front one is used.
    Pieces prey = get<AttackTargetStrategy>().all(unit);
    for (const Piece& enemy : get<MatchModel>().getCombatObjects()) {
        if (combined.getAction(unit, walks, enemy)) prey.push_back(enemy);
    }
    std::ranges::sort(prey, {}, [this](const Piece& piece) { return way(piece->tile()); });
    if (!prey.empty() && actions.canAct(unit)) send(unit->tile(), prey[0]->tile());
    // The blow may have ended the match, killed the unit or used up its actions. If it didn't come
    // about, the unit may still walk.
    if (!isPlaying() || actions.hasUsedActions(unit) || unit->isDead()) return;
    // Who has just come can't strike yet.
    const auto tiles = walks.getTiles();
    if (tiles.empty()) return;
    const Tile nearest =
        *std::ranges::min_element(tiles, {}, [this](Tile tile) { return way(tile); });
    // Steps sideways are allowed, steps back are not: from a distance of 5 it goes to a tile at 5
    // or 4, but stays when the nearest one is at 6.
    if (way(nearest) <= way(unit->tile())) send(unit->tile(), nearest);
}

void Pupil::send(Tile from, Tile to) {
    // The first tap chooses the unit, the second gives it its target.
    tap(pointOf(from));
    watch(0.3);
    tap(pointOf(to));
    watch(2.5);
}

bool Pupil::isOwn(const Piece& piece) { return piece->owner() == get<CurrentPlayer>().id(); }

void Pupil::obey() {
    const auto dialog = get<ViewController>().findView<NuxDialog>();
    // Time must pass here too, because play() calls this in a loop that waits for the lock to go.
    if (!dialog) return school_.advance(0.3);
    const LitThings& lit = dialog->target().lit;
    // The order of the cases matters. Lit tiles with an own piece and no goal are a path, whose
    // last tile is tapped. A goal takes a piece before a card, and a part is tapped by itself only
    // when no piece is lit.
    const bool isWay = !lit.tiles.empty() && !lit.pieces.empty() && isOwn(lit.pieces[0]);
    if (isWay && lit.goals.empty()) return tap(pointOf(lit.tiles.back()));
    if (!lit.goals.empty() && !lit.pieces.empty()) return send(lit.pieces[0]->tile(), lit.goals[0]);
    if (!lit.goals.empty() && !lit.parts.empty()) {
        const auto card = lit.parts[0]->boundsIn(nullptr);
        return playCard({card.x + card.width / 2, card.y}, lit.goals[0]);
    }
    if (lit.pieces.empty() && !lit.parts.empty()) {
        const auto part = lit.parts[0]->boundsIn(nullptr);
        return tap({part.x + part.width / 2, part.y + part.height / 2});
    }
    tap(lit.pieces.empty() ? Point{600, 100} : pointOf(lit.pieces[0]->tile()));
}

/// Keeps the first cards, when they are offered.
void Pupil::keepCards() {
    const auto offer = findHud<StartingHandView>(get<ViewController>());
    // Both early returns let time pass, or the loop in play() would never see the offer appear.
    if (!offer) return school_.advance(0.3);
    const auto button = findButton(*offer);
    if (!button) return school_.advance(0.3);
    const auto place = button->boundsIn(nullptr);
    tap({place.x + place.width / 2, place.y + place.height / 2});
}

void Pupil::play() {
    while (isPlaying() && get<MatchModel>().waitingToDisplayCards()) keepCards();
    while (isPlaying() && get<LessonLocks>().isLockHudIncludingCards()) obey();
    // A finished or decided match ends the wait too, as no further turn may come.
    const auto isMyTurn = [this] {
        return !isPlaying() || !get<VictoryManager>().quickVictor().empty() ||
               get<MatchActivity>().mayOrder();
    };
    school_.wait(isMyTurn, 60);
    watch(3);
    // Remembers the number of this turn; as soon as it changes or the match is left, all the loops
    // below stop.
    const auto goesOn = [this, turn = turn()] { return isPlaying() && this->turn() == turn; };
    while (goesOn() && playBestCard()) {
    }
    // Goes through a shuffled copy, so the board may change meanwhile; that is why each unit is
    // checked again just before its move.
    for (const Piece& unit : shuffled(get<MatchModel>().getUnits())) {
        if (goesOn() && unit->owner() == get<CurrentPlayer>().id() && !unit->isDead())
            useUnit(unit);
    }
    // Taps the button up to 40 times. From the sixth round on, it also fidgets and obeys by turns,
    // in case a dialog or something else stands in the way.
    for (int i = 0; i < 40 && goesOn(); ++i) {
        if (const auto button = endTurnButton()) tap(*button);
        school_.advance(isExpert ? 0.3 : 1);
        // Dame Maud may want something else first.
        if (goesOn() && i >= 5) i % 2 == 0 ? obey() : fidget();
    }
}

// Confirms the surrender without going through the menu. It doesn't wait for the match to end;
// leave() does that.
void Pupil::giveUp() { school_.send(MenuEvent::SURRENDER_CONFIRMED); }

}  // namespace test
