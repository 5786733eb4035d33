/*
 * Takes the player through the factions on offer, one pick after another. pick() sets off two
 * things at once, the request to the server and the flight of the tile to its shield, with a flag
 * for each. goOnWhenReady() waits until both flags are down, then brings the next offer through
 * showOffer() or ends with completeCallback. A refused pick goes through refill() instead. Both
 * callbacks are called without a test, so they must be set before the first pick.
 */
#include "client/views/draft/DraftFactionPickManager.h"

#include <algorithm>

#include "client/core/draft/DraftPicks.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/factions/DrawFactionTile.h"
#include "platform/tween/Tweener.h"

namespace quill {

INJECTABLE(DraftFactionPickManager)

using platform::Ease;

namespace {

constexpr double WIDTH = 1136;
constexpr double HEIGHT = 572;  // the tiles lie on its middle line
// Three columns take 3 * 240 + 2 * 45 = 810 of 1136, which leaves 163 on either side.
constexpr double TILE = 240;
constexpr double GAP = 45;

constexpr platform::Point CHOSEN{926, 42};  // the middle of the first one
constexpr double CHOSEN_STEP = 76;
constexpr double CHOSEN_SCALE = 0.9;
constexpr std::size_t MOST_CHOSEN = 3;

constexpr double FLIGHT = 0.2;  // seconds

}  // namespace

// The offer is read through its reference 0.4 seconds after the start, so it must still be there
// then. The new tiles begin to appear at 0.95 seconds and are in full sight at 1.45.
Chain<> showOffer(platform::Tweener& tweener, List<std::string>& list,
                  const std::vector<std::string>& offer) {
    co_await Pause{0.25};
    tweener.to(list.view(), 0.15, {{platform::ALPHA, 0}}, {.ease = Ease::QUAD_OUT});
    co_await Pause{0.15};
    list->setVisible(true);
    // The tiles are keyed by faction, and fly() has hidden the tapped one. Emptying the list first
    // makes sure that a faction offered again gets a new tile.
    list.setRows({});
    list.setRows(offer);
    co_await Pause{0.55};
    tweener.to(list.view(), 0.5, {{platform::ALPHA, 1}}, {.ease = Ease::QUAD_IN});
    // Undoes the lock that pick() has set; one can tap as soon as the tiles begin to appear.
    list->setTouchable(true);
}

void DraftFactionPickManager::postConstruct() {
    selectedList_ = addGroup(CHOSEN.x, CHOSEN.y);
    pickList_ = addList<std::string>(
        0, 0, WIDTH, HEIGHT,
        {.columns = 3, .gapX = GAP, .centerH = true, .centerV = true, .cellWidth = TILE},
        {.key = [](const std::string& faction) { return faction; },
         .draw = [this](const std::string& faction) { return draw_->createLarge(faction); }});
    pickList_.onSelect([this](const std::string& faction) { pick(faction); });
}

// Shows the offer at once, without fading, and undoes what a pick has done to the list: the hidden
// tile, the lock and a lowered alpha.
void DraftFactionPickManager::refill() {
    pickList_.setRows({});
    pickList_.setRows(draft_->getFactionPicks());
    pickList_->setAlpha(1);
    pickList_->setTouchable(true);
}

void DraftFactionPickManager::showChosen() {
    selectedList_->removeChildren(true);
    const auto& chosen = draft_->getFactionList();
    // More than three leave the place empty, and then fly() has no shield to aim at.
    if (chosen.size() > MOST_CHOSEN) return;
    for (std::size_t i = 0; i < chosen.size(); ++i) {
        const auto shield = centre(
            selectedList_->addImage("draftMiniTile_" + chosen[i], CHOSEN_STEP * double(i), 0));
        shield->setScale(shield->scaleX() * CHOSEN_SCALE);
    }
}

void DraftFactionPickManager::pick(const std::string& faction) {
    sound_->playSound(SoundKey::UI_NAVIGATE);
    // Locked at once, so that no second faction is picked while the first is under way.
    pickList_->setTouchable(false);
    // The model has to know the faction before fly(), whose last shield is drawn from the model's
    // list.
    draft_->addFaction(faction);
    // Both flags are up before the request leaves, so even an immediate answer waits for the
    // flight.
    isWaitingForServer_ = true;
    fly(faction);
    picks_->pickFaction(faction, version_,
                        life().guard([this](bool isTaken) { onTaken(isTaken); }));
}

void DraftFactionPickManager::fly(const std::string& faction) {
    const auto& rows = pickList_.rows();
    const auto item = pickList_->getItemAt(int(std::ranges::find(rows, faction) - rows.begin()));
    showChosen();
    // Without a tile or a shield nothing flies, isFlying_ stays down, and the server's answer
    // alone leads on.
    if (!item || selectedList_->count() == 0) return;
    isFlying_ = true;
    const auto from = item->boundsIn(this);
    const auto shield = selectedList_->children().back();
    item->setVisible(false);
    shield->setVisible(false);
    const auto tile =
        add(draw_->createLarge(faction), from.x + from.width / 2, from.y + from.height / 2);
    // Shrinks the large tile to the height of its shield: 60 to 240 would give 0.25.
    const double scale = shield->height() / from.height;
    // The shield's place counts from its group, so the group's own place is added: the second one,
    // at 76, lies at 926 + 76 = 1002.
    tweener_->to(tile, FLIGHT,
                 {{platform::X, CHOSEN.x + shield->x()},
                  {platform::Y, CHOSEN.y + shield->y()},
                  {platform::SCALE_X, scale},
                  {platform::SCALE_Y, scale}},
                 {.ease = Ease::QUAD_OUT, .onComplete = life().guard([this, tile, shield] {
                      tile->removeFromParent(true);
                      shield->setVisible(true);
                      isFlying_ = false;
                      goOnWhenReady();
                  })});
}

void DraftFactionPickManager::onTaken(bool isTaken) {
    isWaitingForServer_ = false;
    if (isTaken) return goOnWhenReady();
    refill();
    updateDraftPickStats();
    if (draft_->getFactionPicks().empty()) completeCallback();
}

void DraftFactionPickManager::goOnWhenReady() {
    // Called after the flight and after a good answer, in either order; the first of the two calls
    // ends here.
    if (isWaitingForServer_ || isFlying_) return;
    if (draft_->getFactionPicks().empty()) return completeCallback();
    updateDraftPickStats();
    run(life(), showOffer(*tweener_, pickList_, draft_->getFactionPicks()));
}

}  // namespace quill
