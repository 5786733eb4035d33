#include "core/remote/ServerConfigData.h"
#include "core/remote/SocketConnectionsManager.h"
#include "framework/app/Configurations.h"
#include "framework/remote/http/HttpFailHandler.h"

namespace client {

ConfigureRemote::ConfigureRemote(App& app) : AppConfiguration(app) {
    fastCommand().mapEvent<HttpFailHandler>(HttpEvent::FAIL);
    selfStart<SocketConnectionsManager>();
    selfStart<ServerConfigData>();
}

}  // namespace client
