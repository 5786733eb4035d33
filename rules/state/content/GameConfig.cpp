/*
 * Turns the settings of each content version into a table from column name to a value held as
 * switch, number and text at once. Every question goes through get, which has a version built when
 * it is first asked for and then looks up the key.
 */
#include "rules/state/content/GameConfig.h"

#include "base/ServerLoaded.h"
#include "base/Split.h"
#include "platform/data/Json.h"
#include "platform/data/Numbers.h"
#include "rules/state/content/Content.h"

namespace quill {

INJECTABLE(GameConfig)

void GameConfig::postConstruct() { listen(CMSVersionEvent::LOADED, &GameConfig::verifyFromEvt); }

bool GameConfig::isVersionLoaded(std::string_view version) const {
    return versions_.contains(version);
}

void GameConfig::loadData(const json::value* rows, const std::string& version) {
    versions_[version] = cms_->content(version).share<Settings>(key(), [&] {
        const auto settings = std::make_shared<Settings>();
        forEachRow(rows, [&](const json::object& row) {
            // All rows fill one table, so a column that occurs again in a later row replaces the
            // earlier value.
            for (const auto& [name, value] : row) (*settings)[std::string(name)] = read(value);
        });
        return settings;
    });
}

GameConfig::Setting GameConfig::read(const json::value& value) {
    Setting setting{.number = toWhole(value)};
    if (const auto* text = value.if_string()) {
        setting.text = *text;
        // The text "true" is therefore off, as is an empty one.
        setting.isOn = *text == "1";
    } else {
        setting.isOn = value.is_structured() || platform::isOn(toReal(value));
    }
    return setting;
}

const GameConfig::Setting& GameConfig::get(std::string_view key, std::string_view version) {
    // It outlives the call, so a missing key can be answered by reference too.
    static const Setting NONE;
    const auto* settings = versions_.find(version);
    if (!settings) {
        verify(version);
        // The result is used without a check, so verify must have stored the version by now.
        settings = versions_.find(version);
    }
    const auto setting = (*settings)->find(key);
    return setting == (*settings)->end() ? NONE : setting->second;
}

bool GameConfig::getBoolean(std::string_view key, std::string_view version) {
    return get(key, version).isOn;
}

std::int32_t GameConfig::getNumber(std::string_view key, std::string_view version) {
    return get(key, version).number;
}

bool GameConfig::buildingEffectAllowed(std::string_view name, std::string_view version) {
    return !hasPart(get("buildingEffectsForbidden", version).text, ',', name);
}

}  // namespace quill
