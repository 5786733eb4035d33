/*
 * Wraps another network and decodes what passes through it, so that a test can read the clients'
 * messages and replace the server's. On a connection, written frames go to said before they leave,
 * and arriving frames go through told before the client's listener gets them. Requests are shown
 * to said in the same form, and their replies go through answered. Serving, polling and posting
 * are passed on untouched. Connections and pending requests point back to this object, so it must
 * outlive them.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "tests/support/ApiServer.h"
#include "wire/HttpCodec.h"
#include "wire/MessageCodec.h"

namespace test {

/// The network of clients, between whom and the server somebody listens and may change what the
/// server says.
class TappedNetwork : public platform::Network {
public:
    explicit TappedNetwork(platform::Network& network) : network_(network) {}

    /// Hears what clients say. Requests have no port, and their name is the route.
    std::function<void(std::uint16_t port, const json::object& message)> said;
    /// Gives what clients hear in the place of a message.
    std::function<std::vector<json::object>(const json::object& message)> told;
    /// The same for the response to a request.
    std::function<json::value(json::value response)> answered;

    std::unique_ptr<platform::Connection> connect(const std::string& host, std::uint16_t port,
                                                  platform::ConnectionListener listener) override {
        // The line is made first because the tapped listener points to it; its real connection is
        // filled in afterwards.
        auto line = std::make_unique<Line>(*this, port);
        line->own = network_.connect(host, port, line->tap(std::move(listener)));
        return line;
    }

    std::unique_ptr<platform::HttpCall> request(platform::HttpRequest request,
                                                platform::HttpCallback callback,
                                                platform::HttpProgress progress) override {
        // Must come before the request is moved away below.
        if (said) hear(request);
        // Only a reply that arrived can be changed; a failure reaches the callback as it is.
        return network_.request(
            std::move(request),
            [this, callback](const auto& reply) { callback(reply ? change(*reply) : reply); },
            std::move(progress));
    }

    platform::Result<std::unique_ptr<platform::Listening>> listen(
        const std::string& address, std::uint16_t port,
        std::function<void(std::unique_ptr<platform::Connection>)> accepted) override {
        return network_.listen(address, port, std::move(accepted));
    }
    platform::Result<std::unique_ptr<platform::Listening>> serveHttp(
        const std::string& address, std::uint16_t port, platform::HttpHandler handler,
        platform::HttpLimits limits) override {
        return network_.serveHttp(address, port, std::move(handler), limits);
    }
    void poll(std::chrono::milliseconds longest) override { network_.poll(longest); }
    void post(std::function<void()> function) override { network_.post(std::move(function)); }

private:
    struct Line : platform::Connection {
        Line(TappedNetwork& tapped, std::uint16_t number) : network(tapped), port(number) {}

        // Looks at told only now: if it is set later, a listener given before stays untapped until
        // listen() is called again.
        platform::ConnectionListener tap(platform::ConnectionListener listener) {
            if (!listener.received || !network.told) return listener;
            listener.received = [this, hear = std::move(listener.received)](auto bytes) {
                const auto heard = hear;  // hearing may end this line
                reader.add(bytes);
                // Collects all frames completed by this arrival, so the listener is called once
                // and as the last step, after which the line may no longer exist. If only part of
                // a frame came, or told left nothing over, the listener isn't called.
                platform::Bytes changed;
                while (const auto payload = reader.next()) changed += network.change(*payload);
                if (!changed.empty()) heard(changed);
            };
            return listener;
        }
        // A new listener goes on with the same reader, so a frame that has half arrived isn't
        // lost.
        void listen(platform::ConnectionListener listener) override {
            own->listen(tap(std::move(listener)));
        }
        void write(platform::BytesView bytes) override {
            if (network.said) network.hear(port, bytes);
            own->write(bytes);
        }
        void close() override { own->close(); }
        bool isConnected() const override { return own->isConnected(); }
        std::size_t unsent() const override { return own->unsent(); }
        std::string peer() const override { return own->peer(); }

        TappedNetwork& network;
        const std::uint16_t port;
        // Kept between arrivals, as a frame may come in several pieces.
        quill::FrameReader reader;
        std::unique_ptr<platform::Connection> own;
    };

    /// Clients write whole frames.
    void hear(std::uint16_t port, platform::BytesView frame) {
        // A fresh reader for each write, since each is taken to begin with a new frame; only the
        // first frame in it is reported. Empty frames and those that can't be decoded are left
        // out, but are still sent.
        quill::FrameReader reader;
        reader.add(frame);
        const auto payload = reader.next();
        if (!payload || payload->empty()) return;
        const auto text = quill::decodeClientMessage(*payload);
        if (text) said(port, platform::parseJson(*text)->as_object());
    }

    void hear(const platform::HttpRequest& request) {
        // For an address ending in "/api/user/load?id=7" the path is "user/load?id=7" and the
        // route "user/load". The address must contain "/api/".
        const std::string path = request.url.substr(request.url.rfind("/api/") + 5);
        json::object message = request.method == "POST" ? *quill::decodeVars(request.body)
                                                        : ApiServer::inAddress(path);
        // Set last, so it replaces a parameter of that name.
        message["route"] = path.substr(0, path.find('?'));
        said(0, message);
    }

    // One message may become none, one or several: two objects from told give two frames, one
    // behind the other. A payload that can't be decoded is framed again as it came.
    platform::Bytes change(const platform::Bytes& payload) {
        const auto text = quill::decodeServerMessage(payload);
        if (!text) return quill::encodeFrame(payload);
        platform::Bytes frames;
        for (const json::object& message : told(platform::parseJson(*text)->as_object())) {
            frames += quill::encodeFrame(quill::encodeServerMessage(platform::writeJson(message)));
        }
        return frames;
    }

    platform::Result<platform::HttpReply> change(platform::HttpReply reply) {
        if (!answered) return reply;
        auto whole = platform::parseJson(quill::decodeReply(reply.body));
        if (!whole || !whole->is_object()) return reply;
        // A reference into the whole reply, so that the assignment below changes what is written
        // back while the other members stay.
        auto& response = whole->get_object()["response"];
        response = answered(std::move(response));
        reply.body = quill::encodeReply(platform::writeJson(*whole));
        return reply;
    }

    platform::Network& network_;
};

}  // namespace test
