/*
 * Connects the game rules to the full client. The rules ask for a seat, texts, a screen, a
 * tutorial memory and a way to end the turn through interfaces, and mapClientOutside tells the
 * injector which class answers for each. The adapters hold no state of their own; each call is
 * passed on to an injected service.
 */
#include "core/game/loading/ClientOutside.h"

#include "controller/state/StateController.h"
#include "controller/window/DialogPopupController.h"
#include "core/cms/texts/LocalizedCMSText.h"
#include "core/game/match/MatchModel.h"
#include "core/game/match/live/RemoteEndTurn.h"
#include "core/game/nux/NuxModel.h"
#include "core/game/outside/EndTurnExchange.h"
#include "core/game/outside/GameScreen.h"
#include "core/game/outside/GameTexts.h"
#include "core/game/outside/Seat.h"
#include "core/game/outside/TutorialMemory.h"
#include "core/user/User.h"
#include "framework/injector/Injector.h"
#include "framework/localization/LocalizationRepository.h"
#include "framework/storage/ILocalStorage.h"
#include "platform/data/Json.h"

namespace client {

namespace {

// Answers from the signed-in User at each call, so a change of user is seen at once. HeadlessMatch
// instead writes the player into the Seat it gets.
class UserSeat : public Seat {
public:
    std::string userId() const override { return user_->userId(); }
    std::string userName() const override { return user_->userName(); }

private:
    Inject<User> user_;
};

// Draws on two sources: get reads the packaged texts, while getOfContent reads those that belong
// to one content version, so a match can keep the wording of its own version.
class LocalizedGameTexts : public GameTexts {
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

// Gathers what the rules want to know of the screen from three services, so that they depend on
// GameScreen alone.
class ClientScreen : public GameScreen {
public:
    bool inGame() const override { return states_->inGame(); }
    bool showsStartingHands() const override { return match_->waitingToDisplayCards(); }
    void explain(const std::string& text) override { dialogs_->basic(text); }

private:
    Inject<DialogPopupController> dialogs_;
    Inject<MatchModel> match_;
    Inject<StateController> states_;
};

// Keeps the tutorial steps in local storage, in the NuxModel::REPO section with the step as key.
class StoredTutorialMemory : public TutorialMemory {
public:
    void add(const std::string& step) override { storage_->setData(NuxModel::REPO, step, true); }
    bool has(const std::string& step) override {
        // Tests for presence and not for the value: add stores true, but any stored value other
        // than null counts as done.
        return !storage_->getData(NuxModel::REPO, step).is_null();
    }

private:
    Inject<ILocalStorage> storage_;
};

}  // namespace

// These stand outside the unnamed namespace but in the same source file, the one place where the
// four classes can be named.
INJECTABLE(UserSeat)
INJECTABLE(LocalizedGameTexts)
INJECTABLE(ClientScreen)
INJECTABLE(StoredTutorialMemory)

void mapClientOutside(Injector& injector) {
    // Has to run before the injector is first asked for one of these interfaces, so that no object
    // is built with another answer.
    injector.mapInterface<Seat, UserSeat>();
    injector.mapInterface<GameTexts, LocalizedGameTexts>();
    injector.mapInterface<GameScreen, ClientScreen>();
    injector.mapInterface<TutorialMemory, StoredTutorialMemory>();
    injector.mapInterface<EndTurnExchange, RemoteEndTurn>();
}

}  // namespace client
