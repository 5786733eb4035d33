#pragma once

#include <cstdint>
#include <filesystem>
#include <stop_token>
#include <string>

#include "platform/events/Lifetime.h"
#include "server/machine/Machine.h"
#include "server/machine/Workers.h"

namespace server {

class Database;

/// Keeps the database's file whole, and once a day makes a copy of it, for the day on which the
/// disk or somebody's hand has spoiled it.
class DailyCopy {
public:
    /// Without a file there is nothing to copy. Without a thread it copies at once.
    DailyCopy(const Machine& machine, Database& database, const std::filesystem::path& file,
              bool hasThread);
    ~DailyCopy();

private:
    void look();
    bool isDue();
    void begin();
    /// Without a reason why not there is a new copy.
    void end(const std::string& whyNot);

    const Machine& machine_;
    Database& database_;
    std::filesystem::path file_;
    // The number of the database's changes at the last look, and when they were last merged.
    std::int64_t seen_ = -1;
    std::int64_t merged_ = -1;
    int busyLooks_ = 0;
    bool isCopying_ = false;
    bool hasFailed_ = false;      // a moment ago
    std::string lastFailure_;     // each is told once
    std::int64_t copiedOn_ = -1;  // day
    std::stop_source ending_;
    platform::Lifetime life_;
    Workers copier_;
};

}  // namespace server
