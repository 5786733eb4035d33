// Measures how long the rules take to ask for all attributes of all pieces on a full board, just
// after something on it has changed.

#include <fmt/format.h>

#include <algorithm>
#include <chrono>

#include "core/game/gameplay/combat/AttributeProvider.h"
#include "core/game/gameplay/effects/EffectsModel.h"
#include "tests/support/Match.h"

namespace client {
namespace {

constexpr int ROUNDS = 2000;

constexpr const char* KINDS[] = {"range",  "movement", "armor",      "armor_multi", "resist",
                                 "damage", "attack",   "max_health", "haste",       "dot"};

// Ten effects that change attributes, and two auras with one each.
json::object tables() {
    json::object tables = test::gameContent();
    json::array& effects = tables["Effect"].as_array();
    for (const char* kind : KINDS) {
        effects.push_back({{"name", std::string("bench_") + kind},
                           {"effect", {kind}},
                           {"value", {"1"}},
                           {"duration", {9}},
                           {"stack", {3}}});
    }
    for (const char* aura : {"aura_friendly", "aura_enemy"}) {
        effects.push_back({{"name", std::string("bench_") + aura},
                           {"effect", {aura}},
                           {"value", {"bench_damage"}},
                           {"duration", {9}}});
    }
    return tables;
}

void fill(test::MatchClient& client) {
    auto& effects = client.get<EffectsModel>();
    const std::string version = client.match().currentVersion();
    for (std::int32_t tile = 0; tile < 45; ++tile) {
        const std::int32_t x = 12 + tile / 5;
        const std::int32_t y = 10 + tile % 5;
        if (y == 12 && (x == 12 || x == 20)) continue;  // the castles
        client.unit(tile % 3 ? "squire" : "captain_honk", tile % 2 ? "ann" : "ben", x, y);
    }
    for (const Piece& piece : client.match().getCombatObjects()) {
        for (const char* kind : KINDS) {
            piece->addEffect(effects.get(std::string("bench_") + kind, version), 1);
        }
        piece->addEffect(effects.get("bench_aura_friendly", version), 1);
        piece->addEffect(effects.get("bench_aura_enemy", version), 1);
    }
}

std::int64_t askAll(test::MatchClient& client) {
    const auto& attributes = client.get<AttributeProvider>();
    std::int64_t sum = 0;
    for (const Piece& piece : client.match().getCombatObjects()) {
        sum += attributes.range(piece) + attributes.minRange(piece) + attributes.movement(piece) +
               attributes.attackCount(piece) + attributes.movementCount(piece) +
               attributes.armor(piece) + attributes.resist(piece) + attributes.maxHealth(piece) +
               attributes.maxArmor(piece) + attributes.attackDamage(piece);
    }
    return sum;
}

}  // namespace
}  // namespace client

int main() {
    using Clock = std::chrono::steady_clock;
    test::MatchClient client(client::tables());
    client::fill(client);
    std::vector<double> times;
    std::int64_t sum = 0;
    for (int round = 0; round < client::ROUNDS; ++round) {
        client.state().boardChanged();
        const auto begin = Clock::now();
        sum += client::askAll(client);
        times.push_back(std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
    }
    std::ranges::sort(times);
    fmt::print("all attributes of {} pieces: {:.3f} ms at best, {:.3f} ms typically (sum {})\n",
               client.match().getCombatObjects().size(), times.front(), times[times.size() / 2],
               sum / client::ROUNDS);
}
