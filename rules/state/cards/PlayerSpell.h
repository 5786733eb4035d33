#pragma once

#include <memory>

#include "base/OrderedMap.h"
#include "base/ServerLoaded.h"

namespace quill {

/// A card in a hand. Cards are shared and known by identity.
class PlayerSpell : public ServerLoaded {
public:
    /// What other cards did to this one, by name: numbers, flags as 1, and texts.
    using Mods = OrderedMap<std::string>;

    explicit PlayerSpell(std::string cardName = {}) : name(std::move(cardName)) {}

    void load(const json::object& data) override;
    json::object save() const override;

    /// 0 without such a mod; not-a-number for a text.
    double mod(std::string_view key) const;
    bool hasMod(std::string_view key) const;
    void setMod(std::string_view key, double value);

    std::int32_t id = 0;  // unique in the hand
    std::string name;
    std::int32_t ordinal = 0;  // the later a card came, the higher
    bool isReplaced = false;   // came in exchange for one of the starting hand
    Mods mods;

protected:
    void fields(Fields& field) override;
};

using HandCard = std::shared_ptr<PlayerSpell>;

}  // namespace quill
