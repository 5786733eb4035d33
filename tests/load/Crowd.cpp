#include "tests/load/Crowd.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <memory>
#include <vector>

#include "core/cms/CMSModel.h"
#include "core/cms/Content.h"
#include "core/cms/loading/CMSSwitcher.h"
#include "core/game/gameplay/actions/ActionEvent.h"
#include "framework/remote/socket/SocketService.h"
#include "platform/net/Network.h"
#include "tests/lab/Duelist.h"
#include "tests/load/ServerProcess.h"
#include "tests/support/Folder.h"

namespace {

using SteadyClock = std::chrono::steady_clock;

double now() {
    return std::chrono::duration<double>(SteadyClock::now().time_since_epoch()).count();
}

/// One of those who play, and when it does its next thing.
struct Seat {
    std::unique_ptr<lab::Duelist> player;
    double nextAction = 0;
};

class Crowd {
public:
    explicit Crowd(int matches) : server_(folder_.path) {
        for (int i = 0; i < 2 * matches; ++i) add(i);
    }

    void play(double seconds) {
        spend(60, [this] { return areNearlyAll([](auto& one) { return one.isReady(); }); });
        const std::size_t idle = server_.memory();
        for (const Seat& seat : seats_) seat.player->enterQueue("margin_guard");
        spend(120, [this] {
            return areNearlyAll([](auto& one) {
                return one.template get<client::MatchModel>().current() != nullptr;
            });
        });
        waits_.clear();
        const double cpu = server_.cpuSeconds();
        const double spent = spend(seconds, [] { return false; });
        report((server_.cpuSeconds() - cpu) / spent, server_.memory() - idle);
    }

private:
    void add(int number) {
        auto player = std::make_unique<lab::Duelist>(*network_, std::uint64_t(2 * number));
        lab::Duelist& one = *player;
        // One download for all of them, as they share this machine's memory.
        if (content_) one.get<client::CMSModel>().set(version_, content_);
        one.connect(server_.ports);
        if (!content_) shareContent(one);
        one.listen(client::ActionEvent::BEGUN, [this, &one](const client::Action&) {
            const std::string user = one.userId();
            const int ordinal = one.get<client::MatchModel>().getActionOrdinal(user) - 1;
            sentAt_.emplace(std::pair(user, ordinal), now());
        });
        one.get<client::SocketService>().addListener("v2Action", one.life, this, &Crowd::hear);
        seats_.push_back({std::move(player), now() + double(number % 100) / 100});
    }

    void hear(const platform::Message& message) {
        const json::value& action = platform::member(*message, "action");
        const auto sent = sentAt_.find({client::toPlainText(platform::member(action, "userId")),
                                        client::toWhole(platform::member(action, "ordinal"))});
        if (sent != sentAt_.end()) waits_.push_back(now() - sent->second);
    }

    void shareContent(lab::Duelist& first) {
        const auto live = [&] {
            network_->poll(std::chrono::milliseconds(1));
            first.tweener.advance(0.001);
        };
        while (!first.isReady()) live();
        for (double end = now() + 1; now() < end;) live();
        first.get<client::CMSSwitcher>().loadLatest([&](const std::string& id) { version_ = id; });
        while (version_.empty()) live();
        content_ = std::make_shared<client::Content>(first.get<client::CMSModel>().get(version_));
    }

    template <class Condition>
    bool areNearlyAll(Condition condition) {
        // A few may be told to come back later.
        const auto count = std::ranges::count_if(
            seats_, [&](const Seat& seat) { return condition(*seat.player); });
        return count * 20 >= std::ssize(seats_) * 19;
    }

    /// Lets everybody live in real time, with a thing to do each second.
    template <class Over>
    double spend(double longest, Over over) {
        const double start = now();
        double last = start;
        while (now() < start + longest && !over()) {
            network_->poll(std::chrono::milliseconds(1));
            const double passed = now() - std::exchange(last, now());
            for (Seat& seat : seats_) {
                seat.player->tweener.advance(passed);
                if (last < seat.nextAction) continue;
                seat.nextAction = last + 1;
                seat.player->play();
            }
        }
        return now() - start;
    }

    void report(double busy, std::size_t memory) {
        std::ranges::sort(waits_);
        const auto part = [&](double share) {
            return waits_.empty() ? 0
                                  : 1000 * waits_[std::size_t(share * double(waits_.size() - 1))];
        };
        fmt::print(
            "{} matches, {} actions heard; half within {:.1f} ms, 99 in 100 within {:.1f} ms; the "
            "server was busy for {:.0f}% of the time, with {:.2f} MB a match\n",
            seats_.size() / 2, waits_.size(), part(0.5), part(0.99), 100 * busy,
            double(memory) / double(seats_.size() / 2) / 1e6);
    }

    test::Folder folder_;
    std::unique_ptr<platform::Network> network_ = platform::makeNetwork();
    ServerProcess server_;
    std::string version_;
    std::shared_ptr<const client::Content> content_;
    std::vector<Seat> seats_;
    std::map<std::pair<std::string, int>, double> sentAt_;  // by player and number
    std::vector<double> waits_;                             // seconds
};

}  // namespace

void playMatches(int matches, double seconds) { Crowd(matches).play(seconds); }
