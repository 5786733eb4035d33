#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/Inject.h"
#include "platform/events/Lifetime.h"
#include "platform/tween/Tweener.h"

namespace quill {

class Debug;

/// What there is to ask of whoever downloads files, and sets this.
struct AssetDownloads {
    /// Whether none is missing.
    std::function<bool()> isComplete = [] { return true; };
    /// For files that can't be read: calls back when they have been fetched anew, or can't be had.
    /// False, and no call, when none of them was downloaded.
    std::function<bool(const std::vector<std::string>& paths, std::function<void()> done)> reload =
        [](const auto&, const auto&) { return false; };
};

/// Loads assets of one kind one after another, each once, however many ask for it. A callback comes
/// at once for what is held already, and else when its load has ended, well or not.
class AssetQueue {
public:
    using Callback = std::function<void()>;

    virtual ~AssetQueue() = default;

    void preload(const std::string& name, Callback callback = {});
    /// The same for an asset that is never released.
    void preloadPermanent(const std::string& name, Callback callback = {});
    void preloadAll(const std::vector<std::string>& names, Callback callback);

    /// Counts who shows the asset; disposeOthers() spares it until nobody does.
    void addReference(const std::string& name) { ++references_[name]; }
    virtual void removeReference(const std::string& name);

    virtual bool has(const std::string& name) const = 0;
    /// Releases the asset, unless it is permanent.
    bool unload(const std::string& name);
    /// Releases all but these, those that are shown and the permanent ones.
    void disposeOthers(const std::vector<std::string>& names);
    bool inProgress() const { return !waiting_.empty(); }

protected:
    bool isReferenced(const std::string& name) const { return references_.contains(name); }
    /// False when load() would take too long yet: it is asked again in the next frame. Also asked
    /// for what will be loaded soon.
    virtual bool prepare(const std::string& /*name*/) { return true; }
    /// Reads the asset; a text says why that failed.
    virtual std::string load(const std::string& name) = 0;
    /// Lets go of the asset. What still shows it keeps it.
    virtual void release(const std::string& name) = 0;
    /// Where its files may lie.
    virtual std::vector<std::string> filesOf(const std::string& name) const = 0;
    virtual std::vector<std::string> held() const = 0;

    template <class Asset>
    static std::vector<std::string> namesOf(const std::map<std::string, Asset>& assets) {
        std::vector<std::string> names;
        for (const auto& entry : assets) names.push_back(entry.first);
        return names;
    }

private:
    void next();
    /// Loads the asset again once its files have been fetched anew. False when they never were.
    bool repair(const std::string& name);
    void finish(const std::string& name, const std::string& failure);

    Inject<platform::Tweener> tweener_;
    Inject<Debug> debug_;
    Inject<AssetDownloads> downloads_;
    platform::Lifetime life_;
    std::vector<std::string> waiting_;
    std::set<std::string> repairing_;
    std::map<std::string, std::vector<Callback>> callbacks_;
    std::set<std::string> permanent_;
    std::map<std::string, int> references_;
};

}  // namespace quill
