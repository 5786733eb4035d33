#pragma once

#include <memory>
#include <string_view>
#include <vector>

namespace quill {

class EffectInstance;
class ICombatObjectInstance;

/// A unit or a building of a match, or none. The rules pass pieces around and know them by
/// identity; who holds one keeps it alive, also after it has left the board.
using Piece = std::shared_ptr<ICombatObjectInstance>;
using Pieces = std::vector<Piece>;
/// The first one with the id; null without one.
Piece findPiece(const Pieces& pieces, std::string_view id);

/// One kind of an effect that lies on a piece; only the piece changes it.
using PieceEffect = std::shared_ptr<const EffectInstance>;
using PieceEffects = std::vector<PieceEffect>;

}  // namespace quill
