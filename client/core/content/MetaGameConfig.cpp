/*
 * Takes the first row of each loaded version's MetaGameConfig table as the current limits and
 * announces the change, unless a row with a later time was applied before.
 */
#include "client/core/content/MetaGameConfig.h"

#include "platform/data/Json.h"

namespace quill {

INJECTABLE(MetaGameConfig)

void MetaGameConfig::postConstruct() {
    listen(CMSVersionEvent::LOADED, &MetaGameConfig::onVersionLoaded);
}

void MetaGameConfig::onVersionLoaded(const CMSVersion& loaded) {
    const json::value* rows = cms_->getTable(loaded.version, "MetaGameConfig");
    if (!rows) return;
    const json::value& first =
        rows->is_array() ? rows->get_array().front() : rows->get_object().begin()->value();
    const json::object* row = first.if_object();
    if (!row) return;
    const std::int32_t rowTime = toWhole(platform::member(*row, "time"));
    // Versions may load in any order: after a row of time 20, one of 10 is ignored, while another
    // of 20 is applied and announced again.
    if (rowTime < appliedTime_) return;
    appliedTime_ = rowTime;
    load(*row);
    send(MetaGameConfigEvent::UPDATE);
}

}  // namespace quill
