#pragma once

#include <string_view>

#include "base/Inject.h"
#include "rules/play/show/AnimationRequests.h"
#include "rules/play/show/MatchSounds.h"

namespace platform {
class Random;
class Tweener;
}  // namespace platform

namespace quill {

class GraphicSourceStrategy;
class MatchContent;
class MatchModel;
class ObjectSoundRepository;
class ObjectView;
class ShakeObject;
class SoundSystem;
class WorldDisplay;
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

/// What figures do on the spot beside the clips that were drawn for them.
class PieceGestures {
public:
    /// Whoever fights hand to hand leans into the blow, which lands after so many seconds.
    void lunge(const CombatAnimationRequest& request, double blow);
    /// A piece that was hit. A castle shakes, the harder the more it lost.
    void flinch(const Piece& piece, std::int32_t damage);
    /// In place of an animation that the piece doesn't have.
    void shake(const Piece& piece);
    /// Under a heavy blow.
    void shakeBoard();

private:
    Inject<ObjectView> objects_;
    Inject<ShakeObject> shake_;
    Inject<WorldDisplay> world_;
    Inject<platform::Tweener> tweener_;
};

}  // namespace quill
