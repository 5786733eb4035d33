#include "server/api/ErrorReports.h"

#include <spdlog/spdlog.h>

#include "platform/data/Json.h"
#include "server/Allowance.h"
#include "server/LogText.h"
#include "server/api/Api.h"

namespace server {

void addErrorReports(Api& api, const Machine& machine) {
    const auto allowance = std::make_shared<Allowance>(machine.clock, 20, 1);
    api.add("error", Access::ANYONE, [allowance, &log = machine.log](const Call& call) {
        if (allowance->wait(call->address()) == 0) {
            allowance->charge(call->address(), 1);
            log.warn("a client of build {} reports: {}", forLog(call->text("version")),
                     forLog(call->text("message"), 500));
        }
        call->answerResult("success");
    });
}

}  // namespace server
