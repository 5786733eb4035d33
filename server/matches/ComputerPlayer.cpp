#include "server/matches/ComputerPlayer.h"

#include <algorithm>
#include <cmath>

#include "core/game/gameplay/actions/ObjectifyActions.h"
#include "server/matches/computer/BoardValue.h"
#include "server/matches/computer/Choices.h"
#include "server/matches/computer/Trial.h"

namespace server {

namespace {

constexpr std::size_t WIDTH = 3;          // of the best ways that are followed
constexpr std::size_t LONGEST_TURN = 25;  // actions
constexpr std::size_t PATIENCE = 2;       // steps without a better board
constexpr int MOST_TRIES = 6000;

/// Searches for the actions that lead to the best board at the end of the turn.
class Planner {
public:
    Planner(const Situation& situation, const std::shared_ptr<const client::Content>& content)
        : player_(situation.player), match_(situation, content) {}

    std::vector<json::object> plan();

private:
    /// A way through the turn, as far as it is thought out.
    struct Way {
        Trial::Moment moment;
        double value = 0;
        std::vector<Choice> choices;
    };
    struct Step {
        const Way* from;
        Choice choice;
        double value;
    };

    std::vector<Step> lookAround(const std::vector<Way>& ways);
    std::vector<Way> follow(std::vector<Step> steps);
    std::vector<json::object> write(const Way& way);

    std::string player_;
    Trial match_;
    BoardValue value_{match_};
    Trial::Moment start_;
    int tries_ = 0;
};

std::vector<json::object> Planner::plan() {
    start_ = match_.remember();
    Way best{start_, value_.of(player_), {}};
    std::vector<Way> ways = {best};
    std::size_t patience = PATIENCE;
    while (!ways.empty() && patience > 0 && best.value < BoardValue::VICTORY &&
           best.choices.size() < LONGEST_TURN && tries_ < MOST_TRIES) {
        ways = follow(lookAround(ways));
        --patience;
        if (!ways.empty() && ways.front().value > best.value) {
            best = ways.front();
            patience = PATIENCE;
        }
    }
    return write(best);
}

std::vector<Planner::Step> Planner::lookAround(const std::vector<Way>& ways) {
    std::vector<Step> steps;
    for (const Way& way : ways) {
        match_.goBack(way.moment);
        bool isThere = true;
        for (Choice& choice : Choices(match_).of(player_)) {
            if (!isThere) match_.goBack(way.moment);
            isThere = !match_.play(choice.order(player_));
            ++tries_;
            if (!isThere) steps.push_back({&way, std::move(choice), value_.of(player_)});
        }
    }
    return steps;
}

/// The best steps; of those that are equally good, which mostly are the same ones in another order,
/// only the first.
std::vector<Planner::Way> Planner::follow(std::vector<Step> steps) {
    std::ranges::stable_sort(steps, std::greater(), &Step::value);
    std::vector<Way> ways;
    for (Step& step : steps) {
        if (ways.size() == WIDTH) break;
        if (!ways.empty() && std::abs(ways.back().value - step.value) < 1e-9) continue;
        match_.goBack(step.from->moment);
        match_.play(step.choice.order(player_));
        ways.push_back({match_.remember(), step.value, step.from->choices});
        ways.back().choices.push_back(std::move(step.choice));
    }
    return ways;
}

std::vector<json::object> Planner::write(const Way& way) {
    std::vector<json::object> actions;
    for (const Choice& choice : way.choices) {
        actions.push_back(client::ObjectifyActions::objectify(*choice.order(player_)));
    }
    return actions;
}

}  // namespace

std::vector<json::object> planTurn(const Situation& situation,
                                   const std::shared_ptr<const client::Content>& content) {
    return Planner(situation, content).plan();
}

}  // namespace server
