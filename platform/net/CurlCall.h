#pragma once

#include <curl/curl.h>

#include <array>
#include <memory>

#include "platform/events/Lifetime.h"
#include "platform/net/Http.h"

namespace platform {

struct NetworkLoop;

/// One request of the HTTP client, and the reply as far as it has come.
class CurlCall : public HttpCall {
public:
    CurlCall(std::shared_ptr<NetworkLoop> loop, std::shared_ptr<CURLM> requests,
             HttpRequest request, HttpCallback callback, HttpProgress progress);
    ~CurlCall() override;
    CurlCall(const CurlCall&) = delete;
    CurlCall& operator=(const CurlCall&) = delete;

    /// Takes the end of a transfer; the owner hears of it from the event loop.
    static void finish(CURL* handle, CURLcode code);

private:
    void setMethod();
    static std::size_t seeHeader(char* line, std::size_t one, std::size_t size, void* call);
    static std::size_t store(char* bytes, std::size_t one, std::size_t size, void* call);
    void tellProgress();
    Result<HttpReply> result(CURLcode code);

    std::shared_ptr<NetworkLoop> loop_;
    std::shared_ptr<CURLM> requests_;
    CURL* handle_ = curl_easy_init();
    HttpRequest request_;
    HttpCallback callback_;
    // Shared, since its call may destroy this.
    std::shared_ptr<const HttpProgress> progress_;
    bool tellingProgress_ = false;
    bool hasWholeHeader_ = false;
    Bytes body_;
    std::array<char, CURL_ERROR_SIZE> errorText_{};
    Lifetime life_;
};

}  // namespace platform
