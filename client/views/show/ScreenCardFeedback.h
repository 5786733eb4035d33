#pragma once

#include "base/BusListener.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/CardFeedback.h"

namespace quill {

class CardAssetsStrategy;
class CardOrigins;
class CardPlayFeedback;
class CardPool;
class CardView;
class GetPlayerDeckScreenSource;
class LoadFromAssetList;
class MatchModel;
class PerspectiveScale;
class PlaybackCardDisplay;
class SlideCardNextToTarget;
class UIScaling;
class ViewController;
class WorldDisplay;

/// Shows on the screen what happens to cards.
class ScreenCardFeedback : public CardFeedback, public BusListener {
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
    Inject<CardAssetsStrategy> assets_;
    Inject<CardOrigins> origins_;
    Inject<CardPlayFeedback> feedback_;
    Inject<CardPool> pool_;
    Inject<CardView> large_;
    Inject<GetPlayerDeckScreenSource> decks_;
    Inject<LoadFromAssetList> loader_;
    Inject<MatchModel> match_;
    Inject<PerspectiveScale> perspective_;
    Inject<PlaybackCardDisplay> playback_;
    Inject<SlideCardNextToTarget> beside_;
    Inject<UIScaling> scaling_;
    Inject<ViewController> views_;
    Inject<WorldDisplay> world_;
};

}  // namespace quill
