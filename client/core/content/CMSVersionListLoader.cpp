/*
 * Keeps the list of stored versions as one JSON array in the device's storage. Nothing is held in
 * memory: each change reads the list, edits the copy and writes it back whole.
 */
#include "client/core/content/CMSVersionListLoader.h"

#include <algorithm>

#include "base/JsonLists.h"
#include "client/core/content/CMSStorageKeys.h"
#include "client/framework/storage/ILocalStorage.h"

namespace quill {

INJECTABLE(CMSVersionListLoader)

std::vector<std::string> CMSVersionListLoader::get() const {
    return readTexts(storage_->getData(CMSStorageKeys::INDEX, CMSStorageKeys::VERSION_LIST));
}

void CMSVersionListLoader::add(const std::string& version) {
    auto versions = get();
    // A version that is already listed keeps its place, so the order is that of first adding, not
    // of last use.
    if (std::ranges::count(versions, version)) return;
    versions.push_back(version);
    save(versions);
}

void CMSVersionListLoader::remove(const std::string& version) {
    auto versions = get();
    // erase() returns how many entries went, so an unlisted version causes no write.
    if (std::erase(versions, version)) save(versions);
}

void CMSVersionListLoader::save(const std::vector<std::string>& versions) {
    storage_->setData(CMSStorageKeys::INDEX, CMSStorageKeys::VERSION_LIST,
                      json::array(versions.begin(), versions.end()));
}

}  // namespace quill
