#pragma once

#include <filesystem>

#include "server/storage/OwnersFile.h"

namespace server {

class Api;

/// Tells players what whoever runs the server has written in `news.json`: a list of "id", "time" in
/// seconds since 1970, "subject" and "body", the latest first.
class News {
public:
    News(Api& api, const std::filesystem::path& folder, spdlog::logger& log);

private:
    OwnersFile file_;
};

}  // namespace server
