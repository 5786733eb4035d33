#pragma once

#include "server/machine/Machine.h"

namespace server {

class Api;

/// Writes what goes wrong in the clients into the log of the server, about once a second from each
/// address.
void addErrorReports(Api& api, const Machine& machine);

}  // namespace server
