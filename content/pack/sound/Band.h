#pragma once

#include <array>
#include <string>
#include <vector>

namespace pack::sound {

constexpr int RATE = 44100;
using Frame = std::array<float, 2>;
using Frames = std::vector<Frame>;

/// A sampled instrument, brought to one loudness with all others.
struct Instrument {
    int bank;
    int program;
    int low;  // the lowest and the highest key that sound well
    int high;
    double decibels;     // what makes it as loud as the others
    double room;         // how much of the hall one hears, 0 to 1
    bool rings = false;  // a string or bell sounds on after the finger has left it
    double early = 0;    // seconds that a breath or bow needs until one hears it

    bool isDrum() const { return bank != 0; }
    bool reaches(int key) const { return key >= low && key <= high; }
};

/// None for an unknown name.
const Instrument* findInstrument(const std::string& name);

struct Note {
    double begin;   // seconds
    double length;  // seconds
    int key;        // as in MIDI: 62 is the d above middle c
    double force;   // 0 to 1
};

struct Player {
    const Instrument* instrument = nullptr;
    double pan = 0;     // -1 left, 1 right
    double volume = 0;  // decibels
    std::vector<Note> notes;
};

/// Plays all parts together in one hall.
Frames play(const std::vector<Player>& players, double seconds);

}  // namespace pack::sound
