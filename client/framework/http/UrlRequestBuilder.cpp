#include "client/framework/http/UrlRequestBuilder.h"

#include <stdexcept>

#include "base/ServerLoaded.h"
#include "client/framework/config/AppVersionModel.h"
#include "client/framework/config/Config.h"
#include "client/framework/http/RemoteRequest.h"
#include "client/framework/identity/Auth.h"
#include "client/framework/identity/ClientId.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "wire/HttpCodec.h"

namespace quill {

INJECTABLE(UrlRequestBuilder)

namespace {

constexpr std::string_view PLATFORM = "_c_platform";
constexpr std::string_view OS = "_c_os";
constexpr std::string_view CLIENT_GUID = "_c_clientGuid";
constexpr std::string_view VERSION = "__v";
constexpr std::string_view ACCOUNT = "_sys_id";
constexpr std::string_view TOKEN = "_sys_token";

constexpr int PATIENCE = 20;  // seconds

std::string queryOf(const RemoteRequest& request, const json::object& vars) {
    const auto refuse = [&](std::string_view reason, std::string_view name) {
        throw std::runtime_error(std::string(reason) + request.url + " " + std::string(name));
    };
    std::string query;
    for (const auto& [name, value] : vars) {
        if (value.is_null()) refuse("Cannot send a null value in GET requests: ", name);
        if (value.is_structured()) {
            refuse("Cannot include complex data types in GET requests: ", name);
        }
        query += query.empty() ? "" : "&";
        query += platform::encodeUrl(name) + "=" + platform::encodeUrl(toPlainText(value));
    }
    return query;
}

}  // namespace

platform::HttpRequest UrlRequestBuilder::execute(RemoteRequest& request) {
    // These names are the client's own: what a caller sends under them is dropped.
    for (const std::string_view name : {PLATFORM, OS, CLIENT_GUID, VERSION, ACCOUNT, TOKEN}) {
        platform::eraseKey(request.vars, name);
    }
    json::object vars = request.vars;
    if (!request.noMetaData) addMetaData(vars);

    const std::string url = (request.baseUrl.empty() ? baseUrl_ : request.baseUrl) + request.url;
    platform::HttpRequest built{.largestReply = LARGEST_REPLY, .patience = PATIENCE};
    if (request.method == "POST") {
        built.method = "POST";
        built.url = url;
        built.body = encodeVars(vars);
        return built;
    }
    const std::string query = queryOf(request, vars);
    const char* separator = query.empty() ? "" : url.find('?') == url.npos ? "?" : "&";
    built.url = url + separator + query;
    return built;
}

void UrlRequestBuilder::addMetaData(json::object& vars) {
    const auto addUnlessEmpty = [&](std::string_view name, const std::string& text) {
        if (!text.empty()) vars[name] = text;
    };
    vars[PLATFORM] = "mobile";
    vars[OS] = config_->platform();
    vars[CLIENT_GUID] = clientId_->getId();
    addUnlessEmpty(VERSION, version_->get());
    addUnlessEmpty(ACCOUNT, auth_->getId());
    addUnlessEmpty(TOKEN, auth_->getToken());
}

}  // namespace quill
