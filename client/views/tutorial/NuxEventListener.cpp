#include <map>
#include <memory>
#include <vector>

#include "base/BusListener.h"
#include "client/controller/Layers.h"
#include "client/controller/ViewController.h"
#include "client/views/tutorial/NuxCommand.h"
#include "client/views/tutorial/NuxSteps.h"
#include "platform/app/NativeStage.h"

namespace quill {

/// Wakes the steps of the tutorial when something happens that they wait for.
class NuxEventListener : public BusListener {
public:
    NuxEventListener();
    ~NuxEventListener() override;
    void postConstruct();

private:
    NuxEars ears();
    void wake(const NuxStep& step, const NuxNews& news);

    Inject<Injector> injector_;
    const std::vector<NuxStep> steps_;
    std::map<const NuxStep*, std::shared_ptr<NuxCommand>>
        commands_;  // each from its first event on
};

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
