#pragma once

#include "client/controller/BusDispatcher.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/CardFeedback.h"

namespace quill {

class CardOrigins;
class CardPlayFeedback;
class CardTarget;
class CardView;
class GamePreloader;
class PlaybackCardDisplay;
class SlideCardNextToTarget;

/// Shows on the screen what happens to cards.
class ScreenCardFeedback : public CardFeedback, public BusDispatcher {
public:
    void dismissCard() override;
    void slideToBattlefield(const std::shared_ptr<SpellAction>& action, Done done) override;
    void swipeAway(const std::shared_ptr<SpellAction>& action, Done done) override;
    void reveal(const std::shared_ptr<SpellAction>& action, Done done) override;
    void comesFrom(const HandCard& card, const Action& giver) override;
    void comesFrom(const HandCard& card, Tile tile) override;
    void revealDrawn(const HandCard& card, std::string_view owner) override;
    void preload(std::string_view card, std::string_view owner, Done done) override;
    void requestDiscard(const HandCard& played, std::function<void(HandCard)> chosen) override;

private:
    Inject<CardOrigins> origins_;
    Inject<CardPlayFeedback> feedback_;
    Inject<CardTarget> target_;
    Inject<CardView> large_;
    Inject<GamePreloader> preloader_;
    Inject<PlaybackCardDisplay> playback_;
    Inject<SlideCardNextToTarget> beside_;
};

}  // namespace quill
