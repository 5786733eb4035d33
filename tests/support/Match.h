/*
 * Sets up a client with content and a running match, for tests that need more than the bare rules.
 * The constructor opens the storage, saves the player's id, loads the content and then starts the
 * match. Pieces that a test adds afterwards enter the match's model first and are then passed to
 * the class that also loads matches.
 */
#pragma once

#include <memory>
#include <string>

#include "client/framework/identity/Auth.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/effects/UnitFactory.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchDataSet.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/BuildingInstance.h"
#include "rules/state/pieces/UnitInstance.h"
#include "tests/support/Content.h"
#include "tests/support/Rules.h"

namespace test {

/// A client in the middle of a match.
class MatchClient : public Client {
public:
    /// On the game's own content, or on the given tables.
    explicit MatchClient(json::object tables = gameContent(), const std::string& player = "ann") {
        openStorage();
        get<quill::Auth>().saveId(player);
        // The content goes in before the match, whose state names pieces and cards from it.
        loadContent(*this, std::move(tables));
        play();
    }
    explicit MatchClient(const char* tables, const std::string& player = "ann")
        : MatchClient(readObject(tables), player) {}

    // Can be called again to put another match into the same client; without arguments it is the
    // usual one.
    void play(const json::object& state = matchState(), const json::object& record = matchRecord(),
              std::shared_ptr<const json::object> supportContext = {}) {
        get<quill::ChangeCombatObjects>().loadNewMatch(
            quill::MatchDataSet::read(record, state, std::move(supportContext)));
    }

    quill::Piece unit(const char* name, const char* owner, std::int32_t x, std::int32_t y) {
        return put(get<quill::UnitFactory>().create(name, name, owner, {x, y}));
    }
    quill::Piece building(const char* name, const char* owner, std::int32_t x, std::int32_t y) {
        return put(get<quill::BuildingFactory>().make(name, name, owner, {x, y}));
    }
    // Both unit() and building() end here; a piece that a test has made itself can be passed
    // directly.
    quill::Piece put(const quill::Piece& piece) {
        match().addObject(piece);
        get<quill::ChangeCombatObjects>().addInstance(piece);
        return piece;
    }

    quill::MatchModel& match() { return get<quill::MatchModel>(); }
    // Dereferences the match's data, so it needs a loaded match, which the constructor provides.
    quill::MatchData& state() { return *match().matchData(); }
};

}  // namespace test
