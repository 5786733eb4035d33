/*
 * Runs delayed calls and tweens along one clock. advance() steps from one due job to the next, and
 * at each step moveClock() shows the running tweens before the job is called, so a callback finds
 * values that fit its time. The delayed start and the end of a tween are jobs too, which is why a
 * pause has to freeze both jobs_ and tweens_. Setters and callbacks may add, stop or pause things
 * in the middle of all this, so stopping only marks a tween, and the loops look at the marks again
 * before they go on.
 */
#include "platform/tween/Tweener.h"

#include <algorithm>
#include <cmath>

#include "platform/tween/Clock.h"

namespace platform {

namespace {

// A call may ask for itself again, so none may be due at the moment at which it was asked for.
constexpr std::int64_t SHORTEST_DELAY = 1000;

// NaN and negative times become 0, and the upper bound keeps the result at 1e15 at most, well
// within 64 bits.
std::int64_t toMicroseconds(double seconds) {
    constexpr double LONGEST = 1e9;
    return std::llround(std::clamp(std::isnan(seconds) ? 0 : seconds, 0.0, LONGEST) * 1e6);
}

}  // namespace

struct Tweener::Job {
    std::weak_ptr<const void> life;
    Callee callee;
    std::function<void()> function;
    bool pausable;
};

struct Tweener::Tween {
    const void* target;
    Hold hold;
    std::int64_t duration;
    std::vector<Track> tracks;
    TweenOptions options;
    bool from;
    std::int64_t startedAt = 0;
    // The moment of the pause; negative while the tween isn't frozen.
    std::int64_t frozenAt = -1;
    // Set by begin(). A tween that still waits for its delay is not shown and loses no property to
    // another.
    bool running = false;
    bool stopped = false;

    // With legs of 1 second, 2.5 seconds make leg 2 and part 0.5; odd legs run the curve backward.
    // The cap at the last leg makes the end of the tween part 1 of that leg and not part 0 of one
    // more.
    void show(std::int64_t now) {
        const double legs = duration > 0 ? static_cast<double>(now - startedAt) / duration : 1;
        const int leg = static_cast<int>(std::min<double>(legs, options.legs - 1));
        const double part = std::clamp(legs - leg, 0.0, 1.0);
        showAt(ease(options.ease, leg % 2 == 0 ? part : 1 - part));
    }
    // After an even number of legs the values are back at their start.
    void showEnd() { showAt(options.legs % 2 == 0 ? 0 : 1); }

    // A track that a later tween has taken no longer counts.
    bool moves(std::string_view property) const {
        return std::any_of(tracks.begin(), tracks.end(), [&](const Track& track) {
            return track.name == property && !track.taken;
        });
    }

private:
    void showAt(double way) {
        // A setter may stop this very tween.
        for (std::size_t i = 0; i < tracks.size() && !stopped; ++i) {
            const Track& track = tracks[i];
            if (track.taken) continue;
            double value = track.start + (track.end - track.start) * way;
            if (track.bend) {
                // The added term is 0 at both ends and full at half way, so the value passes
                // through the bend: from 0 to 10 with a bend of 8, the middle is 5 + 3 = 8.
                const double straight = (track.start + track.end) / 2;
                value += (*track.bend - straight) * 4 * way * (1 - way);
            }
            track.set(value);
        }
        if (!stopped && options.onUpdate) options.onUpdate();
    }
};

Tweener::Tweener(Clock& clock) : clock_(clock) {}
Tweener::~Tweener() = default;

void Tweener::after(double seconds, const Lifetime& life, std::function<void()> function) {
    add(seconds, true, life, Callee(), std::move(function));
}

void Tweener::timer(double seconds, const Lifetime& life, std::function<void()> function) {
    add(seconds, false, life, Callee(), std::move(function));
}

void Tweener::add(double seconds, bool pausable, const Lifetime& life, Callee callee,
                  std::function<void()> function) {
    enqueue(toMicroseconds(seconds), {life.watch(), callee, std::move(function), pausable});
}

void Tweener::enqueue(std::int64_t microseconds, Job job) {
    const std::int64_t due = clock_.now_ + std::max(microseconds, SHORTEST_DELAY);
    // The counter makes each key unique; otherwise emplace() would drop a job due at the same
    // microsecond as another.
    jobs_.emplace(Moment{due, ++asked_}, std::move(job));
}

void Tweener::cancel(const Callee& callee) {
    const auto isCalled = [&](const auto& entry) { return entry.second.callee == callee; };
    std::erase_if(jobs_, isCalled);
    // A frozen call has to go as well, or resumeAll() would bring it back.
    std::erase_if(frozen_, isCalled);
}

void Tweener::addTween(const void* target, Hold hold, double seconds, std::vector<Track> tracks,
                       TweenOptions options, bool from) {
    auto tween = std::make_shared<Tween>(Tween{target, std::move(hold), toMicroseconds(seconds),
                                               std::move(tracks), std::move(options), from});
    // The present values are the goal here, so they must be read before they are overwritten.
    // begin() leaves these tracks alone, even after a delay.
    if (from) {
        for (Track& track : tween->tracks) {
            track.end = track.get();
            track.start = track.goal;
            track.set(track.start);
        }
    }
    // Listed before it begins, so that stopTweens() and hasTweens() also find a tween that waits
    // for its delay.
    tweens_.push_back(tween);
    if (tween->options.delay <= 0) {
        begin(tween);
    } else {
        enqueue(toMicroseconds(tween->options.delay),
                {tween->hold.life, Callee(), [this, tween] { begin(tween); }, true});
    }
}

void Tweener::begin(const std::shared_ptr<Tween>& tween) {
    // It may have been stopped during its delay; the job is still there then.
    if (tween->stopped) return;
    if (!tween->from) {
        for (Track& track : tween->tracks) {
            track.start = track.get();
            track.end = track.goal;
        }
    }
    takeProperties(*tween);
    tween->startedAt = clock_.now_;
    tween->running = true;
    // An endless tween gets no finishing job. For others, 3 legs of 2 seconds put it 6 seconds
    // ahead.
    if (tween->options.legs != TweenOptions::ENDLESS) {
        enqueue(tween->duration * tween->options.legs,
                {tween->hold.life, Callee(), [this, tween] { finish(tween); }, true});
    }
    // The goal shows at once, while onComplete still waits for the job, which is due
    // SHORTEST_DELAY later.
    if (tween->duration == 0) tween->showEnd();
}

// Two tweens must not pull at one property: the one that starts later has it.
void Tweener::takeProperties(const Tween& newer) {
    for (const auto& older : tweens_) {
        if (older.get() == &newer || older->target != newer.target || !older->running) continue;
        // Only marked: one of its setters may have started the newer tween.
        for (Track& track : older->tracks) track.taken |= newer.moves(track.name);
        // Once all its tracks are taken, the older tween is stopped and its onComplete never
        // comes.
        older->stopped |= std::all_of(older->tracks.begin(), older->tracks.end(),
                                      [](const Track& track) { return track.taken; });
    }
}

void Tweener::finish(const std::shared_ptr<Tween>& tween) {
    if (tween->stopped) return;
    tween->showEnd();
    // A setter or onUpdate may just have stopped the tween, and then onComplete must not follow.
    if (tween->stopped) return;
    tween->stopped = true;
    // Removed before the callback, which thus finds the target free of this tween and may start
    // the next one.
    std::erase(tweens_, tween);
    if (tween->options.onComplete) tween->options.onComplete();
}

void Tweener::stopTweens(const void* target, std::string_view property) {
    for (const auto& tween : tweens_) {
        if (tween->target != target) continue;
        // An empty name stands for every property. A tween that has lost the property to a later
        // one goes on.
        if (property.empty() || tween->moves(property)) tween->stopped = true;
    }
}

bool Tweener::hasTweens(const void* target) const {
    // Stopped tweens and those whose target is gone stay listed until the clock next moves, so
    // they are left out here.
    return std::any_of(tweens_.begin(), tweens_.end(), [&](const auto& tween) {
        return tween->target == target && !tween->stopped && !tween->hold.life.expired();
    });
}

void Tweener::pauseAll() {
    for (auto job = jobs_.begin(); job != jobs_.end();) {
        if (job->second.pausable) {
            // The key now holds the time still to wait: due at 5 seconds and paused at 3, the job
            // keeps 2.
            frozen_.emplace_back(Moment{job->first.first - clock_.now_, job->first.second},
                                 std::move(job->second));
            job = jobs_.erase(job);
        } else {
            ++job;
        }
    }
    for (const auto& tween : tweens_) {
        // A second pause leaves the first moment in place, so that resuming makes up for the whole
        // time.
        if (tween->frozenAt < 0) tween->frozenAt = clock_.now_;
    }
}

void Tweener::resumeAll() {
    for (auto& [moment, job] : frozen_) {
        // The old counter goes along, so jobs due at the same moment keep their order.
        jobs_.emplace(Moment{clock_.now_ + moment.first, moment.second}, std::move(job));
    }
    frozen_.clear();
    for (const auto& tween : tweens_) {
        if (tween->frozenAt < 0) continue;
        // Moves the start by the length of the pause: frozen at 3 seconds and resumed at 10, it
        // shifts by 7 and the tween goes on where it stood.
        tween->startedAt += clock_.now_ - tween->frozenAt;
        tween->frozenAt = -1;
    }
}

void Tweener::advance(double seconds) {
    const std::int64_t goal = clock_.now_ + toMicroseconds(seconds);
    while (!jobs_.empty() && jobs_.begin()->first.first <= goal) {
        moveClock(jobs_.begin()->first.first);
        // Moving the clock runs setters and callbacks, which may have cancelled or paused the job.
        const auto first = jobs_.begin();
        if (first == jobs_.end() || first->first.first > clock_.now_) continue;
        // Taken out of the map before the call, because the function may add, cancel or pause jobs
        // itself.
        const Job job = std::move(first->second);
        jobs_.erase(first);
        if (!job.life.expired()) job.function();
    }
    moveClock(goal);
}

void Tweener::moveClock(std::int64_t microseconds) {
    // Several jobs due at one moment thus show the tweens only once.
    if (microseconds <= clock_.now_) return;
    clock_.now_ = microseconds;
    std::erase_if(tweens_,
                  [](const auto& tween) { return tween->stopped || tween->hold.life.expired(); });
    // A callback may add tweens; those have nothing to show yet.
    const std::vector<std::shared_ptr<Tween>> current = tweens_;
    for (const auto& tween : current) {
        // Tested afresh for each tween, since a setter or callback of an earlier one may have
        // stopped or frozen it.
        if (tween->running && !tween->stopped && tween->frozenAt < 0) tween->show(microseconds);
    }
}

// Looks at jobs_ alone: frozen jobs don't count, and a running tween counts only through its
// finishing job, so an endless one adds nothing.
std::optional<double> Tweener::next() const {
    for (const auto& [moment, job] : jobs_) {
        if (!job.life.expired()) return static_cast<double>(moment.first - clock_.now_) / 1e6;
    }
    return std::nullopt;
}

}  // namespace platform
