#include "server/api/EmptyAnswers.h"

#include <string_view>

#include "platform/data/Json.h"
#include "server/api/Api.h"

namespace server {

namespace {

// "ME" stands for the account that asks.
constexpr struct {
    std::string_view name;
    Access access;
    std::string_view response;
} ANSWERS[] = {
    {"getStartupScenariosOnly", Access::PLAYERS, R"({"scenarioGroups": []})"},
    {"getRewardsv2", Access::PLAYERS, "{}"},
    {"hcReceived", Access::PLAYERS, "{}"},
    // Nobody here sends notifications, sells the game, or may play under another's name.
    {"setNotifyToken", Access::PLAYERS, "{}"},
    {"connectSteam", Access::PLAYERS, R"({"result": "invalid"})"},
    {"disconnectSteam", Access::PLAYERS, R"({"result": "success"})"},
    {"adminSpoofLogin", Access::PLAYERS, R"({"result": "notAllowed"})"},
};

std::string personal(std::string_view response, const std::string& account) {
    constexpr std::string_view ME = "\"ME\"";
    std::string text(response);
    for (auto at = text.find(ME); at != text.npos; at = text.find(ME)) {
        text.replace(at + 1, ME.size() - 2, account);
    }
    return text;
}

}  // namespace

void addEmptyAnswers(Api& api) {
    for (const auto& answer : ANSWERS) {
        api.add(answer.name, answer.access, [&answer](const Call& call) {
            call->answer(*platform::parseJson(personal(answer.response, call->account())));
        });
    }
}

}  // namespace server
