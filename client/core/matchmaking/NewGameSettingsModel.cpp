#include "client/core/matchmaking/NewGameSettingsModel.h"

#include "client/core/account/User.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(NewGameSettingsModel)

namespace {

constexpr const char* VALUE = "value";

}  // namespace

std::string NewGameSettingsModel::keyOf(const Setting& setting) {
    return setting.before + user_->userId() + setting.after;
}

std::string NewGameSettingsModel::get(const Setting& setting) {
    const std::string key = keyOf(setting);
    if (const auto found = set_.find(key); found != set_.end()) return found->second;
    const std::string stored = storage_->getAsString(key, VALUE);
    if (!stored.empty()) return stored;
    return setting.isEmptyMissing || !storage_->has(key, VALUE) ? setting.otherwise : stored;
}

void NewGameSettingsModel::set(const Setting& setting, const std::string& value) {
    const std::string key = keyOf(setting);
    set_[key] = value;
    storage_->setData(key, VALUE, json::value(value));
}

void NewGameSettingsModel::setAnew(const Setting& setting, const std::string& value) {
    const auto found = set_.find(keyOf(setting));
    if (found == set_.end() || found->second != value) set(setting, value);
}

}  // namespace quill
