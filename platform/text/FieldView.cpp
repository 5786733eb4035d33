/*
 * Shows a line of text in a clipped box, with a caret and a ground under the selection. show()
 * sets the text, takes its spots, scrolls, and then places caret and selection by them; placeAt(),
 * step(), letterBegin() and letterEnd() read the same spots and so answer for the text last shown.
 * Spots are measured from the text's own left edge, and text_->x() is the scroll. setPlace()
 * leaves text and caret where they were, so show() has to follow it.
 */
#include "platform/text/FieldView.h"

#include <algorithm>
#include <cmath>

#include "platform/data/Encoding.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/Painter.h"
#include "platform/text/LineEdit.h"
#include "platform/text/TextInput.h"

namespace platform {

namespace {

constexpr double BLINK_SECONDS = 0.5;
constexpr double SELECTION_ALPHA = 0.3;
constexpr char32_t DOT = U'•';

/// As many characters as the text has, on one line.
std::string shownText(const std::u32string& text, bool password) {
    // One dot for each character, so that places in the spots hold for the edited text as well.
    if (password) return toUtf8(std::u32string(text.size(), DOT));
    std::u32string shown = text;
    std::ranges::replace(shown, U'\n', U' ');
    return toUtf8(shown);
}

}  // namespace

/// The ground under the selected letters, which in mixed scripts can lie apart.
class FieldView::Selection : public DisplayObject {
public:
    explicit Selection(std::uint32_t rgb) : color_(rgb) {
        setAlpha(SELECTION_ALPHA);
        setTouchable(false);
    }

    void set(std::vector<Rectangle> parts) {
        parts_ = std::move(parts);
        changed();
    }

    Rectangle contentBounds() const override {
        Rectangle bounds;
        for (const Rectangle& part : parts_) bounds = unite(bounds, part);
        return bounds;
    }
    void draw(Painter& painter) override {
        for (const Rectangle& part : parts_) painter.fill(part, color_);
    }

private:
    std::uint32_t color_;
    std::vector<Rectangle> parts_;
};

FieldView::FieldView(Fonts& fonts, const TextInputOptions& options)
    : align_(options.align),
      box_(std::make_shared<Container>()),
      ground_(std::make_shared<Quad>(0, 0, 0)),
      selection_(std::make_shared<Selection>(options.color)),
      text_(std::make_shared<Text>(
          fonts,
          TextFormat{.font = options.font, .size = options.fontSize, .color = options.color})),
      caret_(std::make_shared<Quad>(0, 0, options.color)) {
    ground_->setAlpha(0);
    for (const std::shared_ptr<DisplayObject>& part :
         {std::shared_ptr<DisplayObject>(ground_), std::shared_ptr<DisplayObject>(selection_),
          std::shared_ptr<DisplayObject>(text_), std::shared_ptr<DisplayObject>(caret_)}) {
        box_->addChild(part);
        part->setTouchable(part == ground_);
    }
    caret_->events().listen(DisplayEvent::FRAME, life_, [this](double seconds) {
        if (!caret_->visible()) return;
        // Runs from 0 to 1 second: 0.4 + 0.2 gives 0.6, dark; 0.9 + 0.2 gives 0.1, lit again.
        sinceStep_ = std::fmod(sinceStep_ + seconds, 2 * BLINK_SECONDS);
        const double alpha = sinceStep_ < BLINK_SECONDS ? 1 : 0;
        if (caret_->alpha() != alpha) caret_->setAlpha(alpha);
    });
    setPlace(options.place, options.fontSize);
}

void FieldView::setPlace(const Rectangle& place, double fontSize) {
    TextFormat format = text_->format();
    format.size = fontSize;
    text_->setFormat(format);
    // About a fourteenth of the letters' size: 2 pixels at size 28, and never less than 1.
    caret_->resize(std::max(1.0, std::round(fontSize / 14)), fontSize);
    place_ = place;
    box_->moveTo(std::round(place.x), std::round(place.y));
    box_->setClip(Rectangle{0, 0, place.width, place.height});
    ground_->resize(place.width, place.height);
}

void FieldView::show(const LineEdit& edit, bool password, bool focused) {
    text_->setText(shownText(edit.text(), password));
    spots_ = text_->spots();
    const double top = std::round((place_.height - text_->height()) / 2);
    text_->setY(top);
    // Without focus the line goes back to its beginning.
    scrollTo(caretX(focused ? edit.caret() : 0));
    caret_->moveTo(text_->x() + caretX(edit.caret()),
                   std::round((place_.height - caret_->height()) / 2));
    caret_->setVisible(focused);
    // Starts the blinking anew, so the caret is lit while the player types.
    sinceStep_ = 0;

    std::vector<Rectangle> parts;
    for (const Text::Spot& spot : spots_) {
        // A spot counts only as a whole; with nothing selected both ends are equal and no letter
        // fits between them.
        const bool selected =
            spot.begin >= edit.selectionBegin() && spot.end <= edit.selectionEnd();
        if (selected && focused)
            parts.push_back({spot.left, caret_->y(), spot.right - spot.left, caret_->height()});
    }
    selection_->setX(text_->x());
    selection_->set(std::move(parts));
}

/// Moves a line that is longer than the field no farther than the caret asks for.
void FieldView::scrollTo(double caret) {
    const double room = place_.width - text_->width() - caret_->width();
    if (room >= 0) {
        const double indent = align_ == TextAlign::LEFT    ? 0
                              : align_ == TextAlign::RIGHT ? room
                                                           : room / 2;
        text_->setX(std::round(indent));
        return;
    }
    // The caret has to lie between 0 and the field's width less its own. In a field of 100 with a
    // caret 1 wide at 180, farthest is -81, so a text at 0 moves to -81; if the caret then goes
    // back to 120, -81 still fits and nothing moves. The outer clamp leaves no gap at either end
    // of the line.
    const double farthest = std::max(0.0, place_.width - caret_->width()) - caret;
    text_->setX(std::clamp(std::clamp(text_->x(), -caret, farthest), room, 0.0));
}

// Gives the spot's leading edge, which is the right one where it is read from the right. A place
// amid a letter's marks gives the letter's beginning, one past the last spot the far edge of that
// spot.
double FieldView::caretX(int caret) const {
    for (const Text::Spot& spot : spots_)
        if (caret < spot.end) return spot.fromRight ? spot.right : spot.left;
    if (spots_.empty()) return 0;
    return spots_.back().fromRight ? spots_.back().left : spots_.back().right;
}

int FieldView::placeAt(double x) const {
    const double inText = x - box_->x() - text_->x();
    // The end of the text is tried first and wins a tie. After it only beginnings of spots are
    // tried, so the caret doesn't land between a letter and its marks.
    int nearest = spots_.empty() ? 0 : spots_.back().end;
    double distance = std::abs(caretX(nearest) - inText);
    for (const Text::Spot& spot : spots_) {
        const double other = std::abs((spot.fromRight ? spot.right : spot.left) - inText);
        if (other >= distance) continue;
        nearest = spot.begin;
        distance = other;
    }
    return nearest;
}

int FieldView::step(int caret, bool toTheRight) const {
    // The text's first letter decides for all, so that every step leads on through mixed scripts.
    const bool fromRight = !spots_.empty() && spots_.front().fromRight;
    return toTheRight == fromRight ? letterBegin(caret) : letterEnd(caret);
}

// With spots from 0 to 2 and from 2 to 3, a caret at 3 gives 2, and one at 2 or 1 gives 0.
int FieldView::letterBegin(int caret) const {
    int begin = 0;
    for (const Text::Spot& spot : spots_)
        if (spot.begin < caret) begin = spot.begin;
    return begin;
}

int FieldView::letterEnd(int caret) const {
    for (const Text::Spot& spot : spots_)
        if (caret < spot.end) return spot.end;
    // At the end there is no letter to pass, and the caret stays.
    return caret;
}

}  // namespace platform
