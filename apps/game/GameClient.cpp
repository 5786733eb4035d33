/*
 * Lets the driver steer the real game through the Client interface. The constructor hands the
 * machine's parts and the translated settings to the startup and runs it; after that, each call
 * fetches the service it needs from the started game. Opening a room or graduating may need
 * further frames to take effect, so callers ask again with shows() or graduate() while they let
 * time pass.
 */
#include <spdlog/spdlog.h>

#include "apps/common/Client.h"
#include "apps/common/Machine.h"
#include "base/FastEventBus.h"
#include "base/Split.h"
#include "client/controller/Layers.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/View.h"
#include "client/core/account/User.h"
#include "client/core/matchmaking/ScenarioCompletedModel.h"
#include "client/core/matchmaking/ScenarioRepository.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/framework/http/RemoteRequestService.h"
#include "client/framework/sockets/SocketServerConnection.h"
#include "client/framework/sockets/SocketService.h"
#include "client/startup/InitialStartup.h"
#include "client/startup/StartupGame.h"
#include "platform/app/Application.h"
#include "platform/app/Runtime.h"

namespace apps {
namespace {

// The devices are dereferenced here, so none of them may be null. The game's log lines go out at
// info level.
quill::StartupMachine startupMachine(Machine& machine) {
    return {machine.application.stage(),
            machine.application.runtime(),
            machine.display,
            machine.clock,
            machine.tweener,
            *machine.devices.network,
            *machine.devices.sound,
            machine.random,
            *machine.devices.packaged,
            *machine.devices.storage,
            *machine.devices.cache,
            [](std::string_view line) { spdlog::info(line); }};
}

quill::StartupConfig startupConfig(const Settings& settings) {
    quill::StartupConfig config;
    config.os = settings.os;
    // On these the splash keeps its size, so it must have no edges.
    config.constrainedSplash = settings.os == "pc" || settings.os == "ios";
    config.hasSize = settings.isSized;
    config.hasMode = settings.isModeSet;
    // A thread works in outside time. Where frames pass as fast as they can be computed, the
    // number of frames before its result arrives would differ from run to run.
    config.usesThreads = settings.realTime;
    config.servers.host = settings.host;
    config.servers.apiPort = settings.api;
    config.servers.gamePort = settings.game;
    config.servers.metaPort = settings.meta;
    config.servers.chatPort = settings.chat;
    config.servers.contentPort = settings.content;
    config.settings.analyticsAddress = settings.analytics;
    config.settings.analyticsKey = settings.analyticsKey;
    // A list in one setting, parted by commas: "a,b" gives two users.
    config.settings.analyticsExcludedUsers = quill::split(settings.analyticsExcluded, ',');
    config.settings.payloadKey = settings.payloadKey;
    config.settings.administrators = quill::split(settings.administrators, ',');
    config.settings.webSite = settings.webSite;
    return config;
}

/// The real client.
class GameClient : public Client {
public:
    explicit GameClient(Machine& machine)
        : startup_(startupMachine(machine), startupConfig(machine.settings)) {
        // The other methods rely on startup_.game(), so the startup runs before anyone can call
        // them.
        startup_.execute();
    }

    // Doesn't wait for the room; shows() tells when it is there.
    void show(const std::string& state) override {
        startup_.game()->get<quill::StateController>().goToState(state);
    }
    void play(const std::string& scenario) override {
        startup_.game()->get<quill::StartRealTimeMatch>().startScenario({}, scenario);
    }
    // False means "not yet": the scenarios aren't loaded, and the caller has to let time pass and
    // ask again. Once they are, all lessons are won, now and after each later update, and the
    // start screen is loaded anew.
    bool graduate() override {
        auto& scenarios = startup_.game()->get<quill::ScenarioCompletedModel>();
        if (!scenarios.isLoaded()) {
            // The start screen loads them, with all that the account has.
            auto& states = startup_.game()->get<quill::StateController>();
            const bool hasAccount = startup_.game()->get<quill::User>().hasId();
            // Without an account there is nothing to load yet. While a state is loading, a
            // repeated call must not begin another change.
            if (hasAccount && !states.loading()) states.goToState(quill::States::START_SCREEN);
            return false;
        }
        winLessons();
        // The server, which knows better, tells them anew after each match.
        graduated_.renew();
        // The listener captures this object and is tied to graduated_, one of its members, so it
        // can't outlast it.
        startup_.game()->get<quill::FastEventBus>().listen(quill::ScenarioCompletedModel::UPDATED,
                                                           graduated_, [this] { winLessons(); });
        // Comes after the lessons are won, so that the start screen is built with them completed.
        startup_.game()->get<quill::FastEventBus>().send(quill::StateEvent::RELOAD,
                                                         {quill::States::START_SCREEN});
        return true;
    }
    std::string state() const override {
        return startup_.game()->get<quill::StateController>().state();
    }
    // Gives one entry for each server, such as "a authenticated, b closed".
    std::string sockets() const override {
        const auto& service = startup_.game()->get<quill::SocketService>();
        std::string text;
        for (const std::string& name : service.getAllServers()) {
            text += (text.empty() ? "" : ", ") + name + " " + describe(*service.connection(name));
        }
        return text;
    }
    // A window of that name goes first and counts only once it is loaded. Without one, the name is
    // compared with the current state, as for "start_screen".
    bool shows(const std::string& room) const override {
        const auto window = startup_.game()->get<quill::WindowView>().getByName(room);
        return window ? std::static_pointer_cast<quill::View>(window)->isLoaded() : state() == room;
    }
    // Requests travel over HTTP or over the socket, and an open one on either side counts. The
    // measurement of rooms takes this time off the client's own.
    bool waitsForServer() const override {
        return startup_.game()->get<quill::RemoteRequestService>().isWaiting() ||
               startup_.game()->get<quill::SocketMetaGameRequestManager>().isWaiting();
    }

private:
    void winLessons() {
        auto& scenarios = startup_.game()->get<quill::ScenarioCompletedModel>();
        // Ends only because markComplete() takes the lesson out of what getNext() returns.
        while (const auto* lesson = scenarios.getNext(quill::ScenarioCompletedModel::TUTORIAL)) {
            scenarios.markComplete(lesson->name);
        }
    }
    // Asks for the furthest stage first; otherwise an authenticated connection would be reported
    // as merely connected.
    static const char* describe(const quill::SocketServerConnection& connection) {
        if (connection.isAuthenticated()) return "authenticated";
        if (connection.isConnected()) return "connected";
        return connection.isWanted() ? "connecting" : "closed";
    }

    // Declared before graduated_ and therefore destroyed after it, so the listening ends while the
    // game and its event bus still exist.
    quill::InitialStartup startup_;
    platform::Lifetime graduated_;
};

}  // namespace

// The startup has run when this returns. The machine must outlive the client, which works with its
// parts.
std::unique_ptr<Client> makeClient(Machine& machine) {
    return std::make_unique<GameClient>(machine);
}

}  // namespace apps
