/*
 * Wires up the remote layer: failed HTTP requests go to a handler command, and the connections and
 * server configuration start by themselves.
 */
#include "core/remote/HttpFailHandler.h"
#include "core/remote/ServerConfigData.h"
#include "core/remote/SocketConnectionsManager.h"
#include "framework/app/Configurations.h"

namespace client {

ConfigureRemote::ConfigureRemote(App& app) : AppConfiguration(app) {
    fastCommand().mapEvent<HttpFailHandler>(HttpEvent::FAIL);
    selfStart<SocketConnectionsManager>();
    selfStart<ServerConfigData>();
}

}  // namespace client
