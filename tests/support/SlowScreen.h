#pragma once

#include <memory>
#include <utility>

#include "base/Injector.h"
#include "platform/data/Random.h"
#include "platform/tween/Tweener.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/play/show/CombatAnimator.h"
#include "rules/play/show/FigureMotion.h"
#include "rules/play/show/GoldFeedback.h"

namespace test {

/// Answers what the rules want to be seen after a time, which differs from picture to picture.
class Delays {
public:
    // Takes the Tweener by reference, so the match must have one already and must keep it as long
    // as this object.
    Delays(quill::Injector& match, double longest, std::uint64_t seed)
        : tweener_(match.get<platform::Tweener>()), longest_(longest), random_(seed) {}

    // With a longest time of 2, a draw of 0.25 waits half a second. An empty callback takes no
    // draw, so it leaves the later waits as they were. Of two callbacks, the one given last may
    // well run first.
    void later(quill::Done done) {
        if (done) tweener_.after(random_.uniform() * longest_, life_, std::move(done));
    }

private:
    platform::Tweener& tweener_;
    double longest_;
    platform::Random random_;
    platform::Lifetime life_;
};

struct SlowAnimator : quill::CombatAnimator {
    explicit SlowAnimator(std::shared_ptr<Delays> delays) : delays(std::move(delays)) {}

    void timedCallback(double, quill::Done done) override { delays->later(std::move(done)); }
    void flyup(const quill::DamageGroupPtr&, std::string_view, quill::Done done) override {
        delays->later(std::move(done));
    }
    void attackAnimation(const quill::CombatAnimationRequest&, quill::Done done,
                         quill::Done impact) override {
        // The impact comes after one wait and the end after a second one, so the whole can take
        // twice the longest time. Even an empty impact costs its wait.
        delays->later([this, done = std::move(done), impact = std::move(impact)] {
            if (impact) impact();
            delays->later(done);
        });
    }
    void healAnimation(const quill::Piece&, const quill::Piece&, const quill::DamageGroupPtr&,
                       quill::Done done) override {
        delays->later(std::move(done));
    }
    void playAnimation(const quill::AnimationRequest&, const quill::TileList&,
                       quill::Done done) override {
        delays->later(std::move(done));
    }
    void spellAnimation(const quill::SpellAnimationRequest&, quill::Done done,
                        quill::Done goOn) override {
        // Two separate draws: the rules may be told to go on before the spell has ended or after
        // it.
        delays->later(std::move(done));
        delays->later(std::move(goOn));
    }

    std::shared_ptr<Delays> delays;
};

struct SlowFigures : quill::FigureMotion {
    explicit SlowFigures(std::shared_ptr<Delays> delays) : delays(std::move(delays)) {}

    bool hasFigure(const quill::Piece&) const override { return true; }
    void step(const quill::Piece&, quill::Tile, double, quill::Done done) override {
        delays->later(std::move(done));
    }
    void slide(const quill::Piece&, quill::Tile, quill::Done done) override {
        delays->later(std::move(done));
    }
    void remakeForNewOwner(const quill::Piece&, quill::Done done) override {
        delays->later(std::move(done));
    }

    std::shared_ptr<Delays> delays;
};

struct SlowCoins : quill::GoldFeedback {
    explicit SlowCoins(std::shared_ptr<Delays> delays) : delays(std::move(delays)) {}

    void play(const quill::CoinFlight& flight, std::function<void()> coin,
              quill::Done done) override {
        // The amount is copied, since the flight is only a reference and may be gone after the
        // wait. All coins land in one go before the end is told: an amount of 3 calls coin three
        // times, then done once; 0 calls done alone.
        delays->later([amount = flight.amount, coin = std::move(coin), done = std::move(done)] {
            for (std::int32_t i = 0; coin && i < amount; ++i) coin();
            if (done) done();
        });
    }

    std::shared_ptr<Delays> delays;
};

struct SlowCards : quill::CardFeedback {
    explicit SlowCards(std::shared_ptr<Delays> delays) : delays(std::move(delays)) {}

    void slideToBattlefield(const std::shared_ptr<quill::SpellAction>&, quill::Done done) override {
        delays->later(std::move(done));
    }
    void swipeAway(const std::shared_ptr<quill::SpellAction>&, quill::Done done) override {
        delays->later(std::move(done));
    }
    void reveal(const std::shared_ptr<quill::SpellAction>&, quill::Done done) override {
        delays->later(std::move(done));
    }
    void preload(std::string_view, std::string_view, quill::Done done) override {
        delays->later(std::move(done));
    }

    std::shared_ptr<Delays> delays;
};

/// For test::Rules: a screen on which each picture takes some time, up to that many seconds.
/// Without any, it answers at once.
inline auto slowScreen(double longest, std::uint64_t seed = 1) {
    // Captures by value, as the function outlives this call. Each match it is used on gets Delays
    // of its own, starting again from the same seed.
    return [=](quill::Injector& match) {
        if (longest == 0) return;
        const auto delays = std::make_shared<Delays>(match, longest, seed);
        match.mapInstance<quill::CombatAnimator>(std::make_shared<SlowAnimator>(delays));
        match.mapInstance<quill::FigureMotion>(std::make_shared<SlowFigures>(delays));
        match.mapInstance<quill::GoldFeedback>(std::make_shared<SlowCoins>(delays));
        match.mapInstance<quill::CardFeedback>(std::make_shared<SlowCards>(delays));
    };
}

}  // namespace test
