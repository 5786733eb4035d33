#include "client/core/collection/MyCardsViewStateModel.h"

namespace quill {

INJECTABLE(MyCardsViewStateModel)

void MyCardsViewStateModel::setState(std::string_view state) {
    if (state == state_) return;
    state_ = state;
    send(MY_CARDS_VIEW_STATE_UPDATE);
}

}  // namespace quill
