// What the rules are told where nothing is shown: all is over at once.

#include "base/ClassInfo.h"
#include "rules/play/show/BoardDisplay.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/GoldFeedback.h"
#include "rules/play/show/MatchSounds.h"

namespace quill {

INJECTABLE(BoardDisplay)
INJECTABLE(CardFeedback)
INJECTABLE(CombatAnimator)
INJECTABLE(FigureMotion)
INJECTABLE(GoldFeedback)
INJECTABLE(MatchSounds)

namespace {

// An empty callback is skipped, so a caller may leave out the ones it has no use for.
void tell(const Done& done) {
    if (done) done();
}

}  // namespace

void BoardDisplay::fastUpdate(std::function<void()> done) { tell(done); }

void CombatAnimator::timedCallback(double, Done done) { tell(done); }

// The chain goes on when timedCallback() answers. Here that happens within the call, so the length
// of the wait makes no difference.
Chain<> CombatAnimator::moment(double seconds) {
    co_await answered([&](Done done) { timedCallback(seconds, std::move(done)); });
}

void CombatAnimator::flyup(const DamageGroupPtr&, std::string_view, Done done) { tell(done); }

Chain<> CombatAnimator::numbers(DamageGroupPtr group, std::string_view type) {
    co_await answered([&](Done done) { flyup(group, type, std::move(done)); });
}

// The impact is told before the end, so what a caller does at the blow is already done when it
// goes on after the animation.
void CombatAnimator::attackAnimation(const CombatAnimationRequest&, Done done, Done impact) {
    tell(impact);
    tell(done);
}

void CombatAnimator::healAnimation(const Piece&, const Piece&, const DamageGroupPtr&, Done done) {
    tell(done);
}

void CombatAnimator::playAnimation(const AnimationRequest&, const TileList&, Done done) {
    tell(done);
}

// Both callbacks come before this returns, the end first and the leave to go on second. A caller
// must not count on the opposite order.
void CombatAnimator::spellAnimation(const SpellAnimationRequest&, Done done, Done goOn) {
    tell(done);
    tell(goOn);
}

// Default-built looks, whatever the action and component are.
SpellSpriteData CombatAnimator::getData(const SpellAction&, const SpellComponent&) { return {}; }

void FigureMotion::step(const Piece&, Tile, double, Done done) { tell(done); }
void FigureMotion::slide(const Piece&, Tile, Done done) { tell(done); }
void FigureMotion::remakeForNewOwner(const Piece&, Done done) { tell(done); }
void FigureMotion::preload(std::string_view, std::string_view, Done done) { tell(done); }

void GoldFeedback::play(const CoinFlight& flight, std::function<void()> coin, Done done) {
    // The callback comes once per coin, so a caller that counts coins still reaches the full
    // amount: with 3 it is called three times, then done follows. An empty callback or an amount
    // of 0 skips the loop, but done still comes.
    for (std::int32_t i = 0; coin && i < flight.amount; ++i) coin();
    tell(done);
}

void CardFeedback::slideToBattlefield(const std::shared_ptr<SpellAction>&, Done done) {
    tell(done);
}
void CardFeedback::swipeAway(const std::shared_ptr<SpellAction>&, Done done) { tell(done); }
void CardFeedback::reveal(const std::shared_ptr<SpellAction>&, Done done) { tell(done); }
void CardFeedback::revealDrawn(const HandCard&, std::string_view) {}
void CardFeedback::preload(std::string_view, std::string_view, Done done) { tell(done); }

// Nobody can pick a card here, so the answer is a null card, given before this call returns. The
// callback has to accept null as no choice.
void CardFeedback::requestDiscard(const HandCard&, std::function<void(HandCard)> chosen) {
    if (chosen) chosen(nullptr);
}

}  // namespace quill
