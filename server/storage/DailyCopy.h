#pragma once

#include <cstdint>
#include <filesystem>

#include "platform/events/Lifetime.h"
#include "server/machine/Machine.h"

namespace server {

class Database;

/// Keeps the database's file whole, and once a day makes a copy of it, for the day on which the
/// disk or somebody's hand has spoiled it.
class DailyCopy {
public:
    /// Without a file there is nothing to copy.
    DailyCopy(const Machine& machine, Database& database, const std::filesystem::path& file);

private:
    void look();
    /// Without players there is nothing to lose.
    bool isDue();
    void copy();

    const Machine& machine_;
    Database& database_;
    std::filesystem::path file_;
    // The number of the database's changes at the last look, and when they were last merged.
    std::int64_t seen_ = -1;
    std::int64_t merged_ = -1;
    int busyLooks_ = 0;
    platform::Lifetime life_;
};

}  // namespace server
