#pragma once

#include "rules/state/cards/PlayerSpell.h"

namespace quill {

/// The hand of a player, the newest card first.
class PlayerSpells : public ServerLoaded {
public:
    /// Numbers the cards anew, from the last one.
    void load(const json::object& data) override;
    json::object save() const override;

    /// The same hand with cards of its own.
    std::shared_ptr<PlayerSpells> clone() const;

    const std::vector<HandCard>& getList() const { return cards_; }
    HandCard addCardToHand(std::string_view name, const PlayerSpell::Mods& mods = {});
    void remove(const HandCard& card);
    /// The newest card of that ordinal, else of that name, else none. -1 stands for any ordinal.
    HandCard findByOrdinalOrName(std::int32_t ordinal, std::string_view name) const;
    HandCard findByCardId(std::int32_t id) const;

    std::string owner;
    std::int32_t idCounter = 0;  // the highest id so far
    bool noDraw = false;         // gets no cards when a turn begins

protected:
    void fields(Fields& field) override;

private:
    std::vector<HandCard> cards_;
};

}  // namespace quill
