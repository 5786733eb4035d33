#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "platform/events/Lifetime.h"

namespace platform {
class Tweener;
}

namespace quill {

/// What somebody calls, once, when something that takes time is over.
using Done = std::function<void()>;

template <class Result = void>
class Chain;

/// One run of a chain of steps, with all chains that it awaits. It is kept alive by the step that
/// is pending, and ends without a word with the life in whose name it was started. Without a screen
/// every step answers at once; then all of it happens inside of start().
class ChainRun : public std::enable_shared_from_this<ChainRun> {
public:
    /// Hears once that the chain has ended, and of the error that ended it, if any.
    using Ended = std::function<void(std::exception_ptr error)>;

    static void start(Chain<> chain, const platform::Lifetime& life, platform::Tweener& tweener,
                      Ended ended = {});
    ChainRun(Chain<> chain, const platform::Lifetime& life, platform::Tweener& tweener,
             Ended ended);

    bool isAlive() const { return !life_.expired(); }
    /// Goes on with a chain that waited, then with those that waited for it.
    void resume(std::coroutine_handle<> chain);
    void resumeLater(double seconds, std::coroutine_handle<> chain);
    /// The chain that goes on when the running one has ended or waits.
    void setNext(std::coroutine_handle<> chain) { next_ = chain; }

private:
    void finish();

    std::unique_ptr<Chain<>> first_;
    const platform::Lifetime& owner_;  // there as long as the run is alive
    std::weak_ptr<const void> life_;
    platform::Tweener& tweener_;
    Ended ended_;
    std::coroutine_handle<> next_;
};

/// One awaited call. When whoever should call has dropped the function, the step counts as done in
/// the next frame: better a picture too few than a match that waits for ever.
class PendingAnswer {
public:
    explicit PendingAnswer(std::shared_ptr<ChainRun> run) : run_(std::move(run)) {}
    ~PendingAnswer();
    PendingAnswer(const PendingAnswer&) = delete;
    PendingAnswer& operator=(const PendingAnswer&) = delete;

    void answer();
    bool isAnswered() const { return answered_; }
    void wait(std::coroutine_handle<> chain) { waiting_ = chain; }

private:
    std::shared_ptr<ChainRun> run_;
    std::coroutine_handle<> waiting_;
    bool answered_ = false;
};

/// What all chains know of the run that they belong to.
struct ChainPromise {
    struct End {
        bool await_ready() noexcept { return false; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> chain) noexcept {
            if (chain.promise().waiting) chain.promise().run->setNext(chain.promise().waiting);
        }
        void await_resume() noexcept {}
    };

    std::suspend_always initial_suspend() noexcept { return {}; }
    End final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }

    std::coroutine_handle<> waiting;  // the chain that awaits this one
    ChainRun* run = nullptr;
    std::exception_ptr error;
};

template <class Result>
struct ChainResult : ChainPromise {
    template <class Value>
    void return_value(Value&& value) {
        result.emplace(std::forward<Value>(value));
    }
    Result take() { return std::move(*result); }
    std::optional<Result> result;
};
template <>
struct ChainResult<void> : ChainPromise {
    void return_void() {}
    void take() {}
};

/// A chain of steps that may take time, written as a function that reads like the list of its
/// steps:
///
///     Chain<> Duel::fight(Piece attacker, Piece target) {
///         co_await castBefore(attacker);                        // another chain
///         co_await answered([&](Done done) { show(attacker, std::move(done)); });
///         co_await Pause{0.2};                                  // seconds
///     }
///
/// It begins when it is awaited or given to ChainRun, each step begins when the one before is over,
/// and an error passes to the chain that awaits it. Parameters are values: a chain may outlive who
/// called it.
template <class Result>
class [[nodiscard]] Chain {
public:
    struct promise_type : ChainResult<Result> {
        Chain get_return_object() {
            return Chain(std::coroutine_handle<promise_type>::from_promise(*this));
        }
    };

    Chain(Chain&& other) noexcept : steps_(std::exchange(other.steps_, nullptr)) {}
    Chain& operator=(Chain&& other) noexcept {
        std::swap(steps_, other.steps_);
        return *this;
    }
    ~Chain() {
        if (steps_) steps_.destroy();
    }

    bool await_ready() const noexcept { return false; }
    template <class Promise>
    bool await_suspend(std::coroutine_handle<Promise> caller) {
        ChainRun* run = caller.promise().run;
        if (!run->isAlive()) return true;
        steps_.promise().run = run;
        steps_.resume();
        if (steps_.done()) return false;
        steps_.promise().waiting = caller;
        return true;
    }
    Result await_resume() {
        if (steps_.promise().error) std::rethrow_exception(steps_.promise().error);
        return steps_.promise().take();
    }

private:
    friend class ChainRun;
    explicit Chain(std::coroutine_handle<promise_type> steps) : steps_(steps) {}

    std::coroutine_handle<promise_type> steps_;
};

/// Starts something that calls back when it is over, and waits for that call; later calls count for
/// nothing.
template <class Start>
class AnsweredStep {
public:
    explicit AnsweredStep(Start start) : start_(std::move(start)) {}

    bool await_ready() const noexcept { return false; }
    template <class Promise>
    bool await_suspend(std::coroutine_handle<Promise> chain) {
        ChainRun* run = chain.promise().run;
        if (!run->isAlive()) return true;
        const auto pending = std::make_shared<PendingAnswer>(run->shared_from_this());
        start_(Done([pending] { pending->answer(); }));
        if (pending->isAnswered()) return false;
        pending->wait(chain);
        return true;
    }
    void await_resume() const noexcept {}

private:
    Start start_;
};
template <class Start>
AnsweredStep<Start> answered(Start start) {
    return AnsweredStep<Start>(std::move(start));
}

/// Waits for some seconds.
struct Pause {
    double seconds;

    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> chain) const {
        ChainRun* run = chain.promise().run;
        if (run->isAlive()) run->resumeLater(seconds, chain);
    }
    void await_resume() const noexcept {}
};

/// Things that are shown at the same time: each gets a function to call, and `co_await all.over()`
/// waits until all were called.
class Together {
    struct State {
        int open = 0;
        Done over;
    };
    struct Part;
    struct Over {
        bool await_ready() const noexcept { return false; }
        template <class Promise>
        bool await_suspend(std::coroutine_handle<Promise> chain) {
            if (state->open == 0 && chain.promise().run->isAlive()) return false;
            const auto wait = [this](Done done) { state->over = std::move(done); };
            return answered(wait).await_suspend(chain);
        }
        void await_resume() const noexcept {}

        std::shared_ptr<State> state;
    };

public:
    Done add();
    Over over() { return {state_}; }

private:
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

}  // namespace quill
