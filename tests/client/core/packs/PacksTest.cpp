/*
 * Follows card packs from the server's table through opening to the acknowledgement that the
 * player saw them. UserPacksModel groups and counts the packs and remembers the opened ones, while
 * OpenPack asks the server and hands the contents to a callback bound to a viewer's lifetime. The
 * tests feed socket messages with say() and compare the combined log of requests, windows and
 * callbacks. Once the viewer is gone or the tries have run out, the contents go straight into the
 * player's collection instead of the callback.
 */
#include <gtest/gtest.h>

#include "client/core/castles/UserCastlesModel.h"
#include "client/core/currencies/UserStoreTrackingModel.h"
#include "client/core/packs/OpenPack.h"
#include "client/core/packs/PacksModel.h"
#include "client/core/packs/UserPacksModel.h"
#include "client/core/servers/ServerConfigData.h"
#include "client/framework/identity/UserEvent.h"
#include "tests/client/core/collection/Collector.h"

namespace quill {
namespace {

struct PacksTest : testing::Test, Collector {
    PacksTest() : Collector({}) {
        // Gives the two messages short texts, so the log shows which one the player got.
        setTexts({{"aodLock.body", "locked!"}, {"openPacks.outOfSync", "outOfSync!"}});
    }
    void load(const char* table) {
        packs.load(wire::read<wire::OwnedPacks>({{"table", *platform::parseJson(table)}}));
    }
    // Writes each group as its name and size: two packs of "quire" give "quire2 ".
    std::string names() {
        std::string names;
        for (const auto& group : packs.getAsList()) {
            names += group->name + std::to_string(group->packs.size()) + " ";
        }
        return names;
    }
    // The callback gets a null pointer when the pack could not be opened, which is logged as
    // "nothing ". It is tied to the viewer: once that lifetime is renewed, it no longer runs.
    void open(const UserPack& pack, const platform::Lifetime& viewer) {
        get<OpenPack>().open(pack, false, false, viewer, [this](const auto& contents) {
            log += contents ? contents->cards.at(0) + " " : "nothing ";
        });
    }
    // An answer that shows one goose, sets three as the update and adds a castle as loot, so a
    // test can tell the shown contents from what reaches the collection.
    static json::object result(const char* status, std::int32_t id) {
        return {{"route", "packOpenResult"},
                {"status", status},
                {"packName", "quire"},
                {"packId", id},
                {"cards", {"goose"}},
                {"updates", {{"goose", 3}}},
                {"loot", {{{"type", "castle"}, {"name", "snail"}}}}};
    }

    UserPacksModel& packs = get<UserPacksModel>();
    const platform::Lifetime here;
};

TEST_F(PacksTest, AreGroupedByKindAndCountedWhenTheyCanBeOpened) {
    load(R"({"taw_pack": [{"id": 1}], "quire": [{"id": 2}, {"id": 3, "openPrice": 50,
             "openPriceCurrency": "cp"}], "empty": []})");
    // The empty list forms no group.
    EXPECT_EQ(names(), "quire2 taw_pack1 ");
    EXPECT_EQ(packs.getAsList()[0]->getTopPack()->id, 3);
    EXPECT_FALSE(packs.getAsList()[0]->isAllLocked());
    EXPECT_EQ(packs.getCpUnlockPrice("quire", 3), 50);
    EXPECT_EQ(packs.count(), 3);
    EXPECT_EQ(packs.openableCount(), 3) << "without the taw pack, with the free one";
    // The total stays 3 for different reasons. Before, two quire packs and the free one count, as
    // the taw pack is locked. Afterwards the taw pack counts, and the running 60 s timer takes the
    // free one away.
    get<ServerConfigData>().unlockTaw = true;
    get<UserStoreTrackingModel>().updateFreePackTimer(60);
    EXPECT_EQ(packs.openableCount(), 3);

    packs.saveOpened(*packs.getAsList()[0]->getTopPack());
    EXPECT_EQ(names(), "quire1 taw_pack1 ");
    // The server still lists quire 3, which was just saved as opened. The model has to leave it
    // out, or the player would see an opened pack come back.
    load(R"({"quire": [{"id": 3}], "mini_pack_nux": [{"id": 4}]})");
    EXPECT_EQ(names(), "mini_pack_nux1 ") << "the server hasn't heard yet";
    EXPECT_FALSE(packs.willShowFreeTimedPack()) << "the lessons' pack comes first";
    send(UserEvent::CHANGED);
    EXPECT_EQ(packs.count(), 0);
}

TEST_F(PacksTest, ShowWhatIsInThemToWhoeverStillLooks) {
    const UserPack quire{.name = "quire", .id = 7};
    open(quire, here);
    EXPECT_EQ(after(0), "openPack ");
    EXPECT_EQ(say(result("success", 6)), "") << "another pack";
    EXPECT_EQ(say(result("success", 7)), "goose ");
    EXPECT_EQ(get<UserCardsModel>().getQuantity("goose"), 0) << "until the player sees it";

    platform::Lifetime screen;
    open(quire, screen);
    // Ends the viewer's lifetime while the request is still due. The request goes out all the
    // same, and its cards and castle are booked without a callback.
    screen.renew();
    EXPECT_EQ(after(0), "openPack ");
    EXPECT_EQ(say(result("success", 7)), "");
    EXPECT_EQ(get<UserCardsModel>().getQuantity("goose"), 3);
    EXPECT_TRUE(get<UserCastlesModel>().hasCastle("snail"));
}

TEST_F(PacksTest, BelongToThePlayerHoweverLateTheServerOpensThem) {
    listen(PACK_OPENED_LATE, [this] { log += "late "; });
    open({.name = "quire", .id = 7}, here);
    // Four tries go unanswered within 25 s. Then an alert appears and the callback gets null, so
    // the viewer is not left waiting.
    EXPECT_EQ(after(25), "openPack openPack openPack openPack AlertDialogView nothing ");
    json::object contents = result("success", 7);
    // The late answer carries the requestId of the last message the server received. It is booked
    // once; the same answer again changes nothing and sends no second event.
    contents["requestId"] = meta.lastMessage["requestId"];
    EXPECT_EQ(say(contents), "late ");
    EXPECT_EQ(get<UserCardsModel>().getQuantity("goose"), 3);
    EXPECT_EQ(say(contents), "") << "the answer to the second try";
}

TEST_F(PacksTest, StayClosedWhenTheServerRefuses) {
    // Has to be in place before the refusal: invalidPack makes the client fetch its packs anew,
    // which replaces the list with this one letter pack.
    api.answer("getStartupPacksOnly", {{"packs", {{"table", {{"letter", {{{"id", 1}}}}}}}}});
    const UserPack quire{.name = "quire", .id = 7};
    open(quire, here);
    after(0);
    EXPECT_EQ(say(result("error", 7)), "openPack ") << "it asks again";
    EXPECT_EQ(say(result("invalidPack", 7)), "reboot outOfSync! nothing ");
    EXPECT_EQ(names(), "letter1 ");
    EXPECT_EQ(after(20), "");
    get<WindowController>().hideAll();
    // A pack locked by the server's configuration is refused on the client: no openPack goes out.
    get<ServerConfigData>().lockPacks = {"quire"};
    open(quire, here);
    EXPECT_EQ(after(0), "locked! nothing ");
}

TEST_F(PacksTest, AreAcknowledgedUntilTheServerHasHeard) {
    packs.saveOpened({.name = "quire", .id = 1});
    after(5);
    packs.saveOpened({.name = "quire", .id = 2});
    // Pack 2 is saved at 5 s, so 5 + 11.9 = 16.9 s lies just before the round at 17 s, and 0.2 s
    // later both packs have been reported. Each pause below is met the same way, 0.1 s before and
    // after: 4 s on, that is 20.9 and 21.1 s. The pauses double up to 60 s.
    EXPECT_EQ(after(11.9), "userSawPackOpened ");
    EXPECT_EQ(after(0.2), "userSawPackOpened userSawPackOpened ");
    for (const double pause : {4, 8, 16, 32, 60, 60}) {
        EXPECT_EQ(after(pause - 0.2), "") << pause;
        EXPECT_EQ(after(0.2), "userSawPackOpened userSawPackOpened ") << pause;
    }
    EXPECT_EQ(meta.lastMessage["packId"], 1) << "the newest first";
    // Confirming pack 2 takes just that one off the list; pack 1 is still reported every 60 s.
    say({{"route", "userSawPackOpenedConfirmed"}, {"packName", "quire"}, {"packId", 2}});
    EXPECT_EQ(after(60), "userSawPackOpened ");
    get<Auth>().saveId("ben");
    EXPECT_EQ(after(60), "") << "it was Ann who has seen it";
}

}  // namespace
}  // namespace quill
