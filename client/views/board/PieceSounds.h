#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/play/show/AnimationRequests.h"
#include "rules/play/show/MatchSounds.h"

namespace platform {
class Random;
}

namespace quill {

class GraphicSourceStrategy;
class MatchContent;
class MatchModel;
class ObjectSoundRepository;
class SoundSystem;
struct ObjectSoundData;

/// The sounds of a match, and what each kind of piece sounds like.
class PieceSounds : public MatchSounds {
public:
    void play(std::string_view sound) override;
    void playSummon(std::string_view unit) override;
    const ObjectSoundData& of(const Piece& piece) const;
    void playStep(const Piece& piece);
    void playAttack(const Piece& piece);
    /// Where somebody is hit who stands beside them.
    void playBlow(const CombatAnimationRequest& request);

private:
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
    Inject<ObjectSoundRepository> rows_;
    Inject<platform::Random> random_;
    Inject<SoundSystem> sound_;
};

}  // namespace quill
