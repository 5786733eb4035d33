#include "client/views/show/ScreenCardFeedback.h"

#include "client/core/loading/GamePreloader.h"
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

namespace quill {

INJECTABLE(ScreenCardFeedback)

void ScreenCardFeedback::dismissCard() { large_->dismissCard(); }

void ScreenCardFeedback::slideToBattlefield(const std::shared_ptr<SpellAction>& action, Done done) {
    large_->slideCardTo(target_->get(*action), std::move(done));
}

void ScreenCardFeedback::swipeAway(const std::shared_ptr<SpellAction>& action, Done done) {
    feedback_->slideCardAway(beside_->take(*action), std::move(done));
}

void ScreenCardFeedback::reveal(const std::shared_ptr<SpellAction>& action, Done done) {
    playback_->reveal(action, std::move(done));
}

void ScreenCardFeedback::comesFrom(const HandCard& card, const Action& giver) {
    origins_->set(card, giver);
}

void ScreenCardFeedback::comesFrom(const HandCard& card, Tile tile) { origins_->set(card, tile); }

void ScreenCardFeedback::revealDrawn(const HandCard& card, std::string_view owner) {
    feedback_->reveal(card, owner, origins_->get(card).value_or(CardScreenPosition()));
}

void ScreenCardFeedback::preload(std::string_view card, std::string_view owner, Done done) {
    preloader_->preload(card, owner, std::move(done));
}

void ScreenCardFeedback::requestDiscard(const HandCard& played,
                                        std::function<void(HandCard)> chosen) {
    const auto hand = findHud<CardsHudView>(*viewControl_);
    if (!hand) return chosen(nullptr);
    hand->requestDiscard(played, std::move(chosen));
}

}  // namespace quill
