/*
 * Keeps a list of content versions in local storage as one JSON array. Nothing is held in memory:
 * each change reads the stored list, alters the copy and writes it back whole.
 */
#include "core/cms/loading/CMSVersionListLoader.h"

#include <algorithm>

#include "core/cms/loading/CMSStorageKeys.h"
#include "framework/storage/ILocalStorage.h"
#include "framework/util/ServerLoaded.h"
#include "platform/data/Json.h"

namespace client {

INJECTABLE(CMSVersionListLoader)

std::vector<std::string> CMSVersionListLoader::get() const {
    const json::value stored =
        storage_->getData(CMSStorageKeys::INDEX, CMSStorageKeys::VERSION_LIST);
    std::vector<std::string> versions;
    // Nothing stored, or something other than an array, counts as an empty list.
    if (!stored.is_array()) return versions;
    for (const json::value& version : stored.get_array()) versions.push_back(toPlainText(version));
    return versions;
}

void CMSVersionListLoader::add(const std::string& version) {
    auto versions = get();
    // Keeps each version in the list once; adding "2" to "1", "2" writes nothing.
    if (std::ranges::count(versions, version)) return;
    versions.push_back(version);
    save(versions);
}

void CMSVersionListLoader::remove(const std::string& version) {
    auto versions = get();
    // erase() returns how many entries went, so storage is written only if the version was there.
    if (std::erase(versions, version)) save(versions);
}

void CMSVersionListLoader::save(const std::vector<std::string>& versions) {
    storage_->setData(CMSStorageKeys::INDEX, CMSStorageKeys::VERSION_LIST,
                      json::array(versions.begin(), versions.end()));
}

}  // namespace client
