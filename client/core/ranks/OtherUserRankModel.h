#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/Inject.h"
#include "platform/data/JsonFwd.h"

namespace platform {
class Clock;
}

namespace quill {

class RemoteRequestService;

/// The ranks of other players, each asked for again after some minutes.
class OtherUserRankModel {
public:
    /// Sees to it that the ranks of all of them are known; tells whether they are.
    void load(const std::vector<std::string>& userIds, std::function<void(bool)> callback);

    /// 0 for whoever wasn't loaded.
    std::int32_t getLoadedRank(const std::string& id) const { return find(id).rank; }
    std::int32_t getLoadedScore(const std::string& id) const { return find(id).score; }

private:
    struct Entry {
        double time = 0;  // seconds since the start
        std::int32_t rank = 0;
        std::int32_t score = 0;
    };

    bool isFresh(const std::string& id) const;
    Entry find(const std::string& id) const;
    bool keep(const json::value& list);

    Inject<RemoteRequestService> http_;
    Inject<platform::Clock> clock_;
    std::map<std::string, Entry> known_;
};

}  // namespace quill
