#pragma once

#include <set>
#include <string>

#include "base/BusListener.h"
#include "platform/data/JsonFwd.h"

namespace quill {

class PopupSequenceController;
class SocketService;
class UserDecksModel;
class UserRankLoader;
class WindowController;

/// Takes over what a ranked match has changed, for the player and for the deck, and shows a new
/// rank. The server tells it twice: by itself and with the match's result.
class RankedResultsReceiver : public BusListener {
public:
    void postConstruct();

private:
    void onMessage(const platform::Message& message);
    void onResult(const json::object& result);
    void showRank(const json::object& result, const std::string& matchId);

    Inject<PopupSequenceController> popups_;
    Inject<SocketService> socket_;
    Inject<UserDecksModel> decks_;
    Inject<UserRankLoader> rank_;
    Inject<WindowController> windows_;
    std::set<std::string> shown_;  // matches whose new rank was shown
};

}  // namespace quill
