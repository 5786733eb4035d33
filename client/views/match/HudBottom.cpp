/*
 * Runs the lower corners of the HUD: on the right the button that ends the turn, on the left the
 * one for friends. Many events of the match and the tutorial lead to update(), which sets whether
 * the end turn button shows and works, or to remind(), which makes it glow and, after a delay,
 * jump when nothing else is left to do. calmDown() undoes both. EndTurnPingStrategy decides when a
 * reminder is due.
 */
#include "client/views/match/HudBottom.h"

#include "client/core/controls/HudCardEvent.h"
#include "client/core/controls/TurnAnalysis.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/MatchMemory.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/button/Button.h"
#include "client/views/friends/FriendsButtonDisplay.h"
#include "platform/display/Filter.h"
#include "platform/display/Scale.h"
#include "rules/play/turns/SubmitTurn.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ReplayStrategy.h"
#include "rules/state/match/TurnEvent.h"

namespace quill {

INJECTABLE(HudBottomLeftV2)
INJECTABLE(HudBottomRightV2)

namespace {

constexpr double LINE = 15;  // from the middle of the button to that of each word
constexpr double REMINDER_DELAY = 0.5;

}  // namespace

/// Whether nothing is left for the player here but to end the turn.
class EndTurnPingStrategy {
public:
    bool get() const;

private:
    bool isLessonIntroduced() const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchActivity> activity_;
    Inject<MatchMemory> memory_;
    Inject<MatchModel> match_;
    Inject<TurnAnalysis> analysis_;
};

INJECTABLE(EndTurnPingStrategy)

// The analysis looks at every target of every piece, so it is asked late.
bool EndTurnPingStrategy::get() const {
    return activity_->mayOrder() && activity_->isResting() &&
           !analysis_->hasValidActionsRemaining() && isLessonIntroduced();
}

bool EndTurnPingStrategy::isLessonIntroduced() const {
    // Holds the reminder back in one case: the tutorial match named "7", during its first turn,
    // until the castle has been introduced. Everywhere else this is true. A current match is
    // needed once the name fits.
    return !tutorial_->isTutorialMatchNamed("7") || match_->current()->turnCount > 1 ||
           memory_->notes().isCastleIntroduced;
}

void HudBottomRightV2::init() {
    dock(Dock::BOTTOM_RIGHT);
    preloadSheet("ui-hud");
    listen(NuxEvent::UPDATE, &HudBottomRightV2::update);
    listen(NuxEvent::EVENT_COMPLETE, &HudBottomRightV2::update);
    listen(NuxEvent::NUX_DIALOG_REMOVED, &HudBottomRightV2::update);
    listen(NuxModel::STEP_COMPLETE, &HudBottomRightV2::update);
    listen(MatchEvent::LOADING_UPDATE, &HudBottomRightV2::update);
    listen(MatchEvent::MATCH_UPDATED, &HudBottomRightV2::update);
    listen(TurnEvent::SWITCH_END, &HudBottomRightV2::update);
    listen(VictoryEvent::UPDATE, &HudBottomRightV2::update);
    listen(TurnEvent::NEW_TURN, &HudBottomRightV2::update);
    listen(HudCardEvent::INTRO_COMPLETE, &HudBottomRightV2::update);
    listen(ActionQueueEvent::CHANGED, &HudBottomRightV2::update);
    listen(NuxEvent::UNIT_PLACED, &HudBottomRightV2::update);
    listen(TurnEvent::SUBMIT_CONFIRMED, &HudBottomRightV2::onSubmitted);
    listen(ActionEvent::DISPLAY_COMPLETE, &HudBottomRightV2::remind);
    listen(NuxEvent::NUX_DIALOG_REMOVED, &HudBottomRightV2::remind);
    listen(ActionQueueEvent::STATUS_UPDATE, &HudBottomRightV2::remind);
}

void HudBottomRightV2::compose() {
    button_ = addImageButton(
        "hudEndTurnButton", -114, -113, [this] { endTurn(); }, ClickSounds::NONE);
    // The words are children of the button and so use its own coordinates, in which the pivot is
    // the middle; they stand 15 above and 15 below it.
    const double x = button_->pivotX(), y = button_->pivotY();
    centre(button_->addText(localeText("hud.endTurn.top"), x, y - LINE, {.size = 30}));
    centre(button_->addText(localeText("hud.endTurn.bottom"), x, y + LINE, {.size = 30}));
    // Kept before the button can jump; jump() and calmDown() reckon from here, so repeated
    // reminders don't make it drift.
    home_ = {button_->x(), button_->y()};
    update();
}

void HudBottomRightV2::update() {
    // Events may come before the view is composed.
    if (!button_) return;
    button_->setVisible(!replay_->isReplay());
    if (!button_->visible()) return;
    const bool wasEnabled = button_->enabled();
    const bool isEnabled = activity_->mayEndTurn();
    // A lesson that forbids ending the turn leaves the button enabled, since a press has to reach
    // endTurn() to explain what is still to be done. It just gets no reminder.
    const bool isHeldBack = isEnabled && analysis_->tutorialLockEndTurn();
    if (!isEnabled || isHeldBack) calmDown();
    button_->setEnabled(isEnabled);
    // Reminds at the change from disabled to enabled; if every update did so, each would start the
    // delay anew and the jump might never come.
    if (isEnabled && !isHeldBack && !wasEnabled) remind();
}

void HudBottomRightV2::onSubmitted() {
    // The stop must follow update(), which may have called calmDown() and begun the way home; it
    // is halted before it gets anywhere.
    update();
    // Where it has jumped it stays until the turn has passed.
    if (button_) tweener_->stop(*button_);
}

void HudBottomRightV2::endTurn() {
    if (analysis_->tutorialLockEndTurn()) return explainLock();
    sound_->playSound(SoundKey::UI_SUBMIT_TURN);
    // The lesson steps that ending a turn fulfils are completed before the turn is submitted.
    for (const char* step : {"SelectUnit", "MoveUnit", "SubmitButton"}) nux_->complete(step);
    turn_->submit();
}

void HudBottomRightV2::explainLock() {
    sound_->playSound(SoundKey::DEAD_BUTTON);
    const char* const key = analysis_->leftToDo();
    // Without a key there is nothing to explain, and the sound alone has to do.
    if (key) send(NuxEvent::DYNAMIC_MESSAGE, localeText(key));
}

void HudBottomRightV2::remind() {
    if (!button_) return;
    // A reminder under way is also taken back here as soon as its reason is gone, such as when new
    // actions have become possible.
    if (!button_->enabled() || !button_->visible() || !ping_->get()) return calmDown();
    // Made at the first reminder and used again; calmDown() knows the glow by this very object.
    if (!glow_) {
        glow_ = std::make_shared<platform::GlowFilter>(0x00FF00, 1, 5, 0.5);
        glow_->cached = true;
    }
    button_->setFilter(glow_);
    restart(REMINDER_DELAY, &HudBottomRightV2::jump);
}

void HudBottomRightV2::jump() {
    // In a puzzle the turn ends by itself: half a second after nothing is left to do it is
    // submitted, without a jump.
    if (tutorial_->isPuzzleMatch()) return turn_->submit();
    sound_->playSound(SoundKey::END_TURN_PING);
    tweener_->stop(*button_);
    // From a home at (500, 400) it goes to (475, 378), up and to the left, away from the corner as
    // it grows.
    tweener_->to(button_, 0.2,
                 {{platform::X, home_.x - 25}, {platform::Y, home_.y - 22}, {platform::SCALE, 1.3}},
                 {.ease = platform::Ease::SINE_OUT});
}

void HudBottomRightV2::calmDown() {
    // Takes off its own glow and leaves a filter that something else has set. The callers have
    // made sure that there is a button.
    if (glow_ && button_->filter() == glow_) button_->setFilter(nullptr);
    // The jump may still be waiting for its delay and would otherwise come after the button has
    // calmed down.
    cancel(&HudBottomRightV2::jump);
    tweener_->stop(*button_);
    tweener_->to(button_, 0.1,
                 {{platform::X, home_.x}, {platform::Y, home_.y}, {platform::SCALE, 1}});
}

void HudBottomLeftV2::init() {
    dock(Dock::BOTTOM_LEFT);
    preloadSheet("ui-hud");
    listen(ActionPlaybackEvent::UPDATE, &HudBottomLeftV2::update);
    listen(VictoryEvent::UPDATE, &HudBottomLeftV2::update);
    listen(NuxModel::STEP_COMPLETE, &HudBottomLeftV2::update);
}

void HudBottomLeftV2::compose() {
    friends_ = addPart<FriendsButtonDisplay>(18, -108);
    update();
}

void HudBottomLeftV2::update() {
    // Hidden in tutorial matches. Before the button exists or while there is no match, nothing
    // changes.
    if (friends_ && match_->current()) friends_->setVisible(!tutorial_->isAnyTutorialMatch());
}

}  // namespace quill
