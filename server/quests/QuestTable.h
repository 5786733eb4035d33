#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Listed.h"

namespace quill {
class Match;
}

namespace server {

struct Deed;

/// Something to be done in matches, and what it brings: a row of the content table "Quest".
class Quest : public quill::Listed<Quest> {
public:
    /// Whether it counts what a player has done in the match, of which it gets the record.
    bool counts(const Deed& deed, const quill::Match& match) const;
    /// It comes only to those who have this one; to everybody when empty.
    const std::string& wantedFaction() const { return team.empty() ? faction : team; }

    std::string name;
    std::string counter;  // as Deed has it
    std::int32_t quantity = 1;
    // What it counts alone; empty: everything.
    std::string team;
    std::string creatureType;
    std::string card;     // "building", "spell" or "trap"
    std::string mode;     // "practice" or "ranked"
    std::string faction;  // without whose cards it takes too long

    std::int32_t cpReward = 0;
    std::int32_t packReward = 0;
    std::int32_t priority = 0;
    bool once = false;  // these come one after the other
    bool forbidReplace = false;
    bool isElite = false;
};
BOOST_DESCRIBE_STRUCT(Quest, (),
                      (name, counter, quantity, team, creatureType, card, mode, faction, cpReward,
                       packReward, priority, once, forbidReplace, isElite))

/// All quests, in the order of the content.
class QuestTable {
public:
    explicit QuestTable(const json::object& tables);

    const std::vector<Quest>& all() const { return quests_; }
    const Quest* find(std::string_view name) const;

private:
    std::vector<Quest> quests_;
};

}  // namespace server
