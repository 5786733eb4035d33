#pragma once

#include <string_view>

#include "base/Chain.h"
#include "rules/state/map/Tile.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// Moves the figures of the pieces. The rules have moved the pieces themselves, or do so when a
/// step is over. Without a screen there are no figures.
class FigureMotion {
public:
    virtual ~FigureMotion() = default;

    virtual bool hasFigure(const Piece& /*piece*/) const { return false; }
    virtual void beginWalk(const Piece& /*piece*/) {}
    virtual void endWalk(const Piece& /*piece*/) {}
    /// One tile on, at an even pace, with a footstep to be heard.
    virtual void step(const Piece& piece, Tile to, double seconds, Done done);
    /// From wherever the figure is, quickly at first.
    virtual void slide(const Piece& piece, Tile to, Done done);
    /// Lets the figure look where its piece looks.
    virtual void turn(const Piece& /*piece*/) {}
    /// Lets the figure of a selected piece stand out, or no longer.
    virtual void showSelected(const Piece& /*piece*/, bool /*isSelected*/) {}
    virtual void remakeForNewOwner(const Piece& piece, Done done);
    /// Loads how such a piece of the owner looks, before it appears.
    virtual void preload(std::string_view name, std::string_view owner, Done done);
    // How it comes and goes, if not as usual.
    virtual void fadeIn(const Piece& /*piece*/) {}
    virtual void fadeOut(const Piece& /*piece*/) {}
};

}  // namespace quill
