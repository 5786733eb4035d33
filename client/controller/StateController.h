#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/controller/BusDispatcher.h"

namespace quill {

class DoubleClicks;
class Injector;
class OutOfDate;
class View;
class StateMap;
struct RemoteRequest;
struct RequestStart;
struct StateChange;

/// Changes the displayed state: it builds the new screen, waits until that has loaded, puts it in
/// the place of the old one and tells the bus. Input is locked meanwhile. A newer request abandons
/// a load that still runs.
class StateController : public BusDispatcher {
public:
    void postConstruct();

    /// Puts the layers in place and asks for the first screen.
    void startup();
    void goToState(const std::string& name);
    /// Abandons a running load; the displayed screen stays.
    void cancel();
    /// Completes the interface; nobody calls it at present.
    void immediateCancel() { cancel(); }

    /// A request has failed for good; when the screen that is loading needs it, the load ends.
    void requestFail(const std::shared_ptr<RemoteRequest>& request);
    /// The same for data that come over a socket.
    void startPersistentLoad(const std::string& key);
    void persistentRequestFail(const std::string& key);

    const std::string& state() const { return state_; }
    const std::string& prevState() const { return prevState_; }
    /// The state of the latest load, also when it is displayed by now; empty after a cancelled one.
    const std::string& pendingState() const { return pendingState_; }
    bool loading() const { return loading_; }
    bool started() const { return started_; }
    bool firstStateLoaded() const { return firstStateLoaded_; }
    bool inGame() const;

    /// For others: whether the screen may be loaded anew just now.
    bool reloadAllowed = true;

private:
    void onSwitch(const StateChange& change);
    void onReload(const StateChange& change);
    void onRequest(const RequestStart& start);
    void begin(const std::string& name);
    void load();
    void onLoaded();
    void display();
    void arrangeLayers(const std::shared_ptr<View>& screen);
    void cleanUp();
    void abandon(std::string name);
    void dropPendingScreen();
    void clearRecords();
    void leavePasswordScreen();

    Inject<Injector> injector_;
    Inject<StateMap> screens_;
    Inject<OutOfDate> outOfDate_;
    Inject<DoubleClicks> doubleClicks_;

    std::string state_;
    std::string prevState_;
    std::string pendingState_;
    bool loading_ = false;
    bool started_ = false;
    bool firstStateLoaded_ = false;
    std::shared_ptr<View> pendingScreen_;
    // What was asked for since the last screen change began or ended.
    std::vector<std::shared_ptr<RemoteRequest>> requests_;
    std::vector<std::string> persistentLoads_;
};

}  // namespace quill
