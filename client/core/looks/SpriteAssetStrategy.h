#pragma once

#include <string>
#include <string_view>

#include "base/Inject.h"
#include "client/core/board/BoneSwapList.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class GraphicSourceStrategy;
class MatchModel;
class ObjectSpriteRepository;

/// Which pictures show a piece of the current match: frames of a sheet, or a skeleton.
class SpriteAssetStrategy {
public:
    bool isSheet(const Piece& piece) const { return !getSheet(piece).empty(); }
    /// Empty for a piece that is drawn as a skeleton.
    std::string getSheet(const Piece& piece) const;
    /// Empty for a piece that is drawn from a sheet.
    std::string getBone(const Piece& piece) const;
    /// The frame of the sheet that shows the piece doing something, such as "walk".
    std::string getKey(const Piece& piece, std::string_view action) const;
    BoneSwapList getBoneSwapList(const Piece& piece) const;
    /// Changes whenever the piece's picture does.
    std::string getAssetComparisonRef(const Piece& piece) const;

    // The same for a piece that isn't on the board.
    std::string getSheetForTemplate(std::string_view name, std::string_view color) const;
    std::string getBoneForTemplate(std::string_view name, std::string_view color) const;

    /// The skin of the owner's castle; "neutral" also for a dead one.
    std::string getCastleSuffix(std::string_view owner, const Piece& castle = nullptr) const;

private:
    std::string lookUpName(const Piece& piece) const;

    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<ObjectSpriteRepository> sprites_;
};

}  // namespace quill
