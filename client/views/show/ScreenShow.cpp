#include "client/views/show/ScreenShow.h"

#include <utility>

#include "base/Injector.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/board/PieceSounds.h"
#include "client/views/show/ScreenCardFeedback.h"
#include "client/views/show/ScreenCombatAnimator.h"
#include "client/views/show/ScreenFigureMotion.h"
#include "client/views/show/ScreenGoldFeedback.h"
#include "rules/play/show/BoardDisplay.h"

namespace quill {

namespace {

class ScreenBoardDisplay : public BoardDisplay {
public:
    void fastUpdate(std::function<void()> done) override { display_->fastUpdate(std::move(done)); }
    void disposeAll() override { display_->disposeAll(); }

private:
    Inject<CombatObjectDisplay> display_;
};

}  // namespace

INJECTABLE(ScreenBoardDisplay)

void mapScreenShow(Injector& injector) {
    injector.mapInterface<BoardDisplay, ScreenBoardDisplay>();
    injector.mapInterface<CardFeedback, ScreenCardFeedback>();
    injector.mapInterface<CombatAnimator, ScreenCombatAnimator>();
    injector.mapInterface<FigureMotion, ScreenFigureMotion>();
    injector.mapInterface<GoldFeedback, ScreenGoldFeedback>();
    injector.mapInterface<MatchSounds, PieceSounds>();
}

}  // namespace quill
