#pragma once

#include <string>
#include <vector>

#include "base/Chain.h"
#include "base/Inject.h"
#include "client/views/board/AnimationManager.h"
#include "client/views/board/ProjectileSystem.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/AnimationRequests.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class AnimationPlayer;
class EffectGivers;
class EffectsProvider;
class GetTileDisplayPoint;
class MatchContent;
class MatchModel;
class SoundSystem;
class SpellAction;
class SpellSpriteRepository;
struct AnimationPicture;

/// Who on the board has just cast a card of their own accord.
class FindCaster {
public:
    /// Null for a card that a player has played, and for what castles and graves do.
    Piece execute(const SpellAction& action) const;

private:
    bool casts(const Piece& piece, const std::string& card) const;

    Inject<EffectGivers> givers_;
    Inject<EffectsProvider> effects_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;
};

/// What is seen of a card's component where it does its work.
class SpellAnimation {
public:
    /// Either function may be none; `goOn` comes when others may go on, perhaps before the end.
    void execute(const SpellAnimationRequest& request, Done done, Done goOn);
    SpellSpriteData getData(const SpellAction& action, const SpellComponent& component) const;

private:
    using Id = AnimationManager::Id;
    using Shots = std::vector<ProjectileSystem::Shot>;
    /// From whoever does it of their own accord to all others that it reaches.
    Shots shotsOf(const SpellAnimationRequest& request) const;
    Chain<> showSpell(Id id, Shots shots, AnimationPicture picture,
                      std::vector<platform::Point> points);
    Chain<> showChain(Id id, AnimationPicture picture, ChainDisplayData chain, double between);
    std::vector<platform::Point> pointsOf(const SpellAnimationRequest& request,
                                          const std::string& type) const;

    Inject<AnimationManager> manager_;
    Inject<AnimationPlayer> player_;
    Inject<FindCaster> casters_;
    Inject<GetTileDisplayPoint> tiles_;
    Inject<MatchContent> content_;
    Inject<ProjectileSystem> projectiles_;
    Inject<SoundSystem> sound_;
    Inject<SpellSpriteRepository> sprites_;
};

}  // namespace quill
