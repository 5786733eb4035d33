#include "client/core/outside/ClientOutside.h"

#include "base/BusListener.h"
#include "base/Injector.h"
#include "client/controller/DialogPopupController.h"
#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/core/account/User.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/outside/ClientTutorialMemory.h"
#include "client/core/outside/RemoteEndTurn.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/outside/EndTurnExchange.h"
#include "rules/state/outside/GameScreen.h"
#include "rules/state/outside/GameTexts.h"
#include "rules/state/outside/Seat.h"

namespace quill {

namespace {

class ClientSeat : public Seat {
public:
    std::string userId() const override { return user_->userId(); }
    std::string userName() const override { return user_->userName(); }

private:
    Inject<User> user_;
};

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
        if (change.state != States::GAME) send(GameScreenEvent::LEFT);
    }
    void onDisplayed(const StateChange& change) {
        if (change.state == States::GAME) send(GameScreenEvent::SHOWN);
    }

    Inject<DialogPopupController> dialogs_;
    Inject<MatchModel> match_;
    Inject<StateController> states_;
};

}  // namespace

INJECTABLE(ClientSeat)
INJECTABLE(ClientGameTexts)
INJECTABLE(ClientGameScreen)

void mapClientOutside(Injector& injector) {
    injector.mapInterface<Seat, ClientSeat>();
    injector.mapInterface<GameTexts, ClientGameTexts>();
    injector.mapInterface<GameScreen, ClientGameScreen>();
    injector.mapInterface<TutorialMemory, ClientTutorialMemory>();
    injector.mapInterface<EndTurnExchange, RemoteEndTurn>();
}

}  // namespace quill
