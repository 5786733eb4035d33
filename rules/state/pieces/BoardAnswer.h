#pragma once

#include <cstdint>
#include <memory>

namespace quill {

/// Counts what changes on a board. Its pieces share it, and none have it off the board.
struct BoardCounts {
    void move() { ++(areMovesFelt ? pieces : moves); }

    std::uint64_t pieces = 0;  // who stands there, whose they are and what they give to others
    std::uint64_t moves = 0;   // most changes, from which little follows but auras
    /// Somebody gives more than auras to those who stand near.
    bool areMovesFelt = false;
};
using BoardChanges = std::shared_ptr<BoardCounts>;

/// What was worked out from a board, wherever its pieces stand. It is worked out again only after
/// something else has changed there, or when another board has taken its place.
template <class Value>
class BoardAnswer {
public:
    template <class Find>
    const Value& get(const BoardChanges& board, Find find) const {
        if (!board || board_ != board || changes_ != board->pieces) {
            value_ = find();
            board_ = board;
            changes_ = board ? board->pieces : 0;
        }
        return value_;
    }
    void forget() { board_.reset(); }

private:
    mutable BoardChanges board_;  // held, so that no other board can have its address
    mutable std::uint64_t changes_ = 0;
    mutable Value value_{};
};

}  // namespace quill
