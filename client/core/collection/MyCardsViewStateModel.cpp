#include "client/core/collection/MyCardsViewStateModel.h"

#include <utility>

#include "client/controller/StateController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"

namespace quill {

INJECTABLE(MyCardsViewStateModel)

void MyCardsViewStateModel::postConstruct() {
    listen(StateEvent::DISPLAYED, &MyCardsViewStateModel::onDisplayed);
}

void MyCardsViewStateModel::setState(std::string_view state) {
    if (state == state_) return;
    state_ = state;
    send(MY_CARDS_VIEW_STATE_UPDATE);
}

void MyCardsViewStateModel::open(std::string_view state) {
    if (states_->state() == States::MY_CARDS) return setState(state);
    awaited_ = state;
    send(StateEvent::SWITCH_STATE, {States::MY_CARDS});
}

void MyCardsViewStateModel::onDisplayed(const StateChange& change) {
    const std::string_view awaited = std::exchange(awaited_, {});
    if (!awaited.empty() && change.state == States::MY_CARDS) setState(awaited);
}

}  // namespace quill
