#include "client/core/crafting/CardAcquisitionInstructions.h"

#include "client/core/cards/CardModel.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/servers/ServerConfigData.h"
#include "economy/Card.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"

namespace quill {

INJECTABLE(CardAcquisitionInstructions)

namespace {

constexpr std::string_view FACTION = "faction";
constexpr std::string_view BOOSTERS = "boosters";

}  // namespace

std::string_view CardAcquisitionInstructions::wayTo(std::string_view name,
                                                    std::string_view version) const {
    const Card* row = rows_->get(name, version);
    const Spell* card = spells_->getSpell(name, version);
    if (!row || !card) return {};
    if (card->category == "tournament") return card->category;
    if (card->category == "starter" && !GetCardInfo::isShinyFromName(name) &&
        row->shard_buy_price == 0) {
        return card->team.empty() ? std::string_view(card->category) : FACTION;
    }
    return BOOSTERS;
}

bool CardAcquisitionInstructions::isCraftable(std::string_view card,
                                              std::string_view version) const {
    return !server_->cleanupOnly && wayTo(card, version) == BOOSTERS;
}

std::string CardAcquisitionInstructions::getText(std::string_view name,
                                                 std::string_view version) const {
    const std::string_view way = wayTo(name, version);
    if (way.empty()) return {};
    const std::string& team = spells_->getSpell(name, version)->team;
    return texts_->getAndParse("findCard." + std::string(way), version,
                               {texts_->getAndParse("team.singular." + team, version)});
}

}  // namespace quill
