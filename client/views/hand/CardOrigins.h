#pragma once

#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "client/views/sides/DeckPlaces.h"
#include "rules/state/cards/PlayerSpell.h"

namespace quill {

/// From where cards fly to the hand, until they have been seen to come.
class CardOrigins {
public:
    void set(const HandCard& card, const CardScreenPosition& origin);
    /// Nothing for a card that is simply there.
    std::optional<CardScreenPosition> get(const HandCard& card) const;
    void forget(const HandCard& card);

private:
    std::vector<std::pair<std::weak_ptr<PlayerSpell>, CardScreenPosition>> origins_;
};

}  // namespace quill
