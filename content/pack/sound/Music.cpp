/*
 * Turns a written score into sound in two stages. readPiece walks through the sections, and for
 * each tune that a section plays, a Line for each Player node turns the tune, or a figure over its
 * chords, into notes with a start in seconds; seat gathers these by instrument and place.
 * piece.seconds is the running clock: the lines of one tune all start from it, and it moves on
 * only when they are done. play then renders the notes with some time to spare and folds the rest
 * into the beginning or cuts it off.
 */
#include "content/pack/sound/Music.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <iterator>
#include <map>
#include <random>
#include <sstream>

#include "content/pack/sound/Chords.h"
#include "content/pack/sound/Tune.h"

namespace pack::sound {

namespace {

/// Letters in the figures of the drums. Capitals are struck harder.
const std::map<char, int> DRUMS = {
    {'d', 47},  // the deep skin of a field drum
    {'s', 38},  // its snare
    {'r', 37},  // its rim
    {'f', 64},  // frame drum: the middle
    {'t', 63},  // frame drum: the edge
    {'c', 62},  // frame drum: a finger
    {'j', 54},  // bells on a hoop
    {'k', 39},  // clapping hands
};

/// Nothing begins before the seam of a loop has passed.
constexpr double LEAD = 0.012;

/// A hand that is never quite on the beat, but always in the same way.
class Hand {
public:
    explicit Hand(unsigned seed) : random_(seed + 1) {}
    // Gives a value between -most and most. The row of values depends on the seed alone, so a
    // score gives the same notes each time, but one more call shifts all later values of the same
    // line.
    double off(double most) { return most * (2.0 * random_() / std::minstd_rand::max() - 1); }

private:
    std::minstd_rand random_;
};

/// What all players of a score read from.
struct Score {
    // Members are set in the order of their declaration, and unit needs bar, which needs root.
    // With units 8 and bar 2, a bar is 8 units of 0.25 s.
    explicit Score(const XmlSource& from)
        : source(from),
          root(from.root("Music")),
          bar(from.number(root, "units")),
          unit(from.number(root, "bar") / bar),
          mode{root.attribute("flats").value(), root.attribute("sharps").value()} {
        if (bar <= 0 || unit <= 0) source.fail(root, "a bar lasts some time");
    }

    pugi::xml_node tuneNode(pugi::xml_node user, const std::string& name) const {
        const auto found = root.find_child_by_attribute("Tune", "name", name.c_str());
        if (!found) source.fail(user, "there is no tune \"" + name + '"');
        return found;
    }
    Tune tune(pugi::xml_node user, const std::string& name) const {
        const auto node = tuneNode(user, name);
        return told(node, [&] { return readTune(node.text().get(), mode, bar); });
    }
    Chords chords(pugi::xml_node user, const std::string& name) const {
        const auto node = tuneNode(user, name);
        return told(node, [&] { return Chords(node.attribute("chords").value(), bar); });
    }
    /// Adds to a fault where it stands.
    template <typename Read>
    auto told(pugi::xml_node node, Read read) const -> decltype(read()) {
        // A SourceError goes on as it is, so that nested calls don't put a second place on it;
        // another exception becomes a fault at this node.
        try {
            return read();
        } catch (const SourceError&) {
            throw;
        } catch (const std::exception& fault) {
            source.fail(node, fault.what());
        }
    }

    const XmlSource& source;
    pugi::xml_node root;
    double bar;   // units
    double unit;  // seconds
    Mode mode;
};

/// One player's line for one tune of a section.
class Line {
public:
    // A Player's own "tune" attribute goes before the tune that the section names, but the
    // section's tune alone says how far the piece moves on.
    Line(const Score& score, pugi::xml_node node, const std::string& tune, double begin,
         unsigned seed)
        : score_(score),
          node_(node),
          tune_(node.attribute("tune").as_string(tune.c_str())),
          begin_(begin),
          hand_(seed) {}

    Player play() {
        player_.instrument = findInstrument(score_.source.text(node_, "is"));
        if (!player_.instrument) score_.source.fail(node_, "nobody plays this instrument");
        const bool isFigure = !node_.attribute("figure").empty();
        player_.pan = number("pan", 0);
        // Who plays the chords steps back behind the tune.
        player_.volume = number("volume", 0) - (isFigure && !player_.instrument->isDrum() ? 6 : 0);
        isFigure ? playFigure() : playTune();
        return player_;
    }

private:
    double number(const char* name, double otherwise) const {
        return score_.source.number(node_, name, otherwise);
    }

    // Every note comes through here, so the reach is checked on the final key, after octave, mode
    // and chord have had their say.
    void add(double start, double length, int key, double force) {
        if (!player_.instrument->reaches(key))
            score_.source.fail(node_, fmt::format("key {} is out of this player's reach", key));
        player_.notes.push_back({start, length, key, force});
    }

    void playTune() {
        // Steps count white keys, so an octave is 7 of them here, while playStep moves finished
        // keys by 12.
        const int shift = 7 * static_cast<int>(number("octave", 0));
        const double force = number("force", 0.62);
        const bool isUnder = node_.attribute("under").as_bool();
        const Chords chords = score_.chords(node_, tune_);
        for (const Written& note : score_.tune(node_, tune_).notes) {
            int key = score_.mode.keyOf(note.step + shift, note.sharpened);
            if (isUnder) key = chords.toneUnder(key, note.begin);
            // begin_ is at least LEAD, so a note that comes 6 ms early still starts no sooner than
            // 0.006 s, after the 0.004 s over which closeSeam raises the start of a loop.
            const double start = begin_ + note.begin * score_.unit + hand_.off(0.006);
            const double strength = force + (note.first ? 0.1 : 0) + hand_.off(0.04);
            // Winds and bows take a breath; strings ring into the next note.
            const double breath = player_.instrument->rings ? 1.1 : 0.93;
            const double length = note.length * score_.unit * breath;
            // The neighbour above comes from the tune's mode and needn't suit a key taken from the
            // chord, so an under line plays the note plainly.
            if (note.trilled && !isUnder)
                trill(start, length, key, score_.mode.keyOf(note.step + shift + 1), strength);
            else
                add(start, length, key, strength);
        }
    }

    // A note of 0.465 s becomes 0.07 s on the key, 0.07 s above it and 0.325 s back on the key,
    // together as long as before.
    void trill(double start, double length, int key, int above, double force) {
        constexpr double QUICK = 0.07;
        add(start, QUICK, key, force);
        add(start + QUICK, QUICK, above, force * 0.85);
        add(start + 2 * QUICK, length - 2 * QUICK, key, force * 0.95);
    }

    /// Each sign of a figure is an even part of a bar: a tone of the chord, a drum, or "." for
    /// none. Signs in brackets sound together.
    std::vector<std::string> readFigure() const {
        // "1(35).6" gives the four steps "1", "35", "." and "6". An opening bracket starts a step
        // at once, and the signs after it are added to that step.
        std::vector<std::string> steps;
        bool together = false;
        for (const char sign : std::string(node_.attribute("figure").value())) {
            if (sign == '(' || sign == ')') {
                together = sign == '(';
                if (together) steps.emplace_back();
            } else if (together) {
                steps.back() += sign;
            } else if (sign != ' ') {
                steps.emplace_back(1, sign);
            }
        }
        return steps;
    }

    void playFigure() {
        const Chords chords = score_.chords(node_, tune_);
        const std::vector<std::string> steps = readFigure();
        const double stepLength = score_.bar / static_cast<double>(steps.size());
        for (int bar = 0; bar < chords.bars(); ++bar) {
            for (std::size_t step = 0; step < steps.size(); ++step) {
                if (steps[step] == ".") continue;
                // A tone lasts through the dots after it, but not over the end of the bar: with 8
                // units in a bar, "1..5" gives a tone of 6 units and one of 2.
                std::size_t next = step + 1;
                while (next < steps.size() && steps[next] == ".") ++next;
                const double unit = bar * score_.bar + static_cast<double>(step) * stepLength;
                playStep(steps[step], step == 0, unit,
                         static_cast<double>(next - step) * stepLength, chords);
            }
        }
    }

    void playStep(const std::string& signs, bool isFirst, double unit, double lasts,
                  const Chords& chords) {
        // What rings is given at least 0.9 s even on a short step, which is 3.6 units when a unit
        // is 0.25 s; the change of chord still cuts it.
        const bool rings = player_.instrument->rings;
        // A hand damps what rings when the chord changes.
        const double length =
            std::min(chords.until(unit) - unit, rings ? std::max(lasts, 0.9 / score_.unit) : lasts);
        const int octave = 12 * static_cast<int>(number("octave", 0));
        double strum = 0;
        for (const char sign : signs) {
            const double start = begin_ + unit * score_.unit + strum + hand_.off(0.005);
            const double force = number("force", 0.5) + (isFirst ? 0.08 : 0) + hand_.off(0.05);
            if (player_.instrument->isDrum()) {
                const auto drum = DRUMS.find(static_cast<char>(std::tolower(sign)));
                if (drum == DRUMS.end())
                    score_.source.fail(node_, fmt::format("there is no drum \"{}\"", sign));
                add(start, 0.3, drum->second, force + (std::isupper(sign) ? 0.2 : 0));
                continue;
            }
            if (sign < '1' || sign > '6')
                score_.source.fail(node_, fmt::format("a chord has no tone \"{}\"", sign));
            const int key =
                score_.told(node_, [&] { return tonesOf(chords.at(unit)); })[sign - '1'];
            add(start, 0.96 * length * score_.unit, key + octave, force);
            // The tones of a bracket follow each other by 14 ms on what rings, so three of them
            // begin at about 0, 14 and 28 ms.
            strum += rings ? 0.014 : 0;
        }
    }

    const Score& score_;
    pugi::xml_node node_;
    std::string tune_;
    double begin_;  // seconds
    Hand hand_;
    Player player_;
};

/// Adds the notes to those that the same instrument already plays in the same place.
void seat(Player player, std::vector<Player>& players) {
    const auto found = std::find_if(players.begin(), players.end(), [&](const Player& other) {
        return other.instrument == player.instrument && other.pan == player.pan &&
               other.volume == player.volume;
    });
    if (found == players.end())
        players.push_back(std::move(player));
    else
        found->notes.insert(found->notes.end(), player.notes.begin(), player.notes.end());
}

/// What still rings at the end of a loop rings on at its beginning.
void closeLoop(Frames& frames, std::size_t length) {
    // A tail longer than the loop goes round more than once: in a loop of 3 s, what sounds at 6.5
    // s is added at 0.5 s. length must not be 0 when there is a tail.
    for (std::size_t i = length; i < frames.size(); ++i)
        for (int side = 0; side < 2; ++side) frames[i % length][side] += frames[i][side];
    frames.resize(length);
}

}  // namespace

Piece readPiece(const XmlSource& source) {
    const Score score(source);
    Piece piece;
    unsigned seed = 0;
    for (const auto section : score.root.children("Section")) {
        std::istringstream tunes(source.text(section, "plays"));
        for (std::string tune; tunes >> tune;) {
            // Each line gets the next seed, so that players don't all come early or late together;
            // a Player put in before others changes the timing of those after it.
            for (const auto line : section.children("Player"))
                seat(Line(score, line, tune, piece.seconds + LEAD, ++seed).play(), piece.players);
            piece.seconds += score.tune(section, tune).units * score.unit;
        }
    }
    if (piece.players.empty()) source.fail(score.root, "nobody plays");
    piece.seconds += source.number(score.root, "rest", 0) * score.bar * score.unit;
    piece.level = {source.number(score.root, "loudness", -18), true,
                   score.root.attribute("loops").as_bool(true)};
    return piece;
}

Frames play(const Piece& piece) {
    constexpr double TAIL = 4;
    Frames frames = play(piece.players, piece.seconds + TAIL);
    const auto length = static_cast<std::size_t>(std::lround(piece.seconds * RATE));
    if (piece.level.loops) {
        closeLoop(frames, length);
    } else {
        // fadeOut works on the end of the vector, so the cut has to come first.
        frames.resize(length);
        fadeOut(frames, 0.5);
    }
    return frames;
}

}  // namespace pack::sound
