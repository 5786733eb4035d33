#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "client/ui/Group.h"
#include "client/ui/list/IPoolable.h"
#include "platform/tween/Tweener.h"
#include "rules/state/cards/PlayerSpell.h"

namespace platform {
class Armature;
class Display;
class Image;
class Texture;
struct TouchEvent;
}  // namespace platform

namespace quill {

class BoneAssetLoader;
class LocalizationRepository;
class PlatformConstants;

/// A number on a card and what is printed there: a better one is green, a worse one red.
struct CardValue {
    std::int32_t shown = 0;
    std::int32_t printed = 0;
};

/// The numbers of the piece that a card puts on the board.
struct PieceValues {
    CardValue attack;
    CardValue health;
    CardValue movement;
    CardValue range;
    std::int32_t minRange = 0;
    bool canAct = true;
    bool isBuilding = false;
    bool hidesReach = false;  // movement and range
};

/// Where a card lies among its neighbours.
struct CardPlace {
    double x = 0;
    double y = 0;
    double rotation = 0;
    double scale = 1;
    double alpha = 1;

    bool operator==(const CardPlace&) const = default;
};

/// A whole card: cover, picture, letters and numbers. It shows what DrawCard hands it and looks
/// nothing up. All its places are in units of the card, which `containerScale` makes larger or
/// smaller; scale, turn and alpha are free for whoever moves it.
class CardSprite : public Group, public IPoolable {
public:
    /// Nobody holds the card any more.
    static constexpr platform::Event<> UNREFERENCED{"CardPool.UNREFERENCED"};
    static constexpr double WIDTH = 355;
    static constexpr double HEIGHT = 521;
    static constexpr double PICTURE_WIDTH = 278;
    static constexpr double PICTURE_HEIGHT = 159;

    void postConstruct();

    /// As a whole: its parts may be drawn anew before the finger is lifted.
    platform::DisplayObject* hitTest(platform::Point local) override;

    // Who is shown.
    std::string spellName;
    std::string version;
    std::string owner;
    std::string lootId;  // a face that is no card of the content
    HandCard playerSpell;

    using Picture = std::shared_ptr<platform::DisplayObject>;
    void updateBackground(const Picture& cover);
    void updateFrames(const Picture& foil);
    /// A large one reaches into the page, and the text leaves room for it.
    void setExpansionIcon(const Picture& clasp, bool isLarge = false);
    void updateTitle(const std::string& title, bool large = false);
    void updatePrice(CardValue cost);
    void hidePrice();
    /// What it does, and below that, in a lighter voice, a joke.
    void updateDescription(std::string text, const std::string& joke = {});
    void updateType(const std::string& type);
    /// With a piece the text is shorter and numbers stand below it; without one there are none.
    void showPiece(const std::optional<PieceValues>& values);

    /// The card waits for the picture of that name; any other is ignored.
    void pendingImage(const std::string& name);
    void setPic(const std::shared_ptr<platform::Image>& picture, const std::string& name);
    void hidePic();

    /// "x3"; nothing for 0, unless that is worth telling too.
    void updateQuantity(std::int32_t quantity, bool large = false, bool evenNone = false);
    /// The line below the card, in the colour of the rarity.
    void showRarity(const std::string& text, std::string_view rarity, bool large = false);
    /// Taller by the line below the card and the quantity under that.
    void setQuantAndRarityMode(bool tall);
    void showHelp(bool values, bool cost);
    void showCastle(std::shared_ptr<platform::Armature> castle, const std::string& title);
    /// In place of all that a card says.
    Group& loot() { return *loot_; }
    void addOverlay(const Picture& overlay) { overlays_->addChild(overlay); }

    // How the card is marked. One colour at most is seen at a time.
    void setLocked(bool locked);
    void setDark(bool dark) { mark(marks_.dark, dark); }
    void setPlayable(bool playable) { mark(marks_.playable, playable); }
    /// Another card lies on it from there on: its green line ends there, and its figure stands in
    /// what is left.
    void setCoveredFrom(std::optional<double> x);
    void setIsNew(bool isNew);
    void setUncollected(bool uncollected);
    void setInspected(bool inspected);
    /// It acts as a button: it lights up under a mouse.
    void setButtony(bool buttony) { mark(marks_.buttony, buttony); }
    void showOverlay(bool show) { overlays_->setVisible(show); }
    void hideFrame(bool hide);
    /// Of a card that lies beneath others one only sees the cover.
    void showFace(bool show) { face_->setVisible(show); }
    void fadeInFrame(double seconds);

    double containerScale() const { return content_->scaleX(); }
    void setContainerScale(double scale);
    double width() const override { return WIDTH * containerScale(); }
    double height() const override { return (HEIGHT + (tall_ ? 30 : 0)) * containerScale(); }
    void setScaleX(double scale) override;

    CardPlace place() const { return {x(), y(), rotation(), scaleX(), alpha()}; }
    void setPlace(const CardPlace& place);
    /// Stops all movements.
    void killTweens();

    void addReference() override { ++references_; }
    void removeReference() override;
    int refCount() const override { return references_; }
    /// As if nothing had ever been drawn on it.
    void reset();
    /// It is shown again, and looks as it is marked now.
    void activate();
    /// Lets the card rest, since others may hold it and show it again.
    void dispose() override;

private:
    using Label = std::shared_ptr<platform::Text>;
    struct Value {
        std::shared_ptr<Group> group;
        Label number;
    };
    struct Marks {
        bool locked = false;
        bool dark = false;
        bool playable = false;
        bool isNew = false;
        bool uncollected = false;
        bool inspected = false;
        bool buttony = false;
    };
    enum class Look { PLAIN, DARK, LOCKED, PLAYABLE, NEW, UNCOLLECTED };

    void addLetters();
    void addValues();
    void addHelp();
    Value addValue(double x, double y, std::string_view icon, double numberX, double numberY,
                   double width, double size);
    static void setValue(const Value& value, CardValue number, const std::string& text);
    void showReach(const PieceValues& values);
    void fitDescription();
    void updatePivot();
    void showFigure();
    void narrowTitle();
    void updateSpinner();
    void mark(bool& mark, bool on);
    Look look() const;
    void updateLook();
    void drawEdge();
    void hover(const platform::TouchEvent& event);

    Inject<BoneAssetLoader> bones_;
    Inject<LocalizationRepository> texts_;
    Inject<PlatformConstants> platform_;
    Inject<platform::Display> display_;
    Inject<platform::Tweener> tweener_;

    std::shared_ptr<Group> content_;
    std::shared_ptr<Group> face_;  // all that lies on the cover
    std::shared_ptr<Group> edge_;  // of a card that can be played
    std::shared_ptr<Group> cover_, picture_, foil_, clasp_;
    Label title_, price_, description_, joke_, type_, quantity_, rarity_;
    std::shared_ptr<Group> values_;
    Value attack_, health_, range_, movement_;
    std::shared_ptr<platform::DisplayObject> sword_, bow_;
    std::shared_ptr<Group> valueHelp_, costHelp_;
    std::shared_ptr<Group> loot_, overlays_;
    Label newLabel_;
    std::shared_ptr<platform::Armature> spinner_, castle_;

    std::string pendingPicture_;
    std::shared_ptr<platform::Texture> wholePicture_;
    std::optional<double> coveredFrom_;
    std::string text_;
    bool hasLargeTitle_ = false;
    bool isPiece_ = false;
    bool hasLargeClasp_ = false;
    bool tall_ = false;
    Marks marks_;
    Look look_ = Look::PLAIN;
    int references_ = 0;
    bool isResting_ = false;
    bool isMouseOver_ = false;
};

/// The card's own scale, which keeps its letters sharp.
inline constexpr platform::Property<CardSprite> CONTAINER_SCALE{
    "containerScale", [](const CardSprite& card) { return card.containerScale(); },
    [](CardSprite& card, double scale) { card.setContainerScale(scale); }};

}  // namespace quill
