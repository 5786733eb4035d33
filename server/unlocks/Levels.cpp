/*
 * Pays accounts for the levels between the one noted in the book and the one that their experience
 * has reached. It runs when a player joins the meta server, before start data is put together, and
 * when other code such as MatchPay calls payUp. The LEVEL amount in the book is the record of what
 * has been paid, so a second call without new experience gives nothing.
 */
#include "server/unlocks/Levels.h"

#include <algorithm>

#include "economy/Card.h"
#include "server/belongings/Book.h"
#include "server/collection/Collection.h"
#include "server/content/Economy.h"
#include "server/content/LevelTable.h"
#include "server/content/Newest.h"
#include "server/content/TableRows.h"
#include "server/prizes/Prizes.h"
#include "server/results/Results.h"
#include "server/sessions/StartData.h"
#include "server/sockets/Sockets.h"
#include "server/storage/Database.h"

namespace server {

namespace {
// Who is owed more gets it with the next match or login. A damaged number must stop nobody else.
constexpr std::int64_t MOST_AT_ONCE = 100;
}  // namespace

Levels::Levels(const Host& host, Prizes& prizes, Sockets& sockets, StartData& startData)
    : host_(host), prizes_(prizes) {
    // Either comes before anything else that players hear of their belongings.
    sockets.whenJoined(META_SERVER, [this](Peer& peer) { payUp(peer.account()); });
    startData.before([this](const std::string& account) { payUp(account); });
    startData.add([this](const std::string& account, wire::StartData& data) {
        // Another contributor may have filled this part already, and a second emplace would wipe
        // it out.
        if (!data.decksAndLevels) data.decksAndLevels.emplace();
        (*data.decksAndLevels)["levels"] = host_.results.levelOf(account);
    });
}

void Levels::payUp(const std::string& account) {
    host_.database.atomically([&] {
        const std::int64_t paid = host_.book.amount(account, Goods::LEVEL);
        // Zero means that the account was never welcomed. The welcome books old experience, so it
        // has to come before the experience is read below.
        if (paid == 0) welcome(account);
        const auto& levels = newest<LevelTable>(host_.versions);
        const Level reached = levels.at(host_.book.amount(account, Goods::EXPERIENCE));
        // The welcome has given level 1, so an account at 0 and one at 1 both go on with level 2,
        // and one at 7 with level 8.
        const auto first = std::max<std::int64_t>(paid, 1) + 1;
        // From level 2 this reaches 101 at most, which makes 100 levels. When nothing new was
        // reached, last is below first and the loop is skipped.
        const auto last = std::min(reached.number, first + MOST_AT_ONCE - 1);
        for (auto level = first; level <= last; ++level) {
            const std::string number = std::to_string(level);
            const Cause cause{"level", number};
            // The level is noted in the same transaction as its rewards, so that the two stay in
            // step.
            host_.book.change(account, {Goods::LEVEL}, cause);
            // Nobody clicks through the gifts of years.
            prizes_.give(account, levels.rewards(level), cause,
                         paid == 0 ? Prizes::Telling::SILENT : Prizes::Telling::SHOWN);
        }
    });
}

void Levels::welcome(const std::string& account) {
    const auto& economy = newest<Economy>(host_.versions);
    const Cause cause{"welcome", "1"};
    host_.book.change(account, {Goods::LEVEL}, cause);
    host_.book.change(account, {Goods::EXPERIENCE, "", host_.results.oldExperienceOf(account)},
                      cause);
    host_.book.change(account, {Goods::DECK_SLOT, "", economy.deckSlots}, cause);
    addCards(host_.book, account, quill::readCards(economy.newPlayerCards), cause);
    prizes_.give(account, economy.newPlayer, cause, Prizes::Telling::SILENT);
}

}  // namespace server
