#pragma once

#include "base/Inject.h"
#include "rules/show/MatchSounds.h"

namespace quill {

class GraphicSourceStrategy;
class MatchModel;
class ObjectSoundRepository;
class SoundSystem;

/// Lets the player hear what happens in the match.
class ScreenMatchSounds : public MatchSounds {
public:
    void play(std::string_view sound) override;
    void playSummon(std::string_view unit) override;

private:
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<ObjectSoundRepository> pieces_;
    Inject<SoundSystem> sound_;
};

}  // namespace quill
