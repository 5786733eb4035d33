// Keeps pictures of the screen of a match in each phase, for those who make or change it.

#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <stdexcept>
#include <string_view>

#include "apps/drive/commands/Tree.h"
#include "base/Received.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/emotes/Emotes.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/quests/UserQuest.h"
#include "client/core/replays/Replays.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/display/Texture.h"
#include "rules/play/effects/CombatActionModel.h"
#include "rules/play/show/GameDisplayEvent.h"
#include "rules/play/show/PlayerGameControlsEvent.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/match/ActionQueueEvent.h"
#include "rules/state/match/MapObjectIndex.h"
#include "rules/state/match/ResourceEvent.h"
#include "rules/state/match/ResourceInstance.h"
#include "rules/state/match/TurnEvent.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Board.h"

namespace {

// A test board that is brought into a running match by its constructor and then driven step by
// step. The helpers fall into two kinds: those that act (send, tapOn, press, drag) and those that
// keep a picture. Time passes only where a helper or its caller asks for it with advance or frame,
// so the waits between the steps decide which moment of an animation is caught.
class Screens : public test::Board {
public:
    Screens(std::filesystem::path folder, int width, int height)
        : Board(width, height), folder_(std::move(folder)) {
        // Must come before the first keep, since an ofstream does not create missing folders.
        std::filesystem::create_directories(folder_);
        get<quill::ServerConfigData>().useBlurShrouds = true;
        match().current()->load(record());
        get<quill::User>().setName("Philippa");
        // The functions below find these pieces again by their tiles, such as 15,12 for the knight
        // and 18,10 for the corsair. Whoever moves one here has to change the tiles there too.
        unit("shield_knight", "ann", 15, 12);
        unit("archer", "ann", 14, 13);
        unit("priest", "ann", 12, 14);
        building("guard_tower", "ann", 13, 10);
        unit("captain_honk", "ben", 16, 12);
        unit("snail_corsair", "ben", 18, 10);
        unit("cannoneer", "ben", 18, 11);
        send(quill::StateEvent::SWITCH_STATE, {quill::States::GAME});
        advance(4);
        // Kept before the connections are ended, so whatever ending them changes can show only in
        // later pictures.
        keep("lost-server");
        get<quill::SocketService>().endAllConnections();
        advance(1);
    }

    // type_identity_t keeps the second parameter out of the deduction: Data comes from the event
    // alone. That lets callers pass a braced list, such as {"Out of range", squire}, or leave the
    // data out, which sends a default value.
    template <class Data>
    void send(const quill::Event<Data>& event, std::type_identity_t<Data> data = {}) {
        get<quill::FastEventBus>().send(event, data);
    }
    // Draws anew before the screenshot, so changes made since the last frame are in it, but lets
    // no time pass. The stream is a temporary and closes at the end of its statement, so the file
    // is complete on return. A name used twice overwrites the first picture.
    void keep(const char* name) {
        display.render();
        std::ofstream(folder_ / fmt::format("{}.png", name), std::ios::binary)
            << platform::encodePng(display.screenshot());
    }
    /// By itself until it has said how to go on.
    void showResult(const char* name, wire::MatchRedeemed result,
                    std::optional<quill::ReplayEnd> replay = {}, double seconds = 5.5) {
        const auto data = std::make_shared<quill::DataMap>();
        data->set("result", std::move(result));
        // The key is left out, not set to an empty value, when there is no replay.
        if (replay) data->set("replay", *replay);
        showWindow("EndOfGamePopup", name, data, seconds);
    }
    // Opens the window, waits, keeps the picture and clears up. The last half second gives the
    // window time to go before the next picture.
    void showWindow(const char* window, const char* name, const quill::DataMapPtr& data,
                    double seconds) {
        get<quill::WindowController>().showWindow(window, data);
        advance(seconds);
        keep(name);
        get<quill::WindowController>().hideAll();
        advance(0.5);
    }
    /// Taps what shows or is named so.
    void tapOn(std::string_view label) {
        const auto place = apps::findTouchable(display, label);
        // A label that cannot be found throws, and main does not catch it, so the run stops there
        // instead of keeping pictures of the wrong screen.
        if (!place) throw std::runtime_error(place.error().text);
        auto& stage = application.stage();
        stage.send(platform::StageEvent::POINTER_DOWN, {place->x, place->y, true});
        // A frame between down and up lets the press be handled before the release arrives.
        frame();
        stage.send(platform::StageEvent::POINTER_UP, {place->x, place->y, true});
        frame();
    }

    /// A touch on a tile, or from one to another.
    void touch(quill::Tile tile) { drag(tile, tile); }
    // Sends down, move and up with a frame after each one. With from equal to to, as touch calls
    // it, the move stays on the same point.
    void drag(quill::Tile from, quill::Tile to) {
        press(from);
        const platform::Point end = pointOf(to);
        application.stage().send(platform::StageEvent::POINTER_MOVED, {end.x, end.y, true});
        frame();
        release(to);
    }
    // Leaves the pointer down, so that the caller can let time pass and keep a picture before it
    // calls release.
    void press(quill::Tile tile) {
        const platform::Point place = pointOf(tile);
        application.stage().send(platform::StageEvent::POINTER_DOWN, {place.x, place.y, true});
        frame();
    }
    void release(quill::Tile tile) {
        const platform::Point place = pointOf(tile);
        application.stage().send(platform::StageEvent::POINTER_UP, {place.x, place.y, true});
        frame();
    }

private:
    // Goes from the tile to its point in the world and from there to the screen. It is worked out
    // anew for each event, not stored, so it follows the view if that has shifted in between.
    platform::Point pointOf(quill::Tile tile) {
        return get<quill::WorldDisplay>().getScreenPoint(
            get<quill::GetTileDisplayPoint>().getTileRealPoint(tile));
    }
    static json::object record() {
        json::object record = test::matchRecord();
        record["oppName"] = "Rosamund";
        return record;
    }

    std::filesystem::path folder_;
};

// Plays a short piece of a turn in which each step builds on the last. The knight on 15,12 is
// selected and stays so while 18,10, three columns away, and then its neighbour on 16,12 are
// touched. The waits of three seconds let one action run out before the next begins.
void playOnBoard(Screens& screens) {
    // The top row lies close to the names of the players.
    const auto aim = [&](const quill::Event<quill::Piece>& event) {
        for (const quill::Tile tile : {quill::Tile{18, 10}, {18, 11}, {16, 12}}) {
            screens.send(event, screens.get<quill::MapObjectIndex>().getOccupant(tile.x, tile.y));
        }
    };
    aim(quill::GameDisplayEvent::SHOW_RETICULE);
    screens.advance(0.5);
    screens.keep("targets");
    // Hidden again before the press, to keep the reticules out of the pictures that follow.
    aim(quill::GameDisplayEvent::HIDE_RETICULE);
    screens.press({15, 12});
    screens.advance(0.2);
    screens.keep("pressed");
    screens.release({15, 12});
    screens.advance(0.3);
    screens.keep("selected");
    screens.touch({18, 10});
    screens.advance(0.2);
    screens.keep("too-far");
    screens.touch({16, 12});
    screens.advance(0.4);
    screens.keep("attacks");
    screens.advance(3);
    screens.touch({16, 12});
    screens.advance(0.4);
    screens.keep("threat");
    screens.drag({14, 13}, {15, 13});
    screens.advance(0.3);
    screens.keep("moves");
    screens.advance(3);
    screens.keep("moved");
    screens.get<quill::SendEmote>().execute("greetings");
    screens.get<quill::SendEmote>().execute("__silly");
    screens.get<quill::DisplayEmote>().execute("ben", "taunt", {});
    screens.advance(0.5);
    screens.keep("emotes");
}

/// The card that has set off a trap may still be seen.
void announceTrap(Screens& screens) {
    // Ben needs at least one spell, since his first is taken without asking. The same action is
    // sent to show and to unshow the card.
    const auto cast = std::make_shared<quill::SpellAction>("ben", "deckhand", "14,12",
                                                           screens.match().getSpells("ben")[0]);
    screens.send(quill::ActionEvent::SHOW_CARD, cast);
    screens.advance(0.5);
    // Sent while the card is still up, so that both are in one picture.
    screens.send(quill::CENTER_FLYUP, {"A trap has snapped!"});
    screens.advance(0.5);
    screens.keep("trap");
    screens.send(quill::ActionEvent::UNSHOW_CARD, cast);
    // Two seconds for the card and the words to go before the board is played on.
    screens.advance(2);
}

/// What a finger learns that rests on the board.
void explain(Screens& screens) {
    auto& effects = screens.get<quill::EffectsModel>();
    const auto snail = screens.get<quill::MapObjectIndex>().getOccupant(18, 10);
    // The effects go to the corsair on 18,10, whose tile comes last in the table below, so that
    // its picture has them to show.
    for (const char* name : {"ink_stain", "freeze", "summon_sick_attack"}) {
        snail->addEffect(effects.get(name, screens.match().currentVersion()), 1);
    }
    const struct {
        const char* name;
        quill::Tile tile;
    } rows[] = {
        {"tooltip-unit", {15, 12}},         {"tooltip-card-alone", {16, 12}},
        {"tooltip-castle", {12, 12}},       {"tooltip-deck", {11, 12}},
        {"tooltip-enemy-castle", {20, 12}}, {"tooltip-right", {18, 10}},
    };
    for (const auto& row : rows) {
        screens.press(row.tile);
        // The finger rests for 0.8 seconds. The picture is kept right after it lifts, with no wait
        // between except the frame in release.
        screens.advance(0.8);
        screens.release(row.tile);
        screens.keep(row.name);
        // A touch on a tile where no piece has been placed, and a short wait, clear the board for
        // the next row.
        screens.touch({16, 14});
        screens.advance(0.3);
    }
}

void showOverlays(Screens& screens) {
    screens.send(quill::CENTER_FLYUP, {"Castles crumble!"});
    screens.advance(1);
    screens.keep("announcement");
    screens.advance(1);
    // Gives the first error a piece to belong to; the second error is sent without one.
    const auto squire = screens.unit("squire", "ben", 20, 14);
    screens.send(quill::PlayerGameControlsEvent::ERROR, {"Out of range", squire});
    screens.send(quill::PlayerGameControlsEvent::ERROR, {"Not enough gold"});
    screens.advance(0.5);
    screens.keep("errors");
    screens.advance(2);
    screens.tapOn("Menu");
    screens.advance(0.5);
    screens.keep("menu");
    screens.tapOn("Surrender");
    screens.advance(1);
    screens.keep("surrender");
    // Backs out of the surrender, as passTurns and endMatch still need a running match.
    screens.tapOn("Fight On");
    screens.advance(1);
}

/// The castle falls, and all that can follow.
void endMatch(Screens& screens) {
    // Nobody here can be asked what the match has brought.
    screens.match().current()->isRedeemed = true;
    screens.get<quill::MapObjectIndex>().getOccupant(20, 12)->setHealth(0);
    // Health was set on the piece directly, so an event is sent for the client to take notice.
    screens.send(quill::TurnEvent::NEW_TURN);
    screens.advance(1);
    screens.keep("over");
    const wire::GainedExperience little{12, 7, 10, 100, 7, 22, 100};
    const wire::GainedExperience enough{35, 7, 80, 100, 8, 15, 120};
    screens.showResult("victory",
                       {.victory = true,
                        .expData = enough,
                        .rankedData = wire::RankedResults{.scoreEarned = 12, .winStreak = true}});
    screens.showResult("defeat", {.expData = little});
    screens.showResult("deserted", {.isDeserted = true,
                                    .expData = little,
                                    .rankedData = wire::RankedResults{.scoreEarned = -8}});
    screens.showResult("deserted-early", {.victory = true,
                                          .isDeserted = true,
                                          .expData = {{}},
                                          .rankedData = wire::RankedResults{.scoreEarned = 5}});
    screens.showResult("given-up-early",
                       {.expData = {{}}, .rankedData = wire::RankedResults{.scoreEarned = -15}});
    // Set for a single picture and taken back at once, so that the replay and the level-up are
    // shown without it.
    screens.match().current()->isSealed = true;
    screens.showResult("given-up-tournament", {.expData = {{}}});
    screens.match().current()->isSealed = false;
    screens.showResult("replay", {.victory = true}, quill::ReplayEnd{11, "Rosamund"});
    // The empty braces stand for no replay and are there to reach the last parameter: 2.2 seconds
    // instead of 5.5 catch the popup at an earlier moment.
    screens.showResult("level-up", {.victory = true, .expData = enough}, {}, 2.2);
    screens.showWindow(
        quill::Windows::POINTS_EARNED, "reward",
        quill::DataMap::with("reward", quill::Received(json::object{{"amount", 80}})), 2);
}

// Uses up Ann's turn by writing to the models instead of playing it: her pieces count as moved and
// as having attacked, and her first resource drops to 0. The events afterwards tell the client,
// since the writes themselves send none here.
void passTurns(Screens& screens) {
    for (const auto& piece : screens.match().getCombatObjects()) {
        // Ben's pieces are left as they are.
        if (piece->owner() != "ann") continue;
        screens.get<quill::CombatActionModel>().setMoved(piece->id(), 9);
        screens.get<quill::CombatActionModel>().usedAttack(piece->id(), "");
    }
    screens.match().getResources("ann").front()->amount = 0;
    screens.send(quill::ResourceEvent::UPDATE);
    screens.send(quill::ActionQueueEvent::STATUS_UPDATE);
    screens.advance(1.5);
    screens.keep("nothing-left");
    // The turn is changed before NEW_TURN is sent, so that listeners who ask whose turn it is find
    // Ben.
    screens.match().setCurrentTurn("ben");
    screens.send(quill::TurnEvent::NEW_TURN);
    screens.advance(1);
    screens.keep("enemy-turn");
    // Only the id and the name are given, so the other fields keep their defaults. The picture
    // follows at once, without a wait.
    screens.get<quill::UserFriendsModel>().loadFriendData({{._id = "ben", .name = "Rosamund"}});
    screens.keep("enemy-away");
    screens.send(quill::QuestEvent::PROGRESS, {"everybody_honk", 12, 3});
    screens.advance(2);
    screens.keep("quest");
}

// The order matters. explain and playOnBoard need the pieces on their first tiles, and playOnBoard
// drags one away; passTurns hands the turn to Ben; endMatch brings down a castle.
void takePictures(Screens& screens) {
    // What is owed to the player stands beside the coin.
    screens.match().getResources("ann").front()->treasure = 1;
    screens.match().getResources("ben").front()->treasure = 2;
    screens.match().getResources("ben").front()->amount = 6;
    // The amounts above were written straight into the model, so this event has to follow for the
    // display to show them.
    screens.send(quill::ResourceEvent::UPDATE);
    screens.advance(0.1);
    screens.keep("own-turn");
    explain(screens);
    announceTrap(screens);
    playOnBoard(screens);
    showOverlays(screens);
    passTurns(screens);
    endMatch(screens);
}

}  // namespace

int main(int count, char** arguments) {
    // The count is tested first, so arguments[1] is read only when it exists. A first argument
    // such as "--help" gets the usage line too and is not taken for a folder.
    if ((count != 2 && count != 4) || arguments[1][0] == '-') {
        fmt::print(stderr, "match-screens FOLDER [WIDTH HEIGHT]\n");
        return 2;
    }
    // Without a size the screen is 1136 by 640. A size that is not a number makes stoi throw.
    Screens screens(arguments[1], count == 4 ? std::stoi(arguments[2]) : 1136,
                    count == 4 ? std::stoi(arguments[3]) : 640);
    takePictures(screens);
}
