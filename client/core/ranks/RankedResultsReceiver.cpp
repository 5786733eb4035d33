#include "client/core/ranks/RankedResultsReceiver.h"

#include "base/Received.h"
#include "client/controller/WindowController.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/results/MatchResultEvent.h"
#include "client/core/results/PopupSequenceController.h"
#include "client/framework/sockets/SocketService.h"
#include "platform/data/Json.h"

namespace quill {

INJECTABLE(RankedResultsReceiver)

void RankedResultsReceiver::postConstruct() {
    socket_->addListener("rankedResults", life_, this, &RankedResultsReceiver::onMessage);
    listen(MatchResultEvent::RANKED_DATA, &RankedResultsReceiver::onResult);
}

void RankedResultsReceiver::onMessage(const platform::Message& message) { onResult(*message); }

void RankedResultsReceiver::onResult(const json::object& result) {
    const Received values(result);
    if (values.has("newBadgeLevel")) {
        if (values.text("type") == "live") {
            rank_->updateForPermanentMode(values.whole("newBadgeLevel"),
                                          values.whole("newHighestBadgeLevel"));
        }
        showRank(result, values.text("matchId"));
    }
    if (values.has("deckId")) decks_->loadRankedResults(values);
}

void RankedResultsReceiver::showRank(const json::object& result, const std::string& matchId) {
    if (!windows_->has(Windows::NEW_RANK) || !shown_.insert(matchId).second) return;
    const auto data = std::make_shared<DataMap>();
    data->set("ranked", Received(result));
    popups_->show(PostMatchPopup::RANKED_RESULTS,
                  [this, data] { windows_->showWindow(Windows::NEW_RANK, data); });
}

}  // namespace quill
