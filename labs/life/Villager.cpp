/*
 * Plays the game's own client without a person in front of it. The constructor starts the client's
 * classes and points them to a server on this machine; after that a login, by arrive(), comeBack()
 * or logIn(), leads to loadAll(), which sets isLoaded_. From then on act() lets the dice choose
 * what the player does next. Whatever takes time is counted in underWay_, mostly by run(), and
 * isQuiet() reads both fields to tell whether the client waits for anything. A step that fails
 * because of the connection is tried again later, so a chain may last much longer than one
 * request.
 */
#include "labs/life/Villager.h"

#include <fmt/format.h>

#include "base/LoggedError.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/core/account/AccountSteps.h"
#include "client/core/account/AuthenticationEvent.h"
#include "client/core/account/MaintainAuthentication.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/core/chat/ChatLine.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaver.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/draft/DraftLoader.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/match/MatchResultEvent.h"
#include "client/core/matchmaking/NewMatchDeckList.h"
#include "client/core/quests/UserQuestsModel.h"
#include "client/core/ranks/UserRankModel.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/session/RewardFeatures.h"
#include "client/core/session/SocketConnectionsManager.h"
#include "client/core/session/StartGameDataLoader.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/app/TweenController.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "labs/life/BareRooms.h"
#include "labs/life/Habits.h"
#include "rules/state/content/CMSModel.h"
#include "wire/PayloadKey.h"
#include "wire/messages/Match.h"

namespace quill {
class CompleteMatch;
class DraftResultsReceiver;
class FactionUnlockedReceiver;
class QuestUpdateReceiver;
class RankedResultsReceiver;
}  // namespace quill

namespace lab {

using namespace quill;

namespace {

constexpr double TYPING = 5;  // seconds
constexpr double BETWEEN_TRIES = 10;

/// Nobody else knows it.
std::string passwordOf(const std::string& name) { return "carrot-" + name; }

}  // namespace

// The village is kept by reference and must outlive the villager. The habits' dice begin with seed
// and the client's own random numbers with seed + 1, so the two don't draw the same row. The
// network is mapped before any class that may ask for it is started.
Villager::Villager(const Village& village, std::uint64_t seed) : dice(seed), village_(village) {
    random = platform::Random(seed + 1);
    injector.mapInstance(village_.network);
    openStorage();
    get<BuildSettings>().payloadKey = PAYLOAD_KEY;
    addBareRooms(*this);
    get<CMSModel>().set(village_.version, village_.content);
    get<DeckEditorModel>().cmsVersion = village_.version;
    listen(LOG_ERROR, [this](const LoggedError& error) { errors.push_back(error.message); });
    listen(MenuEvent::CRITICAL_FAILURE_REBOOT, [this] { onReboot(); });
    // askForResult() compares this field to learn whether its own match has been answered.
    listen(MatchResultEvent::REDEEMED,
           [this](const wire::MatchRedeemed& result) { knownResult_ = result.matchId; });
    startClasses();
    findServers();
}

// The start screen comes last, when all the other classes have been started.
void Villager::startClasses() {
    start<AccessDeniedResendBacklog>();
    start<MaintainAuthentication>();
    start<SocketConnectionsManager>();
    start<MetaGameConfig>();
    start<UserCardsLoader>();
    start<UserCurrencyModel>();
    start<UserStoreTrackingModel>();
    start<FactionUnlockedReceiver>();
    start<RewardFeatures>();
    start<UserDecksLoader>();
    start<UserQuestsModel>();
    start<QuestUpdateReceiver>();
    start<DeckEditorModel>();
    start<DeckEditorSaver>();
    start<UserChatReceiver>();
    start<CompleteMatch>();
    start<RankedResultsReceiver>();
    start<DraftResultsReceiver>();
    start<TournamentEventDataReceiver>();
    get<AppPauseState>().setup(&stage);
    start<TweenController>();
    get<StateController>().startup();
    send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
}

void Villager::findServers() {
    const server::Ports& ports = village_.ports;
    get<UrlRequestBuilder>().configure("http://127.0.0.1:" + std::to_string(ports.api) + "/api/");
    get<SocketService>().addServer("meta", "ws://127.0.0.1", {ports.meta});
    get<SocketService>().addServer("chat", "ws://127.0.0.1", {ports.chat});
}

// ---- Coming and going ----

void Villager::arrive() { run(askForAccount({})); }

// Swaps the files, so the client from before is left with this one's and can't go on as the same
// player.
void Villager::comeBack(Villager& before) {
    std::swap(files, before.files);
    wanted_ = before.wanted_;
    // It may have ended between two accounts.
    const bool isThere = !userId().empty() && (wanted_.empty() || loginName() == wanted_);
    // If the player wanted Hare3 but the device still holds Hare5, or an account without a
    // password, this logs in to Hare3. With no wish and no user, the empty name makes a new
    // account.
    isThere ? loadAll() : logIn(wanted_);
}

// The name is taken by value because comeBack() passes wanted_ itself, which is assigned here.
void Villager::logIn(std::string name) {
    isLoaded_ = false;
    if (!userId().empty()) send(AuthenticationEvent::LOGOUT);
    wanted_ = std::move(name);
    run(askForAccount(wanted_));
}

Chain<> Villager::askForAccount(std::string name) {
    co_await Pause{TYPING};
    auto& login = get<RequestLoginToken>();
    // DISCONNECT only lets the loop begin; it goes on until a login succeeds.
    for (LoginResult result = LoginResult::DISCONNECT; result != LoginResult::SUCCESS;) {
        co_await answered([&](Done done) {
            const auto hear = [&result, done](LoginResult heard) {
                // The result must be written before done(), which may let the chain go on at once.
                result = heard;
                done();
            };
            // An empty name stands for a new account. The password follows from the name alone, as
            // in secureAccount(), so any villager can log in to any secured account.
            name.empty() ? login.createNewAutomatic(false, hear)
                         : login.loginByPassword(name, passwordOf(name), hear);
        });
        if (result != LoginResult::SUCCESS) co_await Pause{BETWEEN_TRIES};
    }
    send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
    loadAll();
}

// The loading isn't counted in underWay_: isLoaded_ stays false through all tries, and that keeps
// isQuiet() false.
void Villager::loadAll() {
    isLoaded_ = false;
    get<StartGameDataLoader>().execute([this](bool success) {
        isLoaded_ = success;
        if (success) return get<UserChatSync>().execute();
        tweener.after(BETWEEN_TRIES, life, [this] { loadAll(); });
    });
}

void Villager::onReboot() {
    get<StartGameDataLoader>().reset();
    get<WindowController>().hideAll();
    // Without a user there is nothing to load yet; askForAccount() does it after its login.
    if (!userId().empty()) loadAll();
}

std::string Villager::userId() { return get<User>().userId(); }

std::string Villager::loginName() {
    // A name alone isn't enough, since nobody can log in elsewhere before there is a password too.
    return get<Auth>().getHasAuthPw() ? get<User>().userName() : std::string();
}

bool Villager::isQuiet() {
    return isLoaded_ && underWay_ == 0 && !get<ViewController>().isLocked() &&
           !get<StateController>().loading();
}

std::string Villager::describe() {
    return fmt::format(" {} on {}: loaded {}, under way {}, locked {}", userId(),
                       get<StateController>().state(), isLoaded_, underWay_,
                       get<ViewController>().isLocked());
}

bool Villager::knowsRank() { return get<UserRankModel>().isLoaded(); }
bool Villager::knowsQuests() { return get<UserQuestsModel>().isLoaded(); }
bool Villager::knowsTournaments() { return get<DraftLoader>().isLoaded(); }

// ---- What they do ----

std::string Villager::act() {
    if (answerQuestion()) return "answers a question";
    closeWindows();
    // The dice are thrown only while the account isn't secured; then one turn in three goes to it.
    if (loginName().empty() && dice.below(3) == 0 && secureAccount()) return "secures the account";
    // What changes most is done most often.
    const std::span<const Habit> kinds[] = {shoppingHabits(),   collectingHabits(),
                                            collectingHabits(), socialHabits(),
                                            questHabits(),      tournamentHabits()};
    // First a kind, then a habit of that kind. Collecting is listed twice and has two chances in
    // six; a habit in a list of four has a quarter of its kind's chance. No list may be empty.
    const Habit& habit = any(any(kinds));
    // A habit that can't begin uses up the turn: no other is tried, and the name stays empty.
    return habit.begin(*this) ? habit.name : "";
}

bool Villager::answerQuestion() {
    // Yes in three cases of four. The dice are thrown even when no question is open.
    if (dice.below(4) > 0) return confirm(Windows::CONFIRM_DIALOG);
    auto& windows = get<WindowController>();
    if (!windows.isShown(Windows::CONFIRM_DIALOG)) return false;
    windows.showWindow(Windows::CONFIRM_DIALOG)->events().send(WindowResult::CANCELLED, nullptr);
    windows.hideWindow(Windows::CONFIRM_DIALOG);
    return true;
}

/// Some wait for that.
void Villager::closeWindows() {
    auto& windows = get<WindowController>();
    for (const char* window : {Windows::END_OF_SEASON, Windows::DRAFT_COMPLETE}) {
        if (!windows.isShown(window)) continue;
        // Held before the window is hidden, because the event is sent through it afterwards.
        const auto popup = windows.showWindow(window);
        windows.hideWindow(window);
        popup->events().send(WindowResult::CLOSED, nullptr);
    }
    windows.hideAll();
}

/// A name first, then a password.
bool Villager::secureAccount() {
    // Counted by hand, as these steps answer with a callback and not as a chain. Failure is
    // ignored: act() comes back here as long as loginName() is empty, perhaps with another name.
    ++underWay_;
    const auto over = [this](bool) { --underWay_; };
    if (get<User>().userName().empty()) {
        get<AddUsername>().execute(anyName(), over);
    } else {
        get<AddPassword>().execute(passwordOf(get<User>().userName()), over);
    }
    return true;
}

void Villager::hearResult(const std::string& match) { run(askForResult(match)); }

/// Whoever can't hear it tries again, unless somebody else plays here by then.
Chain<> Villager::askForResult(std::string match) {
    // Remembered now, since another account may be logged in during the pauses.
    const std::string player = userId();
    while (true) {
        // What comes back isn't looked at; the listener from the constructor notes the match. If
        // m1 is answered while m2 is asked for, the loop waits ten seconds and asks for m2 again.
        co_await get<SocketMetaGameRequestManager>().ask(wire::RedeemMatch{match});
        // It may have been a late answer about another match.
        if (knownResult_ == match || player != userId()) break;
        co_await Pause{BETWEEN_TRIES};
    }
}

// Counts before the start, as a chain may end within it, and counts down whether or not the chain
// failed.
void Villager::run(Chain<> chain) {
    ++underWay_;
    ChainRun::start(std::move(chain), life, tweener,
                    [this](const std::exception_ptr&) { --underWay_; });
}

std::string Villager::anyUsableDeck() {
    std::vector<std::string> usable;
    for (const auto& deck : get<UserDecksModel>().all()) {
        if (get<NewMatchDeckList>().isUsable(*deck, nullptr)) usable.push_back(deck->id);
    }
    // Without a usable deck the dice aren't thrown, as there would be nothing to index.
    return usable.empty() ? std::string() : any(usable);
}

bool Villager::confirm(const char* window) {
    auto& windows = get<WindowController>();
    if (!windows.isShown(window)) return false;
    const auto popup = windows.showWindow(window);
    // The window's own data goes with the answer, so it must be read before the window is hidden.
    popup->events().send(WindowResult::CONFIRMED, popup->externalData());
    windows.hideWindow(window);
    return true;
}

}  // namespace lab
