#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/data/Geometry.h"
#include "platform/text/Text.h"

namespace platform {

class Container;
class Fonts;
class LineEdit;
class Quad;
struct TextInputOptions;

/// What the player sees of a text field: the part of the line around the caret.
class FieldView {
public:
    FieldView(Fonts& fonts, const TextInputOptions& options);

    const std::shared_ptr<Container>& container() const { return box_; }
    const Quad& ground() const { return *ground_; }

    void setPlace(const Rectangle& place, double fontSize);
    void show(const LineEdit& edit, bool password, bool focused);

    /// The character before which the caret stands when the player taps there, in stage pixels.
    int placeAt(double x) const;
    /// Where the caret goes from its place by one step to the right, or to the left.
    int step(int caret, bool toTheRight) const;
    /// The letter before the caret begins here, with all its marks; the one after it ends there.
    int letterBegin(int caret) const;
    int letterEnd(int caret) const;

private:
    class Selection;

    double caretX(int caret) const;
    void scrollTo(double caret);

    TextAlign align_;
    std::shared_ptr<Container> box_;
    std::shared_ptr<Quad> ground_;  // takes the taps
    std::shared_ptr<Selection> selection_;
    std::shared_ptr<Text> text_;
    std::shared_ptr<Quad> caret_;
    std::vector<Text::Spot> spots_;
    Rectangle place_;
    double sinceStep_ = 0;
    Lifetime life_;
};

}  // namespace platform
