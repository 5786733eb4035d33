#include "base/Chain.h"

#include "platform/tween/Tweener.h"

namespace quill {

ChainRun::ChainRun(Chain<> chain, const platform::Lifetime& life, platform::Tweener& tweener,
                   Ended ended)
    : first_(std::make_unique<Chain<>>(std::move(chain))),
      owner_(life),
      life_(life.watch()),
      tweener_(tweener),
      ended_(std::move(ended)) {}

void ChainRun::start(Chain<> chain, const platform::Lifetime& life, platform::Tweener& tweener,
                     Ended ended) {
    const auto run = std::make_shared<ChainRun>(std::move(chain), life, tweener, std::move(ended));
    run->first_->steps_.promise().run = run.get();
    run->resume(run->first_->steps_);
}

void ChainRun::resume(std::coroutine_handle<> chain) {
    // Nobody else may hold this run while its steps are at work.
    const auto self = shared_from_this();
    for (next_ = chain; next_ && isAlive();) std::exchange(next_, nullptr).resume();
    if (first_ && first_->steps_.done() && isAlive()) finish();
}

void ChainRun::finish() {
    const auto over = std::exchange(first_, nullptr);
    if (const auto ended = std::exchange(ended_, nullptr)) ended(over->steps_.promise().error);
}

void ChainRun::resumeLater(double seconds, std::coroutine_handle<> chain) {
    tweener_.after(seconds, owner_, [self = shared_from_this(), chain] { self->resume(chain); });
}

PendingAnswer::~PendingAnswer() {
    if (waiting_ && !answered_ && run_->isAlive()) run_->resumeLater(0, waiting_);
}

void PendingAnswer::answer() {
    if (std::exchange(answered_, true) || !waiting_) return;
    run_->resume(waiting_);
}

/// Counts as over when it is called, or when nobody can call it any more.
struct Together::Part {
    explicit Part(std::shared_ptr<State> shared) : state(std::move(shared)) {}
    Part(const Part&) = delete;  // each counts once
    Part& operator=(const Part&) = delete;
    ~Part() {
        // Dropping the function tells whoever waits, but not in the midst of who drops this.
        if (state && --state->open == 0) state->over = nullptr;
    }
    void end() {
        const auto ended = std::exchange(state, nullptr);
        if (!ended || --ended->open > 0) return;
        if (const auto over = std::exchange(ended->over, nullptr)) over();
    }

    std::shared_ptr<State> state;
};

Done Together::add() {
    ++state_->open;
    return [part = std::make_shared<Part>(state_)] { part->end(); };
}

}  // namespace quill
