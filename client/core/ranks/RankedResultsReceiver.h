#pragma once

#include <map>
#include <set>
#include <string>

#include "base/BusListener.h"
#include "base/Received.h"
#include "platform/data/JsonFwd.h"
#include "wire/messages/Rewards.h"

namespace quill {

class CallbackAfterLoads;
class PopupSequenceController;
class SocketService;
class UserDecksModel;
class UserRankLoader;
class WindowController;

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

}  // namespace quill
