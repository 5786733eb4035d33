#include "client/views/store/Performers.h"

#include "client/ui/Figure.h"
#include "platform/data/Random.h"
#include "platform/skeleton/Armature.h"

namespace quill {

INJECTABLE(Performers)

void Performers::postConstruct() {
    setTouchable(false);
    rest();
}

std::shared_ptr<Figure> Performers::addFigure(const std::string& bones, double x, double y,
                                              double scale) {
    const auto figure = addPart<Figure>(x, y, bones);
    figure->setScale(scale);
    figures_.push_back(figure);
    return figure;
}

void Performers::rest() {
    constexpr double SHORTEST = 3;  // seconds
    constexpr double LONGEST = 12;
    after(SHORTEST + (LONGEST - SHORTEST) * random_->uniform(), &Performers::strike);
}

void Performers::strike() {
    strike_.renew();
    for (const auto& figure : figures_) {
        auto* armature = figure->armature().get();
        if (!armature || !armature->play("attack")) continue;
        armature->listen(platform::Armature::COMPLETE, strike_,
                         [armature] { armature->play("idle"); });
    }
    rest();
}

}  // namespace quill
