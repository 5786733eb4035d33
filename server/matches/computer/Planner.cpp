#include "server/matches/computer/Planner.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/data/Seconds.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/cards/PlayerSpells.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace server {

namespace {

constexpr std::size_t LONGEST_TURN = 25;  // actions
constexpr std::size_t PATIENCE = 2;       // steps without a better board
constexpr std::size_t BEST_PLACES = 3;
constexpr std::size_t WAYS_ONWARD = 3;
constexpr std::size_t WAYS_TO_WIN = 25;
constexpr double PART_TO_WIN = 0.3;  // of the time

/// Looks no further than this turn and comes straight at its opponent, whatever that may cost. It
/// does everything that helps at all, but not what would help most.
constexpr Planner::Skill bold(double boldness, double carelessness) {
    return {.width = 1,
            .foresight = 0,
            .carelessness = carelessness,
            .isSimple = true,
            .boldness = boldness};
}

constexpr Planner::Skill SKILLS[] = {
    {},  // as well as it can
    {.width = 8, .ends = 30, .foresight = 1, .carelessness = 0.2, .isSimple = true},
    bold(0.2, 0.3),
    bold(0.4, 0.6),
    bold(0.6, 1),
    bold(0.8, 2),
    bold(0.95, 4),
    bold(1, 20),
};
static_assert(std::size(SKILLS) == MOST_HANDICAP + 1);

/// Who is bold sees what they can hit and where the castle stands, and hardly what may happen to
/// them there. They also march and spend because it is fun.
Weights weigh(Weights weights, double boldness) {
    constexpr double HURRY = 0.25;
    // Or whoever deals no damage would never leave the hand.
    constexpr double LEAST = 0.05;
    weights.own *= std::max(1 - boldness, LEAST);
    for (double* care :
         {&weights.card, &weights.step, &weights.risk, &weights.castleRisk, &weights.lethalRisk}) {
        *care *= 1 - boldness;
    }
    weights.march = HURRY * boldness;
    return weights;
}

}  // namespace

Planner::Planner(const Situation& situation, const std::shared_ptr<const quill::Content>& content,
                 const Skill& skill, const Weights& weights)
    : player_(situation.player),
      skill_(skill),
      since_(platform::steadySeconds()),
      begin_(platform::workedSeconds()),
      match_(situation, content),
      value_(match_, weigh(weights, skill.boldness)),
      blows_(match_, player_),
      moods_(static_cast<std::uint64_t>(match_.state().turnCount)) {
    value_.seeTheEnd(player_);
}

// Nobody works longer than time passes, and to ask the processor takes a while.
bool Planner::hasWorked(double seconds) const {
    return platform::steadySeconds() > since_ + seconds &&
           platform::workedSeconds() > begin_ + seconds;
}

bool Planner::isLate() const { return hasWorked(skill_.seconds); }

bool Planner::isHalfGone() const { return hasWorked(skill_.seconds / 2); }

Plan Planner::plan() {
    start_ = match_.remember();
    if (const Way victory = findVictory(); victory.value >= BoardValue::VICTORY) {
        return write(victory);
    }
    Way best = pick(search({start_, rate({}), {}, {}}));
    if (skill_.foresight > 0) {
        // What promises most may have been left after its first step.
        skill_.width = std::min(skill_.width, WAYS_ONWARD);
        match_.goBack(best.moment);
        best.value = rate({});
        best = pick(search(best));
    }
    return write(best);
}

/// Thinks of nothing but the other castle, if it may fall at all.
Planner::Way Planner::findVictory() {
    if (skill_.isSimple || !blows_.isPossible()) return {};
    const Skill skill = skill_;
    skill_.width = WAYS_TO_WIN;
    skill_.seconds *= PART_TO_WIN;
    isFinishing_ = true;
    Way best = search({start_, rate({}), {}, {}}).front();
    isFinishing_ = false;
    skill_ = skill;
    match_.goBack(start_);
    return best;
}

double Planner::rate(const quill::Piece& walker) {
    const double value = value_.of(player_);
    return isFinishing_ && match_.victor().empty() ? value - blows_.missing(walker) : value;
}

/// All ways that it has followed from there, the best first.
std::vector<Planner::Way> Planner::search(const Way& from) {
    std::vector<Way> ends = {from};
    std::vector<Way> ways = ends;
    double best = ends.front().value;
    for (std::size_t patience = PATIENCE, length = 0;
         patience > 0 && length < LONGEST_TURN && best < BoardValue::VICTORY && !isLate();
         ++length) {
        // There must be time for the whole turn.
        if (isHalfGone() && !isFinishing_) skill_.width = 1;
        if (ways.size() > skill_.width) ways.resize(skill_.width);
        ways = follow(lookAround(ways));
        if (ways.empty()) break;
        --patience;
        if (ways.front().value > best) {
            best = ways.front().value;
            patience = PATIENCE;
        }
        ends.insert(ends.end(), ways.begin(), ways.end());
    }
    std::ranges::stable_sort(ends, std::greater(), &Way::value);
    return ends;
}

/// Whoever is careless may take the least of all gains for the best. Who is bold still never
/// overlooks the castle.
double Planner::misjudge(const Choice& choice, double value, double before) {
    const quill::Piece castle = skill_.boldness > 0 ? blows_.castle() : nullptr;
    if (castle && choice.target == castle->id()) return value;
    return before + (value - before) * (1 - 2 * skill_.carelessness * moods_.uniform());
}

/// Without taking the walk, which hardly does more than to put the piece there.
double Planner::judge(const Choice& walk) {
    const quill::Piece piece = match_.match().getExistingCombatObject(walk.piece);
    const quill::Tile home = piece->tile();
    piece->setTile(walk.path.back());
    const double value = rate(piece);
    piece->setTile(home);
    return value;
}

std::vector<Planner::Step> Planner::lookAround(std::vector<Way>& ways) {
    std::vector<Step> steps;
    for (Way& way : ways) {
        const std::size_t first = steps.size();
        match_.goBack(way.moment);
        const double before = rate({});
        std::vector<Choice> choices = Choices(match_).of(player_);
        std::erase_if(choices, [&](const Choice& choice) {
            return way.passed && way.passed->contains(choice.name());
        });
        const auto others = std::ranges::stable_partition(choices, &Choice::isWalk);
        for (Choice& walk : std::ranges::subrange(choices.begin(), others.begin())) {
            const double value = judge(walk);
            if (skill_.isSimple && value <= before) continue;
            const double appeal = misjudge(walk, value, before);
            steps.push_back({&way, std::move(walk), value, appeal});
        }
        bool isThere = true;
        for (Choice& choice : others) {
            if (isLate()) return steps;
            if (!isThere) match_.goBack(way.moment);
            isThere = !match_.play(choice.order(player_));
            if (isThere) continue;
            const double value = rate({});
            if (skill_.isSimple && value <= before) continue;
            const double appeal = misjudge(choice, value, before);
            steps.push_back({&way, std::move(choice), value, appeal});
        }
        // What was misjudged deserves another look.
        if (skill_.carelessness == 0) passOver(way, std::span(steps).subspan(first));
    }
    return steps;
}

/// Remembers the best places for each thing that can be done, and passes over all others.
void Planner::passOver(Way& way, std::span<const Step> steps) {
    std::map<std::string, std::vector<const Step*>> places;
    for (const Step& step : steps) {
        if (step.choice.hasPlace()) places[step.choice.deed()].push_back(&step);
    }
    auto passed = way.passed ? std::make_shared<std::unordered_set<std::string>>(*way.passed)
                             : std::make_shared<std::unordered_set<std::string>>();
    for (auto& [deed, all] : places) {
        std::ranges::stable_sort(all, std::greater(), &Step::value);
        for (std::size_t i = BEST_PLACES; i < all.size(); ++i)
            passed->insert(all[i]->choice.name());
    }
    way.passed = std::move(passed);
}

/// The best steps; of those that are equally good, which mostly are the same ones in another order,
/// only the first.
std::vector<Planner::Way> Planner::follow(std::vector<Step> steps) {
    std::ranges::stable_sort(steps, std::greater(), &Step::appeal);
    std::vector<Way> ways;
    for (Step& step : steps) {
        if (ways.size() == skill_.width) break;
        if (!ways.empty() && std::abs(ways.back().value - step.value) < 1e-9) continue;
        match_.goBack(step.from->moment);
        if (!match_.play(step.choice.order(player_))) continue;
        ways.push_back({match_.remember(), step.value, step.from->choices, step.from->passed});
        ways.back().choices.push_back(std::move(step.choice));
    }
    return ways;
}

Planner::Way Planner::pick(std::vector<Way> ends) {
    if (ends.front().value >= BoardValue::VICTORY || skill_.foresight == 0) return ends.front();
    // Those that are equally good mostly are the same ones in another order.
    const auto isSame = [](double a, double b) { return std::abs(a - b) < 1e-9; };
    const auto same = std::ranges::unique(ends, isSame, &Way::value);
    ends.erase(same.begin(), same.end());
    if (ends.size() > skill_.ends) ends.resize(skill_.ends);
    const Way* best = nullptr;
    for (Way& end : ends) {
        if (best && isLate()) break;
        end.value = valueLater(end);
        if (!best || end.value > best->value) best = &end;
    }
    return *best;
}

double Planner::valueLater(const Way& way) {
    match_.goBack(way.moment);
    std::string attacker = player_;
    double value = 0;
    for (std::size_t turn = 0; turn < skill_.foresight && match_.victor().empty(); ++turn) {
        match_.endTurn(attacker);
        attacker = match_.match().getCurrentOpponent(attacker);
        value = attackWithAll(attacker);
    }
    return attacker == player_ ? value : -value;
}

/// Each piece in turn does what is best for its owner just then. Returns what that board is worth.
double Planner::attackWithAll(const std::string& player) {
    double value = value_.of(player);
    std::vector<std::string> attackers;
    for (const quill::Piece& piece : match_.match().getCombatObjects()) {
        if (piece->owner() == player) attackers.push_back(piece->id());
    }
    for (const std::string& attacker : attackers) {
        const std::vector<Choice> attacks = Choices(match_).attacksOf(player, attacker);
        if (attacks.empty()) continue;
        const auto before = match_.remember();
        const Choice* best = nullptr;
        const Choice* shown = nullptr;  // on the board
        for (const Choice& attack : attacks) {
            if (shown) match_.goBack(before);
            shown = match_.play(attack.order(player)) ? &attack : nullptr;
            const double now = shown ? value_.of(player) : value;
            if (now <= value) continue;
            value = now;
            best = &attack;
        }
        if (shown == best) continue;
        if (shown) match_.goBack(before);
        if (best) match_.play(best->order(player));
    }
    return value;
}

/// Up to the first action that brings new cards, since nobody knows which.
Plan Planner::write(const Way& way) {
    Plan plan;
    match_.goBack(start_);
    for (const Choice& choice : way.choices) {
        const std::int32_t cards = match_.match().getPlayerSpells(player_)->idCounter;
        plan.actions.push_back(quill::ObjectifyActions::objectify(*choice.order(player_)));
        match_.play(choice.order(player_));
        plan.isWhole = match_.match().getPlayerSpells(player_)->idCounter == cards;
        if (!plan.isWhole) break;
    }
    // What it couldn't see may have stopped a piece, or saved the castle.
    if (!plan.actions.empty() && (match_.hasSecrets() || !match_.victor().empty())) {
        plan.isWhole = false;
    }
    plan.seconds = platform::workedSeconds() - begin_;
    return plan;
}

Planner::Skill skillWith(int handicap) { return SKILLS[std::clamp(handicap, 0, MOST_HANDICAP)]; }

}  // namespace server
