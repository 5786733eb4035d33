#pragma once

#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/WindowController.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/UserEvent.h"
#include "tests/support/ApiServer.h"
#include "tests/support/Client.h"
#include "wire/messages/Account.h"

namespace quill {

namespace {

struct AlertDialogView : test::PlainView {};
struct ConfirmDialogView : test::PlainView {};
// Loaded as soon as it is made.
struct ReadyScreen : test::PlainView {
    void postConstruct() {
        tweener->after(0, life, [this] { load(); });
    }
    Inject<Tweener> tweener;
    platform::Lifetime life;
};

}  // namespace

INJECTABLE(AlertDialogView)
INJECTABLE(ConfirmDialogView)
INJECTABLE(ReadyScreen)

namespace {

/// A client with a server for its account; it writes down what the player sees and where they are
/// led.
struct AccountClient : test::Client {
    AccountClient() {
        openStorage();
        get<UrlRequestBuilder>().configure(test::ApiServer::ADDRESS);
        start<AccessDeniedResendBacklog>();
        get<WindowController>().add<AlertDialogView>();
        get<WindowController>().add<ConfirmDialogView>();
        for (const char* state : {"logged_out", "start_screen", "password_screen", "game"}) {
            get<StateMap>().add<ReadyScreen>(state);
        }
        std::map<std::string, std::string> texts;
        for (const char* key :
             {"common.connectionError.body", "dialog.login.outOfMemory", "dialog.addPass.error",
              "dialog.addPass.already", "dialog.account.nameTaken", "dialog.account.nameError",
              "dialog.account.emailTaken", "dialog.account.emailInvalid",
              "dialog.account.emailError", "dialog.account.invalidPass", "steamConnect.failed"}) {
            texts[key] = key;
        }
        setTexts(texts);
        listen(WindowEvent::WAS_SHOWN, [this](WindowChange& change) {
            const auto data = get<WindowController>().showWindow(change.c)->externalData();
            if (!data) return void(log += change.c + " ");
            log += (data->has("textKey") ? data->text("textKey") : data->text("text")) + " ";
        });
        listen(StateEvent::SWITCH_STATE,
               [this](StateChange& change) { log += "-> " + change.state + " "; });
    }

    /// What a step calls back with.
    auto note() {
        return [this](bool accepted) { log += accepted ? "accepted " : "refused "; };
    }
    std::string seen() {
        advance(0);
        return std::exchange(log, {});
    }

    test::ApiServer api{network};
    Auth& auth = get<Auth>();
    std::string log;
};

const wire::AccountReply DEVICE_LOGIN = {
    .result = "success", .id = "device", .token = "t1", .newUser = true};
const wire::AccountReply ANNS_LOGIN = {
    .result = "success", .id = "ann", .token = "t2", .name = "Ann", .email = "a@b.cc"};

}  // namespace
}  // namespace quill
