#include <map>
#include <set>
#include <string>

#include "base/BusListener.h"
#include "base/Received.h"
#include "client/controller/CallbackAfterLoads.h"
#include "client/controller/WindowController.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/match/PopupSequenceController.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/rewards/RewardEvent.h"
#include "client/framework/identity/UserEvent.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Rewards.h"

namespace quill {

/// Takes over what a ranked match has changed, for the player and for the deck, and shows a new
/// rank. The server tells it with the match's result, and by itself until it was seen.
class RankedResultsReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onMessage(const platform::Message& message);
    void onResult(const wire::RankedResults& result);
    void take(const Received& news);
    void showRank(const Received& result);
    void open(const std::string& matchId);
    void forget();

    Inject<CallbackAfterLoads> loads_;
    Inject<PopupSequenceController> popups_;
    Inject<SocketService> socket_;
    Inject<UserDecksModel> decks_;
    Inject<UserRankLoader> rank_;
    Inject<WindowController> windows_;
    // New ranks by the match that brought them.
    std::map<std::string, Received> waiting_;
    std::set<std::string> seen_;
};

INJECTABLE(RankedResultsReceiver)

void RankedResultsReceiver::postConstruct() {
    socket_->addListener(wire::RankedResults::ROUTE, life_, this,
                         &RankedResultsReceiver::onMessage);
    listen(MatchResultEvent::RANKED_DATA, &RankedResultsReceiver::onResult);
    listen(UserEvent::CHANGED, &RankedResultsReceiver::forget);
    listen(UserEvent::CLEAR, &RankedResultsReceiver::forget);
}

/// The sequence has dropped what waited there, too.
void RankedResultsReceiver::forget() { waiting_.clear(); }

void RankedResultsReceiver::onMessage(const platform::Message& message) { take(Received(message)); }

void RankedResultsReceiver::onResult(const wire::RankedResults& result) {
    take(Received(wire::write(result)));
}

void RankedResultsReceiver::take(const Received& news) {
    const auto result = wire::read<wire::RankedResults>(news);
    if (result.newBadgeLevel) {
        if (result.type == "live") {
            rank_->updateForPermanentMode(*result.newBadgeLevel,
                                          result.newHighestBadgeLevel.value_or(0));
        }
        showRank(news);
    }
    if (result.deckId) decks_->loadRankedResults(result);
}

void RankedResultsReceiver::showRank(const Received& result) {
    const std::string matchId = result.text("matchId");
    if (seen_.contains(matchId)) return send(RewardEvent::SHOWN, result);
    const bool isNew = !waiting_.contains(matchId);
    // Only one of the two wants to be confirmed.
    if (isNew || result.has("_key")) waiting_.insert_or_assign(matchId, result);
    if (!isNew) return;
    loads_->executeBehindTitle([this, matchId] {
        popups_->show(PostMatchPopup::RANKED_RESULTS, [this, matchId] { open(matchId); });
    });
}

void RankedResultsReceiver::open(const std::string& matchId) {
    const auto news = waiting_.extract(matchId);
    if (!news) return popups_->continueDisplay();  // somebody else plays now
    seen_.insert(matchId);
    const auto data = std::make_shared<DataMap>();
    data->set("ranked", news.mapped());
    windows_->showWindow(Windows::NEW_RANK, data);
    send(RewardEvent::SHOWN, news.mapped());
}

}  // namespace quill
