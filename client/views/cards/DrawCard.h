#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "base/Inject.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class BoneAssetLoader;
class CardDescriptionStrategy;
class CardImageRepository;
class CardSprite;
class CardTypeStrategy;
class CombatObjectModel;
class CurrentPlayer;
class Drawer;
class GetCardInfo;
class ICombatObject;
class IsTutorialStrategy;
class LocalizedCMSText;
class MatchModel;
class ObjectSpriteRepository;
class ServerConfigData;
class SetIconSpriteManager;
class Spell;
class SpellModel;
class StateController;
struct PieceValues;

/// What a place shows of its cards.
struct CardOptions {
    std::string owner;  // whose card it is; empty: the player's here
    Piece instance;     // a piece on the board, whose own numbers the card shows
    std::int32_t quantity = 0;
    bool quantityEvenNone = false;  // "x0" is told too
    bool bigQuantity = false;
    bool hideText = false;
    bool quantAndRarityMode = false;
    bool largeTitleMode = false;
    bool fromHud = false;   // it lies in the hand, where lessons explain it
    bool fromPlay = false;  // it was just played, so a trap of the other player stays face down
    bool baseCard = false;  // with the printed cost, also in a match
};

/// Draws the cards of the content on card sprites, and three faces that are none of them.
class DrawCard {
public:
    // Special names: a trap that lies face down, "__cp_|50" and "__castle_neutral".
    static constexpr std::string_view TRAP = "__trap_card";
    static constexpr std::string_view POINTS = "__cp_";
    static constexpr std::string_view CASTLE = "__castle_";

    /// A name that nobody knows leaves the sprite as it was. Without a version, that of the current
    /// match.
    void update(CardSprite& card, const std::string& name, const HandCard& playerSpell,
                const CardOptions& options, const std::string& version = {}) const;

private:
    void drawSpell(CardSprite& card, const Spell& spell, const CardOptions& options) const;
    void drawHelp(CardSprite& card, const CardOptions& options, bool hasValues) const;
    std::int32_t costOf(const Spell& spell, const CardSprite& card,
                        const CardOptions& options) const;
    PieceValues valuesOf(const ICombatObject& definition, const CardSprite& card,
                         const Piece& piece) const;
    const ICombatObject* pieceOf(const Spell& spell, const std::string& version) const;
    void drawCover(CardSprite& card, const Spell& spell) const;
    void drawClasp(CardSprite& card, const Spell& spell) const;
    void drawPicture(CardSprite& card) const;
    /// Leaves the cover alone. False when that face is drawn already.
    bool drawFace(CardSprite& card, std::string_view cover, const std::string& name) const;
    void drawTrap(CardSprite& card) const;
    void drawPoints(CardSprite& card, const std::string& name) const;
    void drawCastle(CardSprite& card, const std::string& name) const;

    Inject<AttributeProvider> attributes_;
    Inject<BoneAssetLoader> bones_;
    Inject<CardDescriptionStrategy> descriptions_;
    Inject<CardImageRepository> images_;
    Inject<CardTypeStrategy> types_;
    Inject<CombatObjectModel> pieces_;
    Inject<CurrentPlayer> player_;
    Inject<Drawer> drawer_;
    Inject<GetCardInfo> info_;
    Inject<IsTutorialStrategy> tutorial_;
    Inject<LocalizedCMSText> texts_;
    Inject<MatchModel> match_;
    Inject<ObjectSpriteRepository> sprites_;
    Inject<ServerConfigData> server_;
    Inject<SetIconSpriteManager> clasps_;
    Inject<SpellModel> spells_;
    Inject<StateController> states_;
};

}  // namespace quill
