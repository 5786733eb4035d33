#pragma once

#include <string>

#include "rules/play/hand/PlayerResourceModel.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/cards/PlayerSpells.h"
#include "tests/support/Ends.h"
#include "tests/support/Rules.h"

namespace test {

/// A match in which cards are played by the road that all cards take.
class Casting : public Rules {
public:
    Casting() : Casting("{}") {}
    /// With further rows of content.
    explicit Casting(const char* tables, const std::function<void(quill::Injector&)>& furnish = {})
        : Rules(gameContentWith(readObject(tables)), furnish) {}

    quill::PlayerSpells& hand(const std::string& player) {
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
        return get<quill::PlayerResourceModel>().getGold(player);
    }

    /// Puts the card into the hand and plays it.
    std::shared_ptr<quill::SpellAction> play(const std::string& player, const std::string& card,
                                             const std::string& target = "16.5,12.5") {
        const auto held = match().addSpell(player, card);
        return cast(std::make_shared<quill::SpellAction>(player, card, target, held));
    }
    std::shared_ptr<quill::SpellAction> cast(std::shared_ptr<quill::SpellAction> action) {
        send(quill::ActionEvent::DO, action);
        settle();
        return action;
    }

    Ends ends{*this};
};

}  // namespace test
