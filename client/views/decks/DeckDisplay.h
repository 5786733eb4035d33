#pragma once

#include <memory>
#include <string>

#include "client/ui/button/Button.h"

namespace quill {

class CastleFigure;
class RankBadge;

/// The tile of a deck, or of an opponent to practise against. Its middle is its place.
class DeckDisplay : public Button {
public:
    static constexpr double WIDTH = 290;
    static constexpr double HEIGHT = 75;

    /// The look is "live" or "async": it names the sheet of the pictures, which must be loaded.
    explicit DeckDisplay(std::string look) : look_(std::move(look)) {}
    void postConstruct();

    std::string deckId;  // or the opponent's faction

    void setLabel(const std::string& name);
    void setSelected(bool selected);
    /// What can be done with it beside choosing it; nothing by itself.
    void offer(const std::string& words);
    /// Whether a touch there means the offer.
    bool isOfferAt(platform::Point stage) const;
    /// A tile that isn't usable is grey, and can be tapped all the same.
    void setUsable(bool usable);
    bool isUsable() const { return isUsable_; }

    /// One sign after the other, below the name.
    void clearSigns() { signs_->removeChildren(true); }
    void addFaction(const std::string& faction);
    void addSign(std::string_view key);

    /// A heading between decks: nothing but words.
    void showHeading(const std::string& text);

    void showCastle(const std::string& castle);
    void showFigure(std::string_view key);
    /// None takes the badge away. What it shows is named, so that the same one stays.
    void updateBadge(const std::string& shown,
                     const std::function<std::shared_ptr<RankBadge>()>& make);

private:
    const std::string look_;
    bool isUsable_ = true;
    std::shared_ptr<platform::Text> name_;
    std::shared_ptr<Group> signs_;
    std::shared_ptr<Group> resident_;  // who or what looks out of the window
    std::shared_ptr<Group> badge_;
    std::shared_ptr<platform::Text> offer_;
    std::string shownBadge_;
    std::shared_ptr<CastleFigure> castle_;
};

}  // namespace quill
