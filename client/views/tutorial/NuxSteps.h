#pragma once

#include <vector>

#include "client/views/tutorial/NuxCommand.h"

namespace quill {

// All that Dame Maud teaches, in the order in which steps hear of the same event.

// The four lessons of new players.
std::vector<NuxStep> firstLesson();
std::vector<NuxStep> goldLesson();
std::vector<NuxStep> threatLesson();
std::vector<NuxStep> lastLesson();
/// What helps in all of them.
std::vector<NuxStep> reminders();
/// On the way to the lessons, and from them to packs, quests and cards.
std::vector<NuxStep> startPrompts();

// Matches that are offered nowhere any more.
std::vector<NuxStep> earlierFirstLesson();
std::vector<NuxStep> earlierGoldLesson();
std::vector<NuxStep> earlierCastleLesson();
std::vector<NuxStep> puzzles();

}  // namespace quill
