#include "economy/Card.h"

#include "base/Dates.h"

namespace quill {

void Card::fields(Fields& field) {
    field("name", name);
    field("spell_name", spell_name);
    field("set", set);
    field("exclusive", exclusive);
    field("foil_require_base_card", foil_require_base_card);
    field("changedOn", changedOn);
    field("shard_sell_price", shard_sell_price);
    field("shard_buy_price", shard_buy_price);
    field("shard_sell_price_foil", shard_sell_price_foil);
    field("shard_buy_price_foil", shard_buy_price_foil);
    field("craftingReleaseDate", craftingReleaseDate);
    field("releaseDate", releaseDate);
    field("isHidden", isHidden);
}

void Card::load(const json::object& row) {
    ServerLoaded::load(row);
    setString = set.empty() ? "__special" : set;
    craftingReleaseTime_ = readDate(craftingReleaseDate);
    releaseTime_ = readContentDate(releaseDate);
}

bool Card::isReleased(double now) const { return releaseTime_ == 0 || now >= releaseTime_; }

}  // namespace quill
