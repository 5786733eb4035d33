/*
 * Shows how long the tournament lasts and which present its winners get. The countdown runs by
 * itself and starts again after each end, while the present follows two events. A tournament
 * update goes through showReward(), which rebuilds the picture if the promised names differ; a
 * draft update goes straight to checkReward(), which sets just texts, visibility and the pack's
 * state. showReward() ends in checkReward() on both its paths, and checkReward() needs the labels
 * that showReward() makes.
 */
#include "client/views/draft/TournamentPromise.h"

#include <algorithm>

#include "client/core/castles/UserCastlesModel.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/core/draft/DraftGroupsModel.h"
#include "client/core/draft/TournamentEventsModel.h"
#include "client/core/draft/UserDraftModel.h"
#include "client/framework/localization/TimerDisplay.h"
#include "client/ui/Countdown.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/castles/CastleFigure.h"
#include "client/views/packs/DrawPack.h"

namespace quill {

INJECTABLE(TournamentPromise)

namespace {

constexpr platform::Point TIME{568, 38};
constexpr platform::Point REWARD_TITLE{568, 82};
constexpr platform::Point REWARD_COUNT{568, 114};
constexpr platform::Point PRESENT{568, 256};
constexpr double BEFORE_NEXT_EVENT = 3;  // seconds

}  // namespace

void TournamentPromise::postConstruct() {
    if (events_->hasEvents()) addTime();
    reward_ = addGroup();
    // Needs reward_, which it empties and fills, and must run before the listeners can call
    // checkReward().
    showReward();
    listen(DraftEvent::UPDATE, &TournamentPromise::checkReward);
    listen(TOURNAMENT_UPDATE, &TournamentPromise::showReward);
}

void TournamentPromise::addTime() {
    // The countdown's own value is ignored: the text asks events_ each time, so it follows a
    // change of the event even while the countdown runs.
    time_ = addPart<Countdown>(TIME.x, TIME.y, TextStyle{.size = 24}, [this](double) {
        const std::int64_t left = events_->getTimeRemaining();
        // An event that has yet to start also reads as over; exactly 0 left still counts as
        // running.
        if (left < 0 || events_->getTimeUntilStart() > 0) {
            return localeText("tournament.eventEndsTimer.eventOver");
        }
        return localeText("tournament.eventEndsTimer", {times_->getTimerDisplay(left)});
    });
    // A lambda can't name itself, so it gets itself as an argument. The callbacks hold copies of
    // it, because the local one is gone once addTime() returns. When the time is up, it waits 3
    // seconds, reads the remaining time afresh and starts again.
    const auto begin = [this](const auto& again) -> void {
        time_->start(double(std::max<std::int64_t>(0, events_->getTimeRemaining())), [this, again] {
            // The server may tell of another one.
            after(BEFORE_NEXT_EVENT, [again] { again(again); });
        });
    };
    begin(begin);
}

bool TournamentPromise::hasPresent() const {
    return !events_->getCastleReward().empty() || !events_->getCardReward().empty() ||
           !events_->getPackReward().empty();
}

void TournamentPromise::showReward() {
    // The bars keep the places apart: a castle "x" gives "x||", a card "x" gives "|x|". Even with
    // no present the key is "||", which differs from the empty promised_, so the first call builds
    // the labels.
    const std::string promised = events_->getCastleReward() + "|" + events_->getCardReward() + "|" +
                                 events_->getPackReward();
    if (promised_ == promised) return checkReward();
    promised_ = promised;
    // The card was requested from the pool, so it leaves the group and is released before the
    // group's children are removed.
    if (card_) card_->removeFromParent();
    card_.release();
    // Otherwise checkReward() would go on working with the pack of the former present.
    pack_ = nullptr;
    reward_->removeChildren(true);
    rewardTitle_ = reward_->addLabel({}, REWARD_TITLE.x, REWARD_TITLE.y, {.size = 30});
    rewardCount_ = reward_->addLabel({}, REWARD_COUNT.x, REWARD_COUNT.y, {.size = 24});
    if (hasPresent()) addPresent();
    checkReward();
}

void TournamentPromise::addPresent() {
    constexpr double PACK_SCALE = 0.5;
    constexpr double CARD_SCALE = 0.5;
    constexpr double CASTLE_SCALE = 1.35;
    // A pack comes before the rest: if there is one, castle and card aren't drawn.
    if (const std::string pack = events_->getPackReward(); !pack.empty()) {
        pack_ = packs_->buildFromName(pack, 1, false, version_, PACK_SCALE);
        centre(reward_->add(pack_, PRESENT.x, PRESENT.y));
        return pack_->setTouchable(false);
    }
    const std::string castle = events_->getCastleReward();
    const std::string card = events_->getCardReward();
    // Alone, a castle or card stands at x 568; together the castle is at 458 and the card at 678.
    const double apart = castle.empty() || card.empty() ? 0 : 110;  // from the middle
    if (!castle.empty()) {
        const auto figure = reward_->addPart<CastleFigure>(PRESENT.x - apart, PRESENT.y);
        figure->setScale(CASTLE_SCALE);
        figure->showCastle(castle);
        reward_->addLabel(texts_->getAndParse("_castle." + castle, version_), PRESENT.x - apart,
                          PRESENT.y + 88, {.size = 22});
    }
    if (card.empty()) return;
    card_ = HeldCard(cards_->request(card, nullptr, {.baseCard = true}, version_));
    card_->setContainerScale(CARD_SCALE);
    reward_->add(card_.get(), PRESENT.x + apart, PRESENT.y);
}

void TournamentPromise::checkReward() {
    // A live run takes the place of the present, which returns once no run is live.
    reward_->setVisible(hasPresent() && groups_->live().empty());
    if (!hasPresent()) return;
    const std::int32_t needed = events_->getGamesNeededForReward();
    const bool isWon = draft_->gamesWonThisEvent >= needed;
    const bool isScore = events_->getGameCounterType() == "score";
    const bool isOwned = castles_->hasCastle(events_->getCastleReward());
    // The first case that holds decides: a present already won hides the other reasons, and an
    // event that counts by score is announced as such even if the castle is owned. Each text gets
    // the needed number, whether it uses it or not.
    rewardTitle_->setText(localeText(isWon     ? "tournament.alreadyGotReward"
                                     : isScore ? "tournament.scoreReward"
                                     : isOwned ? "tournament.packInstead"
                                               : "tournament.reward",
                                     {std::to_string(needed)}));
    rewardCount_->setText(
        localeText("tournament.rewardGames",
                   {std::to_string(draft_->gamesWonThisEvent), std::to_string(needed)}));
    rewardCount_->setVisible(!isScore);
    if (pack_ && isWon) pack_->setEnabled(false);
}

}  // namespace quill
