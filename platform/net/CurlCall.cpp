#include "platform/net/CurlCall.h"

#include <algorithm>
#include <boost/asio/post.hpp>
#include <cstdlib>
#include <utility>

#include "platform/net/NetworkLoop.h"

namespace platform {

namespace {

// No line in the request that asks the server to let a long body come: it costs a round trip.
const curl_slist NO_EXPECT_HEADER{const_cast<char*>("Expect:"), nullptr};

// What the machine's settings exempt from its proxy, and this machine itself.
std::string hostsWithoutProxy() {
    std::string hosts = "localhost,127.0.0.0/8,::1";
    for (const char* name : {"no_proxy", "NO_PROXY"}) {
        if (const char* value = std::getenv(name)) return hosts + "," + value;
    }
    return hosts;
}

int prepareCurlSocket(void*, curl_socket_t socket, curlsocktype) {
    keepFromChildren(socket);
    shareOwnPort(socket);
    return CURL_SOCKOPT_OK;
}

}  // namespace

CurlCall::CurlCall(std::shared_ptr<NetworkLoop> loop, std::shared_ptr<CURLM> requests,
                   HttpRequest request, HttpCallback callback, HttpProgress progress)
    : loop_(std::move(loop)),
      requests_(std::move(requests)),
      request_(std::move(request)),
      callback_(std::move(callback)),
      progress_(std::make_shared<const HttpProgress>(std::move(progress))) {
    const auto set = [this](CURLoption option, auto value) {
        curl_easy_setopt(handle_, option, value);
    };
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, request_.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_NOPROXY, hostsWithoutProxy().c_str());
    set(CURLOPT_CONNECTTIMEOUT, 30L);
    // A server whose machine or line has died is noticed after two minutes.
    set(CURLOPT_TCP_KEEPALIVE, 1L);
    set(CURLOPT_TCP_KEEPIDLE, 60L);
    set(CURLOPT_TCP_KEEPINTVL, 7L);
    // So is one that lives but says nothing more.
    set(CURLOPT_LOW_SPEED_LIMIT, 100L);  // bytes a second
    set(CURLOPT_LOW_SPEED_TIME, long(request_.patience));
    // Giving a request up doesn't wait for the look-up of its host's name.
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_SOCKOPTFUNCTION, &prepareCurlSocket);
    set(CURLOPT_HEADERFUNCTION, &seeHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, &store);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_ERRORBUFFER, errorText_.data());
    set(CURLOPT_HTTPHEADER, &NO_EXPECT_HEADER);
    setMethod();
    curl_multi_add_handle(requests_.get(), handle_);
}

CurlCall::~CurlCall() {
    curl_multi_remove_handle(requests_.get(), handle_);
    curl_easy_cleanup(handle_);
}

void CurlCall::setMethod() {
    const bool hasBody = request_.method == "POST" || !request_.body.empty();
    if (hasBody) {
        curl_easy_setopt(handle_, CURLOPT_POSTFIELDS, request_.body.data());
        curl_easy_setopt(handle_, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request_.body.size()));
    }
    if (request_.method == "HEAD") {
        curl_easy_setopt(handle_, CURLOPT_NOBODY, 1L);
    } else if (request_.method != (hasBody ? "POST" : "GET")) {
        curl_easy_setopt(handle_, CURLOPT_CUSTOMREQUEST, request_.method.c_str());
    }
}

// libcurl is content with a reply that ends inside its header.
std::size_t CurlCall::seeHeader(char* line, std::size_t, std::size_t size, void* object) {
    CurlCall& call = *static_cast<CurlCall*>(object);
    if (BytesView(line, size).starts_with("HTTP/")) call.hasWholeHeader_ = false;
    if (size <= 2) call.hasWholeHeader_ = true;
    return size;
}

// Called in the middle of libcurl's work, where nothing may be destroyed: the owner hears later.
std::size_t CurlCall::store(char* bytes, std::size_t, std::size_t size, void* object) {
    CurlCall& call = *static_cast<CurlCall*>(object);
    if (call.body_.size() + size > call.request_.largestReply) return 0;
    call.body_.append(bytes, size);
    if (*call.progress_ && !std::exchange(call.tellingProgress_, true)) {
        boost::asio::post(call.loop_->io, call.life_.guard([&call] { call.tellProgress(); }));
    }
    return size;
}

void CurlCall::tellProgress() {
    tellingProgress_ = false;
    curl_off_t expected = 0;
    curl_easy_getinfo(handle_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
    const auto progress = progress_;
    (*progress)(std::int64_t(body_.size()), std::max<std::int64_t>(expected, 0));
}

void CurlCall::finish(CURL* handle, CURLcode code) {
    CurlCall* call = nullptr;
    curl_easy_getinfo(handle, CURLINFO_PRIVATE, &call);
    boost::asio::post(call->loop_->io, call->life_.guard([call, code] {
        const auto callback = std::move(call->callback_);
        callback(call->result(code));
    }));
}

Result<HttpReply> CurlCall::result(CURLcode code) {
    if (code != CURLE_OK) {
        long systemError = 0;
        curl_easy_getinfo(handle_, CURLINFO_OS_ERRNO, &systemError);
        return Error{errorText_[0] ? errorText_.data() : curl_easy_strerror(code),
                     int(systemError)};
    }
    if (!hasWholeHeader_) return Error{"The reply ended too early"};
    long status = 0;
    const char* type = nullptr;
    curl_easy_getinfo(handle_, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(handle_, CURLINFO_CONTENT_TYPE, &type);
    return HttpReply{int(status), std::move(body_), type ? type : ""};
}

}  // namespace platform
