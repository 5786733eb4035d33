#pragma once

#include <functional>
#include <string>

#include "client/controller/BusDispatcher.h"
#include "wire/messages/Tournaments.h"

namespace quill {

class AnswerWait;
class DialogPopupController;
class DraftGroupsModel;
class DraftLoader;
class SocketMetaGameRequestManager;
class UserDraftModel;

/// Tells the server what the player has chosen for their deck. Where the tournament is over, or the
/// player doesn't wait for the answer, it leads them back to the start screen.
class DraftPicks : public BusDispatcher {
public:
    /// Hears whether the server has said that the choice counts; else the draft is by then as the
    /// server has it.
    using Callback = std::function<void(bool isTaken)>;

    void postConstruct();
    void pickFaction(const std::string& faction, const std::string& version, Callback callback);
    void pickCard(const std::string& card, const std::string& version, Callback callback);
    void pickDeck(const std::string& deckId, const std::string& version, Callback callback);

private:
    void tell(Chain<> choice);
    void onLeft();
    /// What the answer has unless something is wrong.
    using Expected = std::optional<std::vector<std::string>> wire::DraftStatus::*;
    template <class Pick>
    Chain<> choose(Pick pick, Expected expected, std::string version, Callback callback);
    void leave(const std::string& error);
    void goToStart();

    Inject<AnswerWait> wait_;
    Inject<DialogPopupController> dialogs_;
    Inject<DraftGroupsModel> groups_;
    Inject<DraftLoader> loader_;
    Inject<SocketMetaGameRequestManager> meta_;
    Inject<UserDraftModel> draft_;
    bool isAwaited_ = false;  // by the player
};

}  // namespace quill
