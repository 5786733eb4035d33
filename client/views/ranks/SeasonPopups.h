#pragma once

#include "client/views/cards/HeldCard.h"
#include "client/views/popups/SpecialPopupView.h"

namespace quill {

class CardPool;
class DrawRankBadge;
class LocalizedCMSText;
class RanksModel;
class Received;

/// A season is over, and all snails stand at the starting line again. It is opened with the
/// server's reward, as "reward".
class EndOfSeasonPopup : public SpecialPopupView {
protected:
    explicit EndOfSeasonPopup(double titleSize = 30) : titleSize_(titleSize) {}

    void init() override;
    void compose() override;
    virtual void addNews(const Received& reward) = 0;
    /// Words in the middle of the page.
    void addWords(const std::string& text);

private:
    const double titleSize_;
};

class EndOfSeasonPopupViewV2 : public EndOfSeasonPopup {
protected:
    void addNews(const Received& reward) override;

private:
    Inject<LocalizedCMSText> texts_;
};

/// Names the new season.
class EndOfSeasonPopupViewV3 : public EndOfSeasonPopup {
protected:
    void addNews(const Received& reward) override;
};

/// Where each deck has a rank of its own: the best of them.
class EndOfSeasonDeckRanks : public EndOfSeasonPopup {
public:
    EndOfSeasonDeckRanks() : EndOfSeasonPopup(40) {}

protected:
    void addNews(const Received& reward) override;

private:
    Inject<DrawRankBadge> badges_;
};

/// How the ladder works, and the card for which one climbs it.
class RankedDetailPopup : public SpecialPopupView {
protected:
    void init() override;
    void compose() override;

private:
    Inject<CardPool> pool_;
    Inject<DrawRankBadge> badges_;
    Inject<LocalizedCMSText> texts_;
    Inject<RanksModel> ranks_;
    HeldCard card_;
};

}  // namespace quill
