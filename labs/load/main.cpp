/*
 * Measures how long a local server takes to answer. Load puts accounts into a temporary folder,
 * starts the server on it, connects the players and drives the traffic by polling in a loop. A
 * question goes out through ask, which notes its route and time if the player is timed. The answer
 * comes back through the connection's callback to hear, which stores the wait that measure
 * reports. The tasks for matches and chat bypass Load and share just the arguments and the error
 * handling in main.
 */
#include <fmt/format.h>
#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <fstream>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "labs/load/Accounts.h"
#include "labs/load/Chatter.h"
#include "labs/load/Crowd.h"
#include "labs/load/ServerProcess.h"
#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "wire/MessageCodec.h"

// Starts a server, lets many players talk to it at once, and prints how long they wait for answers.
//     server-load [PLAYERS] [SECONDS]
//     server-load packs [PLAYERS] [SECONDS]      the same for players who open packs and save decks
//     server-load matches [MATCHES] [SECONDS]    the same for players who play each other
//     server-load chat [PLAYERS] [SECONDS]       or who write to each other

namespace {

using SteadyClock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;
namespace fs = std::filesystem;

// Held by pointer in Load, because the connection's callbacks keep a reference to the player and
// it must not move when the list grows.
struct Player {
    KnownAccount account;
    std::unique_ptr<platform::Connection> connection;
    quill::FrameReader reader;
    bool isIn = false;
    /// To unpack all answers would take longer than to give them.
    bool isTimed = false;
    /// The answers that are still to come: their routes, and when they were asked for.
    std::deque<std::pair<std::string, SteadyClock::time_point>> awaited;
    // Of those who open packs and save decks.
    std::string deck;
    std::vector<std::int64_t> packs;
};

constexpr std::size_t ONE_IN = 10;
// At 20 seconds the two measurements give a player 40 turns, every other one for a pack, so 20 are
// enough.
constexpr int PACKS = 20;  // for each of them

void report(const char* name, std::vector<double> waits, double cpu, double seconds) {
    std::ranges::sort(waits);
    const auto part = [&](double share) {
        // Of 4000 sorted waits, 0.5 takes index 2000 and 0.99 index 3960; 1 would take 4000, past
        // the end, hence the minimum. Seconds become milliseconds.
        return waits[std::min(waits.size() - 1, std::size_t(share * double(waits.size())))] * 1000;
    };
    // Busy time is measured against one processor core, so a server with several threads may pass
    // 100%.
    fmt::print(
        "{}: {} answers; half within {:.2f} ms, 99 in 100 within {:.2f} ms, all within {:.2f} ms; "
        "the server was busy for {:.0f}% of the time\n",
        name, waits.size(), part(0.5), part(0.99), part(1), 100 * cpu / seconds);
}

class Load {
public:
    Load(int count, double seconds, bool hasPacks) : seconds_(seconds), hasPacks_(hasPacks) {
        // run starts the server on this folder, so code and accounts must be in it before.
        fs::create_directories(folder_);
        if (hasPacks_) writeCode();
        for (KnownAccount& account : makeAccounts(folder_ / "server.db", count)) {
            players_.push_back(std::make_unique<Player>());
            players_.back()->account = std::move(account);
            // The 10th, the 20th and so on are timed: 200 of 2000.
            players_.back()->isTimed = players_.size() % ONE_IN == 0;
        }
    }
    ~Load() { fs::remove_all(folder_); }

    void run() {
        // Local to this method, so the server has ended before the destructor removes its folder.
        const ServerProcess server(folder_);
        const auto begin = SteadyClock::now();
        for (const auto& player : players_) connect(*player, server.ports.meta);
        // With packs a player counts as in once the deck is there, so the measurements start with
        // the groundwork done.
        while (std::ranges::any_of(players_, [](const auto& player) { return !player->isIn; })) {
            network_->poll(std::chrono::milliseconds(1));
        }
        fmt::print("{} players are in after {:.2f} s\n", players_.size(),
                   Seconds(SteadyClock::now() - begin).count());
        // The server has more to say to newcomers than the first word, and we are slow at first.
        const auto rested = SteadyClock::now() + std::chrono::seconds(5);
        while (SteadyClock::now() < rested) network_->poll(std::chrono::milliseconds(1));
        measure("at first", server);
        measure("alone", server);
        if (hasPacks_) return;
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
                     while (const auto frame = player.reader.next()) {
                         if (player.isIn && !player.isTimed) continue;
                         const auto text = quill::decodeServerMessage(*frame);
                         if (text) hear(player, platform::parseJson(*text)->get_object());
                     }
                 },
             .closed =
                 [](const platform::Error& error) {
                     throw std::runtime_error("a player was cut off: " + error.text);
                 }});
    }

    static void say(Player& player, std::string_view message) {
        player.connection->write(quill::encodeFrame(quill::encodeClientMessage(message)));
    }

    void hear(Player& player, const json::object& message) {
        const std::string route(message.at("route").get_string());
        // Answers are matched by route against the oldest question alone, so other messages pass
        // by, and a player's answers must come in the order of the questions.
        if (!player.awaited.empty() && route == player.awaited.front().first) {
            const auto askedAt = player.awaited.front().second;
            waits_.push_back(Seconds(SteadyClock::now() - askedAt).count());
            player.awaited.pop_front();
        } else if (route == "authenticated") {
            player.isIn = !hasPacks_;
            if (!hasPacks_) return;
            // These two requests lead to showReward, which fills packs, and createDeckResult,
            // which lets the player in.
            say(player, R"({"route":"redeemPromoCode","code":"LOAD"})");
            say(player, R"({"route":"createDeck","teams":["crusaders"],"standardMode":true})");
        } else if (route == "showReward") {
            player.packs.clear();
            for (const json::value& pack :
                 message.at("userAllPacks").at("table").at("booster_pack").get_array()) {
                player.packs.push_back(pack.at("id").to_number<std::int64_t>());
            }
        } else if (route == "createDeckResult") {
            player.deck = message.at("deckId").get_string();
            player.isIn = true;
        }
    }

    void writeCode() const {
        std::string rewards;
        for (int i = 0; i < PACKS; ++i) rewards += R"(,"pack,booster_pack")";
        std::ofstream(folder_ / "codes.json")
            << R"([{"code":"LOAD","reward":[)" << rewards.substr(1) << "]}]";
    }

    void ask(Player& player, std::size_t number) {
        // Rounds of questions alternate: with 2000 players the numbers 1 to 1999 open packs, 2000
        // to 3999 save decks, 4000 to 5999 open packs again. A player without packs saves a deck
        // instead.
        const bool isPack = number / players_.size() % 2 == 0 && !player.packs.empty();
        const auto await = [&player](const char* route) {
            // Untimed players note nothing, because their answers are skipped undecoded and the
            // list would never shrink.
            if (player.isTimed) player.awaited.emplace_back(route, SteadyClock::now());
        };
        if (!hasPacks_) {
            await("latestCms");
            return say(player, R"({"route":"getLatestCms"})");
        }
        await(isPack ? "packOpenResult" : "saveDeckResult");
        if (!isPack) {
            return say(player,
                       fmt::format(R"({{"route":"saveDeck","requestId":"{}","deckId":"{}",)"
                                   R"("label":"Load {}","teams":["crusaders"],)"
                                   R"("cardList":["squire","archer","squire","bookworm"]}})",
                                   number, player.deck, number));
        }
        say(player, fmt::format(R"({{"route":"openPack","requestId":"{}","id":{},)"
                                R"("itemName":"booster_pack"}})",
                                number, player.packs.back()));
        say(player, fmt::format(R"({{"route":"userSawPackOpened","packId":{},)"
                                R"("packName":"booster_pack"}})",
                                player.packs.back()));
        player.packs.pop_back();
    }

    /// Every player asks once a second, one after another.
    void measure(const char* name, const ServerProcess& server) {
        waits_.clear();
        const double cpu = server.cpuSeconds();
        const auto begin = SteadyClock::now();
        const auto total = std::size_t(double(players_.size()) * seconds_);
        // Goes on until the answers are here, not just the questions sent: 2000 players and 20
        // seconds make 40000 questions and 4000 timed waits.
        for (std::size_t asked = 0; waits_.size() < total / ONE_IN;) {
            const double now = Seconds(SteadyClock::now() - begin).count();
            // Sends what is due by now: after 0.5 s with 2000 players, 1000 questions. After a
            // slow poll the backlog goes out at once, so a slow server doesn't lower the rate.
            for (; asked < total && double(asked) < now * double(players_.size()); ++asked) {
                ask(*players_[asked % players_.size()], ++questions_);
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
        // One whole frame whose route is 7 MiB of blanks, while the flood is many small ones, 64
        // MiB in total.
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
    bool hasPacks_;
    // Runs on from one measurement to the next, so request ids don't repeat.
    std::size_t questions_ = 0;
    fs::path folder_ = fs::temp_directory_path() / fmt::format("server-load-{}", getpid());
    // Declared before the connections, so it is destroyed after them.
    std::unique_ptr<platform::Network> network_ = platform::makeNetwork();
    std::vector<std::unique_ptr<Player>> players_;
    // Kept so that our side holds these connections open during the measurement that follows.
    std::vector<std::unique_ptr<platform::Connection>> rowdies_;
    std::vector<double> waits_;
};

}  // namespace

int main(int count, char** arguments) {
    // Each player takes a file descriptor, and the usual soft limit may be below 2000. The server
    // inherits the raised limit, so this comes before it starts.
    rlimit limit{};
    getrlimit(RLIMIT_NOFILE, &limit);
    limit.rlim_cur = limit.rlim_max;
    setrlimit(RLIMIT_NOFILE, &limit);
    const std::string_view task = count > 1 ? arguments[1] : "";
    const bool isMatches = task == "matches";
    const bool isChat = task == "chat";
    const bool hasPacks = task == "packs";
    // Drops the task word, so the numbers stand at 1 and 2 either way: "packs 500 10" is read like
    // "500 10".
    if (isMatches || isChat || hasPacks) {
        --count;
        ++arguments;
    }
    const int many = count > 1 ? std::atoi(arguments[1]) : isMatches ? 500 : 2000;
    const double seconds = count > 2 ? std::atof(arguments[2]) : 20;
    try {
        if (isMatches) {
            playMatches(many, seconds);
        } else if (isChat) {
            chat(many, seconds);
        } else {
            // An exception out of run still calls Load's destructor, which removes the folder.
            Load(many, seconds, hasPacks).run();
        }
    } catch (const std::exception& error) {
        fmt::print(stderr, "server-load: {}\n", error.what());
        return 1;
    }
}
