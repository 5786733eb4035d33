#include "client/core/store/SpecialEventModel.h"

#include "client/framework/config/Config.h"

namespace quill {

INJECTABLE(SpecialEventModel)

const SpecialEvent* SpecialEventModel::getCurrentEvent(std::string_view version, double now) {
    for (const SpecialEvent& event : table(version).rows) {
        if (event.testMode && config_->devMode) return &event;
        if (event.isOn(now) && (!event.testMode || config_->beta)) return &event;
    }
    return nullptr;
}

}  // namespace quill
