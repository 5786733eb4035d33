#pragma once

#include <memory>
#include <string>

#include "core/game/gameplay/map_objects/BuildingFactory.h"
#include "core/game/gameplay/map_objects/BuildingInstance.h"
#include "core/game/gameplay/map_objects/ChangeCombatObjects.h"
#include "core/game/gameplay/map_objects/UnitFactory.h"
#include "core/game/gameplay/map_objects/UnitInstance.h"
#include "core/game/match/Match.h"
#include "core/game/match/MatchData.h"
#include "core/game/match/MatchDataSet.h"
#include "core/game/match/MatchModel.h"
#include "framework/app/identity/Auth.h"
#include "tests/support/Content.h"
#include "tests/support/Rules.h"

namespace test {

/// A client in the middle of a match.
class MatchClient : public Client {
public:
    /// On the game's own content, or on the given tables.
    explicit MatchClient(json::object tables = gameContent(), const std::string& player = "ann") {
        openStorage();
        get<client::Auth>().saveId(player);
        loadContent(*this, std::move(tables));
        play();
    }
    explicit MatchClient(const char* tables, const std::string& player = "ann")
        : MatchClient(readObject(tables), player) {}

    void play(const json::object& state = matchState(), const json::object& record = matchRecord(),
              std::shared_ptr<const json::object> supportContext = {}) {
        auto match = std::make_shared<client::Match>();
        match->load(record);
        auto data = std::make_shared<client::MatchData>();
        data->load(state);
        client::MatchDataSet set(match->id);
        set.setData(match, data).supportContext = std::move(supportContext);
        get<client::ChangeCombatObjects>().loadNewMatch(set);
    }

    client::Piece unit(const char* name, const char* owner, std::int32_t x, std::int32_t y) {
        const std::string id = client::UnitFactory::getNextId(state());
        return put(get<client::UnitFactory>().create(name, name, owner, x, y, *match().current(),
                                                     state(), id));
    }
    client::Piece building(const char* name, const char* owner, std::int32_t x, std::int32_t y) {
        return put(get<client::BuildingFactory>().make(name, name, owner, {x, y},
                                                       *match().current(), state()));
    }
    client::Piece put(const client::Piece& piece) {
        match().addObject(piece);
        get<client::ChangeCombatObjects>().addInstance(piece);
        return piece;
    }

    client::MatchModel& match() { return get<client::MatchModel>(); }
    client::MatchData& state() { return *match().matchData(); }
};

}  // namespace test
