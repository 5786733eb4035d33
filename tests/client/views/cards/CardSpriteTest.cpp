#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>

#include "client/core/cards/CardModel.h"
#include "client/core/cards/CardTexts.h"
#include "client/core/content/LocalizedCMSText.h"
#include "client/framework/input/TapEvents.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"
#include "platform/display/Display.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"
#include "platform/text/Text.h"
#include "rules/state/cards/Spell.h"
#include "rules/state/cards/SpellModel.h"
#include "rules/state/pieces/EffectsModel.h"
#include "tests/support/Board.h"

namespace quill {
namespace {

using Texts = std::vector<std::string>;

/// All that can be read on the card; what isn't white or brown with its colour.
void read(const platform::DisplayObject& object, Texts& texts) {
    if (!object.visible()) return;
    if (const auto* text = dynamic_cast<const platform::Text*>(&object)) {
        if (text->text().empty()) return;
        const std::uint32_t color = text->format().color;
        texts.push_back((color == 0x00FF00   ? "better "
                         : color == 0xFF0000 ? "worse "
                                             : "") +
                        text->text());
    }
    if (const auto* group = dynamic_cast<const platform::Container*>(&object)) {
        for (const auto& child : group->children()) read(*child, texts);
    }
}
Texts textsOf(const CardSprite& card) {
    Texts texts;
    read(card, texts);
    return texts;
}

class CardSpriteTest : public testing::Test {
protected:
    std::shared_ptr<CardSprite> request(const std::string& name, const HandCard& spell = nullptr,
                                        const CardOptions& options = {}) {
        return pool().request(name, spell, options, "1");
    }
    CardPool& pool() { return board().get<CardPool>(); }
    // Its start takes longer than all tests together.
    static test::Board& board() {
        static test::Board board;
        return board;
    }
};

TEST_F(CardSpriteTest, ShowsTheNumbersThatMatter) {
    const auto card = request("squire");
    const struct {
        const char* name;
        PieceValues values;
        Texts numbers;  // attack, health, range, movement
    } rows[] = {
        {"as printed", {{1, 1}, {3, 3}, {2, 2}, {1, 1}}, {"1", "3", "2"}},
        {"changed", {{2, 1}, {2, 3}, {3, 2}, {1, 1}}, {"better 2", "worse 2", "better 3"}},
        {"shoots", {{2, 2}, {2, 2}, {2, 2}, {3, 3}}, {"2", "2", "3", "2"}},
        {"shoots far only", {{2, 2}, {2, 2}, {2, 2}, {3, 3}, 2}, {"2", "2", "2-3", "2"}},
        {"stands still",
         {{2, 2}, {6, 6}, {0, 0}, {3, 3}, 0, true, /*isBuilding=*/true},
         {"2", "6", "3"}},
        {"never strikes", {{0, 0}, {4, 4}, {1, 1}, {1, 1}, 0, false}, {"4", "1"}},
        {"beginners",
         {{1, 1}, {3, 3}, {2, 2}, {3, 3}, 0, true, false, /*hidesReach=*/true},
         {"1", "3"}},
    };
    card->updateTitle("");
    card->updateType("");
    card->updateDescription("");
    card->hidePrice();
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        card->showPiece(row.values);
        EXPECT_EQ(textsOf(*card), row.numbers);
    }
}

TEST_F(CardSpriteTest, ShowsOfAPieceOnTheBoardWhatTheRulesKeep) {
    const struct {
        const char* piece;
        const char* effect;  // that lies on it
        Texts numbers;       // attack, health, range, movement
    } rows[] = {
        {"squire", "smoke_in_the_eyes", {"1", "3", "2"}},
        {"archer", "smoke_in_the_eyes", {"1", "2", "worse 2", "2"}},
        {"cannoneer", "smoke_in_the_eyes", {"2", "1", "worse 3", "1"}},
        {"cannoneer", "caught_in_brambles", {"2", "1", "2-4", "worse 0"}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.piece);
        const Piece piece =
            board().get<UnitFactory>().create(row.piece, row.piece, "ann", {14, 12});
        piece->addEffect(board().get<EffectsModel>().get(row.effect, "1"), 1);
        Texts texts = textsOf(*request(row.piece, nullptr, {.instance = piece}));
        texts.erase(texts.begin(), texts.begin() + 4);  // title, price, rule and kind
        EXPECT_EQ(texts, row.numbers);
    }
}

TEST_F(CardSpriteTest, TellsWhatItDoesApartFromItsJoke) {
    const std::string rule = "Digs below whoever stands in the way.";
    const std::string joke = "He calls it proofreading.";
    const auto tells = [](const CardSprite& card, const std::string& text) {
        return std::ranges::count(textsOf(card), text) == 1;
    };
    const auto card = request("mole_miner");
    EXPECT_TRUE(tells(*card, rule));
    EXPECT_TRUE(tells(*card, joke));
    board().get<DrawCard>().update(*card, "archer", nullptr, {}, "1");
    EXPECT_FALSE(tells(*card, joke));  // an archer has none
}

TEST_F(CardSpriteTest, IsLentAgainWhenNobodyHoldsIt) {
    const auto card = request("archer");
    card->addReference();
    card->addReference();
    card->setLocked(true);
    card->setRotation(3);
    card->events().listen(TAP, card->life(), [] {});
    card->removeReference();
    EXPECT_NE(request("squire"), card);
    card->dispose();  // with the screen that showed it
    card->removeReference();
    card->removeReference();  // once too often
    const auto next = request("ink_blot");
    ASSERT_EQ(next, card);
    EXPECT_NE(request("squire"), card);
    EXPECT_TRUE(next->touchable());
    EXPECT_FALSE(next->events().hasListener(TAP)) << "whoever showed it may be gone";
    EXPECT_EQ(next->rotation(), 0);
    EXPECT_FALSE(next->children().front()->filter());  // nor is it grey
    EXPECT_EQ(textsOf(*next).front(), "Ink Blot");
}

TEST_F(CardSpriteTest, ShowsTheMiddleOfItsPictureBesideACardThatLiesOnIt) {
    const auto card = request("archer");
    const auto picture = std::make_shared<platform::Image>(
        *board().get<platform::Display>().makeTexture({100, 1, platform::Bytes(400, '\xFF')}));
    card->pendingImage("figure");
    card->setPic(picture, "figure");
    const auto middle = [&](double seen) {
        return picture->texture()->region().x + seen * 100 / CardSprite::PICTURE_WIDTH / 2;
    };
    for (const double step : {70.0, 140.0, 200.0}) {
        card->setCoveredFrom(step);
        EXPECT_NEAR(middle(step - 40.5), 50, 1) << step;  // the picture begins there
    }
    card->setCoveredFrom({});
    EXPECT_EQ(picture->texture()->width(), 100);
}

TEST_F(CardSpriteTest, KeepsTheOtherPlayersTrapsFaceDown) {
    const struct {
        const char* name;
        CardOptions options;
        bool isHidden;
    } rows[] = {
        {"theirs, just played", {.owner = "ben", .fromPlay = true}, true},
        {"theirs, explained", {.owner = "ben"}, false},
        {"ours", {.owner = "ann", .fromPlay = true}, false},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        const auto card = request("hidden_keg", nullptr, row.options);
        EXPECT_EQ(textsOf(*card).empty(), row.isHidden);
        EXPECT_EQ(textsOf(*pool().copyCard(*card, row.options)).empty(), row.isHidden);
    }
}

TEST_F(CardSpriteTest, EveryCardHasSomethingToSay) {
    const auto& help = board().get<CardHelp>();
    for (const std::string& name : board().get<CardModel>().allBaseCardsByName("1")) {
        SCOPED_TRACE(name);
        const Spell* card = board().get<SpellModel>().getSpell(name, "1");
        for (const std::string& ability : card->abilityText) {
            EXPECT_FALSE(
                board().get<LocalizedCMSText>().getAndParse("card.augment." + ability, "1").empty())
                << ability;
        }
        const auto words = help.about(name, "1");
        EXPECT_FALSE(words.saying.empty());
        EXPECT_EQ(words.saying.find("#*"), std::string::npos);
        EXPECT_EQ(words.saying.find("**"), std::string::npos);
    }
}

TEST_F(CardSpriteTest, EveryCardExplainsItsWords) {
    constexpr std::pair<const char*, const char*> WORDS[] = {
        {"armor", "armor"},         {" aura", "aura"}, {"awaken", "awaken"},
        {"flies", "flying"},        {"half", "half"},  {"hidden", "hidden"},
        {"digs", "digging"},        {"trap", "trap"},  {"monster", "monster"},
        {"last will", "last_will"},
    };
    for (const std::string& name : board().get<CardModel>().allBaseCardsByName("1")) {
        std::string rule = " " + board().get<CardDescriptionStrategy>().build(name, "1");
        std::ranges::transform(rule, rule.begin(), [](unsigned char c) { return std::tolower(c); });
        const Spell* card = board().get<SpellModel>().getSpell(name, "1");
        for (const auto& [word, ability] : WORDS) {
            if (rule.find(word) == rule.npos) continue;
            EXPECT_EQ(std::ranges::count(card->abilityText, ability), 1) << name << ": " << word;
        }
    }
}

}  // namespace
}  // namespace quill
