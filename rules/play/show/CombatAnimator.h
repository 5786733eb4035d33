#pragma once

#include <string_view>

#include "base/Chain.h"
#include "rules/play/show/AnimationRequests.h"

namespace quill {

/// What the rules want to be seen of attacks, heals and cards. Without a screen all of it is over
/// at once. A screen calls each function exactly once, at the latest when the playback is
/// cancelled; it drops them when the match is reset. `action` is on whose account it is shown.
class CombatAnimator {
public:
    virtual ~CombatAnimator() = default;

    /// A moment that belongs to an animation, in seconds.
    virtual void timedCallback(double seconds, Done done);
    Chain<> moment(double seconds);
    /// Numbers over the pieces, "damage" or "heal".
    virtual void flyup(const DamageGroupPtr& group, std::string_view type, Done done);
    Chain<> numbers(DamageGroupPtr group, std::string_view type);
    /// Either function may be none. The impact comes before the end.
    virtual void attackAnimation(const CombatAnimationRequest& request, Done done, Done impact);
    virtual void healAnimation(const Piece& healer, const Piece& target,
                               const DamageGroupPtr& heals, Done done);
    /// Once at each tile.
    virtual void playAnimation(const AnimationRequest& request, const TileList& tiles, Done done);
    /// `goOn` comes when the next step may begin, which can be before the end; it may be none.
    virtual void spellAnimation(const SpellAnimationRequest& request, Done done, Done goOn);
    /// How the animation of a component is to be shown.
    virtual SpellSpriteData getData(const SpellAction& action, const SpellComponent& component);
};

}  // namespace quill
