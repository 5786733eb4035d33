#include "client/framework/http/RemoteGetter.h"

#include "client/framework/http/RemoteResponse.h"
#include "client/framework/http/UrlRequestBuilder.h"
#include "platform/net/Network.h"
#include "wire/HttpCodec.h"

namespace quill {

INJECTABLE(RemoteGetterProvider)

void RemoteGetter::getData(Callback callback) {
    call_ = network_.request(
        std::move(request_),
        [callback = std::move(callback)](const platform::Result<platform::HttpReply>& reply) {
            std::optional<std::string> text;
            if (reply) text = decodeReply(reply->body);
            RemoteResponse response = RemoteResponseParser::parse(text);
            response.isBusy = reply && reply->status == 503;
            callback(std::move(response));
        });
}

std::unique_ptr<RemoteGetter> RemoteGetterProvider::createGetter(RemoteRequest& request) {
    return std::make_unique<RemoteGetter>(*network_, builder_->execute(request));
}

}  // namespace quill
