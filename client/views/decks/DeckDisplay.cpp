#include "client/views/decks/DeckDisplay.h"

#include "client/views/castles/CastleFigure.h"
#include "client/views/ranks/DrawRankBadge.h"

namespace quill {

INJECTABLE(DeckDisplay)

namespace {

constexpr platform::Point NAME{106, 8};
constexpr double NAME_WIDTH = 172;
constexpr double NAME_SIZE = 18;  // in which the names that the game gives fit, too
constexpr platform::Point SIGNS{106, 35};
constexpr double SIGN_WIDTH = 33;
constexpr platform::Point CASTLE{52, 32};
constexpr double CASTLE_SCALE = 0.78;
constexpr platform::Point BADGE{264, 47};
constexpr double BADGE_SCALE = 0.85;
constexpr platform::Point OFFER{232, 50};

}  // namespace

void DeckDisplay::postConstruct() {
    Button::postConstruct();
    setSelected(false);
    setDockPivot(*this, Dock::CENTER);
    resident_ = addGroup();
    name_ = addText({}, NAME.x, NAME.y,
                    {.size = NAME_SIZE, .align = platform::TextAlign::LEFT, .widest = NAME_WIDTH});
    signs_ = addGroup(SIGNS.x, SIGNS.y);
    badge_ = addGroup(BADGE.x, BADGE.y);
    badge_->setScale(BADGE_SCALE);
    offer_ = addLabel({}, OFFER.x, OFFER.y, {.size = 17});
}

void DeckDisplay::setLabel(const std::string& name) { name_->setText(name); }

void DeckDisplay::setSelected(bool selected) {
    setBackground(drawer_->image((selected ? "newGameDeckBgOn_" : "newGameDeckBgOff_") + look_));
}

void DeckDisplay::offer(const std::string& words) { offer_->setText(words); }

bool DeckDisplay::isOfferAt(platform::Point stage) const {
    constexpr platform::Point REACH{60, 22};  // as large as a finger
    const platform::Point place = stageToLocal(stage);
    return !offer_->text().empty() && std::abs(place.x - OFFER.x) < REACH.x &&
           std::abs(place.y - OFFER.y) < REACH.y;
}

void DeckDisplay::setUsable(bool usable) {
    if (std::exchange(isUsable_, usable) == usable) return;
    usable ? showAsEnabled() : showAsDisabled();
}

void DeckDisplay::showHeading(const std::string& text) {
    const auto room = drawer_->image("newGameDeckBgOff_" + look_);
    room->setAlpha(0);
    setBackground(room);
    addLabel(text, room->width() / 2, room->height() / 2, {.size = 26});
    setEnabled(false);
    showAsEnabled();
}

void DeckDisplay::addFaction(const std::string& faction) {
    addSign("newGameDeckFaction_" + faction + "_" + look_);
}

void DeckDisplay::addSign(std::string_view key) {
    if (drawer_->has(key)) signs_->addImage(key, signs_->count() * SIGN_WIDTH, 0);
}

void DeckDisplay::showCastle(const std::string& castle) {
    if (!castle_) {
        castle_ = resident_->addPart<CastleFigure>(CASTLE.x, CASTLE.y);
        castle_->setScale(CASTLE_SCALE);
    }
    castle_->showCastle(castle);
}

void DeckDisplay::showFigure(std::string_view key) {
    constexpr platform::Point CORNER{-20, -40};
    if (drawer_->has(key)) resident_->addImage(key, CORNER.x, CORNER.y);
}

void DeckDisplay::updateBadge(const std::string& shown,
                              const std::function<std::shared_ptr<RankBadge>()>& make) {
    if (std::exchange(shownBadge_, shown) == shown) return;
    badge_->removeChildren(true);
    if (make) badge_->add(make());
}

}  // namespace quill
