#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Received.h"
#include "platform/data/JsonFwd.h"
#include "platform/net/Http.h"
#include "server/machine/Workers.h"
#include "wire/Record.h"

namespace spdlog {
class logger;
}

namespace server {

/// The reply that carries the response, ready to be sent. Any thread may make it.
platform::Bytes makeReply(json::value response);

/// One request to the HTTP API, until it is answered. Only the first answer counts.
class ApiCall : public std::enable_shared_from_this<ApiCall> {
public:
    ApiCall(std::string name, std::string address, platform::HttpAnswer answer,
            spdlog::logger& log);

    const std::string& name() const { return name_; }
    /// Where the request comes from.
    const std::string& address() const { return address_; }
    void setFields(quill::Received fields) { fields_ = std::move(fields); }
    template <wire::IsRecord Record>
    Record read() const {
        return wire::read<Record>(fields_);
    }
    std::string text(std::string_view name) const { return fields_.text(name); }
    double number(std::string_view name) const { return fields_.number(name); }
    std::vector<std::string> texts(std::string_view name) const { return fields_.texts(name); }
    /// The account whose token came with the request; empty without a valid one.
    const std::string& account() const { return account_; }
    void setAccount(std::string id) { account_ = std::move(id); }

    void answer(json::value response);
    template <wire::IsRecord Record>
    void answer(Record record) {
        answer(json::value(wire::write(std::move(record))));
    }
    /// The answer of most account steps: {"result": ...}.
    void answerResult(std::string_view result);
    /// Sends what makeReply() has made.
    void answerReady(platform::Bytes reply);
    /// Sends the client to log in again; it then repeats the request.
    void deny();
    /// For what no client of ours would ask.
    void refuse(int status, std::string_view text);

    /// Lets another thread work, then goes on here with what it has found out.
    template <class Work, class Next>
    void afterwards(Workers& workers, Work work, Next next) {
        const auto self = shared_from_this();
        const bool taken = workers.run(address_, [self, work, next]() -> std::function<void()> {
            try {
                return [self, next, found = work()] { self->attempt([&] { next(found); }); };
            } catch (const std::exception& error) {
                return [self, text = std::string(error.what())] { self->fail(text); };
            }
        });
        if (!taken) refuse(503, "busy");
    }

    /// Runs a part of the answering; what goes wrong in it is logged, and the client told to retry.
    void attempt(const std::function<void()>& part);

private:
    void fail(std::string_view reason);

    std::string name_;
    std::string address_;
    quill::Received fields_;
    std::string account_;
    platform::HttpAnswer answer_;
    spdlog::logger& log_;
};

using Call = std::shared_ptr<ApiCall>;

}  // namespace server
