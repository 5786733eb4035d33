#include "client/views/tutorial/Spotlight.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/ObjectView.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/board/CombatObjectContainer.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/hand/CardsHudView.h"
#include "client/views/sides/FindHud.h"
#include "platform/display/Painter.h"
#include "platform/tween/Clock.h"
#include "rules/state/map/BooleanMap2D.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(Spotlight)

namespace {

constexpr std::uint32_t DARK = 0x140B16;
constexpr float DARKNESS = 0.55F;
constexpr float BRIGHTNESS = 0.45F;

constexpr int DROPS = 9;
constexpr double TRAIL_TIME = 2;  // seconds

}  // namespace

platform::Rectangle shownPlace(const platform::DisplayObject& part) {
    const auto* card = dynamic_cast<const CardSprite*>(&part);
    if (!card) return part.boundsIn(nullptr);
    // Words that it shows only at times reach far beyond its edge.
    const double x = card->pivotX(), y = card->pivotY();
    const double right = card->width() / 2, down = card->height() / 2;
    const platform::Point first = card->localToStage({x - right, y - down});
    const platform::Point last = card->localToStage({x + right, y + down});
    return {first.x, first.y, last.x - first.x, last.y - first.y};
}

/// The dark itself, with a hole for each lit tile. It is laid in strips, since the rows of the
/// board lie level on the screen.
class Darkness : public platform::DisplayObject {
public:
    using Corner = std::function<platform::Point(Tile)>;  // upper left one of a drawn tile

    void show(const platform::Rectangle& screen, const BooleanMap2D& holes,
              const BooleanMap2D& bright, const Corner& corner) {
        const auto before = std::exchange(corners_, {});
        screen_ = screen;
        double top = screen.y;
        for (std::int32_t y = BooleanMap2D::offsetY; y < BooleanMap2D::offsetY + 5; ++y) {
            if (!hasHole(holes, y)) continue;
            const double rowTop = corner({12, y}).y, rowBottom = corner({12, y + 1}).y;
            add({screen.x, top}, {right(), top}, {right(), rowTop}, {screen.x, rowTop});
            layRow(y, holes, corner);
            top = rowBottom;
        }
        add({screen.x, top}, {right(), top}, {right(), bottom()}, {screen.x, bottom()});
        bright.forEachTrue([&](std::int32_t x, std::int32_t y) {
            add(corner({x, y}), corner({x + 1, y}), corner({x + 1, y + 1}), corner({x, y + 1}),
                Letters::WHITE, BRIGHTNESS);
        });
        if (corners_ != before) changed();  // or a board at rest would be drawn again and again
    }

    platform::Rectangle contentBounds() const override { return screen_; }
    platform::DisplayObject* hitTest(platform::Point) override { return nullptr; }
    void draw(platform::Painter& painter) override {
        std::vector<std::uint16_t> triangles;
        for (std::uint16_t i = 0; i < corners_.size(); i += 4) {
            for (const int corner : {0, 1, 2, 0, 2, 3}) {
                triangles.push_back(static_cast<std::uint16_t>(i + corner));
            }
        }
        painter.triangles(corners_, triangles);
    }

private:
    static bool hasHole(const BooleanMap2D& holes, std::int32_t y) {
        for (std::int32_t x = BooleanMap2D::offsetX; x < BooleanMap2D::offsetX + 9; ++x) {
            if (holes.getFast(x, y)) return true;
        }
        return false;
    }
    double right() const { return screen_.x + screen_.width; }
    double bottom() const { return screen_.y + screen_.height; }

    void layRow(std::int32_t y, const BooleanMap2D& holes, const Corner& corner) {
        const double rowTop = corner({12, y}).y, rowBottom = corner({12, y + 1}).y;
        platform::Point top{screen_.x, rowTop}, bottom{screen_.x, rowBottom};
        for (std::int32_t x = BooleanMap2D::offsetX; x < BooleanMap2D::offsetX + 9; ++x) {
            if (!holes.getFast(x, y)) continue;
            add(top, corner({x, y}), corner({x, y + 1}), bottom);
            top = corner({x + 1, y});
            bottom = corner({x + 1, y + 1});
        }
        add(top, {right(), rowTop}, {right(), rowBottom}, bottom);
    }

    void add(platform::Point a, platform::Point b, platform::Point c, platform::Point d,
             std::uint32_t rgb = DARK, float alpha = DARKNESS) {
        for (const platform::Point& corner : {a, b, c, d}) {
            corners_.push_back({float(corner.x), float(corner.y), rgb, alpha});
        }
    }

    platform::Rectangle screen_;
    std::vector<platform::PaintedCorner> corners_;
};

/// Draws an object once more, where it is seen already.
class Reflection : public platform::DisplayObject {
public:
    void show(std::shared_ptr<platform::DisplayObject> object) {
        object_ = std::move(object);
        const auto* around = object_ && object_->isOnStage() ? object_->parent() : nullptr;
        setVisible(around);
        if (!around) return;
        const platform::Matrix matrix = around->toStage();
        if (matrix == toParent()) return;
        placeBy(matrix);
    }

    platform::Rectangle contentBounds() const override { return {}; }
    platform::DisplayObject* hitTest(platform::Point) override { return nullptr; }
    void draw(platform::Painter& painter) override {
        if (object_) painter.object(*object_);
    }

private:
    std::shared_ptr<platform::DisplayObject> object_;
};

void Spotlight::postConstruct() {
    darkness_ = add(std::make_shared<Darkness>());
    setTouchable(false);
    events().listen(platform::DisplayEvent::FRAME, life(), this, &Spotlight::onFrame);
}

void Spotlight::show(LitThings lit) {
    lit_ = std::move(lit);
    for (const auto& drop : drops_) removeChild(*drop, true);
    drops_.clear();
    for (int i = 0; lit_.hasTrail && i < DROPS; ++i) {
        drops_.push_back(centre(addImage("nux-light")));
    }
    follow();
}

void Spotlight::onFrame() {
    follow();
    // They stay on top while it hides, or the mouse would lose the card for which it does.
    if (visible()) lightHand(lit_.parts);
}

void Spotlight::dispose() {
    if (disposed()) return;
    lightHand({});
    Group::dispose();
}

void Spotlight::lightHand(const std::vector<Object>& parts) {
    if (const auto hand = findHud<CardsHudView>(*views_)) hand->setLit(parts);
}

std::vector<Spotlight::Object> Spotlight::shownObjects() const {
    std::vector<Object> objects = lit_.parts;
    // Cards lie on each other as in the hand.
    std::ranges::stable_sort(objects, {}, [](const Object& part) {
        return part->parent() ? part->parent()->indexOf(*part) : 0;
    });
    for (const Piece& piece : lit_.pieces) {
        const auto figure = objects_->find(piece->id());
        const auto shown = pieces_->getContainer(piece);
        if (!figure || !shown) continue;
        objects.push_back(figure->container());
        objects.push_back(shown->labels());
    }
    return objects;
}

void Spotlight::follow() {
    BooleanMap2D holes, bright;
    for (const Tile tile : lit_.tiles) holes.setIfValid(true, tiles_->flipTile(tile).x, tile.y);
    for (const Tile tile : lit_.goals) {
        holes.setIfValid(true, tiles_->flipTile(tile).x, tile.y);
        bright.setIfValid(true, tiles_->flipTile(tile).x, tile.y);
    }
    darkness_->show(scaling_->screen(), holes, bright, [this](Tile tile) {
        return world_->getScreenPoint(objects_->cornerOf({double(tile.x), double(tile.y)}));
    });
    const std::vector<Object> objects = shownObjects();
    while (reflections_.size() < objects.size()) {
        reflections_.push_back(std::make_shared<Reflection>());
        addChildAt(reflections_.back(), static_cast<int>(reflections_.size()));
    }
    for (std::size_t i = 0; i < reflections_.size(); ++i) {
        reflections_[i]->show(i < objects.size() ? objects[i] : nullptr);
    }
    if (!drops_.empty()) moveTrail();
}

platform::Rectangle Spotlight::placeOf(Tile tile) const {
    const Tile drawn = tiles_->flipTile(tile);
    const auto corner = [&](int right, int down) {
        return world_->getScreenPoint(
            objects_->cornerOf({double(drawn.x + right), double(drawn.y + down)}));
    };
    const platform::Point first = corner(0, 0), last = corner(1, 1);
    return {first.x, first.y, last.x - first.x, last.y - first.y};
}

std::vector<Spotlight::Sight> Spotlight::sights() const {
    constexpr double BYSTANDER = 0.5, EDGE = 0.25;
    constexpr double NAMES = 42, HAND = 115;  // design units
    std::vector<Sight> sights;
    for (const Object& part : lit_.parts) {
        if (part->isOnStage()) sights.push_back({shownPlace(*part)});
    }
    // Pictures of figures have wide borders; what one sees of them stands above their tiles.
    for (const Piece& piece : match_->getCombatObjects()) {
        platform::Rectangle place = placeOf(piece->tile());
        place.y -= place.height * 0.6;
        place.height *= 1.5;
        const bool isLit = std::ranges::count(lit_.pieces, piece) > 0;
        sights.push_back({place, isLit ? 1 : BYSTANDER});
    }
    if (match_->current()) {
        const platform::Rectangle& all = scaling_->screen();
        const double names = NAMES * scaling_->scaleY(), hand = HAND * scaling_->scaleY();
        sights.push_back({{all.x, all.y, all.width, names}, EDGE});
        sights.push_back({{all.x, all.y + all.height - hand, all.width, hand}, EDGE});
    }
    for (const TileList* tiles : {&lit_.tiles, &lit_.goals}) {
        for (const Tile tile : *tiles) sights.push_back({placeOf(tile)});
    }
    return sights;
}

/// Along a bow: up from the card, then over to the tile.
void Spotlight::moveTrail() {
    if (lit_.parts.empty() || lit_.goals.empty()) return;
    const platform::Rectangle card = shownPlace(*lit_.parts[0]);
    const platform::Rectangle tile = placeOf(lit_.goals[0]);
    const platform::Point from{card.x + card.width / 4, card.y};
    const platform::Point to{tile.x + tile.width / 2, tile.y + tile.height / 2};
    const platform::Point bend{to.x, (from.y + to.y) / 2};
    const double head = std::fmod(clock_->seconds(), TRAIL_TIME) / TRAIL_TIME * (DROPS + 4);
    for (int i = 0; i < DROPS; ++i) {
        const double t = double(i) / (DROPS - 1), s = 1 - t;
        drops_[i]->moveTo(s * s * from.x + 2 * s * t * bend.x + t * t * to.x,
                          s * s * from.y + 2 * s * t * bend.y + t * t * to.y);
        drops_[i]->setScale(scaling_->scaleY() * PICTURE_SCALE * (0.55 + 0.45 * t));
        const double behind = head - i;
        drops_[i]->setAlpha(behind < 0 ? 0.25 : std::max(0.25, 1 - behind / 5));
    }
}

}  // namespace quill
