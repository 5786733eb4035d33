#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class Debug;
class ObjectView;

/// Everything that is being shown in combat. Whoever waits for it is called exactly once: when it
/// is over, or at once when the playback is cancelled. Of a match that was reset nobody hears any
/// more.
class AnimationManager : public BusListener {
public:
    using Id = int;

    void postConstruct();

    /// `performer` goes back to standing at the end. The impact, if any, comes before the end.
    Id start(Done done, Done impact = {}, const Piece& performer = nullptr);
    /// It is over when the chain is.
    void run(Id id, Chain<> steps);
    void complete(Id id);
    /// Tells the impact now, unless that has been done.
    void tellImpact(Id id);
    /// For what is only a while.
    void wait(double seconds, Done done);
    /// Calls the function later, unless all is over then.
    void later(Id id, double seconds, std::function<void()> function);
    bool isAnimating() const { return !contexts_.empty(); }

    /// A name for a picture that goes with the animation.
    std::string addObject(Id id);

private:
    struct Context {
        Done done;
        Done impact;
        std::string performer;
        std::vector<std::string> objects;
        platform::Lifetime life;
    };

    void cancelAll();
    void finishAll();
    void clean(const Context& context);

    Inject<Debug> debug_;
    Inject<ObjectView> objects_;
    std::map<Id, Context> contexts_;
    Id last_ = 0;
    int lastObject_ = 0;
};

}  // namespace quill
