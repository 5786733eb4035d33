#include <gtest/gtest.h>

#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/account/AuthenticationEvent.h"
#include "client/core/servers/HttpFailHandler.h"
#include "client/framework/app/FastCommandMap.h"
#include "client/framework/identity/Auth.h"
#include "tests/support/Client.h"

namespace quill {
namespace {

struct LoadedScreen : test::PlainView {
    void postConstruct() {
        tweener->after(0.1, life, [this] { load(); });
    }
    Inject<Tweener> tweener;
    platform::Lifetime life;
};
struct LoadingScreen : test::PlainView {};
struct AlertDialogView : test::PlainView {};
struct OutOfDateView : test::PlainView {};

}  // namespace

INJECTABLE(LoadedScreen)
INJECTABLE(LoadingScreen)
INJECTABLE(AlertDialogView)
INJECTABLE(OutOfDateView)

namespace {

TEST(HttpFailHandler, TellsThePlayerAndEndsTheLoadThatNeededTheRequest) {
    const struct {
        const char* code;
        const char* log;
    } rows[] = {
        {"clientCancel", "cancelled "},
        {"outofdate", "cancelled OutOfDateView "},
        {"banned", "dialog.server.banned logout "},
        {"desync", "dialog.server.desync "},
        {"maintenance", "cancelled dialog.server.maintenance "},
        {"connection error", "cancelled common.connectionError.body "},
        {"diskfull", "cancelled common.diskFull.body "},
        {"crowded", "cancelled dialog.server.crowded "},
        {"", "cancelled common.connectionError.body "},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.code);
        test::Client client;
        std::map<std::string, std::string> texts;
        for (const char* key :
             {"dialog.server.banned", "dialog.server.desync", "dialog.server.maintenance",
              "dialog.server.crowded", "common.connectionError.body", "common.diskFull.body"}) {
            texts[key] = key;
        }
        client.setTexts(texts);
        client.openStorage();
        client.get<Auth>().saveId("7");
        client.get<StateMap>().add<LoadedScreen>(States::SPLASH_SCREEN);
        client.get<StateMap>().add<LoadingScreen>(States::START_SCREEN);
        auto& windows = client.get<WindowController>();
        windows.add<AlertDialogView>();
        windows.add<OutOfDateView>();
        client.get<FastCommandMap>().mapEvent<HttpFailHandler>(HttpEvent::FAIL);
        client.get<StateController>().startup();
        client.advance(1);
        client.send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
        client.advance(1);

        std::string log;
        client.listen(StateEvent::CANCELLED, [&] { log += "cancelled "; });
        client.listen(AuthenticationEvent::LOGOUT, [&] { log += "logout "; });
        client.listen(WindowEvent::WAS_SHOWN, [&](const WindowChange& change) {
            const auto data = windows.showWindow(change.c)->externalData();
            log += (data ? data->text("text") : change.c) + " ";
        });
        const auto request = std::make_shared<RemoteRequest>("getSettings");
        client.send(HttpEvent::START_LOAD, {request});
        client.send(HttpEvent::FAIL, {request, row.code, "message"});
        EXPECT_EQ(log, row.log);
    }
}

}  // namespace
}  // namespace quill
