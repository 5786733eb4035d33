#include "server/store/PromoCodes.h"

#include <spdlog/spdlog.h>

#include <algorithm>

#include "platform/tween/Clock.h"
#include "server/belongings/Acts.h"
#include "server/rewards/Prizes.h"
#include "server/storage/Database.h"

namespace server {

namespace {

constexpr int MOST_GUESSES = 10;
constexpr double FORGIVEN_AFTER = 600;  // seconds

std::string tidy(std::string code) {
    std::erase(code, ' ');
    for (char& letter : code) {
        if (letter >= 'a' && letter <= 'z') letter = char(letter - 'a' + 'A');
    }
    return code;
}

}  // namespace

PromoCodes::PromoCodes(const Machine& machine, const std::filesystem::path& folder,
                       Database& database, Prizes& prizes, Acts& acts)
    : machine_(machine),
      file_(folder, "codes.json", machine.log),
      database_(database),
      prizes_(prizes) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS used_codes (account TEXT NOT NULL, code TEXT NOT NULL, "
        "PRIMARY KEY (account, code)) WITHOUT ROWID");
    readFile();
    acts.add("redeemPromoCode", "redeemPromoCodeResult", this, &PromoCodes::redeem);
}

void PromoCodes::readFile() {
    if (!file_.hasChanged()) return;
    rewards_.clear();
    for (const quill::Received& entry : file_.read()) {
        const std::string code = tidy(entry.text("code"));
        const auto rewards = entry.texts("reward");
        const auto wrong = std::ranges::find_if_not(
            rewards, [this](const std::string& reward) { return prizes_.exists(reward); });
        if (code.empty() || wrong != rewards.end()) {
            machine_.log.error("the code {} is no good: there is no {}", code,
                               wrong == rewards.end() ? "name" : *wrong);
        } else {
            rewards_[code] = rewards;
        }
    }
}

bool PromoCodes::isGuessing(const std::string& account) {
    const double now = machine_.clock.seconds();
    std::erase_if(guesses_,
                  [now](const auto& entry) { return now > entry.second.since + FORGIVEN_AFTER; });
    const auto guesses = guesses_.find(account);
    return guesses != guesses_.end() && guesses->second.wrong >= MOST_GUESSES;
}

json::object PromoCodes::redeem(const Act& act) {
    readFile();
    if (isGuessing(act.account)) throw Refusal("wait");
    const std::string code = tidy(act.message.text("code"));
    const auto found = rewards_.find(code);
    if (found == rewards_.end()) {
        Guesses& guesses = guesses_[act.account];
        guesses.since = machine_.clock.seconds();
        ++guesses.wrong;
        throw Refusal("invalid");
    }
    const int isNew =
        database_.run("INSERT OR IGNORE INTO used_codes VALUES (?, ?)", {act.account, code});
    if (isNew == 0) throw Refusal("alreadyUsed");
    prizes_.give(act.account, found->second, {"code " + code, act.id});
    return {{"code", code}};
}

}  // namespace server
