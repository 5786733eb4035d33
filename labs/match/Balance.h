#pragma once

namespace lab {

/// Lets the computer play each ready-made deck against each other one, so many matches a pair, and
/// prints how often decks, cards and the first turn win.
int measureBalance(int matches);

}  // namespace lab
