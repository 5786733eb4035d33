#include "client/framework/assets/AssetQueue.h"

#include <algorithm>

#include "base/Debug.h"
#include "base/MultiLoadCallback.h"
#include "platform/events/CallEach.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(AssetDownloads)

namespace {

constexpr std::size_t AHEAD = 4;  // files that are made ready at the same time

bool contains(const std::vector<std::string>& list, const std::string& name) {
    return std::find(list.begin(), list.end(), name) != list.end();
}

}  // namespace

void AssetQueue::preload(const std::string& name, Callback callback) {
    if (has(name)) {
        if (callback) callback();
        return;
    }
    if (callback) callbacks_[name].push_back(std::move(callback));
    if (contains(waiting_, name) || repairing_.contains(name)) return;
    waiting_.push_back(name);
    if (waiting_.size() <= AHEAD) prepare(name);
    if (waiting_.size() == 1) tweener_->after(platform::NEXT_FRAME, life_, this, &AssetQueue::next);
}

void AssetQueue::preloadPermanent(const std::string& name, Callback callback) {
    permanent_.insert(name);
    preload(name, std::move(callback));
}

void AssetQueue::preloadAll(const std::vector<std::string>& names, Callback callback) {
    const auto join = std::make_shared<MultiLoadCallback>(std::move(callback));
    for (const auto& name : names) join->add(name);
    for (const auto& name : names) preload(name, [join, name] { join->completeItem(name); });
    join->flushIfUnused();
}

void AssetQueue::next() {
    const std::string name = waiting_.front();
    if (!prepare(name))
        return tweener_->after(platform::NEXT_FRAME, life_, this, &AssetQueue::next);
    waiting_.erase(waiting_.begin());
    if (waiting_.size() >= AHEAD) prepare(waiting_[AHEAD - 1]);
    // Before the load, so that one that throws doesn't hold up all others.
    if (!waiting_.empty()) tweener_->after(platform::NEXT_FRAME, life_, this, &AssetQueue::next);
    const std::string failure = load(name);
    if (failure.empty() || !repair(name)) finish(name, failure);
}

bool AssetQueue::repair(const std::string& name) {
    repairing_.insert(name);
    const auto again = life_.guard([this, name] {
        repairing_.erase(name);
        finish(name, load(name));
    });
    const bool canRepair = downloads_->reload(filesOf(name), again);
    if (!canRepair) repairing_.erase(name);
    return canRepair;
}

void AssetQueue::finish(const std::string& name, const std::string& failure) {
    if (!failure.empty()) debug_->Log("asset " + name + ": " + failure);
    const auto callbacks = callbacks_.extract(name);
    if (callbacks) platform::callEach(callbacks.mapped(), [](const auto& callback) { callback(); });
}

void AssetQueue::removeReference(const std::string& name) {
    const auto found = references_.find(name);
    if (found != references_.end() && --found->second == 0) references_.erase(found);
}

bool AssetQueue::unload(const std::string& name) {
    if (!has(name) || permanent_.contains(name)) return false;
    release(name);
    return true;
}

void AssetQueue::disposeOthers(const std::vector<std::string>& names) {
    for (const auto& name : held()) {
        if (!contains(names, name) && !isReferenced(name)) unload(name);
    }
}

}  // namespace quill
