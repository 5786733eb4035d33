/*
 * Holds the game settings by content version and reads single ones as a flag, a whole number or a
 * list of names. loadData puts one merged object for a version into versions_, and the typed
 * getters all go through value, which runs verify for a version that isn't there yet.
 */
#include "core/game/config/GameConfig.h"

#include "core/cms/Content.h"
#include "framework/util/ServerLoaded.h"
#include "framework/util/Split.h"
#include "platform/data/Json.h"
#include "platform/data/Numbers.h"

namespace client {

INJECTABLE(GameConfig)

void GameConfig::postConstruct() { listen(CMSVersionEvent::LOADED, &GameConfig::verifyFromEvt); }

bool GameConfig::isVersionLoaded(std::string_view version) const {
    return versions_.find(version) != versions_.end();
}

void GameConfig::loadData(const json::value* rows, const std::string& version) {
    versions_[version] = cms_->content(version).share<json::object>(key(), [&] {
        const auto settings = std::make_shared<json::object>();
        forEachRow(rows, [&](const json::object& row) {
            // Rows merge in order, so a later one wins: {"a": 1} and then {"a": 2} leave a at 2.
            for (const auto& [name, value] : row) (*settings)[name] = value;
        });
        return settings;
    });
}

const json::value& GameConfig::value(std::string_view key, std::string_view version) {
    auto found = versions_.find(version);
    if (found == versions_.end()) {
        verify(version);
        found = versions_.find(version);
    }
    return platform::member(*found->second, key);
}

bool GameConfig::getBoolean(std::string_view key, std::string_view version) {
    const json::value& setting = value(key, version);
    // Of the texts only "1" is on, so "true" reads as false; an object or array counts as on even
    // when it's empty.
    if (const auto* text = setting.if_string()) return *text == "1";
    if (setting.is_structured()) return true;
    return platform::isOn(toReal(setting));
}

std::int32_t GameConfig::getNumber(std::string_view key, std::string_view version) {
    return toWhole(value(key, version));
}

bool GameConfig::buildingEffectAllowed(std::string_view name, std::string_view version) {
    // Without a text under this key nothing is forbidden.
    const auto* forbidden = value("buildingEffectsForbidden", version).if_string();
    return !forbidden || !hasPart(*forbidden, ',', name);
}

}  // namespace client
