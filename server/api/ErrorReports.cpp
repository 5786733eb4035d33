#include "server/api/ErrorReports.h"

#include <spdlog/spdlog.h>

#include "platform/data/Json.h"
#include "server/LogText.h"
#include "server/api/Api.h"

namespace server {

void addErrorReports(Api& api, spdlog::logger& log) {
    api.add("error", Access::ANYONE, [&log](const Call& call) {
        log.warn("a client of build {} reports: {}", forLog(call->text("version")),
                 forLog(call->text("message"), 500));
        call->answerResult("success");
    });
}

}  // namespace server
