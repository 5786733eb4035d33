/*
 * Carries out on the screen what the rules ask to have shown, by handing it to the views. The
 * board and card classes mostly pass a call straight on. The combat animator also registers its
 * callbacks with the AnimationManager and runs the animation as a chain under the id it gets back.
 * mapScreenShow binds these classes, and three defined elsewhere, to their interfaces, so that
 * callers can ask for the interface alone.
 */
#include "client/views/show/ScreenShow.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "base/Injector.h"
#include "client/controller/BusDispatcher.h"
#include "client/core/board/GameWorldLayers.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/loading/GamePreloader.h"
#include "client/core/match/PlaybackCardDisplay.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/board/AnimationManager.h"
#include "client/views/board/AnimationPlayer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/DamageFlyupView.h"
#include "client/views/board/PieceActs.h"
#include "client/views/board/SpellAnimation.h"
#include "client/views/board/StrikeAnimation.h"
#include "client/views/cards/CardPool.h"
#include "client/views/hand/CardOrigins.h"
#include "client/views/hand/CardView.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/hand/SlideCardNextToTarget.h"
#include "client/views/show/ScreenFigureMotion.h"
#include "client/views/show/ScreenGoldFeedback.h"
#include "client/views/sides/DeckPlaces.h"
#include "client/views/sides/FindHud.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/BoardDisplay.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

namespace {

// Keeps no state of its own: both calls go to the CombatObjectDisplay.
class ScreenBoardDisplay : public BoardDisplay {
public:
    void fastUpdate(std::function<void()> done) override { display_->fastUpdate(std::move(done)); }
    void disposeAll() override { display_->disposeAll(); }

private:
    Inject<CombatObjectDisplay> display_;
};

/// Shows on the screen what happens to cards.
class ScreenCardFeedback : public CardFeedback, public BusDispatcher {
public:
    void dismissCard() override { large_->dismissCard(); }
    void slideToBattlefield(const std::shared_ptr<SpellAction>& action, Done done) override {
        large_->slideCardTo(target_->get(*action), std::move(done));
    }
    void swipeAway(const std::shared_ptr<SpellAction>& action, Done done) override {
        feedback_->slideCardAway(beside_->take(*action), std::move(done));
    }
    void reveal(const std::shared_ptr<SpellAction>& action, Done done) override {
        playback_->reveal(action, std::move(done));
    }
    // Notes an origin under the card. revealDrawn looks it up by the same card, so this call has
    // to come first to have an effect.
    void comesFrom(const HandCard& card, const Action& giver) override {
        origins_->set(card, giver);
    }
    void comesFrom(const HandCard& card, Tile tile) override { origins_->set(card, tile); }
    void revealDrawn(const HandCard& card, std::string_view owner) override {
        // A card without a noted origin gets the default position: type DECK and height 0, which
        // leaves the card at its own size.
        feedback_->reveal(card, owner, origins_->get(card).value_or(CardScreenPosition()));
    }
    void preload(std::string_view card, std::string_view owner, Done done) override {
        preloader_->preload(card, owner, std::move(done));
    }
    void requestDiscard(const HandCard& played, std::function<void(HandCard)> chosen) override {
        const auto hand = findHud<CardsHudView>(*viewControl_);
        // With no hand on the screen nobody can choose, so the answer is an immediate null instead
        // of leaving the caller waiting.
        if (!hand) return chosen(nullptr);
        hand->requestDiscard(played, std::move(chosen));
    }

private:
    Inject<CardOrigins> origins_;
    Inject<CardPlayFeedback> feedback_;
    Inject<CardTarget> target_;
    Inject<CardView> large_;
    Inject<GamePreloader> preloader_;
    Inject<PlaybackCardDisplay> playback_;
    Inject<SlideCardNextToTarget> beside_;
};

/// Shows on the board what the rules want to be seen.
class ScreenCombatAnimator : public CombatAnimator {
public:
    void timedCallback(double seconds, Done done) override {
        manager_->wait(seconds, std::move(done));
    }
    void flyup(const DamageGroupPtr& group, std::string_view type, Done done) override {
        // The numbers don't need the id, so it goes straight from start to run. The type is copied
        // into a string because a string_view doesn't own its characters.
        manager_->run(manager_->start(std::move(done)),
                      numbers_->execute(group, std::string(type)));
    }
    void attackAnimation(const CombatAnimationRequest& request, Done done, Done impact) override {
        // start has to come first, because the strike is given the id. Both callbacks go to the
        // manager under that id, together with the striking piece; the strike itself receives
        // neither of them.
        const auto id = manager_->start(std::move(done), std::move(impact), request.striking);
        manager_->run(id, strikes_->attack(id, request));
    }
    void healAnimation(const Piece& healer, const Piece& target, const DamageGroupPtr& heals,
                       Done done) override {
        // A heal has no impact callback; the empty braces hold its place so that the healer can
        // follow as the third argument.
        const auto id = manager_->start(std::move(done), {}, healer);
        manager_->run(id, heal(id, healer, target, heals));
    }
    void playAnimation(const AnimationRequest& request, const TileList& tiles, Done done) override;
    void spellAnimation(const SpellAnimationRequest& request, Done done, Done goOn) override {
        spells_->execute(request, std::move(done), std::move(goOn));
    }
    SpellSpriteData getData(const SpellAction& action, const SpellComponent& component) override {
        return spells_->getData(action, component);
    }

private:
    // The parameters are taken by value on purpose: a coroutine keeps its own copies of them,
    // while references could outlive what healAnimation was given once the chain is suspended.
    Chain<> heal(AnimationManager::Id id, Piece healer, Piece target, DamageGroupPtr heals) {
        co_await strikes_->heal(id, healer, target);
        // Starts after the healing animation has been awaited, so the numbers don't appear while
        // it is still running.
        co_await numbers_->execute(heals, "heal");
    }

    Inject<AnimationManager> manager_;
    Inject<AnimationPlayer> player_;
    Inject<DoFlyup> numbers_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<SoundSystem> sound_;
    Inject<SpellAnimation> spells_;
    Inject<StrikeAnimation> strikes_;
};

// Looks up one picture for the request, turns the tiles into points in the same order, and plays
// that picture at all of them under a single id, so there is one Done however many tiles there
// are.
void ScreenCombatAnimator::playAnimation(const AnimationRequest& request, const TileList& tiles,
                                         Done done) {
    const AnimationPicture picture = player_->find(request);
    // A request that names no sheet is placed by getTilePoint, one with a sheet by
    // getTileRealPoint. The choice is made once and holds for all tiles of the request.
    const bool onFigure = request.sheet.empty();
    std::vector<platform::Point> points;
    for (const Tile tile : tiles) {
        points.push_back(onFigure ? tiles_->getTilePoint(tile) : tiles_->getTileRealPoint(tile));
    }
    // One sound for the whole request, not one for each tile, and none when there are no tiles.
    // The animation is still started and run with an empty list, so Done is handed over in that
    // case as well.
    if (!points.empty()) sound_->playInGameSound(picture.sound);
    const auto id = manager_->start(std::move(done));
    manager_->run(id, player_->play(id, picture, points, GameWorldLayers::COMBAT_ANIMATION));
}

}  // namespace

// These three classes live in the unnamed namespace, so they can be registered and mapped from
// this source file alone.
INJECTABLE(ScreenBoardDisplay)
INJECTABLE(ScreenCardFeedback)
INJECTABLE(ScreenCombatAnimator)

void mapScreenShow(Injector& injector) {
    // A new screen class needs its line here as well; defining and registering it doesn't bind it
    // to its interface.
    injector.mapInterface<BoardDisplay, ScreenBoardDisplay>();
    injector.mapInterface<CardFeedback, ScreenCardFeedback>();
    injector.mapInterface<CombatAnimator, ScreenCombatAnimator>();
    injector.mapInterface<FigureMotion, ScreenFigureMotion>();
    injector.mapInterface<GoldFeedback, ScreenGoldFeedback>();
    injector.mapInterface<MatchSounds, PieceSounds>();
}

}  // namespace quill
