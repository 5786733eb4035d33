/*
 * Gives the rules their view of the client by small adapters, each of which implements one
 * interface and passes the calls on to injected services. State changes on the bus become the
 * rules' own events for the game screen, and tutorial steps go to the device's storage and to
 * analytics. mapClientOutside() binds the interfaces to these adapters, and the exchange of turns
 * to RemoteEndTurn.
 */
#include "client/core/outside/ClientOutside.h"

#include "base/BusListener.h"
#include "base/Injector.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/account/User.h"
#include "client/core/analytics/AnalyticsController.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/outside/RemoteEndTurn.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"
#include "rules/play/tutorial/NuxModel.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/EndTurnExchange.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/outside/Seat.h"
#include "rules/state/outside/TutorialMemory.h"

namespace quill {

namespace {

// Asks User at every call and keeps no copy, so a change of account shows at once.
class ClientSeat : public Seat {
public:
    std::string userId() const override { return user_->userId(); }
    std::string userName() const override { return user_->userName(); }

private:
    Inject<User> user_;
};

// Draws on two sources: the localization takes values to fill in, while content texts are looked
// up by key and version.
class ClientGameTexts : public GameTexts {
public:
    std::string get(std::string_view key, const std::vector<std::string>& values) const override {
        return packaged_->getText(key, values);
    }
    std::string getOfContent(std::string_view key, std::string_view version) const override {
        return content_->getAndParse(key, version);
    }

private:
    Inject<LocalizationRepository> packaged_;
    Inject<LocalizedCMSText> content_;
};

// Answers from the client's state controller and match, and translates state changes into
// GameScreenEvent.
class ClientGameScreen : public GameScreen, public BusListener {
public:
    void postConstruct() {
        listen(StateEvent::SWITCH_STATE, &ClientGameScreen::onSwitch);
        listen(StateEvent::DISPLAYED, &ClientGameScreen::onDisplayed);
    }

    bool inGame() const override { return states_->inGame(); }
    bool showsStartingHands() const override { return match_->waitingToDisplayCards(); }
    void explain(const std::string& text) override { dialogs_->basic(text); }

private:
    void onSwitch(const StateChange& change) {
        // Sent for every switch to another state than GAME, also from one menu to the next, so
        // LEFT doesn't prove that a game was on. SHOWN waits for DISPLAYED rather than for the
        // switch.
        if (change.state != States::GAME) send(GameScreenEvent::LEFT);
    }
    void onDisplayed(const StateChange& change) {
        if (change.state == States::GAME) send(GameScreenEvent::SHOWN);
    }

    Inject<DialogPopupController> dialogs_;
    Inject<MatchModel> match_;
    Inject<StateController> states_;
};

/// Grows when the lessons change, so that their numbers aren't mixed.
constexpr std::int32_t NUX_VERSION = 112;

// Names must match in full and in case. A step that isn't here is reported only if it has one of
// the prefixes in isReported() or the caller insists.
constexpr const char* REPORTED[] = {
    // In the lessons.
    "ShowWelcome", "ShowGreetings", "Track_SelectedUnit", "Track_MovedUnit", "Track_PlayedUnit",
    "Track_SubmittedTurn", "SubmitButton", "SubmitButton2", "SubmitButton3", "FirstMatch",
    "FirstMatchDestroyBase", "SecondTurnIntro", "MulliganExplain", "TutorialLost",
    "IntroPirateMatch", "PirateMatchGoldTurn3", "PirateMatchGoldTurn4", "PirateMatchExpensiveUnit",
    "PiratePlayedUnit", "PirateVictoryPopupsComplete", "CrusadersStart", "CrusadersHeal",
    "WarlockBegin", "WarlockZoneEnemy", "WarlockZonePartTwo", "WarlockTooltip2",
    "TrackingBlockIntro", "TrackingBlockSuccess", "TrackingSlowUnit", "TrackingSlowUnitSuccess",
    // Around them.
    "Track_ShowQuestsPopup", "Track_ShowBattlePopup", "Track_ShowNamePrompt", "Track_NameComplete",
    "DeckEditInstructions", "DeckEditComplete", "StartNux", "StartNuxPrompt", "AccountScreenShown",
    "MyCardsNux", "AccountNewPlayer", "AccountLoginExisting", "OpenPacksButton", "GoToPacksScreen",
    "OpenPackSuccess", "OpenPack", "ShowQuests", "GoToBattleScreen", "ShowBackButton",
    "ClickBackButton", "QuestsLoaded", "LoadNewPack", "DisplayNewPack", "LoadStartScreen",
    "DrawStartScreen", "LoadPackImages", "LoadPackCMS", "ShowBattleButton", "PromptMyCards"};

bool isReported(std::string_view step) {
    // The step is a string_view, so the texts are compared and not the pointers. The prefixes
    // cover names with varying ends: "TutorialLost2" passes though it isn't listed, "FirstMatch2"
    // doesn't.
    return std::ranges::count(REPORTED, step) > 0 || step.starts_with("TutorialLost") ||
           step.starts_with("ProcessVictory_");
}

/// Keeps the steps of the tutorial on the device, and reports those that tell how far players come.
class ClientTutorialMemory : public TutorialMemory {
public:
    void add(const std::string& step) override { storage_->setData(NuxModel::REPO, step, true); }
    bool has(const std::string& step) override {
        // Any stored value but null counts as done; add() writes true.
        return !storage_->getData(NuxModel::REPO, step).is_null();
    }
    void report(std::string_view step, bool always, const json::object& details) override {
        // `always` overrides the list, for steps that the caller wants reported whatever their
        // name.
        if (!always && !isReported(step)) return;
        // Copied because the details are const. The version is set last, so it replaces a
        // "nuxVersion" that the details may bring: "FirstMatch" is tracked as "NUX_FirstMatch"
        // with 112.
        json::object properties = details;
        properties["nuxVersion"] = NUX_VERSION;
        analytics_->track("NUX_" + std::string(step), properties);
    }

private:
    Inject<AnalyticsController> analytics_;
    Inject<ILocalStorage> storage_;
};

}  // namespace

INJECTABLE(ClientSeat)
INJECTABLE(ClientTutorialMemory)
INJECTABLE(ClientGameTexts)
INJECTABLE(ClientGameScreen)

void mapClientOutside(Injector& injector) {
    // The adapters above are in an unnamed namespace, so they can be bound only in this file; a
    // new one needs its line here.
    injector.mapInterface<Seat, ClientSeat>();
    injector.mapInterface<GameTexts, ClientGameTexts>();
    injector.mapInterface<GameScreen, ClientGameScreen>();
    injector.mapInterface<TutorialMemory, ClientTutorialMemory>();
    injector.mapInterface<EndTurnExchange, RemoteEndTurn>();
}

}  // namespace quill
