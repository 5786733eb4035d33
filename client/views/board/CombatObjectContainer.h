#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/BusListener.h"
#include "client/core/controls/InstanceCanActStrategy.h"
#include "platform/data/Geometry.h"
#include "platform/tween/Property.h"
#include "rules/state/pieces/Piece.h"

namespace platform {
class ColorFilter;
class Container;
}  // namespace platform

namespace quill {

class EffectDisplayContainer;
class EffectIconsContainer;
class Injector;
class MatchModel;
class ObjectFacingStrategy;
class ObjectView;
class PieceFigure;
class ReticuleContainer;
class ShadowContainer;
class SpriteAssetStrategy;
class StatsDisplayContainer;
class StealthDisplayStrategy;
class UIScaling;
class WorldDisplay;

/// What effects do to the colours of a figure.
enum class PieceTint { NONE, STUNNED, FROZEN };

/// The looks of a figure that change smoothly.
class PieceLook {
public:
    double alpha = 1;
    double presence = 1;  // less lets the player see who stands behind
    double facing = 1;    // from -1 to 1: it turns like a sheet of paper
    double size = 1;      // grows while the piece is selected
    double stretch = 1;   // taller and narrower, or the other way round
    double height = 0;    // above the ground, in design points
    double saturation = 1;
    PieceTint tint = PieceTint::NONE;

    /// None while the figure has its own colours.
    std::shared_ptr<platform::ColorFilter> filter();

private:
    std::shared_ptr<platform::ColorFilter> filter_;
};

/// One of those numbers, for tweens.
template <double PieceLook::*NUMBER>
constexpr platform::Property<PieceLook> lookProperty(std::string_view name) {
    return {name, [](const PieceLook& look) { return look.*NUMBER; },
            [](PieceLook& look, double value) { look.*NUMBER = value; }};
}

namespace Look {
inline constexpr auto ALPHA = lookProperty<&PieceLook::alpha>("alpha");
inline constexpr auto PRESENCE = lookProperty<&PieceLook::presence>("presence");
inline constexpr auto FACING = lookProperty<&PieceLook::facing>("facing");
inline constexpr auto SIZE = lookProperty<&PieceLook::size>("size");
inline constexpr auto STRETCH = lookProperty<&PieceLook::stretch>("stretch");
inline constexpr auto HEIGHT = lookProperty<&PieceLook::height>("height");
inline constexpr auto SATURATION = lookProperty<&PieceLook::saturation>("saturation");
}  // namespace Look

/// Draws one piece with everything that shows its state: the figure, its shadow, what its effects
/// draw, its numbers and icons, and the ring of a target. The figure moves by itself, everything
/// else follows it.
class CombatObjectContainer : public BusListener {
public:
    /// The figure has done something and stands again.
    static constexpr Event<Piece> STANDS_AGAIN{"CombatObjectContainer.STANDS_AGAIN"};

    explicit CombatObjectContainer(Piece piece);
    ~CombatObjectContainer() override;
    void postConstruct();
    /// Takes it off the board; a dead piece falls first.
    void dispose();

    const Piece& piece() const { return piece_; }
    /// The same piece, perhaps as another being.
    void setPiece(const Piece& piece);

    /// Shows the piece, or doesn't, as it is alive or not. A castle stays as a ruin.
    void syncDisplay();
    /// Puts it on its tile.
    void placeOnTile();
    void fadeIn();
    /// Comes from above and lands.
    void land();
    /// A little jump for joy.
    void hop();
    /// When it goes, it fades and doesn't fall.
    void setFadeOut() { fadesOut_ = true; }
    void turn();
    void setSelected(bool selected);

    using Mark = InstanceCanActStrategy::Mark;
    void setMark(Mark mark);
    void setTarget(bool isTarget);
    /// It hides somebody at whom the player looks.
    void setAside(bool isAside);
    /// Those that are drawn, by their names.
    void setEffects(std::vector<std::string> names);
    /// What hides or shows it may have changed.
    void updateStealth();

    StatsDisplayContainer& stats() { return *stats_; }
    EffectIconsContainer& icons() { return *icons_; }
    /// Numbers and icons.
    const std::shared_ptr<platform::Container>& labels() const { return labels_; }

private:
    bool isShown() const;
    void show();
    void hide();
    void listenToFigure();
    void onAnimation();
    bool isIdle() const;
    void showMark();
    void follow();
    void applyLook();
    void showLabels();
    void tweenLook(double seconds, platform::TweenValues<PieceLook> values,
                   platform::Ease ease = platform::Ease::QUAD_OUT, double delay = 0);
    double stealthAlpha() const;

    void showEffects();

    double scale() const;

    Inject<ObjectFacingStrategy> facing_;
    Inject<Injector> injector_;
    Inject<MatchModel> match_;
    Inject<ObjectView> objects_;
    Inject<PieceFigure> figure_;
    Inject<SpriteAssetStrategy> assets_;
    Inject<StealthDisplayStrategy> stealth_;
    Inject<UIScaling> scaling_;
    Inject<WorldDisplay> world_;

    Piece piece_;
    const std::string refId_;
    std::string asset_;    // what the figure was made of; empty while there is none
    std::string idleKey_;  // of a figure that is made of frames
    PieceLook look_;
    double stealthGoal_ = 1;
    double shownHeight_ = 0;
    Mark mark_ = Mark::NONE;
    bool isAside_ = false;
    bool fadesOut_ = false;
    bool hasFadedQuickly_ = false;
    platform::Lifetime figureLife_;
    std::shared_ptr<ShadowContainer> shadow_;
    std::shared_ptr<ReticuleContainer> reticule_;
    std::shared_ptr<EffectDisplayContainer> effects_;
    std::shared_ptr<platform::Container> labels_;
    std::shared_ptr<StatsDisplayContainer> stats_;
    std::shared_ptr<EffectIconsContainer> icons_;
    double labelScale_ = 1;  // for which the labels were made
};

}  // namespace quill
