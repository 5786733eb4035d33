#include "client/views/board/AnimationManager.h"

#include <exception>
#include <utility>

#include "base/Debug.h"
#include "client/core/board/ObjectView.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(AnimationManager)

void AnimationManager::postConstruct() {
    listen(ActionPlaybackEvent::CANCEL, &AnimationManager::finishAll);
    listen(MatchEvent::RESET, &AnimationManager::cancelAll);
}

AnimationManager::Id AnimationManager::start(Done done, Done impact, const Piece& performer) {
    contexts_[++last_] = {std::move(done), std::move(impact), performer ? performer->id() : ""};
    return last_;
}

void AnimationManager::run(Id id, Chain<> steps) {
    const auto over = [this, id](std::exception_ptr error) {
        try {
            if (error) std::rethrow_exception(error);
        } catch (const std::exception& failure) {
            debug_->Log(std::string("an animation failed: ") + failure.what());
        }
        complete(id);
    };
    ChainRun::start(std::move(steps), contexts_.at(id).life, *tweener_, over);
}

void AnimationManager::complete(Id id) {
    const auto found = contexts_.extract(id);
    if (!found) return;
    const Context context = std::move(found.mapped());
    clean(context);
    if (context.impact) context.impact();
    if (context.done) context.done();
}

void AnimationManager::clean(const Context& context) {
    for (const std::string& object : context.objects) objects_->remove(object);
    if (!context.performer.empty()) objects_->loopDefaultAnimation(context.performer);
}

void AnimationManager::tellImpact(Id id) {
    const auto found = contexts_.find(id);
    if (found == contexts_.end()) return;
    if (const Done impact = std::exchange(found->second.impact, {})) impact();
}

void AnimationManager::wait(double seconds, Done done) {
    const Id id = start(std::move(done));
    later(id, seconds, [this, id] { complete(id); });
}

void AnimationManager::later(Id id, double seconds, std::function<void()> function) {
    const auto found = contexts_.find(id);
    if (found != contexts_.end()) {
        tweener_->after(seconds, found->second.life, std::move(function));
    }
}

std::string AnimationManager::addObject(Id id) {
    std::string name = "CombatAnimator." + std::to_string(++lastObject_);
    if (const auto found = contexts_.find(id); found != contexts_.end()) {
        found->second.objects.push_back(name);
    }
    return name;
}

void AnimationManager::cancelAll() {
    for (const auto& [id, context] : std::exchange(contexts_, {})) clean(context);
}

void AnimationManager::finishAll() {
    // What the callbacks start stays open.
    std::vector<Id> open;
    for (const auto& entry : contexts_) open.push_back(entry.first);
    for (const Id id : open) complete(id);
}

}  // namespace quill
