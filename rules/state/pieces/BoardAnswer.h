#pragma once

#include <cstdint>
#include <memory>

namespace quill {

/// The count of a board's changes. Its pieces share it, and none have it off the board.
using BoardChanges = std::shared_ptr<std::uint64_t>;

/// What was worked out from a board. It is worked out again only after something has changed there,
/// or when another board has taken its place.
template <class Value>
class BoardAnswer {
public:
    /// `others` counts the changes of something else from which the answer follows.
    template <class Find>
    const Value& get(const BoardChanges& board, Find find, std::uint64_t others = 0) const {
        // Both counts only grow, so that their sum changes with each.
        if (!board || board_ != board || changes_ != *board + others) {
            value_ = find();
            board_ = board;
            changes_ = board ? *board + others : 0;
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
