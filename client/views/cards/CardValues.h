#pragma once

#include <cstdint>

#include "base/Inject.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class CardSprite;
class CombatObjectModel;
class GetCardInfo;
class ICombatObject;
class IsTutorialStrategy;
class MatchModel;
class ServerConfigData;
class Spell;
class StateController;
struct CardOptions;
struct PieceValues;

/// Writes on cards what they cost and how strong their pieces are, as it is in the match.
class CardValues {
public:
    void draw(CardSprite& card, const Spell& spell, const CardOptions& options) const;

private:
    std::int32_t costOf(const Spell& spell, const CardSprite& card,
                        const CardOptions& options) const;
    PieceValues valuesOf(const ICombatObject& definition, const CardSprite& card,
                         const Piece& piece) const;
    const ICombatObject* pieceOf(const Spell& spell, const std::string& version) const;

    Inject<AttributeProvider> attributes_;
    Inject<CombatObjectModel> pieces_;
    Inject<GetCardInfo> info_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<MatchModel> match_;
    Inject<ServerConfigData> server_;
    Inject<StateController> states_;
};

}  // namespace quill
