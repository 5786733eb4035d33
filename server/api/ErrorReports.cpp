#include "server/api/ErrorReports.h"

#include <spdlog/spdlog.h>

#include "server/api/Api.h"
#include "server/machine/Allowance.h"
#include "server/machine/LogText.h"
#include "wire/messages/Api.h"

namespace server {

void addErrorReports(Api& api, const Machine& machine) {
    const auto allowance = std::make_shared<Allowance>(machine.clock, 20, 1);
    const auto report = [allowance, &log = machine.log](const Call& call) {
        if (allowance->wait(call->address()) == 0) {
            allowance->charge(call->address(), 1);
            log.warn("a client of build {} reports: {}", forLog(call->text("version")),
                     forLog(call->text("message"), 500));
        }
        call->answerResult("success");
    };
    api.add(wire::Api::ERROR_REPORT, Access::ANYONE, report);
}

}  // namespace server
