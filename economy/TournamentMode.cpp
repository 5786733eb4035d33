/*
 * Binds the columns of both tournament tables to members, under keys spelt just like them. A
 * reward is a list of texts and isn't taken apart here.
 */
#include "economy/TournamentMode.h"

namespace quill {

void TournamentMode::fields(Fields& field) {
    field("name", name);
    field("deckType", deckType);
    field("gameMode", gameMode);
    field("factionsMode", factionsMode);
    field("cpPrice", cpPrice);
    field("bpPrice", bpPrice);
    field("elimination", elimination);
    field("noFreeEntry", noFreeEntry);
}

void TournamentPrize::fields(Fields& field) {
    field("name", name);
    field("mode", mode);
    field("wins", wins);
    field("reward", reward);
}

}  // namespace quill
