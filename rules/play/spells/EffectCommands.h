#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/TextMap.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AttributeProvider;
class ChangeHealth;
class EffectsManager;
class MatchContent;
class MatchModel;

/// Changes a piece's attack and health outright, by as many effects of one point as it takes.
class EffectCommands : public BusListener {
public:
    /// An unknown command does nothing.
    void execute(std::string_view command, const Piece& piece, const std::string& value,
                 std::string_view caster);

private:
    struct Order {
        double value;  // not-a-number when it is none
        std::string_view caster;
    };
    using Command = void (EffectCommands::*)(const Piece& piece, const Order& order);
    static const TextMap<Command>& commands();

    void setMaxHealth(const Piece& piece, const Order& order);
    void setAttack(const Piece& piece, const Order& order);
    void growPerEnemyAura(const Piece& piece, const Order& order);
    void setAttackToHealth(const Piece& piece, const Order& order);
    void flipAttackHealth(const Piece& piece, const Order& order);
    void doubleAttack(const Piece& piece, const Order& order);

    void toAttack(const Piece& piece, double attack);
    void toMaxHealth(const Piece& piece, double health);
    /// Adds as many of one effect as there is too little, or of the other as there is too much.
    void correct(const Piece& piece, double excess, const char* more, const char* less);
    std::int32_t countEnemyAuras(std::string_view caster) const;

    Inject<AttributeProvider> attributes_;
    Inject<ChangeHealth> health_;
    Inject<EffectsManager> manager_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

}  // namespace quill
