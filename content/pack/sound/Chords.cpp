#include "content/pack/sound/Chords.h"

#include <algorithm>
#include <iterator>
#include <sstream>
#include <stdexcept>

#include "content/pack/sound/Tune.h"

namespace pack::sound {

std::vector<int> tonesOf(const std::string& chord) {
    const std::size_t letter = std::string("CDEFGAB").find(chord.at(0));
    if (letter == std::string::npos) throw std::runtime_error("there is no chord " + chord);
    int root = Mode{}.keyOf(static_cast<int>(letter)) - 12;
    std::string kind = chord.substr(1);
    if (kind.starts_with('b')) --root, kind.erase(0, 1);
    if (root < 50) root += 12;
    const int third = kind == "m" ? 15 : kind == "5" ? 19 : 16;
    return {root, root + 7, root + 12, root + third, root + 19, root + 24};
}

Chords::Chords(const std::string& text, double unitsPerBar) : unitsPerBar_(unitsPerBar) {
    std::istringstream stream(text);
    for (std::string bar; std::getline(stream, bar, '|');) {
        std::istringstream chords(bar);
        bars_.emplace_back(std::istream_iterator<std::string>(chords),
                           std::istream_iterator<std::string>());
        if (bars_.back().empty()) throw std::runtime_error("there is a bar without a chord");
    }
    if (bars_.empty()) throw std::runtime_error("there are no chords");
}

const std::string& Chords::at(double unit) const {
    const double bars = unit / unitsPerBar_ + 1e-6;
    const std::size_t bar = std::min(bars_.size() - 1, static_cast<std::size_t>(bars));
    const double way = std::clamp(bars - static_cast<double>(bar), 0.0, 0.999);
    return bars_[bar][static_cast<std::size_t>(way * static_cast<double>(bars_[bar].size()))];
}

double Chords::until(double unit) const {
    double end = unit;
    while (end < unitsPerBar_ * bars() && at(end) == at(unit)) end += 0.25;
    return end;
}

int Chords::toneUnder(int key, double unit) const {
    int best = 0;
    for (const int tone : tonesOf(at(unit)))
        for (int octave = -36; octave <= 36; octave += 12)
            if (tone + octave <= key - 3) best = std::max(best, tone + octave);
    return best;
}

}  // namespace pack::sound
