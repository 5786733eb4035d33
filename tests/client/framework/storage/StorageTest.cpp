/*
 * Checks the client's stores, one for JSON values, one for enciphered texts and one for plain
 * files, against files held in memory. A restart is played by handing the files of one session to
 * the next, so whatever the second session knows must have come from them. The value store answers
 * from memory at once but spreads its writes over frames, so tests advance the clock before they
 * look at the files. Failures are set up by damaging a file or making writes fail, and are seen
 * through events, callbacks and results.
 */
#include <gtest/gtest.h>

#include "base/LoggedError.h"
#include "client/framework/config/BuildSettings.h"
#include "client/framework/storage/SafeLocalStorage.h"
#include "platform/data/Encoding.h"
#include "platform/data/Json.h"
#include "tests/support/Client.h"

namespace {

using quill::GeneralLocalStorage;
using quill::IFileStorage;
using quill::ILocalStorage;
using quill::ISafeLocalStorage;

// A client that starts anew with the files of an earlier run.
struct Session : test::Client {
    // The files are in place before the storage opens, so it finds them as it would after a
    // restart.
    explicit Session(const platform::MemoryFiles& before = {}) {
        files = before;
        openStorage();
    }
    ILocalStorage& store = get<ILocalStorage>();
};

// No advance is needed between the sessions, because the first value written in a frame goes to
// its file at once. The first session returns the exact value; only the one read from the file may
// differ.
json::value roundTrip(const json::value& value) {
    Session first;
    first.store.setData("repo", "key", value);
    EXPECT_EQ(first.store.getData("repo", "key"), value);
    Session second(first.files);
    EXPECT_TRUE(second.store.has("repo", "key"));
    return second.store.getData("repo", "key");
}

TEST(GeneralLocalStorage, ValuesComeBackAfterARestartButNothingsAsNull) {
    const json::value map = {{"b", 1}, {"a", {1, "zwei", nullptr}}};
    for (const json::value& kept : {json::value("text"), json::value(7), json::value(true), map}) {
        EXPECT_EQ(roundTrip(kept), kept);
    }
    // The key still exists after the restart, as roundTrip() checks, but its value comes back as
    // null.
    for (const json::value& lost :
         {json::value(""), json::value(0), json::value(false), json::value()}) {
        EXPECT_EQ(roundTrip(lost), json::value());
    }
}

TEST(GeneralLocalStorage, TextsAreOnlyTextsInTheFile) {
    Session first;
    first.store.setData("repo", "number", 12);
    // The session that stored the number turns it into text, but after a restart the same call
    // gives an empty string, because the file holds a number and not a text.
    EXPECT_EQ(first.store.getAsString("repo", "number"), "12");
    first.advance(1);
    Session second(first.files);
    EXPECT_EQ(second.store.getAsString("repo", "number"), "");
}

TEST(GeneralLocalStorage, NamesFilesByPrefixRepositoryAndKey) {
    const struct {
        const char* name;
        std::string key;
        std::string file;
    } rows[] = {
        {"short", "id", "Y29tLnF1aWxsbWFyY2guZ2FtZWF1dGhpZA=="},
        // 19 bytes of prefix, 4 of the repository
        {"190 bytes lose their padding", std::string(167, 'x'),
         platform::toBase64("com.quillmarch.gameauth" + std::string(167, 'x')).substr(0, 254)},
        {"a slash makes a folder", "?x", "Y29tLnF1aWxsbWFyY2guZ2FtZWF1dGg/eA=="},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Session run;
        run.store.setData("auth", row.key, 1);
        EXPECT_TRUE(run.files.exists(row.file));
    }
}

TEST(GeneralLocalStorage, ReadsNothingBeforeItIsReady) {
    Session first;
    first.store.setData("repo", "key", 1);
    test::Client second;
    // The files are there, but openStorage() is not called, so the value stays hidden and the
    // store answers with null.
    second.files = first.files;
    EXPECT_FALSE(second.get<ILocalStorage>().isReady());
    EXPECT_EQ(second.get<ILocalStorage>().getData("repo", "key"), json::value());
}

TEST(GeneralLocalStorage, WritesOneFileAFrameAndTheRestAtTheEnd) {
    Session first;
    const auto written = [&] { return first.files.list("").size(); };
    // The first value is written at once and the other three wait for later frames.
    for (const char* key : {"a", "b", "c", "d"}) first.store.setData("repo", key, key);
    EXPECT_EQ(written(), 1u);
    first.advance(0.021);
    EXPECT_EQ(written(), 2u);
    // This value is still waiting, so removing it takes it off the queue and its file is never
    // created: a, b and d remain.
    first.store.remove("repo", "c");
    first.advance(1);
    EXPECT_EQ(written(), 3u);

    // Declared outside the block so that it outlives the client. No frame passes inside, so one
    // file is written at once and the other two when the client is destroyed.
    platform::MemoryFiles disk;
    {
        test::Client second;
        quill::StorageFolders folders{disk, disk};
        // The folders have to be mapped before the storage opens, or it would work on the client's
        // own files.
        second.injector.mapInstance(folders);
        second.openStorage();
        for (const char* key : {"a", "b", "c"}) second.get<ILocalStorage>().setData("repo", key, 1);
    }
    EXPECT_EQ(disk.list("").size(), 3u);
}

TEST(GeneralLocalStorage, DeletesWhatNobodyCanRead) {
    Session run;
    run.store.setData("repo", "key", 1);
    Session damaged(run.files);
    // The contents are replaced after the storage has opened. It looks into a file only when its
    // value is asked for, so has() is true until getData() fails to parse the text and removes the
    // entry.
    for (const auto& name : damaged.files.list(""))
        ASSERT_TRUE(damaged.files.write(name, "{\"a\":"));
    EXPECT_TRUE(damaged.store.has("repo", "key"));
    EXPECT_EQ(damaged.store.getData("repo", "key"), json::value());
    EXPECT_FALSE(damaged.store.has("repo", "key"));
}

TEST(GeneralLocalStorage, TellsOfAFullDiskAndKeepsTheOldValue) {
    Session run;
    run.store.setData("repo", "key", "old");
    run.advance(1);
    std::vector<std::string> heard;
    run.listen(GeneralLocalStorage::STORAGE_ERROR, [&] { heard.push_back("error"); });
    run.listen(quill::LOG_ERROR,
               [&](quill::LoggedError& error) { heard.push_back(error.message); });
    // The error is logged first, then the event is sent, and the callback comes last with false.
    // The session goes on with the new value in memory, while a restart finds the old one in the
    // file.
    run.files.failWrites({"No space left on device", 28});
    run.store.setData("repo", "key", "new", false,
                      [&](bool written) { heard.push_back(written ? "written" : "lost"); });
    EXPECT_EQ(heard, (std::vector<std::string>{"File storage error 28 No space left on device",
                                               "error", "lost"}));
    EXPECT_EQ(run.store.getAsString("repo", "key"), "new");
    EXPECT_EQ(Session(run.files).store.getAsString("repo", "key"), "old");
}

TEST(SafeLocalStorage, KeepsTextsThatNobodyElseReads) {
    Session first;
    auto& safe = first.get<ISafeLocalStorage>();
    // Dereferences the result of reading, so it may be called only after a successful save.
    const auto content = [&] { return *first.files.read("_com.quillmarch.gamepass"); };
    EXPECT_TRUE(safe.save("pass", "sixteen letters!"));
    const auto before = content();
    EXPECT_EQ(before.size(), 64u);
    // Saving the same text again gives different content, so equal texts can't be recognised by
    // their files.
    EXPECT_TRUE(safe.save("pass", "sixteen letters!"));
    EXPECT_NE(content(), before);
    EXPECT_EQ(Session(first.files).get<ISafeLocalStorage>().get("pass"), "sixteen letters!");

    safe.clear("pass");
    EXPECT_EQ(safe.get("pass"), std::nullopt);
}

TEST(SafeLocalStorage, GivesNoneForWhatItCantDecipher) {
    const struct {
        const char* name;
        std::string content;
    } rows[] = {
        {"damaged", "bm90IGVuY2lwaGVyZWQ="}, {"no cipher text", "open sesame"}, {"empty", ""}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        Session run;
        int reports = 0;
        run.listen(quill::LOG_ERROR, [&](quill::LoggedError& error) {
            // Adds one only for messages with this beginning, so other errors don't disturb the
            // count.
            reports += error.message.starts_with("Using prefix error ");
        });
        ASSERT_TRUE(run.files.write("_com.quillmarch.gamepass", row.content));
        EXPECT_EQ(run.get<ISafeLocalStorage>().get("pass"), std::nullopt);
        EXPECT_EQ(reports, 1);
    }
}

TEST(SafeLocalStorage, ReportsWhatItCantWrite) {
    Session run;
    run.files.failWrites({"No space left on device", 28});
    // The failure comes back as the result of save(), whereas the value store tells it through a
    // callback.
    EXPECT_FALSE(run.get<ISafeLocalStorage>().save("pass", "secret"));
}

TEST(EncryptData, TakesTheKeyOfTheBuildOrMakesItsOwn) {
    const std::string key = "0123456789abcdef0123456789abcdef";
    Session mine, other, third;
    // The key is set before EncryptData is first fetched, so that it is created with this key.
    mine.get<quill::BuildSettings>().storageKey = key;
    other.get<quill::BuildSettings>().storageKey = key;
    const auto text = mine.get<quill::EncryptData>().encrypt("secret");
    ASSERT_TRUE(text);
    EXPECT_EQ(other.get<quill::EncryptData>().decrypt(*text).valueOr(""), "secret");
    // A wrong key may give an error or a meaningless text; valueOr() lets the test accept both.
    EXPECT_NE(third.get<quill::EncryptData>().decrypt(*text).valueOr(""), "secret");
    // With a key from the build no file is created for one.
    EXPECT_TRUE(mine.files.list("").empty());

    third.get<quill::BuildSettings>().storageKey = "too short";
    EXPECT_FALSE(Session().get<quill::EncryptData>().decrypt("AAAA"));
}

TEST(LocalFileStorage, SavesFilesInTheirFolders) {
    Session run;
    auto& files = run.get<IFileStorage>();
    for (const char* name : {"img/cards/a.jpg", "img/cards/b.jpg"}) {
        files.save(name, name);
        EXPECT_TRUE(files.hasFile(name));
        EXPECT_EQ(files.getFileData(name), name);
    }
    // Saved files can be read at once, but the second one reaches the disk only in a later frame.
    run.advance(1);
    EXPECT_EQ(run.files.read("img/cards/b.jpg").valueOr(""), "img/cards/b.jpg");
    files.remove("img/cards/b.jpg");
    EXPECT_FALSE(files.hasFile("img/cards/b.jpg"));
    EXPECT_EQ(files.getFileData("img/cards/b.jpg"), std::nullopt);
}

TEST(LocalFileStorage, RefusesPathsThatLeadOutOrToTheAccount) {
    // The first three paths lead out of the folder, the third after starting inside it. The last
    // two would touch the account's storage; Y29tLnF1 is how the names of the value files above
    // begin. Each is reported once and leaves nothing behind, not even in memory.
    for (const char* name :
         {"../outside.png", "/etc/motd.png", "img/../../outside.png", "storage.key", "Y29tLnF1"}) {
        Session run;
        int reports = 0;
        run.listen(quill::LOG_ERROR, [&] { ++reports; });
        run.get<IFileStorage>().save(name, "x");
        EXPECT_EQ(reports, 1) << name;
        EXPECT_FALSE(run.get<IFileStorage>().hasFile(name));
        EXPECT_EQ(run.get<IFileStorage>().getFileData(name), std::nullopt);
    }
}

}  // namespace
