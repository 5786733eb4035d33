/*
 * Holds the disk and the memory store to the same behaviour, then tests on disk what needs a real
 * file system: links, permissions, a full disk, and a process killed while it writes. The
 * fixture's root lies two levels below a temporary folder and does not exist at first, so a write
 * has to create it, and a test can plant things outside it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <fstream>

#include "platform/files/DiskFiles.h"
#include "platform/files/MemoryFiles.h"
#include "tests/support/Folder.h"

namespace platform {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::IsEmpty;

class FilesTest : public testing::Test {
protected:
    // The order of these members matters: each of the next three is initialised from the one
    // before it.
    const test::Folder temporary;
    const fs::path& folder = temporary.path;
    const fs::path root = folder / "made/when needed";
    DiskFiles disk{root};
};

TEST_F(FilesTest, AreKeptOnDiskAndInMemoryAlike) {
    MemoryFiles memory;
    for (Files* files : std::initializer_list<Files*>{&disk, &memory}) {
        SCOPED_TRACE(files == &disk ? "disk" : "memory");
        EXPECT_THAT(files->list(""), IsEmpty());
        EXPECT_FALSE(files->read("a/b"));
        EXPECT_TRUE(files->remove("a/b"));

        EXPECT_TRUE(files->write("a/b", "first"));
        // Another spelling of a/b, so it replaces "first". The length 4 keeps the zero byte, at
        // which a plain literal would end.
        EXPECT_TRUE(files->write("./a//b", std::string_view("new\0", 4)));
        EXPECT_TRUE(files->write("a/c/d", ""));
        // '-' sorts before '/', so among whole paths "a-" comes ahead of "a/b"; the list must
        // still name the folder "a" first, and once.
        EXPECT_TRUE(files->write("a-", "x"));
        EXPECT_TRUE(files->write(std::string(255, 'n'), "the longest name"));
        EXPECT_EQ(files->read("a/b").valueOr("error"), std::string_view("new\0", 4));
        EXPECT_EQ(files->read("a/c/d").valueOr("error"), "");
        EXPECT_TRUE(files->exists("a/b"));
        EXPECT_FALSE(files->exists("a")) << "a folder is no file";
        EXPECT_THAT(files->list(""), ElementsAre("a", "a-", std::string(255, 'n')));
        EXPECT_THAT(files->list("a"), ElementsAre("b", "c"));

        EXPECT_FALSE(files->write("a", "a folder is in the way"));
        EXPECT_FALSE(files->write("a/b/c", "a file is in the way"));
        EXPECT_FALSE(files->read("a"));
        EXPECT_TRUE(files->remove("a/b"));
        EXPECT_FALSE(files->exists("a/b"));
        EXPECT_THAT(files->list("a"), ElementsAre("c"));
    }
}

TEST_F(FilesTest, StayInTheirPlace) {
    std::ofstream(folder / "secret") << "secret";
    fs::create_directories(root);
    fs::create_symlink(folder, root / "out");
    MemoryFiles memory;
    const std::string absolute = folder / "secret";
    // Two steps up from the root lead to the folder with the secret; in the third path the first
    // ".." only cancels x. The last path needs its length, 7, or it would end at the zero byte as
    // "sec".
    for (const std::string& path :
         {absolute, std::string("../../secret"), std::string("x/../../../secret"),
          std::string("out/secret"), std::string("sec\0ret", 7)}) {
        SCOPED_TRACE(path);
        for (Files* files : std::initializer_list<Files*>{&disk, &memory}) {
            EXPECT_FALSE(files->exists(path));
            EXPECT_FALSE(files->read(path));
            // The link exists on disk alone. In memory this is an ordinary path that may be
            // written.
            if (files == &memory && path == "out/secret") continue;
            EXPECT_FALSE(files->write(path, "mine"));
            EXPECT_FALSE(files->remove(path));
        }
    }
    EXPECT_THAT(disk.list("out"), IsEmpty());
    EXPECT_TRUE(fs::exists(folder / "secret"));
}

TEST_F(FilesTest, LieInAFolderNamedFromWhereTheProgramStarted) {
    const fs::path before = fs::current_path();
    fs::current_path(folder);
    DiskFiles files("not there/yet");
    EXPECT_TRUE(files.write("a", "x"));
    fs::current_path(before);
    // The root was given relative to a working folder that has since changed, so it must have been
    // fixed when the object was made.
    EXPECT_EQ(files.read("a").valueOr(""), "x");
}

TEST_F(FilesTest, AreForTheirOwnerOnly) {
    ASSERT_TRUE(disk.write("a/b", "x"));
    for (const fs::path& made : {root.parent_path(), root, root / "a"}) {
        EXPECT_EQ(fs::status(made).permissions(), fs::perms::owner_all) << made;
    }
    EXPECT_EQ(fs::status(root / "a/b").permissions(),
              fs::perms::owner_read | fs::perms::owner_write);
}

TEST_F(FilesTest, KeepTheOldContentWhenThereIsNoRoom) {
    ASSERT_TRUE(disk.write("a", "old"));
    // The system stops a file that grows beyond this size, as it does on a full disk.
    rlimit limit{};
    ::getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit drops, to 1000 bytes; with the hard one untouched it can be raised
    // again. The signal has to be ignored, as by default it ends the process instead of letting
    // the write fail with EFBIG.
    const rlimit small{1000, limit.rlim_max};
    ::signal(SIGXFSZ, SIG_IGN);
    ::setrlimit(RLIMIT_FSIZE, &small);
    const Done written = disk.write("a", Bytes(5000, 'x'));
    ::setrlimit(RLIMIT_FSIZE, &limit);
    // A failed ASSERT leaves the test at once, so the limit, which holds for the whole process, is
    // restored before it.
    ASSERT_FALSE(written);
    EXPECT_EQ(written.error().code, EFBIG);
    EXPECT_EQ(disk.read("a").valueOr("error"), "old");
    EXPECT_EQ(std::distance(fs::directory_iterator(root), {}), 1) << "something was left behind";
}

// Writes for ever, and tells before each time.
[[noreturn]] void keepWriting(DiskFiles& disk, int pipe) {
    for (char letter = 'a';; letter = letter == 'z' ? 'a' : letter + 1) {
        // Each version consists of one letter, so a mixture of two versions would show. The note
        // goes out before the write, so the reader knows that a write is about to start, not that
        // it is done. _exit keeps the child from running the test program's own clean-up.
        if (::write(pipe, &letter, 1) != 1 || !disk.write("a", Bytes(200'000, letter))) _exit(1);
    }
}

TEST_F(FilesTest, AreWholeWhenTheProgramIsKilled) {
    ASSERT_TRUE(disk.write("a", Bytes(200'000, '0')));
    // The parent waits for one to four notes (round 0 for one, round 3 for four), so the kill
    // falls near a different write each time.
    for (int round = 0; round < 20; ++round) {
        int pipe[2];
        ASSERT_EQ(::pipe(pipe), 0);
        const pid_t child = ::fork();
        if (child == 0) keepWriting(disk, pipe[1]);
        char letter = 0;
        for (int writes = 0; writes <= round % 4; ++writes) {
            ASSERT_EQ(::read(pipe[0], &letter, 1), 1);
        }
        ::kill(child, SIGKILL);
        ::waitpid(child, nullptr, 0);
        ::close(pipe[0]);
        ::close(pipe[1]);
        const Bytes content = disk.read("a").valueOr("");
        // Any complete version will do, old or new, so the content is compared with its own first
        // letter. An empty file fails, being compared with '?'.
        ASSERT_EQ(content, Bytes(200'000, content.empty() ? '?' : content.front()));
        ASSERT_THAT(disk.list(""), ElementsAre("a"));
    }

    // What was left behind is removed at a later start.
    const auto old = fs::file_time_type::clock::now() - std::chrono::hours(1);
    // Everything is made an hour old, "a" included, so that age alone cannot decide what goes: the
    // new DiskFiles must clear away the leftovers and keep "a".
    for (const auto& file : fs::directory_iterator(root)) fs::last_write_time(file, old);
    const DiskFiles next(root);
    EXPECT_EQ(std::distance(fs::directory_iterator(root), {}), 1);
    EXPECT_TRUE(next.exists("a"));
}

}  // namespace
}  // namespace platform
