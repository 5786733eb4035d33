#include "labs/life/Vandal.h"

#include <algorithm>
#include <utility>

#include "base/ServerLoaded.h"
#include "wire/HttpCodec.h"

namespace lab {

namespace {

using platform::member;

constexpr std::size_t SHORTEST_SECRET = 8;
constexpr int LINES = 5;  // to each server, which is more than anybody may have
constexpr std::size_t LONG = 30'000;
constexpr const char* SECRETS[] = {"token", "_sys_token", "pass", "password", "devicePassword"};

/// What the others here never or seldom say, by the server that hears it.
constexpr struct {
    std::uint16_t server::Ports::*port;
    const char* message;
} SELDOM_SAID[] = {
    {&server::Ports::game, R"({"route": "practiceMatch", "deck": "", "practiceOpponent": ""})"},
    {&server::Ports::game, R"({"route": "scenarioMatch", "deck": "", "scenario": "nux_puzzle_1"})"},
    {&server::Ports::game, R"({"route": "v2RequestMatch", "deck": "", "opponent": "",
                               "gameMode": "", "attemptId": "1"})"},
    {&server::Ports::game, R"({"route": "declineRequest", "requestFrom": ""})"},
    {&server::Ports::game, R"({"route": "leaveQueue"})"},
    {&server::Ports::game, R"({"route": "enterQueue", "deck": "", "isRanked": true})"},
    {&server::Ports::game, R"({"route": "enterQueue", "deck": "", "isSealed": true})"},
    {&server::Ports::game, R"({"route": "v2ForceSwitchTurn", "expectedOrdinal": 1})"},
    {&server::Ports::game, R"({"route": "v2InterfaceEvent", "type": "unit", "selected": "1",
                               "displayPosition": 1})"},
    {&server::Ports::game, R"({"route": "sendRealtimeEmote", "emoteId": "", "instanceId": ""})"},
    {&server::Ports::meta, R"({"route": "getReplayList"})"},
    {&server::Ports::meta, R"({"route": "getReplay", "matchId": ""})"},
    {&server::Ports::meta, R"({"route": "requestCurrency"})"},
    {&server::Ports::meta, R"({"route": "requestOnlineStatus"})"},
    {&server::Ports::meta, R"({"route": "requestTimedDeal"})"},
    {&server::Ports::meta, R"({"route": "getUserRankData"})"},
    {&server::Ports::meta, R"({"route": "checkClientId", "clientId": ""})"},
    {&server::Ports::meta, R"({"route": "deleteQuest", "questName": "", "requestId": "1"})"},
    {&server::Ports::meta, R"({"route": "draftPickFaction", "team": "", "requestId": "1"})"},
    {&server::Ports::meta, R"({"route": "draftPickCard", "card": "", "groupId": 1,
                               "requestId": "1"})"},
    {&server::Ports::meta, R"({"route": "tournamentPickDeck", "deckId": "", "requestId": "1"})"},
    {&server::Ports::meta, R"({"route": "completeDraft", "requestId": "1"})"},
    {&server::Ports::meta, R"({"route": "forfeitDraft", "requestId": "1"})"},
    {&server::Ports::meta, R"({"route": "redeemPromoCode", "code": "", "requestId": "1"})"},
    {&server::Ports::chat, R"({"route": "requestAllChats"})"},
    {nullptr, R"({"route": "getMultipleRanks", "userIds": [""]})"},
    {nullptr, R"({"route": "checkUsernameV2", "username": ""})"},
    {nullptr, R"({"route": "checkEmailV2", "email": ""})"},
    {nullptr, R"({"route": "addEmail", "email": "", "password": ""})"},
    {nullptr, R"({"route": "getSettings"})"},
    {nullptr, R"({"route": "notificationSetting", "enabled": 1})"},
    {nullptr, R"({"route": "setTimezone", "timezoneOffset": 1})"},
    {nullptr, R"({"route": "getCMSLanguage", "version": "", "locale": ""})"},
    {nullptr, R"({"route": "getNews.php"})"},
    {nullptr, R"({"route": "error", "message": "", "version": ""})"},
};

/// What is said to those who aren't logged in.
constexpr std::string_view OUTSIDE[] = {"access_denied", "bad_token", "loggedInOtherDevice"};

/// Whoever hears "access_denied" gets back what they have said.
bool isEcho(const std::string& text) { return text.find("rawMessage") != text.npos; }

}  // namespace

Vandal::Vandal(platform::Network& network, const server::Ports& ports, std::uint64_t seed)
    : network_(network),
      ports_(ports),
      dice_(seed),
      rubbish_(seed + 1),
      password_("crowbar-" + std::to_string(seed)) {
    for (const std::uint16_t port : {ports.meta, ports.chat, ports.game}) {
        for (int i = 0; i < LINES; ++i) lines_.push_back({port});
    }
    for (const auto& [port, message] : SELDOM_SAID) {
        overhear(port ? ports.*port : 0, platform::parseJson(message)->get_object());
    }
}

void Vandal::overhear(std::uint16_t port, const json::object& message) {
    json::object learned = message;
    for (const char* name : SECRETS) {
        const std::string secret = quill::toPlainText(member(message, name));
        if (secret.size() >= SHORTEST_SECRET) secrets_.insert(secret);
        if (learned.contains(name)) learned[name] = nullptr;
    }
    rubbish_.remember(learned);
    known_[port][quill::toPlainText(member(message, "route"))] = std::move(learned);
}

void Vandal::act() {
    if (id_.empty()) return logIn();
    if (dice_.below(4) == 0) request(anyMessage(0));
    if (dice_.below(50) == 0) makeUpSomebody();
    for (Line& line : lines_) {
        if (line.unheard > 0) continue;
        const json::object message = anyMessage(line.port);
        say(line, message);
        if (dice_.below(4) > 0) continue;
        // The same from elsewhere, at the same time.
        for (Line& other : lines_) {
            if (&other != &line && other.port == line.port) say(other, message);
        }
    }
}

bool Vandal::isHeard() const {
    return std::ranges::all_of(lines_, [](const Line& line) { return line.unheard == 0; });
}

void Vandal::leave() {
    for (Line& line : lines_) line.end();
}

void Vandal::logIn() {
    request({{"route", "submitAuthV2"}, {"method", "automatic"}, {"devicePassword", password_}});
}

void Vandal::makeUpSomebody() {
    request({{"route", "submitAuthV2"},
             {"method", "automatic"},
             {"devicePassword", password_ + std::to_string(said)}});
}

void Vandal::say(Line& line, const json::object& message) {
    if (!line.connection) return connect(line);
    // Friends and opponents might hear of each login.
    if (!line.isIn || dice_.below(10) == 0) join(line);
    write(line, message);
    ask(line);
}

void Vandal::connect(Line& line) {
    line.unheard = 1;
    line.connection = network_.connect(
        "127.0.0.1", line.port,
        {.connected = [&line] { line.unheard = 0; },
         .received = [this, &line](platform::BytesView bytes) { hear(line, bytes); },
         .closed = [&line](const platform::Error&) { line.end(); }});
}

void Vandal::join(Line& line) {
    // Another device ends what goes on here.
    if (dice_.below(50) == 0) device_ = said;
    write(
        line,
        {{"route", "user"}, {"id", id_}, {"token", token_}, {"clientId", std::to_string(device_)}});
    line.isIn = true;
}

/// The answer comes when all before it was heard.
void Vandal::ask(Line& line) {
    ++line.unheard;
    line.connection->write(quill::encodeFrame({}));
}

void Vandal::write(Line& line, const json::object& message) {
    ++said;
    line.connection->write(
        quill::encodeFrame(quill::encodeClientMessage(platform::writeJson(message))));
}

void Vandal::request(json::object vars) {
    ++said;
    const std::string name = quill::toPlainText(member(vars, "route"));
    platform::eraseKey(vars, "route");
    // Seldom a stranger's.
    if (dice_.below(8) > 0) {
        vars["_sys_id"] = id_;
        vars["_sys_token"] = token_;
    }
    requests_[dice_.below(requests_.size())] =
        network_.request({"POST", "http://127.0.0.1:" + std::to_string(ports_.api) + "/api/" + name,
                          quill::encodeVars(vars)},
                         [this, name](const platform::Result<platform::HttpReply>& reply) {
                             if (reply) read(quill::decodeReply(reply->body));
                         },
                         {});
}

void Vandal::hear(Line& line, platform::BytesView bytes) {
    line.reader.add(bytes);
    while (const auto payload = line.reader.next()) {
        if (payload->empty()) {
            --line.unheard;
            continue;
        }
        const std::string route = read(*quill::decodeServerMessage(*payload));
        if (route == "loggedInOtherDevice" && dice_.below(4) == 0) device_ = said;
        if (std::ranges::count(OUTSIDE, route) > 0) line.isIn = false;
    }
}

std::string Vandal::read(const std::string& text) {
    for (const std::string& secret : secrets_) {
        if (text.find(secret) != text.npos && !isEcho(text)) {
            errors.push_back("a stranger hears a secret: " + text.substr(0, 500));
        }
    }
    const auto heard = platform::parseJson(text);
    if (!heard || !heard->is_object()) return {};
    const json::value& response = member(*heard, "response");
    const std::string id = quill::toPlainText(member(response, "id"));
    if (member(response, "token").is_string() && (id_.empty() || id_ == id)) {
        id_ = id;
        token_ = quill::toPlainText(member(response, "token"));
    }
    rubbish_.remember(*heard);
    for (const auto& [name, value] : heard->get_object()) own_.insert_or_assign(name, value);
    return quill::toPlainText(member(*heard, "route"));
}

/// Something that somebody has said there, as this player would say it, or nearly so.
json::object Vandal::anyMessage(std::uint16_t port) {
    const auto& known = known_[port];
    json::object message =
        std::next(known.begin(), std::ptrdiff_t(dice_.below(known.size())))->second;
    // Who is outside can't do much.
    if (message["route"] == "userLogout" && dice_.below(10) > 0) message["route"] = "gameStarted";
    if (message["route"] == "user" && dice_.below(10) > 0) message["route"] = "getMatch";
    makeOwn(message);
    if (dice_.below(4) > 0) rubbish_.spoil(message);
    if (dice_.below(200) == 0) message["ballast"] = std::string(LONG, 'x');
    // Whoever counts a new purchase as one of long ago pays for both, which looks wrong in the
    // book. One that was just answered is answered as before.
    if (message.contains("requestId") && dice_.below(8) > 0) {
        message["requestId"] = "rubbish" + std::to_string(said);
    } else if (message.contains("requestId") && own_.contains("requestId")) {
        message["requestId"] = own_["requestId"];
    }
    return message;
}

void Vandal::makeOwn(json::object& message) {
    for (auto& [name, value] : message) {
        const auto own = own_.find(std::string_view(name));
        if (name != "route" && own != own_.end() && dice_.below(2) == 0) value = own->second;
    }
    for (const char* name : SECRETS) {
        if (message.contains(name)) message[name] = password_;
    }
    for (const char* name : {"token", "_sys_token"}) {
        if (message.contains(name)) message[name] = token_;
    }
    if (message.contains("token")) message["id"] = id_;
}

}  // namespace lab
