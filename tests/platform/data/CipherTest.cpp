/*
 * Checks both cipher modes against texts made by another tool, then against themselves, and then
 * with damaged input. The table of modes lets the same checks run on CBC and CTR. Enciphered bytes
 * begin with a vector of 16, followed by padded blocks of 16. The last test counts the letters of
 * a random text.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "platform/data/Cipher.h"
#include "platform/data/Encoding.h"
#include "platform/data/Random.h"

namespace platform {
namespace {

const Bytes KEY(32, 'k');

using Encipher = Result<Bytes> (*)(BytesView, BytesView);
// The vector takes bytes 0 to 15. In CBC, a bit changed in byte 15 changes the same bit at the end
// of the first plain block. In CTR the change acts on its own place, so there it is byte 31, the
// end of the first enciphered block.
constexpr struct {
    const char* name;
    Encipher encipher;
    Encipher decipher;
    std::size_t padding;  // the byte of a short text that says how it ends
} MODES[] = {{"CBC", encipherCbc, decipherCbc, 15}, {"CTR", encipherCtr, decipherCtr, 31}};

TEST(Cipher, DeciphersWhatTheCommandLineToolEnciphers) {
    // The first 16 bytes, 00 to 0f, are the vector, and the other 16 are one block that holds
    // hello and its padding.
    const Bytes cbc = *fromHex("000102030405060708090a0b0c0d0e0f39da0a576fa6e20d3de6692d128c29d7");
    EXPECT_EQ(decipherCbc(KEY, cbc).valueOr("error"), "hello");
    // The counter runs over all 16 bytes, so this one wraps after the first block.
    const Bytes ctr = *fromHex(
        "ffffffffffffffffffffffffffffffff481844169d76c82802704a3119527b2f"
        "bbe13400e4a26178de92843cc41fe88b6dda0030ee9e0893ca2328bb1f2f3e7e");
    EXPECT_EQ(decipherCtr(KEY, ctr).valueOr("error"), "hello world, more than one block");
}

TEST(Cipher, GivesTheTextBackToWhoHasTheKey) {
    for (const auto& mode : MODES) {
        SCOPED_TRACE(mode.name);
        // The lengths are an empty text, both sides of the edge of a block, and many blocks.
        for (const std::size_t length : {0, 15, 16, 1000}) {
            const Bytes plain(length, 'x');
            const Bytes enciphered = *mode.encipher(KEY, plain);
            EXPECT_EQ(mode.decipher(KEY, enciphered).valueOr("error"), plain);
            EXPECT_NE(*mode.encipher(KEY, plain), enciphered) << "the vector must be new each time";
        }
    }
}

TEST(Cipher, RefusesDamagedTexts) {
    for (const auto& mode : MODES) {
        SCOPED_TRACE(mode.name);
        EXPECT_FALSE(mode.encipher("short", "text"));
        // The length of 32 would do for a vector and one block, so the key alone is the reason to
        // refuse.
        EXPECT_FALSE(mode.decipher("short", Bytes(32, 'x')));
        // 0 and 5 are too short for a vector, 16 has no block after it although even an empty text
        // is padded to one, and 17 and 33 end within a block.
        for (const std::size_t length : {0, 5, 16, 17, 33}) {
            EXPECT_FALSE(mode.decipher(KEY, Bytes(length, 'x'))) << length;
        }
        Bytes enciphered = *mode.encipher(KEY, "0123456789");
        // Ten digits leave six bytes of padding. With the usual PKCS#7 padding the last one is 6,
        // and the changed bit makes it 70, more than a block can hold.
        enciphered[mode.padding] ^= 64;
        EXPECT_FALSE(mode.decipher(KEY, enciphered));
    }
}

TEST(SecretText, UsesTheWholeAlphabetAndNothingElse) {
    const std::string text = secretText(20'000, "abc");
    EXPECT_EQ(text.size(), 20'000u);
    EXPECT_EQ(text.find_first_not_of("abc"), text.npos);
    for (const char c : {'a', 'b', 'c'}) {
        // About 6666 of each letter are expected, with a standard deviation near 67, so a fair
        // choice practically never misses by 500.
        EXPECT_NEAR(std::count(text.begin(), text.end(), c), 20'000 / 3, 500);
    }
}

}  // namespace
}  // namespace platform
