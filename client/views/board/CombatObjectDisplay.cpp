/*
 * Holds one container for each piece on show and matches them to the match by id. fastUpdate()
 * drops containers whose piece has departed, loads the art of pieces that have none, and then
 * update() creates or refreshes. Calls may overlap: their callbacks gather in waiting_, and the
 * newest pass runs them together. Created and refreshed pieces are announced on the bus, where
 * listeners look the container up here, so it must be listed before its piece is announced.
 */
#include "client/views/board/CombatObjectDisplay.h"

#include <algorithm>
#include <utility>

#include "base/Injector.h"
#include "client/core/board/ObjectView.h"
#include "client/core/looks/SpriteAssetStrategy.h"
#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/framework/display/UIScaling.h"
#include "client/views/board/CombatObjectContainer.h"
#include "platform/display/Container.h"
#include "platform/tween/NextFrame.h"
#include "rules/state/actions/ActionPlaybackEvent.h"
#include "rules/state/match/MatchEvent.h"
#include "rules/state/match/MatchModel.h"
#include "rules/state/pieces/CombatObjectEvent.h"
#include "rules/state/pieces/ICombatObjectInstance.h"

namespace quill {

INJECTABLE(CombatObjectDisplay)

CombatObjectDisplay::CombatObjectDisplay() = default;
CombatObjectDisplay::~CombatObjectDisplay() = default;

void CombatObjectDisplay::postConstruct() {
    listen(MatchEvent::EXIT_GAME_MODE, &CombatObjectDisplay::clear);
    listen(CombatObjectEvent::DEATH_STATE_UPDATED, &CombatObjectDisplay::onDeathState);
    listen(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, &CombatObjectDisplay::onHealth);
    listen(ActionPlaybackEvent::UPDATE, &CombatObjectDisplay::onPlayback);
}

CombatObjectDisplay::Container CombatObjectDisplay::getContainer(std::string_view id) const {
    const auto found = std::ranges::find(
        containers_, id, [](const Container& c) -> std::string_view { return c->piece()->id(); });
    return found == containers_.end() ? nullptr : *found;
}

CombatObjectDisplay::Container CombatObjectDisplay::getContainer(const Piece& piece) const {
    return piece ? getContainer(piece->id()) : nullptr;
}

void CombatObjectDisplay::hideLabelsBehind(const platform::Rectangle& area) {
    // Both numbers, in design points from where they begin.
    constexpr platform::Rectangle NUMBERS{-45, 4, 90, 42};
    for (const Container& container : containers_) {
        const auto& labels = container->labels();
        // With the labels at 100, 200 and a scale of 1, the numbers cover 55 to 145 across and 204
        // to 246 down.
        const double x = labels->x() + NUMBERS.x * scaling_->scaleX();
        const double y = labels->y() + NUMBERS.y * scaling_->scaleY();
        // Two boxes overlap if each begins before the other ends, on both axes. An area that
        // begins at exactly 145 in the example above leaves the numbers visible.
        const bool isBehind =
            x < area.x + area.width && area.x < x + NUMBERS.width * scaling_->scaleX() &&
            y < area.y + area.height && area.y < y + NUMBERS.height * scaling_->scaleY();
        // Labels outside the area keep their state, so those hidden for an earlier area stay
        // hidden until showAllLabels().
        if (isBehind) labels->setVisible(false);
    }
}

void CombatObjectDisplay::showAllLabels() {
    for (const Container& container : containers_) container->labels()->setVisible(true);
}

void CombatObjectDisplay::fastUpdate(Done done) {
    if (done) waiting_.push_back(std::move(done));
    removeDeparted();
    Pieces fresh = match_->getCombatObjects();
    // Only pieces without a container need loading. Even an empty list goes on through preload(),
    // since update() must also refresh the old containers.
    std::erase_if(fresh, [this](const Piece& piece) { return getContainer(piece) != nullptr; });
    // A later pass does the work of this one, too.
    preload(fresh, life_.guard([this, pass = ++pass_] {
        // If a second call comes while the first one loads, pass_ is 2 and the callback holding 1
        // does nothing. The second then does the update and calls back for both.
        if (pass == pass_) update();
    }));
}

void CombatObjectDisplay::removeDeparted() {
    std::erase_if(containers_, [this](const Container& container) {
        const Piece now = match_->getExistingCombatObject(container->piece()->id());
        // A dead castle keeps its container as long as the match knows it; other pieces lose
        // theirs here once dead.
        if (now && (!now->isDead() || now->name() == "castle")) return false;
        container->dispose();
        return true;
    });
}

void CombatObjectDisplay::preload(const Pieces& pieces, Done done) {
    std::vector<std::string> bones, sheets;
    for (const Piece& piece : pieces) {
        const std::string sheet = assets_->getSheet(piece);
        const std::string bone = assets_->getBone(piece);
        if (!sheet.empty()) sheets.push_back(sheet);
        if (!bone.empty()) bones.push_back(bone);
    }
    // The sheets load after the bones, and done waits for both. The list of sheets is copied into
    // the callback because the local one may be gone by then.
    bones_->preloadAll(
        bones, [this, sheets, done = std::move(done)] { sheets_->preloadAll(sheets, done); });
}

void CombatObjectDisplay::preload(std::string_view name, std::string_view owner, Done done) {
    const std::string color = match_->getOwnerColor(owner);
    const std::string sheet = assets_->getSheetForTemplate(name, color);
    // Bones are loaded only for a template without a sheet, whereas the overload for pieces takes
    // both.
    if (!sheet.empty()) return sheets_->preload(sheet, std::move(done));
    bones_->preload(assets_->getBoneForTemplate(name, color), std::move(done));
}

void CombatObjectDisplay::update() {
    // If a piece can't be shown, those who wait go on without it.
    const auto waiting = std::exchange(waiting_, {});
    // Must be read before the loop, as create() adds to containers_. Read later, the second piece
    // of a new board would already count as an arrival.
    const bool isFirst = containers_.empty();
    for (const Piece& piece : match_->getCombatObjects()) {
        const Container shown = getContainer(piece);
        if (!shown) {
            create(piece);
            // Who is there from the start doesn't fall from the sky.
            if (!isFirst) arrive(piece);
            continue;
        }
        // Set before the events go out, since listeners read the piece back from the container.
        shown->setPiece(piece);
        shown->syncDisplay();
        shown->placeOnTile();
        send(CombatObjectEvent::UPDATE, piece);
        send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
    }
    // Runs last, so that callbacks find the containers made. One that calls fastUpdate() again is
    // added to a fresh list.
    for (const Done& done : waiting) done();
}

void CombatObjectDisplay::create(const Piece& piece) {
    const auto container = injector_->instantiate<CombatObjectContainer>(piece);
    containers_.push_back(container);
    // First the effects, so that a hidden piece isn't seen for a moment.
    send(CombatObjectEvent::UPDATE, piece);
    container->syncDisplay();
    send(CombatObjectEvent::UPDATE, piece);
    send(CombatObjectEvent::HEALTH_DISPLAY_UPDATE, piece);
}

void CombatObjectDisplay::arrive(const Piece& piece) {
    const Container container = getContainer(piece);
    // erase() tells whether fadeIn() was asked for earlier and uses up the wish in the same step:
    // 1 fades the piece in, 0 lets it land.
    if (fadingIn_.erase(piece->id()) > 0) {
        container->fadeIn();
    } else {
        container->land();
    }
}

void CombatObjectDisplay::fadeIn(const Piece& piece) {
    const Container container = getContainer(piece);
    if (container) return container->fadeIn();
    fadingIn_.insert(piece->id());
}

void CombatObjectDisplay::remakeForNewOwner(const Piece& piece, Done done) {
    if (!getContainer(piece)) return done ? done() : void();
    preload({piece}, life_.guard([this, piece, done = std::move(done)] {
        // Looked up again, as the container may have been removed or replaced during the load.
        const Container old = getContainer(piece);
        if (old) {
            old->dispose();
            // The old container must leave the list before create(): both have the same id, and
            // getContainer() would find the older one first.
            std::erase(containers_, old);
            create(piece);
        }
        if (done) after(platform::NEXT_FRAME, done);
    }));
}

void CombatObjectDisplay::disposeAll() {
    // The list is emptied before the first dispose(), so whatever that sets off finds no half
    // removed containers.
    for (const Container& container : std::exchange(containers_, {})) container->dispose();
}

void CombatObjectDisplay::clear() {
    disposeAll();
    objects_->clear();
}

void CombatObjectDisplay::onDeathState(const Piece& piece) {
    if (const Container container = getContainer(piece)) container->syncDisplay();
}

void CombatObjectDisplay::onHealth(const Piece& piece) {
    // A dead piece stands until its death is shown.
    if (!piece->isDead() || piece->name() == "castle") onDeathState(piece);
}

void CombatObjectDisplay::onPlayback() {
    // The copy keeps the loop valid and the containers alive should syncDisplay() lead to a change
    // of the list.
    for (const Container& container : std::vector(containers_)) container->syncDisplay();
}

}  // namespace quill
