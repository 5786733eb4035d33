#include "client/views/match/ErrorFlyupView.h"

#include <algorithm>

#include "client/core/board/GetTileDisplayPoint.h"
#include "client/core/board/WorldDisplay.h"
#include "client/framework/sound/SoundKey.h"
#include "client/framework/sound/SoundSystem.h"
#include "rules/pieces/ICombatObjectInstance.h"
#include "rules/show/PlayerGameControlsEvent.h"

namespace quill {

INJECTABLE(ErrorFlyupView)

namespace {

constexpr Tile CENTRE{16, 12};
constexpr double WIDTH = 580;  // five tiles

}  // namespace

void ErrorFlyupView::init() {
    dock(Dock::UPPER_LEFT);
    setTouchable(false);
    listen(PlayerGameControlsEvent::ERROR, &ErrorFlyupView::show);
}

platform::Point ErrorFlyupView::placeOf(const GameError& error) const {
    const auto point = error.target ? tiles_->getTilePoint({error.target->x(), error.target->y()})
                                    : tiles_->getTileRealPoint(CENTRE);
    return stageToLocal(world_->getScreenPoint(point));
}

void ErrorFlyupView::show(const GameError& error) {
    using platform::Ease;
    sound_->playSound(SoundKey::DEAD_BUTTON, {.refId = "refusal"});
    const auto place = placeOf(error);
    const auto text = centre(addText(error.error, 0, place.y, {.size = 32, .width = WIDTH}));
    const double half = text->measure().width / 2;
    text->setX(std::clamp(place.x, half, std::max(half, screen().width - half)));
    tweener_->to(text, 1.6, {{platform::Y, place.y - 10}}, {.ease = Ease::SINE_OUT});
    tweener_->to(text, 0.6, {{platform::ALPHA, 0}},
                 {.ease = Ease::SINE_IN, .delay = 1, .onComplete = [&text = *text] {
                      text.removeFromParent(true);
                  }});
}

}  // namespace quill
