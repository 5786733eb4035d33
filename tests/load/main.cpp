#include <fmt/format.h>
#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/net/Network.h"
#include "tests/load/Accounts.h"
#include "tests/load/Crowd.h"
#include "tests/load/ServerProcess.h"
#include "wire/MessageCodec.h"

// Starts a server, lets many players talk to it at once, and prints how long they wait for answers.
//     server-load [PLAYERS] [SECONDS]
//     server-load matches [MATCHES] [SECONDS]    the same for players who play each other

namespace {

using SteadyClock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;
namespace fs = std::filesystem;

struct Player {
    KnownAccount account;
    std::unique_ptr<platform::Connection> connection;
    quill::FrameReader reader;
    bool isIn = false;
    SteadyClock::time_point askedAt;
};

void report(const char* name, std::vector<double> waits, double cpu, double seconds) {
    std::ranges::sort(waits);
    const auto part = [&](double share) {
        return waits[std::min(waits.size() - 1, std::size_t(share * double(waits.size())))] * 1000;
    };
    fmt::print(
        "{}: {} answers; half within {:.2f} ms, 99 in 100 within {:.2f} ms, all within {:.2f} ms; "
        "the server was busy for {:.0f}% of the time\n",
        name, waits.size(), part(0.5), part(0.99), part(1), 100 * cpu / seconds);
}

class Load {
public:
    Load(int count, double seconds) : seconds_(seconds) {
        fs::create_directories(folder_);
        for (KnownAccount& account : makeAccounts(folder_ / "server.db", count)) {
            players_.push_back(std::make_unique<Player>());
            players_.back()->account = std::move(account);
        }
    }
    ~Load() { fs::remove_all(folder_); }

    void run() {
        const ServerProcess server(folder_);
        const auto begin = SteadyClock::now();
        for (const auto& player : players_) connect(*player, server.ports.meta);
        while (std::ranges::any_of(players_, [](const auto& player) { return !player->isIn; })) {
            network_->poll(std::chrono::milliseconds(1));
        }
        fmt::print("{} players are in after {:.2f} s\n", players_.size(),
                   Seconds(SteadyClock::now() - begin).count());
        measure("alone", server);
        disturb(server.ports.meta);
        measure("among rowdies", server);
    }

private:
    void connect(Player& player, std::uint16_t port) {
        player.connection = network_->connect(
            "127.0.0.1", port,
            {.connected =
                 [&player] {
                     say(player, fmt::format(R"({{"route":"user","id":"{}","token":"{}"}})",
                                             player.account.id, player.account.token));
                 },
             .received =
                 [this, &player](platform::BytesView bytes) {
                     player.reader.add(bytes);
                     while (player.reader.next()) hear(player);
                 },
             .closed =
                 [](const platform::Error& error) {
                     throw std::runtime_error("a player was cut off: " + error.text);
                 }});
    }

    static void say(Player& player, std::string_view message) {
        player.connection->write(quill::encodeFrame(quill::encodeClientMessage(message)));
    }

    void hear(Player& player) {
        if (!player.isIn) {
            player.isIn = true;
            return;
        }
        waits_.push_back(Seconds(SteadyClock::now() - player.askedAt).count());
    }

    /// Every player asks once a second, one after another.
    void measure(const char* name, const ServerProcess& server) {
        waits_.clear();
        const double cpu = server.cpuSeconds();
        const auto begin = SteadyClock::now();
        const auto total = std::size_t(double(players_.size()) * seconds_);
        for (std::size_t asked = 0; waits_.size() < total;) {
            const double now = Seconds(SteadyClock::now() - begin).count();
            for (; asked < total && double(asked) < now * double(players_.size()); ++asked) {
                Player& player = *players_[asked % players_.size()];
                player.askedAt = SteadyClock::now();
                say(player, R"({"route":"getLatestCms"})");
            }
            network_->poll(std::chrono::milliseconds(1));
        }
        report(name, waits_, server.cpuSeconds() - cpu,
               Seconds(SteadyClock::now() - begin).count());
    }

    /// One of each kind that a server should bear.
    void disturb(std::uint16_t port) {
        const auto message = quill::encodeFrame(quill::encodeClientMessage(R"({"route":"x"})"));
        platform::Bytes flood;
        while (flood.size() < 64 << 20) flood += message;
        const platform::Bytes swelling = quill::encodeFrame(
            quill::encodeClientMessage(R"({"route":")" + std::string(7 << 20, ' ') + R"("})"));
        for (const platform::Bytes& bytes :
             {flood, swelling, quill::encodeFrame("rubbish"), platform::Bytes(1000, '\xff')}) {
            // Without a listener for what comes back they read nothing.
            rowdies_.push_back(network_->connect("127.0.0.1", port, {}));
            while (!rowdies_.back()->isConnected()) network_->poll(std::chrono::milliseconds(1));
            rowdies_.back()->write(bytes);
        }
    }

    double seconds_;
    fs::path folder_ = fs::temp_directory_path() / fmt::format("server-load-{}", getpid());
    std::unique_ptr<platform::Network> network_ = platform::makeNetwork();
    std::vector<std::unique_ptr<Player>> players_;
    std::vector<std::unique_ptr<platform::Connection>> rowdies_;
    std::vector<double> waits_;
};

}  // namespace

int main(int count, char** arguments) {
    rlimit limit{};
    getrlimit(RLIMIT_NOFILE, &limit);
    limit.rlim_cur = limit.rlim_max;
    setrlimit(RLIMIT_NOFILE, &limit);
    const bool isMatches = count > 1 && std::string_view(arguments[1]) == "matches";
    if (isMatches) {
        --count;
        ++arguments;
    }
    const int many = count > 1 ? std::atoi(arguments[1]) : isMatches ? 500 : 2000;
    const double seconds = count > 2 ? std::atof(arguments[2]) : 20;
    try {
        if (isMatches) {
            playMatches(many, seconds);
        } else {
            Load(many, seconds).run();
        }
    } catch (const std::exception& error) {
        fmt::print(stderr, "server-load: {}\n", error.what());
        return 1;
    }
}
