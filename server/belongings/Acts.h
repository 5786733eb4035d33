#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "base/Received.h"
#include "platform/data/Json.h"
#include "server/belongings/Book.h"
#include "wire/Record.h"

namespace server {

class Database;
class Peer;
class Sockets;

/// A player asks to have something changed.
struct Act {
    const std::string& account;
    const std::string& address;
    const quill::Received& message;
    /// The request's own id, or one of ours.
    std::string id;

    /// What the book says of it.
    Cause because(std::string_view why) const { return {why, id}; }
    /// How many of a thing the player wants, which is one unless they say more; 0 for what can't be
    /// had.
    std::int64_t quantity(std::int64_t most) const;
};

/// Thrown by whoever refuses an act: nothing has changed, and this is the answer.
struct Refusal {
    explicit Refusal(const char* error) : answer{{"error", error}} {}
    explicit Refusal(json::object whole) : answer(std::move(whole)) {}
    template <wire::IsMessage Message>
    explicit Refusal(Message message) : answer(wire::write(std::move(message))) {}

    json::object answer;
};

/// Requests that change what players own. Each counts once, however often the client repeats it: a
/// repeat gets the answer that the first one had.
class Acts {
public:
    Acts(Database& database, Sockets& sockets);

    /// Brings what an old answer says of the player's belongings up to date.
    template <class Answer>
    using Renew = std::function<void(const std::string& account, Answer& answer)>;
    /// The method answers the question, whose record names both routes. All that it changes is kept
    /// together with the answer, or not at all; whoever can't pay hears {"error": "notEnough"}.
    template <class Feature, wire::IsQuestion Question, wire::IsRecord Answer>
    void add(Feature* feature, Answer (Feature::*method)(const Act&, const Question&),
             std::type_identity_t<Renew<Answer>> renew = {}) {
        const auto handle = [feature, method](const Act& act) {
            return wire::write((feature->*method)(act, wire::read<Question>(act.message)));
        };
        const auto renewIt = [renew](const std::string& account, json::object& known) {
            if (!renew) return;
            auto answer = wire::read<Answer>(known);
            renew(account, answer);
            known = wire::write(std::move(answer));
        };
        add(Question::ROUTE, {wire::answerRoute<Question>(), handle, renewIt});
    }

private:
    struct Kind {
        std::string answerRoute;
        std::function<json::object(const Act&)> handler;
        Renew<json::object> renew;
    };

    void add(std::string_view route, Kind kind);
    void take(Peer& peer, const quill::Received& message, const Kind& kind);
    /// What the same request was answered before.
    std::optional<json::object> answerTo(const Act& act, const std::string& wanted);
    json::object carryOut(const Act& act, const Kind& kind);
    void keep(const Act& act, const std::string& wanted, const json::object& answer);

    Database& database_;
    Sockets& sockets_;
};

}  // namespace server
