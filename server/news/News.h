#pragma once

#include <filesystem>

#include "platform/data/Json.h"
#include "server/machine/Machine.h"
#include "server/storage/OwnersFile.h"

namespace server {

class Api;

/// Tells players what whoever runs the server has written in `news.json`: a list of "id",
/// "subject", "body" and "time" in seconds since 1970. Those with a "date" in place of the time,
/// such as "12/24", come round each year.
class News {
public:
    News(const Machine& machine, Api& api, const std::filesystem::path& folder);

private:
    /// What is new by now, the latest first.
    json::array latest();

    const Machine& machine_;
    OwnersFile file_;
};

}  // namespace server
