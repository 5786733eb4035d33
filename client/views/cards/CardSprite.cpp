#include "client/views/cards/CardSprite.h"

#include <algorithm>
#include <cmath>

#include "client/framework/assets/BoneAssetLoader.h"
#include "client/framework/assets/FontStrategy.h"
#include "client/framework/config/PlatformConstants.h"
#include "client/framework/input/TapEvents.h"
#include "client/framework/localization/LocalizationRepository.h"
#include "client/ui/Brightness.h"
#include "platform/display/AnimationClock.h"
#include "platform/display/Display.h"
#include "platform/display/Filter.h"
#include "platform/display/Image.h"
#include "platform/display/Texture.h"
#include "platform/display/Touch.h"
#include "platform/skeleton/Armature.h"
#include "platform/tween/NextFrame.h"

namespace quill {

INJECTABLE(CardSprite)

namespace {

using platform::TextAlign;

constexpr double LEFT = 41.5;     // where the cover begins
constexpr double MIDDLE = 221.5;  // of the cover
constexpr double PICTURE_X = 82;
constexpr double TITLE_X = 102;
constexpr double SMALLEST = 10;        // letters
constexpr double KIND_WIDTH = 268;     // on the plate
constexpr double NEW_Y = 24;           // above the name
constexpr double RANGE_X = 10.5;       // the middle of a number on its icon
constexpr double LONG_RANGE_X = 20.5;  // of two numbers
constexpr const char* SPINNER = "loader-circle";

constexpr std::uint32_t BETTER = 0x00FF00;
constexpr std::uint32_t WORSE = 0xFF0000;

constexpr struct {
    std::string_view rarity;
    std::uint32_t color;
} RARITIES[] = {
    {"starter", 0xE9D8C6}, {"common", 0xD7C7B5},  {"rare", 0x43E7FF},      {"tournament", 0x43E7FF},
    {"fabled", 0xFF61EF},  {"special", 0xFF61EF}, {"legendary", 0xFFD943},
};

struct Shade {
    double contrast = 0;
    double saturation = 0;
    double brightness = 0;
};
/// In the order of CardSprite::Look.
constexpr Shade SHADES[] = {{}, {0, -0.5, -0.3}, {0, -1, -0.15},
                            {}, {0.1, -0.5, 0},  {0.25, -0.9, 0}};

std::shared_ptr<platform::Filter> filterOf(const Shade& shade) {
    if (shade.saturation == 0) return nullptr;
    const auto filter = std::make_shared<platform::ColorFilter>();
    if (shade.contrast != 0) filter->adjustContrast(shade.contrast);
    filter->adjustSaturation(shade.saturation);
    if (shade.brightness != 0) filter->adjustBrightness(shade.brightness);
    return filter;
}

std::uint32_t colorOf(std::int32_t better, std::int32_t worse) {
    if (better == worse) return Letters::WHITE;
    return better > worse ? BETTER : WORSE;
}

void replace(Group& group, const CardSprite::Picture& picture) {
    group.removeChildren(true);
    if (picture) group.addChild(picture);
}

std::string withoutBreaks(std::string text) {
    constexpr std::string_view BREAK = "<br>";
    for (std::size_t at = 0; (at = text.find(BREAK, at)) != text.npos; ++at) {
        text.replace(at, BREAK.size(), "\n");
    }
    if (text.ends_with('\n')) text.pop_back();
    return text;
}

}  // namespace

void CardSprite::postConstruct() {
    content_ = addGroup();
    edge_ = content_->addGroup();
    cover_ = content_->addGroup(LEFT, 45);
    face_ = content_->addGroup();
    picture_ = face_->addGroup(PICTURE_X, 108);
    foil_ = face_->addGroup(42, 45);
    clasp_ = face_->addGroup(MIDDLE - 0.5, 272);
    addLetters();
    addValues();
    addHelp();
    loot_ = face_->addGroup();
    overlays_ = addGroup();
    newLabel_ = addLabel(texts_->getText("newCard"), 0, 0, {.size = 40});
    events().listen(platform::TOUCH, life(), this, &CardSprite::hover);
    reset();
}

void CardSprite::addLetters() {
    title_ = face_->addText("", TITLE_X, 66, {.size = 30, .align = TextAlign::LEFT});
    title_->setWordWrap(false);
    price_ = face_->addText("", 33, 58, {.size = 30, .width = 66});
    description_ = face_->addText("", 82, 284, {.color = Letters::BROWN, .width = 274});
    joke_ = face_->addText("", 82, 284,
                           {.color = Letters::PALE, .width = 274, .font = FontStrategy::JOKES});
    type_ = face_->addText("", 0, 442, {.size = 27, .width = 443, .widest = KIND_WIDTH});
    quantity_ = face_->addText("", 150, 482, {.size = 36, .width = 143});
    rarity_ = face_->addText("", 60, 486, {.size = 25, .width = 323});
}

void CardSprite::addValues() {
    values_ = face_->addGroup();
    attack_ = addValue(105, 395, "cards_attackIcon", -15, -1, 64, 38);
    sword_ = attack_.group->children().front();
    bow_ = attack_.group->addImage("cards_bowIcon");
    attack_.group->setIndex(*bow_, 0);
    health_ = addValue(287, 397, "cards_hpIcon", -14, -4, 66, 38);
    range_ = addValue(170, 404, "cards_rangeIcon", 0, 0, 2 * RANGE_X, 26);
    movement_ = addValue(231, 400, "cards_moveIcon", 6, 4, 15, 26);
}

CardSprite::Value CardSprite::addValue(double x, double y, std::string_view icon, double numberX,
                                       double numberY, double width, double size) {
    const auto group = values_->addGroup(x, y);
    group->addImage(icon);
    const auto number = group->addText("", numberX + width / 2, numberY, {.size = size});
    number->setWordWrap(false);
    return {group, number};
}

void CardSprite::addHelp() {
    const auto add = [this](Group& group, const char* value, double x, double y, double size) {
        group.addText(texts_->getText("card.tutorialLabel." + std::string(value)), x, y,
                      {.size = size, .color = Letters::HELP, .font = FontStrategy::MAIN});
    };
    valueHelp_ = face_->addGroup();
    add(*valueHelp_, "attack", 90, 370, 20);
    add(*valueHelp_, "health", 273, 370, 20);
    add(*valueHelp_, "movement", 190, 370, 20);
    costHelp_ = face_->addGroup();
    add(*costHelp_, "cost", 40, 25, 22);
}

platform::DisplayObject* CardSprite::hitTest(platform::Point local) {
    return Group::hitTest(local) ? this : nullptr;
}

// --- Content

void CardSprite::updateBackground(const Picture& cover) { replace(*cover_, cover); }
void CardSprite::updateFrames(const Picture& foil) { replace(*foil_, foil); }

void CardSprite::setExpansionIcon(const Picture& clasp, bool isLarge) {
    replace(*clasp_, clasp ? centre(clasp) : nullptr);
    if (std::exchange(hasLargeClasp_, clasp && isLarge) != hasLargeClasp_) fitDescription();
}

void CardSprite::updateTitle(const std::string& title, bool large) {
    constexpr double LARGE = 38, NORMAL = 30;
    constexpr double WIDEST = 268;
    constexpr double LARGE_WIDEST = 272;  // up to the golden frame
    constexpr double MIDDLE_Y = 78, PRICE_Y = 73;
    if (title == title_->text() && large == hasLargeTitle_) return;
    hasLargeTitle_ = large;
    title_->setText(title);
    title_->setSize(large ? LARGE : NORMAL);
    title_->setWidest(large ? LARGE_WIDEST : WIDEST);
    narrowTitle();
    title_->setY(MIDDLE_Y - title_->shownSize() / 2);
    price_->setSize(large ? LARGE : NORMAL);
    price_->setY(PRICE_Y - price_->shownSize() / 2);
}

void CardSprite::updatePrice(CardValue cost) {
    price_->setText(std::to_string(cost.shown));
    price_->setColor(colorOf(cost.printed, cost.shown));
}

void CardSprite::hidePrice() { price_->setText(""); }

void CardSprite::updateType(const std::string& type) { type_->setText(type); }

void CardSprite::updateDescription(std::string text, const std::string& joke) {
    if (text == text_ && joke == joke_->text()) return;
    text_ = std::move(text);
    joke_->setText(joke);
    description_->setText(withoutBreaks(text_));
    fitDescription();
}

void CardSprite::fitDescription() {
    constexpr double LARGEST = 27;
    constexpr double JOKE_SIZE = 0.9;  // of the rules'
    constexpr double CLASP_END = 292;
    // Above the numbers, or the page's lower edge.
    const double bottom = isPiece_ ? 393 : 435;
    const double top = hasLargeClasp_ ? CLASP_END : isPiece_ ? 282 : 286;
    const double room = bottom - top;
    const auto heightOf = [](platform::Text& text, double size) {
        text.setSize(size);
        return text.text().empty() ? 0 : text.measure().height;
    };
    double rules = 0, joke = 0;
    for (double size = LARGEST; size >= SMALLEST; --size) {
        rules = heightOf(*description_, size);
        joke = heightOf(*joke_, size * JOKE_SIZE);
        if (rules + joke <= room) break;
    }
    description_->setY(top + (room - rules - joke) / 2);
    joke_->setY(description_->y() + rules);
}

void CardSprite::showPiece(const std::optional<PieceValues>& values) {
    values_->setVisible(values.has_value());
    if (values.has_value() != isPiece_) {
        isPiece_ = values.has_value();
        fitDescription();
    }
    if (!values) return;
    const auto& [shown, printed] = values->attack;
    const bool isHarmless = shown == 0 && printed == 0 && !values->canAct;
    setValue(attack_, values->attack, isHarmless ? "" : std::to_string(shown));
    setValue(health_, values->health, std::to_string(values->health.shown));
    constexpr std::int32_t FARTHEST_BLOW = 2;
    bow_->setVisible(values->range.printed > FARTHEST_BLOW);
    sword_->setVisible(!bow_->visible());
    showReach(*values);
}

void CardSprite::showReach(const PieceValues& values) {
    const auto [range, printed] = values.range;
    const bool isAtHand = range == printed && (range == 0 || range == 1);
    const bool showsRange = values.minRange > 1 || !isAtHand;
    const std::string from = values.minRange > 1 ? std::to_string(values.minRange) + "-" : "";
    setValue(range_, values.range, from + std::to_string(range));
    range_.group->setVisible(showsRange && !values.hidesReach);
    range_.number->setX(from.empty() ? RANGE_X : LONG_RANGE_X);
    setValue(movement_, values.movement, std::to_string(values.movement.shown));
    movement_.group->setVisible(!values.isBuilding && !values.hidesReach);
    movement_.group->setX(showsRange ? 231 : 203);
}

void CardSprite::setValue(const Value& value, CardValue number, const std::string& text) {
    value.number->setText(text);
    value.number->setColor(colorOf(number.shown, number.printed));
    value.number->setPivotX(value.number->measure().width / 2);
}

void CardSprite::pendingImage(const std::string& name) {
    pendingPicture_ = name;
    wholePicture_ = nullptr;
    picture_->removeChildren(true);
    // What is there already comes at once, and then no wheel is seen.
    if (!name.empty())
        tweener_->after(platform::NEXT_FRAME, life(), this, &CardSprite::updateSpinner);
}

void CardSprite::setPic(const std::shared_ptr<platform::Image>& picture, const std::string& name) {
    if (isResting_ || name != pendingPicture_) return;
    replace(*picture_, picture);
    wholePicture_ = picture->texture();
    showFigure();
    updateSpinner();
}

void CardSprite::hidePic() {
    pendingImage("");
    updateSpinner();
}

void CardSprite::updateSpinner() {
    const bool isWaiting = !isResting_ && !pendingPicture_.empty() && picture_->count() == 0;
    if (isWaiting == bool(spinner_)) return;
    if (!isWaiting) {
        display_->animations().remove(*spinner_);
        return std::exchange(spinner_, nullptr)->dispose();
    }
    spinner_ = bones_->createAnimation(SPINNER);
    if (!spinner_) return;
    face_->add(spinner_->display(), 220, 180);
    spinner_->play();
    display_->animations().add(spinner_);
}

void CardSprite::updateQuantity(std::int32_t quantity, bool large, bool evenNone) {
    quantity_->setVisible(quantity > 0 || evenNone);
    if (!quantity_->visible()) return;
    quantity_->setText("x" + std::to_string(quantity));
    quantity_->setSize(large ? 50 : tall_ ? 28 : 36);
    quantity_->setY(tall_ && !large ? 512 : 482);
}

void CardSprite::showRarity(const std::string& text, std::string_view rarity, bool large) {
    std::uint32_t color = Letters::WHITE;
    for (const auto& row : RARITIES) {
        if (row.rarity == rarity) color = row.color;
    }
    rarity_->setText(text);
    rarity_->setColor(color);
    rarity_->setSize(large ? 52 : 25);
    rarity_->setVisible(true);
}

void CardSprite::setQuantAndRarityMode(bool tall) {
    tall_ = tall;
    updatePivot();
}

void CardSprite::showCastle(std::shared_ptr<platform::Armature> castle, const std::string& title) {
    if (!castle) return;
    castle_ = std::move(castle);
    loot_->add(castle_->display(), 220, 285)->setScale(1.68);
    display_->animations().add(castle_);
    castle_->play();
    loot_->addText(title, 18, 372, {.size = 27, .width = 400});
}

void CardSprite::showHelp(bool values, bool cost) {
    valueHelp_->setVisible(values);
    costHelp_->setVisible(cost);
}

// --- Looks

void CardSprite::mark(bool& mark, bool on) {
    mark = on;
    updateLook();
}

void CardSprite::setLocked(bool locked) {
    setTouchable(!locked);
    mark(marks_.locked, locked);
}

void CardSprite::setIsNew(bool isNew) {
    newLabel_->setVisible(isNew);
    mark(marks_.isNew, isNew);
}

void CardSprite::setUncollected(bool uncollected) { mark(marks_.uncollected, uncollected); }
void CardSprite::setInspected(bool inspected) { mark(marks_.inspected, inspected); }

/// The first that applies. A card that is being enlarged is seen as it is.
CardSprite::Look CardSprite::look() const {
    constexpr double NEARLY = 0.02;
    if (std::abs(scaleX() - 1) > NEARLY) return Look::PLAIN;
    if (marks_.dark) return Look::DARK;
    if (marks_.locked) return Look::LOCKED;
    if (marks_.playable) return Look::PLAYABLE;
    if (marks_.isNew) return Look::NEW;
    const bool isMissing = marks_.uncollected && !marks_.inspected;
    return marks_.buttony && isMissing ? Look::UNCOLLECTED : Look::PLAIN;
}

void CardSprite::updateLook() {
    if (isResting_) return;
    content_->setAlpha(marks_.uncollected && !marks_.inspected ? 0.72 : 1);
    const Look wanted = look();
    if (wanted == look_) return;
    look_ = wanted;
    drawEdge();
    content_->setFilter(filterOf(SHADES[int(look_)]));
}

/// The picture itself is cut, since a clip doesn't turn with the card.
void CardSprite::drawEdge() {
    constexpr double X = 35, Y = 38;
    constexpr double COIN = 12;  // of the next card: there it meets the line
    edge_->removeChildren(true);
    if (look_ != Look::PLAYABLE) return;
    const auto line = edge_->addImage("card_edge", X, Y);
    if (!coveredFrom_) return;
    const platform::Texture& whole = *line->texture();
    platform::Rectangle region = whole.region(), frame = whole.frame();
    const double end = (LEFT + *coveredFrom_ + COIN - X) / line->scaleX();
    region = {0, 0, std::clamp(end - frame.x, 0.0, region.width), region.height};
    frame.width = frame.x + region.width;
    line->setTexture(whole.part(region, frame));
}

void CardSprite::setCoveredFrom(std::optional<double> x) {
    if (x == coveredFrom_) return;
    coveredFrom_ = x;
    showFigure();
    narrowTitle();
    drawEdge();
}

/// Players know a card by its figure, and that stands in the middle of the picture.
void CardSprite::showFigure() {
    if (!wholePicture_ || picture_->count() == 0) return;
    auto& shown = static_cast<platform::Image&>(*picture_->children().front());
    if (!coveredFrom_) return shown.setTexture(wholePicture_);
    const double seen = std::clamp(LEFT + *coveredFrom_ - PICTURE_X, 0.0, PICTURE_WIDTH);
    const double width = wholePicture_->width();
    const double aside = (PICTURE_WIDTH - seen) / 2 * width / PICTURE_WIDTH;
    shown.setTexture(wholePicture_->part({aside, 0, width - aside, wholePicture_->height()}));
}

/// So more of the name is seen, or all of a short one.
void CardSprite::narrowTitle() {
    constexpr double NARROWEST = 0.75;
    const double room = coveredFrom_ ? LEFT + *coveredFrom_ - TITLE_X : WIDTH;
    title_->setScaleX(std::clamp(room / std::max(1.0, title_->measure().width), NARROWEST, 1.0));
}

void CardSprite::hover(const platform::TouchEvent& event) {
    constexpr double HIGHLIGHT = 0.1;
    const bool isOver = marks_.buttony && platform_->isPC() && event.on(*this);
    if (isOver == isMouseOver_) return;
    isMouseOver_ = isOver;
    setBrightness(*this, isOver ? HIGHLIGHT : 0);
}

void CardSprite::hideFrame(bool hide) {
    foil_->setVisible(!hide);
    rarity_->setVisible(!hide);
}

void CardSprite::fadeInFrame(double seconds) {
    hideFrame(false);
    for (const std::shared_ptr<platform::DisplayObject>& part :
         {std::shared_ptr<platform::DisplayObject>(foil_),
          std::shared_ptr<platform::DisplayObject>(rarity_)}) {
        part->setAlpha(0);
        tweener_->to(part, seconds, {{platform::ALPHA, 1}});
    }
}

// --- Place and life

void CardSprite::setContainerScale(double scale) {
    content_->setScale(scale);
    overlays_->setScale(scale);
    newLabel_->setScale(scale);
    newLabel_->moveTo(MIDDLE * scale, NEW_Y * scale);
    updatePivot();
}

void CardSprite::updatePivot() { setPivot(MIDDLE * containerScale(), height() / 2); }

void CardSprite::setScaleX(double scale) {
    Group::setScaleX(scale);
    if (content_) updateLook();
}

void CardSprite::setPlace(const CardPlace& place) {
    moveTo(place.x, place.y);
    setRotation(place.rotation);
    setScale(place.scale);
    setAlpha(place.alpha);
}

void CardSprite::killTweens() { tweener_->stop(*this); }

void CardSprite::removeReference() {
    if (references_ > 0 && --references_ == 0) tell(UNREFERENCED);
}

void CardSprite::reset() {
    killTweens();
    events().unlistenAll(TAP);
    spellName.clear();
    owner.clear();
    lootId.clear();
    playerSpell = nullptr;
    castle_ = nullptr;
    tall_ = false;
    marks_ = {};
    isPiece_ = false;
    pendingPicture_.clear();
    text_.clear();
    description_->setText("");
    joke_->setText("");
    hidePrice();
    for (const auto& part : {quantity_, rarity_, newLabel_}) part->setVisible(false);
    for (const auto& part : {values_, valueHelp_, costHelp_}) part->setVisible(false);
    loot_->removeChildren(true);
    overlays_->removeChildren(true);
    showOverlay(false);
    hideFrame(false);
    showFace(true);
    rarity_->setVisible(false);
    setVisible(true);
    setTouchable(true);
    setContainerScale(1);
    setPlace({});
    setCoveredFrom({});
    setFilter(nullptr);
    isMouseOver_ = false;
    updateLook();
}

void CardSprite::activate() {
    isResting_ = false;
    updateLook();
}

void CardSprite::dispose() {
    isResting_ = true;
    updateSpinner();
}

}  // namespace quill
