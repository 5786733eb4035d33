/*
 * Turns the extra data of a spell into JSON and back. load() replaces all four fields, and save()
 * writes just what is there. A newUnits or newBuildings that was missing therefore stays missing
 * after a round trip, while an empty one stays an empty array.
 */
#include "core/game/gameplay/actions/SpellData.h"

#include "core/game/gameplay/actions/ActionPath.h"
#include "framework/remote/http/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

namespace {

/// Nothing for what is no list, which is not the same as an empty one.
std::optional<std::vector<std::string>> readIds(const json::value& list) {
    if (!list.is_array()) return std::nullopt;
    std::vector<std::string> ids;
    for (const json::value& id : list.get_array()) ids.push_back(toPlainText(id));
    return ids;
}

void writeIds(json::object& data, const char* key,
              const std::optional<std::vector<std::string>>& ids) {
    if (ids) data[key] = json::array(ids->begin(), ids->end());
}

}  // namespace

void SpellData::load(const json::object& data) {
    newUnits = readIds(platform::member(data, "newUnits"));
    usingPoints = readTiles(platform::member(data, "usingPoints"));
    newBuildings = readIds(platform::member(data, "newBuildings"));
    // Cleared before the early return, so data without a discard list doesn't keep the names of an
    // earlier load.
    discard.clear();
    const json::value& cards = platform::member(data, "discard");
    if (!cards.is_array()) return;
    for (const json::value& card : cards.get_array()) {
        discard.push_back(toPlainText(platform::member(card, "name")));
    }
}

json::object SpellData::save() const {
    json::object data;
    writeIds(data, "newUnits", newUnits);
    // The points go with the units: without newUnits they are left out, even if there are some.
    if (newUnits) data["usingPoints"] = writeTiles(usingPoints);
    writeIds(data, "newBuildings", newBuildings);
    if (!discard.empty()) {
        json::array& cards = data["discard"].emplace_array();
        // Wrapped in an object because load() reads the member "name": the cards a and b become
        // [{"name": "a"}, {"name": "b"}].
        for (const std::string& name : discard) cards.push_back(json::object{{"name", name}});
    }
    return data;
}

}  // namespace client
