#include "client/views/collection/MyCardsFilterButtons.h"

#include <algorithm>

#include "client/core/collection/DrawCardCollection.h"
#include "client/core/collection/FullCollectionScreenModel.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/collection/NewCardsModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/UserDeck.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/input/ICustomTextInput.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/ui/Popover.h"
#include "client/ui/TextField.h"
#include "client/ui/button/Switch.h"
#include "client/views/popups/DrawNotificationIcon.h"
#include "platform/text/TextInput.h"

namespace quill {

INJECTABLE(MyCardsFilterButtons)

namespace {

constexpr const char* FACTIONS[] = {"vikings", "crusaders", "pirates", "warlocks",
                                    "ninjas",  "druids",    "neutral"};
constexpr platform::Point RIBBON{120, 0};
constexpr double RIBBON_STEP = 66;
constexpr double RIBBON_HEIGHT = 92;
constexpr platform::Point NEWS{26, 48};
constexpr double NEWS_SCALE = 0.75;

constexpr platform::Point SETS{583, 11};
constexpr platform::Point TYPES{665, 11};
constexpr platform::Point COSTS{750, 10};
// Without sets the others take their room.
constexpr double TYPES_ALONE = 615;
constexpr double COSTS_ALONE = 730;
constexpr double REACH = 80;  // to the touch

const SwitchPictures PLAIN{"collectionFilterOff", "collectionFilterOn"};
constexpr double LETTERS = 20;

// What opens: cells in a box below the strip.
constexpr double CELL_X = 86;
constexpr double CELL_Y = 66;
constexpr double BOX_MARGIN = 12;
constexpr double BOX_BORDER = 18;
constexpr double BOX_TOP = 84;

constexpr platform::Point SEARCH{826, 15};
constexpr double SEARCH_SIZE = 26;
constexpr std::int32_t LONGEST_SEARCH = 18;

std::string labelOf(const std::string& cost) {
    return cost == std::to_string(CardFilters::MAX_COST) ? cost + "+" : cost;
}

}  // namespace

void MyCardsFilterButtons::postConstruct() {
    const std::string type = chosen_->getTypeFilter();
    if (type != "units" && type != "spells") chosen_->setTypeFilter({});
    const std::string set = chosen_->getSetFilter();
    if (server_->unlockTaw && (set == "core" || set == "__special")) chosen_->setSetFilter({});
    addFactions();
    addSearch();
    addSets();
    addTypes();
    addCosts();
    updateFactionFilters();
    updateSetFilters();
    showTypes();
    showCosts();
}

// --- Parts

void MyCardsFilterButtons::addFactions() {
    double x = RIBBON.x;
    for (const std::string faction : FACTIONS) {
        if (faction == "druids" && !server_->enableDruids) continue;
        const auto button = addSwitch({"factionFilterOff_" + faction, "factionFilterOn_" + faction},
                                      {}, x, RIBBON.y, {.sound = ClickSounds::NONE},
                                      [this, faction] { tapFaction(faction); });
        button->setHitSize(platform::Point{RIBBON_STEP, RIBBON_HEIGHT});
        button->setName(faction);
        const auto news = add(badges_->build(), x + NEWS.x, NEWS.y);
        news->setScale(NEWS_SCALE);
        ribbons_.push_back({faction, button, news});
        x += RIBBON_STEP;
    }
}

std::vector<std::string> MyCardsFilterButtons::setKeys() const {
    if (server_->setsAreOver) return {"legacy"};
    if (server_->unlockTaw) return {"standard", "__special", "age_of_dragons", "taw", "legacy"};
    return {"core", "__special", "age_of_dragons", "monster_island", "legacy"};
}

void MyCardsFilterButtons::addSets() {
    sets_.get = [this] { return chosen_->getSetFilter(); };
    sets_.set = [this](const std::string& set) { chosen_->setSetFilter(set); };
    sets_.show = [this] { updateSetFilters(); };
    const auto keys = setKeys();
    addFilter(sets_, PLAIN, SETS);
    constexpr double APART = 0.25;  // cells between the old cards and all others
    const double apart = keys.size() > 1 ? APART : 0;
    const double width = CELL_X * (static_cast<double>(keys.size()) + apart) + 2 * BOX_MARGIN;
    sets_.values->addBox("basicBox", 0, 0, width, CELL_Y + 2 * BOX_MARGIN, BOX_BORDER);
    for (std::size_t i = 0; i < keys.size(); ++i) {
        addChoice(sets_, keys[i], {"setFilterOff_" + keys[i], "setFilterOn_" + keys[i]}, {},
                  {static_cast<double>(i) + (keys[i] == "legacy" ? apart : 0), 0});
    }
}

void MyCardsFilterButtons::addTypes() {
    types_.get = [this] { return chosen_->getTypeFilter(); };
    types_.set = [this](const std::string& type) { chosen_->setTypeFilter(type); };
    types_.show = [this] { showTypes(); };
    addFilter(types_, PLAIN, TYPES);
    types_.values->addBox("basicBox", 0, 0, 2 * CELL_X + 2 * BOX_MARGIN, CELL_Y + 2 * BOX_MARGIN,
                          BOX_BORDER);
    addChoice(types_, "spells", PLAIN, localeText("deckEditor.spells"), {0, 0});
    addChoice(types_, "units", PLAIN, localeText("deckEditor.units"), {1, 0});
}

void MyCardsFilterButtons::addCosts() {
    constexpr int COLUMNS = 4;
    costs_.get = [this] {
        const std::int32_t cost = chosen_->getCostFilter();
        return cost == CardFilters::EVERY_COST ? std::string() : std::to_string(cost);
    };
    costs_.set = [this](const std::string& cost) {
        chosen_->setCostFilter(cost.empty() ? CardFilters::EVERY_COST : std::stoi(cost));
    };
    costs_.show = [this] { showCosts(); };
    addFilter(costs_, {"collectionCostFilterOff", "collectionCostFilterOn"}, COSTS);
    costs_.values->addBox("basicBox", 0, 0, COLUMNS * CELL_X + 2 * BOX_MARGIN,
                          2 * CELL_Y + 2 * BOX_MARGIN, BOX_BORDER);
    for (int cost = 0; cost <= CardFilters::MAX_COST; ++cost) {
        const std::string value = std::to_string(cost);
        addChoice(costs_, value, PLAIN, labelOf(value),
                  {static_cast<double>(cost % COLUMNS), static_cast<double>(cost / COLUMNS)});
    }
}

void MyCardsFilterButtons::addFilter(Filter& filter, const SwitchPictures& pictures,
                                     platform::Point place) {
    filter.button =
        addSwitch(pictures, {}, place.x, place.y, {.size = LETTERS, .sound = ClickSounds::NONE},
                  [this, &filter] { tapFilter(filter); });
    filter.button->setHitSize(platform::Point{REACH, REACH});
    filter.values = addPart<Popover>(place.x, BOX_TOP);
}

void MyCardsFilterButtons::addChoice(Filter& filter, const std::string& value,
                                     const SwitchPictures& pictures, std::string label,
                                     platform::Point place) {
    const auto button = filter.values->addSwitch(
        pictures, std::move(label), BOX_MARGIN + 3 + place.x * CELL_X,
        BOX_MARGIN + 3 + place.y * CELL_Y, {.size = LETTERS, .sound = ClickSounds::NONE},
        [this, &filter, value] { tapChoice(filter, value); });
    filter.choices.push_back({value, button});
}

void MyCardsFilterButtons::addSearch() {
    const auto box = addImage("deckEditorTitleBox", SEARCH.x, SEARCH.y);
    addImage("collectionLens", SEARCH.x + 16, SEARCH.y + 13);
    const double x = SEARCH.x + 52, y = SEARCH.y + 12;
    hint_ = addText(localeText("collection.search"), x, y,
                    {.size = SEARCH_SIZE, .color = Letters::BROWN});
    hint_->setAlpha(0.6);
    hint_->setTouchable(false);
    search_ = addTextField(x, y, 230, 34, SEARCH_SIZE);
    search_->answerFor(*box);
    auto& input = search_->input();
    input.setMaxChars(LONGEST_SEARCH);
    input.setRestrict("A-Za-z0-9 '");
    input.setText({});
    input.events().listen(platform::TextInput::KEY_UP, life(), this,
                          &MyCardsFilterButtons::onTyped);
}

// --- What is chosen

void MyCardsFilterButtons::tapFaction(const std::string& faction) {
    const bool isOff = chosen_->getFactionFilter() == faction;
    sound_->playSound(isOff ? ClickSounds::BACK : ClickSounds::CONFIRM);
    chosen_->setFactionFilter(isOff ? "" : faction);
    updateFactionFilters();
    tell(CHANGED);
}

void MyCardsFilterButtons::tapFilter(Filter& filter) {
    if (filter.get().empty()) {
        sound_->playSound(ClickSounds::CONFIRM);
        return filter.values->open();
    }
    sound_->playSound(ClickSounds::BACK);
    filter.set({});
    filter.show();
    tell(CHANGED);
}

void MyCardsFilterButtons::tapChoice(Filter& filter, const std::string& value) {
    const bool isOff = filter.get() == value;
    sound_->playSound(isOff ? ClickSounds::BACK : ClickSounds::CONFIRM);
    filter.set(isOff ? "" : value);
    if (!isOff) filter.values->close(ClickSounds::NONE);
    filter.show();
    tell(CHANGED);
}

bool MyCardsFilterButtons::closeChoices() {
    for (const Filter* filter : {&sets_, &types_, &costs_}) {
        if (!filter->values->isOpen()) continue;
        filter->values->close();
        return true;
    }
    return false;
}

void MyCardsFilterButtons::mark(const Filter& filter) const {
    const std::string chosen = filter.get();
    for (const Choice& choice : filter.choices) choice.button->setOn(choice.value == chosen);
}

bool MyCardsFilterButtons::isAllowed(const std::string& faction) const {
    const auto deck = editor_->current();
    return view_->state() != MyCardsViewStateModel::DECK_EDIT || !deck || faction == "neutral" ||
           deck->hasTeam(faction);
}

void MyCardsFilterButtons::updateFactionFilters() {
    if (!isAllowed(chosen_->getFactionFilter())) chosen_->setFactionFilter({});
    const std::string chosen = chosen_->getFactionFilter();
    for (const Ribbon& ribbon : ribbons_) {
        const bool isShown = isAllowed(ribbon.faction);
        ribbon.button->setVisible(isShown);
        ribbon.button->setOn(ribbon.faction == chosen);
        ribbon.news->setAmount(isShown ? newCards_->getNewCardsForFaction(ribbon.faction) : 0);
    }
}

bool MyCardsFilterButtons::isLegacyHidden() const {
    const auto deck = editor_->current();
    const bool isEdited = view_->state() == MyCardsViewStateModel::DECK_EDIT && deck;
    return !cards_->hasLegacyCards() || (isEdited && deck->isStandardMode);
}

void MyCardsFilterButtons::updateSetFilters() {
    const bool isLegacyHidden = this->isLegacyHidden();
    if (isLegacyHidden && (server_->setsAreOver || chosen_->getSetFilter() == "legacy")) {
        chosen_->setSetFilter({});
    }
    mark(sets_);
    for (const Choice& choice : sets_.choices) {
        if (choice.value == "legacy") choice.button->setVisible(!isLegacyHidden);
    }
    const std::string set = chosen_->getSetFilter();
    const bool isOffered = std::ranges::count(sets_.choices, set, &Choice::value) > 0;
    sets_.button->setPictures(isOffered ? SwitchPictures{"setFilterOn_" + set, "setFilterOn_" + set}
                                        : PLAIN);
    sets_.button->setText(isOffered ? "" : localeText("cardSet.button"));
    // A button that could choose nothing makes room for the others.
    const bool isAlone = isLegacyHidden && server_->setsAreOver;
    sets_.button->setVisible(!isAlone);
    const auto moveTo = [](const Filter& filter, double x) {
        filter.button->setX(x + filter.button->pivotX());
        filter.values->setX(x);
    };
    moveTo(types_, isAlone ? TYPES_ALONE : TYPES.x);
    moveTo(costs_, isAlone ? COSTS_ALONE : COSTS.x);
}

void MyCardsFilterButtons::showTypes() {
    mark(types_);
    const std::string type = chosen_->getTypeFilter();
    types_.button->setOn(!type.empty());
    types_.button->setText(localeText(type.empty() ? "cardType.button" : "deckEditor." + type));
}

void MyCardsFilterButtons::showCosts() {
    mark(costs_);
    const std::string cost = costs_.get();
    costs_.button->setOn(!cost.empty());
    costs_.button->setText(labelOf(cost));
}

// --- Words

std::string MyCardsFilterButtons::searchText() const { return search_->input().text(); }

void MyCardsFilterButtons::showSearch(bool visible) { search_->setVisible(visible); }

void MyCardsFilterButtons::onTyped() {
    hint_->setVisible(searchText().empty());
    tell(TYPED);
}

}  // namespace quill
