/*
 * Measures how long chat messages take between players who are connected to a real server process.
 * Chat makes the accounts and friendships in a temporary folder while no server uses it, then
 * starts the server and connects each player on a chat and a meta line. Everything runs on one
 * thread and moves on only through poll(). write() notes when each message leaves, hear() turns
 * that into a wait when it arrives, and talk() sets the pace and prints the result.
 */
#include "labs/load/Chatter.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <memory>
#include <unordered_map>

#include "labs/load/Accounts.h"
#include "labs/load/ServerProcess.h"
#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "server/storage/Database.h"
#include "wire/MessageCodec.h"

namespace {

namespace fs = std::filesystem;
using SteadyClock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;

constexpr int FRIENDS = 20;          // of each player
constexpr double BETWEEN_WORDS = 5;  // seconds

// The line counts as in with the first message from the server, whatever that says.
struct Line {
    std::unique_ptr<platform::Connection> connection;
    quill::FrameReader reader;
    bool isIn = false;
};

struct Chatter {
    KnownAccount account;
    Line chat;
    Line meta;
};

class Chat {
public:
    explicit Chat(int count) {
        fs::create_directories(folder_);
        for (KnownAccount& account : makeAccounts(folder_ / "server.db", count)) {
            // Each has a place of its own in memory, because the callbacks in connect() keep
            // references to the lines and the account.
            people_.push_back(std::make_unique<Chatter>());
            people_.back()->account = std::move(account);
        }
    }
    ~Chat() { fs::remove_all(folder_); }

    void run(double seconds) {
        { const ServerProcess makesTables(folder_); }
        // The server above has ended with its block and left its tables behind, so the friends can
        // be written without a server on the same file.
        befriend();
        const ServerProcess server(folder_);
        for (const auto& person : people_) {
            connect(person->chat, person->account, server.ports.chat);
            connect(person->meta, person->account, server.ports.meta);
        }
        while (std::ranges::any_of(
            people_, [](const auto& each) { return !each->chat.isIn || !each->meta.isIn; })) {
            network_->poll(std::chrono::milliseconds(1));
        }
        // Everybody still hears who else has come.
        const auto rested = SteadyClock::now() + std::chrono::seconds(8);
        while (SteadyClock::now() < rested) network_->poll(std::chrono::milliseconds(1));
        talk(seconds, server);
    }

private:
    /// Each with those who stand next to them.
    void befriend() {
        server::Database database(folder_ / "server.db");
        database.atomically([&] {
            for (std::size_t i = 0; i < people_.size(); ++i) {
                // Everybody befriends the ten after them in the ring, and the ten before them do
                // the same. Among 100 players, number 0 gets 1 to 10 here and 90 to 99 from their
                // turns. There must be more than 20 players for 20 different friends each.
                for (int next = 1; next <= FRIENDS / 2; ++next) {
                    const auto& one = people_[i]->account.id;
                    const auto& other = people_[(i + next) % people_.size()]->account.id;
                    // A friendship takes two rows, one for each direction.
                    database.run("INSERT INTO friends VALUES (?, ?, 0)", {one, other});
                    database.run("INSERT INTO friends VALUES (?, ?, 0)", {other, one});
                }
            }
        });
    }

    void connect(Line& line, const KnownAccount& account, std::uint16_t port) {
        line.connection = network_->connect(
            "127.0.0.1", port,
            {.connected =
                 [&line, &account] {
                     say(line, {{"route", "user"}, {"id", account.id}, {"token", account.token}});
                 },
             .received =
                 [this, &line](platform::BytesView bytes) {
                     // The bytes may hold part of a frame or several, so the reader collects them
                     // and gives out what is complete.
                     line.reader.add(bytes);
                     while (const auto payload = line.reader.next()) hear(line, *payload);
                 },
             .closed =
                 [](const platform::Error& error) {
                     throw std::runtime_error("a player was cut off: " + error.text);
                 }});
    }

    static void say(Line& line, const json::object& message) {
        line.connection->write(
            quill::encodeFrame(quill::encodeClientMessage(platform::writeJson(message))));
    }

    void hear(Line& line, const platform::Bytes& payload) {
        line.isIn = true;
        const auto message = *platform::parseJson(*quill::decodeServerMessage(payload));
        if (platform::member(message, "route") != "newChatMessage") return;
        const std::string guid(message.at("theMessage").at("guid").as_string());
        // Each guid comes from write(); at() throws for one that wasn't sent from here.
        waits_.push_back(Seconds(SteadyClock::now() - sentAt_.at(guid)).count() * 1000);
        say(line, {{"route", "confirmMessageRecieved"}, {"guid", guid}});
    }

    void talk(double seconds, const ServerProcess& server) {
        const double cpu = server.cpuSeconds();
        const auto begin = SteadyClock::now();
        // 100 players in 60 seconds make 100 * 60 / 5 = 1200 messages.
        const auto total = std::size_t(double(people_.size()) * seconds / BETWEEN_WORDS);
        // Ends when enough have been heard, not when all have been sent, so the last ones are
        // waited for.
        for (std::size_t sent = 0; waits_.size() < total;) {
            const double now = Seconds(SteadyClock::now() - begin).count();
            // Sends what is due by now: after 15 of 60 seconds, 300 of 1200. If a round took long,
            // the next one catches up.
            for (; sent < total && double(sent) < now / seconds * double(total); ++sent) {
                // The receiver stands next to the sender in the ring and so is a friend. As the
                // senders take turns, each writes once in five seconds.
                write(*people_[sent % people_.size()], *people_[(sent + 1) % people_.size()],
                      "m" + std::to_string(sent));
            }
            network_->poll(std::chrono::milliseconds(1));
        }
        // Sorted, the waits give the shares by their place: of 1200, number 600 for half and 1188
        // for 99 in 100.
        std::ranges::sort(waits_);
        fmt::print(
            "{} messages among {} players: half within {:.2f} ms, 99 in 100 within {:.2f} "
            "ms, all within {:.2f} ms; the server was busy for {:.0f}% of the time\n",
            total, people_.size(), waits_[total / 2], waits_[total * 99 / 100], waits_.back(),
            100 * (server.cpuSeconds() - cpu) / Seconds(SteadyClock::now() - begin).count());
    }

    void write(Chatter& from, const Chatter& to, const std::string& guid) {
        // Noted before the message is encoded, so that this counts as part of the wait.
        sentAt_[guid] = SteadyClock::now();
        say(from.chat, {{"route", "sendChatMessage"},
                        {"targetUser", to.account.id},
                        {"guid", guid},
                        {"message", "Your snail ate my flag."}});
        // The answer isn't measured; the question is there to give the server work on the other
        // line.
        say(from.meta, {{"route", "requestOnlineStatus"}, {"list", json::array{to.account.id}}});
    }

    // The process number keeps two runs at the same time out of each other's folder.
    fs::path folder_ = fs::temp_directory_path() / fmt::format("server-load-{}", getpid());
    std::unique_ptr<platform::Network> network_ = platform::makeNetwork();
    std::vector<std::unique_ptr<Chatter>> people_;
    std::unordered_map<std::string, SteadyClock::time_point> sentAt_;
    std::vector<double> waits_;  // milliseconds
};

}  // namespace

void chat(int players, double seconds) { Chat(players).run(seconds); }
