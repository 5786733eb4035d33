/*
 * Remembers the opponents of finished matches in local storage, under a key for each account. No
 * list is kept in memory: add() reads the stored one, changes it and writes it back whole, and
 * getPlayersAsFriends() reads it afresh. add() leaves the list sorted by time, and the reader
 * relies on that order to give the latest first.
 */
#include "client/core/friends/RecentPlayersModel.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "client/core/account/User.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/tween/Clock.h"
#include "rules/play/turns/VictoryEvent.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/match/ReplayStrategy.h"

namespace quill {

INJECTABLE(RecentPlayersModel)

using platform::member;

namespace {

constexpr const char* REPO = "recentPlayers";
constexpr std::size_t MOST = 50;

// Names of places at the board, not of accounts.
bool isNobody(const std::string& id) { return id.empty() || id == "player" || id == "__ai"; }

}  // namespace

void RecentPlayersModel::postConstruct() {
    listen(VictoryEvent::FINALIZED, &RecentPlayersModel::onMatchOver);
}

// The computer may play under a person's name, so that says nothing.
void RecentPlayersModel::onMatchOver() {
    const Match* match = match_->current();
    if (!match || match->isSinglePlayer || replay_->isReplay()) return;
    add(match->getOpponent(user_->userId()), match->oppName());
}

void RecentPlayersModel::add(const std::string& id, const std::string& name) {
    // Friends are kept out only at this moment. Somebody who becomes a friend later stays in the
    // list until it grows too long.
    if (isNobody(id) || friends_->isFriend(id)) return;
    std::vector<Met> players = read();
    const double now = double(clock_->wallTime());
    const auto known = std::ranges::find(players, id, &Met::id);
    if (known == players.end()) {
        players.push_back({id, name, now});
    } else {
        // Meeting somebody again renews their time, so the sort moves their entry forward instead
        // of a second one being added.
        known->time = now;
    }
    std::ranges::stable_sort(players, std::ranges::greater(), &Met::time);
    if (players.size() > MOST) {
        // Friends make room first. With 51 entries of which 3 are friends by now, 48 remain and no
        // stranger is lost; with no friends among them, the cut below drops the oldest.
        std::erase_if(players, [this](const Met& each) { return friends_->isFriend(each.id); });
    }
    if (players.size() > MOST) players.resize(MOST);
    write(players);
}

std::vector<FriendPtr> RecentPlayersModel::getPlayersAsFriends(std::size_t amount) const {
    std::vector<FriendPtr> players;
    for (const Met& each : read()) {
        if (isNobody(each.id)) continue;
        // An amount of 0 means no limit. Skipped entries don't count towards the amount, as they
        // are passed over before this check.
        if (amount > 0 && players.size() == amount) break;
        // These are new records made for the caller, not the shared ones of UserFriendsModel: only
        // id and name are filled in, and online stays false.
        players.push_back(std::make_shared<Friend>());
        players.back()->id = each.id;
        players.back()->name = each.name;
    }
    return players;
}

std::string RecentPlayersModel::key() const { return "user" + user_->userId(); }

std::vector<RecentPlayersModel::Met> RecentPlayersModel::read() const {
    return readList<Met>(storage_->getData(REPO, key()), [](const json::value& player) -> Met {
        return {toPlainText(member(player, "id")), toPlainText(member(player, "name")),
                toReal(member(player, "time"))};
    });
}

void RecentPlayersModel::write(const std::vector<Met>& players) {
    json::array list;
    for (const auto& [id, name, time] : players) {
        // read() looks for these same three names, so they must change together, and lists already
        // on the device still carry the old ones.
        list.push_back(json::object{{"id", id}, {"name", name}, {"time", time}});
    }
    storage_->setData(REPO, key(), std::move(list));
}

}  // namespace quill
