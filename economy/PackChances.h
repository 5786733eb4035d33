#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// How likely the better cards are, between 0 and 1: as the server draws them, and as players are
/// told.
class PackChances : public ServerLoaded {
public:
    double legendary_per_card = 0;
    double fabled_per_card = 0;
    double rare_per_card = 0;
    // That such a card shines.
    double shiny_common = 0;
    double shiny_rare = 0;
    double shiny_fabled = 0;
    double shiny_legendary = 0;

protected:
    void fields(Fields& field) override;
};

}  // namespace quill
