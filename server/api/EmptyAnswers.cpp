#include "server/api/EmptyAnswers.h"

#include <string_view>

#include "platform/data/Json.h"
#include "server/api/Api.h"
#include "wire/messages/Api.h"

namespace server {

namespace {

constexpr struct {
    std::string_view name;
    std::string_view response;
} ANSWERS[] = {
    {wire::Api::REWARDS, "{}"},
    {wire::Api::SILVER_RECEIVED, "{}"},
    // Nobody here sends notifications, sells the game, or may play under another's name.
    {wire::Api::SET_NOTIFY_TOKEN, "{}"},
    {"connectSteam", R"({"result": "invalid"})"},
    {"disconnectSteam", R"({"result": "success"})"},
    {wire::Api::SPOOF_LOGIN, R"({"result": "notAllowed"})"},
};

}  // namespace

void addEmptyAnswers(Api& api) {
    for (const auto& answer : ANSWERS) {
        api.add(answer.name, Access::PLAYERS, [&answer](const Call& call) {
            call->answer(*platform::parseJson(answer.response));
        });
    }
}

}  // namespace server
