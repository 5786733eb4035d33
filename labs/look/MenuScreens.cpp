// Keeps pictures of all screens and windows outside of a match, for those who make or change them.

#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <stdexcept>
#include <string_view>

#include "apps/drive/commands/Tree.h"
#include "base/Received.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateMap.h"
#include "client/controller/WindowController.h"
#include "client/core/account/User.h"
#include "client/core/collection/MyCardsViewStateModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/content/CMSSwitcher.h"
#include "client/core/currencies/ShowNotEnoughCP.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/friends/UserFriendsModel.h"
#include "client/core/matchmaking/NewGameMainMethod.h"
#include "client/core/matchmaking/NewGameSettingsModel.h"
#include "client/core/quests/UserQuest.h"
#include "client/core/store/RedeemPromoCode.h"
#include "client/framework/config/Config.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/sockets/SocketService.h"
#include "client/views/cards/CardSprite.h"
#include "labs/look/CardGallery.h"
#include "labs/look/Gallery.h"
#include "platform/app/OffscreenApplication.h"
#include "platform/display/Texture.h"
#include "tests/support/Player.h"
#include "wire/messages/Tournaments.h"

namespace quill {
// Only the name is needed here, to register the window in keepWindows.
class PromoCodeWindow;
}  // namespace quill

namespace {

using quill::Received;

// An offscreen window that can be made without arguments, since Screens hands it to PlayerOn as a
// type and has no place to pass a size. The size goes through the two static fields instead, which
// therefore must be set before a Screens is made.
struct Window : platform::OffscreenApplication {
    static inline int width = 1136;
    static inline int height = 640;

    Window() : OffscreenApplication(width, height) {}
};

// A player with a server and a clock of its own, moved from screen to screen by the functions
// below. The constructor leaves it at a fixed date, with a name and with presents to look at. The
// keep helpers wait, write a picture and differ in what they open first and whether they close it
// again.
class Screens : public test::PlayerOn<Window> {
public:
    explicit Screens(std::filesystem::path folder) : folder_(std::move(folder)) {
        // These two are not among the client's own states; keepScreens goes to them by these
        // names.
        get<quill::StateMap>().add<quill::Gallery>("gallery");
        get<quill::StateMap>().add<quill::CardGallery>("cards");
        constexpr double NEW_YEAR = 1'767'440'000'000;  // of 2026, when a castle has come
        std::filesystem::create_directories(folder_);
        get<quill::Config>().os = quill::OS_PC;
        const auto versions = platform::parseJson(*packaged.read("versions/index.json"));
        // Takes the first entry of the index as the newest, so the index has to be a list that is
        // not empty and starts with the newest.
        const std::string newest(versions->as_array().front().as_string());
        server.packVersion("v3", *packaged.read("versions/" + newest + ".json"));
        // Set before setDate starts the server, and fixed, so that a run does not pick a seed of
        // its own.
        server.seed = 1;
        setDate(NEW_YEAR);
        get<quill::User>().setName("Philippa");
        // Comes after setDate, as the code is redeemed with a server that is running.
        bringPresents();
    }

    // Moves the player to another moment: the clock is set first, so that the server starts at the
    // new time. The ten seconds let the client catch up, and windows that opened meanwhile are
    // closed. main calls it a second time, so whatever is added here must bear being repeated.
    void setDate(double milliseconds) {
        clock.setWallTime(static_cast<std::int64_t>(milliseconds));
        server.start();
        // Without this the client could go on with the version it had looked up before the date
        // changed.
        get<quill::CMSSwitcher>().clearLatestVersionCache();
        advance(10);
        hideAll();
        get<quill::Auth>().saveDateCreated(1);  // so no lesson is left
    }
    // Draws first, so that the picture has the latest changes even when no time has passed. An
    // existing file of that name is replaced.
    void keep(const std::string& name) {
        display.render();
        std::ofstream(folder_ / (name + ".png"), std::ios::binary)
            << platform::encodePng(display.screenshot());
    }
    // Closes nothing, neither before nor after, so windows that the state opens by itself are in
    // the picture too. Callers who want it bare call hideAll.
    void keepState(const std::string& name, const char* state) {
        go(state);
        advance(2);
        keep(name);
    }
    // The file is named after the window, and moment is appended to tell two pictures of one
    // window apart: "QuestLogView" with "-empty" gives QuestLogView-empty.png.
    void keepWindow(const char* window, const quill::DataMapPtr& data = {}, double seconds = 2,
                    const char* moment = "") {
        get<quill::WindowController>().showWindow(window, data);
        advance(seconds);
        keep(std::string(window) + moment);
        hideAll();
    }
    /// Taps what shows or is named so.
    void tapOn(std::string_view label) {
        const auto place = apps::findTouchable(display, label);
        // Nothing catches this, so a label that has changed ends the run here.
        if (!place) throw std::runtime_error(place.error().text);
        tap(*place);
        advance(1);
    }
    // Does nothing when no card is visible, which openPack relies on while it waits. Unlike tapOn
    // it lets no time pass afterwards; the caller does that.
    void tapOnCard() {
        const auto card = findCard(*display.stage());
        if (!card) return;
        const auto place = card->boundsIn(nullptr);
        // The middle of the card: with x = 100 and a width of 80 the tap lands at 140.
        tap({place.x + place.width / 2, place.y + place.height / 2});
    }
    // Taps near the left edge at half the height, 20 and 320 on a stage 640 high, to close what is
    // open in the middle.
    void tapBeside() {
        tap({20, stage.height() / 2.0});
        advance(1);
    }
    void hideAll() {
        get<quill::WindowController>().hideAll();
        advance(0.5);
    }
    /// What the server says.
    void hear(const char* route, const char* message) {
        get<quill::SocketService>().deliver(
            quill::ServerName::META_GAME_SERVER, route,
            std::make_shared<json::object>(platform::parseJson(message)->as_object()));
        advance(0.5);
    }

private:
    /// The first one that can be seen.
    static std::shared_ptr<platform::DisplayObject> findCard(const platform::Container& around) {
        for (const auto& child : around.children()) {
            if (!child->visible()) continue;
            if (std::dynamic_pointer_cast<quill::CardSprite>(child)) return child;
            const auto* group = dynamic_cast<const platform::Container*>(child.get());
            if (const auto card = group ? findCard(*group) : nullptr) return card;
        }
        return nullptr;
    }
    // Writes a promo code with eleven rewards and redeems it, so that the collection, the packs
    // and the castles have something to show. The file has to be there before the code is
    // redeemed; the temporary stream closes at the end of its statement.
    void bringPresents() {
        std::ofstream(folder.path / "codes.json") << R"([{"code": "HARE", "reward": [
            "cardPoints,50000", "silverAward,500", "cards,hedgehog", "cards,captain_honk",
            "cards,griffon", "cards,griffon", "pack,booster_pack", "pack,booster_pack",
            "pack,gilded_pack", "castleEarned,candle", "factionUnlocked,pirates"]}])";
        get<quill::RedeemPromoCode>().execute("HARE", [](bool) {});
        // Each round waits two seconds and then closes what has opened, with half a second more in
        // hideAll: 12 rounds take 30 seconds. Presents that open one after another are cleared
        // this way, which a single hideAll would not do.
        for (int i = 0; i < 12; ++i) {
            advance(2);
            hideAll();
        }
    }

    // Where the pictures go. It is not the inherited folder, into which codes.json is written.
    std::filesystem::path folder_;
};

// Wraps the text the way the windows get data from the server, as a Received object under the
// given key. The text must be a JSON object.
quill::DataMapPtr reward(const char* key, const char* text) {
    return quill::DataMap::with(key, Received(platform::parseJson(text)->as_object()));
}

// Has to run before keepWindows, which opens the quest log and the friends window; they would have
// no quests and friends from here otherwise.
void fillHouse(Screens& screens) {
    screens.hear("updateQuests", R"({"canDelete": true, "nextQuestTime": 3600, "quests": [
        {"name": "everybody_honk", "quantity": 12, "quantityComplete": 3, "cpReward": 50,
         "displayAsNew": true},
        {"name": "full_hands", "quantity": 5, "quantityComplete": 4, "packReward": 1}]})");
    screens.get<quill::UserFriendsModel>().loadFriendData(
        {{"a", "Rosamund", true, 7, 420},
         {"b", "Brother Ambrose the Elder", false, 2},
         {"c", "Honk"}});
}

// Needs at least one unopened pack and the packs screen on display. The first four pictures follow
// the opening a second apart; tapOn has already waited one second before the first.
void openPack(Screens& screens) {
    constexpr const char* OVER = "Click to Continue";
    screens.tapOn("Open Now");
    for (const char* moment : {"packs-1", "packs-2", "packs-3", "packs-4"}) {
        screens.keep(moment);
        screens.advance(1);
    }
    // Turns cards until the closing words appear. While no card can be seen yet, the tap does
    // nothing and the 0.3 seconds still pass, so the loop also waits out an animation.
    while (!test::shows(*screens.display.stage(), OVER)) {
        screens.tapOnCard();
        screens.advance(0.3);
    }
    screens.advance(1);
    screens.keep("packs-opened");
    screens.tapOn(OVER);
    screens.advance(1);
}

void keepScreens(Screens& screens) {
    using quill::MyCardsViewStateModel;
    namespace States = quill::States;
    // Pairs of a file name and a state. The last two states are those the constructor of Screens
    // has added.
    const std::pair<const char*, const char*> rooms[] = {
        {"start", States::START_SCREEN},
        {"shop", States::STORE_MAIN},
        {"cards", States::MY_CARDS},
        {"packs", States::OPEN_PACKS},
        {"draft", States::DRAFT_MAIN},
        {"battle", States::NEW_GAME_MULTIPLAYER},
        {"account", States::ACCOUNT_MANAGEMENT},
        {"login-name", States::LOGIN_SCREEN},
        {"login-email", States::ACCOUNT_EMAIL_SCREEN},
        {"login-password", States::PASSWORD_SCREEN},
        {"gallery", "gallery"},
        {"all-cards", "cards"},
    };
    // Each state is kept twice: first with the windows it opens by itself, then with them closed.
    // "start" gives start.png and start-alone.png.
    for (const auto& [name, state] : rooms) {
        screens.hideAll();
        screens.keepState(name, state);
        screens.hideAll();
        screens.keep(std::string(name) + "-alone");
    }
    // The mode is set before the state is entered again; "battle" above was kept from the same
    // state.
    screens.get<quill::NewGameSettingsModel>().setMode(quill::NewGameMainMethod::SINGLE_PLAYER);
    screens.keepState("practice", States::NEW_GAME_MULTIPLAYER);
    screens.go(States::MY_CARDS);
    screens.get<MyCardsViewStateModel>().setState(MyCardsViewStateModel::CRAFTING);
    screens.advance(1);
    screens.keep("cards-crafting");
    // Taps the first visible card, which tapBeside closes again below.
    screens.tapOnCard();
    screens.advance(1);
    screens.keep("cards-large");
    screens.tapBeside();
    // Back to the main view first, since the next tap looks for the label of a deck.
    screens.get<MyCardsViewStateModel>().setState(MyCardsViewStateModel::MAIN);
    screens.advance(0.5);
    // The label comes from the model, not from a fixed text, and there must be at least one deck.
    screens.tapOn(screens.get<quill::UserDecksModel>().all().front()->label);
    screens.keep("cards-deck");
    screens.tapOn("Options");
    screens.keep("cards-deck-options");
    screens.tapBeside();
    screens.hideAll();
    screens.keepState("packs-before", States::OPEN_PACKS);
    // Uses packs that bringPresents has brought, so it comes after the picture "packs-before".
    openPack(screens);
    screens.go(States::START_SCREEN);
    screens.hideAll();
}

// The windows get made-up data directly, so nothing has to be earned or bought for them.
void keepPresents(Screens& screens) {
    const auto show = [&](const char* window, const char* data) {
        screens.keepWindow(window, reward("reward", data));
    };
    show("EarnCurrencyPopupView", R"({"amount": 500})");
    show("EarnShardsPopupView", R"({"amount": 500})");
    show("HCPurchaseCompleteView", R"({"points": 1200})");
    show("EarnCastlePopup", R"({"castle": "candle"})");
    show("NewCardsQuickView", R"({"cards": ["captain_honk", "griffon", "squire"]})");
    show("NewPackQuickView", R"({"packName": "booster_pack", "count": 3})");
    show("QuestCompletePopupView", R"({"name": "everybody_honk", "daily": "1", "cpAmount": 50,
                                       "quantity": "12"})");
    show("EndOfSeasonPopupViewV2", R"({})");
    show("EndOfSeasonPopupViewV3", R"({"seasonName": "spring"})");
    show("EndOfSeasonDeckRanks", R"({"bestRank": 5})");
    show("NewSeasonRankPopup", R"({"badgeLevel": 5, "scoreUpdate": 1200})");
    screens.keepWindow("FactionUnlockedPopupView",
                       quill::DataMap::with("teamName", std::string("pirates")));
    screens.keepWindow("RankIncreasePopup",
                       reward("ranked", R"({"prevBadgeLevel": 4, "newBadgeLevel": 5,
                                            "scoreUpdate": 1200})"),
                       4);
    for (const char* window : {"DraftCompleteView", "DraftEndGameView"}) {
        // Five games with mixed results, given to both windows alike.
        const wire::DraftResult result{.gameResults = {{true, false, true, true, false}}};
        screens.keepWindow(window, quill::DataMap::with("draft", result));
    }
}

void keepWindows(Screens& screens) {
    auto& dialogs = screens.get<quill::DialogPopupController>();
    // The dialogs are opened through their controller and not by the name of a window, so
    // keepWindow cannot be used, and waiting, keeping and hiding are written out.
    dialogs.basicWithTitle("A title", "Words that somebody reads, or not.");
    screens.advance(1);
    screens.keep("alert");
    screens.hideAll();
    dialogs.confirm("Shall the snails rest?", {}, {}, quill::DialogPopupController::loss());
    screens.advance(1);
    screens.keep("question");
    screens.hideAll();
    // These are opened without data and show what the models hold by now, such as the quests and
    // friends from fillHouse.
    for (const char* window :
         {"OutOfDateView", "AccountRequiredWindow", "EnterUserNameWindow", "OptionsWindow",
          "LanguageWindow", "NewsPopup", "GameModePopup", "NewDeckScreen", "DraftPaymentView",
          "StoreEventPopup", "RankedDetailPopup", "QuestLogView", "FriendManagerPopup",
          "ReplaysPopup", "PackInfoView"}) {
        screens.keepWindow(window);
    }
    // The window must be added before showWindow can find it by its name.
    screens.get<quill::WindowController>().add<quill::PromoCodeWindow>();
    screens.keepWindow("PromoCodeWindow");
    const auto deck = screens.get<quill::UserDecksModel>().all().front();
    screens.keepWindow("DeckSelectPopup", quill::DataMap::with("allowClose", true));
    // This window is handed the deck itself, the next one only its id.
    screens.keepWindow("DeckLookPopup", quill::DataMap::with("deck", *deck));
    screens.keepWindow("CastleSelectPopup", quill::DataMap::with("deckId", deck->id));
    screens.keepWindow("RealtimeQueueView", quill::DataMap::with("averageTime", 25));
    screens.keepWindow("StoreQuantityPopup",
                       quill::DataMap::with("itemName", std::string("booster_pack")));
    screens.keepWindow("DeckBuyPopup",
                       quill::DataMap::with("itemName", std::string("goose_company")));
    screens.keepWindow(
        "CPPromptView",
        quill::DataMap::with("shortage",
                             quill::Shortage{"store", "booster_pack", 100,
                                             screens.get<quill::UserCardsModel>().version()}));
    // One map serves all six windows, so it carries the keys of each; a new window in the list may
    // need a key added here. The price is a number, while "earned" is text that is already
    // formatted.
    const auto craft = quill::DataMap::with("cardTitle", std::string("The Captain"));
    craft->set("price", 1250).set("total", 3).set("cardCount", 7).set("isCP", true);
    craft->set("earned", "1,250");
    for (const char* window :
         {"CraftConfirmPopup", "CraftResultsPopup", "DisenchantConfirmPopup",
          "DisenchantResultsPopup", "CleanupConfirmPopup", "CleanupResultsPopup"}) {
        screens.keepWindow(window, craft);
    }
}

}  // namespace

int main(int count, char** arguments) {
    // The count is checked first, so arguments[1] is not read when it is missing. An argument that
    // starts with a dash is answered with the usage line.
    if ((count != 2 && count != 4) || arguments[1][0] == '-') {
        fmt::print(stderr, "menu-screens FOLDER [WIDTH HEIGHT]\n");
        return 2;
    }
    if (count == 4) {
        // Must happen before Screens is made, as the window reads its size while it is
        // constructed.
        Window::width = std::stoi(arguments[2]);
        Window::height = std::stoi(arguments[3]);
    }
    Screens screens(arguments[1]);
    fillHouse(screens);
    keepWindows(screens);
    keepPresents(screens);
    // Comes after the windows and presents, since it opens packs and leaves the player changed.
    keepScreens(screens);
    // In milliseconds, as setDate takes them: 604,800,000.
    constexpr double A_WEEK = 7.0 * 24 * 3600 * 1000;
    screens.setDate(double(screens.clock.wallTime()) + A_WEEK);
    screens.keepWindow("SpecialEventPopup");
    // Replaces the quests from fillHouse with an empty list, to show the log with nothing in it.
    screens.hear("updateQuests", R"({"canDelete": true, "quests": []})");
    screens.keepWindow("QuestLogView", {}, 2, "-empty");
}
