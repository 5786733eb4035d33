#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "client/core/servers/SocketMetaGameRequestManager.h"

namespace quill {

/// Shared questions for whoever listens for the answers and reports them by route. In this build
/// everybody asks the manager itself.
class SocketMetaGameDataRequest {
public:
    void load(const std::string& route, MetaCallback callback = {},
              SocketRequestOptions options = {}) {
        options.isShared = true;
        requests_->request(route, {}, std::move(callback), std::move(options));
    }
    void loadComplete(std::string_view route) { requests_->onSuccess(route); }

private:
    Inject<SocketMetaGameRequestManager> requests_;
};

}  // namespace quill
