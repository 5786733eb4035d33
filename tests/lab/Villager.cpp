/*
 * Drives the game's own client without a screen and lets dice choose what its player does. The
 * constructor sets up storage, empty views and content; then arrive or comeBack gives it an
 * account, and connect leads to loadAll, which tries until all is loaded. act draws one deed from
 * a table. Deeds run as chains count themselves in underWay_, which isQuiet reads together with
 * isLoaded_ and the view lock. belongings turns the client's models into a map to be compared with
 * the server's book.
 */
#include "tests/lab/Villager.h"

#include "base/LoggedError.h"
#include "client/controller/BusDispatcher.h"
#include "client/controller/MenuEvent.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/StateMap.h"
#include "client/controller/States.h"
#include "client/controller/ViewController.h"
#include "client/controller/WindowController.h"
#include "client/controller/WindowEvent.h"
#include "client/core/account/MaintainAuthentication.h"
#include "client/core/account/RequestLoginToken.h"
#include "client/core/account/User.h"
#include "client/core/cards/CardModel.h"
#include "client/core/castles/UserCastlesModel.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/UserCardsLoader.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/content/MetaGameConfig.h"
#include "client/core/crafting/CleanupCards.h"
#include "client/core/crafting/Crafting.h"
#include "client/core/currencies/UserCurrencyModel.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/DeckEditorSaveRequests.h"
#include "client/core/decks/DeckEditorSaver.h"
#include "client/core/decks/NewDeckMaker.h"
#include "client/core/decks/UserDecksLoader.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/factions/FactionUnlockedReceiver.h"
#include "client/core/factions/TeamsModel.h"
#include "client/core/factions/UserFactionsModel.h"
#include "client/core/packs/OpenPack.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/rewards/ShowRewardsFromServer.h"
#include "client/core/servers/SocketMetaGameRequestManager.h"
#include "client/core/session/MainDataLoader.h"
#include "client/core/store/UserStoreTrackingModel.h"
#include "client/framework/app/AppPauseState.h"
#include "client/framework/app/TweenController.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/http/AccessDeniedResendBacklog.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "rules/content/CMSModel.h"
#include "wire/PayloadKey.h"

namespace quill {
namespace {

/// Loaded as soon as it is made.
struct Room : View {
    bool isLoaded() const override { return true; }
    void disposeUnusedAssets() override {}
};
// Each window has a type of its own, because addWindows registers them by type.
struct AlertDialogView : Room {};
struct ConfirmDialogView : Room {};
struct CPPromptView : Room {};
struct SyncingScreenView : Room {};
struct NewDeckScreen : Room {};
struct CraftConfirmPopup : Room {};
struct CraftResultsPopup : Room {};
struct DisenchantConfirmPopup : Room {};
struct DisenchantResultsPopup : Room {};
struct CleanupConfirmPopup : Room {};
struct CleanupResultsPopup : Room {};
struct EarnCastlePopup : Room {};
struct EarnCurrencyPopupView : Room {};
struct EarnShardsPopupView : Room {};
struct HCPurchaseCompleteView : Room {};
struct NewCardsQuickView : Room {};
struct NewPackQuickView : Room {};
struct FactionUnlockedPopupView : Room {};

}  // namespace

INJECTABLE(Room)
INJECTABLE(AlertDialogView)
INJECTABLE(ConfirmDialogView)
INJECTABLE(CPPromptView)
INJECTABLE(SyncingScreenView)
INJECTABLE(NewDeckScreen)
INJECTABLE(CraftConfirmPopup)
INJECTABLE(CraftResultsPopup)
INJECTABLE(DisenchantConfirmPopup)
INJECTABLE(DisenchantResultsPopup)
INJECTABLE(CleanupConfirmPopup)
INJECTABLE(CleanupResultsPopup)
INJECTABLE(EarnCastlePopup)
INJECTABLE(EarnCurrencyPopupView)
INJECTABLE(EarnShardsPopupView)
INJECTABLE(HCPurchaseCompleteView)
INJECTABLE(NewCardsQuickView)
INJECTABLE(NewPackQuickView)
INJECTABLE(FactionUnlockedPopupView)

template <class... Views>
void addWindows(WindowController& windows) {
    (windows.add<Views>(), ...);
}

}  // namespace quill

namespace lab {

using namespace quill;

namespace {

// What players buy now and then.
constexpr const char* WARES[] = {"booster_pack",  "booster_pack", "mini_pack",
                                 "todays_letter", "gilded_pack",  "goose_company",
                                 "deckSlot",      "castle_book",  "newcomers_parcel",
                                 "__timed_deal",  "three_entries"};

}  // namespace

Villager::Villager(platform::Network& shared, std::uint64_t seed, const std::string& version,
                   std::shared_ptr<const json::object> content)
    : dice_(seed) {
    // The client's own randomness gets the next seed, so that it does not run in step with the
    // player's dice_.
    random = platform::Random(seed + 1);
    injector.mapInstance(shared);
    openStorage();
    get<BuildSettings>().payloadKey = PAYLOAD_KEY;
    addScreens();
    get<CMSModel>().set(version, std::move(content));
    listen(LOG_ERROR, [this](const LoggedError& error) { errors.push_back(error.message); });
    // The game begins anew then.
    listen(MenuEvent::CRITICAL_FAILURE_REBOOT, [this] {
        // loadAll sets isLoaded_ to false, so the villager is not quiet again until a load has
        // succeeded.
        get<MainDataLoader>().reset();
        loadAll();
    });
}

// Registers the views first, then starts the parts that listen, and switches to the start screen
// last, so that this state has its view and the listeners hear what follows.
void Villager::addScreens() {
    for (const char* state : {States::SPLASH_SCREEN, States::START_SCREEN, States::MY_CARDS}) {
        get<StateMap>().add<Room>(state);
    }
    addWindows<AlertDialogView, ConfirmDialogView, CPPromptView, SyncingScreenView, NewDeckScreen,
               CraftConfirmPopup, CraftResultsPopup, DisenchantConfirmPopup, DisenchantResultsPopup,
               CleanupConfirmPopup, CleanupResultsPopup, EarnCastlePopup, EarnCurrencyPopupView,
               EarnShardsPopupView, HCPurchaseCompleteView, NewCardsQuickView, NewPackQuickView,
               FactionUnlockedPopupView>(get<WindowController>());
    start<AccessDeniedResendBacklog>();
    start<MaintainAuthentication>();
    start<MetaGameConfig>();
    start<UserCardsLoader>();
    start<UserCurrencyModel>();
    start<UserStoreTrackingModel>();
    start<FactionUnlockedReceiver>();
    start<ShowRewardsFromServer>();
    start<DeckEditorModel>();
    start<DeckEditorSaver>();
    get<AppPauseState>().setup(&stage);
    start<TweenController>();
    get<StateController>().startup();
    send(StateEvent::SWITCH_STATE, {States::START_SCREEN});
}

// The common end of arrive and comeBack, for which the account must be set. loadAll does not wait
// for the socket: a load that fails is tried again.
void Villager::connect(const server::Ports& ports) {
    auto& sockets = get<SocketService>();
    sockets.addServer("meta", "ws://127.0.0.1", {ports.meta});
    sockets.startConnection("meta");
    loadAll();
}

void Villager::arrive(const server::Ports& ports) {
    get<UrlRequestBuilder>().configure("http://127.0.0.1:" + std::to_string(ports.api) + "/api/");
    // ports is captured by value, as the answer may come after arrive has returned.
    get<RequestLoginToken>().createNewAutomatic(false,
                                                [this, ports](LoginResult) { connect(ports); });
}

// before must still be alive. The new client takes its files, as on the same device, and its id
// and token in place of a new login. The old one is left with the fresh files.
void Villager::comeBack(const server::Ports& ports, Villager& before) {
    std::swap(files, before.files);
    get<UrlRequestBuilder>().configure("http://127.0.0.1:" + std::to_string(ports.api) + "/api/");
    const std::string token = before.get<Auth>().getToken();
    get<User>().setup({{"id", before.userId()}, {"token", token}});
    connect(ports);
}

// Asks for the version first and for the player's data after it. Only both together count as
// loaded: an empty version or a failure leads to another try after 10 seconds of the client's own
// time.
void Villager::loadAll() {
    isLoaded_ = false;
    get<CMSSwitcher>().loadLatest([this](const std::string& version) {
        get<DeckEditorModel>().cmsVersion = version;
        get<MainDataLoader>().execute([this, version](bool success) {
            isLoaded_ = success && !version.empty();
            if (!isLoaded_) tweener.after(10, life, [this] { loadAll(); });
        });
    });
}

std::string Villager::userId() { return get<User>().userId(); }

// Deeds that do not touch underWay_, such as writing a card or deleting a deck, can hold this back
// only through the view lock.
bool Villager::isQuiet() {
    return isLoaded_ && underWay_ == 0 && !get<ViewController>().isLocked();
}

// The keys must match those of Life::difference: kind, space, name. Points, silver and deck slots
// have no name, so their keys end in the space. Cards in decks are counted by copy: three of card
// x in deck 12 give the key "deck 12x" the value 3.
std::map<std::string, std::int64_t> Villager::belongings() {
    std::map<std::string, std::int64_t> owned;
    for (const UserCard& card : get<UserCardsModel>().all()) {
        owned["card " + card.name] = card.quantity;
    }
    for (const auto& group : get<UserPacksModel>().getAsList()) {
        owned["pack " + group->name] = std::ssize(group->packs);
    }
    for (const auto& deck : get<UserDecksModel>().all()) {
        for (const std::string& card : deck->getCardList()) ++owned["deck " + deck->id + card];
    }
    for (const std::string& castle : get<UserCastlesModel>().getList()) {
        owned["castle " + castle] = 1;
    }
    for (const Team* team : get<TeamsModel>().all(get<DeckEditorModel>().cmsVersion)) {
        // A locked faction becomes 0 here and is erased below.
        owned["faction " + team->name] = get<UserFactionsModel>().isUnlocked(team->name);
    }
    owned["deckSlot "] = get<UserStoreTrackingModel>().deckSlots();
    owned["points "] = get<UserCurrencyModel>().amount();
    owned["silver "] = get<UserHardCurrencyModel>().amount();
    // The server's side holds only amounts above zero, so a zero left here would look like a
    // difference.
    std::erase_if(owned, [](const auto& entry) { return entry.second == 0; });
    return owned;
}

// ---- What players do ----

std::string Villager::act() {
    // Entries are drawn evenly, so a deed that stands here twice comes twice as often: opening a
    // pack has 2 chances of 11.
    static constexpr std::pair<const char*, bool (Villager::*)()> DEEDS[] = {
        {"buys", &Villager::buy},
        {"buys the card of the day", &Villager::buyCardOfTheDay},
        {"opens a pack", &Villager::openPack},
        {"opens a pack", &Villager::openPack},
        {"opens the free letter", &Villager::openFreePack},
        {"writes a card", &Villager::writeCard},
        {"scrapes a card", &Villager::scrapeCard},
        {"cleans up", &Villager::cleanUp},
        {"edits a deck", &Villager::editDeck},
        {"makes a deck", &Villager::makeDeck},
        {"deletes a deck", &Villager::deleteDeck},
    };
    // A popup left from an earlier deed would still be shown, and confirm could answer that one.
    get<WindowController>().hideAll();
    const auto& [name, deed] = DEEDS[dice_.below(std::size(DEEDS))];
    return (this->*deed)() ? name : "";
}

// Counts before the start, as a chain may end within it. The count falls whether the chain ended
// well or threw; the error itself is not looked at here.
void Villager::run(Chain<> chain) {
    ++underWay_;
    ChainRun::start(std::move(chain), life, tweener,
                    [this](const std::exception_ptr&) { --underWay_; });
}

// Does what the press of a popup's button would: sends CONFIRMED with the popup's own data, then
// closes it. When the client has not shown the window, nothing happens.
void Villager::confirm(const char* window) {
    auto& windows = get<WindowController>();
    if (!windows.isShown(window)) return;
    const auto popup = windows.showWindow(window);
    popup->events().send(WindowResult::CONFIRMED, popup->externalData());
    windows.hideWindow(window);
}

bool Villager::buy() {
    // below(4) gives 0 to 3, so one purchase in four asks for the silver exchange.
    run(askToBuy(WARES[dice_.below(std::size(WARES))], dice_.below(4) == 0));
    return true;
}

// item is taken by value, as the coroutine may live on after buy has returned. Whether the player
// can pay is not checked before asking. The answer is dropped: Life compares afterwards what both
// sides say is owned.
Chain<> Villager::askToBuy(std::string item, bool useSilverExchange) {
    const json::object wish = {{"itemName", item},
                               {"useSilverExchange", useSilverExchange},
                               {"cmsVersion", get<DeckEditorModel>().cmsVersion}};
    (void)co_await get<SocketMetaGameRequestManager>().ask(
        {.route = "buyStoreItem", .answerRoute = "purchasingResult", .data = wish});
}

bool Villager::buyCardOfTheDay() {
    // Whether there is a deal shows only in the answer, so the deed counts as begun either way.
    run(askForTheCardOfTheDay());
    return true;
}

Chain<> Villager::askForTheCardOfTheDay() {
    auto& meta = get<SocketMetaGameRequestManager>();
    const auto deals =
        co_await meta.ask({.route = "getDailyDeal", .answerRoute = "getDailyDealResult"});
    // Without an answer or without deals the chain ends here and buys nothing. Otherwise the last
    // deal is bought at the price just heard.
    if (!deals || deals->records("deals").empty()) co_return;
    const Received deal = deals->records("deals").back();
    const json::object wish = {
        {"cardName", deal.text("card")}, {"price", deal.number("price")}, {"quantity", 1}};
    (void)co_await meta.ask(
        {.route = "buyDailyDeal", .answerRoute = "buyDailyDealResult", .data = wish});
}

// The pack is collected and marked as opened only when contents came; without them the deed is
// merely over. pack is copied into the callback, since the caller's list of groups may be gone by
// then.
void Villager::open(const UserPack& pack, bool isFree) {
    ++underWay_;
    get<OpenPack>().open(pack, isFree, false, life, [this, pack](const auto& contents) {
        --underWay_;
        if (!contents) return;
        get<OpenPack>().collect(*contents);
        get<UserPacksModel>().saveOpened(pack);
    });
}

bool Villager::openPack() {
    const auto groups = get<UserPacksModel>().getAsList();
    // any draws below the size of the list, so an empty one must not reach it.
    if (groups.empty()) return false;
    open(*any(groups)->getTopPack(), false);
    return true;
}

bool Villager::openFreePack() {
    if (get<UserStoreTrackingModel>().freePackTimeRemaining() > 0) return false;
    open(*get<UserPacksModel>().getTimedFreePack()->getTopPack(), true);
    return true;
}

bool Villager::writeCard() {
    const std::string& version = get<DeckEditorModel>().cmsVersion;
    // Draws from all cards of the version, whether or not the player can pay for them. If no
    // window comes up, confirm does nothing, and the deed still counts as begun.
    const auto& cards = get<CardModel>().allByName(version);
    get<Crafting>().craft(any(cards), version);
    confirm(Windows::CRAFT_CONFIRM);
    return true;
}

bool Villager::scrapeCard() {
    const auto cards = get<UserCardsModel>().all();
    get<Crafting>().disenchant(any(cards).name, get<DeckEditorModel>().cmsVersion);
    confirm(Windows::DISENCHANT_CONFIRM);
    return true;
}

bool Villager::cleanUp() {
    get<CleanupCards>().execute();
    confirm(Windows::CLEANUP_CONFIRM);
    return true;
}

bool Villager::editDeck() {
    const auto& decks = get<UserDecksModel>().all();
    if (decks.empty()) return false;
    send(CardsEvent::DECK_SELECT, {any(decks)->id});
    auto& editor = get<DeckEditorModel>();
    // Up to five times, one random card of the deck is swapped and then one of the unused cards.
    // The deck is fetched anew each round, because the swaps change it.
    for (int i = 0; i < 5; ++i) {
        const auto deck = editor.current();
        if (!deck) return false;
        if (!deck->getCardList().empty()) editor.swapDeckCard(any(deck->getCardList()));
        const auto unused = editor.getUnusedCards();
        if (unused.empty()) continue;
        const UserCard& card = any(unused);
        if (card.quantity > 0) editor.swapCollectionCard(card.name);
    }
    send(CardsEvent::SILENT_SAVE);
    // Counted before the call, as the callback may come at once when nothing is left to save.
    ++underWay_;
    get<DeckEditorSaveRequests>().completeBeforeScreenLoad([this] { --underWay_; });
    return true;
}

bool Villager::makeDeck() {
    get<NewDeckMaker>().teamsSelected({"crusaders"}, true);
    return true;
}

bool Villager::deleteDeck() {
    const auto& decks = get<UserDecksModel>().all();
    // At least two decks remain after a deletion.
    if (decks.size() < 3) return false;
    // Enters after the question to the player, so there is no window to confirm.
    get<DeckEditorSaver>().deleteDeckConfirmed(any(decks)->id);
    return true;
}

}  // namespace lab
