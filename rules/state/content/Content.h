#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>

#include "platform/data/JsonFwd.h"
#include "platform/events/Event.h"

namespace quill {

/// One version of the content: its tables as they came, and what the rules make of them. That is
/// worked out once, by whoever asks first, for all matches that use the version on any thread.
class Content {
public:
    using Tables = std::shared_ptr<const json::object>;

    explicit Content(Tables tables) : tables_(std::move(tables)) {}

    const Tables& tables() const { return tables_; }

    /// What `make` returned for the name when it was called the first time.
    template <class Made, class Make>
    std::shared_ptr<const Made> share(std::string_view name, Make make) const {
        // One table may be built on another.
        const std::lock_guard lock(mutex_);
        const std::pair key(static_cast<const void*>(&platform::dataType<Made>), std::string(name));
        const auto found = made_.find(key);
        if (found != made_.end()) return std::static_pointer_cast<const Made>(found->second);
        const std::shared_ptr<const Made> made = make();
        made_[key] = made;
        return made;
    }

private:
    Tables tables_;
    mutable std::recursive_mutex mutex_;
    mutable std::map<std::pair<const void*, std::string>, std::shared_ptr<const void>> made_;
};

}  // namespace quill
