#pragma once

#include <functional>
#include <memory>

#include "framework/injector/Inject.h"
#include "platform/data/JsonFwd.h"

namespace client {

struct RemoteRequest;
class RemoteGetterProvider;

/// Sends named requests to the game's HTTP API, tries again after failures, and tells the bus of those
/// that failed for good.
class RemoteRequestService {
public:
    RemoteRequestService();
    ~RemoteRequestService();

    /// Calls back with the reply's data when there is a good reply, and never otherwise.
    void get(const std::shared_ptr<RemoteRequest>& request,
             std::function<void(const json::value& data)> callback);
    void request(const std::shared_ptr<RemoteRequest>& request);

private:
    Inject<RemoteGetterProvider> getters_;
};

}  // namespace client
