/*
 * Passes the event's address to the platform runtime and logs the error text if opening fails.
 */
#include "core/game_menus/OpenExternalURL.h"

#include "framework/debug/Debug.h"
#include "platform/app/Runtime.h"

namespace client {

INJECTABLE(OpenExternalURL)

void OpenExternalURL::execute(ExternalURL& evtData) {
    const auto opened = runtime_->openAddress(evtData.url);
    if (!opened) debug_->Log(opened.error().text);
}

}  // namespace client
