#include "server/store/PromoCodes.h"

#include <spdlog/spdlog.h>

#include <algorithm>

#include "server/belongings/Acts.h"
#include "server/prizes/Prizes.h"
#include "server/storage/Database.h"

namespace server {

namespace {

// Ten wrong codes are free, then there is one a minute.
constexpr double SECONDS_PER_GUESS = 60;
constexpr double FREE_SECONDS = 9 * SECONDS_PER_GUESS;
// Those at one address have as many as three, whatever accounts they make up.
constexpr double SHARE_OF_A_HOME = 3;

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
      prizes_(prizes),
      guesses_(machine.clock, FREE_SECONDS, SECONDS_PER_GUESS) {
    database_.run(
        "CREATE TABLE IF NOT EXISTS used_codes (account TEXT NOT NULL, code TEXT NOT NULL, "
        "PRIMARY KEY (account, code)) WITHOUT ROWID");
    readFile();
    acts.add(this, &PromoCodes::redeem);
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

wire::PromoCodeRedeemed PromoCodes::redeem(const Act& act, const wire::RedeemPromoCode& wish) {
    readFile();
    if (guesses_.wait(act.account) > 0 || guesses_.wait(act.address) > 0) throw Refusal("wait");
    const std::string code = tidy(wish.code);
    const auto found = rewards_.find(code);
    if (found == rewards_.end()) {
        guesses_.charge(act.account, SECONDS_PER_GUESS);
        guesses_.charge(act.address, SECONDS_PER_GUESS / SHARE_OF_A_HOME);
        throw Refusal("invalid");
    }
    const int isNew =
        database_.run("INSERT OR IGNORE INTO used_codes VALUES (?, ?)", {act.account, code});
    if (isNew == 0) throw Refusal("alreadyUsed");
    prizes_.give(act.account, found->second, {"code " + code, act.id});
    return {.code = code};
}

}  // namespace server
