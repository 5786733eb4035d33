/*
 * Maps the HTTP failure event to HttpFailHandler and names two server objects for self start, all
 * in the constructor of ConfigureRemote.
 */
#include "client/core/servers/HttpFailHandler.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/core/servers/SocketConnectionsManager.h"
#include "client/startup/Configurations.h"

namespace quill {

ConfigureRemote::ConfigureRemote(App& app) : AppConfiguration(app) {
    fastCommand().mapEvent<HttpFailHandler>(HttpEvent::FAIL);
    selfStart<SocketConnectionsManager>();
    selfStart<ServerConfigData>();
}

}  // namespace quill
