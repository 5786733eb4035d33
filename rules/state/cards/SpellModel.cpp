/*
 * Builds, for each content version, an index of cards and one of their components, and answers
 * look-ups by name and version. A version is built when its load event arrives or at the first
 * look-up, and the result is shared through Content. Components are read first, as cards hold
 * pointers to them; each card is then stored together with its foil twin. Titles are worked out
 * apart, at their first request, and kept per version.
 */
#include "rules/state/cards/SpellModel.h"

#include <fmt/core.h>

#include "base/Debug.h"
#include "platform/data/Json.h"
#include "rules/state/cards/GetCardInfo.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellComponent.h"
#include "rules/state/content/Content.h"
#include "rules/state/outside/GameTexts.h"

namespace quill {

INJECTABLE(SpellModel)

struct SpellModel::Version {
    Cards cards;
    TextMap<std::shared_ptr<const SpellComponent>> components;
};

namespace {

// The raw pointer is owned by the index, so it holds only while the built version is kept.
template <class Value>
const Value* lookUp(const TextMap<std::shared_ptr<const Value>>& index, std::string_view name) {
    const auto found = index.find(name);
    return found == index.end() ? nullptr : found->second.get();
}

// Needs something to display as well as the type: a "unit" card with an empty
// unitOrBuildingDisplay doesn't count.
bool isUnitCard(const Spell& card) {
    return !card.unitOrBuildingDisplay.empty() &&
           (card.spell_type.starts_with("unit") || card.spell_type == "support_unit");
}

}  // namespace

SpellModel::SpellModel() = default;
SpellModel::~SpellModel() = default;

void SpellModel::postConstruct() { listen(CMSVersionEvent::LOADED, &SpellModel::verifyFromEvt); }

bool SpellModel::isVersionLoaded(std::string_view version) const {
    return versions_.contains(version);
}

void SpellModel::loadData(const json::value* rows, const std::string& version) {
    // share() runs read() just for the first asker of this content; later ones get the same
    // object, which is why it is const.
    versions_[version] =
        cms_->content(version).share<Version>(key(), [&] { return read(rows, version); });
}

SpellModel::Labels SpellModel::readTitles(const Cards& cards, std::string_view version) const {
    Labels titles;
    for (const auto& [name, card] : cards) {
        // A twin's shiny_set is the plain name, so card and twin get the same title.
        titles[name] = texts_->getOfContent("spell.title." + card->shiny_set, version);
    }
    return titles;
}

std::shared_ptr<const SpellModel::Version> SpellModel::read(const json::value* rows,
                                                            std::string_view version) const {
    const auto built = std::make_shared<Version>();
    forEachRow(cms_->getTable(version, "SpellComponent"), [&](const json::object& row) {
        auto component = std::make_shared<SpellComponent>();
        component->load(row);
        // Of two rows of one name the later wins.
        built->components[component->name] = component;
    });
    forEachRow(rows, [&](const json::object& row) {
        auto card = std::make_shared<Spell>();
        card->load(row);
        // Has to come before the twin is made, which is cloned from the card as it stands then.
        addComponents(*card, row, *built);
        addWithTwin(card, *built);
    });
    return built;
}

// Keeps the order of the names in the row. Unknown names are traced and left out, and the card
// still loads with the rest.
void SpellModel::addComponents(Spell& card, const json::object& row, const Version& built) const {
    const json::array* names = platform::member(row, "component").if_array();
    if (!names) return;
    for (const json::value& name : *names) {
        const auto found = built.components.find(toPlainText(name));
        if (found != built.components.end()) {
            card.components.push_back(found->second);
        } else {
            debug_->trace(fmt::format("The card {} names the component {}, which doesn't exist",
                                      card.name, toPlainText(name)));
        }
    }
}

void SpellModel::addWithTwin(const std::shared_ptr<Spell>& card, Version& built) {
    // Set before cloning, so that the twin keeps the plain name here while its own name gets the
    // prefix: "wolf" and "__shiny_wolf" both have the shiny_set "wolf".
    card->shiny_set = card->name;
    card->teamString = card->team.empty() ? "neutral" : card->team;
    card->isUnit = isUnitCard(*card);
    const auto twin = card->clone();
    twin->name = std::string(GetCardInfo::SHINY) + card->name;
    for (const auto& each : {card, twin}) {
        built.cards[each->name] = each;
    }
}

// Relies on verify() either storing the version or throwing, as getTable() does for a missing one,
// so the second look-up finds it.
const SpellModel::Version& SpellModel::find(std::string_view version) {
    if (const auto* known = versions_.find(version)) return **known;
    verify(version);
    return **versions_.find(version);
}

const Spell* SpellModel::getSpell(std::string_view name, std::string_view version) {
    return lookUp(find(version).cards, name);
}

const SpellComponent* SpellModel::getSpellComp(std::string_view name, std::string_view version) {
    return lookUp(find(version).components, name);
}

const SpellModel::Cards* SpellModel::fastUncheckedGetIndex(std::string_view version) const {
    const auto* found = versions_.find(version);
    return found ? &(*found)->cards : nullptr;
}

// Null until the version is built. A std::map keeps its nodes in place, so a returned pointer
// still holds when another version's titles are added.
const SpellModel::Labels* SpellModel::fastUncheckedGetLabels(std::string_view version) const {
    const Cards* cards = fastUncheckedGetIndex(version);
    if (!cards) return nullptr;
    const auto found = titles_.find(version);
    if (found != titles_.end()) return &found->second;
    return &(titles_[std::string(version)] = readTitles(*cards, version));
}

}  // namespace quill
