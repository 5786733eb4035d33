#pragma once

#include <memory>
#include <utility>

#include "core/game/gameplay/show/CardFeedback.h"
#include "core/game/gameplay/show/CombatAnimator.h"
#include "core/game/gameplay/show/FigureMotion.h"
#include "core/game/gameplay/show/GoldFeedback.h"
#include "framework/injector/Injector.h"
#include "platform/data/Random.h"
#include "platform/tween/Tweener.h"

namespace test {

/// Answers what the rules want to be seen after a time, which differs from picture to picture.
class Delays {
public:
    Delays(client::Injector& match, double longest, std::uint64_t seed)
        : tweener_(match.get<platform::Tweener>()), longest_(longest), random_(seed) {}

    void later(client::Done done) {
        if (done) tweener_.after(random_.uniform() * longest_, life_, std::move(done));
    }

private:
    platform::Tweener& tweener_;
    double longest_;
    platform::Random random_;
    platform::Lifetime life_;
};

struct SlowAnimator : client::CombatAnimator {
    explicit SlowAnimator(std::shared_ptr<Delays> delays) : delays(std::move(delays)) {}

    void timedCallback(double, const client::Action&, client::Done done) override {
        delays->later(std::move(done));
    }
    void flyup(const client::DamageGroupPtr&, std::string_view, const client::Action&,
               client::Done done) override {
        delays->later(std::move(done));
    }
    void attackAnimation(const client::CombatAnimationRequest&, client::Done done,
                         client::Done impact) override {
        delays->later([this, done = std::move(done), impact = std::move(impact)] {
            if (impact) impact();
            delays->later(done);
        });
    }
    void healAnimation(const client::Piece&, const client::Piece&, const client::DamageGroupPtr&,
                       const client::Action&, client::Done done) override {
        delays->later(std::move(done));
    }
    void playAnimation(const client::AnimationRequest&, const client::TileList&,
                       const client::Action&, client::Done done) override {
        delays->later(std::move(done));
    }
    void spellAnimation(const client::SpellAnimationRequest&, client::Done done,
                        client::Done goOn) override {
        delays->later(std::move(done));
        delays->later(std::move(goOn));
    }

    std::shared_ptr<Delays> delays;
};

struct SlowFigures : client::FigureMotion {
    explicit SlowFigures(std::shared_ptr<Delays> delays) : delays(std::move(delays)) {}

    bool hasFigure(const client::Piece&) const override { return true; }
    void step(const client::Piece&, client::Tile, double, client::Done done) override {
        delays->later(std::move(done));
    }
    void slide(const client::Piece&, client::Tile, client::Done done) override {
        delays->later(std::move(done));
    }
    void remakeForNewOwner(const client::Piece&, client::Done done) override {
        delays->later(std::move(done));
    }

    std::shared_ptr<Delays> delays;
};

struct SlowCoins : client::GoldFeedback {
    explicit SlowCoins(std::shared_ptr<Delays> delays) : delays(std::move(delays)) {}

    void play(const client::CoinFlight& flight, std::function<void()> coin,
              client::Done done) override {
        delays->later([amount = flight.amount, coin = std::move(coin), done = std::move(done)] {
            for (std::int32_t i = 0; coin && i < amount; ++i) coin();
            if (done) done();
        });
    }

    std::shared_ptr<Delays> delays;
};

struct SlowCards : client::CardFeedback {
    explicit SlowCards(std::shared_ptr<Delays> delays) : delays(std::move(delays)) {}

    void slideToBattlefield(const std::shared_ptr<client::SpellAction>&,
                            client::Done done) override {
        delays->later(std::move(done));
    }
    void swipeAway(const std::shared_ptr<client::SpellAction>&, client::Done done) override {
        delays->later(std::move(done));
    }
    void reveal(const std::shared_ptr<client::SpellAction>&, client::Done done) override {
        delays->later(std::move(done));
    }
    void preload(std::string_view, std::string_view, client::Done done) override {
        delays->later(std::move(done));
    }

    std::shared_ptr<Delays> delays;
};

/// For test::Rules: a screen on which each picture takes some time, up to that many seconds.
/// Without any, it answers at once.
inline auto slowScreen(double longest, std::uint64_t seed = 1) {
    return [=](client::Injector& match) {
        if (longest == 0) return;
        const auto delays = std::make_shared<Delays>(match, longest, seed);
        match.mapInstance<client::CombatAnimator>(std::make_shared<SlowAnimator>(delays));
        match.mapInstance<client::FigureMotion>(std::make_shared<SlowFigures>(delays));
        match.mapInstance<client::GoldFeedback>(std::make_shared<SlowCoins>(delays));
        match.mapInstance<client::CardFeedback>(std::make_shared<SlowCards>(delays));
    };
}

}  // namespace test
