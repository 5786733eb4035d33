#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "wire/MessageCodec.h"

namespace test {

/// A game server that writes down what it hears and says what the test says. It knows its latest
/// connection only.
class SocketServer {
public:
    SocketServer(platform::Network& network, std::uint16_t port)
        : listening_(std::move(
              *network.listen("127.0.0.1", port, [this](auto caller) { accept(caller); }))) {}

    /// The messages since the last call as "route route ", "ping" standing for an empty frame.
    std::string heard() { return std::exchange(heard_, {}); }
    json::object lastMessage;

    void say(const json::object& message) {
        sendFrame(quill::encodeServerMessage(platform::writeJson(message)));
    }
    void sendFrame(platform::BytesView payload) { write(quill::encodeFrame(payload)); }
    void write(platform::BytesView bytes) { connection->write(bytes); }
    void hangUp() { connection->close(); }

    std::unique_ptr<platform::Connection> connection;
    int connections = 0;
    bool answersPings = true;

private:
    void accept(std::unique_ptr<platform::Connection>& caller) {
        ++connections;
        reader_.clear();
        connection = std::move(caller);
        connection->listen({.received = [this](platform::BytesView bytes) {
            reader_.add(bytes);
            while (const auto payload = reader_.next()) hear(*payload);
        }});
    }
    void hear(platform::BytesView payload) {
        if (payload.empty()) {
            heard_ += "ping ";
            if (answersPings) sendFrame({});
            return;
        }
        const auto text = quill::decodeClientMessage(payload);
        lastMessage = platform::parseJson(*text)->get_object();
        heard_ += std::string(lastMessage["route"].get_string()) + " ";
    }

    quill::FrameReader reader_;
    std::string heard_;
    std::unique_ptr<platform::Listening> listening_;
};

}  // namespace test
