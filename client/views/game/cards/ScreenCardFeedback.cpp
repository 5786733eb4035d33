/*
 * Carries out on the stage what happens to cards in a match: the large card slides, is revealed or
 * swiped away, and a drawn card flies past. Most of it is handed on to the displays, and each Done
 * goes along to whoever does the work. drawnFrom() and returnedFrom() work out where a card comes
 * from; revealDrawn() reads such a source from the card itself, so it must be set there first.
 */
#include "views/game/cards/ScreenCardFeedback.h"

#include "core/game/gameplay/actions/live/PlaybackCardDisplay.h"
#include "core/game/gameplay/map/assets/GetTileDisplayPoint.h"
#include "core/game/loading/CardAssetsStrategy.h"
#include "core/game/loading/LoadFromAssetList.h"
#include "core/game/match/MatchModel.h"
#include "framework/display/UIScaling.h"
#include "views/cards/CardPool.h"
#include "views/cards/DrawCard.h"
#include "views/game/cards/CardPlayFeedback.h"
#include "views/game/cards/CardView.h"
#include "views/game/cards/GetPlayerDeckScreenSource.h"
#include "views/game/cards/SlideCardNextToTarget.h"
#include "views/game/hud/FindHud.h"
#include "views/game/hud/hand/CardsHudView.h"
#include "worldDisplay/PerspectiveScale.h"
#include "worldDisplay/WorldDisplay.h"

namespace client {

INJECTABLE(ScreenCardFeedback)

void ScreenCardFeedback::dismissCard() { large_->dismissCard(); }

void ScreenCardFeedback::slideToBattlefield(const std::shared_ptr<SpellAction>& action, Done done) {
    large_->slideCardTo(beside_->getSlidePoint(*action), std::move(done));
}

void ScreenCardFeedback::swipeAway(const std::shared_ptr<SpellAction>& action, Done done) {
    feedback_->slideCardAway(beside_->take(*action), std::move(done));
}

void ScreenCardFeedback::reveal(const std::shared_ptr<SpellAction>& action, Done done) {
    playback_->reveal(action, std::move(done));
}

// Starts with the deck's place and, if an action gave the card, replaces only the point. Type and
// height remain those of the deck. A giver that is no spell action leaves a default point.
std::shared_ptr<CardScreenPosition> ScreenCardFeedback::drawnFrom(std::string_view,
                                                                  const Action& giver) {
    const auto source = std::make_shared<CardScreenPosition>(decks_->get());
    if (!giver) return source;
    const auto* card = dynamic_cast<const SpellAction*>(giver.get());
    source->screenPt = card ? beside_->getSlidePoint(*card) : platform::Point{};
    return source;
}

std::shared_ptr<CardScreenPosition> ScreenCardFeedback::returnedFrom(Tile tile) {
    // The tile's height is brought to the scale of the stage, since the height of a source is
    // measured against that of a card sprite.
    return std::make_shared<CardScreenPosition>(
        CardScreenPosition{.type = CardScreenPosition::BOARD,
                           .screenPt = world_->getScreenPoint(tiles_->getTileRealPoint(tile)),
                           .height = perspective_->tileSize().y * scaling_->scaleY()});
}

void ScreenCardFeedback::revealDrawn(const HandCard& card, std::string_view owner) {
    constexpr platform::Point SEEN{200, 200};  // from the middle of the upper edge
    constexpr double SCALE = 0.8, TURN = 0.15;
    const CardOptions options{.owner = std::string(owner), .fromPlay = true};
    // Shared, because the card must outlive this call: the callback of the last tween holds it
    // until it is released there.
    const auto shown = std::make_shared<HeldCard>(
        pool_->request(card->name, nullptr, options, match_->currentVersion()));
    // Card and source are read unchecked, so the caller has to provide both.
    const CardScreenPosition& from = *card->screenSource;
    const double size = scaling_->scaleX();
    // The card starts as high as its source: with half of CardSprite::HEIGHT the scale is 0.5. A
    // source without a height gives the plain stage scale.
    views_->addToMainView(shown->get());
    (*shown)->setPlace({.x = from.screenPt.x,
                        .y = from.screenPt.y,
                        .rotation = TURN,
                        .scale = from.height > 0 ? from.height / CardSprite::HEIGHT : size});
    const auto& screen = scaling_->screen();
    // With a screen from 0, 1000 wide, and a scale of 1 the card lands at x 500 + 200 = 700 and y
    // 200; with a scale of 0.5 it is x 600 and y 100.
    tweener_->to(shown->get(), 0.6,
                 {{platform::X, screen.x + screen.width / 2 + SEEN.x * size},
                  {platform::Y, screen.y + SEEN.y * size},
                  {platform::ROTATION, 0},
                  {platform::SCALE_X, SCALE * size},
                  {platform::SCALE_Y, SCALE * size}});
    // The flight ends at 0.6, the card rests until 1.4, and by 1.7 it has faded and is released.
    tweener_->to(shown->get(), 0.3, {{platform::ALPHA, 0}},
                 {.delay = 1.4, .onComplete = [shown] { shown->release(); }});
}

void ScreenCardFeedback::preload(std::string_view card, std::string_view owner, Done done) {
    const std::string& version = match_->currentVersion();
    loader_->execute(assets_->getForUser(card, owner, version), version, std::move(done));
}

void ScreenCardFeedback::requestDiscard(const HandCard& played,
                                        std::function<void(HandCard)> chosen) {
    const auto hand = findHud<CardsHudView>(*views_);
    // Without a hand on screen nobody could choose, so the caller gets a null card at once instead
    // of waiting for an answer.
    if (!hand) return chosen(nullptr);
    hand->requestDiscard(played, std::move(chosen));
}

}  // namespace client
