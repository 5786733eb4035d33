#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/data/Json.h"
#include "server/storage/Kept.h"

namespace server {

class Database;

/// Keeps every match: how it began, and all that happened since, in order. That is enough to have
/// it back after the server was killed, and to show it again later. Of those that are over it keeps
/// as many as their players are offered.
class MatchStore {
public:
    /// Of the finished matches of one player.
    static constexpr int MOST_FINISHED = 30;

    explicit MatchStore(Database& database);

    struct Begin {
        json::object match;  // a MatchRecord
        json::object matchData;
        std::string computer;  // its id, if one plays
    };
    struct Entry {
        std::string id;
        Begin begin;
        std::vector<json::object> events;
    };

    /// A computer has no name here, since it never asks for its matches.
    void add(std::string_view id, std::string_view player1, std::string_view player2, Begin begin);
    /// `number` counts the events of the match from 0.
    /// What `alongside` changes is kept together with it.
    void append(std::string_view id, std::size_t number, const json::object& event,
                const std::function<void()>& alongside = {});
    /// The result, once and for good; false when there was one already.
    bool finish(std::string_view id, std::string_view winner);
    /// Throws Damaged.
    std::optional<Entry> find(std::string_view id) const;
    /// Nobody is offered the match any more. What there is of it stays, for those who want to know
    /// what has happened.
    void hide(std::string_view id);
    /// How a finished match began, and how many turns it took. Throws Damaged.
    std::pair<Begin, std::int64_t> outline(std::string_view id) const;
    /// Of a finished match; no player's id after a tie.
    std::string winnerOf(std::string_view id) const;
    /// The ids of the player's matches that aren't over, the newest last.
    std::vector<std::string> unfinished(std::string_view player) const;
    /// Those that are, the newest first.
    std::vector<std::string> finished(std::string_view player, int most = MOST_FINISHED) const;

private:
    void pack(std::string_view id);
    void forgetOldest(std::string_view player);

    Database& database_;
};
BOOST_DESCRIBE_STRUCT(MatchStore::Begin, (), (match, matchData, computer))

}  // namespace server
