#include "server/belongings/Acts.h"

#include <cmath>

#include "platform/data/Random.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {

// Of each player. The client repeats a request for 20 seconds.
constexpr std::int64_t MOST_ANSWERS = 40;
// All of them are kept, and a whole deck takes 1 KB.
constexpr std::size_t LONGEST_ACT = 4 << 10;

}  // namespace

std::int64_t Act::quantity(std::int64_t most) const {
    if (!message.has("quantity")) return 1;
    const double wanted = message.number("quantity");
    const bool isPossible = wanted >= 1 && wanted <= double(most) && wanted == std::floor(wanted);
    return isPossible ? std::int64_t(wanted) : 0;
}

Acts::Acts(Database& database, Sockets& sockets) : database_(database), sockets_(sockets) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS acts (number INTEGER PRIMARY KEY, account TEXT NOT NULL, "
        "id TEXT NOT NULL, wanted TEXT NOT NULL, answer TEXT NOT NULL, UNIQUE (account, id))");
}

void Acts::add(std::string_view route, Kind kind) {
    const auto handle = [this, kind = std::move(kind)](Peer& peer, const quill::Received& message) {
        take(peer, message, kind);
    };
    sockets_.add(route, Access::PLAYERS, handle, LONGEST_ACT);
}

void Acts::take(Peer& peer, const quill::Received& message, const Kind& kind) {
    const std::string id = message.text("requestId");
    if (id.size() > LONGEST_ID) return peer.end("numbers its requests oddly");
    const Act act{peer.account(), peer.address(), message,
                  id.empty() ? platform::secretText(16) : id};
    const std::string wanted = platform::writeJson(message.values());
    if (auto known = answerTo(act, wanted)) {
        const bool isRefused = known->contains("error");
        if (!isRefused) kind.renew(act.account, *known);
        return peer.send(kind.answerRoute, std::move(*known));
    }
    json::object answer;
    database_.atomically([&] {
        // Before all that the player hears of what it has changed.
        database_.afterwards([&] { peer.send(kind.answerRoute, answer); });
        answer = carryOut(act, kind);
        keep(act, wanted, answer);
    });
}

std::optional<json::object> Acts::answerTo(const Act& act, const std::string& wanted) {
    const auto known = database_.row("SELECT wanted, answer FROM acts WHERE account = ? AND id = ?",
                                     {act.account, act.id});
    if (!known) return std::nullopt;
    if (known->text(0) != wanted) return json::object{{"error", "usedId"}};
    try {
        return readKeptObject(known->text(1));
    } catch (const Damaged&) {
        // It has happened all the same, and must not happen twice.
        return json::object{{"error", "lostAnswer"}};
    }
}

json::object Acts::carryOut(const Act& act, const Kind& kind) {
    json::object answer;
    try {
        database_.atomically([&] { answer = kind.handler(act); });
    } catch (const Refusal& refusal) {
        return refusal.answer;
    } catch (const TooLittle&) {
        return {{"error", "notEnough"}};
    }
    return answer;
}

void Acts::keep(const Act& act, const std::string& wanted, const json::object& answer) {
    database_.run("INSERT INTO acts (account, id, wanted, answer) VALUES (?, ?, ?, ?)",
                  {act.account, act.id, wanted, platform::writeJson(answer)});
    database_.run(
        "DELETE FROM acts WHERE account = ?1 AND number <= (SELECT number FROM acts "
        "WHERE account = ?1 ORDER BY number DESC LIMIT 1 OFFSET ?2)",
        {act.account, MOST_ANSWERS});
}

}  // namespace server
