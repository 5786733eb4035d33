/*
 * Plays the ready-made decks against each other on construction and keeps, by deck, what both
 * sides did in each match. Afterwards the lists are only read: one method hands out a random match
 * of a deck, another compares the decks by what their matches did for a quest. The matches write
 * to the same lists, so a lock guards them.
 */
#include "labs/life/Memories.h"

#include <algorithm>
#include <mutex>
#include <tuple>

#include "labs/match/QuickMatch.h"
#include "platform/data/Json.h"
#include "rules/state/content/Content.h"
#include "server/quests/QuestTable.h"

namespace lab {

namespace {

constexpr server::Planner::Skill QUICK = {.seconds = 0.03, .width = 2, .ends = 2, .foresight = 1};

/// What is counted alike becomes one deed.
Memories::Deeds sum(Memories::Deeds deeds) {
    // The tie holds references and no copies, so it serves only for comparing on the spot; the
    // deed is moved away after the search is over.
    const auto kind = [](const server::Deed& deed) {
        return std::tie(deed.counter, deed.teams, deed.creatureTypes, deed.cardKinds);
    };
    Memories::Deeds sums;
    for (server::Deed& deed : deeds) {
        const auto same = std::ranges::find_if(
            sums, [&](const server::Deed& each) { return kind(each) == kind(deed); });
        if (same == sums.end()) {
            sums.push_back(std::move(deed));
        } else {
            same->amount += deed.amount;
        }
    }
    return sums;
}

}  // namespace

Memories::Memories(int matches) : book_(*loadContent()->tables()), matches_(book_.all().size()) {
    const SharedContent content = loadContent();
    std::mutex mutex;
    const std::size_t count = decks();
    forEachMatch(int(count) * ((matches + 1) / 2), [&](int number) {
        // In round 0 each deck meets the next one, in round 1 the one after that. With 10 decks,
        // match 13 is deck 3 against (3 + 1 + 1) % 10 = 5.
        const std::size_t first = std::size_t(number) % count;
        const std::size_t second = (first + 1 + std::size_t(number) / count) % count;
        QuickMatch match(content, deck(first), deck(second), std::uint64_t(number));
        match.isWatched = true;
        Computer players[2];
        for (Computer& player : players) player.skill = QUICK;
        match.playOut(std::ref(players[0]), std::ref(players[1]));
        const std::lock_guard lock(mutex);
        matches_[first].push_back(sum(std::move(match.deeds["first"])));
        matches_[second].push_back(sum(std::move(match.deeds["second"])));
    });
}

const Memories::Deeds& Memories::any(std::size_t deck, platform::Random& dice) const {
    return matches_[deck][dice.below(matches_[deck].size())];
}

std::size_t Memories::bestFor(const server::Quest& quest) const {
    std::size_t best = 0;
    // Less than any deck can reach, so the first one is taken even if it does nothing. Of equals
    // the earlier stays.
    double most = -1;
    for (std::size_t i = 0; i < decks(); ++i) {
        // Matches and victories count by the deck alone.
        double done = quest.team.empty() || std::ranges::count(deck(i).teams, quest.team) ? 0.5 : 0;
        for (const Deeds& match : matches_[i]) {
            for (const server::Deed& deed : match) {
                if (quest.counts(deed, {}))
                    done += double(deed.amount) / double(matches_[i].size());
            }
        }
        if (done <= most) continue;
        most = done;
        best = i;
    }
    return best;
}

}  // namespace lab
