#pragma once

#include <string>
#include <vector>

namespace pack::sound {

/// Root, fifth, octave, third above it, fifth above it, second octave; "D5" has no third.
std::vector<int> tonesOf(const std::string& chord);

/// The chords under a tune, such as "Dm | C F". Those of a bar share it evenly.
class Chords {
public:
    Chords(const std::string& text, double unitsPerBar);

    int bars() const { return static_cast<int>(bars_.size()); }
    const std::string& at(double unit) const;
    /// When the chord that sounds at this unit gives way to another.
    double until(double unit) const;
    /// The next tone of the chord at this unit that lies a third or more below the key.
    int toneUnder(int key, double unit) const;

private:
    double unitsPerBar_;
    std::vector<std::vector<std::string>> bars_;
};

}  // namespace pack::sound
