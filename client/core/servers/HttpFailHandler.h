#pragma once

#include "client/framework/app/FastCommand.h"
#include "client/framework/http/RemoteRequest.h"

namespace quill {

class DialogPopupController;
class LocalizationRepository;
class OutOfDate;
class StateController;
class User;

/// Tells the player of a request that failed for good, and ends the screen change that needed it.
class HttpFailHandler : public FastCommand<RequestFailure> {
public:
    void execute(RequestFailure& evtData) override;

private:
    void onOutOfDate();
    void onBanned();
    void alert(const char* textKey);

    Inject<StateController> states_;
    Inject<OutOfDate> outOfDate_;
    Inject<DialogPopupController> dialogs_;
    Inject<LocalizationRepository> localization_;
    Inject<User> user_;
};

}  // namespace quill
