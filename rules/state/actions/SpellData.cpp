/*
 * Turns the decisions of a cast into JSON and back. For units and buildings it keeps apart a list
 * that is absent, which writes no key, and one that is empty.
 */
#include "rules/state/actions/SpellData.h"

#include "base/JsonLists.h"
#include "rules/state/map/TileJson.h"

namespace quill {

namespace {

/// Nothing for what is no list, which is not the same as an empty one.
std::optional<std::vector<std::string>> readIds(const json::value& list) {
    return list.is_array() ? std::optional(readTexts(list)) : std::nullopt;
}

// An empty list is written too, so that the reader takes it as decided: nothing new, rather than
// still open.
void writeIds(json::object& data, const char* key,
              const std::optional<std::vector<std::string>>& ids) {
    if (ids) data[key] = writeList(*ids);
}

}  // namespace

void SpellData::load(const json::object& data) {
    newUnits = readIds(platform::member(data, "newUnits"));
    usingPoints = readTiles(platform::member(data, "usingPoints"));
    newBuildings = readIds(platform::member(data, "newBuildings"));
    discard = readList<Discard>(platform::member(data, "discard"), [](const json::value& card) {
        return Discard{toWhole(platform::member(card, "id")),
                       toPlainText(platform::member(card, "name"))};
    });
}

json::object SpellData::save() const {
    json::object data;
    writeIds(data, "newUnits", newUnits);
    // The tiles mean something only beside the units, so they are left out while the units are
    // undecided.
    if (newUnits) data["usingPoints"] = writeTiles(usingPoints);
    writeIds(data, "newBuildings", newBuildings);
    // This list is no optional: an empty one leaves no key.
    if (!discard.empty()) {
        json::array& cards = data["discard"].emplace_array();
        for (const Discard& card : discard) {
            cards.push_back(json::object{{"id", card.id}, {"name", card.name}});
        }
    }
    return data;
}

}  // namespace quill
