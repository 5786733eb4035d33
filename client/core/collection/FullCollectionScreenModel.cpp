#include "client/core/collection/FullCollectionScreenModel.h"

#include <utility>

#include "base/ServerLoaded.h"
#include "client/core/account/User.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/framework/storage/ILocalStorage.h"

namespace quill {

INJECTABLE(FullCollectionScreenModel)

namespace {

constexpr const char* REPO = "collectionSettings";
constexpr const char* FOILS = "foilsOn";
constexpr const char* FACTION = "filter";
constexpr const char* TYPE = "typeFilter";
constexpr const char* SET = "setFilter";
constexpr const char* COST = "costFilter";

constexpr double WRITE_DELAY = 1;  // seconds

}  // namespace

bool FullCollectionScreenModel::getFoilsOn() { return toFlag(read(FOILS, false)); }
void FullCollectionScreenModel::setFoilsOn(bool isOn) { change(FOILS, isOn); }

std::string FullCollectionScreenModel::getFactionFilter() {
    return toPlainText(read(FACTION, json::value(firstFaction())));
}
void FullCollectionScreenModel::setFactionFilter(const std::string& faction) {
    change(FACTION, textOrNull(faction));
}

std::string FullCollectionScreenModel::getTypeFilter() { return readText(TYPE); }
void FullCollectionScreenModel::setTypeFilter(const std::string& type) {
    change(TYPE, textOrNull(type));
}

std::string FullCollectionScreenModel::getSetFilter() { return readText(SET); }
void FullCollectionScreenModel::setSetFilter(const std::string& set) {
    change(SET, textOrNull(set));
}

std::int32_t FullCollectionScreenModel::getCostFilter() { return toWhole(read(COST, EVERY_COST)); }
void FullCollectionScreenModel::setCostFilter(std::int32_t cost) { change(COST, cost); }

// Whoever has a single faction shall see cards of their own first.
std::string FullCollectionScreenModel::firstFaction() const {
    constexpr const char* USUAL = "vikings";
    return factions_->count() == 0 || factions_->isUnlocked(USUAL) ? USUAL : factions_->first();
}

std::string FullCollectionScreenModel::readText(std::string_view name) {
    return toPlainText(read(name, {}));
}

json::value FullCollectionScreenModel::read(std::string_view name, const json::value& otherwise) {
    const std::string key = user_->userId().append(name);
    const auto known = values_.find(key);
    if (known != values_.end()) return known->second;
    if (!storage_->has(REPO, key)) {
        change(name, otherwise);
        return otherwise;
    }
    return values_[key] = storage_->getData(REPO, key);
}

void FullCollectionScreenModel::change(std::string_view name, json::value value) {
    const std::string key = user_->userId().append(name);
    values_[key] = std::move(value);
    if (name == FOILS) return storage_->setData(REPO, key, values_[key]);
    unwritten_.insert(key);
    restart(WRITE_DELAY, &FullCollectionScreenModel::write);
}

void FullCollectionScreenModel::write() {
    for (const std::string& key : std::exchange(unwritten_, {})) {
        storage_->setData(REPO, key, values_[key]);
    }
}

}  // namespace quill
