/*
 * Plays the steps of a turn through DoAction, one after the other, and then has the match run the
 * cleanup of the board. play() first waits until the match is on screen, and PlaybackStateModel is
 * told for how long steps are playing and whose they are. A turn is abandoned through drop(),
 * which ends the lifetime that play() runs under; cancelling, leaving the screen and a reset of
 * the match all go through it.
 */
#include "rules/play/orders/ActionPlaybackModel.h"

#include <string>
#include <utility>

#include "platform/tween/NextFrame.h"
#include "rules/play/effects/AttributeProvider.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/hand/PayInCoins.h"
#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/play/orders/DoAction.h"
#include "rules/play/triggers/CastOnEffectExpire.h"
#include "rules/play/triggers/CastOnGainGold.h"
#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/ActionQueue.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ModifySpellModel.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

/// Pays out the treasure that a player has gathered.
class HandleTreasure {
public:
    Chain<> turnBegin(std::string owner);

private:
    Inject<CastOnGainGold> castOnGain_;
    Inject<PayInCoins> coins_;
    Inject<MatchModel> match_;
    Inject<PlayerResourceModel> gold_;
};

INJECTABLE(HandleTreasure)

Chain<> HandleTreasure::turnBegin(std::string owner) {
    const std::int32_t amount = match_->getTreasureAmount(owner);
    // A player without treasure gets neither coins nor the spells that gaining gold sets off.
    if (amount <= 0) co_return;
    // The treasure is taken off before the coins are paid: an amount of 5 is booked as -5 here and
    // then paid out as 5.
    gold_->gainTreasure(owner, -amount);
    co_await coins_->execute({.owner = owner, .amount = amount, .isTreasure = true});
    co_await castOnGain_->activateProcs(owner, amount);
}

/// Tidies the board once the steps of a turn have been played: the dead leave, effects grow older,
/// treasure is paid, armour is mended.
class PostActionsCleanup : public BusListener {
public:
    Chain<> tidy();

private:
    void removeDead();
    Chain<> ageEffects();
    void mendArmor();

    Inject<ActionQueue> queue_;
    Inject<AttributeProvider> attributes_;
    Inject<CastOnEffectExpire> expire_;
    Inject<ChangeCombatObjects> board_;
    Inject<EffectsManager> effects_;
    Inject<HandleTreasure> treasure_;
    Inject<MatchModel> match_;
    Inject<ModifySpellModel> modifySpells_;
};

INJECTABLE(PostActionsCleanup)

Chain<> PostActionsCleanup::tidy() {
    queue_->reset();
    // The order matters from here on: the dead leave before effects age, and armour is mended only
    // after the spells of expiring effects and of gained gold have been cast, so that it follows
    // the limits they leave behind.
    removeDead();
    co_await ageEffects();
    // Paid to the player whose turn the match has by now, which needn't be the owner of the steps
    // just played.
    co_await treasure_->turnBegin(match_->currentTurn());
    mendArmor();
    board_->updateDisplays();
    send(MatchEvent::MATCH_UPDATED);
    modifySpells_->turnReset();
}

void PostActionsCleanup::removeDead() {
    for (const Piece& unit : match_->getUnits()) {
        if (unit->isDead()) board_->removeInstance(unit, false);
    }
}

/// What effects cast is gathered while they still have the turn that they are about to lose.
Chain<> PostActionsCleanup::ageEffects() {
    const CastGroup afterwards = expire_->getPostDecrementCast();
    const CastGroup awakening = expire_->getAwakenCast();
    // Built from the awakening group, so it has to come after that one, yet still before the
    // decrement.
    const CastGroup onAwaken = expire_->getCastOnAwaken(awakening, nullptr);
    effects_->decrement();
    // Each group is over before the next begins, so later casts meet the board as the earlier ones
    // left it.
    co_await expire_->castSpellsGroup(afterwards);
    co_await expire_->castSpellsGroup(awakening);
    co_await expire_->castSpellsGroup(onAwaken);
}

void PostActionsCleanup::mendArmor() {
    for (const Piece& piece : match_->getCombatObjects()) {
        // Only ever raises armour: 2 of at most 5 becomes 5, while 7 stays 7 although the limit is
        // 5.
        piece->armor = std::max(piece->armor, attributes_->maxArmor(piece));
    }
}

/// Whose action it is on screen.
class ActionOwnerStrategy {
public:
    /// Empty for the steps between two turns.
    std::string get(const Action& action) const;

private:
    Inject<MatchModel> match_;
};

INJECTABLE(ActionOwnerStrategy)

std::string ActionOwnerStrategy::get(const Action& action) const {
    if (const auto upgrade = std::dynamic_pointer_cast<UpgradeAction>(action)) {
        // An upgrade belongs to whoever owns the building, not to the owner noted in the action. A
        // building that isn't found gives an empty name.
        const Piece castle = match_->getCombatObject(upgrade->building);
        return castle ? castle->owner() : std::string();
    }
    for (const char* between : {"dots", "healthRegen", "castOnExpire"}) {
        if (action->type() == between) return {};
    }
    return action->owner;
}

INJECTABLE(ActionPlaybackModel)

namespace {

constexpr double DELAY_BEFORE_OPPONENT = 0.25;
constexpr double DELAY_BEFORE_PLAYER = 0.3;  // also in a replay

}  // namespace

void ActionPlaybackModel::postConstruct() {
    // The screen may be up already when this model is made, in which case no event would tell of
    // it.
    isDisplayed_ = screen_->inGame();
    listen(GameScreenEvent::SHOWN, &ActionPlaybackModel::onShown);
    listen(GameScreenEvent::LEFT, &ActionPlaybackModel::onLeft);
    listen(MatchEvent::RESET, &ActionPlaybackModel::drop);
}

Chain<> ActionPlaybackModel::play(std::vector<Action> steps) {
    if (!isDisplayed_) {
        // Parks the chain until onShown() calls this; drop() forgets it, so an abandoned turn
        // doesn't start when the screen comes.
        co_await answered([this](Done done) { shown_ = std::move(done); });
    }
    state_->setPlaying(true);
    send(ActionPlaybackEvent::UPDATE);
    // In a replay neither side counts as the opponent, so both get the same delay.
    const bool isOpponent = match_->currentTurn() != player_->id() && !replay_->isReplay();
    co_await Pause{isOpponent ? DELAY_BEFORE_OPPONENT : DELAY_BEFORE_PLAYER};
    for (const Action& step : steps) {
        state_->setPlayingUserTurn(owner_->get(step));
        // Only a completed step is followed by a pause of one frame; after a skipped one the next
        // starts straight away.
        if (co_await actions_->perform(step) == ActionEnd::COMPLETE)
            co_await Pause{platform::NEXT_FRAME};
    }
    state_->setPlayingUserTurn({});
    // The match runs the cleanup, and this chain merely waits for it. The playing state stays on
    // until the board is tidy.
    co_await answered([this](Done done) { match_->run(cleanup_->tidy(), std::move(done)); });
    state_->setPlaying(false);
    send(ActionPlaybackEvent::UPDATE);
}

void ActionPlaybackModel::drop() {
    // Ends the chain of play() wherever it waits. It then never gets to switch the playing state
    // off, which is why that happens here.
    playing_.renew();
    shown_ = nullptr;
    state_->setPlaying(false);
}

void ActionPlaybackModel::cancel() {
    drop();
    // Sent after the drop: listeners such as UnitMovingTracker finish their steps on it, and by
    // then no abandoned turn is left to carry on with the next one.
    send(ActionPlaybackEvent::CANCEL);
}

void ActionPlaybackModel::onShown() {
    isDisplayed_ = true;
    // Emptied before the call, so that a second event can't resume the same steps again.
    if (const Done go = std::exchange(shown_, nullptr)) go();
}

void ActionPlaybackModel::onLeft() {
    // Steps that still wait for the screen are forgotten too, so coming back doesn't start them.
    drop();
    isDisplayed_ = false;
}

}  // namespace quill
