#include "client/views/tutorial/NuxCommand.h"

#include <algorithm>
#include <utility>

#include "client/controller/MenuEvent.h"
#include "client/controller/ViewController.h"
#include "client/core/match/MatchMemory.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/views/hand/CardsHudView.h"
#include "platform/app/NativeStage.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/play/tutorial/NuxEvent.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/match/CurrentPlayer.h"
#include "rules/state/match/GetMainBase.h"
#include "rules/state/match/IsTutorialStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(NuxCommand)

namespace {

/// What Dame Maud looks like when she says it; with everything else she is proud.
constexpr std::pair<std::string_view, std::string_view> TEMPERS[] = {
    {"showCard", "nux-strict"},
    {"goldNotReplenish", "nux-strict"},
    {"startingGoldTurn", "nux-strict"},
    {"moveSpeedCard", "nux-strict"},
    {"threatArea", "nux-strict"},
    {"explainRedTiles", "nux-strict"},
    {"viewTooltip", "nux-strict"},
    {"sorcererCard", "nux-strict"},
    {"crusader.start", "nux-strict"},
    {"conclusion", "nux-strict"},
    {".hint", "nux-strict"},
    {"move.freeform", "nux-waiting"},
    {"tutorial.still", "nux-waiting"},
    {"stayOutsideThreat", "nux-waiting"},
    {"turn2.idle", "nux-waiting"},
    {"endTurn", "nux-overjoyed"},
    {"startingGoldNextTurn", "nux-overjoyed"},
    {"zoneWorked", "nux-overjoyed"},
    {"turn2.attack", "nux-fierce"},
    {"turn3.attack", "nux-fierce"},
    {"finishHim", "nux-fierce"},
    {"goldPowerfulUnit", "nux-fierce"},
    {"spellCard", "nux-fierce"},
    {"strikeBack", "nux-fierce"},
    {"besideCastle", "nux-strict"},
    {"attackCastle", "nux-fierce"},
    {"advanceForward.2", "nux-fierce"},
    {"puzzle1.intro", "nux-fierce"},
    {"puzzle2.intro", "nux-fierce"},
    {"puzzle3.intro", "nux-fierce"},
    {"puzzle4.intro", "nux-fierce"},
};

std::string_view temperFor(std::string_view key) {
    const auto found = std::ranges::find_if(
        TEMPERS, [key](const auto& row) { return key.find(row.first) != key.npos; });
    return found == std::end(TEMPERS) ? std::string_view() : found->second;
}

}  // namespace

NuxTrigger NuxTrigger::touch() {
    return NuxTrigger(
        [](const NuxEars& ears, const platform::Lifetime& life, Heard heard) {
            ears.stage.listen(platform::StageEvent::POINTER_DOWN, life, [heard] { heard({}); });
        },
        true);
}

NuxTrigger NuxTrigger::tap() {
    return NuxTrigger([](const NuxEars& ears, const platform::Lifetime& life, Heard heard) {
        ears.screen.listen(TAP, life, [heard] { heard({}); });
    });
}

void NuxCommand::postConstruct() {
    listen(MatchEvent::RESET, &NuxCommand::reset);
    // What was to be learnt is over, too, and the result wants to be seen.
    listen(MenuEvent::SURRENDER_CONFIRMED, &NuxCommand::reset);
    listen(VictoryEvent::FINALIZED, &NuxCommand::reset);
    listen(NuxEvent::NUX_ACTION_FORBID, &NuxCommand::onForbidden);
}

void NuxCommand::execute(const NuxNews& news) {
    constexpr double LATER = 0.5;
    if (isRunning_ || (!step_.allowMultiple && timesSpoken(step_.name) > 0)) return;
    const auto hand = step_.ignoreCardsView ? nullptr : places->hand();
    // Some events come only once.
    if (hand && hand->isAnimating()) return restart(LATER, &NuxCommand::execute, news);
    cancel(&NuxCommand::execute);
    news_ = news;
    isRunning_ = true;
    run(running_, step_.teach(*this), [this] {
        isRunning_ = false;
        if (dialog_) hush();
    });
}

void NuxCommand::reset() {
    cancel(&NuxCommand::execute);
    running_.renew();
    waiting_.renew();
    isRunning_ = false;
    if (dialog_) hush();
}

// --- Is it the time?

bool NuxCommand::isLesson(std::int32_t number) const { return tutorial_->isTutorialNumber(number); }

bool NuxCommand::isLesson(std::int32_t number, std::int32_t turn) const {
    return isLesson(number) && tutorial_->isTurnCount(turn);
}

bool NuxCommand::isEarlierLesson(std::string_view name) const {
    return tutorial_->isTutorialMatchNamed(name);
}

bool NuxCommand::isEarlierLesson(std::string_view name, std::int32_t turn) const {
    return isEarlierLesson(name) && tutorial_->isTurnCount(turn);
}

bool NuxCommand::isDone(std::string_view key) const { return nux_->isComplete(key); }

int NuxCommand::timesSpoken(std::string_view name) const {
    const auto& hints = memory_->notes().hints;
    const auto found = hints.find(name);
    return found == hints.end() ? 0 : found->second;
}

bool NuxCommand::isPlayback() const { return playback_->playing(); }

bool NuxCommand::otherNuxDisplayed() const {
    return viewControl_->findView<NuxDialog>() != nullptr;
}

bool NuxCommand::isQuiet() const {
    const auto hand = places->hand();
    return maySpeak() && !(hand && hand->isTouched());
}

// --- Who is there?

Pieces NuxCommand::units(bool isOwn) const {
    Pieces units = match_->getUnits();
    std::erase_if(units, [&](const Piece& unit) {
        return unit->isDead() || (unit->owner() == player_->id()) != isOwn;
    });
    return units;
}

Piece NuxCommand::lastUnit(bool isOwn) const {
    const Pieces all = units(isOwn);
    return all.empty() ? nullptr : all.back();
}

Piece NuxCommand::enemyCastle() const {
    return injector_->get<GetMainBase>().findByOwner(match_->getCurrentOpponent(player_->id()));
}

// --- What is said

bool NuxCommand::isPC() const { return injector_->get<PlatformConstants>().isPC(); }

void NuxCommand::say(std::string_view key, const NuxTarget& target) {
    sayText(localeText(key), temperFor(key), target);
}

void NuxCommand::sayText(const std::string& text, std::string_view temper,
                         const NuxTarget& target) {
    // There is never more than one box.
    if (const auto other = viewControl_->findView<NuxDialog>()) {
        viewControl_->removeFromMainView(other, true);
    }
    dialog_ = injector_->instantiate<NuxDialog>();
    dialog_->say(text, temper, target);
    ++memory_->notes().hints[step_.name];
    viewControl_->addBelowWindowView(dialog_);
}

void NuxCommand::pulse() {
    if (dialog_) dialog_->pulse(true);
}

void NuxCommand::onForbidden() {
    if (dialog_) dialog_->pulse(false);
}

void NuxCommand::hush() {
    if (const auto dialog = std::exchange(dialog_, nullptr)) dialog->close();
    send(NuxEvent::NUX_DIALOG_REMOVED);
}

// --- What the player does next

// Who clicks a hint away twice hasn't seen the next one yet.
constexpr double A_LOOK = 0.5;  // seconds

void NuxCommand::listenFor(const std::vector<NuxTrigger>& triggers,
                           const NuxTrigger::Heard& heard) {
    for (const NuxTrigger& trigger : triggers) trigger.listen(ears_, waiting_, heard);
    if (dialog_ && std::ranges::any_of(triggers, &NuxTrigger::isTouch)) dialog_->keepClicks();
}

Chain<> NuxCommand::heard(std::vector<NuxTrigger> triggers) {
    co_await answered(
        [&](const Done& done) { listenFor(triggers, [done](const NuxNews&) { done(); }); });
    waiting_.renew();
}

Chain<> NuxCommand::tell(std::string key, NuxTarget target, std::vector<NuxTrigger> answers) {
    say(key, target);
    co_await answer(std::move(answers));
}

Chain<> NuxCommand::answer(std::vector<NuxTrigger> answers) {
    dialog_->keepClicks();
    if (co_await heardWithin(A_LOOK, answers)) co_return;
    answers.push_back(NuxTrigger::touch());
    co_await heard(std::move(answers));
}

Chain<> NuxCommand::read() {
    constexpr double LONG_ENOUGH = 12;
    co_await heardWithin(A_LOOK, {});
    co_await heardWithin(LONG_ENOUGH, {NuxTrigger::touch()});
}

Chain<bool> NuxCommand::heardWithin(double seconds, std::vector<NuxTrigger> triggers) {
    bool hasHappened = false;
    co_await answered([&](const Done& done) {
        listenFor(triggers, [&hasHappened, done](const NuxNews&) {
            hasHappened = true;
            done();
        });
        tweener_->after(seconds, waiting_, done);
    });
    waiting_.renew();
    co_return hasHappened;
}

Chain<bool> NuxCommand::heardWhile(std::function<bool()> isPossible,
                                   std::vector<NuxTrigger> triggers) {
    // While something is being shown, nothing seems to be possible.
    constexpr int MOST_DOUBTS = 5;
    for (int doubts = 0; doubts < MOST_DOUBTS; ++doubts) {
        if (isPossible()) doubts = 0;
        if (co_await heardWithin(1, triggers)) co_return true;
    }
    co_return false;
}

void NuxCommand::complete(std::string_view key, bool alwaysTrack) {
    nux_->complete(key, alwaysTrack, {});
}

}  // namespace quill
