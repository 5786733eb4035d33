/*
 * Lays out a run's matches as pennants, 77 apart, with a word for a win or a loss and a number for
 * the rest. setGames() builds the row anew, and last() and addOverLast() refer to its last place.
 */
#include "client/views/draft/DraftGames.h"

namespace quill {

INJECTABLE(DraftGames)

namespace {

constexpr double WIDTH = 60;  // of the part on which one writes
constexpr platform::Point LABEL{43, 43};

}  // namespace

std::shared_ptr<Group> DraftGames::addPennant(std::size_t index, const char* look,
                                              const std::string& label) {
    const auto pennant = addGroup(STEP * double(index), 0);
    // The string is tied to the first one.
    pennant->addImage((index == 0 ? "draftFirst" : "draft") + std::string(look));
    pennant->addLabel(label, LABEL.x, LABEL.y, {.size = 21, .widest = WIDTH});
    return pennant;
}

std::shared_ptr<Group> DraftGames::addResult(std::size_t index, bool isWon) {
    return addPennant(index, isWon ? "Win" : "Loss",
                      localeText(isWon ? "draft.win" : "draft.loss"));
}

void DraftGames::setGames(const std::vector<bool>& results, std::size_t count) {
    removeChildren(true);
    pennants_.clear();
    // Two results of four matches give a win or loss each, then "3" and "4" as blanks; the first
    // place alone can be in progress. Results beyond the count are not shown.
    for (std::size_t i = 0; i < count; ++i) {
        pennants_.push_back(i < results.size() ? addResult(i, results[i])
                                               : addPennant(i, i == 0 ? "InProgress" : "BlankGame",
                                                            std::to_string(i + 1)));
    }
}

std::shared_ptr<Group> DraftGames::last() const {
    return pennants_.empty() ? nullptr : pennants_.back();
}

std::shared_ptr<Group> DraftGames::addOverLast(bool isWon) {
    // Needs at least one pennant. The new one is not kept in pennants_, so last() still gives the
    // one beneath it, but the next setGames() removes both.
    return addResult(pennants_.size() - 1, isWon);
}

}  // namespace quill
