#pragma once

#include <string>
#include <string_view>

#include "tests/support/Rules.h"

namespace test {

/// The tile of a place in a board that is drawn as text, one line a row, after an empty line.
constexpr quill::Tile tileAt(std::size_t place) {
    return {12 + std::int32_t(place - 1) % 10, 10 + std::int32_t(place - 1) / 10};
}

/// Puts pieces where they are drawn, and returns Ann's unit `@`: `o` friends, `e` enemies, `f`
/// flying and `h` hidden ones.
inline quill::Piece place(Rules& rules, std::string_view board, const char* unit) {
    quill::Piece mover;
    for (std::size_t i = 1; i < board.size(); ++i) {
        const auto [x, y] = tileAt(i);
        if (board[i] == '@') mover = rules.unit(unit, "ann", x, y);
        if (board[i] == 'o') rules.unit("squire", "ann", x, y);
        if (board[i] == 'e') rules.unit("squire", "ben", x, y);
        if (board[i] == 'f') rules.unit("griffon", "ben", x, y);
        if (board[i] == 'h') rules.give(rules.unit("squire", "ben", x, y), "fog");
    }
    return mover;
}

/// The board with a `*` on each tile of which the function says so.
template <class Predicate>
std::string mark(std::string board, Predicate isMarked) {
    for (std::size_t i = 1; i < board.size(); ++i) {
        if (board[i] != '\n' && isMarked(tileAt(i).x, tileAt(i).y)) board[i] = '*';
    }
    return board;
}

}  // namespace test
