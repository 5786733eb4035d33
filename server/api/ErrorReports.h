#pragma once

#include "server/api/ApiCall.h"

namespace server {

class Api;

/// Writes what goes wrong in the clients into the log of the server.
void addErrorReports(Api& api, spdlog::logger& log);

}  // namespace server
