#include "client/views/board/CombatObjectContainer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Injector.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/core/looks/ObjectFacingStrategy.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/board/PieceCompanions.h"
#include "client/views/board/PieceFigure.h"
#include "client/views/board/PieceLabels.h"
#include "platform/display/Filter.h"
#include "rules/play/effects/FrozenStrategy.h"
#include "rules/play/effects/StealthDisplayStrategy.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CombatObjectContainer)

namespace {

constexpr std::uint32_t STUN_COLOUR = 0x48FF20;
constexpr std::uint32_t FREEZE_COLOUR = 0x00BFFF;

constexpr const char* CASTLE = "castle";
constexpr std::uint32_t CAN_ACT_COLOUR = 0x00FF00;
constexpr double THIN = 0.1;

constexpr double HIGHER = -6;              // pixels
constexpr platform::Point ICONS{30, -35};  // design points
constexpr platform::Point CASTLE_ICONS{30, -85};

constexpr double SPENT_SATURATION = 0.2;
constexpr double SELECTED_SIZE = 1.3;
constexpr double HALF_HIDDEN = 0.25;
constexpr double ASIDE_PRESENCE = 0.35;

constexpr double FALL = 60;  // design points
constexpr double HOP = 12;

// Seconds.
constexpr double FADE = 0.3;
constexpr double FALL_TIME = 0.2;
constexpr double SQUASH_TIME = 0.07;
constexpr double RECOVER_TIME = 0.22;
constexpr double HOP_TIME = 0.11;
constexpr double COLOUR_TIME = 0.1;
constexpr double SELECT_TIME = 0.1;
constexpr double TURN_TIME = 0.14;
constexpr double STEALTH_TIME = 0.35;
constexpr double FIRST_STEALTH_TIME = 0.08;

bool contains(const std::vector<std::string>& names, const std::string& name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

PieceTint tintOf(const std::vector<std::string>& effects) {
    if (contains(effects, "stun")) return PieceTint::STUNNED;
    return FrozenStrategy::isFrozenFromEffects(effects) ? PieceTint::FROZEN : PieceTint::NONE;
}

}  // namespace

std::shared_ptr<platform::ColorFilter> PieceLook::filter() {
    if (tint == PieceTint::NONE && saturation >= 1) return nullptr;
    if (!filter_) filter_ = std::make_shared<platform::ColorFilter>();
    filter_->reset();
    if (tint == PieceTint::STUNNED) {
        filter_->adjustSaturation(-0.65);
        filter_->tint(STUN_COLOUR, 0.5);
    } else if (tint == PieceTint::FROZEN) {
        filter_->tint(FREEZE_COLOUR, 1);
    }
    filter_->adjustSaturation(saturation - 1);
    return filter_;
}

CombatObjectContainer::CombatObjectContainer(Piece piece)
    : piece_(std::move(piece)),
      refId_(piece_->id()),
      labels_(std::make_shared<platform::Container>()) {}

CombatObjectContainer::~CombatObjectContainer() = default;

void CombatObjectContainer::postConstruct() {
    shadow_ = injector_->instantiate<ShadowContainer>(piece_);
    reticule_ = injector_->instantiate<ReticuleContainer>(piece_);
    effects_ = injector_->instantiate<EffectDisplayContainer>(piece_);
    labelScale_ = scaling_->scaleY();
    stats_ = injector_->instantiate<StatsDisplayContainer>();
    icons_ = injector_->instantiate<EffectIconsContainer>();
    icons_->setScale(labelScale_);
    const platform::Point icons = piece_->name() == CASTLE ? CASTLE_ICONS : ICONS;
    icons_->moveTo(icons.x * scaling_->scaleX(), icons.y * scaling_->scaleY());
    labels_->addChild(icons_);
    labels_->addChild(stats_);
}

void CombatObjectContainer::dispose() {
    hide();
    labels_->removeFromParent(true);
}

void CombatObjectContainer::setPiece(const Piece& piece) {
    piece_ = piece;
    if (look_.facing != facing_->get(piece)) turn();
}

bool CombatObjectContainer::isShown() const {
    return !piece_->isDead() || piece_->name() == CASTLE;
}

double CombatObjectContainer::scale() const { return figure_->scaleOf(piece_) * look_.size; }

void CombatObjectContainer::syncDisplay() {
    if (!isShown()) return hide();
    if (asset_ != assets_->getAssetComparisonRef(piece_)) show();
    updateStealth();
}

void CombatObjectContainer::show() {
    asset_ = assets_->getAssetComparisonRef(piece_);
    idleKey_ = figure_->animationOf(piece_, "idle").key;
    figureLife_.renew();
    figure_->add(piece_, refId_);
    look_.facing = facing_->get(piece_);
    look_.alpha = stealthGoal_ = stealthAlpha();
    look_.saturation = 1;
    mark_ = Mark::NONE;
    shownHeight_ = 0;
    // The number of a castle stands alone.
    if (piece_->name() != CASTLE) stats_->setSide(match_->getMapObjectColor(piece_));
    world_->labels().addChild(labels_);
    shadow_->show(piece_, figure_->pointOf(piece_));
    applyLook();
    listenToFigure();
    follow();
    showLabels();
    showEffects();
}

void CombatObjectContainer::listenToFigure() {
    const auto figure = objects_->find(refId_);
    figure->listen(GameObject::MOVED, figureLife_, this, &CombatObjectContainer::follow);
    figure->listen(GameObject::CHANGED, figureLife_, this, &CombatObjectContainer::follow);
    figure->listen(GameObject::ANIMATION_CHANGED, figureLife_, this,
                   &CombatObjectContainer::onAnimation);
}

void CombatObjectContainer::hide() {
    if (std::exchange(asset_, {}).empty()) return;
    figureLife_.renew();
    tweener_->stop(look_);
    effects_->hide();
    reticule_->hide();
    labels_->removeFromParent();
    shadow_->hide();
    const auto figure = objects_->find(refId_);
    if (figure) figure->setEdge({});
    if (!piece_->isDead()) {
        objects_->remove(refId_);
    } else if (fadesOut_) {
        objects_->fadeAway(refId_, FADE);
    } else {
        objects_->playLast(refId_, "death");
    }
}

void CombatObjectContainer::placeOnTile() { objects_->setPoint(refId_, figure_->pointOf(piece_)); }

void CombatObjectContainer::follow() {
    const auto figure = objects_->find(refId_);
    if (!figure) return;
    const platform::Point point = figure->point();
    const platform::Point screen = world_->getScreenPoint(point);
    // They were made for the window as it was then.
    labels_->setScale(scaling_->scaleY() / labelScale_);
    const double before = labels_->y();
    // Letters between pixels are blurred.
    labels_->moveTo(std::round(screen.x), std::round(screen.y + HIGHER));
    if (labels_->y() != before) {
        world_->labels().sortChildren([](const auto& a, const auto& b) { return a.y() < b.y(); });
    }
    shadow_->follow(point, look_.size, look_.height);
    effects_->follow(*figure);
}

void CombatObjectContainer::tweenLook(double seconds, platform::TweenValues<PieceLook> values,
                                      platform::Ease ease, double delay) {
    tweener_->to(look_, life_, seconds, std::move(values),
                 {.ease = ease, .delay = delay, .onUpdate = [this] { applyLook(); }});
}

void CombatObjectContainer::applyLook() {
    const auto figure = objects_->find(refId_);
    if (!figure || asset_.empty()) return;
    figure->setFilter(look_.filter());
    figure->setAlpha(look_.alpha * look_.presence);
    figure->setScale(look_.facing * scale() / look_.stretch, scale() * look_.stretch);
    if (figure->picture() && look_.height != shownHeight_) {
        figure->picture()->setY(-look_.height * scaling_->scaleY());
        shownHeight_ = look_.height;
    }
    shadow_->setAlpha(look_.alpha);
}

void CombatObjectContainer::showLabels() {
    stats_->setVisible(stealthGoal_ > 0);
    icons_->setVisible(stealthGoal_ > 0);
}

void CombatObjectContainer::fadeIn() {
    look_.alpha = 0;
    applyLook();
    tweenLook(FADE, {{Look::ALPHA, stealthGoal_}});
}

void CombatObjectContainer::land() {
    look_.alpha = 0;
    look_.height = FALL;
    look_.stretch = 1.1;
    applyLook();
    labels_->setAlpha(0);
    tweener_->to(labels_, COLOUR_TIME, {{platform::ALPHA, 1.0}}, {.delay = FALL_TIME});
    tweenLook(FALL_TIME / 2, {{Look::ALPHA, stealthGoal_}});
    tweenLook(FALL_TIME, {{Look::HEIGHT, 0.0}}, platform::Ease::QUAD_IN);
    tweenLook(SQUASH_TIME, {{Look::STRETCH, 0.8}}, platform::Ease::QUAD_OUT, FALL_TIME);
    tweenLook(RECOVER_TIME, {{Look::STRETCH, 1.0}}, platform::Ease::BACK_OUT,
              FALL_TIME + SQUASH_TIME);
}

void CombatObjectContainer::hop() {
    tweenLook(SQUASH_TIME, {{Look::STRETCH, 0.92}});
    tweenLook(HOP_TIME, {{Look::HEIGHT, HOP}, {Look::STRETCH, 1.06}}, platform::Ease::QUAD_OUT,
              SQUASH_TIME);
    tweenLook(HOP_TIME, {{Look::HEIGHT, 0.0}}, platform::Ease::QUAD_IN, SQUASH_TIME + HOP_TIME);
    tweenLook(RECOVER_TIME, {{Look::STRETCH, 1.0}}, platform::Ease::BACK_OUT,
              SQUASH_TIME + 2 * HOP_TIME);
}

void CombatObjectContainer::turn() {
    tweenLook(TURN_TIME, {{Look::FACING, double(facing_->get(piece_))}});
}

void CombatObjectContainer::setSelected(bool selected) {
    tweenLook(SELECT_TIME, {{Look::SIZE, selected ? SELECTED_SIZE : 1.0}});
}

void CombatObjectContainer::setMark(Mark mark) {
    if (mark == mark_ || asset_.empty()) return;
    mark_ = mark;
    showMark();
    const bool isPale = mark == Mark::SPENT || mark == Mark::CAN_ONLY_WALK;
    tweenLook(COLOUR_TIME, {{Look::SATURATION, isPale ? SPENT_SATURATION : 1.0}});
}

bool CombatObjectContainer::isIdle() const {
    const auto figure = objects_->find(refId_);
    return figure && figure->animation() == idleKey_;
}

void CombatObjectContainer::onAnimation() {
    // What it did may have been all that it could do.
    if (isIdle()) send(STANDS_AGAIN, piece_);
    showMark();
}

void CombatObjectContainer::showMark() {
    const auto figure = objects_->find(refId_);
    if (!figure) return;
    const bool isGreen = (mark_ == Mark::CAN_ACT || mark_ == Mark::CAN_ONLY_WALK) && isIdle();
    figure->setEdge(isGreen ? std::optional(CAN_ACT_COLOUR) : std::nullopt,
                    mark_ == Mark::CAN_ONLY_WALK ? THIN : 1);
}

void CombatObjectContainer::setTarget(bool isTarget) {
    isTarget ? reticule_->show(piece_) : reticule_->hide();
}

void CombatObjectContainer::setAside(bool isAside) {
    if (std::exchange(isAside_, isAside) == isAside) return;
    tweenLook(COLOUR_TIME, {{Look::PRESENCE, isAside ? ASIDE_PRESENCE : 1.0}});
}

void CombatObjectContainer::setEffects(std::vector<std::string> names) {
    look_.tint = tintOf(names);
    effects_->setEffects(std::move(names));
    if (asset_.empty()) return;
    applyLook();
    updateStealth();
    showLabels();
    showEffects();
}

void CombatObjectContainer::showEffects() {
    const auto figure = objects_->find(refId_);
    if (!figure || stealthGoal_ <= 0) return effects_->hide();
    effects_->show(*figure);
}

double CombatObjectContainer::stealthAlpha() const {
    if (!stealth_->isStealthInstance(piece_)) return 1;
    return stealth_->isHiddenUnit(piece_) ? 0 : HALF_HIDDEN;
}

void CombatObjectContainer::updateStealth() {
    const double goal = stealthAlpha();
    if (goal == stealthGoal_ || asset_.empty()) return;
    stealthGoal_ = goal;
    const bool quickly = !piece_->isBuilding() && !std::exchange(hasFadedQuickly_, true);
    tweenLook(quickly ? FIRST_STEALTH_TIME : STEALTH_TIME, {{Look::ALPHA, goal}});
    // Who is only hinted at keeps their numbers secret.
    if (goal == 0) showLabels();
    showEffects();
}

}  // namespace quill
