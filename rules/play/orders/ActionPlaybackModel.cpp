#include "rules/play/orders/ActionPlaybackModel.h"

#include <string>
#include <utility>

#include "rules/play/orders/DoAction.h"
#include "rules/play/turns/PostActionsCleanup.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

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
constexpr Pause NEXT_FRAME{0.001};

}  // namespace

void ActionPlaybackModel::postConstruct() {
    isDisplayed_ = screen_->inGame();
    listen(GameScreenEvent::SHOWN, &ActionPlaybackModel::onShown);
    listen(GameScreenEvent::LEFT, &ActionPlaybackModel::onLeft);
    listen(MatchEvent::RESET, &ActionPlaybackModel::drop);
}

Chain<> ActionPlaybackModel::play(std::vector<Action> steps) {
    if (!isDisplayed_) {
        co_await answered([this](Done done) { shown_ = std::move(done); });
    }
    state_->setPlaying(true);
    send(ActionPlaybackEvent::UPDATE);
    const bool isOpponent = match_->currentTurn() != player_->id() && !replay_->isReplay();
    co_await Pause{isOpponent ? DELAY_BEFORE_OPPONENT : DELAY_BEFORE_PLAYER};
    for (const Action& step : steps) {
        state_->setPlayingUserTurn(owner_->get(step));
        if (co_await actions_->perform(step) == ActionEnd::COMPLETE) co_await NEXT_FRAME;
    }
    state_->setPlayingUserTurn({});
    co_await answered([this](Done done) { match_->run(cleanup_->tidy(), std::move(done)); });
    state_->setPlaying(false);
    send(ActionPlaybackEvent::UPDATE);
}

void ActionPlaybackModel::drop() {
    playing_.renew();
    shown_ = nullptr;
    state_->setPlaying(false);
}

void ActionPlaybackModel::cancel() {
    drop();
    send(ActionPlaybackEvent::CANCEL);
}

void ActionPlaybackModel::onShown() {
    isDisplayed_ = true;
    if (const Done go = std::exchange(shown_, nullptr)) go();
}

void ActionPlaybackModel::onLeft() {
    drop();
    isDisplayed_ = false;
}

}  // namespace quill
