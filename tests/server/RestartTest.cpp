/*
 * Checks that players and content outlive restarts, kills, full disks and spoiled files.
 * RestartTest gives the server a database file in its own folder; its tests stop the server, copy,
 * replace or remove that file, start again and ask by HTTP or socket what is still known. The
 * DatabaseTest cases do without a server and use Database directly. FullDisk changes a limit of
 * the whole process, so it is held as a local and ends with its test.
 */
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <stdexcept>

#include "server/content/ContentFiles.h"
#include "server/storage/Database.h"
#include "tests/server/ServerTest.h"

namespace server::test {

class RestartTest : public ServerTest {
protected:
    // The base class has already started the server without a file. Only this second start makes
    // it use the one in the folder.
    RestartTest() {
        server.file = folder.path / "server.db";
        server.start();
    }
    // The folder is a member here and the server one of the base class, so the folder goes first.
    // The server has to let go of its file before that.
    ~RestartTest() override { server.stop(); }

    Folder folder;
};

TEST_F(RestartTest, RemembersPlayersAndContent) {
    const json::object player = newPlayer();
    server.pack("v2", R"([{"name": "tower"}])");
    server.start();

    const auto socket = connect(server.ports.meta);
    logIn(*socket, player);
    // Sent before any reply is read. The answers queue up on the socket, so the reads below have
    // to follow their order: the login's messages first, then the version.
    say(*socket, {{"route", "getLatestCms"}});
    EXPECT_EQ(socket->next().at("route"), "authenticated");
    // The balances, the card of the day, and what else the shop knows.
    for (int i = 0; i < 3; ++i) socket->next();
    EXPECT_EQ(socket->next().at("version"), "v2");
    const struct {
        const char* version;
        const char* building;
    } rows[] = {{"v1", "castle"}, {"v2", "tower"}};
    // The older version has to stay available with its own buildings after a newer one has been
    // packed.
    for (const auto& row : rows) {
        const std::string query = "locale=en-US&version=" + std::string(row.version);
        const auto content = get("getCMSVersion", query).at("response");
        EXPECT_EQ(content.at("Building").at(0).at("name"), row.building);
        EXPECT_EQ(content.at("version"), row.version);
        const auto texts = get("getCMSLanguage", query).at("response");
        EXPECT_EQ(texts.at("Localization"), content.at("Localization"));
        // The request names en-US, yet the reply is marked as holding all locales.
        EXPECT_EQ(texts.at("locale"), "__all");
    }
    EXPECT_EQ(get("getCMSVersion", "version=v3").at("response"), nullptr);

    // A damaged version isn't announced.
    server.pack("v3", "[]");
    server.start();
    const auto later = connect(server.ports.meta);
    logIn(*later, player);
    say(*later, {{"route", "getLatestCms"}});
    // Skips what the login brings: "authenticated" and the three messages that are also passed
    // over above.
    for (int i = 0; i < 4; ++i) later->next();
    EXPECT_EQ(later->next().at("version"), "v2");
}

TEST_F(RestartTest, KeepsACopyForTheDayOnWhichItsFileIsSpoiled) {
    // A reply that is no object, such as the text of a refusal, counts as not known.
    const auto isKnown = [this](const json::object& player) {
        return post("getSettings", proof(player)).is_object();
    };
    const json::object player = newPlayer();
    // Gives the server the time to write its copy; the rename below throws if there is none.
    advance(3);
    // Whoever copies the file by hand while the server runs has everybody in it, too.
    const auto byHand = folder.path / "by hand.db";
    std::filesystem::copy_file(server.file, byHand);
    // Only the main file was copied, without its -wal. The account is found here only if it has
    // already reached the main file.
    EXPECT_TRUE(Database(byHand).row("SELECT 1 FROM accounts"));
    const auto copy = Database::copyOf(server.file);
    const auto spoil = [&](const char* text) {
        server.stop();
        // The log and its index belong to the removed database and mustn't be left beside the file
        // that takes its place.
        for (const char* end : {"", "-wal", "-shm"}) {
            std::filesystem::remove(server.file.string() + end);
        }
        // An empty text still creates a file of no bytes, while null leaves no file. These are two
        // different cases for the server.
        if (text) std::ofstream(server.file) << text;
    };
    // The cast gives all entries one type; a bare nullptr among the literals would keep the type
    // of the list from being deduced.
    for (const char* text : {"", "no database at all", static_cast<const char*>(nullptr)}) {
        SCOPED_TRACE(text ? text : "no file");
        spoil(text);
        try {
            // As long as a copy lies beside it, a spoiled or absent file has to stop the start,
            // with a message that names the copy.
            server.start();
            FAIL() << "it begins without players";
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(copy.string() + " is a copy"),
                      std::string::npos)
                << error.what();
        }
        // Moves the copy rather than duplicating it, so the next round finds one only if the
        // restarted server has written it anew.
        std::filesystem::rename(copy, server.file);
        server.start();
        EXPECT_TRUE(isKnown(player));
        // The next one doesn't wait for another day.
        advance(3);
    }
    spoil(nullptr);
    // With neither file nor copy left, the start succeeds and nobody is known.
    std::filesystem::remove(copy);
    server.start();
    EXPECT_FALSE(isKnown(player)) << "somebody wants to begin anew";
}

TEST_F(RestartTest, TriesACopyAgainThatHasFailed) {
    const auto copy = Database::copyOf(server.file);
    const std::filesystem::path unfinished = copy.string() + ".new";
    // A directory with something in it occupies the name of the unfinished copy, so no file can be
    // written there.
    std::filesystem::create_directories(unfinished / "in the way");
    newPlayer();
    advance(3);
    std::filesystem::remove_all(unfinished);
    // The way is free again, but three seconds bring no new attempt. The copy is there only after
    // a further 63.
    advance(3);
    EXPECT_FALSE(std::filesystem::exists(copy));
    advance(60);
    advance(3);
    EXPECT_TRUE(std::filesystem::exists(copy));
}

/// No file of this process grows beyond that size.
class FullDisk {
public:
    explicit FullDisk(std::uintmax_t size) {
        getrlimit(RLIMIT_FSIZE, &before_);
        // Keeps the hard limit as it was. A process without privileges could not raise it again,
        // and the destructor has to restore the old state.
        const rlimit limit{size, before_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        // The limit goes before the handler comes back; the other way round, a write in between
        // could still raise the signal and end the process.
        setrlimit(RLIMIT_FSIZE, &before_);
        std::signal(SIGXFSZ, handler_);
    }
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit before_{};
    // Initialised before the constructor's body, so the signal is already ignored when the limit
    // begins to hold. By default it ends the process; ignored, it lets the write fail with an
    // error that the program can handle.
    void (*handler_)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

TEST_F(RestartTest, StartsAgainAfterAKillAlsoWhileTheDiskIsFull) {
    const json::object player = newPlayer();
    const auto killed = folder.path / "killed.db";
    for (const char* end : {"", "-wal"}) {
        // Copied while the server runs, which leaves the same as a kill: the file and its log, not
        // tidied up. The -shm is left out because SQLite rebuilds it from the log.
        std::filesystem::copy_file(server.file.string() + end, killed.string() + end);
    }
    server.stop();
    server.file = killed;
    // The limit is the present size of the database, so that file can't grow by a single byte.
    const FullDisk full(std::filesystem::file_size(killed));
    server.start();
    EXPECT_TRUE(post("getSettings", proof(player)).is_object());

    // Logging in again has to work as well, although it can't count on room for writing.
    const json::object back = comeBack(player);
    EXPECT_TRUE(post("getSettings", proof(back)).is_object());
    const auto line = connect(server.ports.game);
    logIn(*line, back, "run2");
    EXPECT_NE(line->routes().find("authenticated"), std::string::npos) << "people can look";
}

TEST_F(RestartTest, SharesItsMemoryWithNoOtherServer) {
    ::test::LocalServer second(network, clock, tweener);
    second.file = server.file;
    try {
        second.start();
        FAIL() << "two servers on one file";
    } catch (const std::runtime_error& error) {
        EXPECT_NE(std::string(error.what()).find("another server"), std::string::npos);
    }
    // Once the first server has let go of the file, the same object that failed above can start.
    // An exception here would fail the test.
    server.stop();
    second.start();
}

TEST(DatabaseTest, GivesItsReserveAwayWhenTheDiskIsFull) {
    const Folder folder;
    const auto file = folder.path / "server.db";
    const std::filesystem::path reserve = file.string() + "-reserve";
    Database database(file);
    EXPECT_GT(std::filesystem::file_size(reserve), 1 << 20);
    const FullDisk full(1);
    // The statement still fails, but by then the reserve of more than 1 MiB has been deleted to
    // make room.
    EXPECT_THROW(database.run("CREATE TABLE moves (move TEXT)"), DiskFull);
    EXPECT_FALSE(std::filesystem::exists(reserve));
}

TEST(DatabaseTest, BeginsNoCopyForWhichTheDiskHasNoRoom) {
    const Folder folder;
    const auto file = folder.path / "server.db";
    { Database database(file); }
    // What was never written takes no room.
    std::filesystem::resize_file(file, std::filesystem::space(folder.path).available);
    // The file claims as many bytes as the disk has free while using hardly any, so the copy has
    // to be refused by its size.
    EXPECT_THROW(Database::copy(file, Database::copyOf(file), {}), std::runtime_error);
}

TEST(DatabaseTest, LosesNothingInAKill) {
    const Folder folder;
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    // Forks before any database is open, because an SQLite connection mustn't be carried over into
    // a child process.
    const pid_t child = fork();
    if (child == 0) {
        Database database(folder.path / "server.db");
        database.run("CREATE TABLE pairs (a INTEGER, b INTEGER)");
        for (std::int64_t i = 0;; ++i) {
            // Between the two statements b is null. A row that stays like that would show that
            // half of a transaction was kept.
            database.atomically([&] {
                database.run("INSERT INTO pairs (a) VALUES (?)", {i});
                database.run("UPDATE pairs SET b = ? WHERE a = ?", {i, i});
            });
            // Reported only after the change is complete, so each number that the parent reads
            // must be found in the file later.
            if (write(pipe[1], &i, sizeof(i)) != sizeof(i)) _exit(1);
        }
    }
    std::int64_t last = 0;
    while (last < 500) ASSERT_EQ(read(pipe[0], &last, sizeof(last)), ssize_t(sizeof(last)));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // While the parent holds a writing end itself, the loop below would never see the end of the
    // pipe and would wait forever.
    close(pipe[1]);
    // Takes the numbers that were still in the pipe at the kill, so that last is the newest one
    // reported.
    while (read(pipe[0], &last, sizeof(last)) == ssize_t(sizeof(last))) {
    }
    close(pipe[0]);

    Database database(folder.path / "server.db");
    // A null b makes a = b null, and sum() skips it, so the sum falls short of the count for a
    // half row. Numbering begins at 0: with a maximum of 812 there must be 813 rows. The maximum
    // may lie above last if the kill came between the commit and the report.
    const auto row = database.row("SELECT count(*), max(a), count(*) = sum(a = b) FROM pairs");
    EXPECT_GE(row->number(1), last);
    EXPECT_EQ(row->number(0), row->number(1) + 1);
    EXPECT_EQ(row->number(2), 1) << "half of a change";
}

TEST(ContentFilesTest, FindsThePackedFileOfEachDownload) {
    const struct {
        const char* place;
        const char* file;
    } rows[] = {
        {"unzipped/extra_2/sound/attack_snail.mp3", "sound/attack_snail.mp3"},
        {"dlc/snail/snail.jpg", "img/cards/snail.jpg"},
        {"dlc/snail/unit-snail-red.png", "unit-snail-red.png"},
        {"dlc/snail/attack_snail.mp3", "sound/attack_snail.mp3"},
        {"dlc/icons/first/first_rare.png", "img/set_icons/first_rare.png"},
        {"dlc/start_screens/spring.jpg", "img/start_screens/spring.jpg"},
        {"dlc/packs/basic.png", "img/store/basic.png"},
        {"dlc/popups/news.png", "img/popups/news.png"},
        {"versions/index.json", ""},
    };
    // The file's kind and folder decide the place, so snail.jpg and attack_snail.mp3 of one
    // download part ways. An empty path means that the pack has nothing for it.
    for (const auto& row : rows) EXPECT_EQ(packedPath(row.place), row.file);
}

}  // namespace server::test
