#pragma once

#include <memory>
#include <span>
#include <string>
#include <unordered_set>
#include <vector>

#include "server/matches/ComputerPlayer.h"
#include "server/matches/computer/BoardValue.h"
#include "server/matches/computer/Choices.h"
#include "server/matches/computer/LastBlows.h"
#include "server/matches/computer/Trial.h"

namespace server {

/// Searches for a victory, and else for what leads to the best board: it follows the best ways
/// through its turn side by side, looks what the opponent could do against the most promising ends,
/// and goes on from the best of them.
class Planner {
public:
    struct Skill {
        double seconds = 0.25;      // of processor time
        std::size_t width = 10;     // ways that are followed at once
        std::size_t ends = 38;      // boards for which it looks what comes after them
        std::size_t foresight = 3;  // turns that it looks ahead there
        double carelessness = 0;    // from 0.5 on, it may take a gain for a loss
        bool isSimple = false;      // does whatever betters its board at once, and nothing else
        double boldness = 0;        // from 0 to 1: how little it minds what may happen to it
    };

    Planner(const Situation& situation, const std::shared_ptr<const quill::Content>& content,
            const Skill& skill, const Weights& weights = {});

    Plan plan();

private:
    /// Places that were worse than others for the same thing to do. They mostly stay so for the
    /// rest of the turn, and nobody looks at them again.
    using Passed = std::shared_ptr<const std::unordered_set<std::string>>;

    /// A way through the turn, as far as it is thought out.
    struct Way {
        quill::HeadlessMatch::Moment moment;
        double value = 0;
        std::vector<Choice> choices;
        Passed passed;
    };
    struct Step {
        const Way* from;
        Choice choice;
        double value;
        double appeal;  // the value as it seems to somebody careless
    };

    Way findVictory();
    /// What the board is worth, or how close it is to the victory that is looked for. `walker` has
    /// just walked.
    double rate(const quill::Piece& walker);
    std::vector<Way> search(const Way& from);
    double misjudge(const Choice& choice, double value, double before);
    double judge(const Choice& walk);
    std::vector<Step> lookAround(std::vector<Way>& ways);
    static void passOver(Way& way, std::span<const Step> steps);
    std::vector<Way> follow(std::vector<Step> steps);
    Way pick(std::vector<Way> ends);
    /// What the board is worth after the next turns, in which everybody attacks as well as they
    /// can.
    double valueLater(const Way& way);
    double attackWithAll(const std::string& player);
    Plan write(const Way& way);
    bool hasWorked(double seconds) const;
    bool isLate() const;
    bool isHalfGone() const;

    std::string player_;
    Skill skill_;
    double since_;  // by the clock
    double begin_;  // by what had been worked
    Trial match_;
    BoardValue value_;
    LastBlows blows_;
    platform::Random moods_;
    quill::HeadlessMatch::Moment start_;
    bool isFinishing_ = false;
};

inline constexpr int MOST_HANDICAP = 7;
inline constexpr int PLAIN_HANDICAP = 4;  // from which on it keeps to plain cards
/// From 0, as well as it can, to that of somebody who has just learned to play.
Planner::Skill skillWith(int handicap);

}  // namespace server
