/*
 * Asks for a rating once the player has rested on the start screen for a moment. Sessions are
 * counted as launches, and each display of the start screen starts a timer that ends in check(),
 * unless the player moves on first. A flag in local storage keeps the prompt from being shown a
 * second time.
 */
#include "client/core/rating/ApplicationRatingService.h"

#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/framework/app/SessionEvent.h"
#include "client/framework/storage/ILocalStorage.h"

namespace quill {

INJECTABLE(ApplicationRatingService)
INJECTABLE(IRatingPrompt)
INJECTABLE(NoRatingPrompt)

namespace {

constexpr const char* REPO = "rateBox";
constexpr const char* SHOWN = "shown";
constexpr const char* TITLE = "Rate This Game";
constexpr const char* MESSAGE = "If you like this game, please tell others, too!";
constexpr double A_MOMENT = 1;  // seconds

}  // namespace

void ApplicationRatingService::postConstruct() {
    const bool exists = prompt_->create({.title = TITLE,
                                         .message = MESSAGE,
                                         .rateLabel = "Rate Now",
                                         .notNowLabel = "Not Now",
                                         .neverLabel = "Don’t Ask Again",
                                         .launches = 3,
                                         .events = 0,
                                         .daysOfUse = 2,
                                         .daysUntilReminder = 7});
    // Without a prompt no event is listened to, so none of the other methods ever runs.
    if (!exists) return;
    listen(SessionEvent::NEW_SESSION, &ApplicationRatingService::onNewSession);
    listen(StateEvent::DISPLAYED, &ApplicationRatingService::onDisplayed);
    listen(StateEvent::SWITCH_STATE, &ApplicationRatingService::onSwitch);
}

void ApplicationRatingService::onNewSession() { prompt_->countLaunch(); }

void ApplicationRatingService::onDisplayed(const StateChange& change) {
    // Drops a timer still running, so showing the start screen twice in a row leads to one check,
    // a full moment after the second display.
    cancel(&ApplicationRatingService::check);
    if (change.state == States::START_SCREEN) after(A_MOMENT, &ApplicationRatingService::check);
}

void ApplicationRatingService::onSwitch(const StateChange& change) {
    // Leaving within the moment calls the check off, so the prompt doesn't appear over another
    // screen.
    if (change.state != States::START_SCREEN) cancel(&ApplicationRatingService::check);
}

void ApplicationRatingService::check() {
    // Read first: once the flag is there, the prompt's own conditions no longer matter.
    if (storage_->has(REPO, SHOWN)) return;
    if (!prompt_->conditionsMet() || prompt_->currentVersionRated()) return;
    // Stored before showing, so the question counts as asked whatever the player answers.
    storage_->setData(REPO, SHOWN, true);
    prompt_->show(TITLE, MESSAGE);
}

}  // namespace quill
