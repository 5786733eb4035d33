#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/ui/Panel.h"
#include "client/views/cards/HeldCard.h"

namespace platform {
class Display;
class FrameClip;
class Random;
}  // namespace platform

namespace wire {
struct PackOpened;
}

namespace quill {

class CardImageRepository;
class OpenedCards;
class RevealedCard;
class SoundLoader;
class SpellModel;
class TextureAtlasLoader;

/// What was in a pack: its cards jump out of a pool of ink, one a tap, and then lie side by side.
/// The place is that of the upper left corner of the screen.
class NewCardsSplash : public Panel {
public:
    /// The player has seen all of it.
    static constexpr platform::Event<> CLOSED{"NewCardsSplash.CLOSED"};

    void postConstruct();

    /// Makes what was in a pack ready, one card each frame, so that none has to wait when the ink
    /// leaps.
    void prepare(const wire::PackOpened& contents, const std::string& version, Done ready);
    /// Calls back when the first card can be tapped.
    void swipeIn(Done cardIsThere);
    /// The player has touched something else than a card.
    void onTapAnywhere();
    void fadeAway();
    /// Empty and unseen, as before the first pack.
    void reset();

    void dispose() override;

private:
    using Part = std::shared_ptr<platform::DisplayObject>;

    Part addHelper(const char* key, platform::Point place);
    void addInk();
    std::vector<std::string> entriesOf(const wire::PackOpened& contents) const;
    void makeNext(const Done& ready);

    void leapInk();
    void showCards();
    void comeOut(const Part& helper, double fromInk);

    void turnUp();
    void playSoundOf(const std::string& entry);
    void showSun(bool isUp);
    void flip();
    void layAside(const std::shared_ptr<HeldCard>& card, int index);

    void showAll();

    Inject<CardImageRepository> pictures_;
    Inject<RevealedCard> draw_;
    Inject<SoundLoader> sounds_;
    Inject<SpellModel> spells_;
    Inject<TextureAtlasLoader> sheets_;
    Inject<platform::Display> display_;
    Inject<platform::Random> random_;

    std::vector<std::string> entries_;  // as RevealedCard knows them, the first one first
    std::string version_;
    std::vector<HeldCard> stack_;  // the one on top is the last

    Part strip_;
    std::shared_ptr<Group> helpers_;  // a hare and a snail
    Part left_;
    Part right_;
    std::shared_ptr<platform::FrameClip> leap_;
    Part ink_;
    Part sun_;
    std::shared_ptr<Group> cardsGroup_;
    std::shared_ptr<OpenedCards> all_;
    platform::Lifetime opening_;  // ends with the pack
    platform::Lifetime top_;      // the card on top listens in its name
};

}  // namespace quill
