#include "server/api/EmptyAnswers.h"

#include <string_view>

#include "platform/data/Json.h"
#include "server/api/Api.h"

namespace server {

namespace {

constexpr struct {
    std::string_view name;
    std::string_view response;
} ANSWERS[] = {
    {"getRewardsv2", "{}"},
    {"hcReceived", "{}"},
    // Nobody here sends notifications, sells the game, or may play under another's name.
    {"setNotifyToken", "{}"},
    {"connectSteam", R"({"result": "invalid"})"},
    {"disconnectSteam", R"({"result": "success"})"},
    {"adminSpoofLogin", R"({"result": "notAllowed"})"},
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
