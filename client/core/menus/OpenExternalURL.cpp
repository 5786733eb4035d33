#include "client/core/menus/OpenExternalURL.h"

#include "base/Debug.h"
#include "platform/app/Runtime.h"

namespace quill {

INJECTABLE(OpenExternalURL)

void OpenExternalURL::execute(ExternalURL& evtData) {
    const auto opened = runtime_->openAddress(evtData.url);
    if (!opened) debug_->Log(opened.error().text);
}

}  // namespace quill
