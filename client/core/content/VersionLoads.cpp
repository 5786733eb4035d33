/*
 * Loads content versions for one owner and remembers those whose data passed the loader's check,
 * so that later calls are answered at once; a version that failed is requested anew.
 */
#include "client/core/content/VersionLoads.h"

#include "base/FastEventBus.h"
#include "client/core/content/CMSLoader.h"

namespace quill {

void VersionLoads::load(const std::string& version, std::function<void(bool)> callback) {
    if (version.empty() || loaded_.contains(version)) return callback(true);
    const auto loaded = [this, version, callback](const CMSLoader::Data& data) {
        if (!data || !CMSLoader::isValid(*data)) return callback(false);
        // insert() reports true just for the first of two overlapping requests, so the event is
        // sent once.
        if (loaded_.insert(version).second) fastBus_->send(CMSVersionEvent::LOADED, {version});
        callback(true);
    };
    loader_->request(version, loaded, [callback] { callback(false); });
}

}  // namespace quill
