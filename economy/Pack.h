#pragma once

#include "base/Listed.h"

namespace quill {

/// A kind of pack: one row of the content table "Pack".
class Pack : public Listed<Pack> {
public:
    std::string name;
    std::string graphic;  // the path of its picture, without ".png"
    std::int32_t cards = 0;
    std::int32_t sure = 0;  // so many of them are rare or better
    std::string cardSet;    // all sets without one
};
BOOST_DESCRIBE_STRUCT(Pack, (), (name, graphic, cards, sure, cardSet))

/// How likely the better cards are, between 0 and 1.
class PackChances : public Listed<PackChances> {
public:
    double legendary_per_card = 0;
    double fabled_per_card = 0;
    double rare_per_card = 0;
    // That such a card shines.
    double shiny_common = 0;
    double shiny_rare = 0;
    double shiny_fabled = 0;
    double shiny_legendary = 0;
};
BOOST_DESCRIBE_STRUCT(PackChances, (),
                      (legendary_per_card, fabled_per_card, rare_per_card, shiny_common, shiny_rare,
                       shiny_fabled, shiny_legendary))

/// What is in a pack, as players are told.
class PackInfo : public Listed<PackInfo, PackChances> {
public:
    std::int32_t count = 0;  // cards in a pack
};
BOOST_DESCRIBE_STRUCT(PackInfo, (), (count))

}  // namespace quill
