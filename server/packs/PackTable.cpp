/*
 * Loads the packs, odds and castle names of one content version, and draws cards by them. The draw
 * picks a category for each card first, then a card from the pool of that category, and books
 * nothing: that is up to the caller.
 */
#include "server/packs/PackTable.h"

#include "platform/data/Random.h"
#include "server/content/CardTable.h"
#include "server/content/Chance.h"
#include "server/content/TableRows.h"

namespace server {

PackTable::PackTable(const json::object& tables) {
    for (const quill::Pack& kind : loadRows<quill::Pack>(tables, "Pack")) kinds_[kind.name] = kind;
    loadOnlyRow(tables, "PackOdds", odds_);
    castles_ = namesWith(tables, "CustomCastle", "isPackReward");
}

const quill::Pack* PackTable::find(std::string_view name) const {
    const auto found = kinds_.find(name);
    return found == kinds_.end() ? nullptr : &found->second;
}

std::vector<std::string> drawCards(const quill::Pack& pack, const PackOdds& odds,
                                   const CardTable& cards, platform::Random& random) {
    const struct {
        const char* category;
        double chance;
        double shines;
    } better[] = {{"legendary", odds.legendary_per_card, odds.shiny_legendary},
                  {"fabled", odds.fabled_per_card, odds.shiny_fabled},
                  {"rare", odds.rare_per_card, odds.shiny_rare}};
    const double anyBetter = odds.legendary_per_card + odds.fabled_per_card + odds.rare_per_card;
    const int others = pack.cards - pack.sure;
    // Sure cards use up part of the better ones to be expected. With 5 cards, 1 sure and odds of
    // 0.3 together, each other card gets (1.5 - 1) / 4 = 0.125. Below zero, the others are all
    // common.
    const double otherBetter = others > 0 ? (pack.cards * anyBetter - pack.sure) / others : 0;
    std::vector<std::string> drawn;
    for (int i = 0; i < pack.cards; ++i) {
        const char* category = "common";
        double shines = odds.shiny_common;
        if (i < pack.sure || random.uniform() < otherBetter) {
            double dice = random.uniform() * anyBetter;
            for (const auto& each : better) {
                category = each.category;
                shines = each.shines;
                // With chances of 0.05, 0.05 and 0.2, a dice of 0.08 falls to 0.03, then to -0.02:
                // fabled. If rounding leaves a rest, the last category stays.
                if ((dice -= each.chance) < 0) break;
            }
        }
        const auto& pool = cards.pool(pack.cardSet, category);
        // The pack then holds fewer cards.
        if (pool.empty()) continue;
        const std::string& card = pool[random.below(pool.size())];
        drawn.push_back(random.uniform() < shines ? shiny(card) : card);
    }
    // The sure cards were drawn first, so their place would give them away.
    shuffle(drawn, random);
    return drawn;
}

}  // namespace server
