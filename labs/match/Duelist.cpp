/*
 * Runs the game's client without a screen and plays it by dice. The constructor registers empty
 * screens and windows, starts the client's services and listens for errors, resyncs and starting
 * picks. After `connect` or `comeBack` the account is ready, and `enterQueue` or `challenge` asks
 * for a match. From then on the owner calls `play` again and again; each call sends at most a few
 * random orders through the checks that bind the controls, until the turn's share is used up and
 * the turn is submitted.
 */
#include "labs/match/Duelist.h"

#include <fmt/format.h>

#include "base/LoggedError.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/account/MaintainAuthentication.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/core/match/MatchActivity.h"
#include "client/core/match/MatchListModel.h"
#include "client/core/match/RemoteActionDisplay.h"
#include "client/core/match/ResumeMatch.h"
#include "client/core/match/StartingPicks.h"
#include "client/core/match/StartingPicksEvent.h"
#include "client/core/matchmaking/StartRealTimeMatch.h"
#include "client/core/session/SocketConnectionsManager.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/app/TweenController.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/play/StartRules.h"
#include "rules/play/orders/ActionsValidation.h"
#include "rules/play/orders/GameActionAuthorizer.h"
#include "rules/play/orders/QueueAction.h"
#include "rules/play/orders/TurnBegin.h"
#include "rules/play/turns/SubmitTurn.h"
#include "rules/play/turns/VictoryManager.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/PlaybackStateModel.h"
#include "rules/state/actions/TurnActions.h"
#include "rules/state/match/InRealtimeMatchStrategy.h"
#include "rules/state/match/Match.h"
#include "rules/state/match/MatchState.h"
#include "rules/state/match/RealtimeEvent.h"
#include "rules/state/match/ResyncStatusModel.h"
#include "rules/state/outside/EndTurnExchange.h"
#include "tests/support/SlowScreen.h"
#include "wire/PayloadKey.h"
#include "wire/messages/Account.h"

namespace quill {
// Declarations are enough, as `start` only has the injector make these and calls nothing on them.
class CompleteMatch;
class ForceExitMatch;
class RemoteActionReceiver;
class RemoteSendInterfaceFeedback;
class ResyncMatch;
}  // namespace quill

namespace quill {
namespace {

/// Loaded as soon as it is made.
struct AnyScreen : View {
    bool isLoaded() const override { return true; }
    void disposeUnusedAssets() override {}
};
struct Table : AnyScreen, MatchScreen {
    bool gameHudReady() const override { return true; }
    void showHand() override {}
    // Nobody looks at the hand here, so the table reports at once that it is ready, and the
    // listener in `Duelist` answers with `pick`.
    void showStartingHand() override { bus->send(StartingPicksEvent::READY); }
    Inject<FastEventBus> bus;
};
// These differ in nothing but their type, by which `start` registers them with the window
// controller.
struct SyncingScreenView : AnyScreen {};
struct AlertDialogView : AnyScreen {};
struct ConfirmDialogView : AnyScreen {};
struct DeckSelectPopup : AnyScreen {};
struct EndOfGamePopup : AnyScreen {};
struct RealtimeQueueView : AnyScreen {};

}  // namespace

INJECTABLE(AnyScreen)
INJECTABLE(Table)
INJECTABLE(SyncingScreenView)
INJECTABLE(AlertDialogView)
INJECTABLE(ConfirmDialogView)
INJECTABLE(DeckSelectPopup)
INJECTABLE(EndOfGamePopup)
INJECTABLE(RealtimeQueueView)

}  // namespace quill

namespace lab {

using namespace quill;

// Three dice with neighbouring seeds: orders, moods and the client's own. Two duelists need seeds
// at least three apart to share none of them.
Duelist::Duelist(platform::Network& shared, std::uint64_t seed)
    : dice_(injector, seed), moods_(seed + 1) {
    random = platform::Random(seed + 2);
    // The network has to be mapped before `start`, which makes the services that may ask the
    // injector for it.
    injector.mapInstance(shared);
    openStorage();
    get<BuildSettings>().payloadKey = PAYLOAD_KEY;
    // No two devices show the same things at the same pace.
    if (seed % 2 == 1) test::slowScreen(0.5, seed)(injector);
    start();
    listen(LOG_ERROR, [this](const LoggedError& error) { errors.push_back(error.message); });
    listen(RealtimeEvent::RESYNC, [this] { ++resyncs; });
    // The game begins anew then, and leads back to the match.
    listen(MenuEvent::CRITICAL_FAILURE_REBOOT, [this] { leave(); });
    listen(StartingPicksEvent::READY, [this] { pick(); });
    listen(StartingPicksEvent::OWN_RECEIVED, [this](const json::object&) { onPicked(); });
    listen(StartingPicksEvent::OPPONENT_RECEIVED, [this] { onPicked(); });
    listen(StartingPicksEvent::HIDE, [this] { onPicked(); });
}

// Screens and windows are registered first, because the switch to the start screen at the end
// already needs one of them.
void Duelist::start() {
    auto& screens = get<StateMap>();
    screens.add<AnyScreen>(States::SPLASH_SCREEN);
    screens.add<AnyScreen>(States::START_SCREEN);
    screens.add<Table>(States::GAME);
    auto& windows = get<WindowController>();
    windows.add<SyncingScreenView>();
    windows.add<AlertDialogView>();
    windows.add<ConfirmDialogView>();
    windows.add<DeckSelectPopup>();
    windows.add<EndOfGamePopup>();
    windows.add<RealtimeQueueView>();
    // From here on objects are asked for only so that they exist; what `get` returns is dropped,
    // and they do their work by themselves.
    injector.get<AccessDeniedResendBacklog>();
    injector.get<MaintainAuthentication>();
    injector.get<SocketConnectionsManager>();
    startRules(injector);
    injector.get<CompleteMatch>();
    injector.get<RemoteActionReceiver>();
    injector.get<EndTurnExchange>();
    injector.get<RemoteSendInterfaceFeedback>();
    injector.get<RemoteSendStartingPicks>();
    injector.get<ResyncMatch>();
    injector.get<ForceExitMatch>();
    injector.get<ResumeMatch>();
    injector.get<MatchListModel>();
    injector.get<StartRealTimeMatch>();
    // Ties the pause state to the stage, which `Duel` sets active or inactive to wake a player or
    // send it to sleep; `play` does nothing while paused.
    get<AppPauseState>().setup(&stage);
    get<TweenController>();
    get<StateController>().startup();
    send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
}

void Duelist::findServer(const server::Ports& ports) {
    get<UrlRequestBuilder>().configure("http://127.0.0.1:" + std::to_string(ports.api) + "/api/");
    auto& sockets = get<SocketService>();
    sockets.addServer("game", "ws://127.0.0.1", {ports.game});
    sockets.addServer("meta", "ws://127.0.0.1", {ports.meta});
}

void Duelist::connect(const server::Ports& ports) {
    findServer(ports);
    // The answer comes later through the callback, so `isReady` stays false until time has passed
    // on the network.
    get<RequestLoginToken>().createNewAutomatic(
        false, [this](LoginResult result) { isReady_ = result == LoginResult::SUCCESS; });
}

void Duelist::comeBack(const server::Ports& ports, const std::string& id,
                       const std::string& token) {
    findServer(ports);
    // No login request here: whether the account is ready is known as soon as it has been set up.
    isReady_ = get<User>().setup({.id = id, .token = token});
}

void Duelist::enterQueue(const std::string& deck) {
    get<StartRealTimeMatch>().execute(
        {.deck = deck, .opponent = std::string(MatchModel::MATCHMAKING)});
}

void Duelist::challenge(const std::string& friendId, const std::string& deck) {
    get<StartRealTimeMatch>().execute({.deck = deck, .opponent = friendId});
}

void Duelist::pick() {
    auto& match = get<MatchModel>();
    const auto* offered = match.getStartingPicks(userId());
    // When the match waits for no picks any more, the game goes straight on; when it waits but
    // nothing has been offered yet, `pick` returns and sends nothing.
    if (!match.waitingForPicks()) return onPicked();
    if (!offered || offered->empty()) return;
    std::vector<std::int32_t> replace(offered->size());
    // One 0 or 1 for each offered card, in the order of the offer: three cards may give 1, 0, 1.
    for (std::int32_t& card : replace) card = std::int32_t(moods_.below(2));
    get<RemoteSendStartingPicks>().send(replace);
}

// Several events lead here, in any order and more than once. Only the first finds the match in its
// starting state; changing that state before `IS_READY` is sent keeps the later ones from
// announcing it again.
void Duelist::onPicked() {
    auto& match = get<MatchModel>();
    if (!match.current() || match.current()->gameState != MatchState::STARTING) return;
    match.current()->gameState = MatchState::MAIN;
    send(RealtimeEvent::IS_READY);
}

// A winner alone is not enough: the activity has to rest too, so that `Duel` compares final boards
// and not ones that still change.
bool Duelist::isOver() {
    return get<MatchModel>().current() && get<MatchActivity>().isResting() &&
           !get<VictoryManager>().checkForVictor().empty();
}

/// Whether the match has begun, and the next thing can be done.
bool Duelist::isPlaying() {
    return get<InRealtimeMatchStrategy>().isActive() && get<MatchActivity>().hasBegun() &&
           get<MatchActivity>().isResting();
}

int Duelist::turn() { return isPlaying() ? get<MatchModel>().matchData()->turnCount : -1; }

/// Players don't wait until they have seen the end of what they did.
bool Duelist::mayOrder() {
    return get<InRealtimeMatchStrategy>().isActive() && get<MatchActivity>().mayOrder() &&
           !get<RemoteActionDisplay>().showing();
}

// False, with nothing sent, while there is no begun match or actions or the view are locked;
// `play` then goes on with its turn as usual.
bool Duelist::giveUp() {
    if (!get<InRealtimeMatchStrategy>().isActive() || !get<MatchActivity>().hasBegun() ||
        get<VictoryManager>().lockActions() || get<ViewController>().isLocked()) {
        return false;
    }
    // Nothing here sets this back. `Duel::compare` stops comparing boards once either client has
    // it.
    hasGivenUp = true;
    send(ActionEvent::DO, std::make_shared<SurrenderAction>(userId()));
    return true;
}

void Duelist::play(int turn) {
    if (get<AppPauseState>().paused()) return;
    // One call in ten thousand on average tries to give up, also in the other player's turn, since
    // this comes before `mayOrder`.
    if (moods_.below(10'000) == 0 && giveUp()) return;
    // `mayOrder` comes first, as it makes sure of an active match before the match data is read.
    if (!mayOrder() || get<MatchModel>().matchData()->turnCount != turn) return;
    // A turn seen for the first time draws its share of 0 to 8 wishes; later calls in the same
    // turn use up what is left of it.
    if (std::exchange(turn_, turn) != turn) actionsLeft_ = int(moods_.below(9));
    // Up to three wishes in one call, or none, so that orders come sometimes in a rush and
    // sometimes after a pause.
    for (std::size_t hurry = moods_.below(4); hurry > 0; --hurry) {
        // Refused wishes count as well, so a turn ends even if nothing can be done. With 2 left,
        // two wishes are made and the third round submits.
        const Action wish = actionsLeft_-- > 0 ? dice_.wish(userId()) : nullptr;
        if (!wish) {
            // The count has just dropped below zero or the dice had no wish. At 0, a later call in
            // the same turn submits again if the turn is still open.
            actionsLeft_ = 0;
            return get<SubmitTurn>().submit();
        }
        // What the controls would let pass.
        const std::string* actor = actingPiece(*wish);
        const Piece piece = actor ? get<MatchModel>().getExistingCombatObject(*actor) : nullptr;
        // A wish without an acting piece skips this check and is only validated.
        if (actor && !get<GameActionAuthorizer>().canControlInstance(piece)) continue;
        if (get<ActionsValidation>().isValid(wish)) send(ActionEvent::QUEUE, wish);
    }
}

std::string Duelist::board() {
    MatchData* state = get<MatchModel>().matchData();
    return state ? platform::writeJson(state->save()) : std::string();
}

// Tells where a client hangs; `Duel::play` puts it into its message when a match finds no end.
std::string Duelist::describe() {
    auto& match = get<MatchModel>();
    if (!match.current()) return "no match on " + get<StateController>().state();
    return fmt::format(
        "{} in turn {} of {}, {}, queue {}, switching {}, playing {}, showing {}, "
        "resync {}, locked {}, winner {}",
        userId(), match.matchData()->turnCount, match.currentTurn(), match.current()->gameState,
        get<QueueAction>().isPlaying(), get<TurnBegin>().isSwitching(),
        get<PlaybackStateModel>().playing(), get<RemoteActionDisplay>().showing(),
        get<ResyncStatusModel>().inProgress, get<ViewController>().isLocked(),
        get<VictoryManager>().checkForVictor());
}

std::string Duelist::userId() { return get<User>().userId(); }

}  // namespace lab
