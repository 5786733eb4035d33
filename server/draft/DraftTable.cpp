#include "server/draft/DraftTable.h"

#include <algorithm>
#include <numeric>

#include "economy/DeckRules.h"
#include "platform/data/Json.h"
#include "platform/data/Random.h"
#include "server/content/CardTable.h"
#include "server/content/TableRows.h"
#include "server/matches/computer/BoardValue.h"

namespace server {

namespace {

constexpr std::size_t CHOICES = 3;  // a row on the screen

/// The offers follow each other, and begin anew until the deck is complete.
struct Step {
    std::string_view category;
    std::int32_t copies;
};
constexpr Step OF_MANY_FACTIONS[] = {
    {"common", 2}, {"rare", 1},   {"common", 2}, {"common", 2}, {"rare", 1},   {"common", 2},
    {"common", 2}, {"fabled", 1}, {"common", 2}, {"common", 2}, {"rare", 1},   {"common", 2},
    {"fabled", 1}, {"common", 2}, {"common", 2}, {"rare", 1},   {"common", 2}, {"common", 2}};
// Fewer cards that one sees more often.
constexpr Step OF_ONE_FACTION[] = {{"common", 3}, {"common", 3}, {"rare", 2},   {"common", 3},
                                   {"common", 3}, {"fabled", 1}, {"common", 3}, {"rare", 2},
                                   {"common", 3}, {"common", 3}, {"fabled", 1}, {"common", 3}};

template <std::size_t COUNT>
const Step& stepAt(const Step (&steps)[COUNT], std::int32_t cards) {
    std::size_t next = 0;
    for (; cards > 0; ++next) cards -= steps[next % COUNT].copies;
    return steps[next % COUNT];
}

/// Some cards are rarer than they are strong.
std::string categoryOf(const quill::Spell& card) {
    if (card.category == "starter") return "common";
    return card.category == "legendary" ? "fabled" : card.category;
}

/// What the piece that a card brings counts for the computer, or what other cards of its cost do.
double worthOf(const json::object& tables, const quill::Spell& card) {
    constexpr double OF_A_GOLD = 1.6;
    const json::object* row = findRow(tables, "Unit", card.unitOrBuildingDisplay);
    if (!row) row = findRow(tables, "Building", card.unitOrBuildingDisplay);
    if (!row) return 1 + OF_A_GOLD * card.cost;
    const Weights weights;
    const auto value = [row](const char* name) {
        return quill::toReal(platform::member(*row, name));
    };
    return weights.cost * card.cost + weights.damage * value("physical_damage") +
           weights.health * value("health") + weights.range * (value("max_range") - 1) +
           weights.heal * value("heal");
}

}  // namespace

DraftTable::DraftTable(const json::object& tables) {
    readCards(tables);
    teams_ = namesWith(tables, "Team", "active");
    const DeckBook book(tables);
    for (const Deck& deck : book.all()) {
        plans_.emplace_back(deck.cards.begin(), deck.cards.end());
    }
}

void DraftTable::readCards(const json::object& tables) {
    const CardTable table(tables);
    deckSize_ = table.limits().sealedDeckMinSize;
    mostCopies_ = table.limits().individualSpellLimit;
    for (const quill::Received& row : rowsOf(tables, "Card")) {
        const std::string name = row.text("spell_name");
        const quill::Spell* spell = table.spell(name);
        if (!spell || !quill::DeckRules::fits(*spell, table.card(name), {spell->team}, true)) {
            continue;
        }
        cards_[name] = {.name = name,
                        .team = spell->team,
                        .category = categoryOf(*spell),
                        .cost = spell->cost,
                        .isProud = spell->mono_faction,
                        .worth = worthOf(tables, *spell)};
    }
}

std::vector<std::string> DraftTable::offerTeams(const std::vector<std::string>& chosen,
                                                platform::Random& random) const {
    std::vector<std::string> offer;
    std::ranges::copy_if(teams_, std::back_inserter(offer), [&](const std::string& team) {
        return !std::ranges::count(chosen, team);
    });
    while (offer.size() > CHOICES) offer.erase(offer.begin() + random.below(offer.size()));
    return offer;
}

std::vector<const DraftTable::Card*> DraftTable::candidates(const Deck& deck,
                                                            std::string_view category,
                                                            std::int32_t copies) const {
    std::vector<const Card*> found;
    for (const auto& [name, card] : cards_) {
        const bool isAllowed =
            (card.team.empty() || std::ranges::count(deck.teams, card.team)) &&
            !(card.isProud && deck.teams.size() > 1) &&
            std::ranges::count(deck.cards, name) + copies <= std::int64_t(mostCopies_);
        if (isAllowed && (category.empty() || card.category == category)) found.push_back(&card);
    }
    return found;
}

std::vector<double> DraftTable::plansOf(const Deck& deck) const {
    std::vector<double> shares;
    for (const Plan& plan : plans_) {
        const auto common = std::ranges::count_if(
            deck.cards, [&](const std::string& card) { return plan.contains(card); });
        shares.push_back(deck.cards.empty() ? 0 : double(common) / double(deck.cards.size()));
    }
    return shares;
}

Offer DraftTable::offerCards(const Deck& deck, platform::Random& random) const {
    constexpr double KINSHIP = 3;  // by how much it counts
    const auto size = std::int32_t(deck.cards.size());
    if (size >= deckSize_) return {};
    const Step& step =
        deck.teams.size() == 1 ? stepAt(OF_ONE_FACTION, size) : stepAt(OF_MANY_FACTIONS, size);
    Offer offer{.copies = std::min(step.copies, deckSize_ - size)};
    std::vector<const Card*> cards = candidates(deck, step.category, offer.copies);
    if (cards.size() < CHOICES) cards = candidates(deck, {}, offer.copies);
    const std::vector<double> plans = plansOf(deck);
    while (offer.cards.size() < CHOICES && !cards.empty()) {
        std::vector<double> chances;
        for (const Card* card : cards) {
            double chance = 1;
            for (std::size_t i = 0; i < plans_.size(); ++i) {
                if (plans_[i].contains(card->name)) chance += KINSHIP * plans[i];
            }
            chances.push_back(chance);
        }
        double point = random.uniform() * std::accumulate(chances.begin(), chances.end(), 0.0);
        std::size_t drawn = 0;
        while (drawn + 1 < cards.size() && point >= chances[drawn]) point -= chances[drawn++];
        offer.cards.push_back(cards[drawn]->name);
        cards.erase(cards.begin() + std::ptrdiff_t(drawn));
    }
    return offer;
}

const std::string& DraftTable::best(const Offer& offer, const Deck& deck) const {
    // With more than that one sits there with a hand full of heroes, and no gold.
    constexpr double AVERAGE_COST = 4;
    constexpr double TOO_DEAR = 2;  // for each gold
    double cost = 0;
    for (const std::string& card : deck.cards) cost += cards_.at(card).cost;
    const bool isDear = cost > AVERAGE_COST * double(deck.cards.size());
    return *std::ranges::max_element(offer.cards, {}, [&](const std::string& name) {
        const Card& card = cards_.at(name);
        return card.worth - (isDear ? TOO_DEAR * card.cost : 0);
    });
}

void DraftTable::complete(Deck& deck, std::size_t teams, platform::Random& random) const {
    while (deck.teams.size() < std::min(teams, teams_.size())) {
        const auto offer = offerTeams(deck.teams, random);
        deck.teams.push_back(offer[random.below(offer.size())]);
    }
    for (Offer offer = offerCards(deck, random); !offer.cards.empty();
         offer = offerCards(deck, random)) {
        const std::string card = best(offer, deck);
        deck.cards.insert(deck.cards.end(), std::size_t(offer.copies), card);
    }
}

}  // namespace server
