/*
 * Gives tests one player with a connection to the "meta" server and helpers that send a message
 * and return its answer. Requests over the socket pass through repeat, which refills heard and
 * came, while startup data, cards and decks are asked over HTTP and leave those alone. The
 * constructor starts the server and logs the player in, so tests begin ready to ask.
 */
#pragma once

#include <gmock/gmock.h>

#include "tests/server/ServerTest.h"
#include "tests/support/Rules.h"

namespace server::test {

/// A player on the game's own content, who asks the "meta" server for things by hand.
class BelongingsTest : public ServerTest {
protected:
    BelongingsTest() {
        server.file = folder.path / "server.db";
        server.seed = 1;
        begin();
        ann = newPlayer();
        join();
    }
    // The folder belongs to this class and is destroyed before the server of the base class, which
    // must therefore stop here.
    ~BelongingsTest() override { server.stop(); }

    void begin() {
        server.packVersion("v2", platform::writeJson(content));
        server.start();
    }
    void join() {
        meta = connect(server.ports.meta);
        logIn(*meta, ann);
        // Forgets the earlier connection. What the login itself brings is then taken in by routes,
        // so it isn't mistaken for part of the first answer.
        heard.clear();
        routes();
    }

    /// The routes of all that has come since the last time.
    std::string routes() {
        std::string routes;
        for (auto message = meta->next(); !message.is_null(); message = meta->next()) {
            const std::string route(message.at("route").get_string());
            routes += (routes.empty() ? "" : " ") + route;
            heard[route] = message.get_object();
        }
        return routes;
    }
    /// The next message to the client after this one.
    json::object request(const std::string& route, json::object message,
                         const std::string& answer) {
        message["route"] = route;
        message["requestId"] = std::to_string(++requests);
        // Kept with its route and requestId, so that repeat sends the very same request, as a
        // client does whose answer got lost.
        last = message;
        return repeat(answer);
    }
    json::object repeat(const std::string& answer) {
        heard.clear();
        say(*meta, last);
        came = routes();
        // Gives an empty object if no such message came, and at() on that throws.
        return heard[answer];
    }

    /// Waits for a message.
    json::object hear(Socket& game, std::string_view route) {
        // Waits up to 60 times 0.5, or 30 seconds of the test's clock. Messages of other routes
        // are dropped on the way.
        for (int waits = 0; waits < 60; ++waits, advance(0.5)) {
            for (auto message = game.next(); !message.is_null(); message = game.next()) {
                if (message.is_object() && message.at("route") == json::value(route)) {
                    return message.get_object();
                }
            }
        }
        ADD_FAILURE() << "no " << route;
        return {};
    }

    std::string id() const { return std::string(ann.at("id").get_string()); }
    json::object startData(const std::string& route = "getStartupData") {
        return get(route, query()).at("response").get_object();
    }
    std::string query() const {
        return "_sys_id=" + id() + "&_sys_token=" + std::string(ann.at("token").get_string());
    }
    std::int64_t cards(std::string_view name) {
        const json::object data = startData("getStartupCardsOnly");
        for (const json::value& card : data.at("cards").get_array()) {
            if (card.at("name") == json::value(name))
                return card.at("quantity").to_number<std::int64_t>();
        }
        return 0;
    }
    // Goes through request and so replaces last, heard and came: call repeat for an earlier
    // request before this.
    std::int64_t points() {
        return request("requestCurrency", {}, "syncPoints")
            .at("card_points")
            .to_number<std::int64_t>();
    }
    json::array decks() {
        return startData("getStartupDecksOnly").at("decksAndLevels").at("decks").get_array();
    }

    Folder folder;  // of the server
    json::object content = ::test::gameContent();
    json::object ann;
    std::unique_ptr<Socket> meta;
    std::map<std::string, json::object> heard;  // the last message of each route
    std::string came;                           // the routes that the last request brought
    json::object last;
    int requests = 0;
};

}  // namespace server::test
