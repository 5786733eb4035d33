/*
 * Keeps a hand card's mods as text, whatever type they had in the JSON, and turns them into
 * numbers when asked. On saving, a text becomes a number again only if that loses nothing.
 */
#include "rules/state/cards/PlayerSpell.h"

#include "platform/data/Json.h"
#include "platform/data/Numbers.h"

namespace quill {

void PlayerSpell::fields(Fields& field) {
    field("id", id);
    field("name", name);
    field("isReplaced", isReplaced);
}

void PlayerSpell::load(const json::object& data) {
    ServerLoaded::load(data);
    // Cleared before the early return, so that data without mods leaves none of the old ones.
    mods.clear();
    const auto* given = platform::member(data, "mods").if_object();
    if (!given) return;
    for (const auto& [key, value] : *given) {
        mods[key] = value.is_bool() ? platform::toText(value.get_bool()) : toPlainText(value);
    }
}

json::object PlayerSpell::save() const {
    json::object data = ServerLoaded::save();
    json::object& written = data["mods"].emplace_object();
    for (const auto& [key, text] : mods) {
        // The text must survive the way there and back: "5" is written as a number, but "05" stays
        // a text, since the number 5 doesn't read back as "05".
        const double number = platform::toNumber(text);
        // JSON has no not-a-number, but its text reads back as one.
        const bool isNumber = number == number && platform::toText(number) == text;
        written[key] = isNumber ? json::value(number) : json::value(text);
    }
    return data;
}

double PlayerSpell::mod(std::string_view key) const {
    const std::string* text = mods.find(key);
    return text ? platform::toNumber(*text) : 0;
}

bool PlayerSpell::hasMod(std::string_view key) const { return platform::isOn(mod(key)); }

void PlayerSpell::setMod(std::string_view key, double value) {
    mods[key] = platform::toText(value);
}

}  // namespace quill
