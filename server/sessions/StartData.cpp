/*
 * Builds the answer for the start of a session: first the preparations run, then the parts write
 * into one shared answer, both in the order in which they were added.
 */
#include "server/sessions/StartData.h"

#include "server/storage/Kept.h"
#include "wire/messages/Api.h"

namespace server {

StartData::StartData(Api& api) : api_(api) {
    api.add(wire::Api::START_DATA, Access::PLAYERS, this, &StartData::answer);
}

void StartData::add(std::string_view route, const Part& part) {
    add(part);
    // Asked for alone, the part fills an empty answer, and no preparation runs before it.
    api_.add(route, Access::PLAYERS, [part](const Call& call) {
        wire::StartData data;
        part(call->account(), data);
        call->answer(std::move(data));
    });
}

void StartData::answer(const Call& call) {
    for (const Preparation& preparation : preparations_) {
        try {
            preparation(call->account());
        } catch (const DiskFull&) {
            // It waits for room; meanwhile people can look at what they have.
        }
    }
    wire::StartData data{.userId = call->account()};
    for (const Part& part : parts_) part(call->account(), data);
    call->answer(std::move(data));
}

}  // namespace server
