#pragma once

/// Lets so many matches be played at once, with about an action a second in each, and prints how
/// long it takes until the other player hears of an action.
void playMatches(int matches, double seconds);
