#pragma once

#include <cstdint>
#include <string>

#include "client/controller/BusDispatcher.h"

namespace quill {

class DialogPopupController;
class DraftLoader;
class SocketMetaGameRequestManager;
class StartMatchModel;

/// Takes the prize of a run that is over. One at a time.
class RedeemCompleteDraft : public BusDispatcher {
public:
    void execute(std::int32_t groupId);
    /// The same for one that the player leaves early.
    void withdraw(const std::string& groupId);

private:
    template <class Question>
    Chain<> end(Question question);

    Inject<DialogPopupController> dialogs_;
    Inject<DraftLoader> loader_;
    Inject<SocketMetaGameRequestManager> meta_;
};

/// Asks the player whether to leave a tournament with what they have won, and does so.
class DraftForfeit : public BusDispatcher {
public:
    void execute(const std::string& groupId);

private:
    Inject<DialogPopupController> dialogs_;
    Inject<RedeemCompleteDraft> redeem_;
    Inject<StartMatchModel> matches_;
};

}  // namespace quill
