#include <gtest/gtest.h>

#include "platform/data/Deflate.h"
#include "platform/data/Encoding.h"

namespace platform {
namespace {

constexpr std::size_t PLENTY = 1 << 20;

TEST(Deflate, ReadsWhatOthersWriteAndItself) {
    // "hello hello hello" as another program deflates it.
    EXPECT_EQ(inflate(*fromHex("cb48cdc9c957c8409000"), PLENTY).valueOr("error"),
              "hello hello hello");
    for (const Bytes& bytes : {Bytes(), Bytes("{}"), Bytes(300'000, 'x')}) {
        EXPECT_EQ(inflate(deflate(bytes), PLENTY).valueOr("error"), bytes);
    }
}

TEST(Deflate, StopsAtTheLimit) {
    const Bytes bomb = deflate(Bytes(PLENTY, '\0'));
    EXPECT_TRUE(inflate(bomb, PLENTY));
    EXPECT_FALSE(inflate(bomb, PLENTY - 1));
    EXPECT_FALSE(inflate(bomb, 0));
}

TEST(Deflate, RefusesDamagedData) {
    const Bytes good = deflate("a text that is long enough to be cut off");
    const Bytes rows[] = {
        "",
        good.substr(0, good.size() - 1),
        good + "x",
        "\xFF\xFF\xFF",
        // Plain text must not pass for deflated data: an older server may answer with it.
        R"({"route":"pong","time":5})",
        "<html>502 Bad Gateway</html>",
    };
    for (const Bytes& bytes : rows) EXPECT_FALSE(inflate(bytes, PLENTY)) << bytes;
}

}  // namespace
}  // namespace platform
