#include "client/views/tutorial/NuxEventListener.h"

#include "client/controller/Layers.h"
#include "client/controller/ViewController.h"
#include "client/views/tutorial/NuxSteps.h"
#include "platform/app/NativeStage.h"

namespace quill {

INJECTABLE(NuxEventListener)

namespace {

std::vector<NuxStep> allSteps() {
    std::vector<NuxStep> all;
    for (const auto& lesson :
         {startPrompts, firstLesson, goldLesson, threatLesson, lastLesson, reminders,
          earlierFirstLesson, earlierGoldLesson, earlierCastleLesson, puzzles}) {
        for (NuxStep& step : lesson()) all.push_back(std::move(step));
    }
    return all;
}

}  // namespace

NuxEventListener::NuxEventListener() : steps_(allSteps()) {}
NuxEventListener::~NuxEventListener() = default;

void NuxEventListener::postConstruct() {
    for (const NuxStep& step : steps_) {
        for (const NuxTrigger& trigger : step.triggers) {
            trigger.listen(ears(), life_, [this, &step](const NuxNews& news) { wake(step, news); });
        }
    }
}

NuxEars NuxEventListener::ears() {
    return {*fastBus_, injector_->get<ViewController>().getMainView().events(),
            injector_->get<platform::NativeStage>()};
}

void NuxEventListener::wake(const NuxStep& step, const NuxNews& news) {
    auto& command = commands_[&step];
    if (!command) command = injector_->instantiate<NuxCommand>(step, ears());
    command->execute(news);
}

}  // namespace quill
