#pragma once

#include <string>

#include "core/game/gameplay/actions/SpellAction.h"
#include "core/game/gameplay/resource/PlayerResourceModel.h"
#include "core/game/gameplay/spells/PlayerSpells.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"

namespace test {

/// A match in which cards are played by the road that all cards take.
class Casting : public Rules {
public:
    Casting() : Casting("{}") {}
    /// With further rows of content.
    explicit Casting(const char* tables, const std::function<void(client::Injector&)>& furnish = {})
        : Rules(gameContentWith(readObject(tables)), furnish) {}

    client::PlayerSpells& hand(const std::string& player) {
        return *match().getPlayerSpells(player);
    }
    /// Its names, the newest card first.
    std::string cards(const std::string& player) {
        std::string names;
        for (const auto& card : hand(player).getList()) {
            names += (names.empty() ? "" : " ") + card->name;
        }
        return names;
    }
    std::int32_t gold(const std::string& player) {
        return get<client::PlayerResourceModel>().getGold(player);
    }

    /// Puts the card into the hand and plays it.
    std::shared_ptr<client::SpellAction> play(const std::string& player, const std::string& card,
                                              const std::string& target = "16.5,12.5") {
        const auto held = match().addSpell(player, card);
        return cast(std::make_shared<client::SpellAction>(player, card, target, held));
    }
    std::shared_ptr<client::SpellAction> cast(std::shared_ptr<client::SpellAction> action) {
        send(client::ActionEvent::DO, action);
        settle();
        return action;
    }

    Ends ends{*this};
};

}  // namespace test
