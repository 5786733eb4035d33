#pragma once

#include <string>
#include <vector>

namespace pack::sound {

/// One note of a written tune. Steps count the white keys, so that a tune can be moved in its mode.
struct Written {
    int step;       // 0 is middle C, 7 the one above
    int sharpened;  // by how many half steps
    double begin;   // in units
    double length;
    bool trilled;
    bool first;  // in its bar
};

/// The notes that every bar knows without a sign, such as f sharp.
struct Mode {
    std::string flats;
    std::string sharps;

    int keyOf(int step, int sharpened = 0) const;
};

struct Tune {
    std::vector<Written> notes;
    double units = 0;
};

/// Reads notes as the ABC notation writes them (`^c3 d/ (e' | z2)`); `~` is a short trill. Throws a
/// sentence when a bar doesn't last `unitsPerBar`; with 0 there are no bars.
Tune readTune(const std::string& text, const Mode& mode, double unitsPerBar);

}  // namespace pack::sound
