#include "server/accounts/PlayerSettings.h"

#include "platform/data/Json.h"
#include "platform/data/Numbers.h"
#include "server/api/Api.h"
#include "server/storage/Database.h"
#include "wire/messages/Account.h"
#include "wire/messages/Api.h"

namespace server {

PlayerSettings::PlayerSettings(Api& api, Database& database) : database_(database) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS player_settings (account TEXT PRIMARY KEY REFERENCES accounts, "
        "notifications INTEGER NOT NULL DEFAULT 1, "
        // Whole hours to add to local time to reach UTC.
        "timezone INTEGER NOT NULL DEFAULT 0) WITHOUT ROWID");
    api.add(wire::Api::GET_SETTINGS, Access::PLAYERS, this, &PlayerSettings::getSettings);
    api.add(wire::Api::SET_NOTIFICATIONS, Access::PLAYERS, this, &PlayerSettings::setNotifications);
    api.add(wire::Api::SET_TIMEZONE, Access::PLAYERS, this, &PlayerSettings::setTimezone);
}

void PlayerSettings::getSettings(const Call& call) {
    const auto row = database_.row("SELECT notifications FROM player_settings WHERE account = ?",
                                   {call->account()});
    call->answer(wire::PlayerSettings{!row || row->number(0) != 0});
}

void PlayerSettings::setNotifications(const Call& call) {
    database_.run(
        "INSERT INTO player_settings (account, notifications) VALUES (?, ?) "
        "ON CONFLICT DO UPDATE SET notifications = excluded.notifications",
        {call->account(), platform::isOn(call->number("enabled"))});
    call->answerResult("success");
}

void PlayerSettings::setTimezone(const Call& call) {
    database_.run(
        "INSERT INTO player_settings (account, timezone) VALUES (?, ?) "
        "ON CONFLICT DO UPDATE SET timezone = excluded.timezone",
        {call->account(), platform::toInt32(call->number("timezoneOffset"))});
    call->answerResult("success");
}

}  // namespace server
