#include "client/core/board/ObjectView.h"

#include <numbers>
#include <stdexcept>
#include <utility>

#include "base/Debug.h"
#include "client/core/board/BoneObject.h"
#include "client/core/board/PerspectiveScale.h"
#include "client/core/board/SheetObject.h"
#include "client/core/board/TileObject.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/display/UIScaling.h"
#include "platform/display/Container.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/skeleton/Armature.h"
#include "platform/skeleton/SkeletonFactory.h"

namespace quill {

INJECTABLE(ObjectView)

namespace {

// Seconds without an event after which the figures stand still. A board that doesn't move isn't
// drawn again.
constexpr double UNTIL_REST = 12;

std::shared_ptr<BoneObject> asFigure(const ObjectView::Object& object) {
    return std::dynamic_pointer_cast<BoneObject>(object);
}
std::shared_ptr<SheetObject> asSheet(const ObjectView::Object& object) {
    return std::dynamic_pointer_cast<SheetObject>(object);
}

}  // namespace

ObjectView::ObjectView() : display_(std::make_shared<platform::Container>()) {}

ObjectView::~ObjectView() {
    // Pictures live until they have moved, and know this view.
    for (const auto& [name, object] : objects_) tweener_->stop(*object);
}

platform::Container& ObjectView::layer(std::int32_t number) {
    if (number < 1) {
        throw std::invalid_argument("Invalid layer " + std::to_string(number) +
                                    ", layers must be 1 or greater");
    }
    auto& layer = layers_[number];
    if (!layer) {
        layer = std::make_shared<platform::Container>();
        const auto behind = std::distance(layers_.begin(), layers_.find(number));
        display_->addChildAt(layer, static_cast<int>(behind));
    }
    return *layer;
}

void ObjectView::add(const Object& object, std::int32_t number) {
    platform::Container& there = layer(number);
    remove(object->refId);
    objects_[object->refId] = object;
    there.addChild(object->container());
    object->arrange();
    sort(*object);
    object->setResting(false);
    wake();
}

void ObjectView::sort(const GameObject& object) {
    platform::Container* const layer = object.container()->parent();
    if (!layer) return;
    layer->sortChildren([](const auto& a, const auto& b) {
        return a.y() != b.y() ? a.y() < b.y() : a.x() < b.x();
    });
}

void ObjectView::showTile(Tile tile, std::int32_t layer, const std::string& refId,
                          std::uint32_t rgb) {
    add(std::make_shared<TileObject>(*this, refId, tile, rgb), layer);
}

void ObjectView::fromSpritesheet(const std::string& sheet, const std::string& key,
                                 std::int32_t layer, const std::string& refId,
                                 platform::Point point, const ObjectOptions& options) {
    const auto object = std::make_shared<SheetObject>(*this, refId, point, options);
    add(object, layer);
    sheets_->preload(sheet, [this, sheet, key, weak = std::weak_ptr(object)] {
        const auto loaded = weak.lock();
        if (!loaded || loaded->hasLeft() || !sheets_->has(sheet)) return;
        loaded->show(sheets_->getTextureList(sheet, key), key);
    });
}

void ObjectView::fromBoneAnimation(const std::string& skeleton, const std::string& clip,
                                   const BoneSwapList& swaps, std::int32_t layer,
                                   const std::string& refId, platform::Point point,
                                   const ObjectOptions& options) {
    if (const auto old = asFigure(find(refId)); old && old->skeleton == skeleton) return;
    const auto object = std::make_shared<BoneObject>(*this, refId, point, options, skeleton, clip);
    add(object, layer);
    bones_->preload(skeleton, [this, swaps, weak = std::weak_ptr(object)] {
        const auto loaded = weak.lock();
        if (loaded && !loaded->hasLeft()) show(*loaded, swaps);
    });
}

void ObjectView::show(BoneObject& object, const BoneSwapList& swaps) {
    const auto armature = bones_->createAnimation(object.skeleton);
    if (!armature) return debug_->Log(object.skeleton + " does not exist");
    for (const BoneSwapInfo& swap : swaps) {
        platform::Bone* const bone = armature->bone(swap.boneName);
        if (bone) {
            bone->setDisplay(bones_->factory().picture(object.skeleton, swap.replacementTexture));
        }
    }
    object.show(armature);
}

void ObjectView::remove(const std::string& refId) {
    const auto found = objects_.extract(refId);
    if (found) found.mapped()->leave();
}

void ObjectView::clear() {
    while (!objects_.empty()) remove(std::string(objects_.begin()->first));
}

ObjectView::Object ObjectView::find(const std::string& refId) const {
    const auto found = objects_.find(refId);
    return found == objects_.end() ? nullptr : found->second;
}

void ObjectView::move(const std::string& refId, platform::Point point, double seconds,
                      platform::Ease ease, Done done) {
    wake();
    const Object object = find(refId);
    if (!object) return done ? done() : void();
    tweener_->stop(*object);
    const platform::Point place = toTiles(point);
    tweener_->to(object, seconds, {{BOARD_X, place.x}, {BOARD_Y, place.y}},
                 {.ease = ease, .onComplete = std::move(done)});
}

void ObjectView::setPoint(const std::string& refId, platform::Point point) {
    const Object object = find(refId);
    if (!object) return;
    tweener_->stop(*object);
    object->setPoint(point);
}

void ObjectView::setScale(const std::string& refId, double x, double y) {
    if (const Object object = find(refId)) object->setScale(x, y);
}

void ObjectView::setAlpha(const std::string& refId, double alpha) {
    if (const Object object = find(refId)) object->setAlpha(alpha);
}

void ObjectView::rotate(const std::string& refId, double degrees) {
    if (const Object object = find(refId)) object->setRotation(degrees / 180 * std::numbers::pi);
}

bool ObjectView::hasAnimation(const std::string& refId, const ObjectAnimation& animation) const {
    if (!animation.sheet.empty()) {
        return sheets_->has(animation.sheet) &&
               !sheets_->getTextureList(animation.sheet, animation.key).empty();
    }
    const auto figure = asFigure(find(refId));
    return figure && figure->has(animation.key);
}

void ObjectView::play(const std::string& refId, const ObjectAnimation& animation, Done done) {
    wake();
    if (animation.sheet.empty()) {
        const auto figure = asFigure(find(refId));
        if (!figure) return done ? done() : void();
        return figure->playOnce(animation.key, std::move(done));
    }
    sheets_->preload(animation.sheet, [this, refId, animation, done = std::move(done)] {
        const auto object = asSheet(find(refId));
        if (!object || !sheets_->has(animation.sheet)) return done ? done() : void();
        object->playOnce(sheets_->getTextureList(animation.sheet, animation.key), animation.key,
                         done);
    });
}

void ObjectView::loop(const std::string& refId, const ObjectAnimation& animation) {
    wake();
    if (const auto figure = asFigure(find(refId))) return figure->loop(animation.key);
    const auto object = asSheet(find(refId));
    if (!object || !sheets_->has(animation.sheet)) return;
    object->loop(sheets_->getTextureList(animation.sheet, animation.key), animation.key);
}

void ObjectView::loopDefaultAnimation(const std::string& refId) {
    if (const Object object = find(refId)) object->loopDefault();
}

void ObjectView::whenComplete(const std::string& refId, Done done) {
    if (const Object object = find(refId)) object->whenComplete(std::move(done));
}

std::string ObjectView::rename(const std::string& refId) {
    const Object object = find(refId);
    tweener_->stop(*object);
    objects_.erase(refId);
    std::string name = refId + " left " + std::to_string(++renamed_);
    objects_[name] = object;
    return name;
}

void ObjectView::playLast(const std::string& refId, const std::string& clip) {
    const auto figure = asFigure(find(refId));
    if (!figure || !figure->has(clip)) return fadeAway(refId, 0.3);
    wake();
    figure->playOnce(clip, [this, name = rename(refId)] { remove(name); });
}

void ObjectView::fadeAway(const std::string& refId, double seconds) {
    const Object object = find(refId);
    if (!object) return;
    wake();
    tweener_->to(object, seconds, {{OPACITY, 0.0}},
                 {.onComplete = life_.guard([this, name = rename(refId)] { remove(name); })});
}

void ObjectView::placeAll() {
    for (const auto& entry : std::map(objects_)) {
        entry.second->arrange();
        entry.second->send(GameObject::MOVED);
    }
}

void ObjectView::wake() {
    restart(UNTIL_REST, &ObjectView::rest);
    if (!std::exchange(resting_, false)) return;
    for (const auto& entry : objects_) entry.second->setResting(false);
}

void ObjectView::rest() {
    resting_ = true;
    for (const auto& entry : objects_) entry.second->setResting(true);
}

platform::Point ObjectView::project(platform::Point point) const {
    return perspective_->getPosition(point);
}

platform::Point ObjectView::cornerOf(platform::Point tile) const {
    const platform::Point size = perspective_->tileSize();
    return {tile.x * size.x, tile.y * size.y};
}

platform::Point ObjectView::toTiles(platform::Point point) const {
    const platform::Point size = perspective_->tileSize();
    return {point.x / size.x, point.y / size.y};
}

platform::Point ObjectView::scaleAt(platform::Point point) const {
    const double scale = perspective_->getScale(point);
    return {scaling_->scaleX() * scale, scaling_->scaleY() * scale};
}

platform::AnimationClock& ObjectView::clock() const { return gpu_->animations(); }

}  // namespace quill
