#include "client/core/store/ShowStoreOutOfDate.h"

#include "client/controller/DialogPopupController.h"
#include "client/controller/StateEvent.h"
#include "client/controller/States.h"
#include "client/controller/View.h"
#include "client/controller/WindowEvent.h"
#include "client/core/content/CMSSwitcher.h"

namespace quill {

INJECTABLE(ShowStoreOutOfDate)

void ShowStoreOutOfDate::execute() {
    content_->clearLatestVersionCache();
    const auto alert = dialogs_->basic(localeText("store.outOfDate"));
    alert->events().listen(WindowResult::CLOSED, life_,
                           [this] { send(StateEvent::SWITCH_STATE, {States::START_SCREEN}); });
}

}  // namespace quill
