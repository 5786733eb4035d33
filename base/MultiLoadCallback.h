#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace quill {

/// Calls back once when all named items are complete. Items are added before their completion can
/// come; who may have nothing to wait for calls flushIfUnused() at the end. After it has called
/// back or was cancelled it is empty and may be used anew.
class MultiLoadCallback {
public:
    explicit MultiLoadCallback(std::function<void()> done = {}) : callback(std::move(done)) {}

    void add(std::string_view item);
    /// False, and nothing changes, for a name that isn't awaited; of equal names one is completed.
    bool completeItem(std::string_view item);
    bool hasItems() const { return !items_.empty(); }
    /// Calls back at once when nothing was ever added.
    void flushIfUnused();
    void cancel() { reset(); }
    void reset();

    std::function<void()> callback;

private:
    void fire();

    std::vector<std::string> items_;
    bool used_ = false;
};

}  // namespace quill
