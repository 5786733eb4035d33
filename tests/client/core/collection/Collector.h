/*
 * Brings a test client to the point where it is signed in, has its content and windows, and is
 * connected to a test server named "meta". Tests then fill the card model, switch screens or send
 * server messages, and read back one string of what followed. That string joins what the socket
 * server heard to a log written by two listeners. Reading it empties both, so a reading covers
 * just the time since the one before.
 */
#pragma once

#include <string>
#include <vector>

#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "tests/support/ApiServer.h"
#include "tests/support/Content.h"
#include "tests/support/SocketServer.h"

namespace quill {

namespace {

struct AlertDialogView : test::PlainView {};
struct NewDeckScreen : test::PlainView {};
struct CraftConfirmPopup : test::PlainView {};
struct CraftResultsPopup : test::PlainView {};
struct DisenchantConfirmPopup : test::PlainView {};
struct DisenchantResultsPopup : test::PlainView {};
struct CleanupConfirmPopup : test::PlainView {};
struct CleanupResultsPopup : test::PlainView {};
// Calls load() itself once it is constructed, which the popups above do not.
struct AnyScreen : test::PlainView {
    void postConstruct() { load(); }
};

}  // namespace

INJECTABLE(AlertDialogView)
INJECTABLE(NewDeckScreen)
INJECTABLE(CraftConfirmPopup)
INJECTABLE(CraftResultsPopup)
INJECTABLE(DisenchantConfirmPopup)
INJECTABLE(DisenchantResultsPopup)
INJECTABLE(CleanupConfirmPopup)
INJECTABLE(CleanupResultsPopup)
INJECTABLE(AnyScreen)

namespace {

/// Ann and her cards, beside servers that say what the test says. Everything that she is shown, and
/// that her client does besides, is written down.
struct Collector : test::Client {
    // The order matters: storage is open before the id is saved, windows and states are registered
    // before a test can ask for them, and MetaGameConfig is started before the content is loaded.
    explicit Collector(json::object tables) {
        openStorage();
        get<Auth>().saveId("ann");
        get<UrlRequestBuilder>().configure(test::ApiServer::ADDRESS);
        auto& windows = get<WindowController>();
        windows.add<AlertDialogView>();
        windows.add<NewDeckScreen>();
        windows.add<CraftConfirmPopup>();
        windows.add<CraftResultsPopup>();
        windows.add<DisenchantConfirmPopup>();
        windows.add<DisenchantResultsPopup>();
        windows.add<CleanupConfirmPopup>();
        windows.add<CleanupResultsPopup>();
        for (const char* state : {States::START_SCREEN, States::MY_CARDS, States::SPLASH_SCREEN}) {
            get<StateMap>().add<AnyScreen>(state);
        }
        start<MetaGameConfig>();
        test::loadContent(*this, std::move(tables), VERSION);
        get<SocketService>().addServer("meta", "127.0.0.1", {80});
        get<SocketService>().setKeepAliveStrategy("meta", 600, 20);
        get<SocketService>().startConnection("meta");
        // Time has to pass for the connection to come about before the server speaks on it.
        advance(1);
        meta.say({{"route", "authenticated"}});
        advance(0);
        // Drops what the server heard while the client connected. The listeners are added after
        // this, so a test begins with an empty record.
        meta.heard();
        listen(WindowEvent::WAS_SHOWN, [this](const WindowChange& change) {
            // A window with a text is logged by that text and any other by change.c, so two alerts
            // with different texts can be told apart. External data may be absent, hence the
            // check.
            const auto data = get<WindowController>().showWindow(change.c)->externalData();
            const std::string text = data ? data->text("text") : "";
            log += (text.empty() ? change.c : text) + " ";
        });
        listen(MenuEvent::CRITICAL_FAILURE_REBOOT, [this] { log += "reboot "; });
    }

    // Passes on name and quantity alone, under the same version as the tables that the constructor
    // loaded.
    void own(const std::vector<UserCard>& cards) {
        json::array list;
        for (const UserCard& card : cards) {
            list.push_back({{"name", card.name}, {"quantity", card.quantity}});
        }
        get<UserCardsModel>().loadCards(list, VERSION);
    }
    void go(const char* state) {
        // The log is not emptied here, so windows shown during this tenth of a second appear in
        // the next reading.
        send(StateEvent::SWITCH_STATE, {state});
        advance(0.1);
    }
    /// What the "meta" server has heard since, and what has happened here.
    std::string after(double seconds) {
        advance(seconds);
        return meta.heard() + std::exchange(log, {});
    }
    std::string say(json::object message) {
        meta.say(message);
        // No time passes beyond a zero step, so what a timer does later needs a further after().
        return after(0);
    }
    bool isLocked() { return get<ViewController>().isLocked(); }

    static constexpr const char* VERSION = "v1";
    // As members, both servers exist before the constructor body connects to them.
    test::ApiServer api{network};
    test::SocketServer meta{network, 80};
    std::string log;
};

}  // namespace
}  // namespace quill
