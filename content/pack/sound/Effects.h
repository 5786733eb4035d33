#pragma once

#include <vector>

#include "content/pack/Source.h"
#include "content/pack/sound/Master.h"
#include "content/pack/sound/Voice.h"

namespace pack::sound {

/// One of the small sounds that effects are made of: things, or a few notes of an instrument.
struct Part {
    std::vector<Voice> voices;
    Player player;
    double begin = 0;  // seconds into the effect
    double volume = 1;
};

struct Effect {
    std::vector<Part> parts;
    double room = 0;
    Level level;
};

/// Reads a row of the table of effects, with the parts that it names.
Effect readEffect(const XmlSource& source, pugi::xml_node row);

Frames play(const Effect& effect);

}  // namespace pack::sound
