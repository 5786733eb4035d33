#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>

#include "rules/play/triggers/EffectsManager.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "tests/support/Rules.h"

namespace test {

/// A match in which each card that is cast by itself is written down: "ann:card*2>14,12", with its
/// strength and the tile of its target.
class Casts : public testing::Test {
protected:
    explicit Casts(const char* tables) : rules(tables) {
        rules.get<quill::FastEventBus>().listen(
            quill::ActionEvent::DO, life_, [this](const quill::Action& action) {
                const auto& cast = dynamic_cast<const quill::SpellAction&>(*action);
                const quill::Piece target = rules.match().getCombatObject(cast.target);
                log_ += fmt::format("{}:{}*{}", cast.owner, cast.spell, cast.multiplier);
                if (target) log_ += fmt::format(">{},{}", target->x(), target->y());
                log_ += ' ';
                if (const auto& effect = effects[cast.spell]) effect();
            });
    }

    /// What was cast since the last call.
    std::string log() { return std::exchange(log_, {}); }
    std::string run(quill::Chain<> chain) {
        rules.run(std::move(chain));
        return log();
    }
    void lay(const quill::Piece& piece, const char* effect, std::int32_t stack = 1) {
        rules.get<quill::EffectsManager>().add(piece, effect, stack);
    }

    Rules rules;
    /// What a card does besides being written down.
    std::map<std::string, std::function<void()>> effects;

private:
    std::string log_;
    platform::Lifetime life_;
};

}  // namespace test
