#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "wire/HttpCodec.h"

namespace test {

/// The game's HTTP API as the test wants it: each request name has its answer, as a reply or as the
/// plain text of a failure. A request without an answer waits for one that comes late.
class ApiServer {
public:
    static constexpr const char* ADDRESS = "http://127.0.0.1:9001/api/";

    explicit ApiServer(platform::Network& network)
        : listening_(std::move(*network.serveHttp(
              "127.0.0.1", 9001,
              [this](const platform::HttpRequest& request, const platform::HttpAnswer& answer) {
                  receive(request, answer);
              }))) {}

    void answer(const std::string& name, const json::value& response) {
        fail(name, platform::writeJson(json::object{{"response", response}}));
    }
    void fail(const std::string& name, const std::string& text) { answers_[name] = text; }
    /// Answers only those who have waited.
    void answerLate(const std::string& name, const json::value& response) {
        const std::string text = platform::writeJson(json::object{{"response", response}});
        for (const auto& answer : waiting_[name]) answer({200, quill::encodeReply(text)});
        waiting_.erase(name);
    }

    /// The names of the requests since the last call, each followed by a blank.
    std::string heard() { return std::exchange(heard_, {}); }
    /// The caller's variables of the latest request, without those that every request has. Those in
    /// an address are texts.
    json::object lastVars;

    /// The variables after the name of a request that has no body.
    static json::object inAddress(const std::string& path) {
        json::object vars;
        auto begin = path.find('?');
        while (begin != path.npos) {
            const auto end = path.find('&', ++begin);
            const std::string pair = path.substr(begin, end - begin);
            const auto equals = pair.find('=');
            vars[platform::decodeUrl(pair.substr(0, equals))] =
                platform::decodeUrl(pair.substr(equals + 1));
            begin = end;
        }
        return vars;
    }

private:
    void receive(const platform::HttpRequest& request, const platform::HttpAnswer& answer) {
        const std::string path = request.url.substr(std::string("/api/").size());
        const std::string name = path.substr(0, path.find('?'));
        heard_ += name + " ";
        lastVars = request.method == "POST" ? *quill::decodeVars(request.body) : inAddress(path);
        for (const char* key :
             {"_c_platform", "_c_os", "_c_clientGuid", "__v", "_sys_id", "_sys_token"}) {
            platform::eraseKey(lastVars, key);
        }
        if (!answers_.contains(name)) return waiting_[name].push_back(answer);
        answer({200, quill::encodeReply(answers_[name])});
    }

    std::map<std::string, std::string> answers_;
    std::map<std::string, std::vector<platform::HttpAnswer>> waiting_;
    std::string heard_;
    std::unique_ptr<platform::Listening> listening_;
};

}  // namespace test
