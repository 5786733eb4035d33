#pragma once

#include "base/Listed.h"

namespace quill {

/// A card as players collect it: one row of the content table "Card".
class Card : public Listed<Card> {
public:
    void load(const json::object& row) override;

    /// All times are seconds since 1970; 0 stands for no date.
    bool isReleased(double now) const;
    std::uint32_t getCraftingReleaseTime() const { return craftingReleaseTime_; }

    std::string name;
    std::string spell_name;  // the card in SpellModel
    std::string set;
    std::string setString;  // `set` or "__special"
    bool exclusive = false;
    bool foil_require_base_card = false;
    std::string changedOn;
    std::int32_t shard_sell_price = 0;
    std::int32_t shard_buy_price = 0;
    std::int32_t shard_sell_price_foil = 0;
    std::int32_t shard_buy_price_foil = 0;
    std::string craftingReleaseDate;
    std::string releaseDate;
    bool isHidden = false;

private:
    std::uint32_t releaseTime_ = 0;
    std::uint32_t craftingReleaseTime_ = 0;
};
BOOST_DESCRIBE_STRUCT(Card, (),
                      (name, spell_name, set, exclusive, foil_require_base_card, changedOn,
                       shard_sell_price, shard_buy_price, shard_sell_price_foil,
                       shard_buy_price_foil, craftingReleaseDate, releaseDate, isHidden))

/// A list in which "squire,3" are three squires.
std::vector<std::string> readCards(const std::vector<std::string>& entries);

}  // namespace quill
