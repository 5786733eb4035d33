#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/BusListener.h"
#include "base/Chain.h"
#include "platform/data/Geometry.h"
#include "rules/play/show/AnimationRequests.h"
#include "rules/play/targets/CompGetAllTargets.h"
#include "rules/state/actions/SpellAction.h"
#include "rules/state/pieces/Piece.h"

namespace quill {

class CombatAnimator;
class EffectsModel;
class Injector;
class MatchContent;
class MatchModel;
class SpellAreaTargetStrategy;
class SpellBaseDamageStrategy;
class SpellComponent;

/// Carries out one kind of card component.
class ISpellHandler {
public:
    virtual ~ISpellHandler() = default;

    /// Decides what both clients must know, before any component runs; what is there already stays.
    virtual void populateSpellData(SpellAction& /*action*/, const SpellComponent& /*component*/) {}
    /// The component belongs to the content and outlives the cast.
    virtual Chain<> doAction(std::shared_ptr<SpellAction> action,
                             const SpellComponent& component) = 0;
};

/// The handler of the class. Each defines it in its own source file, since nobody else knows it.
template <class Handler>
ISpellHandler& findHandler(Injector& injector);

/// What the handlers of card components share. One handler serves all casts, also one inside the
/// other, so what belongs to a cast lives in its chain or in the action. SpellHandlerStrategy lists
/// the handlers.
class BaseSpellHandler : public BusListener, public ISpellHandler {
protected:
    using Cast = std::shared_ptr<SpellAction>;
    using Targets = CompGetAllTargets::Result;

    /// How much the component does, to that piece or to none, as often as the cast counts.
    std::int32_t getFullActiveValue(const SpellAction& action, const SpellComponent& component,
                                    const Piece& primaryTarget = {}) const;
    /// On whom it acts. Call it once: it uses up chance, and notes whom the cast has hit.
    Targets getAreaTargetsFromComp(SpellAction& action, const SpellComponent& component) const;

    /// Where the card is aimed, by its kind of target.
    platform::Point getAreaTarget(const SpellAction& action) const;
    /// The tile that the action names or on which the named piece stands; (0, 0) without any.
    platform::Point getTargetPoint(const SpellAction& action) const;
    /// The same, but throws without any.
    platform::Point getTargetCoordinates(const SpellAction& action) const;

    /// Plays the component's animation. It ends where the animation lets the game go on. `found` is
    /// what getAreaTargetsFromComp() gave, for those animations that follow a random target.
    Chain<> doSpellAnimation(Cast action, const SpellComponent& component, platform::Point point,
                             Pieces targets = {}, Targets found = {});
    /// Plays it at each of the pieces at the same time.
    Chain<> animateEach(Cast action, const SpellComponent& component, Pieces pieces);
    /// The same as a request, for who needs both the end and the moment to go on.
    SpellAnimationRequest describeAnimation(const Cast& action, const SpellComponent& component,
                                            platform::Point point, const Pieces& targets = {},
                                            const Targets& found = {}) const;

    /// Whether the next component waits until the numbers over the pieces have gone.
    bool waitsForNumbers(const SpellAction& action, const SpellComponent& component,
                         const SpellSpriteData& looks) const;

    Inject<CombatAnimator> animator_;
    Inject<CompGetAllTargets> componentTargets_;
    Inject<MatchContent> content_;
    Inject<MatchModel> match_;

private:
    std::optional<platform::Point> findTargetPoint(const SpellAction& action) const;
    platform::Point getAnimationCentre(const SpellAction& action, const SpellComponent& component,
                                       std::string_view primaryTargetId) const;

    Inject<SpellAreaTargetStrategy> areaTarget_;
    Inject<EffectsModel> effects_;
    Inject<SpellBaseDamageStrategy> values_;
};

}  // namespace quill
