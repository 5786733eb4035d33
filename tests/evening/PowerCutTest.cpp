#include <gtest/gtest.h>

#include "client/core/collection/CardsEvent.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/framework/config/Config.h"
#include "labs/school/Pupil.h"

namespace quill {
namespace {

/// Whoever builds a deck when the game ends without a word finds it as it was, also when the server
/// hadn't heard of it yet.
TEST(PowerCut, CostsNothingOfAnOpenDeck) {
    test::School school(OS_PC, 5);
    test::Pupil pupil(school, 5);
    ASSERT_TRUE(pupil.comeIn());
    ASSERT_TRUE(pupil.leave());
    const std::string id = school.get<UserDecksModel>().all().front()->id;
    const auto cards = [&] { return school.get<UserDecksModel>().getDeck(id)->getCardList(); };
    for (const bool isLineCut : {false, true}) {
        SCOPED_TRACE(isLineCut);
        school.send(CardsEvent::DECK_SELECT, {id});
        school.advance(3);
        school.get<DeckEditorModel>().swapDeckCard(cards().front());
        const auto left = cards();
        constexpr double A_MOMENT = 2.5;
        isLineCut ? school.cutLine(A_MOMENT) : school.advance(A_MOMENT);
        school.restartClient();
        ASSERT_TRUE(pupil.comeIn());
        EXPECT_EQ(cards(), left);
    }
}

}  // namespace
}  // namespace quill
