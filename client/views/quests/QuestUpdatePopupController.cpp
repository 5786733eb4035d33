#include "client/views/quests/QuestUpdatePopupController.h"

#include <algorithm>

#include "client/controller/StateEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/match/MatchActivity.h"
#include "client/framework/assets/FontStrategy.h"
#include "client/framework/display/UIScaling.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/outside/GameScreen.h"

namespace quill {

INJECTABLE(QuestUpdate)
INJECTABLE(QuestUpdatePopupController)

namespace {

constexpr double FADING = 0.3;  // seconds

// Of the upper left corner: in a match from the middle of the upper edge, elsewhere in parts of the
// screen.
constexpr platform::Point BELOW_NAME{-346, 43};
constexpr platform::Point ANYWHERE{0.7, 0.65};

}  // namespace

void QuestUpdate::postConstruct() {
    setTouchable(false);
    isLine_ ? composeLine() : composeFlag();
}

void QuestUpdate::composeFlag() {
    constexpr double MIDDLE = 166;  // of the cloth
    constexpr double WIDTH = 270;
    addImage("questUpdateFlag");
    addLabel(quantity_, MIDDLE, 30,
             {.size = 34, .color = Letters::YELLOW, .font = FontStrategy::MAIN});
    addLabel(title_, MIDDLE, 61, {.size = 18, .widest = WIDTH});
}

void QuestUpdate::composeLine() {
    constexpr double Y = 18;
    addImage("questUpdateLine");
    addLabel(title_, 135, Y, {.size = 18, .widest = 215});
    addLabel(quantity_, 278, Y, {.size = 20, .color = Letters::YELLOW, .widest = 64});
}

void QuestUpdatePopupController::postConstruct() {
    listen(QuestEvent::PROGRESS, &QuestUpdatePopupController::show);
    listen(StateEvent::DISPLAYED, &QuestUpdatePopupController::takeAway);
    listen(TurnEvent::NEW_TURN, &QuestUpdatePopupController::next);
    listen(VictoryEvent::FINALIZED, &QuestUpdatePopupController::next);
}

void QuestUpdatePopupController::show(const wire::QuestUpdate& progress) {
    constexpr double QUIET = 1.5;  // seconds
    // Only the last word on each quest counts: a turn can bring ten steps.
    const auto earlier = std::ranges::find(queue_, progress.name, &wire::QuestUpdate::name);
    if (earlier == queue_.end()) {
        queue_.push_back(progress);
    } else {
        *earlier = progress;
    }
    restart(QUIET, &QuestUpdatePopupController::next);
}

/// Nobody wants to read in the middle of their turn.
bool QuestUpdatePopupController::isBusy() const {
    return screen_->inGame() && activity_->mayOrder();
}

/// The server knows the end of a match long before the last turn has been shown.
bool QuestUpdatePopupController::isEarly(const wire::QuestUpdate& progress) const {
    return progress.tellsEnd.value_or(false) && screen_->inGame() && !activity_->isOver();
}

void QuestUpdatePopupController::next() {
    if (inProgress_ || isBusy()) return;
    const auto found = std::ranges::find_if(
        queue_, [this](const wire::QuestUpdate& each) { return !isEarly(each); });
    if (found == queue_.end()) return;
    inProgress_ = true;
    const wire::QuestUpdate progress = *found;
    queue_.erase(found);
    // After a match a window of its own tells that it is done.
    const bool isDone = progress.quantityComplete >= progress.quantity;
    if (isDone && screen_->inGame() && activity_->isOver()) return takeAway();
    if (screen_->inGame()) return display(progress, match_->version());
    content_->loadLatestCmsAvailable(showing_.guard(
        [this, progress](const std::string& version) { display(progress, version); }));
}

void QuestUpdatePopupController::display(const wire::QuestUpdate& progress,
                                         const std::string& version) {
    constexpr double SEEN = 2.5;  // seconds
    // In a match it hangs above the board, where it hides nobody.
    const bool isInMatch = screen_->inGame();
    flag_ = injector_->instantiate<QuestUpdate>(
        texts_->getAndParse("quest.title." + progress.name, version),
        std::to_string(progress.quantityComplete) + "/" + std::to_string(progress.quantity),
        isInMatch);
    const auto& screen = scaling_->screen();
    const double x = scaling_->scaleX(), y = scaling_->scaleY();
    flag_->setScaleX(x);
    flag_->setScaleY(y);
    if (isInMatch) {
        flag_->moveTo(screen.x + screen.width / 2 + BELOW_NAME.x * x, screen.y + BELOW_NAME.y * y);
    } else {
        flag_->moveTo(screen.x + ANYWHERE.x * screen.width, screen.y + ANYWHERE.y * screen.height);
    }
    viewControl_->addToMainView(flag_);
    viewControl_->settleTouches(flag_, false);
    tweener_->from(flag_, FADING, {{platform::ALPHA, 0}});
    after(SEEN, &QuestUpdatePopupController::fadeOut);
}

void QuestUpdatePopupController::fadeOut() {
    tweener_->to(flag_, FADING, {{platform::ALPHA, 0}},
                 {.onComplete = showing_.guard([this] { takeAway(); })});
}

void QuestUpdatePopupController::takeAway() {
    showing_.renew();
    cancel(&QuestUpdatePopupController::fadeOut);
    if (const auto flag = std::exchange(flag_, nullptr)) {
        viewControl_->removeFromMainView(flag, true);
    }
    inProgress_ = false;
    next();
}

}  // namespace quill
