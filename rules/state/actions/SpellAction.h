#pragma once

#include <memory>

#include "rules/state/actions/IAction.h"
#include "rules/state/actions/SpellData.h"
#include "rules/state/cards/PlayerSpell.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

/// A card that is played, or that something on the board casts.
class SpellAction : public IAction {
public:
    /// The target is a tile "13,11", a piece's id, or for a card without one the board's centre,
    /// "16.5,12.5".
    explicit SpellAction(std::string player = {}, std::string card = {}, std::string aim = {},
                         const HandCard& handCard = {});

    std::string_view type() const override { return "useSpell"; }
    bool automatic() const override { return isAutomatic; }
    bool subAction() const override { return isSubAction; }
    void load(const json::object& data) override;

    const HandCard& getLocalSpell() const { return localSpell_; }
    void setLocalSpell(const HandCard& card) { localSpell_ = card; }
    const std::string& getCardNameToDisplay() const {
        return overrideCardDisplay.empty() ? spell : overrideCardDisplay;
    }

    std::string spell;               // the card's name
    std::int32_t cardId = 0;         // 0: it comes from no hand
    std::string target;              // may change while the card is cast
    std::string serverTargetString;  // the target as it was chosen, for the server
    std::int32_t localOrdinal = 0;
    SpellData spellData;
    bool isSubAction = false;

    // Only for this client.
    bool isAutomatic = false;
    bool instantUpdate = false;       // its results show without waiting for animations
    std::int32_t multiplier = 0;      // how strong; 0: as it is
    std::string overrideCardDisplay;  // the card to show in its place
    Piece originalTarget;             // may have left the board
    Piece originalSource;             // whose effect cast it
    std::vector<std::string> previousCompTargets;  // ids of pieces that it has already hit
    // The next entries of `spellData` to be taken: by new units, by buildings that are planned, and
    // by those that are built.
    std::size_t nextUnit = 0;
    std::size_t nextPlan = 0;
    std::size_t nextBuilding = 0;

protected:
    void fields(Fields& field) override;

private:
    HandCard localSpell_;
};

}  // namespace quill
