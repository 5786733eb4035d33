#include "server/api/ApiCall.h"

#include <spdlog/spdlog.h>

#include "platform/data/Json.h"
#include "server/storage/Kept.h"
#include "wire/HttpCodec.h"

namespace server {

platform::Bytes makeReply(json::value response) {
    return quill::encodeReply(platform::writeJson(json::object{{"response", std::move(response)}}));
}

ApiCall::ApiCall(std::string name, std::string address, platform::HttpAnswer answer,
                 spdlog::logger& log)
    : name_(std::move(name)), address_(std::move(address)), answer_(std::move(answer)), log_(log) {}

void ApiCall::answer(json::value response) { answerReady(makeReply(std::move(response))); }

void ApiCall::answerResult(std::string_view result) { answer(json::object{{"result", result}}); }

void ApiCall::answerReady(platform::Bytes reply) {
    answer_({200, std::move(reply), "application/octet-stream"});
}

void ApiCall::deny() { refuse(200, "access_denied"); }

void ApiCall::refuse(int status, std::string_view text) {
    answer_({status, std::string(text), "text/plain"});
}

void ApiCall::attempt(const std::function<void()>& part) {
    try {
        part();
    } catch (const DiskFull& full) {
        log_.error("{} failed: {}", name_, full.what());
        refuse(200, "diskfull");
    } catch (const std::exception& error) {
        fail(error.what());
    }
}

void ApiCall::fail(std::string_view reason) {
    log_.error("{} failed: {}", name_, reason);
    refuse(500, "server error");
}

}  // namespace server
