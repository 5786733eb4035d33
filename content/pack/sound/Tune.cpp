/*
 * Reads a tune from text and turns its notes into keys. TuneReader goes through the text once from
 * left to right and keeps the place, the units passed and where the bar began; a note takes its
 * sign, letter, octave and length in that order. Notes are kept as steps with their distance from
 * the mode, and Mode::keyOf makes keys of them later.
 */
#include "content/pack/sound/Tune.h"

#include <fmt/format.h>

#include <cctype>
#include <cmath>
#include <stdexcept>

namespace pack::sound {

namespace {

const std::string LETTERS = "CDEFGAB";
constexpr int HALF_STEPS[] = {0, 2, 4, 5, 7, 9, 11};

class TuneReader {
public:
    TuneReader(const std::string& text, const Mode& mode, double unitsPerBar)
        : text_(text), mode_(mode), unitsPerBar_(unitsPerBar) {}

    Tune read() {
        while (at_ < text_.size()) {
            if (text_[at_] == '|') closeBar();
            if (text_[at_] == '|' || std::isspace(text_[at_]))
                ++at_;
            else
                takeNote();
        }
        closeBar();
        return std::move(tune_);
    }

private:
    bool take(char sign) { return at_ < text_.size() && text_[at_] == sign ? ++at_, true : false; }

    int takeNumber(int otherwise) {
        if (at_ >= text_.size() || !std::isdigit(text_[at_])) return otherwise;
        int number = 0;
        while (at_ < text_.size() && std::isdigit(text_[at_]))
            number = 10 * number + text_[at_++] - '0';
        return number;
    }

    double takeLength() {
        const int count = takeNumber(1);
        // "c3/2" lasts 1.5 units, "c/" 0.5 and "c3" 3.
        return take('/') ? count / double(takeNumber(2)) : count;
    }

    /// By how many half steps a sign alters a note. Without one the mode says it.
    int takeSign(bool& signedNote) {
        int sharpened = 0;
        for (; at_ < text_.size() && std::string("^_=").find(text_[at_]) != std::string::npos;
             ++at_) {
            sharpened += text_[at_] == '^' ? 1 : text_[at_] == '_' ? -1 : 0;
            // Set for "=" too, which adds nothing but still overrides the mode.
            signedNote = true;
        }
        return sharpened;
    }

    void takeNote() {
        const bool trilled = take('~');
        bool signedNote = false;
        int sharpened = takeSign(signedNote);
        const char letter = at_ < text_.size() ? text_[at_++] : ' ';
        const std::size_t degree = LETTERS.find(static_cast<char>(std::toupper(letter)));
        if (letter != 'z' && degree == std::string::npos)
            throw std::runtime_error(fmt::format("\"{}\" in bar {} is no note", letter, bar_));
        int octave = std::islower(letter) ? 1 : 0;
        for (; at_ < text_.size() && (text_[at_] == '\'' || text_[at_] == ','); ++at_)
            octave += text_[at_] == '\'' ? 1 : -1;
        const double length = takeLength();
        if (letter != 'z') {
            const int step = static_cast<int>(degree) + 7 * octave;
            // keyOf adds the mode again later, so a sign is stored as the distance from the mode.
            // With F sharp in the mode, "=f" is step 10 and stores 77 - 78 = -1, while "^f" stores
            // 0.
            if (signedNote) sharpened += Mode{}.keyOf(step) - mode_.keyOf(step);
            tune_.notes.push_back({step, sharpened, tune_.units, length, trilled, isFirst_});
        }
        // A rest uses up the first place too: in "z c" the c isn't marked as first.
        isFirst_ = false;
        tune_.units += length;
    }

    void closeBar() {
        const double lasted = tune_.units - barBegan_;
        // No time has passed at a leading or doubled bar line, so it doesn't count as a bar.
        if (lasted == 0) return;
        if (unitsPerBar_ > 0 && std::abs(lasted - unitsPerBar_) > 1e-6)
            throw std::runtime_error(
                fmt::format("bar {} lasts {} units, not {}", bar_, lasted, unitsPerBar_));
        barBegan_ = tune_.units;
        isFirst_ = true;
        ++bar_;
    }

    const std::string& text_;
    const Mode& mode_;
    double unitsPerBar_;
    std::size_t at_ = 0;
    Tune tune_;
    int bar_ = 1;
    double barBegan_ = 0;
    bool isFirst_ = true;
};

}  // namespace

int Mode::keyOf(int step, int sharpened) const {
    // Rounds down below middle C too: step -1 gives octave -1 and index 6, so the key is 60 - 12 +
    // 11 = 59. Plain integer division would give index -1.
    const int octave = static_cast<int>(std::floor(step / 7.0));
    const char letter = LETTERS[step - 7 * octave];
    int key = 60 + 12 * octave + HALF_STEPS[step - 7 * octave] + sharpened;
    if (flats.find(letter) != std::string::npos) --key;
    if (sharps.find(letter) != std::string::npos) ++key;
    return key;
}

Tune readTune(const std::string& text, const Mode& mode, double unitsPerBar) {
    return TuneReader(text, mode, unitsPerBar).read();
}

}  // namespace pack::sound
