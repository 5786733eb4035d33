#pragma once

#include "base/ServerLoaded.h"

namespace quill {

/// What is fixed about a piece: one row of the content tables "Unit" or "Building". It never
/// changes after loading; what effects add to it is asked of AttributeProvider.
class ICombatObject : public ServerLoaded {
public:
    void load(const json::object& row) override;

    bool hasSpecial(std::string_view special) const;
    /// The value of the first special of the name, as a number; 0 when there is none.
    double specialValue(std::string_view special) const;
    const std::string& specialValueAsString(std::string_view special) const;
    /// The value of the special at this place of getSpecials(), which may hold a name several
    /// times.
    const std::string& specialValueByIndexAsString(std::size_t index) const;
    const std::vector<std::string>& getSpecials() const { return specials_; }
    /// The values of all specials of the name.
    std::vector<std::string> specialValues(std::string_view special) const;
    /// The effects that the living piece gives its owner.
    const std::vector<std::string>& getPlayerEffects() const { return playerEffects_; }

    std::string name;
    std::string spell_display;  // the card that shows the piece
    std::int32_t health = 0;
    std::int32_t physical_damage = 0;
    std::int32_t magic_damage = 0;
    std::int32_t armor = 0;
    std::int32_t armorV2 = 0;  // points, used up by damage
    std::int32_t resist = 0;
    std::int32_t heal = 0;
    std::int32_t action_count = 0;
    std::int32_t movement_count = 0;
    std::int32_t max_range = 0;
    std::int32_t min_range = 0;
    bool support_cast = false;
    bool first_strike = false;
    bool block = false;
    bool lifesteal = false;
    bool main_base = false;
    // Names of cards that the piece casts.
    std::string combo;
    std::string comboTarget;
    std::string victory_rush;
    std::string aura;
    std::string last_will_proc;
    std::vector<std::string> castOnSummons;
    std::vector<std::string> initiatives;
    std::vector<std::string> last_wills;
    // Effects for other pieces. The lists belong together by place; all but the first may be
    // shorter.
    std::vector<std::string> bonuses;
    std::vector<std::string> bonusCreatureTypes;
    std::vector<std::string> bonusConditions;
    std::vector<std::string> bonusExtenders;
    std::string synergy_bonus_type;
    std::string synergy_bonus_effect;
    // How it looks.
    std::string graphicOverride;
    std::int32_t graphic_shadow_x = 0;
    double spriteScale = 1;
    double spriteScaleOffset = 0;
    double spriteScaleShadowOffset = 0;

protected:
    void fields(Fields& field) override;

private:
    std::string synergyBonus_;
    std::vector<std::string> specials_;
    std::vector<std::string> specialValues_;
    std::vector<std::string> playerEffects_;
};

}  // namespace quill
