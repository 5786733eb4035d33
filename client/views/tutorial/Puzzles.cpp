#include <fmt/format.h>

#include "client/views/tutorial/NuxSteps.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/actions/ActionPlaybackEvent.h"

namespace quill {

// Matches that are won in one turn. Each attempt begins with the task, from the third on with a
// hint.

namespace {

/// `more` is said after the task; none without a text.
Chain<> introduce(NuxCommand& step, int number, Dock quill, const char* more) {
    constexpr int TRIES_WITHOUT_HINT = 2;
    constexpr double RIBBON = 1.2;  // seconds, in which the challenge is announced
    if (!step.isEarlierLesson(fmt::format("puzzle_{}", number), 1)) co_return;
    if (!step.maySpeak()) co_return;
    co_await Pause{RIBBON};
    const std::string scenario = fmt::format("nux_puzzle_{}", number);
    if (step.get<NuxModel>().getAttemptCount(scenario) > TRIES_WITHOUT_HINT) {
        co_await step.tell(fmt::format("nux.puzzle{}.hint", number), step.places->middle());
        co_return;
    }
    const Piece castle = step.enemyCastle();
    if (!step.places->isShown(castle)) co_return;
    NuxTarget task = step.places->piece(castle, quill, 0.5);
    for (const Piece& unit : step.units(true)) task.lit.pieces.push_back(unit);
    co_await step.tell(fmt::format("nux.puzzle{}.intro", number), task);
    if (!more) co_return;
    co_await step.tell(more, step.places->middle());
}

Chain<> introduceFirst(NuxCommand& step) { return introduce(step, 1, Dock::CENTER_RIGHT, nullptr); }
Chain<> introduceSecond(NuxCommand& step) {
    return introduce(step, 2, Dock::CENTER_RIGHT,
                     step.isPC() ? "nux.puzzle2.inspect.pc" : "nux.puzzle2.inspect");
}
Chain<> introduceThird(NuxCommand& step) {
    return introduce(step, 3, Dock::BOTTOM_LEFT, "nux.puzzle3.placement");
}
Chain<> introduceFourth(NuxCommand& step) {
    return introduce(step, 4, Dock::CENTER_RIGHT, nullptr);
}

}  // namespace

std::vector<NuxStep> puzzles() {
    return {
        {"NuxPuzzle1Intro", &introduceFirst, {ActionPlaybackEvent::UPDATE}},
        {"NuxPuzzle2Intro", &introduceSecond, {ActionPlaybackEvent::UPDATE}},
        {"NuxPuzzle3Intro", &introduceThird, {ActionPlaybackEvent::UPDATE}},
        {"NuxPuzzle4Intro", &introduceFourth, {ActionPlaybackEvent::UPDATE}},
    };
}

}  // namespace quill
