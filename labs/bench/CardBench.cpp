// Keeps pictures of cards and of the hand as players see them, or measures what a frame costs while
// cards are dragged about and while a full collection is leafed through.

#include <epoxy/gl.h>
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <vector>

#include "client/controller/WindowController.h"
#include "client/core/cards/CardModel.h"
#include "client/core/collection/CardsEvent.h"
#include "client/core/collection/FullCollectionScreenModel.h"
#include "client/core/collection/UserCardsModel.h"
#include "client/core/controls/HudCardEvent.h"
#include "client/core/decks/DeckAutoBuilder.h"
#include "client/core/decks/DeckEditorModel.h"
#include "client/core/decks/UserDecksModel.h"
#include "client/core/session/MainDataLoader.h"
#include "client/core/store/RedeemPromoCode.h"
#include "client/framework/assets/TextureAtlasLoader.h"
#include "client/views/cards/CardPool.h"
#include "client/views/cards/CardSprite.h"
#include "client/views/cards/DrawCard.h"
#include "client/views/cards/HeldCard.h"
#include "client/views/collection/FilteredCards.h"
#include "platform/data/Seconds.h"
#include "rules/play/show/CardFeedback.h"
#include "rules/state/actions/ActionEvent.h"
#include "rules/state/actions/SpellAction.h"
#include "tests/support/Hand.h"
#include "tests/support/Player.h"

namespace {

using Clock = std::chrono::steady_clock;

// Renders before the screenshot is taken, so the picture shows the board as the last advance left
// it. The stream is binary because PNG bytes must reach the disk unaltered. An existing file of
// that name is overwritten, but a stream makes no folders, so the folder has to be there before
// the first call.
void keep(test::Board& board, const std::filesystem::path& file) {
    board.display.render();
    std::ofstream(file, std::ios::binary) << platform::encodePng(board.display.screenshot());
}

// A board whose main view serves as a plain canvas: clear() lays down a coloured ground, and
// card() puts cards from the pool on top of it.
class Show : public test::Board {
public:
    using test::Board::Board;

    // Takes the card from the pool by name and version, as the game does, and hands it back so
    // that the caller can still change its state before the next picture.
    std::shared_ptr<quill::CardSprite> card(const std::string& name, double x, double y,
                                            double scale) {
        const auto card = get<quill::CardPool>().request(name, nullptr, {}, "1");
        card->addReference();
        card->setContainerScale(scale);
        card->moveTo(x, y);
        screen().addChild(card);
        return card;
    }
    quill::MainView& screen() { return get<quill::MainView>(); }
    // Has to run before the cards of a picture are placed: it removes whatever is there, and the
    // ground goes in first so that it lies beneath everything added later. Its 4000 units a side
    // are more than the larger board used here, 1880 by 1450.
    void clear(std::uint32_t ground) {
        screen().removeChildren();
        screen().addChild(std::make_shared<platform::Quad>(4000, 4000, ground));
    }
};

// Keeps two pictures of the same ten cards: one at full scale, and one at the scale 0.668, where
// some of the cards are also put into special states.
void takePictures(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    Show show(1880, 1100);
    show.clear(0x2E4057);
    // The atlas is asked for before any card is placed, and the board gets two seconds to work on
    // that.
    show.get<quill::TextureAtlasLoader>().preload("ui-everywhere");
    show.advance(2);
    const char* names[] = {"squire",      "deckhand", "archer",  "banner_hare",    "captain_honk",
                           "guard_tower", "ink_blot", "wet_ink", "__shiny_lancer", "__trap_card"};
    int place = 0;
    for (const char* name : names) {
        // Five cards a row, 375 apart, with rows 470 apart. Place 7 is column 2 of row 1, so x =
        // 190 + 2 * 375 = 940 and y = 240 + 470 = 710.
        show.card(name, 190 + place % 5 * 375, 240 + place / 5 * 470, 1);
        ++place;
    }
    show.advance(2);
    keep(show, folder / "large.png");
    show.clear(0x2E4057);
    place = 0;
    for (const char* name : names) {
        // Seven of the smaller cards fit in a row. Place 8 is column 1 of row 1, so x = 140 + 262
        // = 402 and y = 180 + 320 = 500.
        const auto card = show.card(name, 140 + place % 7 * 262, 180 + place / 7 * 320, 0.668);
        // The states go by place in the list of names, so a change in the order of names moves
        // them to other cards. Places 0 and 6 to 9 stay plain for comparison.
        if (place == 1) card->setPlayable(true);
        if (place == 2) card->setLocked(true);
        if (place == 3) card->setDark(true);
        if (place == 4) card->setIsNew(true);
        // The comma keeps both calls under the one condition, so this card shows two states at
        // once.
        if (place == 5) card->setButtony(true), card->setUncollected(true);
        ++place;
    }
    show.advance(2);
    keep(show, folder / "small.png");
}

/// Every card that the content has, fifteen a page.
void takeAllCards(const std::filesystem::path& folder) {
    constexpr int A_ROW = 5, A_PAGE = 15;
    std::filesystem::create_directories(folder);
    Show show(1880, 1450);
    show.get<quill::TextureAtlasLoader>().preload("ui-everywhere");
    const json::object content = test::gameContent();
    int place = 0;
    // Runs after place has been counted up, so rounding up gives the number of the page just
    // filled: 15 cards give (15 + 14) / 15 = 1 and cards01.png, while 32 cards give 46 / 15 = 3
    // and cards03.png.
    const auto turnPage = [&] {
        show.advance(2);
        keep(show, folder / fmt::format("cards{:02}.png", (place + A_PAGE - 1) / A_PAGE));
    };
    for (const json::value& card : content.at("Spell").as_array()) {
        // Entries without a category get no picture and take no place, so they leave no gap on the
        // page.
        if (!card.as_object().contains("category")) continue;
        // A new page starts with its first card and not when the old one is kept, so no empty page
        // is begun after the last card.
        if (place % A_PAGE == 0) show.clear(0x2E4057);
        // The row starts again on each page. Place 22 is column 22 % 5 = 2 and row 22 / 5 % 3 = 1,
        // which gives the point 940, 710.
        show.card(std::string(card.at("name").as_string()), 190 + place % A_ROW * 375,
                  240 + place / A_ROW % (A_PAGE / A_ROW) * 470, 1);
        if (++place % A_PAGE == 0) turnPage();
    }
    // Keeps a last page that is only partly filled. When the cards fill their pages exactly, the
    // loop has already kept the last one.
    if (place % A_PAGE) turnPage();
}

// Leads a single hand through drawing, touching, dragging and dropping. Each picture builds on the
// state that the steps before it left, so steps can't be reordered or dropped without changing the
// later pictures.
void takeHandPictures(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    test::HandOnBoard show;
    keep(show, folder / "hand.png");
    show.draw("ink_blot");
    int moment = 0;
    // The times add up: the four pictures show the draw after 0.3, 0.7, 1.6 and 2.4 seconds.
    for (const double seconds : {0.3, 0.4, 0.9, 0.8}) {
        show.advance(seconds);
        keep(show, folder / fmt::format("draw{}.png", ++moment));
    }
    show.draw("wet_ink");
    show.draw("captain_honk");
    show.advance(3);
    keep(show, folder / "six.png");
    // The pointer stays down from here to the release below. The same press is seen after 0.05
    // seconds as a touch and after 0.55 seconds as an inspection.
    show.press({560, 600});
    show.advance(0.05);
    keep(show, folder / "touch.png");
    show.advance(0.5);
    keep(show, folder / "inspect.png");
    // Moves the pointer in steps of a twentieth of the way, with a frame after each, so that the
    // card is dragged along and doesn't jump.
    for (double part = 0; part < 1; part += 0.05) {
        show.moveTo({560 - 280 * part, 600 - 300 * part});
        show.frame();
    }
    show.advance(0.2);
    keep(show, folder / "drag.png");
    // This is the point that part 0.95 of the drag gives: 560 - 266 = 294 and 600 - 285 = 315. The
    // card is thus let go on its path and not pulled elsewhere by the release.
    show.release({294, 315});
    for (const double seconds : {0.1, 0.3, 1.5}) {
        show.advance(seconds);
        // The counter runs on from the four draw pictures, so these files are dropped5.png to
        // dropped7.png.
        keep(show, folder / fmt::format("dropped{}.png", ++moment));
    }
}

/// What is seen of cards that come from the server: one's own, and the opponent's.
void takePlayedPictures(const std::filesystem::path& folder) {
    test::HandOnBoard show;
    auto& bus = show.get<quill::FastEventBus>();
    // Needs a card in Ann's hand. The same card goes into the event and into the action, so both
    // speak of one card.
    const quill::HandCard own = show.match().getSpells("ann")[0];
    const auto cast = std::make_shared<quill::SpellAction>("ann", own->name, "13,11", own);
    bus.send(quill::HudCardEvent::REPLAY_PLAYBACK_CARD, own);
    show.advance(0.5);
    keep(show, folder / "own1.png");
    // The feedback is called directly and no ActionEvent::DO is sent, so the pictures show the
    // slide alone.
    show.get<quill::CardFeedback>().slideToBattlefield(cast, {});
    show.advance(0.2);
    keep(show, folder / "own2.png");
    show.advance(1);
    // Unlike Ann's action, this one carries only the name of the card and no card from a hand.
    const auto theirs = std::make_shared<quill::SpellAction>("ben", "captain_honk", "18,11");
    bus.send(quill::ActionEvent::SHOW_CARD, quill::Action(theirs));
    show.advance(0.15);
    keep(show, folder / "theirs1.png");
    show.advance(0.5);
    keep(show, folder / "theirs2.png");
    // Takes the same action that SHOW_CARD announced, so that the card now on show is the one
    // swiped away.
    show.get<quill::CardFeedback>().swipeAway(theirs, [] {});
    show.advance(1);
    keep(show, folder / "theirs3.png");
}

void takeStartingPictures(const std::filesystem::path& folder) {
    // Both objects are changed before the board is built, because the board takes them in its
    // constructor.
    json::object record = test::matchRecord(), state = test::matchState();
    record["gameState"] = "mulligan";
    state["startingPicks"] = test::readObject(
        R"({"ann": ["archer", "captain_honk", "lancer", "ink_blot"], "ben": ["magpie"]})");
    test::HandOnBoard show(record, state);
    show.get<quill::ViewController>().findView<quill::GameView>()->showStartingHand();
    show.advance(1);
    keep(show, folder / "deal.png");
    show.advance(1);
    // A press and a release at one point, with no time between them, make a tap. It comes two
    // seconds after the deal began, and a second after the picture of it.
    show.press({430, 300});
    show.release({430, 300});
    show.advance(0.5);
    keep(show, folder / "choose.png");
}

/// How long it takes to draw another card, as lists do while they scroll.
double timeOfCard(test::Board& board) {
    // The names are gathered before the clock starts, so only the cards themselves are timed.
    const auto names = board.get<quill::CardModel>().allBaseCardsByName("1");
    const double begin = 1000 * platform::workedSeconds();
    for (const std::string& name : names) {
        // The holder goes at the end of each turn, so letting go of the card is timed too, and the
        // loop never holds two cards at once.
        const quill::HeldCard card(board.get<quill::CardPool>().request(name, nullptr, {}, "1"));
    }
    return (1000 * platform::workedSeconds() - begin) / double(names.size());
}

/// What frames cost in which something moves on the screen.
class Stopwatch {
public:
    // Takes two measures of one frame: the time that passes on the clock, including the wait for
    // the graphics, and the work that workedSeconds counts. Every clock time is kept for tell(),
    // but of the work only the longest.
    template <class Frame>
    void frame(platform::Display& display, Frame frame) {
        const auto begin = Clock::now();
        const double worked = 1000 * platform::workedSeconds();
        frame();
        // Waits until the graphics commands are done, so that their cost falls into this frame and
        // not the next. When render reports that nothing was drawn, there is nothing to wait for.
        if (display.render()) glFinish();
        longest_ = std::max(longest_, 1000 * platform::workedSeconds() - worked);
        times_.push_back(std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
    }
    // Needs at least one measured frame, since it divides by their number and reads the last one.
    std::string tell() {
        // The median, the p99 and the worst time are read by position, so the times must be in
        // order. Of 600 frames these are the places 300, 594 and 599.
        std::ranges::sort(times_);
        return fmt::format(
            "mean_ms={:.2f} median_ms={:.2f} p99_ms={:.2f} worst_ms={:.2f} longest_work_ms={:.2f}",
            std::accumulate(times_.begin(), times_.end(), 0.0) / double(times_.size()),
            times_[times_.size() / 2], times_[times_.size() * 99 / 100], times_.back(), longest_);
    }

private:
    std::vector<double> times_;
    double longest_ = 0;
};

/// Has the server give the player three copies of every card and its shiny twin.
template <class Player>
void ownAll(Player& player) {
    constexpr int COPIES = 3;
    json::array reward;
    const std::string version = player.template get<quill::UserCardsModel>().version();
    for (const std::string& name : player.template get<quill::CardModel>().allByName(version)) {
        // An entry stands for one copy, so three copies are three equal entries.
        for (int i = 0; i < COPIES; ++i) reward.emplace_back("cards," + name);
    }
    // The stream is a temporary that closes at the end of this statement, so the file is complete
    // before the code is redeemed below.
    std::ofstream(player.folder.path / "codes.json")
        << platform::writeJson(json::array{{{"code", "ALL"}, {"reward", reward}}});
    player.template get<quill::RedeemPromoCode>().execute("ALL", [](bool) {});
    player.advance(3);
    // Closes the windows that may have opened over the reward, so that they don't lie over the
    // screens measured later.
    player.template get<quill::WindowController>().hideAll();
    player.advance(1);
}

/// The median of some runs.
template <class Function>
double timeOf(Function function) {
    // Twenty-one runs leave ten on either side of the middle one, times[10], so a slow first run
    // or a single disturbance doesn't sway the result.
    std::vector<double> times;
    for (int i = 0; i < 21; ++i) {
        const double begin = 1000 * platform::workedSeconds();
        function();
        times.push_back(1000 * platform::workedSeconds() - begin);
    }
    std::ranges::sort(times);
    return times[times.size() / 2];
}

/// How long a player who owns everything waits for what nobody sees.
template <class Player>
void measureModels(Player& player) {
    auto& session = player.template get<quill::MainDataLoader>();
    // Each run resets the loader first, so that the data is loaded afresh. No frames run
    // meanwhile, so the loop drives the network and the tweener itself, a millisecond at a time,
    // until success is reported.
    const double start = timeOf([&] {
        bool isLoaded = false;
        session.reset();
        session.execute([&](bool success) { isLoaded = success; });
        while (!isLoaded) {
            player.network.poll();
            player.tweener.advance(1e-3);
        }
    });

    auto& chosen = player.template get<quill::FullCollectionScreenModel>();
    auto& cards = player.template get<quill::FilteredCards>();
    const std::string version = player.template get<quill::UserCardsModel>().version();
    chosen.setFactionFilter("");
    const double list = timeOf([&] { cards.list("", version); });
    const double search = timeOf([&] { cards.list("castle", version); });

    auto& editor = player.template get<quill::DeckEditorModel>();
    editor.cmsVersion = version;
    const auto decks = player.template get<quill::UserDecksModel>().all();
    // getNextCard is told of no deck, so one is selected through the event before the timing
    // starts, and two seconds pass for those who listen. The player needs at least one deck.
    player.template get<quill::FastEventBus>().send(quill::CardsEvent::DECK_SELECT,
                                                    {decks.front()->id});
    player.advance(2);
    const double deck = timeOf([&] {
        auto& filled = decks.front()->getCardList();
        // Each run begins with an empty deck. The list is a reference, so each card added is
        // already in the deck when the next one is chosen.
        filled.clear();
        // The blank only lets the loop begin; the body replaces it before anything is added.
        for (std::string card = " "; !card.empty(); filled.push_back(card)) {
            card = player.template get<quill::DeckAutoBuilder>().getNextCard();
        }
    });
    std::printf("models: start_data_ms=%.2f list_ms=%.2f search_ms=%.2f deck_ms=%.2f\n", start,
                list, search, deck);
}

/// Leafs through every card and its shiny twin.
void measureCollection() {
    constexpr int FRAMES = 600, DRAG = 30;
    test::PlayerOn<platform::OffscreenApplication> player;
    // The cards have to be owned before the models are measured and the collection is opened, as
    // both are meant to carry the full load.
    ownAll(player);
    measureModels(player);
    player.go(quill::States::START_SCREEN);
    player.get<quill::FullCollectionScreenModel>().setFactionFilter("");
    player.go(quill::States::MY_CARDS);
    player.advance(5);
    // One picture is drawn before the watch starts, so that what only the first drawing costs
    // stays out of the numbers.
    player.display.render();
    Stopwatch watch;
    const auto point = [&](const auto& event, double x, bool pressed) {
        player.stage.send(event, {x, 300, pressed});
    };
    for (int i = 0; i < FRAMES; ++i) {
        const int step = i % (2 * DRAG);  // a finger draws the row along, then it coasts
        if (step == 0) point(platform::StageEvent::POINTER_DOWN, 1100, true);
        // The finger goes 35 to the left each frame: 1100 at step 0, 750 at step 10 and 85 at step
        // 29. The release at 50 is where step 30 would be, so the pull keeps its speed to the end.
        if (step < DRAG) point(platform::StageEvent::POINTER_MOVED, 1100 - 35 * step, true);
        if (step == DRAG) point(platform::StageEvent::POINTER_UP, 50, false);
        // The pointer events are sent before the watch starts, so their handlers are not counted,
        // only the frame that follows.
        watch.frame(player.display, [&] { player.frame(); });
    }
    std::printf("collection: cards=%zu %s\n", player.get<quill::UserCardsModel>().all().size(),
                watch.tell().c_str());
}

void measure() {
    test::HandOnBoard show;
    for (const char* name :
         {"ink_blot", "wet_ink", "captain_honk", "lancer", "page_turn", "priest"})
        show.draw(name);
    show.advance(3);
    show.display.render();
    Stopwatch watch;
    for (int i = 0; i < 600; ++i) {
        // The pointer swings between 268 and 868 across and between 200 and 600 down. The factor
        // 1.7 keeps the two swings out of step, so the path isn't a simple ring.
        const double angle = i * 0.05;
        const double x = 568 + 300 * std::sin(angle), y = 400 + 200 * std::cos(angle * 1.7);
        // Every hundred frames another place in the hand is pressed: x is 300 at frame 0, 400 at
        // frame 100 and 800 at frame 500. The pointer is released again in the last frame of each
        // hundred.
        if (i % 100 == 0) show.press({300.0 + i % 600, 610});
        show.moveTo({x, y});
        if (i % 100 == 99) show.release({x, 100});
        watch.frame(show.display, [&] { show.frame(); });
    }
    // Read before timeOfCard asks for more cards, so the counts belong to the hand.
    const auto statistics = show.display.statistics();
    // The text from tell() lives until the whole call ends, so the pointer into it stays valid
    // while printf reads it.
    std::printf("hand: draw_calls=%d quads=%d %s card_ms=%.3f\n", statistics.drawCalls,
                statistics.quads, watch.tell().c_str(), timeOfCard(show));
}

}  // namespace

// A wish counts only with exactly one folder after it. With any other arguments the name stays
// empty, arguments[2] is not touched, and the program measures.
int main(int count, char** arguments) {
    const std::string wish = count == 3 ? arguments[1] : "";
    if (wish == "--pictures") {
        takePictures(arguments[2]);
    } else if (wish == "--all") {
        takeAllCards(arguments[2]);
    } else if (wish == "--hand") {
        // Has to come first: it creates the folder, and the next two only write into it.
        takeHandPictures(arguments[2]);
        takePlayedPictures(arguments[2]);
        takeStartingPictures(arguments[2]);
    } else {
        measure();
        measureCollection();
    }
}
