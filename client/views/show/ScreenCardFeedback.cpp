#include "client/views/show/ScreenCardFeedback.h"

#include "client/core/board/PerspectiveScale.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/loading/CardAssetsStrategy.h"
#include "client/core/loading/LoadFromAssetList.h"
#include "client/core/match/PlaybackCardDisplay.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/hand/CardOrigins.h"
#include "client/views/hand/CardPlayFeedback.h"
#include "client/views/hand/CardView.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/hand/SlideCardNextToTarget.h"
#include "client/views/sides/DeckPlaces.h"
#include "client/views/sides/FindHud.h"
#include "platform/display/Scale.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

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

void ScreenCardFeedback::comesFrom(const HandCard& card, const Action& giver) {
    CardScreenPosition origin = decks_->get();
    if (giver) {
        const auto* const cast = dynamic_cast<const SpellAction*>(giver.get());
        origin.screenPt = cast ? beside_->getSlidePoint(*cast) : platform::Point{};
    }
    origins_->set(card, origin);
}

void ScreenCardFeedback::comesFrom(const HandCard& card, Tile tile) {
    origins_->set(card, {.type = CardScreenPosition::BOARD,
                         .screenPt = world_->middleOf(tile),
                         .height = perspective_->tileSize().y * scaling_->scaleY()});
}

void ScreenCardFeedback::revealDrawn(const HandCard& card, std::string_view owner) {
    constexpr platform::Point SEEN{200, 200};  // from the middle of the upper edge
    constexpr double SCALE = 0.8, TURN = 0.15;
    const CardOptions options{.owner = std::string(owner), .fromPlay = true};
    const auto shown = std::make_shared<HeldCard>(pool_->request(card->name, nullptr, options));
    const CardScreenPosition from = origins_->get(card).value_or(CardScreenPosition());
    const double size = scaling_->scaleX();
    views_->addToMainView(shown->get());
    views_->settleTouches(shown->get(), false);
    (*shown)->setPlace({.x = from.screenPt.x,
                        .y = from.screenPt.y,
                        .rotation = TURN,
                        .scale = from.height > 0 ? from.height / CardSprite::HEIGHT : size});
    const auto& screen = scaling_->screen();
    tweener_->to(shown->get(), 0.6,
                 {{platform::X, screen.x + screen.width / 2 + SEEN.x * size},
                  {platform::Y, screen.y + SEEN.y * size},
                  {platform::ROTATION, 0},
                  {platform::SCALE, SCALE * size}});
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
    if (!hand) return chosen(nullptr);
    hand->requestDiscard(played, std::move(chosen));
}

}  // namespace quill
