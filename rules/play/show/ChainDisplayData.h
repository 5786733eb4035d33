#pragma once

#include <cstdint>
#include <vector>

#include "rules/state/pieces/Piece.h"

namespace quill {

/// Whom a chain hits, in its order.
class ChainDisplayData {
public:
    struct Link {
        Piece instance;
        std::int32_t sequenceOrdinal;  // 0 for the first target, 1 for those beside it, and so on
    };

    /// A piece that the chain has hit already isn't hit again.
    void addInstance(const Piece& piece, std::int32_t sequenceOrdinal) {
        for (const Link& link : links_) {
            if (link.instance == piece) return;
        }
        links_.push_back({piece, sequenceOrdinal});
    }
    const std::vector<Link>& getList() const { return links_; }
    Pieces getInstanceList() const {
        Pieces pieces;
        for (const Link& link : links_) pieces.push_back(link.instance);
        return pieces;
    }

private:
    std::vector<Link> links_;
};

}  // namespace quill
