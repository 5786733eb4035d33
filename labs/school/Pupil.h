#pragma once

#include "labs/school/School.h"
#include "platform/data/Random.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace test {

/// Plays the lessons with a finger or a mouse.
class Pupil {
public:
    Pupil(School& school, std::uint64_t seed) : school_(school), random_(seed) {}

    /// From the title into a match or to the start screen.
    bool comeIn();
    /// Asks for the lesson, and waits until it is on the screen.
    bool begin(const std::string& scenario);
    bool isPlaying();
    /// On the start screen.
    bool isHome();
    std::int32_t turn();
    /// The id of the match; empty without one.
    std::string match();
    bool hasWon(const std::string& scenario);
    /// What Dame Maud says now, or which windows are open.
    std::string hint();

    /// Does anything, with no plan at all: taps, draws cards and pieces about, ends the turn.
    void fidget();
    /// Plays as somebody does who has understood the game a minute ago, and waits for their turn.
    void play();
    /// Does what a box asks for that lets nothing else happen.
    void obey();
    void giveUp();
    /// Gives up and goes back to the start screen; false when there is no way.
    bool leave();

    /// Seconds in which they read whatever is new, before they do anything.
    double reading = 0;
    /// They know such games: they watch nothing for longer than they must, play their dearest cards
    /// and march straight at the castle.
    bool isExpert = false;

    void tap(platform::Point place);
    void drag(platform::Point from, platform::Point to);
    platform::Point pointOf(quill::Tile tile);

private:
    template <class Class>
    Class& get() {
        return school_.get<Class>();
    }
    template <class Value>
    std::vector<Value> shuffled(std::vector<Value> values) {
        for (std::size_t i = values.size(); i > 1; --i) {
            std::swap(values[i - 1], values[random_.below(i)]);
        }
        return values;
    }
    void read();
    void press(platform::Point place);
    void moveTo(platform::Point place);
    void release(platform::Point place);
    void playCard(platform::Point card, quill::Tile tile);
    void watch(double seconds);
    /// Steps from there to the enemy's castle.
    int way(quill::Tile tile);
    bool isOwn(const quill::Piece& piece);
    platform::Point anywhere();
    quill::Tile anyTile();
    std::optional<platform::Point> anyCard();
    std::optional<platform::Point> endTurnButton();
    void keepCards();
    std::vector<quill::HandCard> cardsByTaste();
    bool playBestCard();
    void useUnit(const quill::Piece& unit);
    void send(quill::Tile from, quill::Tile to);

    School& school_;
    platform::Random random_;
    std::string lastHint_;
};

}  // namespace test
