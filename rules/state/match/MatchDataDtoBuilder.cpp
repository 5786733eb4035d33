/*
 * Exchanges the owners in the JSON form of a match state, between players' ids and short codes.
 * Both directions use the same replacement with opposite tables, made from the state's own side1
 * and side2, which must therefore be present and hold the ids.
 */
#include "rules/state/match/MatchDataDtoBuilder.h"

#include <map>
#include <string>

#include "base/ServerLoaded.h"
#include "platform/data/Json.h"

namespace quill {

namespace {

using Owners = std::map<std::string, std::string>;

// Changes the state in place. Lists that are absent are passed over, and so are empty entries,
// which would otherwise gain an owner.
void replaceOwners(json::object& state, const Owners& owners) {
    for (const char* list : {"units", "buildings", "ghostUnits", "ghostBuildings", "resources",
                             "spellHand", "spellList"}) {
        json::value* entries = state.if_contains(list);
        if (!entries || !entries->is_array()) continue;
        for (json::value& entry : entries->get_array()) {
            if (!entry.is_object() || entry.get_object().empty()) continue;
            const auto owner = owners.find(toPlainText(platform::member(entry, "owner")));
            // An owner missing from the table becomes null, but the key stays.
            entry.get_object()["owner"] =
                owner == owners.end() ? json::value() : json::value(owner->second);
        }
    }
}

std::string side(const json::object& state, const char* name) {
    return toPlainText(platform::member(state, name));
}

}  // namespace

void MatchDataDtoBuilder::compress(json::object& state) {
    replaceOwners(state,
                  {{side(state, "side1"), "1"}, {side(state, "side2"), "2"}, {"npc", "npc"}});
}

void MatchDataDtoBuilder::uncompress(json::object& state) {
    replaceOwners(state,
                  {{"1", side(state, "side1")}, {"2", side(state, "side2")}, {"npc", "npc"}});
}

}  // namespace quill
