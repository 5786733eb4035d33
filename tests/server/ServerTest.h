#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <optional>
#include <string>

#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "tests/support/Folder.h"
#include "tests/support/LocalServer.h"
#include "tests/support/network/MemoryNetwork.h"
#include "wire/HttpCodec.h"
#include "wire/MessageCodec.h"

namespace server::test {

using ::test::Folder;

/// A server and whoever talks to it by hand.
class ServerTest : public testing::Test {
protected:
    /// A connection to one of the socket servers, and what has come through it.
    struct Socket {
        std::unique_ptr<platform::Connection> connection;
        quill::FrameReader reader;
        bool isClosed = false;

        /// The next message, or null. An answer to an empty frame is an empty text.
        json::value next() {
            const auto payload = reader.next();
            if (!payload) return nullptr;
            if (payload->empty()) return "";
            return *platform::parseJson(*quill::decodeServerMessage(*payload));
        }
        /// The routes of all that has come.
        std::string routes() {
            std::string routes;
            for (auto message = next(); !message.is_null(); message = next()) {
                if (!routes.empty()) routes += ' ';
                routes += message.is_string() ? "pong" : message.at("route").as_string();
            }
            return routes;
        }
    };

    ServerTest() { server.start(); }

    void advance(double seconds) {
        network.poll();
        tweener.advance(seconds);
        network.poll();
    }

    /// The reply as JSON; one that is no JSON as a text.
    json::value ask(platform::HttpRequest request, std::uint16_t port) {
        request.url = "http://127.0.0.1:" + std::to_string(port) + request.url;
        std::string text = "no answer";
        const auto call = network.request(std::move(request), [&](const auto& reply) {
            text = reply ? quill::decodeReply(reply->body) : reply.error().text;
        });
        network.poll();
        auto json = platform::parseJson(text);
        return json ? *json : json::value(text);
    }
    json::value post(const std::string& name, const json::object& vars) {
        return ask({"POST", "/api/" + name, quill::encodeVars(vars)}, server.ports.api);
    }
    json::value get(const std::string& name, const std::string& query = {}) {
        return ask({"GET", "/api/" + name + "?" + query, {}}, server.ports.api);
    }
    /// The "result" of the response, or the plain text of a refusal.
    std::string result(const json::value& reply) {
        if (reply.is_string()) return std::string(reply.get_string());
        return std::string(reply.at("response").at("result").as_string());
    }

    /// A new player with a device account: the reply to its first login.
    json::object newPlayer(const std::string& devicePassword = DEVICE) {
        const auto reply = post(
            "submitAuthV2",
            {{"method", "automatic"}, {"userId", nullptr}, {"devicePassword", devicePassword}});
        return reply.at("response").as_object();
    }
    /// The same for a later one.
    json::object comeBack(const json::object& player) {
        const json::value& id = player.at("id");
        return post("submitAuthV2",
                    {{"method", "automatic"}, {"userId", id}, {"devicePassword", DEVICE}})
            .at("response")
            .as_object();
    }
    /// What a client adds to each request once it is logged in.
    static json::object proof(const json::object& player, json::object vars = {}) {
        vars["_sys_id"] = player.at("id");
        vars["_sys_token"] = player.at("token");
        return vars;
    }

    std::unique_ptr<Socket> connect(std::uint16_t port) {
        auto socket = std::make_unique<Socket>();
        socket->connection = network.connect(
            "127.0.0.1", port,
            {.received = [s = socket.get()](platform::BytesView bytes) { s->reader.add(bytes); },
             .closed = [s = socket.get()](const auto&) { s->isClosed = true; }});
        network.poll();
        return socket;
    }
    void say(Socket& socket, const json::object& message) {
        write(socket, quill::encodeFrame(quill::encodeClientMessage(platform::writeJson(message))));
    }
    void write(Socket& socket, platform::BytesView bytes) {
        socket.connection->write(bytes);
        network.poll();
    }
    void logIn(Socket& socket, const json::object& player, const std::string& clientId = "run1") {
        say(socket, {{"route", "user"},
                     {"id", player.at("id")},
                     {"token", player.at("token")},
                     {"clientId", clientId}});
    }

    static constexpr const char* DEVICE = "device-password-device-pw";

    platform::Clock clock{1'700'000'000'000};
    platform::Tweener tweener{clock};
    platform::MemoryNetwork network;
    ::test::LocalServer server{network, clock, tweener};
};

}  // namespace server::test
