#include "client/views/show/ScreenShow.h"

#include <utility>

#include "base/Injector.h"
#include "client/core/looks/GraphicSourceStrategy.h"
#include "client/core/looks/ObjectSoundRepository.h"
#include "client/framework/sound/SoundSystem.h"
#include "client/views/board/CombatObjectDisplay.h"
#include "client/views/show/ScreenCardFeedback.h"
#include "client/views/show/ScreenCombatAnimator.h"
#include "client/views/show/ScreenFigureMotion.h"
#include "client/views/show/ScreenGoldFeedback.h"
#include "rules/play/show/BoardDisplay.h"
#include "rules/play/show/MatchSounds.h"
#include "rules/state/match/MatchModel.h"

namespace quill {

namespace {

class ScreenBoardDisplay : public BoardDisplay {
public:
    void fastUpdate(std::function<void()> done) override { display_->fastUpdate(std::move(done)); }
    void disposeAll() override { display_->disposeAll(); }

private:
    Inject<CombatObjectDisplay> display_;
};

class ScreenMatchSounds : public MatchSounds {
public:
    void play(std::string_view sound) override { sound_->playInGameSound(std::string(sound)); }
    void playSummon(std::string_view unit) override {
        const std::string look = graphics_->getByName(unit, match_->currentVersion());
        const std::string& sound = pieces_->getSoundData(look).summon;
        play(sound.empty() ? "summon_" + std::string(unit) : sound);
    }

private:
    Inject<GraphicSourceStrategy> graphics_;
    Inject<MatchModel> match_;
    Inject<ObjectSoundRepository> pieces_;
    Inject<SoundSystem> sound_;
};

}  // namespace

INJECTABLE(ScreenBoardDisplay)
INJECTABLE(ScreenMatchSounds)

void mapScreenShow(Injector& injector) {
    injector.mapInterface<BoardDisplay, ScreenBoardDisplay>();
    injector.mapInterface<CardFeedback, ScreenCardFeedback>();
    injector.mapInterface<CombatAnimator, ScreenCombatAnimator>();
    injector.mapInterface<FigureMotion, ScreenFigureMotion>();
    injector.mapInterface<GoldFeedback, ScreenGoldFeedback>();
    injector.mapInterface<MatchSounds, ScreenMatchSounds>();
}

}  // namespace quill
