/*
 * Checks the JSON form in which players' actions travel. The type in a message picks the action's
 * class, load() fills the object from the same message, and ObjectifyActions turns it back into
 * JSON. The tests send complete messages through this round trip and then look at values of the
 * wrong type, at fields that a message may not set, and at what an action keeps from its
 * constructor.
 */
#include <gtest/gtest.h>

#include "rules/state/actions/ActionTypeMap.h"
#include "rules/state/actions/BoardActions.h"
#include "rules/state/actions/ObjectifyActions.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/actions/TurnActions.h"
#include "tests/support/Content.h"

namespace quill {
namespace {

// Expects valid JSON with an object at the top; both results are used without a check.
json::object parse(const std::string& text) { return platform::parseJson(text)->get_object(); }

std::string write(const IAction& action) {
    return platform::writeJson(ObjectifyActions::objectify(action));
}

TEST(ActionTypeMap, ReadsBackWhatWasSent) {
    // The result is compared as text, so each message has its keys in the order in which they are
    // written, without spaces. A field added to an action has to be added here at the same place.
    const char* messages[] = {
        R"({"type":"move","unit":"7","owner":"ann","path":[{"x":13,"y":12},{"x":14,"y":12}]})",
        R"({"type":"attack","actor":"7","target":"2","owner":"ann"})",
        R"({"type":"moveAndAttack","actor":"7","target":"2","owner":"ann","path":[]})",
        R"({"type":"upgrade","building":"1","owner":"ann"})",
        (R"({"type":"useSpell","owner":"ann","spell":"heal","target":"2","serverTargetString":"2",)"
         R"("spellData":{},"localOrdinal":-9999999,"subAction":false,"cardId":22})"),
        R"({"type":"healthRegen","owner":"ann"})",
        R"({"type":"dots","owner":"ann"})",
        R"({"type":"castOnExpire","owner":"ann"})",
        R"({"type":"surrender","owner":"ann"})",
        R"({"type":"endTurn","owner":"ann"})",
        R"({"type":"drawSpells","owner":"ann"})",
        R"({"type":"stealthHintAction","owner":"ann"})",
        R"({"type":"captureCollectResources","owner":"ann"})",
    };
    for (const char* message : messages) {
        const json::object data = parse(message);
        const Action action = ActionTypeMap::get(toPlainText(data.at("type")));
        // Stops the test on an unknown type, since the next line would use a null pointer.
        ASSERT_TRUE(action) << message;
        action->load(data);
        EXPECT_EQ(write(*action), message);
    }
    EXPECT_FALSE(ActionTypeMap::get("collect"));
}

TEST(IAction, TakesNothingFromAMessageThatItsSenderMayNotDecide) {
    SpellAction cast;
    // Mixes values of the wrong type with fields that are not taken from a message. An object or a
    // list in place of a text becomes empty text, "22" is read as the number 22, and "yes" counts
    // as true. The type, automatic, multiplier and instantUpdate stay as they were, whatever the
    // message says.
    cast.load(parse(R"({"type": "attack", "owner": {"a": 1}, "spell": ["x"], "cardId": "22",
        "subAction": "yes", "automatic": true, "multiplier": 100, "instantUpdate": true,
        "overrideCardDisplay": "x", "originalTarget": {}, "discard": [1],
        "spellData": {"newUnits": [101, "102"], "usingPoints": [{"x": 14, "y": 11}, 5],
                      "discard": [{"name": "heal", "id": 5}], "more": 1}})"));
    EXPECT_EQ(cast.type(), "useSpell");
    // The joined text is empty only if all three fields are.
    EXPECT_EQ(cast.owner + cast.spell + cast.overrideCardDisplay, "");
    EXPECT_EQ(cast.cardId, 22);
    EXPECT_TRUE(cast.subAction());
    EXPECT_FALSE(cast.automatic() || cast.instantUpdate);
    EXPECT_EQ(cast.multiplier, 0);
    EXPECT_EQ(cast.spellData.newUnits, (std::vector<std::string>{"101", "102"}));
    // The 5 is no point, but it keeps its place in the list as (0, 0).
    EXPECT_EQ(cast.spellData.usingPoints, (TileList{{14, 11}, {0, 0}}));
    EXPECT_FALSE(cast.spellData.newBuildings);
    // Writing leaves out the unknown key "more" and the list that was never given. The unit id 101
    // comes back as text.
    EXPECT_EQ(platform::writeJson(cast.spellData.save()),
              R"({"newUnits":["101","102"],"usingPoints":[{"x":14,"y":11},{"x":0,"y":0}],)"
              R"("discard":[{"id":5,"name":"heal"}]})");
}

TEST(SpellAction, RemembersTheCardAndTheFirstTarget) {
    const auto card = std::make_shared<PlayerSpell>("heal");
    card->id = 22;
    card->ordinal = 3;
    SpellAction cast("ann", "heal", "13,11", card);
    // Changing the target later leaves the text for the server as the constructor received it.
    cast.target = "7";
    EXPECT_EQ(cast.serverTargetString, "13,11");
    // Checks two fields at once: 22 * 10 + 3 = 223.
    EXPECT_EQ(cast.cardId * 10 + cast.localOrdinal, 223);
    EXPECT_EQ(cast.getLocalSpell(), card);
    EXPECT_EQ(cast.getCardNameToDisplay(), "heal");
    EXPECT_EQ(SpellAction("ann", "heal", "13,11").cardId, 0);
}

TEST(MovementAction, KeepsItsPathToItself) {
    MovementAction move("ann", "7", {{13, 12}, {14, 12}});
    // Clears only the returned copy; the destination is still there afterwards.
    move.getPath().clear();
    EXPECT_EQ(move.getDestination(), (Tile{14, 12}));
    // A message without a path empties the old one, so there is no destination left.
    move.load(parse(R"({"unit": "8"})"));
    EXPECT_FALSE(move.getDestination());
}

}  // namespace
}  // namespace quill
