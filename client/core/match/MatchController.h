#pragma once

#include "client/controller/BusDispatcher.h"

namespace quill {

class IsTutorialStrategy;
class Match;
class MapsModel;
class MatchModel;
class NuxModel;
class SoundSystem;
class VictoryManager;

/// Lets the match on screen begin, as far as it has come.
class MatchController : public BusDispatcher {
public:
    void enteredRealTime();
    /// Plays the music of the match's map from its beginning.
    void startMusic();

private:
    /// Some lessons begin in the midst of play.
    bool hasStartingHand(const Match& match) const;

    Inject<IsTutorialStrategy> tutorial_;
    Inject<MapsModel> maps_;
    Inject<MatchModel> match_;
    Inject<NuxModel> nux_;
    Inject<SoundSystem> sound_;
    Inject<VictoryManager> victory_;
};

}  // namespace quill
