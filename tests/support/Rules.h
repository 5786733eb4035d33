/*
 * Supplies the standard content and the standard match, and a screenless match built from them on
 * which tests of rules work. Content is read from the game's folder into one JSON object, or comes
 * from a test's own tables. The constructors hand it to the base class, then start() begins to
 * collect errors, seats Ann and loads the match. After that a test places pieces, gives them
 * effects and runs chains.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <memory>
#include <string>
#include <utility>

#include "base/LoggedError.h"
#include "platform/data/Json.h"
#include "platform/data/Xml.h"
#include "rules/play/HeadlessMatch.h"
#include "rules/play/effects/ChangeCombatObjects.h"
#include "rules/play/effects/UnitFactory.h"
#include "rules/state/content/Content.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchContent.h"
#include "rules/state/match/MatchData.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/BuildingInstance.h"
#include "rules/state/pieces/UnitInstance.h"
#include "tests/support/Folder.h"

namespace test {

// Without QUILL_ROOT in the environment, tests have to run from the root of the project.
inline std::filesystem::path contentFolder() {
    const char* root = std::getenv("QUILL_ROOT");
    return std::filesystem::path(root ? root : ".") / "content";
}

/// The game's own content as one version, like the packing tool makes it.
inline json::object gameContent() {
    json::object version = {{"locale", "__all"}};
    for (const auto& entry : std::filesystem::directory_iterator(contentFolder() / "game")) {
        if (entry.path().extension() != ".json") continue;
        // The name of the file becomes the name of the table: a file Unit.json fills
        // version["Unit"]. The order in which the folder lists its files therefore doesn't matter.
        version[entry.path().stem().string()] = *platform::parseJson(readFile(entry.path()));
    }
    // Replaces whatever a file may have put under this name. The reference stays good because no
    // further table is added to the version below.
    json::array& texts = version["Localization"].emplace_array();
    const auto file = platform::parseXml(readFile(contentFolder() / "game/texts/en-US.xml"));
    for (const auto& text : file->children) {
        texts.push_back({{"key", text.attribute("name")}, {"text", text.text}});
    }
    return version;
}

// The text must hold a JSON object at its top, as nothing here handles another kind.
inline json::object readObject(const std::string& text) {
    return platform::parseJson(text)->get_object();
}

/// The same with further rows, by table.
inline json::object gameContentWith(const json::object& tables) {
    json::object version = gameContent();
    for (const auto& [table, rows] : tables) {
        // The rows go behind those of the game. The table must already be there as an array: an
        // unknown name would be created as null, and as_array() throws on that.
        for (const json::value& row : rows.as_array()) version[table].as_array().push_back(row);
    }
    return version;
}

/// Ann, on side 1, plays Ben. It is her turn, and only the castles stand.
inline json::object matchRecord() {
    return readObject(R"({"_id": "m1", "player1": "ann", "player2": "ben", "version": "1",
        "gameMode": "standard", "gameState": "main", "turn": "ann", "serverId": "game",
        "player1_teams": ["crusaders", "pirates"], "player2_teams": ["pirates"]})");
}
inline json::object matchState() {
    // Agrees with matchRecord() in id, players and turn, so keep the two in step. In each hand
    // idCounter equals the highest card id, 6 for Ann and 4 for Ben; a card added here should keep
    // to that.
    return readObject(
        R"({"_id": "m1", "side1": "ann", "side2": "ben", "turn": "ann", "turnCount": 3,
        "map": "new_grasslands", "player1_color": "blue", "player2_color": "red", "summonId": 100,
        "player1_maxGold": 5, "player2_maxGold": 4,
        "buildings": [
            {"_id": 1, "name": "castle", "owner": "ann", "x": 12, "y": 12, "health": 25},
            {"_id": 2, "name": "castle", "owner": "ben", "x": 20, "y": 12, "health": 25}],
        "resources": [{"owner": "ann", "amount": 5}, {"owner": "ben", "amount": 2}],
        "spellHand": [
            {"owner": "ann", "idCounter": 6, "cardHandWithData": [
                {"id": 6, "name": "archer"}, {"id": 5, "name": "squire"}, {"id": 4, "name": "archer"}]},
            {"owner": "ben", "idCounter": 4, "cardHandWithData": [{"id": 4, "name": "deckhand"}]}],
        "spellList": [{"owner": "ann", "spells": ["squire", "priest"]},
                      {"owner": "ben", "spells": ["magpie"]}]})");
}

/// A match without a screen in which Ann plays Ben: what tests of rules need, quick to build and to
/// compile.
class Rules : public quill::HeadlessMatch {
public:
    using Furnish = std::function<void(quill::Injector&)>;
    /// On the game's own content, or on the given tables. `furnish` may bring a screen.
    Rules() : HeadlessMatch("1", sharedContent()) { start(); }
    explicit Rules(const char* tables, const Furnish& furnish = {})
        : Rules(readObject(tables), furnish) {}
    // The base class gets the content and calls on furnish before start() loads the match.
    explicit Rules(json::object tables, const Furnish& furnish = {})
        : HeadlessMatch("1", makeContent(std::move(tables)), furnish) {
        start();
    }

    quill::Piece unit(const char* name, const char* owner, std::int32_t x, std::int32_t y) {
        return put(get<quill::UnitFactory>().create(name, name, owner, {x, y}));
    }
    quill::Piece building(const char* name, const char* owner, std::int32_t x, std::int32_t y) {
        return put(get<quill::BuildingFactory>().make(name, name, owner, {x, y}));
    }
    // The effect is looked up by name in the content of this match, so a test with its own tables
    // must include it.
    void give(const quill::Piece& piece, const char* effect, std::int32_t stack = 1) {
        piece->addEffect(get<quill::MatchContent>().effect(effect), stack);
    }
    // The piece joins the model before the rules are told of it, the same order as in MatchClient.
    quill::Piece put(const quill::Piece& piece) {
        match().addObject(piece);
        get<quill::ChangeCombatObjects>().addInstance(piece);
        return piece;
    }
    /// Runs a chain to its end.
    void run(quill::Chain<> chain) {
        match().run(std::move(chain));
        // Settles what the chain has set going, so that a test can check the result at once.
        settle();
    }

    // Errors are collected and not thrown, so a test that expects none has to check that this is
    // empty.
    std::vector<std::string> errors;  // that were reported

private:
    static std::shared_ptr<const quill::Content> makeContent(json::object tables) {
        return std::make_shared<quill::Content>(
            std::make_shared<const json::object>(std::move(tables)));
    }
    static const std::shared_ptr<const quill::Content>& sharedContent() {
        // Read from the disk once in a program and then shared by each match on the game's own
        // content. It is const, so one test can't change it for the next.
        static const auto content = makeContent(gameContent());
        return content;
    }
    void start() {
        // Listens before the match is loaded, so that errors from loading are noted too; those
        // from building the base class come too early.
        get<quill::FastEventBus>().listen(
            quill::LOG_ERROR, life_,
            [this](const quill::LoggedError& error) { errors.push_back(error.message); });
        sit("ann");
        load(matchRecord(), matchState());
    }

    // Declared after errors, so it is destroyed before the list that the listener fills.
    platform::Lifetime life_;
};

}  // namespace test
