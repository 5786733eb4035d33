/*
 * Draws speech bubbles beside pieces on the board and keeps them there until they are old enough
 * to go. show() drops an earlier bubble of the same piece, builds a box, adds it to the world's
 * view and notes it with its time in bubbles_; a frame listener on the box then moves the noted
 * bubbles after their pieces. Timers, touches and a reset of the match all end in removeIf(),
 * which strikes entries from the list while their boxes still shrink.
 */
#include "client/views/match/CharacterDialogBoxView.h"

#include <algorithm>

#include "base/Injector.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/display/UIScaling.h"
#include "client/ui/Group.h"
#include "platform/app/NativeStage.h"
#include "platform/display/Image.h"
#include "platform/display/Scale.h"
#include "platform/tween/Clock.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CharacterDialogBoxView)

namespace {

// Design units.
constexpr double ABOVE_PIECE = 25;
constexpr platform::Point TEXT{28, 16};
constexpr double TEXT_WIDTH = 200;
// What a castle says stands between the names of the players and the numbers of the last row.
constexpr double ABOVE_CASTLE = 148;
constexpr double CASTLE_TEXT_WIDTH = 270;
constexpr double BOX_HEIGHT = 70;
constexpr double BORDER = 27;
constexpr double ARROW = 47;  // reaches beyond the box
constexpr double GAP = 20;    // between the arrow and the middle of the piece

// Seconds.
constexpr double SHOWN = 4;
constexpr double LEAST_SHOWN = 1.5;  // however often the player taps
constexpr double POP_IN = 0.25;
constexpr double POP_OUT = 0.15;

}  // namespace

void CharacterDialogBoxView::postConstruct() {
    listen(MatchEvent::RESET, &CharacterDialogBoxView::hideAll);
    stage_->listen(platform::StageEvent::POINTER_DOWN, life_, this,
                   &CharacterDialogBoxView::onPress);
}

void CharacterDialogBoxView::show(const Piece& piece, const std::string& text) {
    if (!piece || !objects_->find(piece->id())) return;
    const platform::Rectangle& screen = scaling_->screen();
    // The side is chosen once: a piece in the left half of the screen gets its bubble on its
    // right, and the other way round, so the box opens towards the middle. It keeps that side even
    // if the piece crosses over.
    const bool isLeft = placeOf(piece->id()).x < screen.x + screen.width / 2;
    removeIf([&piece](const Bubble& bubble) { return bubble.piece == piece->id(); });
    const auto box = draw(text, isLeft, castles_->findByOwner(piece->owner()) == piece);
    world_->view()->addChild(box);
    box->events().listen(platform::DisplayEvent::FRAME, life_, this,
                         &CharacterDialogBoxView::follow);
    bubbles_.push_back({box, piece->id(), clock_->seconds()});
    // Has to come after the push, since it moves what is in the list; the box thus has its place
    // before it pops in.
    follow();
    tweener_->from(box, POP_IN, {{platform::SCALE, 0.1}}, {.ease = platform::Ease::BACK_OUT});
    // The extra 0.1 makes sure that this bubble counts as old enough. One made at 10 s is checked
    // at 14.1 s against 10.1 and goes, while a newer one from 12 s stays for its own timer.
    after(SHOWN + 0.1, [this] { removeOlderThan(SHOWN); });
}

/// Its pivot is where the piece stands.
std::shared_ptr<Group> CharacterDialogBoxView::draw(const std::string& text, bool isLeft,
                                                    bool isCastle) const {
    const auto bubble = injector_->instantiate<Group>();
    const auto words = drawer_->text(
        text,
        {.size = 24, .color = Letters::BROWN, .width = isCastle ? CASTLE_TEXT_WIDTH : TEXT_WIDTH});
    const platform::Text::Size size = words->measure();
    // The field shrinks to the measured words plus 5 units to spare, so short sayings get a narrow
    // box.
    words->setWidth(size.width + 5);
    const double width = words->width() + 2 * TEXT.x;
    // Words 30 high would need 30 + 32 = 62 and get the least height of 70; words 60 high get 92.
    const double height = std::max(BOX_HEIGHT, size.height + 2 * TEXT.y);
    const auto arrow = bubble->addImage("dialogBoxArrowLeft", isLeft ? -ARROW : width + ARROW);
    if (!isLeft) arrow->setScaleX(-arrow->scaleX());
    if (isCastle) {  // it points down
        arrow->setScaleY(-arrow->scaleY());
        arrow->setY(height);
    }
    bubble->addBox("dialogBox", 0, 0, width, height, BORDER);
    bubble->add(words, TEXT.x, TEXT.y);
    // With the arrow on the left the pivot is at x = -67, so the box begins 67 units to the right
    // of the piece. For a castle, follow() lifts the pivot by 25, which is why 25 is taken off
    // here: the lower edge ends up 148 above the castle's point.
    bubble->setPivot(isLeft ? -ARROW - GAP : width + ARROW + GAP,
                     isCastle ? height + ABOVE_CASTLE - ABOVE_PIECE : ABOVE_PIECE);
    bubble->setScale(scaling_->scaleY());
    bubble->setTouchable(false);
    return bubble;
}

platform::Point CharacterDialogBoxView::placeOf(const std::string& piece) const {
    const auto figure = objects_->find(piece);
    return figure ? world_->getScreenPoint(figure->point()) : platform::Point();
}

void CharacterDialogBoxView::follow() {
    for (const Bubble& bubble : bubbles_) {
        // A piece that has left the board has no place, and placeOf() would give the origin; its
        // bubble rather stays where it was until it is removed.
        if (!objects_->find(bubble.piece)) continue;
        const platform::Point place = placeOf(bubble.piece);
        bubble.box->moveTo(place.x, place.y - ABOVE_PIECE * scaling_->scaleY());
    }
}

void CharacterDialogBoxView::onPress() { removeOlderThan(LEAST_SHOWN); }

void CharacterDialogBoxView::removeOlderThan(double seconds) {
    const double last = clock_->seconds() - seconds;
    removeIf([last](const Bubble& bubble) { return bubble.since <= last; });
}

void CharacterDialogBoxView::hideAll() {
    removeIf([](const Bubble&) { return true; });
}

void CharacterDialogBoxView::removeIf(const std::function<bool(const Bubble&)>& condition) {
    // Bubbles to be kept move to the front in their old order; the range returned is the tail with
    // those that meet the condition.
    const auto gone = std::ranges::stable_partition(bubbles_, std::not_fn(condition));
    for (const Bubble& bubble : gone) remove(bubble);
    bubbles_.erase(gone.begin(), gone.end());
}

void CharacterDialogBoxView::remove(const Bubble& bubble) {
    // Stops a pop-in that may still be running, so that two tweens don't pull at the same scale.
    tweener_->stop(*bubble.box);
    tweener_->to(bubble.box, POP_OUT, {{platform::SCALE, 0.1}},
                 {.onComplete = [&box = *bubble.box] { box.removeFromParent(true); }});
}

}  // namespace quill
